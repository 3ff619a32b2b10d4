import type { FirstGame } from '../first-game';
import { DEFAULTS, gameIn } from '../settings';
import { changeGame } from '../wish';
import { onlyShown } from '../wish/first/new-game';
import { teach } from '../wish/teach';

/** How My games asks for a game in Roblox. Behind it the player may have typed what else is wanted. */
const ASKED = /^Make a Roblox version of my [\s\S]*? Keep the same name, goal and feel\./;

/** The same game in Roblox, as far as it can be the same there; null for any other wish. */
export function robloxVersion(wish: string): FirstGame | null {
  const game = ASKED.test(wish) ? gameIn(wish) : null;
  if (!game) return null;
  // What one learns is too long to be told.
  const plain = { ...game, LEARN: DEFAULTS[game.KIND].LEARN };
  const { about } = game.LEARN;
  const whole = about ? teach(plain, about, 'roblox') : plain;
  const besides = wish.replace(ASKED, '').trim();
  const { settings, said } = changeGame(onlyShown(whole, 'roblox'), besides, 'roblox');
  return { settings, lacks: said.join(' ') };
}
