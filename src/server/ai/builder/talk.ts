import type { Kind, Settings } from './settings';

// What the builder says to a child: short, cheerful, and true about what it is.

export const WHO =
  'I am the small builder in this computer, not a big AI. I can make jump, collect, race, shoot and maze games.';

/** The wish was understood in nothing. */
export const CANNOT =
  'I do not know how to do that, so I changed nothing. I am only the small builder of this computer. Try something like “make the hero faster”, “add 10 stars”, “make the sky pink”, “add ghosts”, “make it snow” or “turn it into a race”.';

export const CANNOT_WEB =
  'I do not know how to do that, so I changed nothing. I am only the small builder of this computer. Try something like “make it faster”, “make the sky pink”, “give me 5 lives”, “add 10 stars”, “add music” or “add a timer”.';

export const LOST =
  'I lost the thread while I read your game. Please tell me once more what to change.';

export const NOTHING_LEFT =
  'Everything you asked for is done. Tell me what to change or add next, for example “make it harder”.';

export function cannotSave(why: string): string {
  return `I could not save the files of your game (${why}), so it did not change. Ask a grown-up whether its folder may be written and the disk has room, then try again.`;
}

const GOALS: Record<Kind, (settings: Settings) => string> = {
  jump: ({ DANGER }) => `Jump to the golden island and do not fall into the ${DANGER.name}!`,
  collect: ({ ITEM, ENEMY, ENEMIES }) =>
    `Find all the ${ITEM.plural}${ENEMIES > 0 ? ` before the ${many(ENEMY, ENEMIES)} get you` : ''}!`,
  race: ({ LENGTH, ENEMY, ENEMIES }) =>
    `Win ${LENGTH} laps against ${ENEMIES} ${many(ENEMY, ENEMIES)}!`,
  shoot: ({ ENEMY }) => `Zap all the ${ENEMY.plural} before they touch you!`,
  maze: ({ ITEM }) => `Find all the ${ITEM.plural}, then the golden gate opens!`,
};

export function aboutGame(settings: Settings): string {
  const { TITLE, HERO, KIND } = settings;
  return `“${TITLE}” is ready! You are ${an(HERO.name)}. ${GOALS[KIND](settings)} Press Play to try it.`;
}

/** The hidden last line, from which the application remembers the game. */
export function memoryLine({ KIND, TITLE, HERO, ITEM, WORLD }: Settings): string {
  return `Memory: ${TITLE}, a ${KIND} game with ${an(HERO.name)} and ${ITEM.plural} | style: ${WORLD} | decided: -`;
}

export function an(word: string): string {
  return `${/^(?:[aeio]|u(?!ni))/i.test(word) ? 'an' : 'a'} ${word}`;
}

function many({ name, plural }: { name: string; plural: string }, count: number): string {
  return count === 1 ? name : plural;
}
