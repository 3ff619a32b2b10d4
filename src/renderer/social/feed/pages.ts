import type { FeedPage, Post } from '../../../common/social/feed';
import { button } from '../../elements';
import { shownBefore } from '../frame/drawing';
import { TOP } from '../frame/keep-place';
import { errText } from '../frame/notes';
import type { Panel } from '../panel';
import { feedPath } from './sort-bar';

/**
 * Shows a page of posts, and a button for older ones. When the screen is drawn again for somebody who has
 * scrolled down, it shows as many pages as before.
 */
export async function postPages(
  panel: Panel,
  first: FeedPage,
  cards: (posts: Post[], page: number) => HTMLElement[],
  group?: number,
): Promise<void> {
  const { state, body } = panel;
  const pages = (shownBefore(panel)?.scrollTop ?? 0) >= TOP ? state.feedPages : 1;
  let page = 0;
  let last: Post | undefined;
  const more = button('Show more', next, 'vs-more');

  function put({ posts = [], more: isMore }: FeedPage): void {
    more.before(...cards(posts, page));
    last = posts.at(-1);
    if (!isMore || !last) more.remove();
    page++;
    // What was not answered is asked for again next time.
    state.feedPages = Math.max(page, pages);
  }
  async function next(): Promise<boolean> {
    const reply = await panel.call(feedPath(panel, group, page, last?.id));
    if (reply.ok) put(reply.j);
    else if (panel.shows(state.view)) await panel.render(errText(reply));
    return reply.ok;
  }

  body.append(more);
  put(first);
  while (page < pages && more.parentElement && (await next()));
}
