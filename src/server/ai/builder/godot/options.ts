import type { Ask } from '../wish/asks';
import { amountAsked, areOrIs } from '../wish/crowds';
import { REMOVES, REMOVES_APART, THEM } from '../wish/patterns';
import { colorName } from '../words/colors';
import { isFoe, type Noun, nounIn } from '../words/noun';
import { plain } from '../words/plain';
import { said } from '../words/wordings';
import {
  companionIn,
  IS_COMPANION,
  isAbout,
  isAdded,
  isMeant,
  linesFor,
  optionIn,
  type Piece,
  piecesIn,
  theyAre,
  whoIs,
  withOption,
} from './pieces';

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
  /** As it is written in GDScript; of a long list its first row. */
  value: string;
  comment: string;
  least: number;
  most: number;
  /** The texts that it can be. */
  choices: string[];
}

const SPEED = /(?:speed|interval|fire_rate|cooldown|_pause|_break)$/;
const SIZE = /(?:size|width|radius|range)$/;
const LENGTH = /(?:length|range)$/;
/** Decibels below the loudest: less of it is louder. */
const VOLUME = /_db$/;
const QUALITIES: Record<string, [names: RegExp, factor: number]> = {
  faster: [SPEED, 1.4],
  slower: [SPEED, 0.7],
  bigger: [SIZE, 1.5],
  smaller: [SIZE, 0.67],
  longer: [LENGTH, 1.5],
  shorter: [LENGTH, 0.67],
  louder: [VOLUME, 0.5],
  quieter: [VOLUME, 1.5],
};
const isScale = (name: string) => [SPEED, SIZE, LENGTH, VOLUME].some((scale) => scale.test(name));
/** What makes a game so: the first that it has. */
const MEANING = {
  harder: [
    ['enemies', 'faster'],
    ['platforms', 'smaller'],
    ['gates', 'smaller'],
  ],
  easier: [
    ['enemies', 'slower'],
    ['platforms', 'bigger'],
    ['car', 'faster'],
  ],
} as const;
/** It is that of the whole piece: the speed of a car, and not that of its turns. */
const OF_ALL = /^(?:(?:max_)?(?:speed|size|radius|color)|fire_rate)$/;
/** The game goes faster with less of it. */
const PAUSE = /(?:interval|fire_rate|cooldown|_pause|_break)$/;
const TIME = /^(?:seconds|(?:round|seek)_time)$/;
const IS_TIME = /^(?:seconds|minutes|timer)$/;
export const IS_NIGHT = /^\t(?:# Moonlight|.*\.start_hour = 23)/m;
/** "0 for none": what an option is when there is nothing of it. */
const NONE = /(""|\b0|\[\]) for\b/;
const COUNT = /(?:s|gold|health)$/;
/** They say when somebody has won, or how much there is room for. */
const NO_COUNT = /^goal_|^win_coins|_bonus$|_time$|^max_(?:alive|ores|entries)$/;
/** Names are letters: they come into a script. */
const NAMES_SOMEBODY =
  /\b(?:(?:call|rename|name(?: of)?) (?:the |my )?(one of them|\w+) (?:to )?|(?:the |my )?(his|her|its|\w+?)(?:'?s)? name (?:(?:is|to|into|should be|must be) )+|(?:the |my )?(\w+) (?:(?:is|should|can|could|must|be) )+(?:called|named) )(\p{L}{1,20}(?: \p{L}{1,20})??)(?: instead| now| please| not \w+)*[.!?]*$/iu;
export const MONEY = /^(?:coin|money|gold|cash|dollar|buck)s?$/;
/** So many times as fast or as big as it was written, a game still works; and with so many of a thing. */
const FURTHEST = 4;
const MOST_OF = 50;

/** Does what is asked where a piece of the game has an option for it; null where none has. */
export function setOption(main: string, scripts: Scripts, ask: Ask): Tuned | null {
  // What this builder has added counts less than the game's own.
  const isNew = ({ piece }: Option) => Number(isAdded(piece));
  // "give sam more health" is not for the player.
  const to = ask.act === 'add' && ask.to?.part !== 'hero' ? ask.to : undefined;
  const options = optionsOf(main, scripts)
    .filter(({ piece }) => !to || isMeant(to, piece))
    .toSorted((a, b) => isNew(a) - isNew(b));
  if (ask.act === 'paint') {
    const isIt = ask.what.part === 'it';
    const nouns = isIt ? [nounIn('car')!, nounIn('platforms')!] : [ask.what];
    return nouns.reduce<Tuned | null>(
      (done, noun) => done ?? repaint(main, options, noun, ask.color),
      null,
    );
  }
  if (ask.act === 'add') {
    const { color, count, creature } = ask.what;
    // "more red platforms and less green ones"
    if (color && ask.what.amount === 'fewer') return null;
    // "can i have a pink factory"
    if (color && !count && (!ask.adds || !creature)) return repaint(main, options, ask.what, color);
    const { part, amount } = ask.what;
    // "fewer enemies", where they come in waves
    const isFoes = part === 'enemy' || creature?.name === 'monster';
    const fewer = amount === 'only' ? 'fewer' : amount;
    const waves = isFoes && fewer ? { ...nounIn('waves')!, amount: fewer } : null;
    return (
      recount(main, options, ask.what, ask.adds) ??
      // Laps are as long as waves, and bring nobody.
      (waves &&
        recount(
          main,
          options.filter(({ name }) => /waves/.test(name)),
          waves,
          ask.adds,
        ))
    );
  }
  if (ask.act === 'remove') {
    return ask.what.count
      ? recount(main, options, { ...ask.what, amount: 'fewer' }, false)
      : without(main, options, ask.what);
  }
  // "the lava should be green slime"
  if (ask.act === 'swap' && ask.what.danger && ask.into.color)
    return repaint(main, options, ask.what, ask.into.color);
  if (ask.act !== 'grade') return null;
  // "less scary": by day it is.
  const how = ask.how === 'nicer' && !IS_NIGHT.test(main) ? 'easier' : ask.how;
  if (how === 'harder' || how === 'easier') {
    return MEANING[how].reduce<Tuned | null>(
      (done, [word, quality]) => done ?? regrade(main, options, nounIn(word)!, quality),
      null,
    );
  }
  // "everyone is too fast for me"
  if (/^every(?:body|one)$/.test(ask.what?.word ?? ''))
    return ['others', 'enemies'].reduce<Tuned | null>(
      (done, word) => done ?? regrade(main, options, nounIn(word)!, how),
      null,
    );
  // "the little yellow ones are too fast"
  const isThose = /^ones$/.test(ask.what?.word ?? '') || THEM.test(ask.what?.word ?? '');
  // In a parkour nobody hunts: there it is what one jumps on.
  const those = main.includes('res://obby_game.gd') ? 'platforms' : 'enemies';
  const what = isThose ? nounIn(those) : ask.what;
  // "the time goes too fast"
  if (IS_TIME.test(what?.part ?? '') && /^(?:slow|long)er$/.test(how)) {
    return recount(main, options, { ...what!, amount: 'more' }, false);
  }
  // "make me slower": where one drives, one sits in the car.
  const isDriver =
    what?.part === 'hero' && /^(?:fast|slow)er$/.test(how) && main.includes('res://race_laps.gd');
  const isLength =
    /^(?:long|short)er$/.test(how) && /^(?:race|level|course)$/.test(what?.word ?? '');
  // "my health is too low"
  if (what?.part === 'hearts' && /^(?:bigg|high|long)er$/.test(how))
    return recount(main, options, { ...what, amount: 'more' }, false);
  const isWhole = !what || isDriver || isLength || /^(?:it|game)$/.test(what.part ?? '');
  if (!isWhole && !IS_TIME.test(what.part ?? '') && !/^rounds?$/.test(what.word)) {
    return regrade(main, options, what, how);
  }
  switch (how) {
    case 'longer':
    case 'shorter': {
      const amount = how === 'longer' ? 'more' : 'fewer';
      const lengths = isWhole ? ['levels', 'laps', 'time'] : ['time'];
      return lengths.reduce<Tuned | null>(
        (done, word) => done ?? recount(main, options, { ...nounIn(word)!, amount }, false),
        null,
      );
    }
    // "its so loud"
    case 'quieter':
    case 'louder':
      return regrade(main, options, nounIn('sounds')!, how);
    default: {
      // "make it slower, he is only five": that is the pace of whoever hunts or comes, or of the clock.
      // Behind "make me run fast", a bare "too fast" is about the player.
      const isPace = (what && how === 'slower') || main.includes('res://tower_defense.gd');
      // Where one drives, that is what is to be faster.
      return (
        regrade(main, options, nounIn('car')!, how) ??
        // "i want to walk faster" is no wish about them.
        (what && regrade(main, options, nounIn('machines')!, how)) ??
        (isPace ? regrade(main, options, nounIn('enemies')!, how) : null) ??
        (what && how === 'slower'
          ? recount(main, options, { ...nounIn('time')!, amount: 'more' }, false)
          : null)
      );
    }
  }
}

const CATCHES =
  /\bbe(?:ing)? (?:it|the (?:catcher|chaser|hunter|one (?:who|that|with) .+))(?: now| any ?more)?$|(?<=^(?:(?:can|let|i|me|want to) )+)(?:catch|chase|find|freeze|seek|tag) (?:them|people|everyone|(?:the )?others|my friends)(?: all)?(?: by myself)?$/;
const SAYS_WHO_ONE_IS = /\b(?:i|me|player)\b.* be \b|\b(?:make|turn) (?:me|the player)\b/;

/** "a police car", "make Sam a healer", "i want to be the tagger": one of the texts that an option can be. */
export function choose(main: string, scripts: Scripts, wish: string): Tuned | null {
  const catcher = main.includes('res://hide_seek.gd') ? 'seeker' : 'tagger';
  const text = plain(wish)
    .replace(CATCHES, `be the ${catcher}`)
    .replace(/\bpolice ?(?:car)?$/, 'police car')
    .replace(/\brace ?car$/, 'sports car');
  if (IS_NOT.test(text)) return chooseOther(main, scripts, catcher);
  // "stop the snow", "a police car should chase me", "be faster than the police"
  if (
    REMOVES.test(text) ||
    REMOVES_APART.test(text) ||
    /^turn (?:it )?off\b/.test(text) ||
    /\bchases? (?:me|us)\b|\bchased by\b|er th[ae]n\b/.test(text)
  )
    return null;
  const words = text.split(' ');
  // "make Sam a healer", where there are others, too
  const isNamed = ({ piece, choices }: Option) =>
    Number(piece.words.some((word) => !choices.includes(word) && words.includes(word)));
  const isYours = ({ name }: Option) =>
    Number(name.startsWith('player_') && SAYS_WHO_ONE_IS.test(text));
  const options = optionsOf(main, scripts).toSorted(
    (a, b) => isYours(b) - isYours(a) || isNamed(b) - isNamed(a),
  );
  for (const { piece, name, choices } of options) {
    const choice = choices.find((each) => said(`\\b(an?|the) [COLOR ]${each}\\b`).test(text));
    if (!choice) continue;
    const who = piece.words.find((word) => word !== choice && words.includes(word));
    const isYou = name.startsWith('player_');
    if (isYou && !SAYS_WHO_ONE_IS.test(text)) continue;
    // "a taxi" is the car, and "a cookie" is one more thing to find.
    const isOther = piecesIn(main).some((each) =>
      each.words.some((word) => word !== choice && words.includes(word)),
    );
    if (!who && !isYou && (piece.script === 'coin' || isOther || !text.endsWith(choice))) continue;
    const kind = who && text.includes(`${choice} ${who}`) ? `${choice} ${who}` : choice;
    const whose = isYou ? 'You are' : `${whoIs(main, who ?? piece.words[0]!)} is`;
    const answer = `${whose} ${isYou ? 'the' : 'a'} ${kind} now.`;
    return { main: withOption(main, piece, name, `"${choice}"`), said: answer };
  }
  return null;
}

/** "i dont want to be it", "can someone else be the tagger" */
const IS_NOT =
  /\b(?:dont (?:want|like)|hate|(?:some|any)(?:one|body) else)\b.* be the (?:tagger|seeker)$/;

/** Then the player is one of those who run or hide, as he often is already. */
function chooseOther(main: string, scripts: Scripts, catcher: string): Tuned | null {
  const option = optionsOf(main, scripts).find(({ name }) => name === 'player_role');
  const role = catcher === 'seeker' ? 'hider' : 'runner';
  if (!option?.choices.includes(role)) return null;
  const isSo = option.value === `"${role}"`;
  return {
    main: isSo ? main : withOption(main, option.piece, option.name, `"${role}"`),
    said: `You are a ${role}: others are after you.`,
  };
}

/** "call the dog Rex", "his name should be Rex" */
export function callBy(main: string, scripts: Scripts, wish: string): Tuned | null {
  const [who, name] = (NAMES_SOMEBODY.exec(wish) ?? []).slice(1).filter(Boolean);
  const word = who?.toLowerCase() ?? '';
  const noun = nounIn(IS_COMPANION.test(word) ? (companionIn(main) ?? '') : word);
  const option =
    noun &&
    optionsOf(main, scripts).find(
      (each) => /^(?:pet|mate|enemy)_name$/.test(each.name) && isMeant(noun, each.piece),
    );
  if (!option || !name) return null;
  const called = name.replace(/(?<=^| )\p{L}/gu, (letter) => letter.toUpperCase());
  return {
    main: withOption(main, option.piece, option.name, `"${called}"`),
    said: `${whoIs(main, noun.word)} is called ${called} now.`,
  };
}

/** Whether the game itself has something to set about somebody. */
export function hasOption(main: string, scripts: Scripts, noun: Noun): boolean {
  return optionsOf(main, scripts).some(
    ({ piece, name }) => !isAdded(piece) && isScale(name) && isAbout(noun, name),
  );
}

/** "more eggs", of which the game has its own list: another one would be nothing there. */
export function isListed(main: string, scripts: Scripts, noun: Noun): boolean {
  return optionsOf(main, scripts).some(
    ({ name, value }) => value.startsWith('[') && isAbout(noun, name),
  );
}

/** Whether an option may be meant: an animal alone is one that comes, and a taxi what one drives already. */
export function asksForOption(ask: Ask): boolean {
  // "make the road rainbow": it can be of one colour.
  if (ask.act === 'wear') return !ask.who.creature && !ask.who.part;
  if (ask.act !== 'add')
    return /^(?:paint|grade|be|other|remove|dislike|swap|turn|mood)$/.test(ask.act);
  const { count, amount, color, part, creature } = ask.what;
  return Boolean(count || amount || color || part || !creature || creature.ride);
}

function regrade(main: string, options: Option[], noun: Noun, how: string): Tuned | null {
  const quality = QUALITIES[how];
  if (!quality) return null;
  const [names, factor] = quality;
  // All that one hears is a sound.
  const isSound = names === VOLUME && noun.word === 'sounds';
  const chosen = isSound
    ? options.filter(({ name }) => VOLUME.test(name))
    : meant(options, noun, names);
  return setAll(main, chosen, noun, how, (option) => {
    const times = PAUSE.test(option.name) ? 1 / factor : factor;
    return asNumber(Number(option.value) * times, option);
  });
}

function repaint(main: string, options: Option[], noun: Noun, color: string): Tuned | null {
  const paint = () => `Color("${color}")`;
  const own = setAll(main, meant(options, noun, /color$/), noun, colorName(color), paint);
  // "make the eggs pink", where each has a colour of its own
  const list = options.find(
    ({ name, value, comment }) =>
      /^\[\n.*"color"/.test(value) && isAbout(noun, `${name} ${comment}`),
  );
  if (own || !list) return own;
  const lines = [
    `for thing: Dictionary in ${list.piece.it}.${list.name}:`,
    `\tthing.color = ${paint()}`,
  ];
  const said = `${theyAre(main, noun)} ${colorName(color)} now.`;
  return { main: linesFor(main, list.piece, lines), said };
}

function setAll(
  main: string,
  options: Option[],
  noun: Noun,
  how: string,
  valueFor: (option: Option) => string,
): Tuned | null {
  if (options.length === 0) return null;
  // "can one of them be blue"
  const others = options.slice(0, noun.count).filter((option) => valueFor(option) !== option.value);
  const set = (text: string, option: Option) =>
    withOption(text, option.piece, option.name, valueFor(option));
  return {
    main: others.reduce(set, main),
    said:
      others.length > 0
        ? `${theyAre(main, noun)} ${how} now.`
        : how in QUALITIES
          ? `${whoIs(main, noun.word)} cannot get any ${how}.`
          : `${theyAre(main, noun)} ${how} already.`,
  };
}

const one = (word: string) => word.replace(/s$/, '');

/** What says how many there are of something, or how much time. */
function countOf(options: Option[], noun: Noun): Option | undefined {
  const counts = options.filter(
    ({ name, value }) => !NO_COUNT.test(name) && !isScale(name) && Number.isFinite(Number(value)),
  );
  return IS_TIME.test(noun.part ?? '')
    ? options.find(({ name }) => TIME.test(name))
    : (counts.find(({ name }) => COUNT.test(name) && isAbout(noun, name)) ??
        // "fewer catchers" are no fewer people, though they are some.
        counts.find(({ comment }) =>
          comment
            .toLowerCase()
            .split(/[^a-z]+/)
            .map(one)
            .includes(one(noun.word)),
        ) ??
        counts.find(({ comment }) => isAbout(noun, comment)));
}

/** "how many waves are there", "how much time do i have" */
export function howMany(main: string, scripts: Scripts, noun: Noun): string | null {
  const option = countOf(optionsOf(main, scripts), noun);
  const count = Number(option?.value);
  // With 0 a game finds out by itself.
  if (!option || !count) return null;
  if (TIME.test(option.name)) return `You have ${count} seconds.`;
  const last = option.name.split('_').at(-1)!;
  const things = /s$|^gold$|^health$/.test(last) ? last : noun.word;
  // "Zombies in the first wave."
  const [, where = ''] = /^## \w+( in .*)\.\n$/.exec(option.comment) ?? [];
  return /s$/.test(things)
    ? `There are ${count} ${things}${where}.`
    : `You have ${count} ${things} to begin with.`;
}

const NO_IDEA = /^(?:turn|bot|rebirth|tag|wave|win)_/;

/** What one could say to change the options of this game: those about `nouns` first, or no others. */
export function optionIdeas(
  main: string,
  scripts: Scripts,
  nouns: Noun[],
  isOnlyOfThose = false,
): string[] {
  const rank = ({ piece, name, comment }: Option) =>
    nouns.some((noun) => isAbout(noun, `${name} ${comment}`))
      ? 0
      : nouns.some((noun) => isMeant(noun, piece))
        ? 1
        : 2;
  return optionsOf(main, scripts)
    .filter(({ piece, name }) => !isAdded(piece) && !NO_IDEA.test(name))
    .filter((option) => !isOnlyOfThose || rank(option) < 2)
    .toSorted((a, b) => rank(a) - rank(b))
    .flatMap(({ piece, name, comment }) => {
      const [first = '', last] = name.replace(/^max_/, '').split('_');
      // "That of the conveyor."
      const [, said] = /\bof the (\w+)[,.]|which is an? (\w+)/.exec(comment)?.filter(Boolean) ?? [];
      const { part, creature } = nounIn(first) ?? {};
      const what =
        said ?? (last ? (part === 'enemy' ? 'enemies' : (creature?.plural ?? first)) : piece.it);
      // Whoever is told of foes has most often had enough of them.
      const pace = isFoe(nounIn(what) ?? nounIn('it')!) ? 'slower' : 'faster';
      const how = /color$/.test(name) ? 'blue' : SPEED.test(name) ? pace : '';
      if (how) return [`make ${whoIs(main, what).replace(/^The/, 'the')} ${how}`];
      return COUNT.test(name) && !NO_COUNT.test(name) ? [`more ${last ?? first}`] : [];
    });
}

/** "5 laps", "more friends", "2 minutes" */
function recount(main: string, options: Option[], noun: Noun, adds: boolean): Tuned | null {
  const isTime = IS_TIME.test(noun.part ?? '');
  const option = countOf(options, noun);
  if (!option) return null;
  const unit = noun.part === 'minutes' ? 60 : 1;
  // With 0 a game finds out by itself how many there are.
  const old = Number(option.value) / unit || (isTime ? 0 : 1);
  const last = option.name
    .replace(/_needed$/, '')
    .split('_')
    .at(-1)!;
  // "add 3 ghosts": those that catch one here are children.
  if (adds && last === 'taggers' && noun.creature && isFoe(noun)) return null;
  // "12 stages" are no stags.
  const isSomebody =
    (noun.creature || /^(?:friend|enemy)$/.test(noun.part ?? '')) && !isAbout(noun, last);
  const thing = isSomebody ? (noun.creature?.plural ?? `${noun.word.replace(/s$/, '')}s`) : last;
  // One second or one gold more would help nobody.
  const isMany = isTime || !(isSomebody || /s$/.test(thing));
  // "5 towers", where gold buys them
  const isFor = isMany && !isTime && !isAbout(noun, option.name) && !MONEY.test(noun.word);
  // With less gold there are no fewer towers to build.
  if (isFor && noun.amount === 'fewer') return null;
  // "10 lives", where health is counted in hundreds
  const isHealth = noun.part === 'hearts' && old >= LEAST_HEALTH;
  const isMore =
    isFor ||
    (isHealth && !noun.amount && (noun.count ?? 0) < old) ||
    (!noun.count &&
      // "give me less time"
      noun.amount !== 'fewer' &&
      (noun.amount === 'more' ? isMany || noun.isOne : isMany && adds));
  const asked = isMore ? old * 1.5 : amountAsked(noun, old, adds);
  if (asked === null || (isTime && asked === 0)) return null;
  const isMost = /^max_(?!health|waves)/.test(option.name);
  // "can i have a pet that is invisible", where one hatches them
  if (isMost && noun.isOne && !noun.amount && !noun.count) return null;
  // "can i have two pets", where three may come
  const isSoAlready = isMost && !adds && !noun.amount && asked < old;
  if (isSoAlready) return { main, said: `There can be ${old} ${thing}.` };
  const value = asNumber(asked * unit, option);
  // "20 kids", where twelve find room
  const isLess = !isMore && noun.count !== undefined && Number(value) < asked * unit;
  const single = thing === 'enemies' ? 'enemy' : one(thing);
  const things = isTime ? 'seconds' : value === '1' ? single : thing;
  return {
    main: withOption(main, option.piece, option.name, value),
    said: `${isMany ? 'You have' : isMost ? 'There can be' : value === '1' ? 'There is' : 'There are'} ${value} ${things} now.${isLess ? ' More do not fit in.' : ''}`,
  };
}

const LEAST_HEALTH = 50;

/** "no timer", "no trees", "turn the music off" */
function without(main: string, options: Option[], noun: Noun): Tuned | null {
  const isTime = IS_TIME.test(noun.part ?? '');
  const option = options.find(
    ({ name, comment }) =>
      NONE.test(comment) && (isTime ? TIME.test(name) : isAbout(noun, `${name} ${comment}`)),
  );
  // Whoever has to hold out until the end still needs one.
  if (!option || (isTime && main.includes('.goal = "survive"'))) return null;
  return {
    main: withOption(main, option.piece, option.name, NONE.exec(option.comment)![1]!),
    said: isTime ? 'There is no timer now.' : `There ${areOrIs(noun)} no ${noun.word} now.`,
  };
}

/** The options with such names that are about somebody or something: of each piece the one that says so most. */
function meant(options: Option[], noun: Noun, names: RegExp): Option[] {
  const fitting = options.filter(({ name }) => names.test(name));
  const own = fitting.filter(({ name, comment }) => isAbout(noun, `${name} ${comment}`));
  const others = fitting.filter(
    ({ piece, name }) =>
      OF_ALL.test(name) && isMeant(noun, piece) && own.every((option) => option.piece !== piece),
  );
  return [...own, ...others];
}

const EXPORTED =
  /((?:^## .*\n)*)^@export(?:_range\((\d+), (\d+)\)|_enum\((.*)\))? var (\w+)(?:: \w+)? :?= (\[\n.*|.*?(?=:?$))/gm;
/** What a script that extends another one sets anew. */
const OWN_DEFAULTS = /^func _init\(\) -> void:\n((?:\t.*\n)+)/m;

export function optionsOf(main: string, scripts: Scripts): Option[] {
  return piecesIn(main).flatMap((piece) => {
    const text = withParents(piece.script, scripts);
    const [, init = ''] = OWN_DEFAULTS.exec(text) ?? [];
    return [...text.matchAll(EXPORTED)].map(
      ([, comment = '', from, to, texts = '', name = '', first = '']) => {
        const usual = new RegExp(`^\\t${name} = (.*)$`, 'm').exec(init)?.[1] ?? first;
        const number = Number(usual);
        const bounds = isScale(name)
          ? [number / FURTHEST, number * FURTHEST].sort((a, b) => a - b)
          : [1, Math.max(MOST_OF, number * 10)];
        return {
          piece,
          name,
          value: optionIn(main, piece, name) ?? usual,
          comment,
          least: Number(from ?? bounds[0]),
          most: Number(to ?? bounds[1]),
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
