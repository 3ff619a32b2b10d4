import { bvl } from '../bridge';
import { change } from '../state';

/** Undo, Fix my game and what else looks after the open game, in `gameTools`. */
export function startGameTools(): void {
  void refreshUndo();
}

export async function refreshUndo(): Promise<void> {
  const undo = await bvl.undoInfo().catch(() => null);
  if (undo) change({ undo });
}
