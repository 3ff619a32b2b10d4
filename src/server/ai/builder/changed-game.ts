import { isDeepStrictEqual } from 'node:util';
import type { Turn } from './conversation';
import { firstGame } from './first-game';
import type { Engine } from './follows';
import { askedGame } from './godot/whole-game';
import { cannotChange, remarkOn } from './refusal';
import type { Settings } from './settings';
import { smallVersion } from './small-versions';
import { ALREADY, leftOut, OLD_GAME_BACK, OWN_GAME } from './talk';
import { asksForNewGame, changeGame } from './wish';
import { ofOurOwn, wantsAnyGame } from './words/other-games';
import { NothingChanged } from './work';

/** Longer than any change that a child types. */
const LONGEST_CHANGE = 200;

export interface ChangedGame {
  settings: Settings;
  said: string[];
}

/**
 * The open game after a wish. Whatever is not understood, or changes nothing, is refused: it costs
 * nothing, and the child reads what was heard.
 */
export function changedGame(
  before: Settings,
  { wish, earlier }: Pick<Turn, 'wish' | 'earlier'>,
  engine: Engine,
): ChangedGame {
  const remark = remarkOn(wish);
  if (remark) throw new NothingChanged(remark);
  if (isIdeaOfItsOwn(wish)) throw new NothingChanged(OWN_GAME);
  if (asksForNewGame(wish)) {
    const settings = firstGame(wish, engine);
    return { settings, said: [`This is a new game: ${settings.TITLE}.`, OLD_GAME_BACK] };
  }
  const { settings, said, missed } = changeGame(before, wish, engine, earlier);
  if (said.length === 0) throw new NothingChanged(cannotChange(wish, missed, before));
  if (isDeepStrictEqual(settings, before)) throw new NothingChanged(`${ALREADY} ${said.join(' ')}`);
  return { settings, said: [...said, ...leftOut(missed.map(({ text }) => text))] };
}

const ABOUT_THIS_GAME = /^(?:please )?(?:add|give|put|remove|no|more|less)\b/i;

/** The page's own ideas and challenges, games that come ready, and "I want a different game". */
function isIdeaOfItsOwn(wish: string): boolean {
  if (ABOUT_THIS_GAME.test(wish)) return false;
  // "a bike" is to come into this game.
  const isWhole = wish.length > 25 || /\bgame\b/i.test(wish);
  if ((isWhole && smallVersion(wish)) || askedGame(wish) || ofOurOwn(wish)) return true;
  return asksForNewGame(wish) && (wantsAnyGame(wish) || wish.length > LONGEST_CHANGE);
}
