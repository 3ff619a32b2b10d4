import { h } from '../../elements';
import { BvlMini } from '../../player';

/**
 * Where the player shows big: a stage, and a band below it for its buttons. `playingHere`: what plays
 * now belongs on it. Otherwise, or without a player, it shows `idleText`.
 */
export function plStage(playingHere: boolean, idleText = ''): HTMLElement {
  const isOn = playingHere && BvlMini.state.on;
  const idle = !isOn && idleText ? h('p', { class: 'vs-plidle', text: idleText }) : null;
  const area = h('div', { class: 'vs-plstage' }, h('div', { class: 'vs-plscreen' }, idle));
  // Once it stands on the screen; a panel that is away does not take the player from one that shows.
  const shown = new ResizeObserver(() => {
    if (!area.checkVisibility()) return;
    shown.disconnect();
    BvlMini.dock(area);
  });
  if (isOn) shown.observe(area);
  return area;
}

/** Ready for the player, and in view. */
export function openStage(area: HTMLElement): void {
  area.querySelector('.vs-plidle')?.remove();
  area.scrollIntoView({ block: 'nearest' });
}
