import { builtName } from './built';
import { COLORS } from './colors';
import { creature } from './creatures';
import { gradeOf } from './grades';
import { item } from './items';
import { pieceName } from './ready-pieces';
import { DANGERS, WORLD_WORDS } from './worlds';

/** Whether the builder has something of its own for a word. */
export function isNamed(word: string): boolean {
  return (
    [creature, item, builtName, pieceName, gradeOf].some((find) => find(word)) ||
    [COLORS, WORLD_WORDS, DANGERS].some((list) => list[word])
  );
}
