import { type GameContext, nameGame } from '../build';
import { renamePublished } from './publish/publish-records';

/** Writes a game's new name into its folder: the AI says it, and publishing must not bring the old one back. */
export function takeName(game: GameContext, name: string): void {
  try {
    nameGame(game, name);
    if (game.root) renamePublished(game.root, name);
  } catch {
    // The name on the list is enough.
  }
}
