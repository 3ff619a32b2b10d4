import type { Look } from '../../words/creatures';
import { isFoe } from '../../words/noun';
import type { Idea, Named } from './idea';
import type { Cast, Role } from './roles';

// Where a wish leaves open who does what to whom, a game of it would be a guess, and the child is asked instead.

interface Part {
  named: Named;
  role: Role;
  /** Whom one plays, if that was said before. */
  hero: Look | null;
  text: string;
  /** "I" do something of my own. */
  isMeToo: boolean;
  /** No words gave it a role. */
  isLeftOver: boolean;
}

const GUESSES: ((part: Part) => boolean)[] = [
  // "the goblins dance, and we catch the bus": I am none of them.
  ({ named, role, isMeToo }) =>
    role === 'hero' &&
    (named.isSubject || named.isBusy) &&
    isMeToo &&
    !isAbout(named) &&
    !isMine(named),
  // "dogs against cats, but the birds are the referees"
  ({ named, role }) =>
    role === 'enemy' && named.isAgainst && named.isBusy && !named.hunts && !isFoe(named),
  // "a dog digs, and the cat sleeps"
  ({ named, hero, text, isLeftOver }) =>
    isLeftOver &&
    named.creature !== null &&
    !named.isPet &&
    (named.isBusy || named.isSubject || isAlone(named)) &&
    !isPair(hero, named, text),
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
