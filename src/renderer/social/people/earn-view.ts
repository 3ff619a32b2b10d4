import { isLost } from '../../../common/server-reply';
import { h } from '../../elements';
import { actBtn } from '../frame/act-button';
import { note } from '../frame/notes';
import { openPage } from '../frame/open-page';
import type { Panel, View } from '../panel';

/** What the page's module for earnings offers; it publishes itself as `BvlEarn`. */
interface EarnModule {
  render(body: HTMLElement, options: object): Promise<void>;
  buy(body: HTMLElement, options: object): Promise<void>;
}

const earnModule = () => (window as { BvlEarn?: EarnModule }).BvlEarn;

/** What the player's games sell. */
export const earnView: View = {
  open: true,
  tab: 'me',
  draw: (panel) => drawEarn(panel, (earn, place, options) => earn.render(place, options)),
};

/** One thing that a game sells. */
export const buyView: View = {
  open: true,
  tab: 'me',
  draw: (panel) =>
    drawEarn(panel, (earn, place, options) =>
      earn.buy(place, { ...options, id: panel.state.buyId }),
    ),
};

async function drawEarn(
  panel: Panel,
  draw: (earn: EarnModule, place: HTMLElement, options: object) => Promise<void>,
): Promise<void> {
  const earn = earnModule();
  if (!earn) {
    panel.body.append(note('Update the app to see this.', 'vs-err'));
    return;
  }
  // In a place of its own: its answers may come when another screen shows.
  const place = h('div');
  panel.body.append(place);
  await draw(earn, place, {
    call: panel.call,
    open: (address: string) => openPage(panel, address),
    onBack() {
      panel.state.buyId = null;
      return panel.show('me');
    },
    openParent: () => panel.show('parent'),
  });
}

/** Shows only where the account may sell, which is asked once. */
export function earnBtn(panel: Panel): HTMLElement | null {
  if (!earnModule()) return null;
  const { state } = panel;
  const button = actBtn('openEarn', '💰 Earnings', () => panel.show('earn'), 'vs-sm');
  button.hidden = state.earnOn !== true;
  if (state.earnOn === null) {
    state.earnOn = 'asking';
    void panel.call('/earn/summary?peek=1').then((reply) => {
      // Without an answer it is asked again.
      state.earnOn = isLost(reply) ? null : reply.ok && reply.j.enabled === true;
      const shown = panel.body.querySelector<HTMLElement>('[data-act="openEarn"]');
      if (shown) shown.hidden = !state.earnOn;
    });
  }
  return button;
}
