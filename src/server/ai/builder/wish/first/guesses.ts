import type { Look } from '../../words/creatures';
import { isFoe } from '../../words/noun';
import type { Idea, Named } from './idea';
import type { Cast, Role } from './roles';

// Where a wish leaves open who does what to whom, a game of it would be a guess, and the child is asked instead.

interface Part extends Named {
  role: Role;
  /** Whom one plays, if that was said before. */
  hero: Look | null;
  idea: Idea;
  /** "I" do something of my own. */
  isMeToo: boolean;
  /** No words gave it a role. */
  isLeftOver: boolean;
}

const GUESSES: ((it: Part) => boolean)[] = [
  // "the goblins dance, and we catch the bus": I am none of them.
  (it) =>
    it.role === 'hero' && (it.isSubject || it.isBusy) && it.isMeToo && !isAbout(it) && !isMine(it),
  // "dogs against cats, but the birds are the referees"
  (it) => it.role === 'enemy' && it.isAgainst && it.isBusy && !it.hunts && !isFoe(it),
  // "a dog digs, and the cat sleeps", but "a girl with a dog collects stars" is about the girl
  (it) =>
    it.isLeftOver &&
    it.creature !== null &&
    !(it.isPet || (it.hero && it.relation === 'with')) &&
    (it.isBusy || it.isSubject || isAlone(it)) &&
    !isPair(it.hero, it, it.idea.text),
];

export function isGuess(part: Part): boolean {
  return GUESSES.some((holds) => holds(part));
}

/** "trolls want money from the goats": two are told of, and the player is neither. */
export function isPlayedByNobody(cast: Cast[], { text }: Idea): boolean {
  const somebody = new Set(cast.flatMap(({ creature: who }) => who?.name ?? []));
  return (
    somebody.size > 1 &&
    cast.every(({ role }) => role !== 'hero') &&
    cast.some(
      ({ creature: who, relation, isSubject, acts }) =>
        who && (!relation || (relation !== 'find' && (isSubject || acts))),
    ) &&
    /@F(?:IND|IGHT)/.test(text) &&
    // "kill the dragon, save the princess" speaks to the player.
    !/^@F/.test(text) &&
    !/\b(?:i|you|we|me|us|my|your|our)\b/.test(text)
  );
}

export function isAbout({ relation }: Named): boolean {
  return relation === 'hero' || relation === 'about';
}

/** "my cat" is who one plays; with my sister I play, too. */
export function isMine({ of, relation, creature: who }: Named): boolean {
  return of === 'me' && !(relation === 'with' && who?.coat);
}

/** Nothing is said of what it is to anybody. */
function isAlone({ of, relation }: Named): boolean {
  return !of && (!relation || relation === 'hero');
}

/** "a pig and a dog run away": what is said is said of both. */
function isPair(hero: Look | null, { word }: Named, text: string): boolean {
  return new RegExp(`\\b(?:${hero?.name}|${hero?.plural}) and (?:[a-z\\d]+ ){0,6}${word}\\b`).test(
    text,
  );
}
