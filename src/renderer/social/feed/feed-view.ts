import type { ReplyOf } from '../../../common/server-reply';
import type { FeedPage } from '../../../common/social/feed';
import { h } from '../../elements';
import { pushAsk } from '../alarms/push';
import { latestGames } from '../frame/games';
import { errText, note } from '../frame/notes';
import { findBtn } from '../frame/pieces';
import { POLL } from '../frame/poll';
import { reelsRow } from '../media/reels-row';
import { storyRow } from '../media/story-row';
import type { Panel, View } from '../panel';
import { birthdayCard } from './birthday-card';
import { composer } from './composer';
import { flagshipCard } from './flagship';
import { gameStrip } from './game-strip';
import { memoryCard } from './memory-card';
import { feedCards } from './picks';
import { feedPath, sortBar, sorted } from './sort-bar';
import { welcomeFeed, welcomeTop } from './welcome';

const HOME = '/social/feed';

/** What friends have posted, newest first, with what one can do oneself on top. */
export const feedView: View = {
  async draw(panel) {
    const { state, body } = panel;
    // Only groups have weekly threads.
    if (state.fflair === 'weekly') state.fflair = '';
    state.feedAt = Date.now();
    const isSorted = sorted(panel);
    const ready = state.feedReady;
    state.feedReady = null;
    const reply =
      (isSorted ? null : ready) ?? (await panel.call(isSorted ? feedPath(panel) : HOME));
    if (!panel.shows('feed')) return;
    const page = takePage(panel, reply);
    if (!isSorted) state.feedTop = page?.posts[0]?.id ?? 0;
    if (!page) {
      // The next look tries again.
      state.feedAt = 0;
      return;
    }

    const { posts } = page;
    const isApp = Boolean(panel.options.phone) || panel.options.layout === 'page';
    body.append(
      ...present(
        flagshipCard(),
        shortcuts(panel, isApp),
        composer(panel),
        isApp && !isSorted && storyRow(panel, posts),
        isApp && !isSorted && state.cfg?.media && reelsRow(panel),
        sortBar(panel),
        slot(panel, pushAsk),
        slot(panel, birthdayCard),
        slot(panel, memoryCard),
      ),
    );
    if (isSorted) {
      if (posts.length === 0) {
        body.append(note(state.fflair ? 'No posts with this tag yet.' : 'Nothing here yet.'));
      }
    } else {
      body.append(
        ...present(
          panel.options.layout === 'page' && gameStrip(panel, latestGames(posts)),
          !isApp && state.cfg?.media && reelsRow(panel),
          slot(panel, posts.length > 0 ? welcomeTop : welcomeFeed),
        ),
      );
    }
    body.append(...cardsOf(panel, page, 0));
  },

  refresh(panel, { idle, atTop }) {
    const { state, options } = panel;
    if (options.layout === 'page') return checkFeed(panel, idle && atTop);
    const isOld = Date.now() - state.feedAt > POLL.feed;
    return idle && atTop && isOld ? repaint(panel) : undefined;
  },
};

/** The page of a reply; without one, why there is none stands in the feed. */
function takePage(panel: Panel, reply: ReplyOf<FeedPage>): FeedPage | null {
  if (!reply.ok) {
    panel.body.append(note(errText(reply), 'vs-err'));
    return null;
  }
  const page = reply.j;
  const { cfg } = panel.state;
  if (cfg && typeof page.media === 'boolean') cfg.media = page.media;
  if (!page.note) return page;
  panel.body.append(note(page.note));
  return null;
}

/** The cards of a page, and the way to the next. */
function cardsOf(panel: Panel, { posts, more }: FeedPage, number: number): HTMLElement[] {
  const cards = feedCards(panel, posts, number > 0);
  const last = posts.at(-1);
  if (!more || !last) return cards;

  const button = h('button', { type: 'button', class: 'vs-more', text: 'Show more' });
  button.onclick = async () => {
    button.disabled = true;
    button.textContent = 'Loading…';
    const reply = await panel.call(
      sorted(panel) ? feedPath(panel, null, number + 1) : `${HOME}?before=${last.id}`,
    );
    // The feed was painted anew meanwhile, or is not there any more.
    if (!button.isConnected) return;
    button.remove();
    const page = takePage(panel, reply);
    if (page) panel.body.append(...cardsOf(panel, page, number + 1));
  };
  return [...cards, button];
}

async function repaint(panel: Panel): Promise<void> {
  const reply = sorted(panel) ? null : await panel.call(HOME);
  if (!panel.shows('feed') || !panel.state.visible) return;
  if (reply?.ok) panel.state.feedReady = reply;
  await panel.render();
}

/** Looks for new posts, and moves nothing under the eyes of somebody who reads. */
async function checkFeed(panel: Panel, mayRepaint: boolean): Promise<void> {
  const { state, body } = panel;
  if (sorted(panel)) return;
  const reply = await panel.call(HOME);
  if (!reply.ok || !panel.shows('feed') || !state.visible) return;
  const top = reply.j.posts?.[0]?.id ?? 0;
  const isNew = top > 0 && top !== state.feedTop;
  if (!isNew && state.feedAt > 0) return;
  if (mayRepaint) {
    state.feedReady = reply;
    await panel.render();
    return;
  }
  if (!isNew || body.querySelector(':scope > .vs-newposts')) return;
  const show = async () => {
    await panel.render();
    panel.body.scrollTop = 0;
  };
  body.prepend(
    h('button', {
      type: 'button',
      class: 'vs-newposts',
      text: '⬆ New posts',
      on: { click: show },
    }),
  );
}

function shortcuts(panel: Panel, isApp: boolean): HTMLElement {
  const music = h('button', {
    type: 'button',
    class: 'vs-sm',
    text: '🎵 Music',
    on: { click: () => panel.show('music') },
  });
  return h('div', { class: 'vs-row' }, music, !isApp && findBtn(panel, 'feed'));
}

/** Filled when its own answer has come, or left empty. */
function slot(panel: Panel, fill: (panel: Panel, slot: HTMLElement) => unknown): HTMLElement {
  const place = h('div', { class: 'vs-slot' });
  void fill(panel, place);
  return place;
}

function present(...rows: (HTMLElement | null | undefined | false)[]): HTMLElement[] {
  return rows.filter((row) => !!row);
}
