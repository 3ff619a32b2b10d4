import type { Area } from '../area';
import type { Social } from '../core';
import { cocreatorRoutes } from './cocreator-routes';
import { followRoutes } from './follow-routes';
import { gamePageRoutes } from './game-page-routes';

/** Published games among friends: who plays what, who made it, who follows it. */
export function playArea(social: Social): Area {
  const { published, people } = social;
  return {
    routes: { ...gamePageRoutes(social), ...followRoutes(social), ...cocreatorRoutes(social) },

    reportable: {
      game(_reporter, id) {
        const game = published.find(id);
        const about = game && people.byId(game.account);
        if (!about) return undefined;
        const { title, description, engine, robloxUrl, version } = game;
        return { about, evidence: { id, title, description, engine, robloxUrl, version } };
      },
    },

    takeOut: (account) => ({
      games: published
        .ofAccount(account)
        .map(({ id, title, description, engine, publishedAt }) => ({
          id,
          title,
          description,
          engine,
          published: new Date(publishedAt).toISOString(),
        })),
    }),
  };
}
