/*
 * Serves the page of one published game, the list of one's own, the note that a game was opened,
 * and the friends who are online with what they play. What is sent about others depends on the
 * viewer: the `may` checks decide on the page and its follow button, and `people.list` on the
 * friends.
 */
import { ok, refuse, text } from '../../http';
import type { SocialRoutes } from '../area';
import type { Social } from '../core';
import { whyNot } from '../people/profile-routes';

const NO_GAME = refuse(404, 'That game is not published any more.');

/** The page of a published game, one's own games, and what friends play now. */
export function gamePageRoutes(social: Social): SocialRoutes {
  const { accounts, published, games, people, friends, may, follows, isOfficial } = social;

  return {
    'GET /social/games/:id/page': accounts.signedIn(({ params }, account) => {
      const game = published.find(params.id!);
      const maker = game && people.byId(game.account);
      // A missing game, a missing maker and a game this viewer may not see all get one answer, so
      // a hidden game looks like one that is gone.
      if (!maker || !may.seeGame(account, maker)) return NO_GAME;
      // `by` is lifted out of the card to stand beside the game, and is left out of the answer
      // when the card has none.
      const { by, ...card } = games.card(account, game);
      const mine = maker.id === account.id;
      const canFollow = may.follow(account, maker);
      return ok({
        game: card,
        ...(by && { by }),
        followers: follows.gameFollowers(game.id),
        official: isOfficial(maker),
        mine,
        following: follows.followsGame(account, game.id),
        can_follow: canFollow,
        ...(!mine && !canFollow && { why: whyNot(may.isKid(account)) }),
      });
    }),

    'GET /social/my-games': accounts.signedIn((_request, account) =>
      ok({ games: published.ofAccount(account).map((game) => games.summary(game)) }),
    ),

    // Sent whenever a game is opened; one that is not published plays without being seen.
    'POST /social/playing': accounts.signedIn(({ body }, account) => {
      const game = published.find(text(body.game_id));
      if (game) games.notePlay(account, game);
      return ok({});
    }),

    'GET /social/active': accounts.signedIn((_request, account) => {
      // Two filters with different questions: the first keeps friends who are online, the second
      // those whose online state this viewer may see. A friend who is online but hidden from the
      // viewer passes the first and falls at the second.
      const active = people
        .list(account, friends.of(account).filter(people.isOnline), (friend) => ({
          playing: games.playingOf(account, friend),
        }))
        .filter(({ online }) => online);
      return ok({ friends: active });
    }),
  };
}
