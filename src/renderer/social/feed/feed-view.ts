/*
 * Draws the home feed and watches for newer posts. Drawing asks for the first page, stops at an
 * error or a note from the server, then lays out the composer, the side cards and the posts in
 * that order. It leaves feedTop and feedDay in the panel's state, and refresh compares later news
 * and the date with them. Cards with a request of their own get an empty slot at once, so they
 * hold their place without delaying the posts.
 */
import type { ServerReply } from '../../../common/server-reply';
import type { FeedPage } from '../../../common/social/feed';
import { h } from '../../elements';
import { pushAsk } from '../alarms/push';
import { takeMedia } from '../frame/account';
import { latestGames } from '../frame/games';
import { TOP } from '../frame/keep-place';
import { errText, note } from '../frame/notes';
import { findBtn } from '../frame/pieces';
import { reelsRow } from '../media/reels-row';
import { storyRow } from '../media/story-row';
import type { Panel, View } from '../panel';
import { birthdayCard } from './birthday-card';
import { composer } from './composer';
import { flagshipCard } from './flagship';
import { gameStrip } from './game-strip';
import { memoryCard } from './memory-card';
import { postPages } from './pages';
import { feedCards } from './picks';
import { feedPath, sortBar, sorted } from './sort-bar';
import { today } from './today';
import { welcomeFeed, welcomeTop } from './welcome';

/** What friends have posted, newest first, with what one can do oneself on top. */
export const feedView: View = {
  hasLateParts: true,

  async draw(panel) {
    const { state, body, options } = panel;
    state.feedDay = today().key;
    // Only groups have weekly threads.
    if (state.fflair === 'weekly') state.fflair = '';
    const isSorted = sorted(panel);
    const reply = await panel.call(feedPath(panel));
    // The player may have gone to another view during the request; its body must not receive the
    // feed.
    if (!panel.shows('feed')) return;
    if (!reply.ok) {
      body.append(note(errText(reply), 'vs-err'));
      return;
    }
    const page = reply.j;
    const { posts } = page;
    takeMedia(panel, page.media);
    if (page.note) {
      body.append(note(page.note));
      return;
    }
    // Among the best ones the first is not the newest.
    state.feedTop = isSorted ? Number.POSITIVE_INFINITY : (posts[0]?.id ?? 0);

    const isApp = Boolean(options.phone) || options.layout === 'page';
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
      // With no games on this page and more pages to come, the strip is left out; with no more
      // pages it is drawn even from an empty list.
      const games = latestGames(posts);
      // Among older posts there may be some.
      const isKnown = games.length > 0 || !page.more;
      body.append(
        ...present(
          options.layout === 'page' && isKnown && gameStrip(panel, games),
          !isApp && state.cfg?.media && reelsRow(panel),
          slot(panel, posts.length > 0 ? welcomeTop : welcomeFeed),
        ),
      );
    }
    // Page number 0 is the first and is drawn afresh; feedCards appends the later ones.
    await postPages(panel, page, (each, number) => feedCards(panel, each, number > 0));
  },

  async refresh(panel) {
    const news = await panel.news();
    // In a sorted feed feedTop is infinite, so no id is greater and the button for new posts never
    // appears.
    const isNewer = ({ j }: ServerReply) =>
      ((j as Partial<FeedPage>).posts?.[0]?.id ?? 0) > panel.state.feedTop;
    // Offered only to somebody who has scrolled down at least as far as TOP.
    if (news.some(isNewer) && panel.body.scrollTop >= TOP) offerNew(panel);
    // A change of date counts as news too, because the cards for today would be about yesterday.
    return news.length > 0 || panel.state.feedDay !== today().key;
  },
};

/** Moves nothing under the eyes of somebody who reads. */
function offerNew({ body, render }: Panel): void {
  // Refresh can come here many times before the button is pressed, and one button is enough.
  if (body.querySelector(':scope > .vs-newposts')) return;
  const show = () => {
    // Then it is drawn from its top.
    body.scrollTop = 0;
    return render();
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
  // The place is returned before its content is known; fill works on the same element later.
  const place = h('div', { class: 'vs-slot' });
  void fill(panel, place);
  return place;
}

/**
 * Lets rows be written as conditions. Given straight to append, a false or null would show up as
 * text.
 */
function present(...rows: (HTMLElement | null | undefined | false)[]): HTMLElement[] {
  return rows.filter((row) => !!row);
}
