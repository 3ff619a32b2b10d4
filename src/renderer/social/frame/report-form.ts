import type { ReplyOf } from '../../../common/server-reply';
import { REASONS } from '../../../common/social/people';
import type { Said } from '../../../common/social/replies';
import { h } from '../../elements';
import type { Panel } from '../panel';
import { cancelRow, closeLayer, dialog } from './dialogs';
import { errText } from './notes';

/** What a player says in a report. */
interface ReportWords {
  reason: string;
  note: string;
  /** Whether the extra box was ticked: to block the person, or to leave the group. */
  block: boolean;
}

interface ReportForm {
  title: string;
  /** What becomes of the report. */
  text?: string;
  /** What the extra box offers. */
  extra: string;
  send(words: ReportWords): Promise<ReplyOf<Said>>;
  /** Runs once the dialog has closed after a report. */
  after(words: ReportWords): void;
}

const LOOKED_AT =
  'A grown-up on the Vellumo team will look at it. If you feel unsafe, tell a parent or trusted adult too.';
const LONGEST_NOTE = 300;
/** Long enough to read the thanks. */
const READ_MS = 1600;

/** Why something is reported; the first reason stands until another is chosen. */
export function reasonChoice(first: string = REASONS[0][0]) {
  const choices = REASONS.map(([key, label]) => {
    const choice = h('input', {
      type: 'radio',
      name: 'reportReason',
      value: key,
      checked: key === first,
    });
    return { choice, row: h('label', { class: 'vs-tick' }, choice, h('span', { text: label })) };
  });
  return {
    element: h(
      'div',
      { class: 'vs-choices', role: 'radiogroup', 'aria-label': 'Reason' },
      choices.map(({ row }) => row),
    ),
    picked: () => choices.find(({ choice }) => choice.checked)?.choice.value ?? first,
  };
}

/** The dialog of every report. */
export function reportForm(
  panel: Panel,
  { title, text = LOOKED_AT, extra, send, after }: ReportForm,
): void {
  const reasons = reasonChoice();
  const words = h('textarea', {
    rows: 2,
    maxlength: LONGEST_NOTE,
    placeholder: 'Tell us more (optional)',
    'aria-label': 'Tell us more (optional)',
  });
  const also = h('input', { type: 'checkbox' });
  const result = h('p', { class: 'vs-note', 'aria-live': 'polite' });

  const button = h('button', {
    type: 'button',
    class: 'vs-red',
    'data-act': 'sendReport',
    text: 'Send report',
  });
  button.onclick = async () => {
    // It stays off below the thanks: one report is enough.
    button.disabled = true;
    const said = { reason: reasons.picked(), note: words.value, block: also.checked };
    const reply = await send(said);
    result.className = `vs-note ${reply.ok ? 'vs-ok' : 'vs-err'}`;
    result.textContent = reply.ok ? reply.j.text : errText(reply);
    button.disabled = reply.ok;
    if (!reply.ok) return;
    if (said.block) void panel.badges();
    const { view, with: whom } = panel.state;
    setTimeout(() => {
      // By then another dialog may stand there, or another screen: those stay.
      if (box.isConnected) closeLayer(panel);
      if (panel.layer.hidden && panel.shows(view, whom)) after(said);
    }, READ_MS);
  };

  const box = dialog(
    panel,
    title,
    h('p', { text }),
    reasons.element,
    words,
    h('label', { class: 'vs-tick' }, also, h('span', { text: extra })),
    result,
    cancelRow(panel, button),
  );
}
