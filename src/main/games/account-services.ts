import { type AccountGameSummary, ID_RE } from '../../common/games/my-games';
import { isRecord } from '../../common/record';
import type { ServerReply } from '../../common/server-reply';
import type { Account } from '../app';
import type { AccountStates } from './account-state';
import type { GameList } from './game-list';
import type { UnderWay } from './under-way';
import type { Versions } from './versions';

export interface AccountServices {
  games: GameList;
  versions: Versions;
  states: AccountStates;
  underWay: UnderWay;
  call: Account['call'];
  /** The signed-in player; null when there is none. */
  player(): Player | null;
  /** A Build may be half-way through a game. */
  isBuilding(): boolean;
  /** Gives a game that came from elsewhere what its files count on and no account holds. */
  completeCopy?(root: string): void;
  /** A line for the player. */
  tell(text: string): void;
  now(): number;
  log(line: string): void;
}

/** Who asks: all steps of one request are for the same account, whoever signs in meanwhile. */
export interface Player {
  username: string;
  token: string;
}

export const LIST_MS = 20_000;
export const GAME_MS = 60_000;

export function gamesOfAccount(
  { call }: Pick<AccountServices, 'call'>,
  { token }: Player,
): Promise<ServerReply> {
  return call('/sync/games', { token, timeoutMs: LIST_MS });
}

export function gameOfAccount(
  { call }: Pick<AccountServices, 'call'>,
  { token }: Player,
  id: string,
): Promise<ServerReply> {
  return call(`/sync/games/${id}`, { token, timeoutMs: GAME_MS });
}

/** The games in an answer of the account's list. */
export function summariesOf(reply: ServerReply): AccountGameSummary[] {
  const games = Array.isArray(reply.j.games) ? reply.j.games : [];
  return games.filter(
    (game) => isRecord(game) && typeof game.id === 'string' && ID_RE.test(game.id),
  );
}

export function numberOf(value: unknown): number | null {
  return typeof value === 'number' && Number.isFinite(value) ? value : null;
}
