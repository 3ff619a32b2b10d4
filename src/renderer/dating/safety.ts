/*
 * Builds the dialogs by which one person blocks or reports another. Both send their request
 * through `dating.ask` and confirm a success with `dating.flash`, but they treat a failure
 * differently: a block closes its dialog either way, while a report stays open with what was
 * typed, so that it can be sent again. The caller's `afterwards` runs only after a good reply, and
 * for a report only if the block box is ticked.
 */
import { DATING_REASONS, type DatingPerson } from '../../common/social/dating';
import { h } from '../elements';
import { type Dating, errText, note, press, say } from './overlay';

/** `shown`: the photo that the card shows at the moment. */
export type ShownPerson = Pick<DatingPerson, 'id' | 'name'> & { shown?: string };

/** `afterwards` runs once the person is gone for good. */
export function blockDlg(dating: Dating, { id, name }: ShownPerson, afterwards: () => void): void {
  const text =
    'You won’t see each other in Dating again, any match and chat end, and calls stop. This can’t be undone.';
  dating.confirm(`Block ${name}?`, [h('p', { text })], ['Block', 'vd-red'], async () => {
    const reply = await dating.ask('block', 'POST', { id });
    dating.closeDlg();
    if (reply.ok) afterwards();
    dating.flash(reply.ok ? reply.j.text : errText(reply));
  });
}

export function reportDlg(
  dating: Dating,
  { id, name, shown }: ShownPerson,
  where: 'card' | 'chat',
  afterwards: () => void,
): void {
  const box = (type: 'radio' | 'checkbox', text: string, value?: string, checked = true) => {
    // Radios share one name, so ticking one clears the others. A checkbox gets no name, because
    // `h` leaves out an attribute that is `false`.
    const input = h('input', { type, name: type === 'radio' && 'vdReason', value, checked });
    return { input, row: h('label', { class: 'vd-check' }, input, text) };
  };
  // The first reason starts ticked, so a report has a reason even if nobody touches the list.
  const reasons = DATING_REASONS.map(([key, label], at) => box('radio', label, key, at === 0));
  const words = h('textarea', {
    rows: 2,
    maxlength: 300,
    placeholder: 'What happened? (optional)',
    'aria-label': 'What happened?',
  });
  // With no photo on show there is no such box, and the report carries no `photo`.
  const photo = shown ? box('checkbox', ' It’s about the photo I’m seeing') : null;
  const block = box('checkbox', ' Also block (permanent)');
  const status = note();
  const send = press('Send report', report, 'vd-red');

  async function report() {
    send.disabled = true;
    const reply = await dating.ask('report', 'POST', {
      id,
      where,
      note: words.value,
      block: block.input.checked,
      reason: reasons.find(({ input }) => input.checked)?.input.value,
      ...(photo?.input.checked && { photo: shown }),
    });
    send.disabled = false;
    if (!reply.ok) return say(status, errText(reply), true);
    // Cancel may have taken this dialog away while the report was on its way; then nothing of it
    // is left to close.
    if (asked.isConnected) dating.closeDlg();
    if (block.input.checked) afterwards();
    dating.flash(reply.j.text);
  }

  const asked = dating.dlg(`Report ${name}`, [
    h('p', {
      text: 'A person on our safety team will look at it. They can’t see that you reported them.',
    }),
    h(
      'div',
      { role: 'radiogroup', 'aria-label': 'Reason' },
      reasons.map(({ row }) => row),
    ),
    words,
    photo?.row,
    block.row,
    status,
    h('div', { class: 'vd-row vd-end' }, press('Cancel', dating.closeDlg), send),
  ]);
}
