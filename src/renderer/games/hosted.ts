import type { ServerReply } from '../../common/server-reply';
import type { SocialOptions } from '../../common/social-call';
import { bvl } from '../bridge';
import { add } from '../chat';
import { createDialog } from '../dialogs';
import { h } from '../elements';
import { engine } from '../state';
import { BvlEarn } from './earn';
import { BvlPlayServices } from './play-services';

const STILL_RUNNING =
  'Hangout is still running in its Godot window. Switch back to continue from your spot.';
const NO_ANSWER: ServerReply = { ok: false, status: 0, j: {} };

/** What pages that other hosts show, too, need of this one. */
const host = {
  call: (path: string, options?: SocialOptions) => bvl.social(path, options).catch(() => NO_ANSWER),
  open: (url: string) => bvl.socialOpen(url).catch(() => false),
  copy: (text: string) => bvl.socialCopy(text).catch(() => false),
};

/** Answers what opens the Earnings page. `closed`: what is sold, and who is paid, may have changed there. */
export function earningsDialog(closed: () => void): () => void {
  const body = h('div', {});
  const dialog = createDialog('earnPanel', h('h2', { text: 'Earnings', hidden: true }), [body], {
    wide: true,
    toggled: (isOpen) => {
      if (!isOpen) closed();
    },
  });
  return () => {
    body.replaceChildren();
    dialog.open();
    void BvlEarn.render(body, { ...host, onBack: dialog.close });
  };
}

/** Opens over the page what a played game asks for. */
export function startGameServices(): void {
  bvl.onGameService?.((service) => {
    if (engine() !== 'godot') return;
    BvlPlayServices.open(service, { ...host, locate, onClose: () => add(STILL_RUNNING, 'st') });
  });
}

/** A page of the portal at the address where the portal is now. */
async function locate(url: string): Promise<string> {
  return (await bvl.siteUrl()) + new URL(url).pathname;
}
