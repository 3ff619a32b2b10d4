import { existsSync } from 'node:fs';
import { readFile } from 'node:fs/promises';
import type { Family } from '../family/family';
import { type Answer, type ApiRequest, escaped, portalPage, type Routes, refuse } from '../http';
import { playPage } from './play-page';
import { gameOrigin, pictureType } from './publish-routes';
import type { Published, PublishedGame } from './published';
import type { Shop } from './shop';

const NO_GAME = portalPage(
  'No game here',
  '<h1>There is no game here</h1><p>Ask for a new link.</p>',
  404,
);
const NO_FILE = refuse(404, 'No such file.');

/** Where published games are played, by anyone who has the link. So it names nobody who may be a child. */
export function playRoutes(published: Published, family: Family, shop: Shop): Routes {
  const madeBy = ({ account, username }: PublishedGame): string =>
    `${family.ageOf({ id: account }) === 'teen' ? `by ${username} · ` : ''}✨ Built with Vellumo`;
  const withGame =
    (
      answer: (game: PublishedGame, request: ApiRequest) => Answer | Promise<Answer>,
      otherwise: Answer,
    ) =>
    (request: ApiRequest) => {
      const game = published.find(request.params.id!);
      return game ? answer(game, request) : otherwise;
    };

  const play = withGame((game, request) => {
    if (game.engine === 'roblox') return robloxPage(game, madeBy(game));
    if (!request.game) {
      const location = `${gameOrigin(request, game.id)}/play/${game.id}`;
      return { status: 302, type: 'text/plain', content: '', headers: { location } };
    }
    return playPage(game, {
      madeBy: madeBy(game),
      hasPicture: existsSync(published.pictureFile(game)),
      sells: shop.itemsOfGame(game.id).some(shop.isOnSale),
    });
  }, NO_GAME);

  return {
    'GET /play/:id': play,
    'GET /g/:id': play,

    'GET /play/:id/game.pck': withGame((game) => {
      const file = published.packFile(game);
      return existsSync(file) ? { status: 200, type: 'application/octet-stream', file } : NO_FILE;
    }, NO_FILE),

    'GET /play/:id/picture': withGame(async (game) => {
      const content = await readFile(published.pictureFile(game)).catch(() => null);
      const type = content && pictureType(content);
      return type ? { status: 200, type, content } : NO_FILE;
    }, NO_FILE),
  };
}

function robloxPage({ title, description, robloxUrl }: PublishedGame, madeBy: string) {
  return portalPage(
    title,
    `<h1>${escaped(title)}</h1><small>${escaped(madeBy)}</small>
    <p>${escaped(description)}</p>
    <p><a class="go" href="${escaped(robloxUrl)}">▶ Play on Roblox</a></p>`,
  );
}
