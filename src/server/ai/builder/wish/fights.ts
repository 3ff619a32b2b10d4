import type { Settings } from '../settings';
import type { Noun } from '../words/noun';
import { NO_WEAPON, type Weapon, weaponIn, weaponOf, withWeapon, ZAPS } from '../words/weapons';
import type { Told } from './index';

// What the hero fights with.

/** Whatever flies is called so. */
const SHOTS = /^(?:gun|zap|laser|bullet|shot|blaster|zapper)s?$/;
const MOST = 5;
const FIGHTING = /^(?:jump|collect|maze|shoot)$/;

/** What a new game gives the hero, after the player's words: also to put fires out, or to burn castles down. */
export function weaponFor({ KIND, HERO, ITEMS }: Settings, text: string): Weapon {
  const asked = weaponIn(text);
  if (asked || !FIGHTING.test(KIND)) return FIGHTING.test(KIND) ? asked! : NO_WEAPON;
  const own = weaponOf(HERO, /\bshoot/.test(text));
  const way = ITEMS[0]?.deed?.way;
  if (way === 'burns') return weaponIn('water gun')!;
  return KIND === 'shoot' || (way === 'falls' && own !== ZAPS) ? own : NO_WEAPON;
}

/** "make the fire blue", where one breathes it */
export function isWeapon({ WEAPON }: Settings, { word }: Noun): boolean {
  const meant = weaponIn(word) ?? weaponIn(`throw ${word} at`);
  const isAny = /^weapons?$/.test(word) || (!WEAPON.reach && SHOTS.test(word));
  return WEAPON.does !== '' && (isAny || meant?.does === WEAPON.does);
}

/** "a blue gun", "more bullets", "no bow"; null for what nobody fights with, and where nobody does. */
export function armed(settings: Settings, noun: Noun, goes: boolean): Told | null {
  const { item, word, color, size, amount, count = 1 } = noun;
  const { KIND, WEAPON } = settings;
  const told = (text: string): Told => ({ about: 'WEAPON', text });
  const isThere = isWeapon(settings, noun);
  if (goes || amount === 'none') {
    if (!isThere || WEAPON.does === ZAPS.does) return null;
    settings.WEAPON = KIND === 'shoot' ? ZAPS : NO_WEAPON;
    const now = KIND === 'shoot' ? ' You zap now.' : '';
    return told(`You no longer ${withWeapon(WEAPON)}.${now}`);
  }
  if (isThere && (amount === 'more' || amount === 'double' || count > 1)) {
    const more = Math.min(MOST, Math.max(WEAPON.count + 1, count));
    settings.WEAPON = { ...WEAPON, count: more };
    return told(`${more} fly at once now.`);
  }
  const wanted = item ? undefined : weaponIn(word);
  if (!wanted || !FIGHTING.test(KIND)) return null;
  const own = { ...(color && { color }), ...(size && { size: size === 'bigger' ? 1.5 : 0.7 }) };
  settings.WEAPON = { ...wanted, ...own, count: Math.min(MOST, count) };
  return told(`You can ${withWeapon(wanted)}: click or press E.`);
}

/** "make the gun bigger", "shoot faster" */
export function strengthened(
  settings: Settings,
  { word }: Noun,
  how: string,
  change: (value: number) => number,
): Told {
  const name = /^(?:faster|slower)$/.test(how) ? 'pace' : 'size';
  settings.WEAPON = { ...settings.WEAPON, [name]: change(settings.WEAPON[name]) };
  const better = how === 'bigger' ? 'bigger and stronger' : how;
  return {
    about: 'WEAPON',
    text: `The ${word} ${/[^s]s$/.test(word) ? 'are' : 'is'} ${better} now.`,
  };
}

/** Whoever becomes somebody else fights with what that one has by nature. */
export function rearmed(settings: Settings, { HERO, WEAPON }: Settings): void {
  const isOwn = [false, true].some((flies) => weaponOf(HERO, flies).does === WEAPON.does);
  if (settings.HERO !== HERO && settings.KIND === 'shoot' && isOwn && settings.WEAPON === WEAPON)
    settings.WEAPON = weaponOf(settings.HERO, !WEAPON.reach);
}
