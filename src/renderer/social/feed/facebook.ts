import { FACEBOOK_SHARE } from '../../../common/social/outside';
import { h } from '../../elements';
import { errText } from '../frame/notes';
import type { Panel } from '../panel';

const SHARING_OFF = 'Sharing outside Vellumo is off for your account. Ask a parent to turn it on.';

/** Opens Facebook with a link to share; false when that could not be. */
export async function openFacebook(panel: Panel, link: string): Promise<boolean> {
  try {
    return (await panel.options.open?.(FACEBOOK_SHARE + encodeURIComponent(link))) !== false;
  } catch {
    return false;
  }
}

/** Shares a new post outside too; the composer then tells what became of it. */
export async function alsoFacebook(panel: Panel, postId: number): Promise<void> {
  const { state, options } = panel;
  const reply = await panel.call(`/social/posts/${postId}/share`, { method: 'POST', body: {} });
  if (!reply.ok) {
    state.fbAfter = { text: errText(reply) };
    return;
  }
  const { url, note } = reply.j;
  if (!url) {
    state.fbAfter = { text: `👪 Posted here. ${note || SHARING_OFF}` };
    return;
  }
  // A phone's browser lets only a tap open another window.
  const opened = !options.phone && (await openFacebook(panel, url));
  const text = opened
    ? 'Posted! Facebook opened so you can share it there too.'
    : 'Posted! Now share it on Facebook:';
  state.fbAfter = { url, opened, text };
}

/** What became of the last share, with the way to do it by hand. */
export function facebookLine(panel: Panel): HTMLElement | null {
  const { fbAfter } = panel.state;
  if (!fbAfter) return null;
  const { text, url, opened } = fbAfter;
  const close = () => {
    panel.state.fbAfter = null;
    line.remove();
  };
  const line = h(
    'div',
    { class: 'vs-fbafter' },
    h('span', { class: 'vs-said', text }),
    url &&
      h('button', {
        type: 'button',
        class: 'vs-sm',
        text: opened ? '📘 Open Facebook again' : '📘 Post on Facebook',
        on: { click: () => openFacebook(panel, url) },
      }),
    h('button', {
      type: 'button',
      class: 'vs-icon vs-ghost',
      'aria-label': 'Close',
      text: '✕',
      on: { click: close },
    }),
  );
  return line;
}
