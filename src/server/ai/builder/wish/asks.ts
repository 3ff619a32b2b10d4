import { COLORS } from '../words/colors';
import { gradeOf } from '../words/grades';
import { type Mood, type Noun, nounIn } from '../words/noun';
import { ADDS, NAMES, PLAIN_UGLY, SAYS_MORE, STATES, STRONG, THEM, WANTS } from './patterns';
import { isRule, piecesOf, reworded } from './pieces';
import { askIn, isEquipment, isUnknown } from './ways';

export { isEquipment, isUnknown } from './ways';

/** One thing that a wish asks of a game that is there. */
export type Ask =
  /** `adds`: to those that are there. `to`: who is to have it. */
  | { act: 'add'; what: Noun; adds: boolean; to?: Noun }
  /** `other`: another one in its place, or of another colour. */
  /** `usual`: as it was before anybody changed it. */
  | { act: 'remove' | 'be' | 'other' | 'usual'; what: Noun }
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
  let him = before.at(-1)?.asks[0]?.act === 'add' ? somebodyIn(before) : undefined;
  for (const piece of pieces) {
    const state = nounIn(STATES.exec(piece)?.slice(1).find(Boolean) ?? '');
    const last = heard.at(-1);
    // "collect mice, not stars": the mice have taken their place.
    if (/^not /.test(piece) && /^(?:swap|be|turn)$/.test(last?.asks[0]?.act ?? '')) continue;
    if (isRule(piece) || (last && tellsMoreOf(last, piece))) {
      heard.push({ text: piece, asks: [], about: [] });
      continue;
    }
    const told = NAMES.test(piece) ? [] : askOrMore(piece, heard.at(-1));
    const part = told.length === 0 ? (mainClauseOf(piece) ?? withoutStrange(piece)) : null;
    if (part) {
      heard.push(...part);
      // "a dragon that breathes fire, and it is blue"
      const done = part.filter(({ asks }) => asks.length > 0);
      it = spokenOf(done, true) ?? it;
      them = spokenOf(done, false) ?? them;
      him = somebodyIn(done) ?? him;
      continue;
    }
    const worn = lastWorn(heard.at(-1));
    const asks = told
      .map((ask) => ofHim(ask, him))
      .map((ask) => (worn && ask.act === 'paint' ? about(ask, worn) : about(ask, it, them)))
      .filter((ask) => !isSaid(ask, piece, heard));
    // Said once more, it asks for nothing new.
    if (told.length > 0 && asks.length === 0) continue;
    heard.push({
      text: piece,
      asks,
      about: [...asks.flatMap(aboutOf), ...(state?.part || state?.creature ? [state] : [])],
    });
    it = spokenOf(heard, true) ?? it;
    them = spokenOf(heard, false) ?? them;
    him = somebodyIn(heard) ?? him;
  }
  joinSwaps(heard);
  // What only says how it is has done its part when "it" is in what follows.
  return heard.filter(
    ({ text, asks, about }, i) =>
      asks.length > 0 || about.length === 0 || NAMES.test(text) || !heard[i + 1]?.asks.length,
  );
}

/** Where it begins to be told what a newcomer does, or where it stands. */
const TOLD_OF_IT =
  / (?:that|which|who|where|called|named|with|for|like|so|to|in|on|at|over|under|next to|beside|behind|near|around|between|up|made|[a-z]+ing|from|inside|above|below|into|(?:i|you|he|she|we|they|it) (?:can|could|has|have|must|should|will|is|are|wants?)) /g;
/** "a car i can drive" */
const TRUE_ANYWAY =
  /^(?:(?:that|which) )?(?:i|you|we) can (?:drive|use|see|have|play with|jump on)$/;

/** "make him so fat that the ground shakes": what follows takes nothing back. */
const ONLY_MORE = /^(?:called|named|that|so|like|with|for|to|from|i|you|he|she|we|they|it) /;
const TURNS_ROUND = /\b(?:when|if|until|after|every|only|except|levels?)\b/;

/** A change of all that it names; "make the ghosts that chase me slower" is for some of them. */
function isWholeChange(ask: Ask, start: string, rest: string): boolean {
  // What comes of it takes nothing back, either.
  if (ask.act === 'grade' && / so \w+$/.test(start) && rest.startsWith('that ')) return true;
  if (!ONLY_MORE.test(rest) || TURNS_ROUND.test(rest)) return false;
  if (ask.act === 'turn') return !isUnknown(nounIn(ask.into) ?? nounIn('nobody')!);
  if (ask.act === 'swap') return true;
  return (
    /^(?:grade|paint|mood)$/.test(ask.act) &&
    !('what' in ask && isSomebody(ask.what) && start.endsWith(ask.what!.word))
  );
}

function isSomebody(noun: Noun | null): boolean {
  return Boolean(noun && (noun.creature || noun.item || noun.part === 'enemy'));
}

/** A piece that only goes on about what could not be done, or about somebody new. */
function tellsMoreOf({ text, asks, about }: Heard, piece: string): boolean {
  // "add a giant spider, it should be the boss": that is not the hero.
  if (asks[0]?.act === 'add') {
    return /^(?:(?:it|he|she) (?:should be|is) (?:an?|the)|make (?:it|him|her) the) /.test(piece);
  }
  if (asks.length > 0) return false;
  // "i want to jump over cars, not lava": nothing is to go.
  if (/^not /.test(piece)) return true;
  // "my dad wants to race, make him a gorilla"
  if (/^my /.test(text) && /^(?:make|give|turn) (?:him|her) /.test(piece))
    return !about.some(isSomebody);
  // "my friend should be in it, she has glasses"
  return SAYS_MORE.test(piece) && !about.some(isSomebody) && !text.startsWith('why ');
}

/** What may be an adjective that nobody knows, behind an article. */
const ADJECTIVE = /(?<=\b(?:an?|some|more|\d+) (?:[a-z]+ ){0,2})([a-z]+) (?=[a-z])/g;

/** "a talking owl": the owl can come, and that it talks is not understood. */
function withoutStrange(piece: string): Heard[] | null {
  for (const { index, 0: found, 1: word = '' } of piece.matchAll(ADJECTIVE)) {
    const strange = nounIn(word);
    if (strange ? !isUnknown(strange) : !/ing$/.test(word)) continue;
    const rest = piece.slice(0, index) + piece.slice(index + found.length);
    const [ask] = askIn(rest) ?? [];
    const isNew = ask && isNewcomer(ask);
    const heard = isNew ? [{ text: rest, asks: [ask], about: aboutOf(ask) }] : null;
    const all = heard ?? (ask ? null : mainClauseOf(rest));
    if (all) return [...all, { text: word, asks: [], about: [] }];
  }
  return null;
}

/** What is told behind a clause may have hidden what it says: "the race should be on the beach with …". */
function partsOf(start: string): Heard[] {
  const [ask] = askIn(start) ?? [];
  const isKnown = ask && !(ask.act === 'add' && isUnknown(ask.what) && !isEquipment(ask.what));
  const texts = isKnown ? [start] : reworded(start);
  const parts = texts.map((text) => ({ text, asks: askIn(text) ?? [], about: [] }));
  return parts.every(({ asks }) => asks.length > 0) ? parts : [];
}

/** "add a parrot that screams": the parrot can come, and what it does is not understood. */
function mainClauseOf(piece: string): Heard[] | null {
  for (const { index } of piece.matchAll(TOLD_OF_IT)) {
    // "with leaves falling down" tells how it looks.
    if (/^with .* [a-z]+ing\b/.test(piece)) break;
    const rest = piece.slice(index + 1);
    const parts = partsOf(piece.slice(0, index));
    if (parts.length > 1) return [...parts, ...toldOf(rest, parts[0]!.asks[0]!)];
    const start = parts[0]?.text ?? piece.slice(0, index);
    const [found] = askWithMood(start, rest) ?? askIn(start) ?? [];
    // "coins in the sky" asks for no more coins.
    const isAsked =
      /^(?:an?|more|many|some|\d+) /.test(start) || ADDS.test(start) || WANTS.test(start);
    // "dogs with sunglasses": where there are dogs, no more of them are asked for.
    const isBare = !isAsked && isBareName(found, rest);
    const ask = isBare ? { ...found, what: { ...found.what, isThe: true } } : found;
    const isMine = found?.act === 'add' && /^(?:add|put|bring) my /.test(start);
    // "more time to think", but not "a second player with …"
    const isMore =
      found?.act === 'add' && found.what.amount === 'more' && !isUnknown(found.what) && isAsked;
    const isNew = found && isNewcomer(found) && (isAsked || isBare || found.act === 'be');
    const comes = isNew || isMine || isMore;
    if (ask && (comes || ask.act === 'wear' || isWholeChange(ask, start, rest))) {
      // A bare name is no wish that could be left.
      const text = isBare ? '' : start;
      return [{ text, asks: [ask], about: aboutOf(ask) }, ...toldOf(rest, ask)];
    }
    const others = !(ask && isNewcomer(ask)) && isAsked ? othersIn(start, rest) : null;
    if (others) return others;
  }
  return null;
}

/** "clouds you can stand on", "horse with four legs" */
function isBareName(ask: Ask | undefined, rest: string): ask is Ask & { act: 'add' } {
  if (ask?.act !== 'add' || ask.what.isThe) return false;
  const isWeather = /^(?:snow|rain)$/.test(ask.what.part ?? '');
  return (
    isWeather || isEquipment(ask.what) || (ask.what.creature !== null && rest.startsWith('with '))
  );
}

/** "a zoo with lions": they can come without it. */
function othersIn(start: string, rest: string): Heard[] | null {
  // "a shop where you can buy hats with the coins" asks for no coins.
  if (!rest.startsWith('with ') || / (?:where|that|who|which) /.test(start)) return null;
  const [ask] = askIn(rest) ?? [];
  if (ask?.act !== 'add' || ask.what.isThe || !(ask.what.creature || ask.what.item)) return null;
  if (ask.what.isOne && !/\b(?:level|world)$/.test(start)) return null;
  return [
    { text: start, asks: [], about: [] },
    { text: rest, asks: [ask], about: aboutOf(ask) },
  ];
}

/** "with a princess" brings her, too; what the newcomer does or wears is not understood. */
function toldOf(rest: string, newcomer: Ask): Heard[] {
  return rest
    .split(/ (?=with )/)
    .filter((text) => !TRUE_ANYWAY.test(text))
    .flatMap((text) => {
      const [ask] = text.startsWith('with ') ? (askIn(text) ?? []) : [];
      const part =
        !ask && text.startsWith('with ') && !/ing\b/.test(text) ? mainClauseOf(text) : null;
      if (part) {
        return part.map((told) => ({
          ...told,
          asks: told.asks.flatMap((each) =>
            each.act === 'add' && each.what.cloth && !each.what.creature
              ? dressed(newcomer, each.what)
              : [each],
          ),
        }));
      }
      if (ask?.act === 'add' && ask.what.cloth && !ask.what.creature) {
        return [{ text, asks: dressed(newcomer, ask.what), about: [] }];
      }
      const isOther =
        ask?.act === 'add' &&
        isNewcomer(ask) &&
        !ask.what.cloth &&
        !('what' in newcomer && newcomer.what?.cloth);
      return { text, asks: isOther ? [ask] : [], about: [] };
    });
}

/** "a dog with a hat" wears it; so does the hero, who is "a boy with red hair". */
function dressed(newcomer: Ask, what: Noun): Ask[] {
  if (newcomer.act === 'add' && newcomer.what.creature) {
    return [{ act: 'wear', who: newcomer.what, what }];
  }
  const isHero = newcomer.act === 'be' || newcomer.act === 'swap' || newcomer.act === 'turn';
  return isHero ? [{ act: 'wear', who: nounIn('me')!, what }] : [];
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
  const { creature, item, cloth, part, world } = ask.what;
  const isFeature = /^(?:friend|enemy|timer|music|snow|rain|night|day|sunset)$/.test(part ?? '');
  return Boolean(
    isFeature || creature || item || cloth || (world && !part) || isEquipment(ask.what),
  );
}

/** "no cat, i want a horse": the one takes the place of the other. */
function joinSwaps(heard: Heard[]): void {
  for (const [i, { text, asks }] of heard.entries()) {
    const [old, next] = [asks[0], heard[i + 1]?.asks[0]];
    const isInstead =
      (/^(?:no|not|i dont want) /.test(text) || PLAIN_UGLY.test(text)) &&
      /^(?:i want|make it|i said) |^\w+$/.test(heard[i + 1]?.text ?? '');
    const isOld = old?.act === 'remove' || old?.act === 'dislike';
    // "no stars, i want to collect hearts"
    if (isOld && next?.act === 'swap' && next.what.part === 'item') {
      heard.splice(i, 1);
      continue;
    }
    // "no cat, i want to be a tiger"
    if (/^(?:remove|other)$/.test(old?.act ?? '') && next?.act === 'be') heard.splice(i, 1);
    if (!isInstead || !isOld || next?.act !== 'add' || next.what.count) continue;
    heard.splice(i, 2, { ...heard[i]!, asks: [{ act: 'swap', what: old.what, into: next.what }] });
  }
}

/** "it is too easy, make it harder" asks for it once. */
function isSaid(ask: Ask, text: string, heard: Heard[]): boolean {
  // "make the dogs slower, my daughter cant win": that is why.
  const isWhy = (other: Ask) =>
    (other.act === 'grade' && /^(?:slower|easier)$/.test(other.how)) ||
    (other.act === 'add' && /^(?:hearts|seconds)$/.test(other.what.part ?? ''));
  // "add spiders, i hate them"
  const isTheirs = (other: Ask) =>
    other.act === 'add' && 'what' in ask && other.what.word === ask.what?.word;
  if (
    /^i (?:hate|dont like) (?:them|it)$/.test(text) &&
    heard.some(({ asks }) => asks.some(isTheirs))
  )
    return true;
  if (text === 'easier' && heard.some(({ asks }) => asks.some(isWhy))) return true;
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
        (noun.item && (!isOne || noun.isThe)) ||
        /^(?:snow|rain|music|night|enemy|paint)$/.test(noun.part ?? '')),
  );
}

/** "give the fox a cape and make it blue": the cape. */
function lastWorn(before: Heard | undefined): Noun | undefined {
  const last = before?.asks.at(-1);
  return last && (last.act === 'wear' || last.act === 'add') && last.what.cloth
    ? last.what
    : undefined;
}

/** The one of whom "he" and "her" speak, once somebody was named; without anybody it is the hero. */
function somebodyIn(heard: Heard[]): Noun | undefined {
  const nouns = heard.at(-1)?.about ?? [];
  return nouns.findLast(
    (noun) =>
      !noun.cloth && ((noun.isOne && noun.creature) || (isUnknown(noun) && !isEquipment(noun))),
  );
}

/** "add a dragon and make him red": the dragon. */
function ofHim(ask: Ask, him?: Noun): Ask {
  const isPronoun = (noun?: Noun | null) => /^(?:he|she|him|her)$/.test(noun?.word ?? '');
  if (!him) return ask;
  if (ask.act === 'wear') return isPronoun(ask.who) ? { ...ask, who: him } : ask;
  if (ask.act === 'add') return isPronoun(ask.to) ? { ...ask, to: him } : ask;
  return 'what' in ask && isPronoun(ask.what)
    ? ({ ...ask, what: { ...him, isThe: true } } as Ask)
    : ask;
}

function about(ask: Ask, it?: Noun, them?: Noun): Ask {
  if (!('what' in ask) || ask.what?.part !== 'it') return ask;
  const { word, count, amount, size, color } = ask.what;
  // "no big ones": only some of them.
  if (ask.act === 'remove' && (size || color)) return ask;
  const meant = THEM.test(word) ? them : it;
  // "bananas, and 20 of them"
  const what = meant && { ...meant, ...(count && { count }), ...(amount && { amount }) };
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
  // "it should eat the stars and get bigger"
  if (before?.asks.length === 0 && /^(?:gets?|becomes?|turns) /.test(piece)) return [];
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
  if (last.act === 'swap') return askIn(`change ${piece}`) ?? askIn(`make ${piece}`) ?? [];
  if (!what) return [];
  if (last.act === 'wear') return [{ ...last, what }];
  return last.act === 'add' || last.act === 'remove' ? [{ ...last, what }] : [];
}

function aboutOf(ask: Ask): Noun[] {
  if (ask.act === 'wear') return [ask.who, ask.what];
  if (ask.act === 'swap') return [ask.what, ask.into];
  return ask.act !== 'turn' && ask.what ? [ask.what] : [];
}
