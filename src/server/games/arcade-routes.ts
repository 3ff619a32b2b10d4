import { ARCADES } from '../../common/arcades';
import { FEATURED } from '../../common/social/outside';
import type { Routes } from '../http';
import { escaped, portalPage } from './portal-page';

/** In place of the maker's own games, which only the real portal has. */
export const arcadeRoutes: Routes = Object.fromEntries(
  [
    ...ARCADES.map(({ url, name }) => [url, name] as const),
    ...FEATURED.map(({ url, title }) => [url, title] as const),
  ].map(([url, name]) => [
    `GET ${new URL(url).pathname}`,
    () =>
      portalPage(
        name,
        `<h1>${escaped(name)}</h1><p>This game is not on this computer. It plays on the Vellumo site.</p>`,
      ),
  ]),
);
