import type { ServerReply } from '../../common/server-reply';
import { DATING_REASONS } from '../../common/social/dating';
import { h } from '../elements';
import { type CallRecord, nameOf } from './call';
import type { EndReason, Phone } from './phone';
import { NO_SERVER } from './texts';

type Reasons = readonly (readonly [value: string, label: string])[];

const REASONS: Reasons = [
  ['mean', 'Being mean or bullying'],
  ['unsafe', 'Something unsafe or scary'],
  ['personal_info', 'Asking for personal info'],
  ['other', 'Something else'],
];
const BLOCKED_MS = 3000;
const REPORTED_MS = 4000;

/** The ways out of a call with somebody who is not kind, always in reach. */
export function safetyRow(phone: Phone): HTMLElement {
  const small = (text: string, click: () => void) =>
    h('button', { type: 'button', class: 'small', text, on: { click } });
  return h(
    'div',
    { class: 'vc-safety' },
    small('🚫 Block', () => blockDlg(phone)),
    small('🚩 Report', () => reportDlg(phone)),
  );
}

function blockDlg(phone: Phone): void {
  const { call } = phone;
  if (!call) return;
  const { username, id } = call.other;
  const act = redButton('Block', () =>
    endWith(phone, call, 'blocked', BLOCKED_MS, {
      path: call.dating ? '/social/dating/block' : '/social/friends/block',
      body: call.dating ? { id } : { username },
      text: `You blocked @${username}. The call ended.`,
    }),
  );
  if (call.dating) {
    phone.view.ask(
      `Block ${nameOf(call)}?`,
      [
        'This ends the call and the match. You won’t see each other in Dating again. This can’t be undone.',
      ],
      act,
    );
  } else {
    phone.view.ask(
      `Block @${username}?`,
      [
        'This ends the call. They can’t call you, message you or see your profile. You can unblock later in Friends.',
      ],
      act,
    );
  }
}

function reportDlg(phone: Phone): void {
  const { call } = phone;
  if (!call) return;
  const { username, id } = call.other;
  const reasons = call.dating ? DATING_REASONS : REASONS;
  const choices = reasons.map(([value, label], at) =>
    h(
      'label',
      { class: 'tick' },
      h('input', { type: 'radio', name: 'vcReason', value, checked: at === 0 }),
      label,
    ),
  );
  const note = h('textarea', {
    rows: 2,
    maxlength: 300,
    placeholder: 'What happened? (optional)',
    'aria-label': 'What happened?',
  });
  const block = h('input', { type: 'checkbox' });
  const act = redButton('Send report', () => {
    const chosen = choices.findIndex((choice) => choice.querySelector('input')!.checked);
    const said = { reason: reasons[chosen]![0], note: note.value, block: block.checked };
    return endWith(phone, call, 'report', REPORTED_MS, {
      path: call.dating ? '/social/dating/report' : '/social/report',
      body: call.dating
        ? { id, where: 'call', ...said }
        : { username, kind: 'user', ...said, call: true },
    });
  });
  phone.view.ask(
    call.dating ? `Report ${nameOf(call)}` : `Report @${username}`,
    [
      h('p', {
        text: call.dating
          ? 'This ends the call. A person on our safety team will look at it. They can’t see that you reported them.'
          : 'This ends the call. A grown-up on our safety team will look at it. If you feel unsafe, tell a parent or trusted adult too.',
      }),
      h('fieldset', { 'aria-label': 'What is wrong?' }, choices),
      note,
      h(
        'label',
        { class: 'tick' },
        block,
        call.dating ? ' Also block (permanent)' : ' Also block them',
      ),
    ],
    act,
  );
}

function redButton(text: string, press: () => Promise<void>): HTMLButtonElement {
  const made = h('button', { type: 'button', class: 'vc-red', text });
  made.onclick = () => {
    made.disabled = true;
    void press();
  };
  return made;
}

interface Sent {
  path: string;
  body: object;
  /** What is said when the server has nothing to say. */
  text?: string;
}

/** The call, the camera and the microphone end at once, however long the server takes for the rest. */
async function endWith(
  phone: Phone,
  call: CallRecord,
  reason: EndReason,
  closeAfter: number,
  { path, body, text }: Sent,
): Promise<void> {
  const { host } = phone;
  if (phone.call === call) phone.hangUp(reason, 0);
  const reply = await phone.ask(path, body);
  // The next one at this computer is not told.
  if (phone.host !== host) return;
  if (call.dating) (window as { BvlDating?: { refresh(): void } }).BvlDating?.refresh();
  phone.tell(outcome(reply, text), closeAfter);
}

function outcome({ ok, j }: ServerReply, text?: string): string {
  if (!ok) return j?.error || NO_SERVER;
  return text && typeof j?.text !== 'string' ? text : String(j?.text ?? '');
}
