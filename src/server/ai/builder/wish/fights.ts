import { type Engine, isFollowed } from '../follows';
import { foesFight } from '../replies/talk';
import { rulesOf, type Settings } from '../settings';
import type { Look } from '../words/creatures';
import { isFoe, type Noun, nounIn } from '../words/noun';
import { FIGHTS, plain } from '../words/plain';
import {
  ARMS,
  NO_WEAPON,
  SHOOTS,
  type Weapon,
  weaponIn,
  weaponOf,
  withWeapon,
  ZAPS,
} from '../words/weapons';
import { type Heard, heardIn } from './asks';
import { areOrIs, crowdOf, groupsMeant, inThisGame, isHero } from './crowds';
import type { Told } from './index';

// What the hero fights with, and what foes do.

/** Whatever flies is called so. */
const SHOTS = /^(?:gun|shooter|zap|laser|bullet|shell|cannonball|missile|shot|blaster|zapper)s?$/;
const MOST = 5;
const FIGHTING = /^(?:jump|collect|maze|shoot)$/;

/** What a new game gives the hero, after the player's words: also to put fires out, or to burn castles down. */
export function weaponFor({ KIND, HERO, ITEMS }: Settings, text: string): Weapon {
  if (!FIGHTING.test(KIND)) return NO_WEAPON;
  const way = ITEMS[0]?.deed?.way;
  const asked = weaponIn(way === 'burns' ? 'water gun' : text);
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
  // "i want lasers", where they are pink already
  const own = wanted.does === WEAPON.does ? WEAPON : { ...wanted, count: Math.min(MOST, count) };
  settings.WEAPON = { ...own, ...(color && { color }) };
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

/** Whoever becomes somebody else fights with what that one has by nature, as fast and as strong as before. */
export function rearmed(settings: Settings, { HERO, WEAPON }: Settings): void {
  const isOwn = [false, true].some((flies) => weaponOf(HERO, flies).does === WEAPON.does);
  const [old, now] = [HERO, settings.HERO].map((hero) => weaponOf(hero, !WEAPON.reach));
  // "make my ship green" leaves its pink lasers alone.
  if (settings.KIND !== 'shoot' || !isOwn || settings.WEAPON !== WEAPON || now!.does === old!.does)
    return;
  const { size, pace, count } = WEAPON;
  settings.WEAPON = { ...now!, size, pace, count };
}

const AT_ME = `(?: back)?(?:(?: (?:at|on|to))? (?:me|you|us|him|her|the player))?(?: back)?(?: with (?:an? )?${ARMS})?`;
const WITH = `(${SHOOTS}(?: (?!at|on|to|back|each|the|my|me|faster|slower)[a-z]+){0,2}${AT_ME}|${ARMS})`;
const END = '(?=$|[,.;!?]| (?:and|but|when|while|in|for|attack|chase|hunt|shoot)\\b)';
/** "aliens that shoot at you", "pirates with cannons"; "fight pirates with a sword" tells of the hero. */
const WHO_FIGHTS = `\\b(?!(?:them|him|her|it) with )([a-z]+)((?: at the end)? (?:(?:that|who|which|can|will|also|always|have|has) )+| with (?<!\\b${FIGHTS} (?!games?\\b)(?:\\w+ )*with ))(?:(?:an?|some|big) )?${WITH}${END}`;
/** "zombie shooting game", "alien shooting": the hero shoots at them. */
const IS_KIND = 'shooting (?:games?|sim\\w*)\\b|(?<=[^s] )shooting$';
/** "give the enemies guns", "the zombies should not shoot" */
const THEY_FIGHT = `(?<=^|[,.;!?] ?|\\b(?:and|but|where) )(?:(?:please|make|let|can|could|i want|give|all|of|the|an?|big|little|giant|mean|evil|bad|angry|other|my) )*([a-z]+) ((?:(?:to|should|can|could|must|will|do|does|be able|start|have|has|get|need|an?|some|also|not|never|stop|no|\\w+nt) )*)(?!${IS_KIND})${WITH}${END}`;
const FIGHTERS = new RegExp(`${WHO_FIGHTS}|${THEY_FIGHT}`, 'g');

/** Who fights with what; with no weapon they shall stop. */
type Armed = [who: Noun, weapon: Weapon | null];

/** "add a witch", and then "she throws apples": the witch does. */
export function withFoeNamed(settings: Settings, wish: string, earlier: string): string {
  const [who = ''] =
    /^(?:he|she|it|they)(?= (?:(?:can|should|also|always) )*[a-z]+ \w)/.exec(wish.toLowerCase()) ??
    [];
  const shoots =
    who &&
    weaponIn(`${wish.toLowerCase().replace(/^\w+ (?:(?:can|should|also|always) )*/, '')} at`);
  const [noun] = (shoots && heardIn(`make ${who} bigger`, earlier)[0]?.about) || [];
  const isFoeHere =
    noun && !isHero(settings, noun) && crowdOf(settings, inThisGame(settings, noun)) === 'ENEMIES';
  return isFoeHere ? `the ${noun.word}${wish.slice(who.length)}` : wish;
}

/**
 * "a bird eats spiders", where one is a spider: it eats the hero; "a dog that scares the cats away" may be a friend, and
 * so is "a wolf who helps me and bites the trolls".
 */
export const withHeroHunted = ({ HERO, ENEMIES }: Settings, wish: string) =>
  wish
    .replace(HUNTS_THOSE, (all, who: string, hunts: string, whom: string) =>
      whom.toLowerCase() === HERO.plural ? `${who} that ${hunts} me` : all,
    )
    .replace(HUNTS_FOES, (all, hunts: string, whom: string) =>
      ENEMIES.some(({ plural }) => plural === whom.toLowerCase()) ? `${hunts} the enemies` : all,
    );
const HUNTS_THOSE =
  /^((?:add )?an? \w+)(?: that| who)? ((?:eat|hunt|chase|catch|attack|kill)e?s) (?:all )?([\w -]+)$/i;
const HUNTS_FOES =
  /(?<=\ban? (?:\w+ )?\w+ )((?:that|who) (?:(?:help|(?:fight|come|go)e?s? with)s? (?:me|us) and )?(?:eat|hunt|chase|catche|attack|kill|scare|bite|fight)s) (?:all )?the (\w+)(?: away)?(?: (?:with|for) (?:me|us))?(?=\W*$)/i;

/** What a wish tells of foes that fight, and the rest of it, in which whoever comes new is a foe. */
export function foesArmedIn(settings: Settings, wish: string, engine: Engine) {
  const { KIND, HERO, ENEMIES, DANGER } = settings;
  const foes: Armed[] = [];
  const canFight = FIGHTING.test(rulesOf(settings)) && isFollowed(engine, KIND, 'WEAPON');
  if (!canFight || DANGER.name === 'traffic') return { rest: wish, foes };
  // "a snowman that throws snowballs at santa", who one is
  const text = plain(wish).replace(new RegExp(` at (?:the )?${HERO.name}$`), ' at me');
  const rest = text.replace(FIGHTERS, (all: string, ...found: string[]) => {
    const [comer, link = '', does, they = '', how = '', what] = found;
    const name = comer ?? they;
    const isNobody = /^(?:nobody|no)$/.test(name);
    const isHim = /^(?:he|she|it)$/.test(name);
    const isAtMe = (isHim ? /\bat (?:me|us)\b/ : /\bat (?:me|us|him|her)\b/).test(
      does ?? what ?? '',
    );
    // "he throws slime at me"
    const isAny = isNobody || /^(?:them|they|these|those)$/.test(name) || (isAtMe && isHim);
    // "the evil robot", where one is a robot
    const isEvil = new RegExp(`\\b(?:evil|bad|mean|angry|other) ${name}\\b`).test(all);
    const named = nounIn(isAny ? 'enemies' : `the ${name}`);
    const who = named && isEvil ? { ...named, isOther: true as const } : named;
    if (!who || (who.isOne && isHero(settings, who))) return all;
    // Where only the hero shoots, "nobody shoots" is about the hero.
    if (isNobody && !ENEMIES.some(({ weapon }) => weapon)) return all;
    const crowd = crowdOf(settings, inThisGame(settings, who));
    const isThere = crowd === 'ENEMIES';
    // "the clown throws pies at me", who went along as a friend
    const turns = crowd === 'FRIENDS' && isAtMe && KIND !== 'shoot';
    // "the teacher throws books at me", where there is none yet; "my teacher" is at school.
    const comes = !comer && !crowd && isAtMe && who.creature && !/\bmy /.test(all);
    // "a unicorn that shoots rainbows" may be a friend.
    const isAfterMe =
      !who.isOne || isAtMe || /\b(?:me|you|us|back)$/.test(does ?? '') || isFoe(who);
    if (
      !isThere &&
      !turns &&
      !comes &&
      !(comer && isAfterMe && (who.creature || who.part === 'enemy'))
    )
      return all;
    const stops = isNobody || /\b(?:not|never|stop|no|\w+nt) /.test(how);
    const own = weaponIn(`${does ?? what} at`) ?? weaponOf(who.creature ?? ENEMIES[0]!, true);
    foes.push([who, stops ? null : own]);
    if (turns) return `make the ${name} evil`;
    if (comes) return `add ${who.isOne ? 'an ' : ''}evil ${name}`;
    return comer ? `${name}${/ at the end/.exec(link) ?? ''} that chase me` : '';
  });
  return { rest: foes.length > 0 ? rest : wish, foes };
}

/** "no more apples", where a witch throws them */
export function disarmed(settings: Settings, { word }: Noun): Told | null {
  const does = weaponIn(`throw ${word} at`)?.does;
  const isSo = ({ weapon }: Look) => weapon !== undefined && weapon.does === does;
  if (!settings.ENEMIES.some(isSo)) return null;
  settings.ENEMIES = settings.ENEMIES.map((group) => {
    const { weapon: _, ...bare } = group;
    return isSo(group) ? bare : group;
  });
  return { about: 'ENEMIES', text: `Nobody throws ${word} any more.` };
}

/** Gives foes what they fight with, or takes it away. */
export function armFoes(settings: Settings, foes: Armed[]): Told[] {
  return foes.flatMap(([who, weapon]) => {
    const noun = inThisGame(settings, who);
    if (crowdOf(settings, noun) !== 'ENEMIES') return [];
    const meant: object[] = groupsMeant(settings, 'ENEMIES', noun);
    settings.ENEMIES = settings.ENEMIES.map((group) => {
      const { weapon: _, ...bare } = group;
      return meant.includes(group) ? { ...bare, ...(weapon && { weapon }) } : group;
    });
    const text = weapon ? foesFight(settings.ENEMIES) : `The ${noun.word} will not shoot.`;
    return [{ about: 'ENEMIES', text }];
  });
}

const FIGHTS_THEM =
  /^(?:(?:make|can|let) )?((?:the|my) \w+|he|she|it|they|him|her|them) (?:(?:should|must|can|could|to) )?(?:bite|attack|chase|fight|kill|hunt|scare|beat|hit|eat|catch)s? (?:away )?(?:all )?((?:the|my|those) \w+)/;

/** "my dog should bite the sharks": no friend does that yet, and he is none of them for it. */
export function fightsForMe(settings: Settings, { text, about }: Heard): boolean {
  const [, who = '', whom = ''] = FIGHTS_THEM.exec(text) ?? [];
  const friend = / /.test(who) ? nounIn(who) : about[0];
  const foe = nounIn(whom);
  return Boolean(
    friend &&
      foe &&
      crowdOf(settings, friend) === 'FRIENDS' &&
      crowdOf(settings, foe) === 'ENEMIES',
  );
}
