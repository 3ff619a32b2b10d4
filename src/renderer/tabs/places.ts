import { tvHome } from '../../common/sites';
import { bvl } from '../bridge';
import { byId, h } from '../elements';
import { refocusPrompt } from '../prompt-focus';
import { changePlace, place } from './place-state';
import { mountedPanel } from './social-panel';

/** The Social page opens on the feed once; then it is as it was left. */
let pageSeen = false;

/** The social panel in the middle of a page of its own. */
export function showSocial(): void {
  closeMyGames();
  closeTv();
  if (place.socialMode === 'page') return;
  const { element, ctl, columns } = mountedPanel();
  byId('spCenter').append(element);
  ctl.setLayout('page');
  if (!pageSeen) ctl.state.view = 'feed';
  pageSeen = true;
  changePlace({ socialMode: 'page' });
  ctl.setVisible(true);
  columns?.setVisible(true);
}

/** The builder alone. */
export function showBuild(focusPrompt = true): void {
  closeMyGames();
  closeTv();
  if (place.socialMode !== 'build') {
    const { ctl, columns } = mountedPanel();
    changePlace({ socialMode: 'build' });
    columns?.setVisible(false);
    ctl.setVisible(false);
  }
  if (focusPrompt) refocusPrompt();
}

/** The social panel beside the builder. */
export function setDock(on: boolean): void {
  if (!on) {
    if (place.socialMode === 'dock') showBuild();
    return;
  }
  if (place.socialMode === 'dock') return;
  const { element, ctl, columns } = mountedPanel();
  columns?.setVisible(false);
  byId('socialDock').append(element);
  ctl.setLayout('dock');
  changePlace({ socialMode: 'dock' });
  ctl.setVisible(true);
}

/** The maker's video site. */
export function showTv(): void {
  closeMyGames();
  if (place.tvOn) return;
  showBuild(false);
  changePlace({ tvOn: true });
  const frame = h('iframe', {
    title: 'VellumoTV',
    sandbox: 'allow-scripts allow-same-origin allow-popups',
    allow: 'autoplay; fullscreen; encrypted-media; picture-in-picture',
    referrerpolicy: 'no-referrer',
  });
  byId('tvPage').append(frame);
  const show = (site?: string) => {
    frame.src = tvHome(site);
  };
  bvl.siteUrl().then(show, () => show());
}

function closeTv(): void {
  if (!place.tvOn) return;
  // What plays there ends with its frame.
  byId('tvPage').replaceChildren();
  changePlace({ tvOn: false });
}

/** My games lies over whatever is shown; another tab takes its place. */
function closeMyGames(): void {
  if (place.myGamesOn) byId('mgClose').click();
}
