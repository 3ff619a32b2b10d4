import type { Account } from '../accounts/accounts';
import { refuse, text } from '../http';
import type { Published, PublishedGame } from './published';

/** Said of a game that is gone, and just as well of another maker's. */
export const GONE = refuse(404, 'That game is not published any more.');

/** The account's own published Godot game: only these are played online and sell things. */
export function ownGame(published: Published, account: Account, id: unknown): PublishedGame | null {
  const game = published.find(text(id));
  return game?.account === account.id && game.engine === 'godot' ? game : null;
}
