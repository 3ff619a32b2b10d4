import type { Engine } from './follows';
import { asksForKit } from './godot/kit-models';
import { askedPlace } from './godot/ready-places';
import { askedGame } from './godot/whole-game';
import { SURPRISES } from './ideas';
import { cannotInvent } from './refusal';
import type { Settings } from './settings';
import { nearVersion, smallVersion } from './small-versions';
import { FLIES_BY_JUMPS, NO_COPY, notIn, SMALL_VERSION } from './talk';
import { ideaIn, invent, isUnderstood, newGame } from './wish';
import { isMadeByOthers, ofOurOwn, wantsAnyGame } from './words/other-games';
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
export function aboutNewGame(wish: string): string {
  if (isMadeByOthers(wish)) return NO_COPY;
  if (askedPlace(wish)) return SMALL_VERSION;
  if (smallVersion(wish) || nearVersion(wish)) return SMALL_VERSION;
  const { left, flies } = invent(wish);
  if (flies) return [FLIES_BY_JUMPS, left.length > 0 ? notIn(left) : ''].join(' ').trim();
  return left.length > 0 && !wantsAnyGame(wish) && !askedGame(wish) && !asksForKit(wish)
    ? notIn(left)
    : '';
}
