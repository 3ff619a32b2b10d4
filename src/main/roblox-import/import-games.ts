import type { RobloxGame } from '../../common/games/roblox-import';
import { folderTrouble } from '../engines';
import type { OpenCloudClient } from './cloud';
import { type ImportOptions, type ImportResult, importGame } from './import-game';

/** The games that the player shared, as far as Roblox tells of them. */
export async function listGames(
  client: Pick<OpenCloudClient, 'universe'>,
  universeIds: string[],
): Promise<RobloxGame[]> {
  const games: RobloxGame[] = [];
  for (const universeId of universeIds) {
    const { error, displayName, rootPlace, visibility } = await client.universe(universeId);
    if (error !== undefined) continue;
    games.push({
      universeId,
      name: displayName || `Game ${universeId}`,
      rootPlaceId: rootPlace?.split('/').at(-1) ?? '',
      visibility: visibility ?? '',
    });
  }
  return games;
}

export type GameResult = { game: RobloxGame } & ImportResult;

interface ImportAllOptions extends Omit<ImportOptions, 'game' | 'client'> {
  games: RobloxGame[];
  /** Each game has its own: what one of them cannot have, the next may. */
  newClient(): OpenCloudClient;
  before?: (game: RobloxGame) => void;
  after?: (result: GameResult) => void;
}

/** Brings one game after another; none keeps the next from coming. */
export async function importGames(options: ImportAllOptions): Promise<GameResult[]> {
  const { games, newClient, before, after, ...shared } = options;
  const results: GameResult[] = [];
  for (const game of games) {
    if (shared.shouldStop?.()) break;
    before?.(game);
    const result = await importGame({ ...shared, game, client: newClient() }).catch(
      (error: unknown): ImportResult => ({ ok: false, dir: null, reason: folderTrouble(error) }),
    );
    results.push({ game, ...result });
    after?.(results.at(-1)!);
  }
  return results;
}
