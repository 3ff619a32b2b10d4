/*
 * Wires the header's tabs and the line between Build and the docked panel. Presses and drags
 * change the shared `place`, and `drawTabs` and `sizeSplit` watch it and bring the page into line,
 * so the handlers need not touch the layout themselves. `sizeSplit` also runs when the window
 * changes size, as its pixels depend on the width.
 */
import { byId } from '../elements';
import { changePlace, place, watchPlace } from './place-state';
import { setDock, showBuild, showSocial, showTv } from './places';
import { clampShare, SHARE, splitSizes, storedShare, storeShare } from './split';

/**
 * In percent of the window, for one press of an arrow key.
 */
const STEP = 5;
/** Building is laid out as on a phone, in as many pixels as the style sheets have for it. */
const NARROW = 768;

/** The tabs, and the line between Build and the docked panel. */
export function startHeader(newProject: () => void): void {
  press('tabBuild', () => showBuild());
  press('friendsBtn', () => {
    // A second press on the open Social page leads back to Build. While My games lies over that
    // page, the press uncovers it instead.
    if (place.socialMode === 'page' && !place.myGamesOn) showBuild();
    else showSocial();
  });
  press('tabTv', showTv);
  press('buildSmall', () => setDock(place.socialMode !== 'dock'));
  press('spSmall', () => setDock(true));
  press('spBuild', () => {
    showBuild();
    newProject();
  });
  watchPlace(drawTabs, 'socialMode', 'tvOn', 'myGamesOn');

  changePlace({ socialShare: storedShare() });
  startDivider();
  watchPlace(sizeSplit, 'socialMode', 'socialShare');
  addEventListener('resize', sizeSplit);
  const header = byId('top');
  // The observer also reports once when it starts, which sets the first height.
  new ResizeObserver(() => {
    setSize('--vs-top', header.offsetHeight);
  }).observe(header);
}

function press(id: string, action: () => void): void {
  byId(id).onclick = action;
}

function drawTabs(): void {
  const { socialMode, tvOn, myGamesOn } = place;
  const onPage = socialMode === 'page';
  const docked = socialMode === 'dock';
  const page = byId('page');
  page.classList.toggle('docked', docked);
  page.classList.toggle('away', onPage || tvOn);
  document.body.classList.toggle('myGamesOn', myGamesOn);

  const selected = {
    tabBuild: !onPage && !tvOn,
    friendsBtn: onPage,
    tabTv: tvOn,
  };
  for (const [id, isOn] of Object.entries(selected)) {
    // My games lies over the other tabs, so while it is open none of them counts as selected.
    byId(id).ariaSelected = String(isOn && !myGamesOn);
  }
  byId('tabMyGames').ariaSelected = String(myGamesOn);
  byId('friendsBtn').ariaPressed = String(onPage || docked);

  byId('socialDock').hidden = !docked;
  byId('splitDivider').hidden = !docked;
  byId('splitControls').hidden = !docked;
  byId('socialPage').hidden = !onPage;
  byId('tvPage').hidden = !tvOn;
  byId('banners').hidden = tvOn;
  const small = byId('buildSmall');
  small.hidden = onPage || tvOn;
  small.textContent = docked ? 'Build only' : '◫ Small panel';
  small.ariaPressed = String(docked);
}

function sizeSplit(): void {
  const { socialMode, socialShare } = place;
  const { panel, shown, compact } = splitSizes(innerWidth, socialShare);
  setSize('--vs-w', panel);
  byId('splitRange', HTMLInputElement).value = String(socialShare);
  byId('splitShare').textContent = `${shown}%`;
  const divider = byId('splitDivider');
  divider.ariaValueNow = String(shown);
  divider.ariaValueText = `${shown}% Social, ${100 - shown}% Build`;
  const docked = socialMode === 'dock';
  const { classList } = byId('page');
  classList.toggle('compact', compact && docked);
  // Counts the width left for Build: in a window of 1200 a docked panel of 400 leaves 800, which
  // is not narrow, but one of 450 leaves 750, which is.
  classList.toggle('narrow', innerWidth - (docked ? panel : 0) <= NARROW);
}

function setSize(name: string, pixels: number): void {
  document.documentElement.style.setProperty(name, `${pixels}px`);
}

function startDivider(): void {
  // Stores the share as read back from `place`, so what is kept is the clamped value.
  const remember = (share: number) => {
    changePlace({ socialShare: clampShare(share) });
    storeShare(place.socialShare);
  };
  const range = byId('splitRange', HTMLInputElement);
  range.oninput = () => remember(range.valueAsNumber);

  const divider = byId('splitDivider');
  divider.onkeydown = (event) => {
    const { socialShare: share } = place;
    // The panel lies right of the line, so moving the line left makes its share larger.
    const shares: Record<string, number> = {
      ArrowLeft: share + STEP,
      ArrowRight: share - STEP,
      Home: SHARE.min,
      End: SHARE.max,
    };
    const wanted = shares[event.key];
    if (wanted === undefined) return;
    event.preventDefault();
    remember(wanted);
  };

  let dragging: number | null = null;
  divider.onpointerdown = (event) => {
    // Only the main button starts a drag, and a second pointer cannot take over one under way.
    if (event.button !== 0 || dragging !== null) return;
    dragging = event.pointerId;
    divider.setPointerCapture(dragging);
  };
  divider.onpointermove = ({ pointerId, clientX }) => {
    if (pointerId !== dragging) return;
    // With the pointer at 600 in a window of 1000 the share is (1 - 0.6) * 100 = 40, before
    // clamping. It is not stored yet; that happens once, when the drag ends.
    changePlace({ socialShare: clampShare((1 - clientX / innerWidth) * 100) });
  };
  // Comes after a release, and also when another window takes the pointer away.
  divider.onlostpointercapture = () => {
    dragging = null;
    remember(place.socialShare);
  };
}
