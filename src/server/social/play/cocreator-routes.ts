/*
 * Lets the maker of a published game see, tag and untag the friends who helped with it. Each route
 * goes through one wrapper that finds the game and checks its owner, so the handlers can rely on
 * both. Tagging and untagging answer with the list as it stands afterwards.
 */
import type { Account } from '../../accounts/accounts';
import type { PublishedGame } from '../../games/published';
import { type Answer, type ApiRequest, ok, refuse } from '../../http';
import type { SocialRoutes } from '../area';
import { NOBODY, type Social } from '../core';

const MAX = 5;
const NOT_YOURS = refuse(404, 'That is not one of your published games.');
const FULL = refuse(400, `You can tag ${MAX} friends at most.`);
const ONLY_FRIENDS = refuse(403, 'Only friends who allow it can be tagged.');

/** Friends who helped to make a game. */
export function cocreatorRoutes({ accounts, published, people, tags }: Social): SocialRoutes {
  const ofOwnGame = <Reply>(
    answer: (account: Account, game: PublishedGame, request: ApiRequest) => NoInfer<Answer<Reply>>,
  ) =>
    accounts.signedIn<Reply>((request, account) => {
      const game = published.find(request.params.id!);
      // A game that does not exist and one that belongs to somebody else get the same refusal, so
      // the answer does not tell which it was.
      return game?.account === account.id ? answer(account, game, request) : NOT_YOURS;
    });

  const list = (account: Account, { id }: PublishedGame) =>
    ok({ cocreators: people.list(account, tags.all('game', id)), max: MAX });

  return {
    'GET /social/games/:id/cocreators': ofOwnGame(list),

    'POST /social/games/:id/cocreators': ofOwnGame((account, game, { body }) => {
      const friend = people.find(account, body.username);
      if (!friend) return NOBODY;
      const tagged = tags.all('game', game.id);
      // Comes before the limit: with five tagged, naming one of them again answers the list and
      // not `FULL`, and `tags.add` does not run a second time.
      if (tagged.some(({ id }) => id === friend.id)) return list(account, game);
      if (tagged.length >= MAX) return FULL;
      const name = people.displayName(account);
      const isTagged = tags.add(account, friend, {
        kind: 'game',
        id: game.id,
        text: `You helped make “${game.title}”`,
        alert: `${name} says you helped make “${game.title}”`,
      });
      return isTagged ? list(account, game) : ONLY_FRIENDS;
    }),

    'POST /social/games/:id/cocreators/remove': ofOwnGame((account, game, { body }) => {
      // Uses `byName` and not `find`, so that somebody can still be untagged after a block.
      const friend = people.byName(body.username);
      if (friend) tags.remove('game', game.id, friend);
      return list(account, game);
    }),
  };
}
