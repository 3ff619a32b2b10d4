import type { Kind } from '../../settings';
import { DOING } from '../../words/plain';
import type { Idea } from './idea';
import { EMPTY, SCENERY } from './no-names';
import type { Cast, Role } from './roles';

/** What was made of a wish, and what was not. */
export interface Made {
  idea: Idea;
  cast: Cast[];
  /** The kind of game that the words ask for. */
  asked: Kind | null;
  /** The hero has a name of its own. */
  isNamed: boolean;
  /** The words decide something of the game, and not only its weather. */
  isDecided: boolean;
  /** What the game does without. */
  left: string[];
}

/** With most of it there, a game can do without so many things, and so many words that no list knows. */
const MOST_LEFT = 2;
/** So much of how a story goes on may be left out. */
const MOST_LATE = 3;

const DEED = /^(?:find|flee|fight)$/;

/** Whether it can be called the game that was asked for. */
export function isEnough(made: Made): boolean {
  const { idea, cast, asked, isDecided, left } = made;
  const heard = cast.filter(({ role, world, danger }) => role || world || danger);
  const isPlayed = cast.some(
    ({ role, creature: who }) => who && /^(?:hero|enemy)$/.test(role ?? ''),
  );
  const things = left.filter((word) => !SCENERY.test(word));
  return (
    idea.missed.length <= (tellsMost(made) && !idea.text.includes('^') ? MOST_LEFT : 0) &&
    idea.late.length <= MOST_LATE &&
    things.length <= MOST_LEFT &&
    !isIdeaLost(made) &&
    !cast.some(({ isUnclear }) => isUnclear) &&
    (left.length === 0
      ? asked !== null || heard.length > 0 || isDecided
      : heard.length + (asked ? 1 : 0) > things.length ||
        (left.length <= MOST_LEFT && (isPlayed || (asked !== null && asked !== 'collect'))))
  );
}

/** "a spider builds a web and catches flies": two of who, what, whom and how. A hero of one's own is enough. */
function tellsMost({ cast, asked, isNamed }: Made): boolean {
  const isTold = (role: Role) =>
    cast.some((each) => each.role === role && (each.creature || each.item || each.relation));
  const isKind = asked !== null && asked !== 'collect';
  const told = [isTold('hero'), isTold('thing'), isTold('enemy'), isKind];
  return isNamed || told.filter(Boolean).length > 1;
}

/** "dinosaurs, and you ride them", "penguins at school": what is left out was the whole idea. */
function isIdeaLost(made: Made): boolean {
  const { idea, cast, asked, left } = made;
  const isToldElse = cast.some(({ relation, hunts }) => hunts || DEED.test(relation ?? ''));
  if (asked !== null || isToldElse || tellsMost(made)) return false;
  return left.some((word) => DOING.test(word)) || tellsOtherDeed(idea.text);
}

/** "I am a cloud and I rain on people" */
function tellsOtherDeed(text: string): boolean {
  const deeds = text.matchAll(/\b(?:i|you|we|he|she|it|they) ([a-z]+)/g);
  return (
    OTHERS.test(text) || [...deeds].some(([, deed = '']) => !EMPTY.has(deed) && !NO_DEED.test(deed))
  );
}
/** "and people need to get out" */
const OTHERS = /\band (?:the |an? |his |her |some )?[a-z]+ (?:needs?|wants?|tries|try|must) /;
const NO_DEED = /^(?:from|all|fl(?:y|ies)|lives?|gets?|\w+ly)$/;
