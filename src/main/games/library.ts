import { join } from 'node:path';
import { AccountGames } from './account-games';
import type { AccountServices } from './account-services';
import { AccountStates } from './account-state';
import { GameList } from './game-list';
import { UnderWay } from './under-way';
import { Versions } from './versions';

type LibraryOptions = Omit<
  AccountServices,
  'games' | 'versions' | 'states' | 'underWay' | 'now'
> & {
  userData: string;
  now?(): number;
};

export type GameLibrary = ReturnType<typeof openLibrary>;

/** My games, as it lies in the user-data folder and on the player's account. */
export function openLibrary({ userData, now = Date.now, ...options }: LibraryOptions) {
  const { log } = options;
  const versionsDir = join(userData, 'my-games-versions');
  const services: AccountServices = {
    ...options,
    games: new GameList({ file: join(userData, 'my-games.json'), versionsDir, now, log }),
    versions: new Versions({ dir: versionsDir, now, complete: options.completeCopy }),
    states: new AccountStates({ dir: join(userData, 'my-games-account'), log }),
    underWay: new UnderWay({ file: join(userData, 'under-way.json'), log }),
    now,
  };
  return {
    ...services,
    /** What the player has yet to be told of work that the last run was killed in. */
    leftUndone: [] as string[],
    account: new AccountGames(services),
  };
}
