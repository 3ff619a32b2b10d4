import { builtName } from './built';
import { COLORS } from './colors';
import { creature } from './creatures';
import { gradeOf } from './grades';
import { item } from './items';
import { pieceName } from './ready-pieces';
import { DANGERS, WORLD_WORDS } from './worlds';

/** Whether the builder has something of its own for a word. */
export function isNamed(word: string): boolean {
  const found =
    creature(word) ||
    item(word) ||
    builtName(word) ||
    pieceName(word) ||
    COLORS[word] ||
    gradeOf(word);
  return Boolean(found) || WORLD_WORDS.has(word) || Object.hasOwn(DANGERS, word);
}
