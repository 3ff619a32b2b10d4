import { startHeader } from './header';
import { changePlace } from './place-state';
import { setDock, showSocial } from './places';
import { type SocialHost, socialPanel, useSocialHost } from './social-panel';

export { setDock, showBuild, showSocial } from './places';
export { type SocialHost, socialPanel } from './social-panel';

/** The header's tabs. The social panel is made when somebody wants it, or by `startSocial`. */
export function startTabs(host: SocialHost): void {
  useSocialHost({ ...host, onClose: () => setDock(false), onExpand: showSocial });
  startHeader(() => host.onMakeGame?.());
}

/** Makes the hidden panel, which asks for what is new. The builder does not wait for it. */
export function startSocial(): void {
  // A hidden window paints nothing, yet its alarms ring.
  if (document.hidden) setTimeout(socialPanel);
  else requestAnimationFrame(() => requestIdleCallback(socialPanel, { timeout: 500 }));
}

/** My games opens over every screen, and its tab shows it. */
export function markMyGames(isOpen: boolean): void {
  changePlace({ myGamesOn: isOpen });
}
