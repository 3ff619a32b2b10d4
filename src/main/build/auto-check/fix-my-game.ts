import type { BuildResult, FixCheckReply, FixRunReply } from '../../../common/build';
import type { GameEngine } from '../../../common/game-memory';
import { type RunBuildOptions, runBuild, statsOf } from '../../ai';
import type { BuildUndo, OpenGame } from '../game-context';
import { findMistakes, fixMistakes } from './find-and-fix';
import { mistakes } from './fix-round';
import type { OutputLine } from './studio-output';
import { snapshot } from './verify';

export interface FixMyGameServices {
  game: OpenGame;
  undo: BuildUndo;
  /** Keeps Builds out until the answer is called; null when one runs. A Stop from before is forgotten. */
  holdBuilds(): (() => void) | null;
  aiOpts(prompt: string): RunBuildOptions | Promise<RunBuildOptions>;
  /** Whether Studio can take a Build now. */
  studioGate(): Promise<{ ok: boolean; reason?: string }>;
  notReadyText(reason?: string): string;
  failResult(error: unknown): BuildResult;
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
  /** Where the check began: a fix that could not start leaves the mistakes to the next check. */
  linesBefore: OutputLine[] | null;
  at: number;
}

const PENDING_MS = 15 * 60_000;
const BUSY = { ok: false, text: 'Please wait until the build finishes.' } as const;
export const FIX_GAME_COST_NOTE =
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
    const release = this.services.holdBuilds();
    return release ? this.findNow().finally(release) : BUSY;
  }

  async run(): Promise<FixRunReply> {
    const release = this.services.holdBuilds();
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
    const { game, undo, studioGate, notReadyText } = this.services;
    const pending = this.pendingFix;
    this.pendingFix = null;
    if (!pending || !this.isCurrent(pending)) {
      return { ok: false, text: 'Press Fix my game again to check first.' };
    }
    const canContinue = () => game.conversation().hasRun;
    const gate = pending.engine === 'roblox' ? await studioGate() : { ok: true };
    if (!gate.ok) {
      this.lastCheckLines = pending.linesBefore;
      return {
        ok: false,
        code: 'studio_not_ready',
        reason: gate.reason,
        text: notReadyText(gate.reason).replace('press Build again', 'press Fix my game again'),
        canContinue: canContinue(),
        undo: await undo.undoInfo(),
      };
    }
    const { fixed, errors, fix, fixError, text } = await this.mend(pending);
    if (fixError) return { ...this.services.failResult(fixError), undo: await undo.undoInfo() };
    return {
      ok: true,
      fixed,
      left: errors.length,
      text: !fixed && fix?.reply ? `${text}\n${fix.reply}` : text,
      canContinue: canContinue(),
      undo: await undo.undoInfo(),
    };
  }

  /** The one run of the AI, with its way back and its place in the game's memory. */
  private async mend({ engine, errors, lines }: PendingFix) {
    const { game, undo, aiOpts, status } = this.services;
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
        runBuild({ ...(await aiOpts(prompt)), maxSteps, memoryText: memory?.text }),
      onStatus: status,
    });
    await step?.commit(result.fix?.stats ?? statsOf(result.fixError));
    await this.refreshCheckBaseline();
    if (!result.fixError) {
      const prompt = `Fix my game (${mistakes(errors.length)})`;
      const said = result.fix ?? { reply: result.text };
      await game.rememberTurn(ctx, memory, { kind: 'fix', prompt }, said);
    }
    return result;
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
  };
}
