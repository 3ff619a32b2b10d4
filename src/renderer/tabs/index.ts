import { isTyping } from '../prompt-focus';
import { state } from '../state';
import { startHeader } from './header';
import { changePlace, place } from './place-state';
import { setDock, showSocial } from './places';
import { type SocialHost, socialPanel, useSocialHost } from './social-panel';

export { setDock, showBuild, showSocial } from './places';
export { postAbout, shareGame } from './share-game';
export { type ColumnPlace, type SideColumns, type SocialHost, socialPanel } from './social-panel';

/** The header's tabs. The social panel is made when somebody wants it, or by `startSocial`. */
export function startTabs(host: SocialHost): void {
  useSocialHost({ ...host, onClose: () => setDock(false), onExpand: showSocial });
  startHeader(() => host.onMakeGame?.());
}

/**
 * Makes the hidden panel, which asks for what is new. The builder does not wait for it. `known`: it is
 * settled who plays.
 */
export function startSocial(known: Promise<unknown>): void {
  const start = () => {
    socialPanel();
    void known.then(landHome);
  };
  // A hidden window paints nothing, yet its alarms ring.
  if (document.hidden) setTimeout(start);
  else requestAnimationFrame(() => requestIdleCallback(start, { timeout: 500 }));
}

/** Who is signed in begins with what friends have made, unless something else has begun. */
function landHome(): void {
  const { socialMode, tvOn } = place;
  const hasBegun = socialMode !== 'build' || tvOn || state.running || isTyping() || hasDialog();
  if (!state.signedIn || hasBegun) return;
  showSocial();
  void socialPanel().show('feed');
}

/** My games opens over every screen, and its tab shows it. */
export function markMyGames(isOpen: boolean): void {
  changePlace({ myGamesOn: isOpen });
}

function hasDialog(): boolean {
  return document.querySelector('.overlay:not([hidden])') !== null;
}
