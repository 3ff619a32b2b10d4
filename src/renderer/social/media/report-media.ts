import type { Media } from '../../../common/social/media';
import { REASONS } from '../../../common/social/people';
import { h } from '../../elements';
import { closeLayer, dialog } from '../frame/dialogs';
import { errText } from '../frame/notes';
import type { Panel } from '../panel';

/** Long enough to read the thanks. */
const READ_MS = 1000;

/** The reasons for a report, one of which is chosen. */
export function reasonChoices(first: string): { el: HTMLElement; read(): string } {
  const choices = REASONS.map(([value, label]) => {
    const choice = h('input', { type: 'radio', name: 'mediaReason', value });
    choice.checked = value === first;
    return { choice, row: h('label', { class: 'vs-tick' }, choice, h('span', { text: label })) };
  });
  const rows = choices.map(({ row }) => row);
  return {
    el: h('div', { class: 'vs-choices', role: 'radiogroup', 'aria-label': 'Reason' }, rows),
    read: () => choices.find(({ choice }) => choice.checked)?.choice.value ?? first,
  };
}

/** Tells a grown-up about a picture or video. */
export function mediaReport(
  panel: Panel,
  { id, kind }: Pick<Media, 'id' | 'kind'>,
  after?: () => unknown,
): void {
  const reasons = reasonChoices('unsafe');
  const result = h('p', { class: 'vs-note', 'aria-live': 'polite' });
  const cancel = h('button', { type: 'button', text: 'Cancel' });
  const send = h('button', { type: 'button', class: 'vs-red', text: 'Send report' });
  cancel.onclick = () => closeLayer(panel);
  send.onclick = async () => {
    send.disabled = true;
    const reply = await panel.call(`/social/media/${id}/report`, {
      method: 'POST',
      body: { reason: reasons.read() },
    });
    result.className = `vs-note ${reply.ok ? 'vs-ok' : 'vs-err'}`;
    result.textContent = reply.ok ? String(reply.j.text ?? '') : errText(reply);
    send.disabled = reply.ok;
    if (!reply.ok) return;
    setTimeout(() => {
      // By then another dialog may stand there, which stays.
      if (!box.isConnected) return;
      closeLayer(panel);
      after?.();
    }, READ_MS);
  };
  const box = dialog(
    panel,
    `⚑ Report this ${kind === 'video' ? 'video' : 'picture'}`,
    reasons.el,
    result,
    h('div', { class: 'vs-row vs-end' }, cancel, send),
  );
}
