import type { BuildStats } from './ai-run';

const CHANGES = new Set(['write_file', 'edit_file', 'delete_file']);

/** Whether the AI changes a game's files with this tool. */
export function changesFiles(tool: string): boolean {
  return CHANGES.has(tool);
}

/**
 * The AI tried to change the game's files, and none of it worked: whatever it says, nothing was built.
 * What it only added, a recipe or a model, changes no game by itself.
 */
export function nothingSaved({
  changes,
  changesOk,
}: Pick<BuildStats, 'changes' | 'changesOk'>): boolean {
  return changes > 0 && changesOk === 0;
}
