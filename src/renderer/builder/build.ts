import type { BuildResult } from '../../common/build';
import { startsNewProject } from '../../common/flow';
import { bvl } from '../bridge';
import { add } from '../chat';
import { openStudioGuide } from '../engine';
import { runJob } from '../jobs';
import { change, engine, state } from '../state';
import { celebrate } from './celebrate';
import { refusedNewProject, startNewProject } from './new-project';
import { emptyPrompt, giveBack } from './prompt-box';
import { showFinish, showResult } from './results';

/** One Build of the open game; an empty text goes on with the last one. */
export async function doBuild(text: string): Promise<void> {
  if (state.running) return;
  if (!state.freshGame && startsNewProject(text) && !refusedNewProject(text)) {
    await startNewProject(text);
    return;
  }
  if (!text && !state.canContinue) {
    add('Type what you want to build first.', 'err');
    return;
  }
  add(text || 'Continuing...', text ? 'me' : 'st');
  emptyPrompt();
  change({ freshGame: false });

  const fast = state.fastOn && text !== '';
  if (fast) add('⚡ Fast mode: a quick small edit (up to 3 steps).', 'st');
  const build = () => runJob(() => bvl.build(text, { fast }), { background: true });

  let result: BuildResult = await build();
  if (studioCanBeHelped(result)) {
    add(result.text, 'st');
    const ready = await openStudioGuide().catch(() => false);
    if (!ready || state.running) {
      giveBack(text);
      add('Your Build is waiting. When Roblox Studio is ready, press Build.', 'st');
      change({ canContinue: result.canContinue });
      return;
    }
    add('Roblox Studio is ready. Building now…', 'st');
    result = await build();
  }

  // What broke off half-way goes on with Continue Build, not with the same text once more.
  const halfBuilt = !result.done && (result.ok || result.code === 'studio_disconnected');
  if (!result.ok && !halfBuilt) giveBack(text);
  showResult(result);
  showFinish(result);
  change({ canContinue: result.canContinue, halfBuilt, undo: result.undo });
  if (result.ok && result.celebrate) celebrate();
}

/** A place that New project waits for is nothing that the guide could bring about. */
function studioCanBeHelped({ code, reason }: BuildResult): boolean {
  return (
    code === 'studio_not_ready' &&
    reason !== 'new-project' &&
    engine() === 'roblox' &&
    !state.running
  );
}
