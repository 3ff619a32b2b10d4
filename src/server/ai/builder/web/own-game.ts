import { parseRecord } from '../../../../common/record';
import { isQuestion, needsGame, tellsOfGame } from '../changed-game';
import type { Edit } from '../code/edits';
import type { Turn } from '../conversation';
import { firstGame } from '../first-game';
import { digestOf, isAsWritten } from '../scripts';
import { completeSettings, type Group, isEarlier, type Settings } from '../settings';
import { template } from '../templates';
import { asksForNewGame, changeGame, invent, isUnderstood, kindOf } from '../wish';
import { wantsAnyGame } from '../words/any-game';
import { COLORS } from '../words/colors';
import { drawnAs, type Look } from '../words/creatures';
import { emojiOf } from '../words/emoji';
import type { Item } from '../words/items';
import { asksForLesson } from '../words/lessons';
import { filled, isEmpty } from './add-ons';

export const SETTINGS = /^(?=.*"KIND":)([^{\n]*const game = )(\{.*\});/m;

const COLOR = new RegExp(`\\b(?:${Object.keys(COLORS).join('|')}) `, 'i');

/** "a golden cat gives 5 coins", "aliens should shoot back" and "another maze" are about the game that is there. */
const OF_THIS =
  /\bshould\b|\b(?:i|we|to|can) race\b|\b(?:gives?|costs?|worth) \d|\b(?:another|next|bigger|smaller|harder|easier|longer) (?:maze|race)\b/i;

const IS_READ =
  /^(?!.*\bgame\b).*\b(?:page|website|card|poster|list|sign|invitation|menu|letter|story)\b/i;

export interface OwnGame {
  /** To put at the end of the page, when the page has no such game yet. */
  html?: string;
  edit?: Edit;
  said: string[];
}

/**
 * "a game where a cat jumps over lava": a game of its own over the page, with a way back to what is
 * there. Later wishes change it by its settings, which stand in one line.
 * A name that the wish gives the game is not in `rest`: "call it Star Race" asks for no race.
 */
export function ownGame(
  page: string,
  turn: Pick<Turn, 'wish' | 'earlier'>,
  rest: string,
): OwnGame | null {
  const { wish, earlier } = turn;
  const there = SETTINGS.exec(page);
  const found = parseRecord(there?.[2] ?? '');
  if (there && found.KIND) {
    const game = completeSettings(found);
    const changed = changeGame(game, wish, 'page', earlier);
    // "i want a green car": a little picture has colours of its own.
    const inAnyColor = wish.replace(COLOR, '');
    const isOther = changed.said.length === 0 && inAnyColor !== wish;
    const { settings, said } = isOther ? changeGame(game, inAnyColor, 'page', earlier) : changed;
    if (said.length === 0) return null;
    if (isOther) said.push('Its colours are its own.');
    const at = there.index + there[1]!.length;
    const edit = { at, end: at + there[2]!.length, text: withPictures(settings) };
    return { edit: isEarlier(found) || isOld(page) ? writtenAnew(page, settings) : edit, said };
  }
  // Over a page one can only play.
  if (isQuestion(rest)) return null;
  const isNone = isEmpty(page);
  // "the pony is over the words"
  if (isNone && /\b(?:words?|text|writing|letters)\b/i.test(rest) && !/\bgame\b/i.test(rest))
    return null;
  // "a page that shows my age" is there to be read.
  if (isNone && IS_READ.test(rest)) return null;
  const isOfThis = !isNone && OF_THIS.test(rest);
  const isGame = /\b(?:game|maze|race)\b/i.test(rest) && !isOfThis && kindOf(rest);
  // "the dinosaur runs away from lava", where no dinosaur is
  const idea = isNone ? rest.replace(/^the\b/i, 'a') : rest;
  // "snake needs eyes" is about the game that is there, "snake game" is not.
  const isWhole = isNone || /\bgame\b/i.test(rest);
  const isTold =
    (asksForNewGame(rest) || (isWhole && tellsOfGame(idea)) || (isNone && tellsWhoPlays(rest))) &&
    (isNone || !wantsAnyGame(rest)) &&
    !isOfThis &&
    isUnderstood(rest);
  if (!(isGame || isTold) || asksForLesson(rest)) return null;
  const { settings, lacks } = firstGame(wish, 'page');
  return {
    html: arcade(settings),
    said: [
      `${lacks} “${settings.TITLE}” is ready! The button at the top left leads to your other game.`.trim(),
    ],
  };
}

/** "a cat that collects fish", "i want to be a pirate": what would only come to another game is one where none is. */
export function tellsWhoPlays(wish: string): boolean {
  const { heard } = invent(wish);
  const isPlayed = heard.includes('KIND') || /^(?:i want to be|something with)\b/i.test(wish);
  return isPlayed && heard.includes('HERO') && !needsGame(wish);
}

/** The game that this builder has put over a page. It is silent, as music is added to the page itself, and has no clock. */
export function gameOver(page: string): Settings | null {
  const found = parseRecord(SETTINGS.exec(page)?.[2] ?? '');
  return found.KIND ? { ...completeSettings(found), MUSIC: false, SECONDS: 0 } : null;
}

function arcade(settings: Settings): string {
  return filled('arcade.html', { TITLE: settings.TITLE, SETTINGS: withPictures(settings) });
}

const BLOCK = /<!-- Added: [^>]* a game of its own over the page -->[\s\S]*?<\/script>\n?/;

/** Whether the script over the page is an earlier builder's, and nobody has changed it since. */
function isOld(page: string): boolean {
  const script = (BLOCK.exec(page)?.[0] ?? '')
    .replace(/(?<=^<!-- Added: ).*(?=, a game of its own)/, '__TITLE__')
    .replace(SETTINGS, '$1__SETTINGS__;');
  return script !== template('web', 'arcade.html') && isAsWritten(script, page);
}

function writtenAnew(page: string, settings: Settings): Edit {
  const { index, 0: old } = BLOCK.exec(page)!;
  return { at: index, end: index + old.length, text: arcade(settings) };
}

/** A puppy has the picture of a dog. */
const pictureOf = (name: string) => emojiOf(name) ?? emojiOf(drawnAs(name.split(' ').at(-1)!));

/** One picture for each that is there, and how big each is. */
function withPictures(settings: Settings): string {
  // Where two groups have the same picture, a big boss makes no big monsters.
  const sizes: Record<string, number> = {};
  const all = (groups: Group<Look | Item>[], other: string, taken: string[] = []) =>
    groups.flatMap(({ name, count, size = 1 }): string[] => {
      const known = pictureOf(name) ?? other;
      const picture = taken.includes(known) ? other : known;
      sizes[picture] ??= size;
      return Array(count).fill(picture);
    });
  const items = all(settings.ITEMS, '⭐');
  const { name, ride } = settings.HERO;
  const isLast = ({ last }: Look) => last && /^(?:collect|maze|shoot)$/.test(settings.KIND);
  const PICTURES = {
    hero: pictureOf(ride?.name ?? name) ?? emojiOf(ride?.shape ?? '') ?? '😀',
    items,
    // Ghosts to catch are no ghosts to flee.
    enemies: all(
      settings.ENEMIES.filter((each) => !isLast(each)),
      '👾',
      items,
    ),
    bosses: all(settings.ENEMIES.filter(isLast), '👾'),
    friends: all(settings.FRIENDS, '🐾'),
    sizes,
  };
  const SCRIPT = digestOf(template('web', 'arcade.html'));
  return JSON.stringify({ ...settings, PICTURES, SCRIPT }).replaceAll('<', '\\u003c');
}
