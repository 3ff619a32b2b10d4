import type { Engine } from './follows';
import { asksForKit } from './godot/kit-models';
import { askedPlace } from './godot/ready-places';
import { askedGame } from './godot/whole-game';
import { SURPRISES } from './ideas';
import { cannotInvent } from './refusal';
import type { Settings } from './settings';
import { nearVersion, smallVersion } from './small-versions';
import { FLIES_BY_JUMPS, jumpsOver, NO_COPY, notIn, SMALL_VERSION } from './talk';
import { ideaIn, invent, isUnderstood, newGame } from './wish';
import { builtName } from './words/built';
import { isSameCreature } from './words/creatures';
import { nounIn } from './words/noun';
import { isMadeByOthers, ofOurOwn, wantsAnyGame } from './words/other-games';
import { plain } from './words/plain';
import { NothingChanged } from './work';

/** The game that a wish asks for. Whoever wants just any game gets a surprise. */
export function firstGame(wish: string, engine: Engine): Settings {
  const own = ofOurOwn(wish) ?? smallVersion(wish);
  if (own) return newGame(withHeroOf(own, wish), engine);
  if (wantsAnyGame(wish)) {
    return newGame(SURPRISES[Math.floor(Math.random() * SURPRISES.length)]!, engine);
  }
  const near = nearVersion(wish);
  if (near) return newGame(near, engine);
  if (!isUnderstood(wish)) throw new NothingChanged(cannotInvent(wish));
  return newGame(wish, engine);
}

/** "like … but with dinosaurs": the child's own hero plays in it. */
function withHeroOf(own: string, wish: string): string {
  const but = /\bbut (?:with |you are |i am )?(.+)/i.exec(wish)?.[1];
  const hero = but && ideaIn(but).named.find(({ creature }) => creature)?.creature;
  return hero ? own.replace(/^an? .*? that/, `a ${hero.name} that`) : own;
}

/** What is said first of a game that is not quite the one that was asked for; empty when it is. */
export function aboutNewGame(wish: string, engine: Engine): string {
  if (isMadeByOthers(wish)) return NO_COPY;
  if (engine === '3d' && askedPlace(wish)) return SMALL_VERSION;
  const small = smallVersion(wish) ?? nearVersion(wish);
  if (small) return [SMALL_VERSION, ...notInSmall(wish, small)].join(' ');
  if (wantsAnyGame(wish) || (engine === '3d' && (askedGame(wish) || asksForKit(wish)))) return '';
  const { left, flies, settings } = invent(wish, engine);
  const other = jumpedOver(wish, settings).filter(({ word }) => !left.includes(word));
  return [
    flies && FLIES_BY_JUMPS,
    left.length > 0 && notIn(left),
    other.length > 0 &&
      jumpsOver(
        settings,
        other.map(({ way, word }) =>
          way === 'from' ? `from ${word} to ${word}` : `${way} the ${word}`,
        ),
      ),
  ]
    .filter(Boolean)
    .join(' ');
}

/** Longer than what a child types: the application's own ideas name many who are only there to be seen. */
const LONGEST_OWN = 60;

/** "throw snowballs at my brother" is a snowball fight, but without him. */
function notInSmall(wish: string, small: string): string[] {
  if (wish.length > LONGEST_OWN) return [];
  const { HERO, ITEMS, ENEMIES, FRIENDS } = newGame(small);
  const there = [HERO, ...ITEMS, ...ENEMIES, ...FRIENDS];
  const missing = ideaIn(wish).named.filter(
    ({ creature: who }) => who && !there.some(({ name }) => isSameCreature(name, who.name)),
  );
  return missing.length > 0 ? [notIn(missing.map(({ word }) => word))] : [];
}

const JUMPS =
  /\b(?:jump|hop|leap)(?:s|p?ing)? (over|on|onto|across|from) (?:(?:an?|the|some|many|my|big|giant|tall|high|little|\d+) )*([a-z]+)/g;

/** What the hero was to jump over or on, where a game has only its platforms over water or lava. */
function jumpedOver(wish: string, { KIND }: Settings): { way: string; word: string }[] {
  if (KIND !== 'jump') return [];
  return [...plain(wish).matchAll(JUMPS)].flatMap(([, way = '', word = '']) => {
    const noun = nounIn(word);
    const isThere =
      noun?.danger || (noun?.world && !noun.item) || /^(?:cloud|trampoline)/.test(word);
    const isThing = noun?.item || noun?.creature || builtName(word) || /^trees?$/.test(word);
    return isThing && !isThere ? [{ way, word }] : [];
  });
}
