import type { Engine } from './follows';
import { SURPRISES } from './ideas';
import type { Settings } from './settings';
import { smallVersion } from './small-versions';
import { UNKNOWN } from './talk';
import { isUnderstood, newGame } from './wish';
import { wantsAnyGame } from './words/other-games';
import { NothingChanged } from './work';

/** The game that a wish asks for. Whoever wants just any game gets a surprise. */
export function firstGame(wish: string, engine: Engine): Settings {
  const own = smallVersion(wish);
  if (own) return newGame(own, engine);
  if (!isUnderstood(wish)) throw new NothingChanged(UNKNOWN);
  const any = SURPRISES[Math.floor(Math.random() * SURPRISES.length)]!;
  return newGame(wantsAnyGame(wish) ? any : wish, engine);
}
