import { heardIn } from '../wish/asks';
import { commandOf } from '../wish/command';
import { COLORS, colorName } from '../words/colors';
import { emojisOf } from '../words/emoji';
import type { Edit } from './edits';
import { BELONGS, colorsIn, type Found, LETTERS, numbersIn } from './values';

interface Tuned {
  edits: Edit[];
  /** What changes, for the player. */
  said: string[];
  /** It is the same in all files of the game. */
  isAll?: boolean;
}

/** A piece of a wish in plain words. */
interface Clause {
  text: string;
  words: string[];
}

/** What a wish is about: the word as the player wrote it, and in the singular. */
interface Subject {
  word: string;
  one: string;
}

const SPEED = /^(?:speed|velocity|vel|vx|vy|dx|dy|pace|accel(?:eration)?)$/;
const SIZE = /^(?:size|radius|width|height|scale|w|h|r)$/;
const JUMP = /^(?:jump|jumping|leap|lift|flap|bounce)$/;
const LIVES = /^(?:life|live|lives|heart|hearts|health|hp)$/;
/** What the player asks for, how the code may call it, and what becomes of the number. */
const QUALITIES: [wish: RegExp, names: RegExp, factor: number][] = [
  [/^(?:faster|quicker|fast)$/, SPEED, 1.5],
  [/^(?:slower|slow)$/, SPEED, 0.65],
  [/^(?:bigger|larger|huge|giant|wider|taller|big)$/, SIZE, 1.5],
  [/^(?:smaller|tiny|small)$/, SIZE, 0.65],
  [/^(?:higher|high)$/, JUMP, 1.3],
  [/^(?:lower)$/, JUMP, 0.75],
  // With more lives a game is easier; one without lives goes slower.
  [/^(?:easier|easy)$/, LIVES, 1.6],
  [/^(?:easier|easy)$/, SPEED, 0.75],
  [/^(?:harder|hard|difficult)$/, LIVES, 0.6],
  [/^(?:harder|hard|difficult)$/, SPEED, 1.3],
];
const COUNT =
  /^(?:count|num|number|max|total|amount|many|limit|rows?|columns?|cols?|start|initial)$/;
const TIME = /^(?:time|timer|seconds|second|countdown)$/;
const MORE = /^(?:more|extra|lots|many)$/;
const FEWER = /^(?:fewer|less)$/;

/** Words that do not say what is meant. */
const EMPTY = new Set(
  'the a an my his her him he she everything its it make made please can you i want to be is are should add much very really way and of in on so that this game go move run change set give me lots have get color colour into turn some now'.split(
    ' ',
  ),
);
/** What children call the one they play, or the game as a whole. */
const ANYBODY =
  /^(?:player|hero|character|guy|man|person|dude|boy|girl|one|thing|whole|entire|level|speed)$/;
const WHOLE = /^(?:whole|entire|level|speed)$/;
const SOMEBODY = /\b(?:me|him|her)\b/;
/** How each thing begins that this builder puts over somebody's page. */
const ADDED = '<!-- Added: ';
const PLAYER = ['player', 'hero', 'ship', 'character', 'paddle'];

/**
 * Finds the numbers and colours in a game's source that a wish speaks of, by the names that its author
 * gave them: "make the bird faster" finds `bird.speed = 3` and `const BIRD_SPEED = 3`.
 */
export function tune(source: string, wish: string): Tuned {
  const all: Tuned = { edits: [], said: [] };
  for (const heard of heardIn(wish)) {
    const text = heard.asks.map(commandOf).join(', ');
    const clause = { text, words: text.match(/[\p{L}\d][\p{L}\d'’-]*/gu) ?? [] };
    const change =
      tuneQuality(source, clause) ?? tuneAmount(source, clause) ?? tuneColor(source, clause);
    const edits = change?.edits.filter(({ at }) => all.edits.every((edit) => edit.at !== at)) ?? [];
    if (!change || edits.length === 0) continue;
    all.edits.push(...edits);
    all.said.push(...change.said);
    all.isAll ||= change.isAll === true;
  }
  return all;
}

function tuneQuality(source: string, clause: Clause): Tuned | null {
  if (isElsewhere(source, clause)) return null;
  const asked = QUALITIES.filter(([wish]) => clause.words.some((word) => wish.test(word)));
  for (const quality of asked) {
    const tuned = tuneNumbers(source, clause, quality);
    if (tuned) return tuned;
  }
  return null;
}

/** "make the bird bigger" in a game without a bird is no wish about its basket. */
function isElsewhere(source: string, { text }: Clause): boolean {
  const named = /\b(?:the|my) (\w+)/.exec(text)?.[1];
  if (!named || EMPTY.has(named) || ANYBODY.test(named)) return false;
  const isQuality = QUALITIES.some(([wish, names]) => wish.test(named) || names.test(named));
  const stem = named.replace(/(?:ies|es|s|y)$/, '');
  const isShown = emojisOf(named.replace(/s$/, '')).some((picture) => source.includes(picture));
  return !isQuality && !isShown && !source.toLowerCase().includes(stem);
}

function tuneNumbers(
  source: string,
  clause: Clause,
  [wish, names, factor]: (typeof QUALITIES)[number],
): Tuned | null {
  const about = subjectsOf(clause).filter(({ word }) => !wish.test(word));
  const numbers = numbersIn(source);
  const moving = numbers.filter(({ pause, text }) => !pause && Number(text) !== 0);
  const isWriting = about.some(({ one }) => LETTERS.includes(one));
  const isNamed = about.some(({ one }) => !ANYBODY.test(one));
  // "it is too fast": all that moves.
  const isAll =
    names === SPEED && !SOMEBODY.test(clause.text) && about.every(({ one }) => WHOLE.test(one));
  const isOfThing = names === SPEED && (isNamed || isAll);
  // A slower jump is a lower one, and leads to no platform any more.
  const spared = names === SPEED && !about.some(({ one }) => JUMP.test(one)) ? JUMP : null;
  const called = moving.filter(
    ({ name, near, letters }) =>
      !name.some((part) => spared?.test(part)) &&
      name.some((part) => names.test(part) || (isOfThing && part === 'moves')) &&
      (letters ? about.some(({ one }) => near.has(one)) : !isWriting),
  );
  // "make the gap bigger" means a number whose own name ends in "gap".
  const named =
    called.length > 0 || names !== SIZE
      ? called
      : moving.filter(({ name }) => about.some(({ one }) => name.at(-1) === one));
  // A game that goes on in steps, as a snake does, is as fast as these follow each other.
  const isOwn = named.some(({ name }) => about.some(({ one }) => name.includes(one)));
  const steps = names === SPEED && !isOwn ? numbers.filter(({ step }) => step) : [];
  const how = clause.words.find((word) => wish.test(word));
  const who = about[0] && names !== JUMP ? sentence(about[0]) : 'It is';
  // Whoever speaks of the game or its hero does not mean what was put over it later.
  const end = `${source}${ADDED}`.indexOf(ADDED);
  const meant = isNamed ? named : named.filter(({ at }) => at < end);
  const fitting = steps.length > 0 ? steps : isAll ? meant : closest(meant, about, isNamed);
  // One thing has a size of its own; a speed that names nobody is that of the whole game.
  const ofAll = meant.filter(({ name }) =>
    name.every((part) => names.test(part) || part === 'max'),
  );
  const others = ofAll.length > 0 ? ofAll : closest(meant, []);
  const found = fitting.length > 0 || names === SIZE ? fitting : others;
  const tuned = changed(found, factor, `${who} ${how} now.`);
  return tuned && { ...tuned, isAll };
}

/** "more coins", "10 enemies", "5 lives", "less gravity". */
function tuneAmount(source: string, clause: Clause): Tuned | null {
  const about = subjectsOf(clause).filter(({ word }) => !MORE.test(word) && !FEWER.test(word));
  const exact = clause.words.map(Number).find((number) => number > 0);
  const more = clause.words.some((word) => MORE.test(word));
  const fewer = clause.words.some((word) => FEWER.test(word));
  const subject = about[0];
  if (!subject || !(more || fewer || exact)) return null;

  const kind = [LIVES, TIME].find((names) => names.test(subject.one));
  const numbers = numbersIn(source).filter(({ text }) => exact || Number(text) !== 0);
  const named = numbers.filter(({ name, bound, pause }) =>
    kind
      ? name.some((part) => kind.test(part))
      : bound ||
        pause ||
        name.every((part) => COUNT.test(part) || [subject.one, subject.word].includes(part)),
  );
  const found = closest(named, kind ? [] : about, !kind);
  const many = subject.word.endsWith('s') ? 'are' : 'is';
  const [only, ...others] = found.filter(({ pause }) => !pause);
  if (exact && only) {
    // 10 rows of 10 bricks are no 10 bricks.
    if (others.length > 0) return null;
    const said = `There ${many} ${exact} ${subject.word} now.`;
    return { edits: [replaced(only, String(exact))], said: [said] };
  }
  const said = `There ${many} ${fewer ? 'less' : 'more'} ${subject.word} now.`;
  return changed(found, fewer ? 0.6 : 1.6, said);
}

function tuneColor(source: string, clause: Clause): Tuned | null {
  const color = clause.words.findLast((word) => COLORS[word]);
  const about = subjectsOf(clause).filter(({ word }) => !COLORS[word]);
  if (!color || !about[0]) return null;
  const sky = /^(?:sky|background)$/.test(about[0].one);
  // A small thing that lies over the game has a background of its own.
  const candidates = colorsIn(source).filter(
    ({ background, near }) => background === sky && !(sky && (near.get('position') ?? 0) >= 3),
  );
  // The picture of the game, not the page around it.
  const canvas = candidates.filter(({ near }) => (near.get('canvas') ?? 0) >= 3);
  const found = sky ? (canvas.length > 0 ? canvas : candidates) : closest(candidates, about, true);
  if (found.length === 0) return null;
  const value = COLORS[color]!;
  return {
    edits: found.map((old) => replaced(old, `#${value}`)),
    said: [`${sentence(about[0])} ${colorName(value)} now.`],
  };
}

function subjectsOf({ words }: Clause): Subject[] {
  return words
    .filter((word) => !EMPTY.has(word) && !/^\d+$/.test(word))
    .map((word) => ({ word, one: word.length > 3 ? word.replace(/s$/, '') : word }));
}

/** The values that stand nearest to the words; all of them when several are as near. */
function closest(values: Found[], about: Subject[], mustFit = false): Found[] {
  const top = (words: string[]) => {
    const scores = values.map(({ near }) =>
      words.reduce((sum, word) => sum + (near.get(word) ?? 0), 0),
    );
    const most = Math.max(0, ...scores);
    return most >= (mustFit ? BELONGS : 1) ? values.filter((_, i) => scores[i] === most) : [];
  };
  const fitting = top(about.map(({ one }) => one));
  if (fitting.length > 0 || mustFit) return fitting;
  const ofPlayer = top(PLAYER);
  return ofPlayer.length > 0 ? ofPlayer : values.slice(0, 1);
}

function changed(found: Found[], factor: number, said: string): Tuned | null {
  if (found.length === 0) return null;
  const edits = found.map((value) => {
    const old = Number(value.text);
    const next = value.pause ? old / factor : old * factor;
    const whole = !value.text.includes('.') && Math.abs(old) >= 3;
    return replaced(value, String(whole ? Math.round(next) : Math.round(next * 100) / 100));
  });
  return { edits, said: [said] };
}

function replaced({ at, text: old }: Found, text: string): Edit {
  return { at, end: at + old.length, text };
}

function sentence({ word }: Subject): string {
  return `The ${word} ${word.endsWith('s') ? 'are' : 'is'}`;
}
