import type { Settings } from '../settings';
import type { Noun } from '../words/noun';
import {
  ATTACKS,
  NO_WEAPON,
  type Weapon,
  weaponIn,
  weaponOf,
  withWeapon,
  ZAPS,
} from '../words/weapons';
import { areOrIs } from './crowds';
import type { Told } from './index';

// What the hero fights with.

/** Whatever flies is called so. */
const SHOTS = /^(?:gun|shooter|zap|laser|bullet|shot|blaster|zapper)s?$/;
const MOST = 5;
const AT_ME = new RegExp(`${ATTACKS} (?:at|on) (?:me|you|us)\\b`, 'g');
const FIGHTING = /^(?:jump|collect|maze|shoot)$/;

/** What a new game gives the hero, after the player's words: also to put fires out, or to burn castles down. */
export function weaponFor({ KIND, HERO, ITEMS }: Settings, text: string): Weapon {
  if (!FIGHTING.test(KIND)) return NO_WEAPON;
  const way = ITEMS[0]?.deed?.way;
  const asked = weaponIn(way === 'burns' ? 'water gun' : text.replace(AT_ME, ''));
  const own = asked ?? weaponOf(HERO, /\bshoot/.test(text));
  return asked || KIND === 'shoot' || (way === 'falls' && own !== ZAPS) ? own : NO_WEAPON;
}

/** "make the fire blue", where one breathes it. A water gun stays where guns shall go. */
export function isWeapon({ WEAPON }: Settings, { word }: Noun, goes = false): boolean {
  const meant = weaponIn(word) ?? weaponIn(`throw ${word} at`);
  const isAny = /^weapons?$/.test(word) || (!goes && !WEAPON.reach && SHOTS.test(word));
  return WEAPON.does !== '' && (isAny || meant?.does === WEAPON.does);
}

/** "a blue gun", "more bullets", "no bow"; null for what nobody fights with, and where nobody does. */
export function armed(settings: Settings, noun: Noun, goes: boolean): Told | null {
  const { item, word, color, size, how, amount, count = 1 } = noun;
  const { KIND, WEAPON } = settings;
  const told = (text: string): Told => ({ about: 'WEAPON', text });
  const isThere = isWeapon(settings, noun, goes);
  if (goes || amount === 'none') {
    if (!isThere || WEAPON.does === ZAPS.does) return null;
    settings.WEAPON = KIND === 'shoot' ? ZAPS : NO_WEAPON;
    const now = KIND === 'shoot' ? ' You zap now.' : '';
    return told(`You no longer ${withWeapon(WEAPON)}.${now}`);
  }
  const isMore = amount === 'more' || amount === 'double' || count > 1;
  // Only of what flies one by one there can be several.
  const better = size ?? how ?? (isMore && /^(?:flame|drop|)$/.test(WEAPON.shape) && 'bigger');
  if (isThere && better) return strengthened(settings, noun, better);
  if (isThere && isMore) {
    const more = Math.min(MOST, Math.max(WEAPON.count + 1, count));
    settings.WEAPON = { ...WEAPON, count: more };
    return told(`${more} fly at once now.`);
  }
  // "i want to shoot", where one shoots lasers
  if (isThere && word === 'shooter')
    return told(`You can ${withWeapon(WEAPON)}: click or press E.`);
  const wanted = item ? undefined : weaponIn(word);
  if (!wanted || !FIGHTING.test(KIND)) return null;
  settings.WEAPON = { ...wanted, ...(color && { color }), count: Math.min(MOST, count) };
  if (size) strengthened(settings, noun, size);
  return told(`You can ${withWeapon(wanted)}: click or press E.`);
}

/** "make the gun bigger", "shoot faster" */
export function strengthened(settings: Settings, { word }: Noun, how: string): Told {
  const name = /^(?:faster|slower)$/.test(how) ? 'pace' : 'size';
  const times = /^(?:bigger|faster|longer)$/.test(how) ? 1.4 : 0.7;
  const changed = Math.min(4, settings.WEAPON[name] * times);
  settings.WEAPON = { ...settings.WEAPON, [name]: Math.round(changed * 100) / 100 };
  const is = `The ${word} ${areOrIs({ word, isOne: false })}`;
  return { about: 'WEAPON', text: `${is} ${how === 'bigger' ? 'bigger and stronger' : how} now.` };
}

/** Whoever becomes somebody else fights with what that one has by nature. */
export function rearmed(settings: Settings, { HERO, WEAPON }: Settings): void {
  const isOwn = [false, true].some((flies) => weaponOf(HERO, flies).does === WEAPON.does);
  if (settings.HERO !== HERO && settings.KIND === 'shoot' && isOwn && settings.WEAPON === WEAPON)
    settings.WEAPON = weaponOf(settings.HERO, !WEAPON.reach);
}
