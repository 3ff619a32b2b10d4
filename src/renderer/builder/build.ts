import { type BuildResult, isHalfBuilt } from '../../common/build';
import { startsNewProject } from '../../common/flow';
import { withoutPictures } from '../../common/pictures/reading';
import { bvl } from '../bridge';
import { add } from '../chat';
import { openStudioGuide } from '../engine';
import { runJob } from '../jobs';
import { takePicture } from '../pictures';
import { change, engine, isFast, isFresh, state } from '../state';
import { celebrate } from './celebrate';
import { refusedNewProject, startNewProject } from './new-project';
import { emptyPrompt, giveBack, giveBackMarked } from './prompt-box';
import { showFinish, showResult } from './results';

/** One Build of the open game; without a text or a picture it goes on with the last one. */
export async function doBuild(typed: string): Promise<void> {
  if (state.running) return;
  if (!isFresh() && startsNewProject(typed) && !refusedNewProject(typed)) {
    await startNewProject(typed);
    return;
  }
  const picture = takePicture();
  if (!typed && !picture && !state.canContinue) {
    add('Type what you want to build first.', 'err');
    return;
  }
  /** For another try. */
  const giveAllBack = () => {
    giveBack(typed);
    picture?.giveBack();
  };
  emptyPrompt();
  if (!picture) add(withoutPictures(typed) || 'Continuing...', typed ? 'me' : 'st');
  const text = picture ? await picture.read(typed, 'build') : typed;
  if (text === null) {
    giveAllBack();
    return;
  }

  const fast = isFast() && text !== '';
  if (fast) add('⚡ Fast mode: a quick small edit (up to 3 steps).', 'st');
  const build = async (): Promise<BuildResult> => {
    const result = await runJob(() => bvl.build(text, { fast }), { background: true });
    // Of the Build that is true, but the picture has cost something.
    const told = picture?.charged
      ? result.text.replace(' and nothing was charged', '')
      : result.text;
    return { ...result, text: told };
  };

  let result = await build();
  if (studioCanBeHelped(result)) {
    add(result.text, 'st');
    const ready = await openStudioGuide().catch(() => false);
    if (!ready || state.running) {
      giveAllBack();
      add('Your Build is waiting. When Roblox Studio is ready, press Build.', 'st');
      change({ canContinue: result.canContinue });
      return;
    }
    add('Roblox Studio is ready. Building now…', 'st');
    result = await build();
  }

  const halfBuilt = isHalfBuilt(result);
  if (result.ok || halfBuilt) {
    change({ freshGame: '' });
  } else {
    // A new project is as new as before: the next try must not ask for another one.
    giveBackMarked(typed);
    picture?.giveBack();
  }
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
