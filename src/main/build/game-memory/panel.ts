import { clip } from '../../../common/cut';
import type { MemoryFields, MemoryView } from '../../../common/games/game-memory';
import {
  cleanList,
  EARLIER_MAX,
  type GameMemory,
  isEmpty,
  LIST_MAX,
  lineList,
  recipeList,
  TEXT_MAX,
} from './memory';
import { memoryText } from './memory-text';
import { histLine } from './turns';

/** The memory as the player sees and edits it. */
export function viewOf(memory: GameMemory): MemoryView {
  const { name, engine, summary, earlier, updated } = memory;
  const lines = (list: string[]) => list.join('\n');
  return {
    name,
    engine,
    summary,
    style: lines(memory.style),
    decisions: lines(memory.decisions),
    objects: lines(memory.objects),
    scripts: lines(memory.scripts),
    recipes: memory.recipes.join(', '),
    history: lines([...(earlier ? [`Earlier: ${earlier}`] : []), ...memory.history.map(histLine)]),
    chars: memoryText(memory).length,
    updated,
    empty: isEmpty(memory),
  };
}

/** The memory after the player's edit, which holds the changed fields only. */
export function applyEdit(
  memory: GameMemory,
  edit: Partial<MemoryFields>,
  now = Date.now(),
): GameMemory {
  const changed = <T>(text: string | undefined, clean: (text: string) => T, old: T): T =>
    text === undefined ? old : clean(text);
  const names = (text: string) => cleanList(text, LIST_MAX);
  return {
    ...memory,
    summary: changed(edit.summary, (text) => clip(text, TEXT_MAX), memory.summary),
    style: changed(edit.style, lineList, memory.style),
    decisions: changed(edit.decisions, lineList, memory.decisions),
    objects: changed(edit.objects, names, memory.objects),
    scripts: changed(edit.scripts, names, memory.scripts),
    recipes: changed(edit.recipes, (text) => recipeList(text.split(/[,\r\n]/)), memory.recipes),
    ...editedHistory(memory, edit.history),
    editRev: memory.editRev + 1,
    updated: now,
  };
}

/** Turns cannot be told apart any more in a text that was edited, so it counts as one earlier talk. */
function editedHistory(
  memory: GameMemory,
  text: string | undefined,
): Partial<Pick<GameMemory, 'history' | 'earlier'>> {
  if (text === undefined || text.trim() === viewOf(memory).history.trim()) return {};
  const lines = text
    .split(/\r?\n/)
    .map((line) => line.replace(/^\s*earlier:/i, '').trim())
    .filter((line) => line !== '');
  return { history: [], earlier: clip(lines.join('; '), EARLIER_MAX) };
}
