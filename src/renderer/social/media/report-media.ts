import type { Media } from '../../../common/social/media';
import { h } from '../../elements';
import { cancelRow, closeLayer, dialog } from '../frame/dialogs';
import { errText } from '../frame/notes';
import { reasonChoice } from '../frame/report-form';
import type { Panel } from '../panel';
import { roundButton } from './full-screen';

/** Long enough to read the thanks. */
const READ_MS = 1000;

/** Tells a grown-up about a picture or video. */
export function mediaReport(
  panel: Panel,
  { id, kind }: Pick<Media, 'id' | 'kind'>,
  after?: () => unknown,
): void {
  const reasons = reasonChoice('unsafe');
  const result = h('p', { class: 'vs-note', 'aria-live': 'polite' });
  const send = h('button', { type: 'button', class: 'vs-red', text: 'Send report' });
  send.onclick = async () => {
    send.disabled = true;
    const reply = await panel.call(`/social/media/${id}/report`, {
      method: 'POST',
      body: { reason: reasons.picked() },
    });
    result.className = `vs-note ${reply.ok ? 'vs-ok' : 'vs-err'}`;
    result.textContent = reply.ok ? reply.j.text : errText(reply);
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
    reasons.element,
    result,
    cancelRow(panel, send),
  );
}

/** Among the buttons of a view that fills the window. */
export function reportButton(
  panel: Panel,
  what: string,
  media: Media,
  close: () => void,
): HTMLButtonElement {
  return roundButton('⚑', `Report this ${what}`, () => {
    // The question lies in the panel, which that view covers.
    close();
    mediaReport(panel, media);
  });
}
