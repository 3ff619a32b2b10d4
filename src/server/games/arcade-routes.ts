import { ARCADES } from '../../common/games/arcades';
import { LOCAL_TV } from '../../common/sites';
import { FEATURED } from '../../common/social/outside';
import { escaped, portalPage, type Routes } from '../http';

const GAME = 'This game is not on this computer. It plays on the Vellumo site.';
const TV = 'VellumoTV is not on this computer. Its videos play on the real site.';

/** In place of what only the maker's real sites have. */
export const arcadeRoutes: Routes = Object.fromEntries(
  [
    ...ARCADES.map(({ url, name }) => [new URL(url).pathname, name, GAME] as const),
    ...FEATURED.map(({ url, title }) => [new URL(url).pathname, title, GAME] as const),
    [LOCAL_TV, 'VellumoTV', TV] as const,
  ].map(([path, name, text]) => [
    `GET ${path}`,
    () => portalPage(name, `<h1>${escaped(name)}</h1><p>${text}</p>`),
  ]),
);
