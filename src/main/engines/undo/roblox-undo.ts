import type { UndoResult } from '../../../common/undo';
import { runLuau } from '../roblox/luau-tool';
import type { ToolConnection } from '../tool-connection';
import { dropLuau, restoreLuau, snapshotLuau } from './roblox-scripts';
import { MAX_LEVELS, NOTHING_TO_UNDO, newStepId, shortLabel } from './step';

interface RobloxStep {
  id: string;
  label: string;
  /** Since the application started: the computer's clock may be set back meanwhile. */
  at: number;
}

/** The steps that a place held when it was looked at. */
export interface StepsSeen {
  ids: readonly string[];
  /** Since the application started. */
  at: number;
}

type RobloxBegin =
  { ok: true; id: string } | { ok: false; skipped: 'too_big' | 'error'; text: string };

const GONE = {
  ok: false,
  missing: true,
  text: 'That Undo step is gone (Studio was closed or another place is open). In Studio you can still press Ctrl+Z.',
} as const;

/**
 * Takes a Roblox place back to how it was before a Build. The copies lie in the open Studio session,
 * hidden from saves and playtests, and are gone when Studio closes; the list of them lives here.
 */
export class RobloxUndo {
  readonly max: number;
  /** Newest first, of all places. */
  private stack: RobloxStep[] = [];
  private step: RobloxStep | null = null;

  constructor(
    private readonly getConn: () => ToolConnection | null,
    { max = MAX_LEVELS } = {},
  ) {
    this.max = max;
  }

  async begin(text: string): Promise<RobloxBegin> {
    this.step = null;
    const id = newStepId();
    const label = shortLabel(text);
    const run = await this.run(snapshotLuau(id, label, this.max));
    if (!run.ok || !run.text.includes('BVL_UNDO_OK')) {
      const skipped = run.text.includes('too_big') ? 'too_big' : 'error';
      return { ok: false, skipped, text: run.text };
    }
    this.step = { id, label, at: performance.now() };
    return { ok: true, id };
  }

  /** Ends the open step. A Build that cannot have changed anything gives its copy back. */
  async commit(changed = true): Promise<RobloxStep | null> {
    const { step } = this;
    this.step = null;
    if (!step) return null;
    if (!changed) {
      await this.run(dropLuau(step.id));
      return null;
    }
    this.stack = [step, ...this.stack].slice(0, this.max);
    return step;
  }

  /** What the place that was looked at can take back; without a look, all there is. */
  list(seen?: StepsSeen): RobloxStep[] {
    return this.stack.filter(({ id, at }) => !seen || seen.ids.includes(id) || at >= seen.at);
  }

  async undoLast(seen?: StepsSeen): Promise<UndoResult> {
    const [step] = this.list(seen);
    if (!step) return this.stack.length > 0 ? { ...GONE, left: 0 } : NOTHING_TO_UNDO;
    const { ok, text } = await this.run(restoreLuau(step.id));

    const counts = ok && /BVL_UNDO_RESTORED (\d+) (\d+)/.exec(text);
    if (counts) {
      this.forget(step);
      return {
        ok: true,
        label: step.label,
        restored: Number(counts[1]),
        removed: Number(counts[2]),
        left: this.list(seen).length,
        text: `Undid "${step.label}". Your game is back to how it was before that Build.`,
      };
    }
    if (ok && text.includes('BVL_UNDO_MISSING')) {
      this.forget(step);
      return { ...GONE, left: this.list(seen).length };
    }
    return { ok: false, text: `Could not undo: ${text.slice(0, 200)}` };
  }

  private run(code: string) {
    return runLuau(this.getConn(), code);
  }

  private forget(step: RobloxStep): void {
    this.stack = this.stack.filter(({ id }) => id !== step.id);
  }
}
