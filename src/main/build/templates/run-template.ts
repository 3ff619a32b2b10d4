import type { TemplateProgress } from '../../../common/templates';
import type { RunResult } from '../../ai';
import type { Template } from '../../content';

const MAX_AUTO_CONTINUES = 4;

interface RunTemplateOptions {
  template: Template;
  /** One run of the AI; an empty text goes on with the run before. */
  buildOnce(prompt: string): Promise<Pick<RunResult, 'done' | 'stopped'>>;
  onProgress?(progress: TemplateProgress): void;
  /** The player has pressed Stop. */
  shouldStop?(): boolean;
  /** How often a stage that ended half-way goes on by itself. */
  maxAutoContinues?: number;
}

interface TemplateRun {
  /** Every stage has run. */
  completed: boolean;
  stopped: boolean;
  /** From 1: where it ended. */
  stage: number;
  /** The last stage was finished, too. Only of a completed run. */
  done?: boolean;
}

/** Builds a template's stages one after another. A stage that cannot finish does not hold up the next. */
export async function runTemplate({
  template,
  buildOnce,
  onProgress = () => {},
  shouldStop = () => false,
  maxAutoContinues = MAX_AUTO_CONTINUES,
}: RunTemplateOptions): Promise<TemplateRun> {
  const { stages, label, localStarter, doneText } = template;
  if (localStarter) throw new Error('Local starters must be opened without the AI build loop.');
  const total = stages.length;
  let done = false;

  for (const [at, { title, prompt }] of stages.entries()) {
    const index = at + 1;
    const stopped = { completed: false, stopped: true, stage: index };
    if (shouldStop()) return stopped;
    const text = `Stage ${index} of ${total}: ${title}`;
    onProgress({ type: 'stage', index, total, title, prompt, text });
    let run = await buildOnce(prompt);
    for (let go = 1; go <= maxAutoContinues && !run.done && !run.stopped && !shouldStop(); go++) {
      const continued = `${text} (continuing ${go}/${maxAutoContinues})`;
      onProgress({ type: 'continue', index, total, text: continued });
      run = await buildOnce('');
    }
    if (run.stopped || shouldStop()) return stopped;
    done = run.done;
    if (!done) {
      const text = `Stage ${index} used all its auto-continues; moving on.`;
      onProgress({ type: 'note', index, total, text });
    }
  }

  const text = doneText ?? `${label} finished! Press Play in Studio to try it.`;
  onProgress({ type: 'done', total, text });
  return { completed: true, stopped: false, stage: total, done };
}
