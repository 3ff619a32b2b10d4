/*
 * Switches the following of a maker or a game on and off, and lists what an account follows. A
 * follow of a game is judged by its maker, so both kinds share the same block and permission
 * checks. The list asks for permission again each time, since a follow stays stored when the right
 * to it is lost.
 */
import type { PublishedGame } from '../../games/published';
import { ok, refuse, text } from '../../http';
import type { SocialRoutes } from '../area';
import { NOBODY, type Social } from '../core';

const NO_GAME = refuse(404, 'That game is not published any more.');
const KID_ONLY_FRIENDS = refuse(403, 'Under 13, you can follow your friends and official pages.');
const NOT_NOW = refuse(403, 'You can’t follow them right now.');
const NEW_GAMES = 12;

/** Makers and games whose news somebody wants. */
export function followRoutes(social: Social): SocialRoutes {
  const { accounts, people, published, games, may, follows, isOfficial } = social;

  return {
    'POST /social/follow': accounts.signedIn(({ body }, account) => {
      const on = body.on === true;
      const game = body.kind === 'game' ? published.find(text(body.game_id)) : undefined;
      if (body.kind === 'game' && !game) return NO_GAME;
      const maker = game ? people.byId(game.account) : people.byName(body.username);
      // A block stops only a new follow; ending one still works. The refusal is the one for a
      // missing game or person, so it does not give the block away.
      if (!maker || (on && may.isBlocked(account, maker))) return game ? NO_GAME : NOBODY;
      if (on && !may.follow(account, maker)) {
        return may.isKid(account) ? KID_ONLY_FRIENDS : NOT_NOW;
      }
      // The checks above concern switching on. Unfollowing gets here without permission, as it
      // must once a friendship has ended.
      if (game) follows.followGame(account, game.id, on);
      else follows.follow(account, maker, on);
      const name = game ? `“${game.title}”` : people.nameFor(account, maker);
      return ok({ text: on ? `You follow ${name} now.` : `You don’t follow ${name} any more.` });
    }),

    'GET /social/following': accounts.signedIn((_request, account) => {
      // A follow outlives a friendship, but shows nothing that may not be seen any more.
      const makers = follows.makers(account).filter((maker) => may.follow(account, maker));
      // Ids of games no longer published drop out. The others stay if they are the account's own
      // or if it may still follow their maker.
      const followed = follows
        .games(account)
        .flatMap((id) => published.find(id) ?? [])
        .filter(({ account: id }) => id === account.id || may.follow(account, { id }));
      // Drawn from followed makers only, not from followed games. The 12 newest are taken across
      // all makers together, so one busy maker can fill the list.
      const latest = makers
        .flatMap((maker) => published.ofAccount(maker))
        .sort((a: PublishedGame, b: PublishedGame) => b.publishedAt - a.publishedAt)
        .slice(0, NEW_GAMES);
      return ok({
        creators: people.list(account, makers, (maker) => ({
          official: isOfficial(maker),
          friend: may.areFriends(account, maker),
        })),
        games: followed.map((game) => games.summary(game)),
        updates: latest.map((game) => games.card(account, game)),
      });
    }),
  };
}
