import { join } from 'node:path';
import { GAMES } from '../../src/main/content';
import { openDisplay } from '../helpers/display';
import { playStarterGame } from './stage';

/** At once: each has a Godot that draws without a graphics card. */
const TOGETHER = 3;

/** Plays ready-to-play games and takes pictures of them into a folder; answers what went wrong in each. */
export async function takeCards(projectRoot: string, pictures: string, wanted: string[]) {
  const ids = wanted.length > 0 ? wanted : GAMES.map(({ id }) => id);
  const display = await openDisplay();
  try {
    const errors = new Map<string, string>();
    const waiting = ids.values();
    const play = async () => {
      for (const id of waiting) {
        const options = { tests: join(projectRoot, 'test'), pictures, env: display.env };
        errors.set(id, await playStarterGame(id, options));
      }
    };
    await Promise.all(Array.from({ length: TOGETHER }, play));
    return errors;
  } finally {
    display.close();
  }
}
