/*
 * Joins the routes around published games into one area and adds what the rest of the server asks
 * of it: evidence for a report about a game, and an account's games for taking out its data. Both
 * read the stores directly and change nothing.
 */
import type { Area } from '../area';
import type { Social } from '../core';
import { cocreatorRoutes } from './cocreator-routes';
import { followRoutes } from './follow-routes';
import { gamePageRoutes } from './game-page-routes';

/** Published games among friends: who plays what, who made it, who follows it. */
export function playArea(social: Social): Area {
  const { published, people, library, may } = social;
  return {
    routes: { ...gamePageRoutes(social), ...followRoutes(social), ...cocreatorRoutes(social) },

    reportable: {
      game(reporter, id) {
        const game = published.find(id);
        const about = game && people.byId(game.account);
        if (!about) return undefined;
        const { title, description, engine, robloxUrl, version } = game;
        // The evidence carries the game's texts and version as they are at the moment of the
        // report. The alias is added only when the reporter may not see the maker.
        return {
          about,
          ...(!may.seeMaker(reporter, about) && { alias: `maker-of-${id}` }),
          evidence: { id, title, description, engine, robloxUrl, version },
        };
      },
    },

    takeOut(account) {
      const shared = published.ofAccount(account);
      // A published game has its own `id` and points to the saved one by `gameId`, so the two
      // lists must be matched by `gameId`. With two saved games, one of them published, the result
      // has two entries and not three.
      const isShared = (id: string) => shared.some(({ gameId }) => gameId === id);
      const saved = library.list(account);
      return {
        games: [
          ...shared.map(({ id, gameId, title, description, engine, publishedAt }) => ({
            id,
            title,
            name: saved.find((game) => game.id === gameId)?.name,
            description,
            engine,
            published: new Date(publishedAt).toISOString(),
          })),
          ...saved
            .filter(({ id }) => !isShared(id))
            .map(({ id, name, summary, engine, updated_at }) => ({
              id,
              name,
              summary,
              engine,
              saved: new Date(updated_at).toISOString(),
            })),
        ],
      };
    },
  };
}
