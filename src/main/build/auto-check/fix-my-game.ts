import type { Handlers } from '../../../common/bridge';
import { BUSY, type FixCheckReply, type FixRunReply } from '../../../common/build';
import type { GameEngine } from '../../../common/settings';
import { runBuild, statsOf } from '../../ai';
import type { AiJob } from '../ai-job';
import type { BuildState } from '../build-state';
import type { BuildUndo, OpenGame } from '../game-context';
import { notReadyText, type StudioGate } from '../studio-gate';
import { findMistakes, fixMistakes } from './find-and-fix';
import { mistakes } from './fix-round';
import type { OutputLine } from './studio-output';
import { snapshot } from './verify';

export interface FixMyGameServices {
  game: OpenGame;
  undo: BuildUndo;
  state: Pick<BuildState, 'hold'>;
  gate: Pick<StudioGate, 'check'>;
  /** Begins what one press of the button has the AI do. */
  newJob(): Pick<AiJob, 'options' | 'failed'>;
  status(text: string): void;
  now?(): number;
}

/** Mistakes that wait for the player's yes. */
interface PendingFix {
  engine: GameEngine;
  /** The folder of the game; a Roblox place has none. */
  root: string | undefined;
  errors: string[];
  lines?: OutputLine[];
  /** Where the check began. */
  linesBefore: OutputLine[] | null;
  at: number;
}

const PENDING_MS = 15 * 60_000;
const FIX_GAME_COST_NOTE =
  'Checking is free. Fixing uses one small AI step (a little of your Build Credits).';

/** The button "Fix my game": a free check, and after the player's yes one small run of the AI. */
export class FixMyGame {
  /** Studio's Output at the last check or Build; null counts all of it as new. */
  private lastCheckLines: OutputLine[] | null = null;
  private pendingFix: PendingFix | null = null;

  constructor(private readonly services: FixMyGameServices) {}

  /** Called after every Build: what stands in the Output by then is no news. */
  async refreshCheckBaseline(): Promise<void> {
    const { game } = this.services;
    if (game.curEngine() !== 'roblox') return;
    this.lastCheckLines = await snapshot(game.activeConn(), 'roblox');
  }

  async check(): Promise<FixCheckReply> {
    const release = this.services.state.hold();
    return release ? this.findNow().finally(release) : BUSY;
  }

  async run(): Promise<FixRunReply> {
    const release = this.services.state.hold();
    return release ? this.fixNow().finally(release) : BUSY;
  }

  private async findNow(): Promise<FixCheckReply> {
    const { game, status } = this.services;
    this.pendingFix = null;
    const engine = game.gameEngine();
    const linesBefore = this.lastCheckLines;
    const { ran, clean, errors, lines, text } = await findMistakes({
      engine,
      conn: game.gameConn(),
      baseline: linesBefore,
      onStatus: status,
    });
    if (lines) this.lastCheckLines = lines;
    if (errors.length > 0) {
      const root = this.gameRoot();
      this.pendingFix = { engine, root, errors, lines, linesBefore, at: this.now() };
    }
    return { ok: true, ran, clean, count: errors.length, text, costNote: FIX_GAME_COST_NOTE };
  }

  private async fixNow(): Promise<FixRunReply> {
    const { game, undo, gate } = this.services;
    const pending = this.pendingFix;
    this.pendingFix = null;
    if (!pending || !this.isCurrent(pending)) {
      this.leaveToNextCheck(pending);
      return { ok: false, text: 'Press Fix my game again to check first.' };
    }
    const canContinue = () => game.conversation().hasRun;
    const studio = pending.engine === 'roblox' ? await gate.check() : { ok: true as const };
    if (!studio.ok) {
      this.leaveToNextCheck(pending);
      return {
        ok: false,
        code: 'studio_not_ready',
        reason: studio.reason,
        text: notReadyText(studio.reason).replace('press Build again', 'press Fix my game again'),
        canContinue: canContinue(),
        undo: undo.undoInfo(),
      };
    }
    const job = this.services.newJob();
    const { fixed, errors, fix, fixError, text } = await this.mend(pending, job);
    if (fixError) return { ...job.failed(fixError), undo: undo.undoInfo() };
    return {
      ok: true,
      fixed,
      left: errors.length,
      text: !fixed && fix?.reply ? `${text}\n${fix.reply}` : text,
      canContinue: canContinue(),
      undo: undo.undoInfo(),
    };
  }

  /** The one run of the AI, with its way back and its place in the game's memory. */
  private async mend(pending: PendingFix, job: Pick<AiJob, 'options'>) {
    const { game, undo, status } = this.services;
    const { engine, errors, lines } = pending;
    const ctx = await game.gameCtx();
    // A web game has versions instead.
    const step = engine === 'web' ? null : await undo.undoBegin('Fix my game');
    const memory = game.memoryFor(ctx);
    const result = await fixMistakes({
      engine,
      conn: game.gameConn(),
      errors,
      lines,
      runFix: async (prompt, maxSteps) =>
        runBuild({ ...(await job.options(prompt)), maxSteps, memoryText: memory?.text }),
      onStatus: status,
    });
    const stats = result.fix?.stats ?? statsOf(result.fixError);
    await step?.commit(stats);
    const brokeOff = result.fixError !== undefined || result.fix?.stopped === true;
    if (brokeOff && !stats?.toolCalls) this.leaveToNextCheck(pending);
    else await this.refreshCheckBaseline();
    if (!result.fixError) {
      const prompt = `Fix my game (${mistakes(errors.length)})`;
      const said = result.fix ?? { reply: result.text };
      await game.rememberTurn(ctx, memory, { kind: 'fix', prompt }, said);
    }
    return result;
  }

  /** A fix that never began must not hide the mistakes; a check never looks back behind a Build. */
  private leaveToNextCheck(pending: PendingFix | null): void {
    if (pending?.lines && this.lastCheckLines === pending.lines) {
      this.lastCheckLines = pending.linesBefore;
    }
  }

  private isCurrent({ engine, root, at }: PendingFix): boolean {
    return (
      engine === this.services.game.gameEngine() &&
      root === this.gameRoot() &&
      this.now() - at <= PENDING_MS
    );
  }

  private gameRoot(): string | undefined {
    const { game } = this.services;
    return game.webGame()?.root ?? game.activeConn()?.root;
  }

  private now(): number {
    return this.services.now?.() ?? Date.now();
  }
}

export function fixMyGameHandlers(fix: Pick<FixMyGame, 'check' | 'run'>) {
  return {
    'fix-check': (): Promise<FixCheckReply> => fix.check(),
    'fix-run': (): Promise<FixRunReply> => fix.run(),
  } satisfies Partial<Handlers>;
}
