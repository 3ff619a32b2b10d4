import { BvlMini } from '../../player';
import type { Panel } from '../panel';

/** The panel answers the page's player: it opens what plays, and marks it wherever it is listed. */
export function followPlayer(panel: Panel): void {
  addEventListener('bvl-watch-open', (event) => {
    const { playlist, music } = (event as CustomEvent).detail;
    // Only where it can be seen; with every panel away, the one that has a page of its own opens that.
    if (!panel.host.checkVisibility()) {
      const isSeen = [...document.querySelectorAll('.vs')].some((each) => each.checkVisibility());
      if (isSeen || !panel.options.onExpand) return;
      panel.options.onExpand();
    }
    void panel.show(playlist ? 'playlist' : music ? 'music' : 'watch', playlist);
  });
  addEventListener('bvl-mini-track', (event) => {
    const { on, id } = BvlMini.state;
    const isPlaying = on && (event as CustomEvent).detail.index >= 0;
    for (const song of panel.host.querySelectorAll<HTMLElement>('[data-vid]')) {
      song.classList.toggle('vs-now', isPlaying && song.dataset.vid === id);
    }
  });
}

/** So that the song that plays is marked in what was just drawn. */
export function tellTrack(): void {
  const { on, index } = BvlMini.state;
  dispatchEvent(new CustomEvent('bvl-mini-track', { detail: { index: on ? index : -1 } }));
}
