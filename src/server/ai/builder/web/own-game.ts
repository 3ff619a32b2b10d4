import type { Edit } from '../code/edits';
import { firstGame } from '../first-game';
import type { Settings } from '../settings';
import { changeGame, kindOf } from '../wish';
import { emojiOf } from '../words/emoji';
import { filled } from './add-ons';

const SETTINGS = /(const game = )(\{.*"KIND":.*\});/;

export interface OwnGame {
  /** To put at the end of the page, when the page has no such game yet. */
  html?: string;
  edit?: Edit;
  said: string[];
}

/**
 * "a game where a cat jumps over lava": a game of its own over the page, with a way back to what is
 * there. Later wishes change it by its settings, which stand in one line.
 */
export function ownGame(page: string, wish: string): OwnGame | null {
  const there = SETTINGS.exec(page);
  if (there) {
    const { settings, said } = changeGame(JSON.parse(there[2]!) as Settings, wish, 'page');
    const at = there.index + there[1]!.length;
    const edit = { at, end: at + there[2]!.length, text: withPictures(settings) };
    return said.length > 0 ? { edit, said } : null;
  }
  if (!/\b(?:game|maze|race)\b/i.test(wish) || !kindOf(wish)) return null;
  const settings = firstGame(wish, 'page');
  return {
    html: filled('arcade.html', { TITLE: settings.TITLE, SETTINGS: withPictures(settings) }),
    said: [`“${settings.TITLE}” is ready! The button at the top left leads to your other game.`],
  };
}

/** One picture for each that is there. */
function withPictures(settings: Settings): string {
  const all = (groups: { name: string; count: number }[], other: string) =>
    groups.flatMap(({ name, count }) => Array(count).fill(emojiOf(name) ?? other));
  const PICTURES = {
    hero: emojiOf(settings.HERO.name) ?? '😀',
    items: all(settings.ITEMS, '⭐'),
    enemies: all(settings.ENEMIES, '👾'),
  };
  return JSON.stringify({ ...settings, PICTURES }).replaceAll('<', '\\u003c');
}
