import { basename } from 'node:path';
import { FileSandbox, projectTitle } from '../../engines';
import {
  blank,
  type GameMemory,
  godotFacts,
  godotFile,
  isEmpty,
  load,
  normalize,
  save,
} from '../game-memory';
import type { GameContext } from './open-game';

/** What of a game's memory travels with it. */
type TravellingMemory = Partial<Pick<GameMemory, 'summary' | 'style' | 'decisions'>>;

/** A game that lies in a folder, open or not. */
export function folderGame(
  engine: 'web' | 'godot',
  root: string,
  name = basename(root),
): GameContext {
  return {
    engine,
    key: `${engine}:${root}`,
    name,
    root,
    file: godotFile(root),
    facts: async () => (engine === 'web' ? {} : godotFacts(new FileSandbox(root))),
  };
}

export function memoryOf(game: GameContext): GameMemory {
  return load(game.file, game);
}

/** Whether a game has a name, and not just that of its folder, such as "Game-7". */
export function isNamed(game: GameContext, memory = memoryOf(game)): boolean {
  return game.engine !== 'godot' || (memory.name || game.name) !== basename(game.root ?? '');
}

/** What the player calls a game. Until there is a name, the title that came with a Build tells more. */
export function gameName(game: GameContext, memory = memoryOf(game)): string {
  return (!isNamed(game, memory) && projectTitle(game.root!)) || memory.name || game.name;
}

/** Writes the first memory of a web game that was just made: its name, and nothing else yet. */
export function rememberWebGame(root: string, name: string): void {
  const { file, key, engine } = folderGame('web', root, name);
  save(file, blank(key, name, engine));
}

/** Gives a game that came from elsewhere the memory that came with it; one of its own stays. */
export function rememberCopy(game: GameContext, memory: TravellingMemory | null): void {
  if (!isEmpty(memoryOf(game))) return;
  const { key, name, engine } = game;
  save(game.file, normalize({ ...memory, name }, key, name, engine));
}

/** The AI calls a game what its player calls it. */
export function nameGame(game: GameContext, name: string): void {
  const memory = memoryOf(game);
  save(game.file, { ...memory, name, editRev: memory.editRev + 1 });
}
