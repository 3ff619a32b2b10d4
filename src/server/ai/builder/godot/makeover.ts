import { an } from '../replies/talk';
import { DEFAULTS, type Settings } from '../settings';
import type { Ask } from '../wish/asks';
import { doAsked } from '../wish/change';
import { creature } from '../words/creatures';
import type { Noun } from '../words/noun';
import type { Addition } from './additions';
import { optionIn, piecesIn } from './pieces';

// Who the player of a ready game is and what he wears, and the colours of its sky and ground: that is asked
// for and done as in a game of this builder's own, and a piece of its own shows it.

const SCRIPT = 'parts/makeover';
/** What that piece shows of the settings of a game, and what it calls it. */
const OPTIONS = { HERO: 'look', WEARS: 'wears', HERO_SIZE: 'size', SKY: 'sky', GROUND: 'ground' };
type Shown = keyof typeof OPTIONS;
const SHOWN = Object.keys(OPTIONS) as Shown[];
/** Another place changes these, too. */
const OF_PLACE = /^(?:WORLD|DANGER|WEATHER|LEAVES)$/;
const AS_THERE = 'The sky and the ground have the colours of that place.';
/** The character that every ready game has. */
const PLAYER = creature('person')!;
const USUAL: Settings = {
  ...{ KIND: 'collect', TITLE: '', ...DEFAULTS.collect },
  ...{ HERO: PLAYER, ITEMS: [], ENEMIES: [] },
};
/** A sky that the game itself has painted would cover the new one. */
const OWN_SKY = /^\tnight\.sky\..*\n/gm;

/** Null for what nothing of the player, the sky or the ground can be. */
export function makeover(main: string, ask: Ask): Addition | null {
  // "make it pink": in such a game that may be anything.
  if (ask.act !== 'turn' && ask.act !== 'wear' && ask.what?.part === 'it') return null;
  // "the catcher should be a bear", where one runs from him
  if (ask.act === 'swap' && /^(?:catch|tagg|chas|seek)ers?$/.test(ask.what.word)) return null;
  // "can the workers be cats", where there are none
  if (ask.act === 'swap' && ask.what.creature && !ask.what.isOne) return null;
  const piece = piecesIn(main).find(({ script }) => script === SCRIPT);
  const worn = SHOWN.flatMap((name) => {
    const value = piece && optionIn(main, piece, OPTIONS[name]);
    return value ? [[name, JSON.parse(value)] as const] : [];
  });
  const before: Settings = { ...USUAL, ...Object.fromEntries(worn) };
  // "a red car with stripes", but "i want to be a princess", and then "with a crown"
  const isOfOther = (who: Noun) =>
    who.part !== 'hero' && (before.HERO === PLAYER || who.creature?.name !== before.HERO.name);
  if (ask.act === 'wear' && isOfOther(ask.who)) return null;
  // "make my car tiny"
  if (ask.act === 'grade' && ask.what?.creature?.ride && isOfOther(ask.what)) return null;
  const settings = { ...before };
  const [told] = doAsked(settings, ask) ?? [];
  const others = (Object.keys(settings) as (keyof Settings)[]).filter(
    (name) => settings[name] !== before[name],
  );
  // "a tiny chef"
  if (settings.HERO.size) settings.HERO_SIZE = settings.HERO.size;
  const isAll = ask.act === 'paint' && ask.what.part === 'all';
  const isElse = (name: string) =>
    !(name in OPTIONS) &&
    !(told?.about === 'WORLD' && OF_PLACE.test(name)) &&
    !(isAll && name === 'PAINT');
  if (!told || others.length === 0 || others.some(isElse)) return null;
  // The path of a ready game lies on the ground.
  if (told.about === 'GROUND' && ask.act === 'paint' && !ask.what.part) return null;
  const shown = SHOWN.filter(
    (name) => others.includes(name) || worn.some(([other]) => other === name),
  );
  const text = told.about.startsWith('HERO')
    ? told.text
        .replace(/^The \w+ is/, 'You are')
        .replace(new RegExp(`${an(PLAYER.name)} (?=on|in)`), '')
    : told.text;
  return {
    said: told.about === 'WORLD' ? `${text} ${AS_THERE}` : text,
    script: SCRIPT,
    single: true,
    lines: shown.map((name) => `it.${OPTIONS[name]} = ${JSON.stringify(settings[name])}`),
    ...(shown.includes('SKY') && { drops: OWN_SKY }),
  };
}
