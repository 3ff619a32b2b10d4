import { existsSync, lstatSync, realpathSync } from 'node:fs';
import { dirname, isAbsolute } from 'node:path';
import { BUSY } from '../../../common/build';
import type { UndoResult } from '../../../common/undo';
import type { FileSandbox } from '../sandbox/file-sandbox';
import { type GodotStep, GodotSteps } from './godot-steps';
import { takeBack } from './godot-take-back';
import { MAX_LEVELS, NOTHING_TO_UNDO, newStepId, shortLabel } from './step';

interface StepSummary {
  id: string;
  label: string;
  at: number;
  files: number;
}

/**
 * Takes a Godot game back to how it was before a Build. While a step is open, the sandbox tells of
 * every change just before it happens, and only what changes is copied. The steps lie on disk beside
 * the game, written change by change, so they outlive a restart and a crash.
 */
export class GodotUndo {
  private readonly steps: GodotSteps;
  private step: GodotStep | null = null;
  /** Paths whose first state was asked for. One that could not be kept is not kept later either: it has changed. */
  private readonly seen = new Set<string>();

  constructor(private readonly sandbox: FileSandbox) {
    this.steps = new GodotSteps(sandbox);
  }

  begin(label: string): string {
    this.commit();
    const id = newStepId();
    // Never older than the newest, whatever the clock says: Undo goes by this order.
    const at = Math.max(Date.now(), (this.steps.list()[0]?.at ?? 0) + 1);
    this.step = { id, label: shortLabel(label), at, files: new Map(), dirs: new Set() };
    this.seen.clear();
    this.sandbox.beforeChange = (path, options) => this.keep([path], options);
    return id;
  }

  /**
   * Keeps how these paths are now. All of it lies on the disk before any of them changes. A full disk
   * costs the way back, never the change.
   */
  keep(targets: readonly string[], { dir = false } = {}): void {
    const { step } = this;
    if (!step) return;
    const toSave = new Map<string, string>();
    const isNews = targets.map((target) => this.record(step, target, dir, toSave));
    if (!isNews.includes(true)) return;
    try {
      this.steps.save(step.id, toSave);
      for (const path of toSave.keys()) step.files.set(path, 'saved');
      this.steps.write(step);
    } catch {
      // Without its way back.
    }
  }

  /** Ends the open step; null when there was none, or nothing changed. */
  commit(): StepSummary | null {
    const { step } = this;
    if (!step) return null;
    this.step = null;
    this.sandbox.beforeChange = undefined;
    if (step.files.size + step.dirs.size === 0) {
      this.steps.drop(step.id);
      return null;
    }
    this.prune();
    return summaryOf(step);
  }

  list(): StepSummary[] {
    return this.closedSteps().map(summaryOf);
  }

  prune(max = MAX_LEVELS): void {
    for (const { id } of this.closedSteps().slice(max)) this.steps.drop(id);
  }

  /** `begins` is told of the step right before anything changes. */
  undoLast(begins?: (id: string) => void): UndoResult {
    if (this.step) return BUSY;
    const [step] = this.closedSteps();
    if (!step) return NOTHING_TO_UNDO;
    begins?.(step.id);
    return this.takeBack(step);
  }

  /** Ends an Undo that was cut off; null when nothing of it was left to do. */
  finish(id: string): UndoResult | null {
    const step = this.closedSteps().find((each) => each.id === id);
    return step ? this.takeBack(step) : null;
  }

  private takeBack(step: GodotStep): UndoResult {
    const { restored, removed, problems, unfinished } = takeBack(this.sandbox, this.steps, step);
    if (unfinished.length === 0) this.steps.drop(step.id);
    else this.keepOnly(step, unfinished);
    return {
      ok: problems.length === 0,
      ...(unfinished.length === 0 ? { label: step.label } : {}),
      restored,
      removed,
      left: this.closedSteps().length,
      problems,
      text: sentence(step.label, restored, removed, problems),
    };
  }

  /** Answers whether the step knows more now. Of which file it needs a copy, `toSave` says. */
  private record(
    step: GodotStep,
    target: string,
    isFolder: boolean,
    toSave: Map<string, string>,
  ): boolean {
    try {
      this.sandbox.ensureRoot();
      // Where letter case does not count, two spellings are one file.
      const path = this.sandbox.rel(existsSync(target) ? realpathSync.native(target) : target);
      if (path === '.' || path.startsWith('..') || isAbsolute(path)) return false;

      const made = this.foldersToMake(isFolder ? target : dirname(target));
      const isNew = !isFolder && !this.seen.has(path);
      if (made.length === 0 && !isNew) return false;

      if (isNew) this.seen.add(path);
      this.steps.open(step.id);
      for (const folder of made) step.dirs.add(folder);
      if (isNew) this.noteFirstState(step, path, target, toSave);
      return true;
    } catch {
      return false;
    }
  }

  private noteFirstState(
    step: GodotStep,
    path: string,
    target: string,
    toSave: Map<string, string>,
  ): void {
    const info = lstatSync(target, { throwIfNoEntry: false });
    if (!info) {
      step.files.set(path, 'absent');
    } else if (info.isDirectory()) {
      // A folder that this very Build made is not one to make again.
      if (!step.dirs.has(path)) step.files.set(path, 'dir');
    } else {
      toSave.set(path, target);
    }
  }

  private foldersToMake(folder: string): string[] {
    const made: string[] = [];
    for (let at = folder; at !== this.sandbox.realRoot && !existsSync(at); at = dirname(at)) {
      made.push(this.sandbox.rel(at));
    }
    return made;
  }

  private closedSteps(): GodotStep[] {
    return this.steps.list().filter(({ id }) => id !== this.step?.id);
  }

  private keepOnly(step: GodotStep, paths: string[]): void {
    try {
      const files = new Map(paths.map((path) => [path, 'saved'] as const));
      this.steps.write({ ...step, files, dirs: new Set() });
    } catch {
      // The whole step stays, and the next Undo goes through all of it again.
    }
  }
}

const undoOf = new WeakMap<FileSandbox, GodotUndo>();

/** Each open game has one undo object: a second one would not know of the first one's open step. */
export function godotUndo(sandbox: FileSandbox): GodotUndo {
  const undo = undoOf.get(sandbox) ?? new GodotUndo(sandbox);
  undoOf.set(sandbox, undo);
  return undo;
}

function summaryOf({ id, label, at, files }: GodotStep): StepSummary {
  return { id, label, at, files: files.size };
}

function sentence(label: string, restored: number, removed: number, problems: string[]): string {
  const files = (count: number, what: string) => `${count} ${what}${count === 1 ? '' : 's'}`;
  const text = `Undid "${label}": ${files(restored, 'file')} put back, ${files(removed, 'new file')} removed.`;
  return problems.length === 0
    ? text
    : `${text} Could not change: ${problems.slice(0, 5).join(', ')}.`;
}
