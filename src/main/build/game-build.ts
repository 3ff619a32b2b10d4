import type { Send } from '../../common/bridge';
import type { BuildCheck, BuildOptions, BuildResult, ShotPair } from '../../common/build';
import { isQuickFix, QUICK_FIX_STEPS } from '../../common/build-list';
import { withoutPictures } from '../../common/pictures/reading';
import type { Engine } from '../../common/settings';
import { brokenTurn, coldCompact, engineOf, type RunResult, runBuild, runFastBuild } from '../ai';
import type { BuildKind, Settings } from '../app';
import { KIT_NOTE_2D, SEED_NOTE } from '../content';
import { askedOfKit } from '../kit';
import type { AiJob } from './ai-job';
import { autoCheck, snapshot, type VerifyOptions } from './auto-check';
import { BuildPictures, type BuildShots } from './build-shots';
import type { BuildState } from './build-state';
import {
  type BuildUndo,
  type GameContext,
  godotHasGame,
  type OpenGame,
  type TurnMemory,
  type TurnResult,
} from './game-context';
import { holdsBuild, memoryText } from './game-memory';
import {
  type GodotProject,
  type GodotProjectServices,
  NO_PROJECT,
  prepareProject,
  restorePlayer,
} from './godot-project';
import { billOf, type Failure, nothingWorked, notInFiles, notInStudio } from './nothing-worked';
import { notReadyText, type StudioGate } from './studio-gate';
import type { StudioTools } from './studio-tools';

export interface BuildStepOptions extends BuildOptions {
  /** False: no pictures before and after. */
  shots?: boolean;
}

export interface GameBuildServices extends GodotProjectServices {
  game: OpenGame;
  state: Pick<BuildState, 'stopRequested'>;
  gate: StudioGate;
  undo: BuildUndo;
  settings: Settings;
  shots: BuildShots;
  godotInstalled(): boolean;
  /** Fix my game looks for what comes after this Build. */
  refreshCheckBaseline(studio: StudioTools): Promise<void>;
  send: Send;
  log(line: string): void;
}

/** What the steps after the AI found out. */
interface Outcome {
  done: boolean;
  check: BuildCheck | null;
  shots: ShotPair | null;
}

/** One Build of the engine's open game. `build` tells what happens, in its order. */
export class GameBuild {
  /** What the player typed: the Build's name, in the undo steps and in the memory. */
  private readonly typed: string;
  private readonly engine: Engine;
  private readonly pictures: BuildPictures;
  private ctx: GameContext | null = null;
  private project: GodotProject = NO_PROJECT;
  private kind: BuildKind = 'normal';
  private isOldGame = false;

  constructor(
    private readonly services: GameBuildServices,
    private readonly job: AiJob,
    /** With what was read from an attached picture; empty for Continue Build. */
    private readonly text: string,
    private readonly options: BuildStepOptions,
  ) {
    this.typed = withoutPictures(text);
    this.engine = services.game.curEngine();
    this.pictures = new BuildPictures(services.shots, this.engine, services.send);
  }

  async run(): Promise<BuildResult> {
    const { game, gate } = this.services;
    if (this.engine === 'roblox') {
      const studio = await gate.check();
      if (!studio.ok) return this.notStarted(studio.reason);
    }
    const letGo = game.activeConn()?.holdWindow?.();
    return this.build().finally(letGo);
  }

  private async build(): Promise<BuildResult> {
    const { game, undo } = this.services;
    this.ctx = await game.gameCtx();
    // Before anything in the game can change, the files of a starter included.
    const undoStep = await undo.undoBegin(this.typed || 'Continue Build');
    let memory: TurnMemory | null = null;
    try {
      if (this.engine === 'godot') this.project = await prepareProject(this.services, this.text);
      game.beginWork(this.ctx);
      this.kind = this.chooseKind();
      await this.takeBeforePicture();
      const before = await this.lookBefore();
      this.packConversation();
      this.countExistingGame();
      memory = game.memoryFor(this.ctx);

      const result = await this.askAi(memory);
      if (result.kitUnavailable) {
        await undoStep?.commit(this.job.studio, this.project.seeded !== null);
        return this.refused(result);
      }

      const onlyTalked = this.onlyTalked(result);
      const failure = onlyTalked ? null : await this.findFailure(result);
      const done = result.done && !onlyTalked && !failure;
      this.restorePlayer();
      const check = done ? await this.check(before) : null;
      const shots = done ? await this.takeAfterPicture() : null;
      await undoStep?.commit(this.job.studio);
      await this.services.refreshCheckBaseline(this.job.studio);
      await this.rememberTurn(memory, failure ? { reply: failure.text } : result);

      if (failure) {
        const answer = await nothingWorked(this.job, result, failure);
        return { ...answer, canContinue: this.canContinue(), undo: undo.undoInfo() };
      }
      return await this.answer(result, { done, check, shots });
    } catch (error) {
      const turn = brokenTurn(error);
      // Whoever has picked the wrong folder finds no game of ours in it.
      await undoStep?.commit(this.job.studio, !turn && this.project.seeded !== null);
      if (turn) {
        await this.services.refreshCheckBaseline(this.job.studio);
        await this.rememberTurn(memory, turn);
      }
      return { ...this.job.failed(error), undo: undo.undoInfo() };
    }
  }

  // ---- Before the AI ----

  /** A new project, Continue Build and work with the model kit always take a full Build. */
  private chooseKind(): BuildKind {
    const { text, options, services } = this;
    const { seeded, sandbox } = this.project;
    // What was read from a picture may name Blender, too.
    if (!text || seeded || askedOfKit(this.typed, sandbox).required) return 'normal';
    if (options.fast) return 'fast';
    const changesGame = options.quick !== false && this.hasGame();
    if (!changesGame || !isQuickFix(text, true)) return 'normal';
    const steps = `up to ${QUICK_FIX_STEPS} steps`;
    services.send('status', `🔧 Quick fix: a small targeted edit (${steps}).`);
    return 'quick';
  }

  private async takeBeforePicture(): Promise<void> {
    if (this.picturesOn() && !this.project.seeded) await this.pictures.before(this.place());
  }

  /** Studio's Output and the place's scripts as they are now: none of that is this Build's mistake. */
  private async lookBefore(): Promise<Pick<VerifyOptions, 'baseline' | 'scripts'>> {
    return this.checkOn() ? snapshot(this.services.game.activeConn(), this.engine) : {};
  }

  private packConversation(): void {
    const { game } = this.services;
    if (this.kind !== 'fast') coldCompact(game.conversation(), { digest: this.digest });
  }

  /** A game from before this conversation is there already: typed text changes it. */
  private countExistingGame(): void {
    const { ctx, services } = this;
    this.isOldGame =
      ctx?.engine === 'roblox'
        ? holdsBuild(services.game.loadMem(ctx))
        : !this.project.seeded && godotHasGame(ctx?.root ?? null);
    if (this.isOldGame) services.game.conversation().hasRun = true;
  }

  /** In a new Roblox place, nothing can have been built before the AI has ever replied. */
  private hasGame(): boolean {
    const { hasRun, lastAt } = this.services.game.conversation();
    return this.isOldGame || (hasRun && (this.engine !== 'roblox' || lastAt > 0));
  }

  // ---- The AI ----

  private async askAi(memory: TurnMemory | null): Promise<RunResult> {
    const { services, job, ctx, text, kind } = this;
    const { game } = services;
    const options = { ...(await job.options(this.prompt(), this.typed)), runId: job.runId };
    if (kind === 'fast') {
      // Its short conversation of its own never holds the memory.
      return runFastBuild({ ...options, memoryText: ctx ? memoryText(game.memoryNow(ctx)) : '' });
    }
    return runBuild({
      ...options,
      ...(kind === 'quick' && { maxSteps: QUICK_FIX_STEPS }),
      asChange: text !== '' && !this.project.seeded && this.hasGame(),
      memoryText: memory?.text,
      projectDigest: this.digest,
    });
  }

  private prompt(): string {
    const { text } = this;
    const { seeded, starterId, player } = this.project;
    if (this.kind === 'quick') return `${engineOf(this.engine).quickFixNote}\n\n${text}`;
    if (!seeded || !text) return text;
    const note = `${text}\n\n${SEED_NOTE(seeded, starterId)}`;
    return player === '2d' ? `${note}\n${KIT_NOTE_2D}` : note;
  }

  private readonly digest = (): string => this.services.game.openGameDigest(this.ctx);

  // ---- After the AI ----

  /**
   * In Roblox only tool calls change the game, so a "Done" without any is none. What Continue Build goes on
   * with may have lacked no more than that word.
   */
  private onlyTalked({ done, stats }: RunResult): boolean {
    return this.engine === 'roblox' && done && this.text !== '' && !stats?.toolCalls;
  }

  /** A "Done" after changes none of which worked. What a call does in Studio nobody can tell, so each counts. */
  private async findFailure(result: RunResult): Promise<Failure | null> {
    const { gate, log } = this.services;
    if (this.engine !== 'roblox') return notInFiles(result);
    if (!result.done || !result.stats?.toolCalls || result.stats.toolOk) return null;
    const { ok, reason } = await gate.readiness();
    const why = ok ? 'failed' : reason;
    log(`Build said done but no Studio tool call worked (${why})`);
    return notInStudio(why);
  }

  private restorePlayer(): void {
    restorePlayer(this.project.sandbox, this.services.log);
  }

  private async check(
    before: Pick<VerifyOptions, 'baseline' | 'scripts'>,
  ): Promise<BuildCheck | null> {
    const { game, state, send, log } = this.services;
    if (!this.checkOn() || state.stopRequested) return null;
    const { studio } = this.job;
    const check = await autoCheck({
      ...before,
      engine: this.engine,
      conn: game.activeConn(),
      // What went wrong in an earlier playtest did not in the last one.
      baseline: studio.playedFrom ?? before.baseline,
      known: studio.answers,
      studio,
      noFix: this.kind === 'fast',
      runFix: this.job.runFix,
      onStatus: (text) => send('status', text),
    });
    this.restorePlayer();
    if (check) log(check.text);
    return check;
  }

  private async takeAfterPicture(): Promise<ShotPair | null> {
    const wanted = this.picturesOn() && !this.services.state.stopRequested;
    return wanted ? this.pictures.after(this.place()) : null;
  }

  private async rememberTurn(memory: TurnMemory | null, result: TurnResult): Promise<void> {
    const turn = { kind: 'build', prompt: this.typed, fast: this.kind === 'fast' } as const;
    await this.services.game.rememberTurn(this.ctx, memory, turn, result);
  }

  private checkOn(): boolean {
    return this.services.settings.load().autoCheck !== false;
  }

  private picturesOn(): boolean {
    const { settings, godotInstalled } = this.services;
    if (this.options.shots === false || this.kind === 'fast') return false;
    return settings.load().buildShots !== false && (this.engine === 'roblox' || godotInstalled());
  }

  private place() {
    return { root: this.project.sandbox?.root, conn: this.services.game.activeConn() };
  }

  // ---- The answer ----

  private notStarted(reason: string): BuildResult {
    return {
      ok: false,
      code: 'studio_not_ready',
      reason,
      text: `${notReadyText(reason)} Nothing was built and nothing was charged.`,
      canContinue: this.canContinue(),
    };
  }

  /** The AI was never asked: the wish stays with the player, and nothing remembers it. */
  private refused({ reply }: RunResult): BuildResult {
    const undo = this.services.undo.undoInfo();
    return { ok: false, text: reply, canContinue: this.canContinue(), undo };
  }

  private async answer(result: RunResult, { done, check, shots }: Outcome): Promise<BuildResult> {
    const { settings, undo } = this.services;
    const { kind } = this;
    const bill = await billOf(this.job, result);
    let { text, charged } = bill;
    const isBroken = check && !check.clean && !check.fixed && kind !== 'fast';
    if (isBroken && charged > 0 && (await this.job.refund('autocheck')) > 0) {
      check.text += '\nThis Build did not work, so it was not charged (refunded).';
      charged = 0;
    }
    if (done && charged > 0) settings.recordBuildCost(kind, charged);
    if (result.done && !done) text += '\n\n(Nothing was changed in Roblox Studio this time.)';
    return {
      ...bill,
      ok: true,
      done,
      stopped: result.stopped === true || this.services.state.stopRequested,
      fast: kind === 'fast',
      quick: kind === 'quick',
      text,
      charged,
      canContinue: this.canContinue(),
      celebrate: settings.takeCelebrate(),
      check,
      undo: undo.undoInfo(),
      shots,
    };
  }

  private canContinue(): boolean {
    return this.services.game.conversation().hasRun;
  }
}
