import type { Ask } from '../wish/asks';
import { type Noun, nounIn } from '../words/noun';
import { namesIn } from './answers';
import { onlyThingIn } from './pictures';
import { readScripts } from './read-scripts';
import { thingOfColor } from './recolor';
import { comersIn } from './reworded';
import { isSame, type Scripts, wordsIn } from './script-facts';
import { styledIn } from './styles';
import { thingIn } from './things';

const ME = nounIn('me')!;
const LONG = /^(?:worm|snake|caterpillar|train|paddle|bat|racket)s?$/;
const LETTERS = /^(?:score|points|text|letters|writing|title|words)$/;
const SIZES = /^(?:bigg|small|long|short)er$/;

/** "make rocks smaller and me too", "can they be balloons", "the red thing": who is meant, of those in the page. */
export function meant(page: string, ask: Ask, named: Noun[], last?: Ask): Ask {
  const scripts = readScripts(page);
  if (ask.act === 'add' && ask.what.part === 'hero' && /^(?:grade|paint)$/.test(last?.act ?? ''))
    return { ...last, what: ask.what } as Ask;
  // "i want a golden cat", of the one that is there
  const { color, isOne, creature } = ask.act === 'add' ? ask.what : {};
  const isThere =
    ask.act === 'add' && ((creature && onlyThingIn(page)) || isHero(scripts, ask.what));
  if (ask.act === 'add' && color && isOne && !ask.adds && isThere)
    return { act: 'paint', what: ask.what, color };
  if (ask.act === 'add' && isForMe(page, scripts, ask.what, ask.adds))
    return { act: 'be', what: ask.what };
  if (!('what' in ask)) {
    const into = ask.act === 'turn' ? nounIn(ask.into) : null;
    // "i want to fly to the moon"
    const isThing = (into?.creature || into?.item) && !into.part && !into.world;
    // "the basket is ugly can it be a bowl": whatever else the page shows.
    // "why is the basket so ugly", and then "make it a boat"
    const lately = named.at(-1);
    const isNamed = lately && lately.part !== 'it' && scripts && thingIn(scripts, lately);
    const it =
      isThing && (last || isNamed || !onlyThingIn(page)) ? spokenOf(page, scripts, named) : null;
    return into && it ? { act: 'swap', what: it, into } : ask;
  }
  const { what } = ask;
  // "the enemy is mean take him away"
  if (ask.act === 'remove' && /^(?:him|her|he|she|them|it)$/.test(what?.word ?? ''))
    return { ...ask, what: spokenOf(page, scripts, named) ?? ask.what };
  const colored =
    what?.color && /^things?$/.test(what.word) && scripts
      ? thingOfColor(page, scripts, what.color)
      : null;
  if (colored && ask.act !== 'paint') return { ...ask, what: colored } as Ask;
  // "make the enemies bigger", where only rocks come.
  if (what?.part === 'enemy' && scripts && !thingIn(scripts, what)) {
    const [those, ...others] = foesIn(scripts);
    const noun = those && others.length === 0 ? nounIn(`the ${those}`) : null;
    if (noun) return { ...ask, what: { ...noun, amount: what.amount, count: what.count } } as Ask;
  }
  const isOfIt =
    ask.act === 'paint' || ask.act === 'swap' || (ask.act === 'grade' && SIZES.test(ask.how));
  if (!isOfIt || (what && what.part !== 'it')) return ask;
  // "make it light blue", of nobody: the page, and not whoever comes.
  // "where is the score", and then "make it huge"
  const lately = named.at(-1);
  const it = LETTERS.test(lately?.word ?? '')
    ? lately!
    : spokenOf(page, scripts, named, ask.act === 'paint');
  // "make it longer": the game, where nobody has a length.
  const name = (it?.part === 'hero' && scripts && thingIn(scripts, ME)?.[0]) || it?.word;
  if (ask.act === 'grade' && /^(?:long|short)er$/.test(ask.how) && !LONG.test(name ?? ''))
    return ask;
  const isNobody = !it && ask.act === 'paint';
  return it || isNobody ? ({ ...ask, what: it ?? nounIn('the background') } as Ask) : ask;
}

const isHero = (scripts: Scripts | null, noun: Noun) => {
  const [hero, thing] = scripts ? [thingIn(scripts, ME), thingIn(scripts, noun)] : [];
  return Boolean(hero && thing && isSame(hero, thing));
};

/** Of those who come, the ones by whom one loses. */
function foesIn(scripts: Scripts): string[] {
  const named = scripts.ends.flatMap(({ test, nameOf }) => namesIn(test, nameOf)).flat();
  return comersIn(scripts).filter((word) => wordsIn(word).every((each) => named.includes(each)));
}

/** Who was named last, or else the only ones that come, or whoever one plays. */
function spokenOf(
  page: string,
  scripts: Scripts | null,
  named: Noun[],
  isNamed = false,
): Noun | null {
  const isThere = (noun: Noun) =>
    noun.part !== 'it' &&
    ((scripts && thingIn(scripts, noun)) ||
      styledIn(page, noun) ||
      // What stands behind everything, on a page without a game.
      page.includes(`<!-- Added: ${(noun.item ?? noun.creature)?.plural} in the background`));
  if (isNamed) return named.findLast(isThere) ?? null;
  const [those, ...others] = scripts ? comersIn(scripts) : [];
  const only = those && others.length === 0 ? nounIn(`the ${those}`) : null;
  // The cat that one clicks
  const shown = nounIn(`the ${onlyThingIn(page) ?? 'me'}`)!;
  return (
    named.findLast(isThere) ??
    only ??
    (scripts?.steered.length === 0 && shown.part !== 'hero' && isThere(shown) ? shown : null) ??
    (isThere(ME) ? ME : null)
  );
}

/** "i want a rocket": whoever flies a square, or has one pet to look after, gets no other one. */
function isForMe(page: string, scripts: Scripts | null, what: Noun, adds: boolean): boolean {
  if (adds || what.purpose || !what.isOne || !what.creature || what.count || what.amount)
    return false;
  const hero = scripts && thingIn(scripts, ME);
  return hero ? !isSame(wordsIn(what.word), hero) : onlyThingIn(page) !== null;
}
