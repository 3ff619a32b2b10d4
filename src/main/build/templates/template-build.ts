import type { Send } from '../../../common/bridge';
import { nothingSaved } from '../../../common/file-changes';
import type { TemplateResult } from '../../../common/templates';
import { brokenTurn, type RunResult, runBuild, stagesAheadNote } from '../../ai';
import type { Settings } from '../../app';
import {
  ensureKitOnDisk,
  is3DStarter,
  plainStarter,
  STARTER_NOTE,
  seedProject,
  type Template,
} from '../../content';
import { type EngineManager, gameTexts } from '../../engines';
import { AiJob, type AiJobServices } from '../ai-job';
import type { BuildState } from '../build-state';
import type { BuildUndo, OpenGame, TurnMemory, TurnResult } from '../game-context';
import { restorePlayer } from '../godot-project';
import { notReadyText, type StudioGate } from '../studio-gate';
import type { StudioTools } from '../studio-tools';
import { runTemplate } from './run-template';

export interface TemplateBuildServices extends AiJobServices {
  engines: Pick<EngineManager, 'prepareGodotBuild' | 'sandbox'>;
  game: OpenGame;
  state: BuildState;
  gate: StudioGate;
  undo: BuildUndo;
  settings: Settings;
  /** Fix my game looks for what comes after this template. */
  refreshCheckBaseline(studio: StudioTools): Promise<void>;
  send: Send;
}

/** Every further run would be paid for, and change nothing either. */
class NothingWorked extends Error {
  constructor(
    readonly code: string,
    readonly reason: string,
    text: string,
  ) {
    super(text);
  }
}

/** Why Studio cannot take a template now; null when it can. Nothing has been changed or paid for yet. */
export async function studioRefusal({
  game,
  gate,
}: TemplateBuildServices): Promise<TemplateResult | null> {
  const studio = await gate.check();
  if (studio.ok) return null;
  const { reason } = studio;
  return {
    ok: false,
    code: 'studio_not_ready',
    reason,
    text: `${startAgain(notReadyText(reason))} Nothing was built and nothing was charged.`,
    canContinue: game.conversation().hasRun,
  };
}

/** Builds a whole template in the open game, as one step of Undo. */
export async function buildTemplate(
  services: TemplateBuildServices,
  template: Template,
): Promise<TemplateResult> {
  const letGo = services.game.activeConn()?.holdWindow?.();
  return buildStages(services, template).finally(letGo);
}

async function buildStages(
  services: TemplateBuildServices,
  template: Template,
): Promise<TemplateResult> {
  const { game, state, undo, settings, send, log } = services;
  const { label } = template;
  const job = new AiJob(services);
  const ctx = await game.gameCtx();
  const undoStep = await undo.undoBegin(label);
  /** Of all runs together: the memory knows of one turn. */
  const toolTexts: string[] = [];
  let memory: TurnMemory | null = null;
  let stage = '';
  /** Titles of the stages that have not begun. */
  let ahead: string[] = [];
  const endWork = async (result: TurnResult | null) => {
    restorePlayer(services.engines.sandbox, log);
    await undoStep?.commit(job.studio);
    if (!result) return;
    await services.refreshCheckBaseline(job.studio);
    const turn = { kind: 'build', prompt: `Template: ${label}` } as const;
    await game.rememberTurn(ctx, memory, turn, { ...result, toolTexts });
    // Continue Build goes on in the conversation, which has heard of no later stage.
    if (ahead.length > 0) game.conversation().addNote(stagesAheadNote(ahead));
  };
  try {
    game.beginWork(ctx);
    memory = game.memoryFor(ctx);
    let memoryText = memory?.text;
    let last: RunResult | null = null;

    const buildOnce = async (prompt: string): Promise<RunResult> => {
      // The notes speak of whole games to start from, and a stage is one already.
      const options = { ...(await job.options(prompt)), knowledge: undefined };
      last = await runBuild({ ...options, runId: job.runId, memoryText });
      memoryText = undefined;
      toolTexts.push(...(last.toolTexts ?? []));
      await findFailure(services, template.engine, last, stage);
      return last;
    };

    const run = await runTemplate({
      template: template.engine === 'godot' ? await withStarter(services, template) : template,
      buildOnce,
      shouldStop: () => state.stopRequested,
      onProgress: (progress) => {
        if (progress.type === 'stage') {
          stage = `stage ${progress.index} (${progress.title})`;
          ahead = template.stages.slice(progress.index).map(({ title }) => title);
        }
        send('template-progress', progress);
      },
    });

    const { reply, memoryLine } = last ?? ({} as Partial<RunResult>);
    await endWork({ reply, memoryLine });
    return {
      ok: true,
      done: run.done === true,
      stopped: run.stopped,
      text: run.stopped
        ? 'Template stopped. Press Continue Build to keep going.'
        : `${label} is built!`,
      canContinue: game.conversation().hasRun,
      celebrate: !run.stopped && settings.takeCelebrate(),
      undo: undo.undoInfo(),
    };
  } catch (error) {
    const failure = job.failed(error);
    toolTexts.push(...(brokenTurn(error)?.toolTexts ?? []));
    // A stage before the one that failed counts, too.
    const halfBuilt = failure.halfBuilt || toolTexts.length > 0;
    await endWork(halfBuilt ? { reply: failure.text } : null);
    const answer = { ...failure, undo: undo.undoInfo() };
    if (!(error instanceof NothingWorked)) return { ...answer, halfBuilt };
    return { ...answer, halfBuilt: false, code: error.code, reason: error.reason };
  }
}

/** Writes the template's tested starter where nobody has begun a game yet, and tells the AI of it. */
async function withStarter(
  { engines, send }: TemplateBuildServices,
  template: Template,
): Promise<Template> {
  const { seeded, error } = await engines.prepareGodotBuild((sandbox) => {
    const { files } = gameTexts(sandbox.root);
    for (const path of plainStarter(files)?.files ?? []) sandbox.delete_file({ path });
    return seedProject(sandbox, template.id);
  });
  if (error) throw new Error(error);
  if (!seeded) return template;
  if (is3DStarter(template.id) && engines.sandbox) ensureKitOnDisk(engines.sandbox, '3d');
  send('template-progress', {
    type: 'note',
    text: `Wrote tested starter files: ${seeded.join(', ')}`,
  });
  const [first, ...others] = template.stages;
  if (!first) return template;
  const prompt = `${first.prompt}\n${STARTER_NOTE(seeded)}`;
  return { ...template, stages: [{ ...first, prompt }, ...others] };
}

/** When no change of a stage works, something is wrong with Studio or the disk. */
async function findFailure(
  { gate, log }: TemplateBuildServices,
  engine: Template['engine'],
  { stopped, stats }: RunResult,
  stage: string,
): Promise<void> {
  if (engine !== 'roblox') {
    if (stopped || !stats || !nothingSaved(stats)) return;
    const text = `None of the changes of ${stage} worked, so the template stopped there. Start the template again to try once more.`;
    throw new NothingWorked('build_failed', 'failed', text);
  }
  if (stopped || !stats?.toolCalls || stats.toolOk) return;
  const { ok, reason } = await gate.readiness();
  log(`Template ended: no Studio tool call worked (${ok ? 'failed' : reason}, ${stage})`);
  if (!ok) {
    const text = `${startAgain(notReadyText(reason))} It stopped at ${stage}.`;
    throw new NothingWorked('studio_not_ready', reason, text);
  }
  throw new NothingWorked(
    'build_failed',
    'failed',
    `None of the changes of ${stage} worked in Roblox Studio, so the template stopped there. Start the template again to try once more.`,
  );
}

/** These texts are written for a Build. */
function startAgain(text: string): string {
  return text.replace(/press Build again/i, 'start the template again');
}
