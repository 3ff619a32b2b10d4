import { portalLink } from '../../../common/sites';
import type { Panel } from '../panel';
import { flash } from './notes';

/** Only grown-ups find it, and only where the host can open its page: never on a computer. */
export function hasDating({ options, state }: Panel): boolean {
  const canOpen = !!options.phone || !!options.openExternal;
  return canOpen && !!state.cfg?.dating && state.access?.age === 'teen' && 'BvlDating' in window;
}

/** Opens the portal's dating page by a link that counts once. */
export async function openDating(panel: Panel): Promise<void> {
  const { openExternal } = panel.options;
  // A browser lets only a press open a window, and the link comes later.
  const page = openExternal ? null : window.open('', '_blank');
  const reply = await panel.call('/social/dating/link', { method: 'POST', body: {} });
  const url = reply.ok ? reply.j.url : '';
  if (!url.startsWith(portalLink('/dating/'))) {
    page?.close();
    const why = !reply.ok && reply.j.error;
    flash(panel, why || 'Dating isn’t available right now.', 'vs-err');
  } else if (openExternal) {
    openExternal(url);
  } else if (page) {
    page.opener = null;
    page.location.href = url;
  } else {
    location.href = url;
  }
}
