/*
 * Turns a page of posts into cards and gathers the picks account's posts behind one tile. The
 * picks and the tile live in `panel.state`, so later pages add to the list of the tile already
 * shown. A fresh feed has to pass `append` as false, which empties both.
 */
import type { Post } from '../../../common/social/feed';
import { h } from '../../elements';
import type { Panel } from '../panel';
import { postCard } from './post-card';
import { postSeries } from './post-series';

const PICKS = 'Vellumo Picks';

const isPick = ({ author }: Post): boolean =>
  author.display_name.trim().toLowerCase() === PICKS.toLowerCase();

/** A card for each post, with those of the picks account in one tile; `append` for a later page. */
export function feedCards(panel: Panel, posts: Post[], append: boolean): HTMLElement[] {
  const { state } = panel;
  if (!append) {
    state.picksPosts = [];
    state.picksTile = null;
  }
  return posts.flatMap((post) => {
    if (!isPick(post)) return postCard(panel, post);
    // A pick that turns up again on a later page is kept once.
    if (!state.picksPosts.some(({ id }) => id === post.id)) state.picksPosts.push(post);
    // The tile stands where the first pick stood; later picks add no card.
    if (state.picksTile) return [];
    state.picksTile = tile(panel);
    return state.picksTile;
  });
}

function tile(panel: Panel): HTMLElement {
  // Copied at the press, so it includes picks from pages loaded since the tile was drawn.
  const watch = () => postSeries(panel, [...panel.state.picksPosts], PICKS);
  return h(
    'article',
    { class: 'vs-card vs-picks' },
    h('h3', { text: PICKS }),
    h('p', { class: 'vs-hint', text: 'One collection. Watch a pick, then swipe up for the next.' }),
    h('button', {
      type: 'button',
      class: 'vs-gold',
      'data-act': 'watchPicks',
      text: '▶ Watch picks',
      on: { click: watch },
    }),
  );
}
