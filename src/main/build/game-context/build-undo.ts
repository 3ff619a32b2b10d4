import { messageOf } from '../../../common/message-of';
import type { UndoInfo, UndoResult } from '../../../common/undo';
import { godotUndo, MAX_LEVELS, type RobloxUndo } from '../../engines';
import type { OpenGame } from './open-game';

interface BuildUndoServices {
  game: OpenGame;
  roblox: RobloxUndo;
  /** Notes for the next start that a step is being made or taken back. Answers what to call when that has ended. */
  note(kind: 'build' | 'undo', root: string, step: string): () => void;
  /** Keeps the game's files as a version in My games. */
  saveVersion(label: string): Promise<unknown>;
  status(text: string): void;
  log(line: string): void;
}

/** The way back from one Build. */
interface UndoStep {
  /**
   * Ends the step. Roblox: only `edits` tell whether anything may have changed. Godot: with `takeBack`
   * nothing of it stays in the folder. Never fails.
   */
  commit(work: { edits: number }, takeBack?: boolean): Promise<void>;
}

/** The way back from a Build. A web game has versions alone, without "Undo last Build". */
export class BuildUndo {
  constructor(private readonly services: BuildUndoServices) {}

  /** Call it before anything in the game can change. Null when there can be no way back. */
  async undoBegin(label: string): Promise<UndoStep | null> {
    try {
      const engine = this.services.game.gameEngine();
      if (engine === 'roblox') return await this.beginRoblox(label);
      await this.services.saveVersion(`Before: ${label || 'Build'}`);
      return engine === 'godot' ? this.beginGodot(label) : null;
    } catch (error) {
      this.log(error);
      return null;
    }
  }

  async undoLast(): Promise<UndoResult> {
    const { game, roblox } = this.services;
    if (game.curEngine() === 'roblox') {
      await game.scanPlace();
      return roblox.undoLast(game.lastPlace?.steps);
    }
    const sandbox = game.godotSandbox();
    if (!sandbox) return { ok: false, text: 'The project folder is not ready.' };
    let isDone = () => {};
    try {
      return godotUndo(sandbox).undoLast((step) => {
        isDone = this.services.note('undo', sandbox.root, step);
      });
    } finally {
      isDone();
    }
  }

  /** The open game's steps, newest first. */
  undoList(): { label: string }[] {
    const { game, roblox } = this.services;
    try {
      if (game.curEngine() === 'roblox') return roblox.list(game.lastPlace?.steps);
      const sandbox = game.godotSandbox();
      return sandbox ? godotUndo(sandbox).list() : [];
    } catch {
      return [];
    }
  }

  undoInfo(): UndoInfo {
    const steps = this.undoList();
    return { count: steps.length, label: steps[0]?.label ?? '', max: MAX_LEVELS };
  }

  private beginGodot(label: string): UndoStep | null {
    const sandbox = this.services.game.godotSandbox();
    if (!sandbox) return null;
    const undo = godotUndo(sandbox);
    const isDone = this.services.note('build', sandbox.root, undo.begin(label));
    return this.step((_, takeBack) => {
      isDone();
      if (undo.commit() && takeBack) undo.undoLast();
    });
  }

  private async beginRoblox(label: string): Promise<UndoStep | null> {
    const { roblox, status } = this.services;
    const begun = await roblox.begin(label);
    if (begun.ok) {
      // A step without any change would push out a real one.
      return this.step(({ edits }) => roblox.commit(edits > 0));
    }
    if (begun.skipped === 'too_big') {
      status('This place is very big, so no Undo step was saved (Ctrl+Z in Studio still works).');
    }
    return null;
  }

  private step(end: (...how: Parameters<UndoStep['commit']>) => unknown): UndoStep {
    return {
      commit: async (...how) => {
        try {
          await end(...how);
        } catch (error) {
          this.log(error);
        }
      },
    };
  }

  private log(error: unknown): void {
    this.services.log(`undo: ${messageOf(error)}`);
  }
}
