import { builtName } from '../words/built';
import { COLORS } from '../words/colors';
import { gradeOf } from '../words/grades';
import { MOODS, type Mood, type Noun, nounIn } from '../words/noun';
import { pieceName } from '../words/ready-pieces';
import {
  ADDS,
  BECOMES,
  DISLIKES,
  GIVES,
  GOES,
  GRADE_FIRST,
  GRADES,
  MOODS_OF,
  NAMES,
  NOT_COLOR,
  OTHER,
  OTHERS,
  PAINTS,
  PLAIN_UGLY,
  PUTS_ON,
  REMOVES,
  REMOVES_APART,
  SAYS_MORE,
  STATES,
  STRONG,
  SWAPS,
  SWAPS_BACK,
  THEM,
  TURNS,
  WANTS,
} from './patterns';
import { isRule, piecesOf } from './pieces';

/** One thing that a wish asks of a game that is there. */
export type Ask =
  /** `adds`: to those that are there. */
  | { act: 'add'; what: Noun; adds: boolean }
  /** `other`: another one in its place, or of another colour. */
  | { act: 'remove' | 'be' | 'other'; what: Noun }
  | { act: 'dislike'; what: Noun; scares: boolean; isUgly: boolean }
  | { act: 'grade'; what: Noun | null; how: string; strong: boolean }
  | { act: 'paint'; what: Noun; color: string }
  | { act: 'swap'; what: Noun; into: Noun }
  | { act: 'wear'; who: Noun; what: Noun }
  | { act: 'mood'; what: Noun; mood: Mood }
  /** "make it a space race" */
  | { act: 'turn'; into: string };

/** A piece of a wish, and what it asks for; nothing when a word of it is not understood. */
export interface Heard {
  text: string;
  asks: Ask[];
  /** What it names. */
  about: Noun[];
}

/** What a wish asks of the open game, piece by piece. "it" may be who was spoken of in the wish before. */
export function heardIn(wish: string, earlier = ''): Heard[] {
  const pieces = piecesOf(wish);
  const heard: Heard[] = [];
  const before = earlier ? heardIn(earlier) : [];
  let [it, them] = [spokenOf(before, true), spokenOf(before, false)];
  for (const piece of pieces) {
    const state = nounIn(STATES.exec(piece)?.slice(1).find(Boolean) ?? '');
    // "my friend should be in it, she has glasses": that is not the hero.
    const isOfOther = SAYS_MORE.test(piece) && heard.at(-1)?.asks.length === 0;
    if (isRule(piece) || isOfOther) {
      heard.push({ text: piece, asks: [], about: [] });
      continue;
    }
    const told = NAMES.test(piece) ? [] : askOrMore(piece, heard.at(-1));
    const part = told.length === 0 ? newcomerIn(piece) : null;
    if (part) {
      heard.push(...part);
      continue;
    }
    const asks = told.map((ask) => about(ask, it, them)).filter((ask) => !isSaid(ask, heard));
    // Said once more, it asks for nothing new.
    if (told.length > 0 && asks.length === 0) continue;
    heard.push({
      text: piece,
      asks,
      about: [...asks.flatMap(aboutOf), ...(state?.part || state?.creature ? [state] : [])],
    });
    it = spokenOf(heard, true) ?? it;
    them = spokenOf(heard, false) ?? them;
  }
  joinSwaps(heard);
  // What only says how it is has done its part when "it" is in what follows.
  return heard.filter(
    ({ asks, about }, i) => asks.length > 0 || about.length === 0 || !heard[i + 1]?.asks.length,
  );
}

/** Where it begins to be told what a newcomer does, or where it stands. */
const TOLD_OF_IT =
  / (?:that|which|who|where|called|named|with|for|like|so|to|in|on|at|over|under|next to|beside|behind|near|around|between|from|inside|above|below|into|(?:i|you|he|she|we|they|it) (?:can|could|has|have|must|should|will|is|are|wants?)) /g;
/** "a car i can drive" */
const TRUE_ANYWAY =
  /^(?:(?:that|which) )?(?:i|you|we) can (?:drive|use|see|have|play with|jump on)$/;

/** "add a parrot that screams": the parrot can come, and what it does is not understood. */
function newcomerIn(piece: string): Heard[] | null {
  for (const { index } of piece.matchAll(TOLD_OF_IT)) {
    const start = piece.slice(0, index);
    const rest = piece.slice(index + 1);
    const [ask] = askWithMood(start, rest) ?? askIn(start) ?? [];
    // "coins in the sky" asks for no more coins.
    const isAsked = /^an? |^\d/.test(start) || ADDS.test(start) || WANTS.test(start);
    const isChange = ask && rest.startsWith('with ') && /^(?:paint|grade|swap)$/.test(ask.act);
    if (ask && (isChange || (isNewcomer(ask) && (isAsked || ask.act === 'be')))) {
      return [{ text: start, asks: [ask], about: aboutOf(ask) }, ...toldOf(rest)];
    }
  }
  return null;
}

/** "with a princess" brings her, too; what the newcomer does or wears is not understood. */
function toldOf(rest: string): Heard[] {
  return rest
    .split(/ (?=with )/)
    .filter((text) => !TRUE_ANYWAY.test(text))
    .flatMap((text) => {
      const [ask] = text.startsWith('with ') ? (askIn(text) ?? []) : [];
      const part = !ask && text.startsWith('with ') ? newcomerIn(text) : null;
      if (part) return part;
      const isOther = ask?.act === 'add' && isNewcomer(ask) && !ask.what.cloth;
      return { text, asks: isOther ? [ask] : [], about: [] };
    });
}

/** "a police officer that catches you if …": the first words tell whose friend it is. */
function askWithMood(start: string, rest: string): Ask[] | null {
  for (const length of [2, 3, 4]) {
    const asks = askIn(`${start} ${rest.split(' ').slice(0, length).join(' ')}`);
    const [ask] = asks ?? [];
    if (ask?.act === 'add' && ask.what.mood) return asks;
  }
  return null;
}

function isNewcomer(ask: Ask): ask is Ask & { act: 'add' | 'be' } {
  if ((ask.act !== 'add' && ask.act !== 'be') || ask.what.isThe) return false;
  const { creature, item, cloth, part } = ask.what;
  const isFeature = /^(?:music|snow|rain|night|day|sunset)$/.test(part ?? '');
  return Boolean(isFeature || creature || item || cloth || isEquipment(ask.what));
}

/** "no cat, i want a horse": the one takes the place of the other. */
function joinSwaps(heard: Heard[]): void {
  for (const [i, { text, asks }] of heard.entries()) {
    const [old, next] = [asks[0], heard[i + 1]?.asks[0]];
    const isInstead =
      (/^(?:no|not|i dont want) /.test(text) || PLAIN_UGLY.test(text)) &&
      /^(?:i want|make it|i said) /.test(heard[i + 1]?.text ?? '');
    const isOld = old?.act === 'remove' || old?.act === 'dislike';
    // "no cat, i want to be a tiger"
    if (old?.act === 'remove' && next?.act === 'be') heard.splice(i, 1);
    if (!isInstead || !isOld || next?.act !== 'add' || next.what.count) continue;
    heard.splice(i, 2, { ...heard[i]!, asks: [{ act: 'swap', what: old.what, into: next.what }] });
  }
}

/** "it is too easy, make it harder" asks for it once. */
function isSaid(ask: Ask, heard: Heard[]): boolean {
  const isOfGame = (other: Ask) =>
    other.act === 'grade' && /^(?:harder|easier|darker|brighter)$/.test(other.how);
  // "you forgot the horse, i said a horse"
  if (ask.act === 'add' && !ask.what.count && !ask.what.amount && !ask.what.mood) {
    const isSame = (other: Ask) => other.act === 'add' && other.what.word === ask.what.word;
    return heard.some(({ asks }) => asks.some(isSame));
  }
  return (
    isOfGame(ask) &&
    heard.some(({ asks }) =>
      asks.some((old) => isOfGame(old) && 'how' in old && 'how' in ask && old.how === ask.how),
    )
  );
}

/** The one, or those, of whom the last piece speaks. */
function spokenOf(heard: Heard[], isOne: boolean): Noun | undefined {
  const nouns = heard.at(-1)?.about ?? [];
  return nouns.findLast(
    (noun) =>
      noun.isOne === isOne &&
      (noun.creature ||
        (noun.item && !isOne) ||
        /^(?:snow|rain|music|night|enemy|paint)$/.test(noun.part ?? '')),
  );
}

function about(ask: Ask, it?: Noun, them?: Noun): Ask {
  if (!('what' in ask) || ask.what?.part !== 'it') return ask;
  const what = THEM.test(ask.what.word) ? them : it;
  return what ? ({ ...ask, what } as Ask) : ask;
}

/** "… and blue", "… and 5 coins": the piece before says what happens, or with whom. */
function askOrMore(said: string, before: Heard | undefined): Ask[] {
  const piece = said
    .replace(/^(?:still|all) (?=\w+$)/, '')
    .replace(/^((?!another)\w+er) ones?$/, '$1');
  // "start slower and then get faster": the one does not go without the other.
  const goesOn = /^(?:(?:get|be|go) )?\w+$/.test(piece) && gradeOf(piece.split(' ').at(-1)!);
  if (goesOn && before?.asks.length === 0 && before.text.split(' ').some(gradeOf)) return [];
  // "make the ghosts green and bigger": a quality alone is of whom one just spoke.
  const how = gradeOf(piece);
  const isOfThem =
    (how && !/^(?:harder|easier|darker|brighter|more|fewer)$/.test(how)) || COLORS[piece];
  const more = isOfThem ? goingOn(piece, before) : [];
  return more.length > 0 ? more : (askIn(piece) ?? goingOn(piece, before));
}

function goingOn(piece: string, before: Heard | undefined): Ask[] {
  const last = before?.asks.at(-1);
  if (!last) return [];
  const who = aboutOf(last)[0];
  const how = gradeOf(piece.replace(/^(?:much|way|very|super|really) /, ''));
  if (how && who) return [{ act: 'grade', what: who, how, strong: STRONG.test(piece) }];
  if (COLORS[piece] && who) return [{ act: 'paint', what: who, color: COLORS[piece] }];
  const what = nounIn(piece);
  if (last.act === 'swap') return askIn(`change ${piece}`) ?? [];
  if (!what) return [];
  if (last.act === 'wear') return [{ ...last, what }];
  return last.act === 'add' || last.act === 'remove' ? [{ ...last, what }] : [];
}

function aboutOf(ask: Ask): Noun[] {
  if (ask.act === 'wear') return [ask.who, ask.what];
  if (ask.act === 'swap') return [ask.what, ask.into];
  return ask.act !== 'turn' && ask.what ? [ask.what] : [];
}

/** The first way of asking that fits a piece from its first word to its last; null when none does. */
function askIn(piece: string): Ask[] | null {
  for (const way of WAYS) {
    const ask = way(piece);
    if (ask) return [ask];
  }
  return null;
}

type Way = (piece: string) => Ask | null;

const WAYS: Way[] = [
  // "a different background", "change the colour of the sky"
  (piece) => {
    const [, name = '', whose] = OTHER.exec(piece) ?? [];
    const isColor = /^colou?rs?$/.test(name);
    const meant = isColor ? whose : OTHERS.find(([said]) => said.test(name))?.[1];
    const what = meant ? nounIn(meant) : null;
    return what ? { act: 'other', what } : null;
  },
  // "less of it", "a bigger maze"
  (piece) => {
    const [, how, name] = GRADE_FIRST.exec(piece) ?? [];
    const grade = how && gradeOf(how);
    const what = name ? nounIn(name) : null;
    // "a big dog" brings one, "a bigger dog" speaks of the one that is there.
    const isWish = how === grade || !/^(?:add|give|put)/.test(piece);
    return grade && what && isWish && !/^(?:more|fewer)$/.test(grade)
      ? { act: 'grade', what, how: grade, strong: STRONG.test(piece) }
      : null;
  },
  (piece) => {
    const [, who = '', does = '', how] = GRADES.exec(piece) ?? [];
    const grade = how && gradeOf(how);
    const what = who ? nounIn(who) : null;
    if (!grade || (who && !what) || /^(?:more|fewer)$/.test(grade)) return null;
    // "jump faster" is no higher jump.
    const jumps = /\bjumps?\b/.test(does) || what?.word === 'jump';
    const isHigh = /^(?:higher|lower)$/.test(grade);
    if (jumps !== isHigh && (jumps || !what)) return null;
    return { act: 'grade', what, how: grade, strong: STRONG.test(piece) };
  },
  (piece) => {
    const [, who = '', , color] = PAINTS.exec(piece) ?? [];
    const what = who ? nounIn(who) : null;
    return color && what ? { act: 'paint', what, color: COLORS[color]! } : null;
  },
  (piece) => {
    const [, who = '', mood] = MOODS_OF.exec(piece) ?? [];
    const what = who ? nounIn(who) : null;
    return mood && what && !/\b(?:is|are)\b/.test(piece)
      ? { act: 'mood', what, mood: MOODS[mood]! }
      : null;
  },
  (piece) => {
    // "the dragon shouldnt hurt me"
    const what =
      /^(?:the|my|make) /.test(piece) || / \w+nt /.test(piece)
        ? nounIn(piece.replace(/^make /, ''))
        : null;
    const isTold =
      what?.mood &&
      what.word !== piece &&
      / (?:\w+nt|chase|attack|follow|hunt)\w* /.test(`${piece} `);
    return isTold && !ADDS.test(piece) ? { act: 'mood', what, mood: what.mood! } : null;
  },
  ...GIVES.map(
    (pattern): Way =>
      (piece) => {
        const [, who, what] = pattern.exec(piece) ?? [];
        return worn(who, what);
      },
  ),
  // "give the cat a friend"
  (piece) => {
    const what = nounIn(GIVES[0]!.exec(piece)?.[2] ?? '');
    return what && (!isUnknown(what) || isEquipment(what))
      ? { act: 'add', what, adds: true }
      : null;
  },
  (piece) => {
    const [, what, who] = PUTS_ON.exec(piece) ?? [];
    return worn(who, what);
  },
  (piece) => {
    const what = BECOMES.exec(piece)?.[1];
    const noun = what ? nounIn(what.replace(/ instead(?: of .*)?$/, '')) : null;
    return noun ? { act: 'be', what: noun } : null;
  },
  (piece) => {
    const into = TURNS.exec(piece)?.[1]?.replace(/ (?:instead of|not) .*$/, '');
    return into && !/^(?:off|away|out|stop)$/.test(into) ? { act: 'turn', into } : null;
  },
  ...SWAPS.map(
    (pattern): Way =>
      (piece) => {
        const [, old, next] = pattern.exec(piece) ?? [];
        return swapped(old, next);
      },
  ),
  (piece) => {
    const [, what = '', color = ''] = NOT_COLOR.exec(piece) ?? [];
    const noun = COLORS[color] ? nounIn(what) : null;
    return noun?.color ? { act: 'paint', what: noun, color: noun.color } : null;
  },
  ...SWAPS_BACK.map(
    (pattern): Way =>
      (piece) => {
        const [, next, old] = pattern.exec(piece) ?? [];
        return swapped(old, next?.replace(ADDS, '').replace(WANTS, ''));
      },
  ),
  (piece) => {
    const what = REMOVES_APART.exec(piece)?.[1] ?? GOES.exec(piece)?.[1] ?? rest(piece, REMOVES);
    const noun = what ? nounIn(what) : null;
    return noun ? { act: 'remove', what: noun } : null;
  },
  (piece) => {
    const what = DISLIKES.exec(piece)?.[1];
    const noun = what ? nounIn(what) : null;
    const scares = /(?:scar\w+|creepy|frightening)$/.test(piece);
    return noun ? { act: 'dislike', what: noun, scares, isUgly: PLAIN_UGLY.test(piece) } : null;
  },
  (piece) => {
    const what = rest(piece, ADDS) ?? rest(piece, WANTS) ?? piece;
    const noun = nounIn(what);
    // A bare word that nobody knows asks for nothing.
    const isKnown =
      noun &&
      (what !== piece ||
        !isUnknown(noun) ||
        isEquipment(noun) ||
        noun.amount ||
        noun.count ||
        noun.color);
    // "the owl scares me" speaks of one that is there, and brings no other.
    if (!isKnown || (what === piece && noun.isThe && noun.mood)) return null;
    if (noun.amount === 'none') return { act: 'remove', what: noun };
    return { act: 'add', what: noun, adds: ADDS.test(piece) && !/^make /.test(piece) };
  },
];

function worn(who: string | undefined, what: string | undefined): Ask | null {
  const [wearer, noun] = [who, what].map((text) => (text ? nounIn(text) : null));
  return wearer && noun?.cloth ? { act: 'wear', who: wearer, what: noun } : null;
}

function swapped(old: string | undefined, next: string | undefined): Ask | null {
  const [what, into] = [old, next].map((text) => (text ? nounIn(text) : null));
  if (!what || !into || (what.part === 'it' && !THEM.test(what.word))) return null;
  return isUnknown(into) ? null : { act: 'swap', what, into };
}

function rest(piece: string, pattern: RegExp): string | null {
  return pattern.test(piece) ? piece.replace(pattern, '') : null;
}

/** Something that no list knows. */
export function isUnknown(noun: Noun): boolean {
  const { part, creature, item, danger, world, cloth } = noun;
  return !(part || creature || item || danger || world || cloth);
}

/** Something that can be put up or used, though it is nobody and nothing to collect. */
function isEquipment({ word }: Noun): boolean {
  return builtName(word) !== undefined || pieceName(word) !== undefined;
}
