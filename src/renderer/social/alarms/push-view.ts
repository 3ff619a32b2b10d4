/*
 * Draws the screen where this phone's notifications are turned on or off and their kinds are
 * chosen. The server is asked first whether there are notifications at all, then the host how this
 * device stands to them. The phone's switch goes through the host and the server, while a kind is
 * saved on the server alone. Both report failures in one status line, which `draw` creates and
 * hands to them.
 */
import type { PushRecord } from '../../../common/social/alarms';
import { h } from '../../elements';
import { errText, note } from '../frame/notes';
import { subHead } from '../frame/pieces';
import type { Panel, View } from '../panel';
import { PUSH_STATE, pushRecord, pushTurnOn } from './push';

/** What a phone may be told of. */
const PUSH_LABEL: Record<string, readonly [icon: string, name: string, line: string]> = {
  messages: ['✉️', 'Messages', 'A friend sends you a message'],
  calls: ['📞', 'Calls', 'A friend calls you (and missed calls)'],
  pokes: ['👉', 'Pokes', 'A friend pokes you'],
  friends: ['👋', 'Friend requests', 'Someone wants to be friends'],
  comments: ['💬', 'Comments', 'A friend comments on your post or replies to you'],
};

/** Phone notifications; only phone hosts lead here. */
export const pushView: View = {
  tab: 'me',
  async draw(panel) {
    const { body, options } = panel;
    body.append(subHead(panel, '🔔 Notifications', 'notifs'));
    const { reply, push } = await pushRecord(panel);
    if (!panel.shows('pushset')) return;
    if (!reply.ok) {
      body.append(note(errText(reply), 'vs-err'));
      return;
    }
    // Both are needed: the server must offer notifications and the host must be able to receive
    // them. Past this point `phoneSwitch` can rely on `options.push`.
    if (!push.enabled || !options.push) {
      body.append(
        note('Phone notifications aren’t switched on yet. Everything still shows in 🔔 Alerts.'),
      );
      return;
    }
    const state = await options.push.state();
    // Asked again, since the screen may also have changed during the second wait.
    if (!panel.shows('pushset')) return;

    const status = h('p', { class: 'vs-hint', 'aria-live': 'polite' });
    const { devices } = push;
    // No devices leave the sentence out; 1 gives "On 1 device. " and 3 give "On 3 devices. ".
    const count = devices ? `On ${devices} device${devices === 1 ? '' : 's'}. ` : '';
    body.append(
      phoneSwitch(panel, state, push.key ?? '', status),
      status,
      h('h4', { text: 'Send me a notification when…' }),
      h(
        'div',
        { class: 'vs-list' },
        push.types?.map((kind) => kindRow(panel, kind, push, status)),
      ),
      h('p', {
        class: 'vs-hint',
        text: `Only from friends (and friend requests). We never show what a message says. ${count}iPhone and iPad: works in Vellumo added to the Home Screen (iOS 16.4 or newer). Signing out turns them off on that phone.`,
      }),
    );
  },
};

/**
 * Keeps the device's state in a local variable, which `paint` turns into the line and the button.
 * Whatever changes `state` must call `paint` afterwards.
 */
function phoneSwitch(panel: Panel, first: string, key: string, status: HTMLElement): HTMLElement {
  const push = panel.options.push!;
  let state = first;
  const line = h('p', { class: 'vs-note' });
  const flip = h('button', { type: 'button', 'data-act': 'pushFlip' });
  const paint = () => {
    line.textContent = PUSH_STATE[state] ?? PUSH_STATE.error!;
    // In any other state, such as blocked or ios-home, a tap here couldn't help, so only the line
    // shows.
    flip.hidden = state !== 'on' && state !== 'off';
    flip.textContent = state === 'on' ? 'Turn off on this phone' : '🔔 Turn on for this phone';
  };
  flip.onclick = async () => {
    flip.disabled = true;
    status.textContent = '';
    if (state === 'on') {
      const endpoint = await push.disable();
      // Without an endpoint there is no subscription to name to the server.
      if (endpoint) {
        await panel.call('/social/push/unsubscribe', { method: 'POST', body: { endpoint } });
      }
      state = 'off';
    } else {
      state = await pushTurnOn(panel, key, status);
    }
    // Either way the user has now decided, so `pushAsk` won't offer its card to them again.
    push.setAsked(panel.state.me?.username ?? '');
    flip.disabled = false;
    paint();
  };
  paint();
  return h('div', { class: 'vs-card' }, line, flip);
}

function kindRow(
  panel: Panel,
  kind: string,
  { prefs }: PushRecord,
  status: HTMLElement,
): HTMLElement {
  // The kinds come from the server, and one without a label here shows a bell and its raw name.
  // `hasOwn` keeps a kind called "constructor" from finding an inherited member instead.
  const [icon, name, line] = Object.hasOwn(PUSH_LABEL, kind) ? PUSH_LABEL[kind]! : ['🔔', kind, ''];
  const box = h('input', { type: 'checkbox', class: 'vs-switch', checked: !!prefs?.[kind] });
  box.onchange = async () => {
    box.disabled = true;
    // Sends just the kind that changed, with the value the box already has after the tap.
    const body = { [kind]: box.checked };
    const reply = await panel.call('/social/push/prefs', { method: 'POST', body });
    box.disabled = false;
    if (reply.ok) return;
    box.checked = !box.checked;
    status.textContent = errText(reply);
  };
  return h(
    'label',
    { class: 'vs-item vs-tick' },
    box,
    h('span', { 'aria-hidden': 'true', text: icon }),
    h('span', { class: 'vs-words' }, h('b', { text: name }), line && h('small', { text: line })),
  );
}
