import type { Handlers } from '../../../common/bridge';
import { BUSY, type FixCheckReply, type FixRunReply, IMPORTING } from '../../../common/build';
import { nothingSaved } from '../../../common/file-changes';
import type { GameEngine } from '../../../common/settings';
import { brokenTurn, runBuild, statsOf } from '../../ai';
import type { KeepBuilt } from '../after-build';
import type { AiJob } from '../ai-job';
import type { BuildState } from '../build-state';
import type { BuildUndo, OpenGame } from '../game-context';
import { notReadyText, type StudioGate } from '../studio-gate';
import type { StudioTools } from '../studio-tools';
import { findMistakes, fixMistakes } from './find-and-fix';
import { mistakes } from './fix-round';
import {
  alreadySeen,
  isRobloxError,
  newLines,
  type OutputLine,
  readConsole,
} from './studio-output';
import { errorLine, type Verification } from './verify';

interface FixMyGameServices {
  game: OpenGame;
  undo: BuildUndo;
  state: Pick<BuildState, 'hold'>;
  gate: Pick<StudioGate, 'check'>;
  /** The import from Roblox is just writing the open game. */
  isImporting(): boolean;
  /** Begins what one press of the button has the AI do. */
  newJob(): FixJob;
  keep: KeepBuilt;
  status(text: string): void;
  now?(): number;
}

type FixJob = Pick<AiJob, 'fixOptions' | 'failed' | 'refund' | 'runId' | 'studio'>;

/** Mistakes that wait for the player's yes. */
interface PendingFix {
  engine: GameEngine;
  /** The folder of the game; a Roblox place has none. */
  root: string | undefined;
  found: Pick<Verification, 'errors' | 'lines' | 'needsPlay'>;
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
  /** Roblox: nothing has run since the last change, so an Output without errors proves nothing. */
  private unplayed = true;

  constructor(private readonly services: FixMyGameServices) {}

  /**
   * Called after every Build: what stands in the Output by then is no news. What is left of it is: the
   * player was told to press this button for those mistakes, or they showed when the AI played last.
   */
  async refreshCheckBaseline({
    played,
    playedFrom,
    answers,
    left,
  }: Pick<StudioTools, 'played' | 'playedFrom' | 'answers' | 'left'>): Promise<void> {
    const { game } = this.services;
    if (game.curEngine() !== 'roblox') return;
    const lines = await readConsole(game.activeConn());
    const last = played && playedFrom ? newLines(lines ?? [], playedFrom) : [];
    const isLeft = (line: OutputLine) =>
      left.includes(errorLine(line.text)) ||
      (last.includes(line) && isRobloxError(line) && !alreadySeen(line.text, answers));
    // Without a connection there is nothing to read, and the lines of the last look still count.
    if (lines) this.lastCheckLines = lines.filter((line) => !isLeft(line));
    this.unplayed = !played;
  }

  async check(): Promise<FixCheckReply> {
    if (this.services.isImporting()) return IMPORTING;
    const release = this.services.state.hold();
    return release ? this.findNow().finally(release) : BUSY;
  }

  async run(): Promise<FixRunReply> {
    if (this.services.isImporting()) return IMPORTING;
    const release = this.services.state.hold();
    if (!release) return BUSY;
    try {
      const reply = await this.fixNow();
      if (reply.ok) await this.services.keep('Fix my game', release);
      return reply;
    } finally {
      release();
    }
  }

  private async findNow(): Promise<FixCheckReply> {
    const { game, status } = this.services;
    this.pendingFix = null;
    const engine = game.gameEngine();
    const linesBefore = this.lastCheckLines;
    const found = await findMistakes({
      engine,
      conn: game.gameConn(),
      baseline: linesBefore,
      unplayed: engine === 'roblox' && this.unplayed,
      onStatus: status,
    });
    const { ran, clean, errors, lines, text } = found;
    if (lines) {
      this.lastCheckLines = lines;
      // Nobody tells whether the place was played, but what it printed. Mistakes that were found are still there.
      this.unplayed = !clean;
    }
    if (errors.length > 0) {
      const root = this.gameRoot();
      this.pendingFix = { engine, root, found, linesBefore, at: this.now() };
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
    const letGo = game.activeConn()?.holdWindow?.();
    const { fixed, errors, fix, fixError, text } = await this.mend(pending, job).finally(letGo);
    if (fixError) return { ...job.failed(fixError), undo: undo.undoInfo() };
    const stats = fix?.stats;
    const didNothing = stats && (stats.toolOk === 0 || nothingSaved(stats));
    const refunded = didNothing && stats.chargedUsd > 0 && (await job.refund('autocheck')) > 0;
    const lines = [
      text,
      ...(!fixed && fix?.reply ? [fix.reply] : []),
      ...(refunded ? ['This fix was not charged (refunded).'] : []),
    ];
    return {
      ok: true,
      fixed,
      left: errors.length,
      text: lines.join('\n'),
      canContinue: canContinue(),
      undo: undo.undoInfo(),
    };
  }

  /** The one run of the AI, with its way back and its place in the game's memory. */
  private async mend(pending: PendingFix, job: FixJob) {
    const { game, undo, status } = this.services;
    const { engine, found } = pending;
    const ctx = await game.gameCtx();
    const step = await undo.undoBegin('Fix my game');
    game.beginWork(ctx);
    const memory = game.memoryFor(ctx);
    const result = await fixMistakes({
      engine,
      conn: game.gameConn(),
      found,
      studio: job.studio,
      runFix: async (prompt, maxSteps) =>
        runBuild({
          ...(await job.fixOptions(prompt, 'Fix my game')),
          runId: job.runId,
          maxSteps,
          memoryText: memory?.text,
        }),
      onStatus: status,
    });
    const stats = result.fix?.stats ?? statsOf(result.fixError);
    await step?.commit(job.studio);
    const brokeOff = result.fixError !== undefined || result.fix?.stopped === true;
    if (brokeOff && !stats?.toolCalls) this.leaveToNextCheck(pending);
    else await this.refreshCheckBaseline(job.studio);
    const said = result.fixError
      ? brokenTurn(result.fixError)
      : (result.fix ?? { reply: result.text });
    if (said) {
      const prompt = `Fix my game (${mistakes(found.errors.length)})`;
      await game.rememberTurn(ctx, memory, { kind: 'fix', prompt }, said);
    }
    return result;
  }

  /** A fix that never began must not hide the mistakes; a check never looks back behind a Build. */
  private leaveToNextCheck(pending: PendingFix | null): void {
    if (pending?.found.lines && this.lastCheckLines === pending.found.lines) {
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
