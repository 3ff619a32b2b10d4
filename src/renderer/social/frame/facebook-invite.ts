/*
 * Puts up a dialog with a loading line first, then asks the server for an invite link. The reply
 * swaps that line for an error, for the reason no link is given, or for the link with two share
 * buttons. Both buttons open their address through the host's `open` and report into one live line
 * under them.
 */
import { h } from '../../elements';
import type { Panel } from '../panel';
import { dialog, doneRow } from './dialogs';
import { errText, note } from './notes';
import { shareUrls } from './share-links';

/** Hands the player's invite link to Facebook or Messenger; the player finishes it there. */
export async function fbInvite(panel: Panel): Promise<void> {
  const { options } = panel;
  const loading = note('Making your link…');
  const box = dialog(panel, '📘 Invite from Facebook', loading);
  const reply = await panel.call('/social/invite', { method: 'POST', body: {} });
  loading.remove();
  const done = doneRow(panel);
  if (!reply.ok) {
    box.append(note(errText(reply), 'vs-err'), done);
    return;
  }
  const { url, text = '', note: why } = reply.j;
  // A reply can be ok and still carry no link. An empty note counts as none here, so the player
  // gets the fallback words.
  if (!url) {
    box.append(note(`👪 ${why || 'Sharing outside Vellumo is off. Ask a grown-up.'}`), done);
    return;
  }

  const links = shareUrls(url, text, Boolean(options.phone));
  const result = h('p', { class: 'vs-note', 'aria-live': 'polite' });
  const open = async (address: string) => {
    // Just a plain false counts as failure. A host without `open` yields undefined, and the line
    // stays as it is.
    if ((await options.open?.(address)) === false) result.textContent = 'Could not open that page.';
  };
  const messenger = async () => {
    if (!options.phone) {
      const copied = await options.copy?.(`${text} ${url}`);
      result.textContent = copied
        ? 'Link copied! Paste it in a Messenger chat.'
        : 'Could not copy.';
      // Without a phone the player pastes the words themselves, so Messenger stays shut until they
      // are copied. A host without `copy` yields undefined, which counts as not copied.
      if (!copied) return;
    }
    await open(links.messenger);
  };
  const share = (name: string, label: string, press: () => unknown) =>
    h('button', { type: 'button', 'data-share': name, text: label, on: { click: press } });
  box.append(
    h('p', {
      text: 'Friends who open your link and sign up land right here, already friends with you.',
    }),
    h('div', { class: 'vs-link', 'data-link': url, text: url }),
    h(
      'div',
      { class: 'vs-row' },
      share('facebook', 'Post on Facebook', () => open(links.facebook)),
      share('messenger', 'Send in Messenger', messenger),
    ),
    result,
    done,
  );
}
