import { bvl } from '../bridge';
import { add } from '../chat';
import { change, state } from '../state';

const ASK_EVERY_MS = 1000;

/**
 * The window may have loaded this page anew while something runs, whose reply went to the page before.
 * Until it ends, Stop and the rest are as they were.
 */
export async function followFormerPage(): Promise<void> {
  const undo = await bvl.undoInfo();
  if (!undo.work || state.running) return;
  change({ canContinue: undo.work.canContinue });
  // A build list tells its state by itself.
  if (!undo.work.running || (await bvl.batchState().catch(() => null))?.finished === false) return;
  change({ running: true, buildBusy: undo.work.buildBusy });
  add('What you asked for before is still running.', 'st');
  for (;;) {
    await new Promise((later) => setTimeout(later, ASK_EVERY_MS));
    const { work, ...now } = await bvl.undoInfo();
    if (work?.running) continue;
    change({ running: false, buildBusy: false, undo: now, canContinue: work?.canContinue ?? true });
    add('It has ended.', 'st');
    return;
  }
}
