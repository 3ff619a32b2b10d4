import type { ParentMe } from '../../../common/social/parents';
import type { View } from '../panel';
import { parentPage } from './parent-page';

export const parentView: View = {
  open: true,
  tab: 'me',
  // A kid and its parent sit before this screen, each waiting for what the other does.
  live: () => true,
  async draw(panel) {
    const { state, options, body, call, show } = panel;
    const forget = () => {
      state.parentCode = null;
    };
    const me = await parentPage(body, {
      call,
      code: state.parentCode,
      copy: options.copy,
      onLinked: forget,
      onBack() {
        forget();
        void show('me');
      },
    });
    if (panel.shows('parent')) state.parentLinks = linksOf(me);
  },
  async refresh({ state, call }) {
    const { ok, j } = await call('/parent/me');
    return ok && linksOf(j) !== state.parentLinks;
  },
};

/**
 * What others change: to a kid its parents and what works, to a parent which links are confirmed, who else
 * has linked a kid, and whose account is gone.
 */
function linksOf({ works, parents, kids = [], gone }: Partial<ParentMe> = {}): string {
  const confirmed = kids
    .filter(({ verified }) => verified)
    .map(({ username, newcomers }) => [username, newcomers]);
  return JSON.stringify([works, parents, confirmed, gone]);
}
