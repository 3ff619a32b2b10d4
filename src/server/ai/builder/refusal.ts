import { answerIn, INSTEAD, REMARKS, TOPICS, whoIsThere } from './answers';
import type { Engine } from './follows';
import type { Settings } from './settings';
import { WHO_I_AM } from './talk';
import { changeGame, ideaIn } from './wish';
import type { Heard } from './wish/asks';
import { crowdOf, inThisGame, isHero } from './wish/crowds';
import { areOrIs } from './wish/grades';
import { ADDS, WANTS } from './wish/patterns';
import { isEquipment, isUnknown } from './wish/ways';
import { onlyEnglish } from './words/languages';
import { type Noun, nounIn } from './words/noun';
import { plain } from './words/plain';

// A wish that is not understood costs nothing, and the child reads what of it was heard.

/** The answer to what is no wish at all: praise, "undo", a mistake in the game, another language. */
export function remarkOn(wish: string): string | null {
  return onlyEnglish(wish) ?? answerIn(REMARKS, wordsOf(wish), null, '3d') ?? null;
}

function wordsOf(wish: string): string {
  return plain(wish)
    .replace(/[.,;:!?"]+/g, ' ')
    .replace(/\s+/g, ' ')
    .trim();
}

/** Why a change was not made: what was heard, and what one could say instead. */
export function cannotChange(
  wish: string,
  missed: Heard[],
  game: Settings,
  engine: Engine,
): string {
  const text = wordsOf(wish);
  const answer = remarkOn(wish) ?? thatWorks(answerIn(TOPICS, text, game, engine), game, engine);
  if (answer) return answer;
  const nouns = missed.flatMap(({ about, text: piece }) =>
    about.length > 0 ? about : namesIn(piece),
  );
  const absent = absentFrom(game, missed);
  const stranger = strangerIn(missed);
  const heard = [...new Set(nouns.map(({ word }) => word))]
    .filter((name) => name !== stranger)
    .slice(0, 2)
    .map((name) => `“${name}”`);
  const start = absent
    ? `There ${areOrIs(absent)} no ${absent.word} in this game`
    : heard.length > 0
      ? `I heard ${heard.join(' and ')}, but I do not know how to do that`
      : stranger
        ? `I have no ${stranger} yet`
        : 'I do not know how to do that';
  const instead = absent
    ? `${whoIsThere(game)} ${examplesFor(game, engine)}`
    : thatWorks(answerIn(INSTEAD, text, game, engine), game, engine);
  return `${start}, so I changed nothing. ${WHO_I_AM} ${instead || (stranger ? thatWorks(WHAT_THERE_IS, game, engine) : '') || examplesFor(game, engine)}`;
}

const WHAT_THERE_IS =
  'I have animals, people, things to collect and some buildings. Try “add a dragon”, “add 10 balloons” or “add a castle”.';

/** "a mirror", "can i have a robot arm": a thing that no list knows. */
function strangerIn(missed: Heard[]): string | undefined {
  return missed
    .map(({ text }) => text.replace(ADDS, '').replace(WANTS, ''))
    .flatMap((text) => (/^(?:an?|some|more|many) /.test(text) ? (nounIn(text) ?? []) : []))
    .find((noun) => isUnknown(noun) && !/colou?r/.test(noun.word) && !isEquipment(noun))?.word;
}

/** "the snake is too slow", where there is none. */
function absentFrom(game: Settings, missed: Heard[]): Noun | null {
  const spokenOf = missed.flatMap(({ asks, text }) =>
    asks.length === 0
      ? namesIn(text).filter(({ word }) => isSubject(word, text))
      : asks.flatMap((ask) =>
          ask.act === 'add' || ask.act === 'be' || ask.act === 'turn'
            ? []
            : [ask.act === 'wear' ? ask.who : ask.what],
        ),
  );
  return (
    spokenOf.find(
      (noun) =>
        noun &&
        inThisGame(game, noun) === noun &&
        (noun.creature || (noun.item && !noun.part) || noun.part === 'enemy') &&
        !isHero(game, noun) &&
        !crowdOf(game, noun),
    ) ?? null
  );
}

/** "can the snake go through the wall" is about the snake, and not about "the coins" of a shop. */
function isSubject(word: string, text: string): boolean {
  return new RegExp(`^(?:(?:can|could|should|make|let|if|when) )*(?:the|my) ${word}\\b`).test(text);
}

/** Names of a piece that says something unknown of them. */
function namesIn(piece: string) {
  return ideaIn(piece).named.filter(
    ({ creature, item, part }) => creature || item || (part && !/^(?:it|hero|game)$/.test(part)),
  );
}

/** Only a child's words are quoted so; the buttons of the page are, too. */
const BUTTONS = /^(?:Undo last Build|Next level)$/;

/** “give me a crown”, “make me faster” or “more hearts” */
const EXAMPLES = /“[^”]+”(?:(?:, | or )“[^”]+”)*/g;

/** An answer without the examples that this game could not follow; a sentence that has no other goes, too. */
function thatWorks(answer: string | undefined, game: Settings, engine: Engine): string | undefined {
  const follows = (said: string) => BUTTONS.test(said) || works(said, game, engine);
  return answer
    ?.split(/(?<=[.!?]) (?=\p{Lu})/u)
    .map((sentence) =>
      sentence.replace(EXAMPLES, (list) =>
        oneOf([...list.matchAll(/“([^”]+)”/g)].map(([, said]) => said!).filter(follows)),
      ),
    )
    .filter((sentence) => !sentence.includes(NONE))
    .join(' ');
}

const NONE = '“”';

function oneOf(examples: string[]): string {
  const quoted = examples.map((each) => `“${each}”`);
  return [quoted.slice(0, -1).join(', '), quoted.at(-1) ?? NONE].filter(Boolean).join(' or ');
}

function works(wish: string, game: Settings, engine: Engine): boolean {
  return changeGame(game, wish, engine).said.length > 0;
}

function examplesFor(game: Settings, engine: Engine): string {
  const { HERO, ITEMS, ENEMIES } = game;
  const [things] = ITEMS;
  const [foe] = ENEMIES;
  const examples = [
    `make the ${HERO.name} faster`,
    `add 10 ${things?.plural ?? 'stars'}`,
    foe ? `remove the ${foe.plural}` : 'add ghosts',
    'make the sky pink',
    'make it snow',
  ].filter((example) => works(example, game, engine));
  return `Try something like ${oneOf(examples)}.`;
}
