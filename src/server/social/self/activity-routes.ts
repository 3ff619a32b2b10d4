/*
 * Answers players' questions about their own posts, comments and reactions, takes a reaction back,
 * and searches games, posts and groups at once. The routes tidy the input and leave the work to
 * the feed, the groups and the published games.
 */
import type { ActivityKind } from '../../../common/social/self';
import { ok, refuse, text } from '../../http';
import type { SocialRoutes } from '../area';
import type { Social } from '../core';

const KINDS: ActivityKind[] = ['posts', 'comments', 'reactions'];
const EMPTY = { items: [], more: false };
const MOST_GAMES = 20;
const GATED = { note: 'First open Friends: there is a question for you.' };

/** One's own doings, and the search through everything. */
export function activityRoutes(social: Social): SocialRoutes {
  const { accounts, desk, published, games, may } = social;

  return {
    'GET /social/activity': accounts.signedIn(({ query }, account) => {
      // Only a kind from KINDS is used as a key into the feed's activity; a missing or unknown one
      // gets the empty list.
      const kind = KINDS.find((each) => each === query.get('kind'));
      const before = query.get('before') ?? '';
      return ok(kind ? desk.feed.activity[kind](account, before) : EMPTY);
    }),

    'POST /social/activity/unreact': accounts.signedIn(({ body }, account) =>
      desk.feed.unreact(account, text(body.target), String(body.id))
        ? ok({})
        : refuse(404, 'That is not there any more.'),
    ),

    'POST /social/find': accounts.signedIn(({ body }, account) => {
      // Trimmed and cut before the length check, so one letter among spaces still counts as too
      // short.
      const words = text(body.q).trim().slice(0, 40);
      // Comes before the searches, so nothing is looked up while Friends are closed.
      if (!may.isOpen(account)) return ok(GATED);
      if (words.length < 2) return ok({ note: 'Type 2 or more letters.' });
      const playable = published.search(words, MOST_GAMES, (game) =>
        may.findGame(account, { id: game.account }),
      );
      return ok({
        games: playable.map((game) => games.card(account, game)),
        posts: desk.feed.findPosts(account, words),
        groups: desk.groups.findGroups(account, words),
      });
    }),
  };
}
