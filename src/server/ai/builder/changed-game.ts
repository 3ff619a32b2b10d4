import { isDeepStrictEqual } from 'node:util';
import type { Turn } from './conversation';
import { firstGame } from './first-game';
import type { Engine } from './follows';
import { askedGame } from './godot/whole-game';
import { cannotChange, remarkOn } from './refusal';
import type { Settings } from './settings';
import { smallVersion } from './small-versions';
import { ALREADY, leftOut, OLD_GAME_BACK, OWN_GAME } from './talk';
import { asksForNewGame, changeGame, gameNameIn } from './wish';
import type { Heard } from './wish/asks';
import { nounIn } from './words/noun';
import { ofOurOwn, wantsAnyGame, withoutGamesOfOthers } from './words/other-games';
import { plain } from './words/plain';
import { WORLD_WORDS } from './words/worlds';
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
  // A name may sound like a whole game: "call it Zombie Tag".
  const asked = gameNameIn(wish)?.rest ?? wish;
  if (isIdeaOfItsOwn(asked)) throw new NothingChanged(OWN_GAME);
  if (asksForNewGame(asked)) {
    const settings = firstGame(wish, engine);
    return { settings, said: [`This is a new game: ${settings.TITLE}.`, OLD_GAME_BACK] };
  }
  if (isQuestion(asked)) throw new NothingChanged(cannotChange(wish, [], before, engine));
  const { settings, said, missed } = changeGame(before, wish, engine, earlier);
  if (said.length === 0) throw new NothingChanged(cannotChange(wish, missed, before, engine));
  if (isDeepStrictEqual(settings, before)) throw new NothingChanged(`${ALREADY} ${said.join(' ')}`);
  return { settings, said: [...said, ...leftOut(piecesLeft(wish, missed))] };
}

/** Nothing of it is a wish: "it is really good", "my brother says", "he thinks he is good". */
const TALK =
  /^(?:(?:the )?\w+ (?:is|are)|i need help|(?:they|it) (?:is|are) \w+|i won(?: .*)?|(?:it|this|that|the game) is (?:really |very |so )*(?:good|cool|nice|great|fun|awesome)|(?:the|my) \w+ (?:is|are) (?:so |very )?(?:funny|cute|cool|nice)|i changed my mind|(?:it|this|the game) is (?:so |too )?boring|i have an? .*|why .*|it is an? .*|(?:he|she|it|they|(?:the|my) \w+) (?:looks?|seems?) .*|i (?:get|feel) \w+|i cant see .*|(?:change|do) (?:it|that)|i (?:like|love|liked|loved|dont like|hate) .*|(?:my (?:\w+ )?\w+|he|she|they) (?:says?|thinks?|is|likes?|loves?|wants?)\b.*)$/;

/** What of a wish is left to do, in the child's own words. */
function piecesLeft(wish: string, missed: Heard[]): string[] {
  const own = plain(wish);
  return missed
    .map(({ text }) => longestIn(own, text.split(' ')))
    .filter((text) => text && !TALK.test(text));
}

/** The longest run of these words that stands in the text; some were put into plainer ones. */
function longestIn(text: string, words: string[]): string {
  for (let length = words.length; length > 1; length--) {
    for (let start = 0; start + length <= words.length; start++) {
      const run = words.slice(start, start + length).join(' ');
      if (text.includes(run)) return run;
    }
  }
  return words.join(' ');
}

/** Nothing is to change for these; "how about a dog?" and "why is it so dark?" are wishes. */
function isQuestion(wish: string): boolean {
  const text = plain(wish);
  return (
    /^(?:how|where|what|who|which|is|are|did|does|do(?! it\b)|why|when (?:does|do|is|will))\b(?! (?:about|if|it possible|there a way|(?:can|do) i (?:make|add|change|put|get)\b))/.test(
      text,
    ) &&
    !/^why (?:cant|.*\b(?:so|too|to|i hate|i dont|\w+er th[ae]n (?:me|us|i)))\b/.test(text) &&
    // "why is it blue, i want it pink"
    !/\b(?:i want(?:ed)?|make it|change it|can you|should)\b/.test(text)
  );
}

const ABOUT_THIS_GAME =
  /^(?:please )?(?:(?:can|could) (?:we|you|i) )?(?:add|give|put|remove|change|build an? (?!\w* ?game)|no|more|less|(?:make|turn) (?:the|my|him|her|me|it (?!an?\b|into\b)\w+))\b/i;
/** How nobody begins to tell of a whole game. */
const WISH_FOR_IT = /^(?:nerf|i want to|let|can|could|when|if|the|my)\b/i;

/** The page's own ideas and challenges, games that come ready, and "I want a different game". */
function isIdeaOfItsOwn(wish: string): boolean {
  // "make it like …" may name another game, and "make it look like winter" does not.
  const like = /\bit (?:look )?like (?:an? |the )?(\w+)/i.exec(wish)?.[1];
  const isLikeOther = like && !WORLD_WORDS.has(like.toLowerCase());
  if (ABOUT_THIS_GAME.test(wish) && !isLikeOther) return false;
  // "a bike" is to come into this game.
  const isWhole = (wish.length > 25 || /\bgame\b/i.test(wish)) && !WISH_FOR_IT.test(wish);
  // "a mario hat" is a hat.
  const isClothes = nounIn(withoutGamesOfOthers(plain(wish)))?.cloth;
  const isKnown = ofOurOwn(wish) && !isClothes;
  if ((isWhole && smallVersion(wish)) || askedGame(wish) || isKnown) return true;
  return asksForNewGame(wish) && (wantsAnyGame(wish) || wish.length > LONGEST_CHANGE);
}
