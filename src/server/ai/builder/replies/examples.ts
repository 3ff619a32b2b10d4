import { isDeepStrictEqual } from 'node:util';
import type { Engine } from '../follows';
import type { Settings } from '../settings';
import { changeGame, playersIn } from '../wish';
import { notForTwo } from './talk';

// Whatever is suggested was tried before, in the open game and as a Build does it.

/** Whether a Build would do all of a wish in the open game. */
export type Works = (wish: string) => boolean;

/** A game of this builder after a wish; null where a Build would not do all of it. */
export function tried(game: Settings, wish: string, engine: Engine): Settings | null {
  if (playersIn(wish).count > 1 && notForTwo(engine)) return null;
  const { settings, said, missed } = changeGame(game, wish, engine);
  const isDone = said.length > 0 && missed.length === 0 && !isDeepStrictEqual(settings, game);
  return isDone ? settings : null;
}

export const worksIn =
  (game: Settings, engine: Engine): Works =>
  (wish) =>
    tried(game, wish, engine) !== null;

/** Only a child's words are quoted so; the buttons of the page are, too. */
const BUTTONS = /^(?:Undo last Build|Next level)$/;

/** “give me a crown”, “make me faster” or “more hearts” */
const EXAMPLES = /“[^”]+”(?:(?:, | or )“[^”]+”)*/g;

/** An answer without the examples that do not work; a sentence that has no other goes, too. */
export function thatWorks(answer: string | undefined, works: Works): string | undefined {
  return answer
    ?.split(/(?<=[.!?]) (?=\p{Lu})/u)
    .map((sentence) =>
      sentence.replace(EXAMPLES, (list) =>
        oneOf(
          [...list.matchAll(/“([^”]+)”/g)]
            .map(([, said]) => said!)
            .filter((said) => BUTTONS.test(said) || works(said)),
        ),
      ),
    )
    .filter((sentence) => !sentence.includes(NONE))
    .join(' ');
}

const NONE = '“”';

export function oneOf(examples: string[]): string {
  const quoted = examples.map((each) => `“${each}”`);
  return [quoted.slice(0, -1).join(', '), quoted.at(-1) ?? NONE].filter(Boolean).join(' or ');
}
