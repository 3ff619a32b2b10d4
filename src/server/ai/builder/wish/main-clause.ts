import { builtName } from '../words/built';
import { unknownCreature } from '../words/creatures';
import { gradeOf } from '../words/grades';
import { comingFor, isFoe, type Mood, moodBehind, type Noun, nounIn } from '../words/noun';
import { thereFor } from '../words/there-for';
import type { Ask, Heard } from './asks';
import { ADDS, PAINTED_ON, WANTS } from './patterns';
import { reworded } from './pieces';
import { aboutOf, askIn, isEquipment, isSomebody, isStranger, isUnknown } from './ways-of-asking';
import { whoComes } from './who-comes';

// Of a piece that is not understood as a whole, the main clause can often be done: "add a parrot that screams".

/** Where it begins to be told what a newcomer does, or where it stands. */
const TOLD_OF_IT =
  / (?:that|which|who|where|called|named|with|for|like|so|to|in|on|at|all (?:over|around|along)|over|under|next to|beside|behind|near|around|between|up|made|as|[a-z]+ing(?= [a-z])|from|inside|above|below|into|down|(?:i|you|he|she|we|they|it) (?:can|could|has|have|must|should|will|is|are|wants?)) | (?=[a-z]+ing$)/g;
/** "a car i can drive" */
const TRUE_ANYWAY =
  /^(?:(?:that|which) )?(?:i|you|we) can (?:drive|use|see|have|play with|jump on)$|^for (?:me|us|him|her|(?:the|my) \w+)$|^in (?:it|(?:the|my) game)$|^to (?:come|think|play|win|finish|(?:find|get|catch|collect|do|reach) .+)$|^(?:where|to|that) .*\b(?:buy|sells?|get) (?:\w+ )*(?:hats?|clothes|things|stuff|outfits|skins)\b|^with (?:me|us)$|^on (?:my|our) (?:side|team)$|^(?:that|who) (?:race|drive|play|run)s? against (?:me|us)$|^(?:walk|runn|fly|swimm|float|hopp|jump|mov)ing (?:around|about|along)$/;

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

/** What may be an adjective that nobody knows, behind an article. */
const ADJECTIVE =
  /(?<=\b(?:an?|some|more|\d+) (?:[a-z]+ ){0,2}|\b(?:add|be|have|want) )(?!the |my )([a-z]+) (?!(?:that|which|who|where|with|for|like|so|to|in|on|at|from|and)\b)(?=[a-z])/g;

const LIES_THERE = /^(?:sunken|sunk|wrecked|crashed|broken|abandoned|parked|haunted|burning)$/;

/** "a talking owl": the owl can come, and that it talks is not understood. */
export function withoutStrange(piece: string): Heard[] | null {
  for (const { index, 0: found, 1: word = '' } of piece.matchAll(ADJECTIVE)) {
    const strange = nounIn(word);
    // "a big fish that is rare": how big it is, is known.
    if (gradeOf(word)) continue;
    if (strange ? !isUnknown(strange) : !/ing$/.test(word)) continue;
    const rest = piece.slice(0, index) + piece.slice(index + found.length);
    // Into "a sunken ship" nobody gets.
    if (LIES_THERE.test(word)) return null;
    const [ask] = askIn(rest) ?? [];
    const isNew = ask && isNewcomer(ask);
    const heard = isNew ? [{ text: rest, asks: [ask], about: aboutOf(ask) }] : null;
    const all = heard ?? (ask ? null : (mainClauseOf(rest) ?? whoComes(rest)));
    if (all) return [...all, { text: word, asks: [], about: [] }];
  }
  return null;
}

/** What is told behind a clause may have hidden what it says: "the race should be on the beach with …". */
function partsOf(start: string): Heard[] {
  const [ask] = askIn(start) ?? [];
  const isKnown = ask && !(ask.act === 'add' && isStranger(ask.what));
  const texts = isKnown ? [start] : reworded(start);
  const parts = texts.map((text) => ({ text, asks: askIn(text) ?? [], about: [] }));
  return parts.every(({ asks }) => asks.length > 0) ? parts : [];
}

/** "put a cat on the roof that i have to save": what it is for is told behind the place. */
export function mainClauseOf(said: string): Heard[] | null {
  const { name, ...what } = thereFor(said);
  const heard = what.purpose ? clauseOf(name) : null;
  const [ask] = heard?.[0]?.asks ?? [];
  if (!heard || ask?.act !== 'add') return clauseOf(said);
  const asks = [{ ...ask, what: comingFor({ ...ask.what, ...what }, what.purpose) }];
  return [{ ...heard[0]!, asks }, ...heard.slice(1)];
}

const DOES_SO = /^(?:who |that (?:steal|chase|attack|follow|help|kidnap|hunt)s?\b)/;

/** "add a parrot that screams": the parrot can come, and what it does is not understood. */
function clauseOf(piece: string): Heard[] | null {
  for (const { index } of piece.matchAll(TOLD_OF_IT)) {
    // "with leaves falling down" tells how it looks.
    if (/^with .* [a-z]+ing\b/.test(piece)) break;
    const told = piece.slice(index + 1);
    const parts = partsOf(piece.slice(0, index));
    if (parts.length > 1) return [...parts, ...toldOf(told, parts[0]!.asks[0]!)];
    const start = parts[0]?.text ?? piece.slice(0, index);
    const [found] = askWithMood(start, told) ?? askIn(start) ?? [];
    const isSomebodyNew = found?.act === 'add' && found.what.creature;
    const [rest, mood] = isSomebodyNew ? withoutMood(told) : [told];
    if (isSomebodyNew && mood) found.what = { ...found.what, mood };
    // "add a blorg who steals them": nobody knows him, but he is somebody.
    const isStrange = found?.act === 'add' && isStranger(found.what) && DOES_SO.test(rest);
    if (isStrange) {
      const look = unknownCreature(found.what.word.replace(/(?<=[^s])s$/, ''));
      found.what = { ...found.what, creature: look, mood: moodBehind(` ${rest}`) };
    }
    // "coins in the sky" asks for no more coins.
    const isAsked =
      /^(?:an?|more|many|some|\d+) /.test(start) || ADDS.test(start) || WANTS.test(start);
    // "dogs with sunglasses": where there are dogs, no more of them are asked for.
    const isBare = !isAsked && isBareName(found, rest);
    // "baby ducks behind her", where one is a duck
    const ask =
      isBare && !found.what.isBaby && !found.what.mood && !found.what.isNew
        ? { ...found, what: { ...found.what, isThe: true } }
        : found;
    const isMine = found?.act === 'add' && /^(?:add|put|bring) my /.test(start);
    // "put my rocket next to me": nobody is to get in.
    const isBeside = isMine && /^(?:next to|beside|near|behind) (?:me|us|him|her)\b/.test(rest);
    if (isBeside) found.what.isOther = true;
    // "more time to think", but not "a second player with …"
    const isMore =
      found?.act === 'add' &&
      found.what.amount === 'more' &&
      (!isUnknown(found.what) || found.what.word === 'trees') &&
      isAsked;
    const isNew = found && isNewcomer(found) && (isAsked || isBare || found.act === 'be');
    // "a blue sky with white clouds"
    const isPaint = found?.act === 'add' && found.what.part && found.what.color;
    const comes = isNew || isMine || isMore || isPaint;
    if (ask && (comes || ask.act === 'wear' || isWholeChange(ask, start, rest))) {
      // A bare name is no wish that could be left.
      const text = isBare ? '' : start;
      return [
        { text, asks: [ask], about: aboutOf(ask) },
        ...(isBeside || (isStrange && found.what.mood) ? [] : toldOf(rest, ask)),
      ];
    }
    const others = !(ask && isNewcomer(ask)) && isAsked ? othersIn(start, rest) : null;
    if (others) return others;
  }
  return null;
}

/** "in boats trying to catch me", behind "fishermen": only the boats are left to tell. */
function withoutMood(rest: string): [rest: string, mood?: Mood] {
  const [behind = ''] = / (?:that|who|which|trying) .+$/.exec(rest) ?? [];
  const mood = behind ? moodBehind(behind) : undefined;
  return mood ? [rest.slice(0, -behind.length), mood] : [rest];
}

/** "dogs that chase me are too fast" says something of them, and asks for none. */
const SAYS_OF_THEM = /\b(?:is|are|was|were|should|must|can|cant|could|do|dont|have|need|\w+nt)\b/;

/** "coins on the roofs", but not "hearts on my shirt" or "stars in the sky" */
const LIES_ON =
  /^(?:on|under|next to|near|behind|beside|all over|all around) (?:the|an?|every|each|all the) \w+(?: \w+)?$/;

/** "clouds you can stand on", "horse with four legs", "sharks in the water that bite" */
function isBareName(ask: Ask | undefined, rest: string): ask is Ask & { act: 'add' } {
  if (ask?.act !== 'add' || ask.what.isThe) return false;
  const isWeather = /^(?:snow|rain)$/.test(ask.what.part ?? '');
  const areSome = !ask.what.isOne && !SAYS_OF_THEM.test(rest);
  return (
    isWeather ||
    isEquipment(ask.what) ||
    (ask.what.creature !== null && (areSome || rest.startsWith('with '))) ||
    (ask.what.item !== null && areSome && LIES_ON.test(rest))
  );
}

/** "a zoo with lions": they can come without it. */
function othersIn(start: string, rest: string): Heard[] | null {
  // "a shop where you can buy hats with the coins" asks for no coins.
  if (!rest.startsWith('with ') || /^give | (?:where|that|who|which) /.test(start)) return null;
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
      // "pink with a shark on it"
      if (PAINTED_ON.test(text)) return { text, asks: [], about: [] };
      // "a princess in a castle"
      const house = nounIn(
        /^(?:in|on|near|beside|behind|next to) (an? [a-z]+)$/.exec(text)?.[1] ?? '',
      );
      if (house && builtName(house.word)) {
        return { text, asks: [{ act: 'add' as const, what: house, adds: true }], about: [] };
      }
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
      // "baddies with robots"
      const isWithFoe = newcomer.act === 'add' && isFoe(newcomer.what);
      if (isWithFoe && ask?.act === 'add' && ask.what.creature)
        ask.what = { ...ask.what, mood: ask.what.mood ?? 'cross' };
      const isOther =
        ask?.act === 'add' &&
        isNewcomer(ask) &&
        !ask.what.cloth &&
        !('what' in newcomer && newcomer.what?.cloth);
      // "a long race with 8 laps"
      const isLong =
        ask?.act === 'add' && ask.what.count && /^(?:lap|round|wave)s$/.test(ask.what.word);
      return { text, asks: isOther || isLong ? [ask] : [], about: [] };
    });
}

/** "a dog with a hat" wears it; so does the hero, who is "a boy with red hair". */
function dressed(newcomer: Ask, what: Noun): Ask[] {
  if (newcomer.act === 'add' && newcomer.what.creature) {
    return [{ act: 'wear', who: newcomer.what, what }];
  }
  if (newcomer.act === 'paint') return [{ act: 'wear', who: newcomer.what, what }];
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
