import { isQuestion } from '../changed-game';
import { NOTHING_CHANGED } from '../replies/talk';
import { heardIn } from '../wish/asks';
import { plain } from '../words/plain';
import { answerTo } from './asked';
import { GAMES, type Ways } from './ways';

/** Asks what there is to do, and not how one thing goes. */
const ASKS_FOR_ALL =
  /\bwhat (?:can|do|should|must) (?:i|we|you)\b(?!.*\b(?:add|change|make|else)\b)|\bwhat (?:now|comes next)\b|\bsupposed to\b|\bhow (?:do|can) (?:i|we|you) (?:play|win|start|begin)\b|\bwhere (?:do|should|must) (?:i|we) (?:have to )?(?:start|begin|go)\b|\bhow does (?:it|this) work\b|^nothing (?:is )?happen\w*|\b(?:dont|doesn['’]?t) (?:get|understand) (?:it|this)\b|\b(?:dont|doesn['’]?t) know (?:what|where|how) to\b|\bconfus\w+\b|\bwhat i (?:have|need|must|should)\b|\bi need help\b|\bhelp me\b|\bwhat(?: i)?s (?:the (?:goal|point)|(?:an? )?(?:tycoon|obby)|this)\b/;

/** The scripts of an open game, as `howToPlay` reads them, where only their names are known. */
export const madeOf = (files: string) => files.replace(/(?:^|, )(?=\w)/g, ' /');

/** Before what one can do oneself, where something was wished for. */
export const HOW_HERE = `${NOTHING_CHANGED} This is how it goes here:`;

/** "how do i get a rare pet" wants to know it, though elsewhere it may ask for one. */
export const asksHow = (wish: string) =>
  isQuestion(wish) || /^how (?:do|can) (?:i|we|you) /.test(plain(wish));

/** How one does in a ready game what the player speaks of; `made`: the script that puts it together. */
export function howToPlay(wish: string, made: string): string | null {
  const how = howHere(wish, made);
  const isPlain = !how || asksHow(wish) || how.startsWith('Well done');
  return !isPlain && wayFor(wish, made) ? `${HOW_HERE} ${how}` : how;
}

/** The same without a word of the wish. */
export function howHere(wish: string, made: string): string | null {
  const told = answerTo(wish, made) ?? wayFor(wish, made)?.[1];
  return told ?? (ASKS_FOR_ALL.test(wish.toLowerCase()) ? overview(made) : null);
}

const waysOf = (made: string) => GAMES.flatMap(([script, all]) => (script.test(made) ? all : []));

function wayFor(wish: string, made: string): Ways[number] | undefined {
  const isForOther = heardIn(wish).some(({ asks }) =>
    // "i got frozen" asks for an easier game, and for nothing of anybody.
    asks.some((ask) => ask.act === 'paint' || (ask.act === 'grade' && ask.what !== null)),
  );
  const way = waysOf(made).find(([about]) => about.test(wish.toLowerCase()));
  // "the other cars are too fast", where there are none
  return isForOther && !way?.[2] ? undefined : way;
}

/** "add other cars to race against" gets an answer, and no empty car. */
export function isOnlyTold(wish: string, made: string): boolean {
  if (answerTo(wish, made)) return true;
  return (
    !/,| and (?:make|add|give|put|turn|change|i want)\b/i.test(wish) &&
    wayFor(wish, made)?.[2] === true
  );
}

const MOST_TOLD = 3;

/** "what is the T for": what is told of that key. */
export function howKey(key: string, made: string): string | undefined {
  const named = new RegExp(`(?:[Pp]ress|[Hh]old) ${key}\\b|\\b${key} [a-z]+s\\b`);
  return waysOf(made).findLast(([, how]) => named.test(how))?.[1];
}

/** What there is to do in a ready game. */
export function overview(made: string, most = MOST_TOLD): string | null {
  const ways = waysOf(made);
  const told = [...new Set(ways.flatMap(([, how, isOnly]) => (isOnly ? [] : how)))].slice(0, most);
  return told.length > 0 ? told.join(' ') : null;
}
