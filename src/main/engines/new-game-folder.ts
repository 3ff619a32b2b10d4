import { mkdirSync, readdirSync, rmSync } from 'node:fs';
import { join } from 'node:path';

/** Makes the next free `Game-<n>` folder in the games folder. It only ever creates. */
export function nextGodotGameFolder(gamesFolder: string): string {
  mkdirSync(gamesFolder, { recursive: true });
  const taken = readdirSync(gamesFolder).map((name) =>
    Number(/^game-(\d{1,6})$/i.exec(name)?.[1] ?? 0),
  );
  for (let number = taken.reduce((a, b) => Math.max(a, b), 0) + 1; ; number++) {
    const folder = join(gamesFolder, `Game-${number}`);
    try {
      mkdirSync(folder);
      return folder;
    } catch (error) {
      if ((error as NodeJS.ErrnoException).code !== 'EEXIST') throw error;
    }
  }
}

/** Fills the folder of a new game. Half a game would pass for one, so nothing stays of what fails. */
export function fillNewGame<Result>(root: string, fill: () => Result): Result {
  try {
    return fill();
  } catch (error) {
    // Unless somebody else has put something there meanwhile.
    const isOurs = (error as NodeJS.ErrnoException).code !== 'EEXIST';
    if (isOurs) rmSync(root, { recursive: true, force: true, maxRetries: 5 });
    throw error;
  }
}
