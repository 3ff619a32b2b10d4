import type { Ask } from '../wish/asks';
import { amountAsked, areOrIs } from '../wish/crowds';
import { colorName } from '../words/colors';
import { type Noun, nounIn } from '../words/noun';
import { plain } from '../words/plain';
import { isAbout, optionIn, type Piece, piecesIn, withOption } from './pieces';

// What a wish asks of a game that is made of ready scripts, and one of them has an option for. Its name
// tells what an option is for, such as "zombie_speed", and so does the comment above it.

/** The texts of ready scripts, by their names without the ending. */
export type Scripts = ReadonlyMap<string, string>;

export interface Tuned {
  main: string;
  said: string;
}

interface Option {
  piece: Piece;
  name: string;
  /** As it is written in GDScript. */
  value: string;
  comment: string;
  least: number;
  most: number;
  /** The texts that it can be. */
  choices: string[];
}

const SPEED = /(?:speed|interval)$/;
const SIZE = /(?:size|width|radius)$/;
const LENGTH = /length$/;
const QUALITIES: Record<string, [names: RegExp, factor: number]> = {
  faster: [SPEED, 1.4],
  slower: [SPEED, 0.7],
  bigger: [SIZE, 1.5],
  smaller: [SIZE, 0.67],
  longer: [LENGTH, 1.5],
  shorter: [LENGTH, 0.67],
};
/** It is that of the whole piece: the speed of a car, and not that of its turns. */
const OF_ALL = /^(?:max_)?(?:speed|size|radius|color)$/;
/** The game goes faster with less of it. */
const PAUSE = /interval$/;
const TIME = /^(?:seconds|round_time)$/;
const IS_TIME = /^(?:seconds|minutes|timer)$/;
const COUNT = /(?:s|gold|health)$/;
/** They say when somebody has won. */
const PRIZE = /^(?:goal|win)_/;
/** Names are letters: they come into a script. */
const NAMES_SOMEBODY =
  /\b(?:call|name) (?:the |my )?(\w+) (\p{L}{1,20})[.!]?$|\b(?:the|my) (\w+) \w+ be called (\p{L}{1,20})[.!]?$/iu;
/** So many times as fast or as big as it was written, a game still works; and with so many of a thing. */
const FURTHEST = 4;
const MOST_OF = 50;

/** Does what is asked where a piece of the game has an option for it; null where none has. */
export function setOption(main: string, scripts: Scripts, ask: Ask): Tuned | null {
  const options = optionsOf(main, scripts);
  if (ask.act === 'paint') return repaint(main, options, ask.what, ask.color);
  if (ask.act === 'add') {
    const { color, count } = ask.what;
    return color && !count && !ask.adds
      ? repaint(main, options, ask.what, color)
      : recount(main, options, ask.what, ask.adds);
  }
  if (ask.act === 'remove' && IS_TIME.test(ask.what.part ?? '')) return endless(main, options);
  if (ask.act !== 'grade') return null;
  const { what, how } = ask;
  const isTime = what && IS_TIME.test(what.part ?? '');
  if (what && !isTime && !/^(?:it|game)$/.test(what.part ?? '')) {
    return regrade(main, options, what, how);
  }
  switch (how) {
    case 'harder':
      return regrade(main, options, nounIn('enemies')!, 'faster');
    case 'easier':
      return regrade(main, options, nounIn('enemies')!, 'slower');
    case 'longer':
    case 'shorter': {
      const amount = how === 'longer' ? 'more' : 'fewer';
      const lengths = isTime ? ['time'] : ['levels', 'laps', 'time'];
      return lengths.reduce<Tuned | null>(
        (done, word) => done ?? recount(main, options, { ...nounIn(word)!, amount }, false),
        null,
      );
    }
    default:
      return null;
  }
}

/** "a police car", "make Sam a healer", "i want to be the tagger": one of the texts that an option can be. */
export function choose(main: string, scripts: Scripts, wish: string): Tuned | null {
  const text = plain(wish);
  for (const { piece, name, value, choices } of optionsOf(main, scripts)) {
    const choice = choices.find((each) => new RegExp(`\\b(?:an?|the) ${each}\\b`).test(text));
    if (!choice || value === `"${choice}"`) continue;
    const who = piece.words.find((word) => word !== choice && text.split(' ').includes(word));
    const isYou = /\bbe (?:an?|the) \w+$/.test(text);
    if (!who && !isYou) continue;
    const kind = text.includes(`${choice} ${who}`) ? `${choice} ${who}` : choice;
    const said = isYou ? `You are the ${choice} now.` : `The ${who} is a ${kind} now.`;
    return { main: withOption(main, piece, name, `"${choice}"`), said };
  }
  return null;
}

/** "call the dog Rex" */
export function callBy(main: string, scripts: Scripts, wish: string): Tuned | null {
  const [who, name] = (NAMES_SOMEBODY.exec(wish) ?? []).slice(1).filter(Boolean);
  const noun = who ? nounIn(who.toLowerCase()) : null;
  const option =
    noun &&
    optionsOf(main, scripts).find(
      (each) =>
        /^(?:pet|mate|enemy)_name$/.test(each.name) && isAbout(noun, each.piece.words.join(' ')),
    );
  if (!option || !name) return null;
  const called = name[0]!.toUpperCase() + name.slice(1);
  return {
    main: withOption(main, option.piece, option.name, `"${called}"`),
    said: `The ${who} is called ${called} now.`,
  };
}

/** Whether an option may be meant: an animal or a thing alone is one that comes. */
export function asksForOption(ask: Ask): boolean {
  if (ask.act !== 'add') return /^(?:paint|grade|be|remove)$/.test(ask.act);
  const { count, amount, color, part, creature, item } = ask.what;
  return Boolean(count || amount || color || part || !(creature || item));
}

function regrade(main: string, options: Option[], noun: Noun, how: string): Tuned | null {
  const quality = QUALITIES[how];
  if (!quality) return null;
  const [names, factor] = quality;
  return setAll(main, meant(options, noun, names), noun, how, (option) => {
    const times = PAUSE.test(option.name) ? 1 / factor : factor;
    return asNumber(Number(option.value) * times, option);
  });
}

function repaint(main: string, options: Option[], noun: Noun, color: string): Tuned | null {
  return setAll(
    main,
    meant(options, noun, /color$/),
    noun,
    colorName(color),
    () => `Color("${color}")`,
  );
}

function setAll(
  main: string,
  options: Option[],
  noun: Noun,
  how: string,
  valueFor: (option: Option) => string,
): Tuned | null {
  if (options.length === 0) return null;
  return {
    main: options.reduce(
      (text, option) => withOption(text, option.piece, option.name, valueFor(option)),
      main,
    ),
    said: `The ${noun.word} ${areOrIs(noun)} ${how} now.`,
  };
}

/** "5 laps", "more friends", "2 minutes" */
function recount(main: string, options: Option[], noun: Noun, adds: boolean): Tuned | null {
  const isTime = IS_TIME.test(noun.part ?? '');
  const counts = options.filter(({ name }) => !PRIZE.test(name));
  const option = isTime
    ? options.find(({ name }) => TIME.test(name))
    : (counts.find(({ name }) => COUNT.test(name) && isAbout(noun, name)) ??
      counts.find(({ comment }) => isAbout(noun, comment)));
  if (!option) return null;
  const unit = noun.part === 'minutes' ? 60 : 1;
  const old = Number(option.value) / unit;
  const last = option.name.split('_').at(-1)!;
  const thing = noun.creature || noun.part === 'friend' ? noun.word : last;
  // One second or one gold more would help nobody.
  const isMany = isTime || !/s$/.test(thing);
  const isMore = isMany && (adds || noun.amount === 'more') && !noun.count;
  const asked = isMore ? old * 1.5 : amountAsked(noun, old, adds);
  if (!asked) return null;
  const value = asNumber(Math.max(1, Math.round(asked * unit)), option);
  const things = isTime ? 'seconds' : value === '1' ? thing.replace(/s$/, '') : thing;
  return {
    main: withOption(main, option.piece, option.name, value),
    said: `${isMany ? 'You have' : value === '1' ? 'There is' : 'There are'} ${value} ${things} now.`,
  };
}

/** "no timer": whoever has to hold out until the end still needs one. */
function endless(main: string, options: Option[]): Tuned | null {
  const option = options.find(({ name, comment }) => TIME.test(name) && /\b0 for\b/.test(comment));
  if (!option || main.includes('.goal = "survive"')) return null;
  return {
    main: withOption(main, option.piece, option.name, '0'),
    said: 'You have all the time you want.',
  };
}

/** The options with such names that are about somebody or something: of each piece the one that says so most. */
function meant(options: Option[], noun: Noun, names: RegExp): Option[] {
  const fitting = options.filter(({ name }) => names.test(name));
  const own = fitting.filter(({ name, comment }) => isAbout(noun, `${name} ${comment}`));
  const others = fitting.filter(
    ({ piece, name }) =>
      OF_ALL.test(name) &&
      isAbout(noun, piece.words.join(' ')) &&
      own.every((option) => option.piece !== piece),
  );
  return [...own, ...others];
}

const EXPORTED =
  /((?:^## .*\n)*)^@export(?:_range\((\d+), (\d+)\)|_enum\((.*)\))? var (\w+)(?:: \w+)? :?= (.*?):?$/gm;
/** What a script that extends another one sets anew. */
const OWN_DEFAULTS = /^func _init\(\) -> void:\n((?:\t.*\n)+)/m;

function optionsOf(main: string, scripts: Scripts): Option[] {
  return piecesIn(main).flatMap((piece) => {
    const text = withParents(piece.script, scripts);
    const [, init = ''] = OWN_DEFAULTS.exec(text) ?? [];
    return [...text.matchAll(EXPORTED)].map(
      ([, comment = '', from, to, texts = '', name = '', first = '']) => {
        const usual = new RegExp(`^\\t${name} = (.*)$`, 'm').exec(init)?.[1] ?? first;
        const isScale = SPEED.test(name) || SIZE.test(name) || LENGTH.test(name);
        return {
          piece,
          name,
          value: optionIn(main, piece, name) ?? usual,
          comment,
          least: Number(from ?? (isScale ? Number(usual) / FURTHEST : 0)),
          most: Number(
            to ?? (isScale ? Number(usual) * FURTHEST : Math.max(MOST_OF, Number(usual) * 10)),
          ),
          choices: [...texts.matchAll(/"(\w+)"/g)].map(([, choice]) => choice!),
        };
      },
    );
  });
}

/** With the scripts that it extends. */
function withParents(script: string, scripts: Scripts): string {
  const text = scripts.get(script) ?? '';
  const parent = parentOf(text);
  return parent && parent !== script ? `${text}\n${withParents(parent, scripts)}` : text;
}

export function parentOf(text: string): string | undefined {
  return /^extends "res:\/\/([\w/]+)\.gd"/m.exec(text)?.[1];
}

function asNumber(value: number, { value: old, least, most }: Option): string {
  const within = Math.min(most, Math.max(least, value));
  return String(old.includes('.') ? Math.round(within * 100) / 100 : Math.round(within));
}
