/*
 * Opens a dialog in which the viewer reports a person's uploaded avatar or cover photo. The
 * picture chosen with the chips and the reason picked in the form are held until Send posts them
 * together. The reply lands in a live line of the same dialog, which closes by itself after a
 * success and stays open with the error after a failure.
 */
import type { ProfileView } from '../../../common/social/profile';
import { h } from '../../elements';
import { actBtn } from '../frame/act-button';
import { closeLayer, dialog } from '../frame/dialogs';
import { errText } from '../frame/notes';
import { reasonChoice } from '../frame/report-form';
import type { Panel } from '../panel';

const SLOTS = [
  ['avatar', 'Profile picture'],
  ['cover', 'Cover photo'],
] as const;
const READ_MS = 1000;

/** Reports the uploaded picture or cover of a person. */
export function photoReport(panel: Panel, profile: ProfileView): void {
  const { username, avatar, cover_photo: hasCover } = profile;
  // Typed as a `string`, it is the part of the path that changes, and the reply has its type.
  let slot: string = avatar.p ? 'avatar' : 'cover';
  // Built in any case, but the dialog shows the chips only when both pictures exist. With a cover
  // alone, `slot` is already 'cover' and there is nothing to choose.
  const choices = SLOTS.map(([name, label]) => {
    const choose = () => {
      slot = name;
      mark();
    };
    return h('button', {
      type: 'button',
      class: 'vs-chip',
      'data-slot': name,
      text: label,
      on: { click: choose },
    });
  });
  const mark = () => {
    for (const each of choices) {
      each.classList.toggle('on', each.dataset.slot === slot);
      each.ariaPressed = String(each.dataset.slot === slot);
    }
  };
  mark();
  const reasons = reasonChoice('unsafe');
  const result = h('p', { class: 'vs-note', 'aria-live': 'polite' });
  const send = async () => {
    const reply = await panel.call(`/social/photo/${encodeURIComponent(username)}/${slot}/report`, {
      method: 'POST',
      body: { reason: reasons.picked() },
    });
    result.className = `vs-note ${reply.ok ? 'vs-ok' : 'vs-err'}`;
    result.textContent = reply.ok ? reply.j.text : errText(reply);
    // `closeLayer` gets the panel and not this box, so the box must still be on the page: the
    // viewer may have closed it during the wait.
    if (reply.ok) setTimeout(() => box.isConnected && closeLayer(panel), READ_MS);
  };
  const box = dialog(
    panel,
    '⚑ Report photo',
    avatar.p && hasCover ? h('div', { class: 'vs-chips' }, choices) : null,
    reasons.element,
    result,
    h(
      'div',
      { class: 'vs-row vs-end' },
      actBtn(null, 'Cancel', () => closeLayer(panel)),
      actBtn('sendPhotoReport', 'Send report', send, 'vs-red'),
    ),
  );
}
