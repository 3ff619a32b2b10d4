import { lstatSync, mkdirSync, rmdirSync, unlinkSync } from 'node:fs';
import { gameTexts } from '../game-files';
import { picturesOf } from '../godot/model-pictures';
import { bringKitBack, KIT_ASSET, KIT_FOLDER, putKitAside } from '../kit-files';
import type { FileSandbox } from '../sandbox/file-sandbox';
import { SandboxError } from '../sandbox/path-rules';
import { putFile } from '../sandbox/put-file';
import type { GodotStep, GodotSteps } from './godot-steps';

/** What Godot writes beside a new file by itself. */
const SIDE_FILES = ['.uid', '.import'];
const withSideFiles = (path: string) => [path, ...SIDE_FILES.map((ending) => path + ending)];

interface TakenBack {
  restored: number;
  removed: number;
  /** Paths that could not be changed. */
  problems: string[];
  /** Those of them whose saved copy can still be put back by another try. */
  unfinished: string[];
}

/** Takes one Build back, as far as the files allow. Nothing is written outside the project. */
export function takeBack(sandbox: FileSandbox, steps: GodotSteps, step: GodotStep): TakenBack {
  const problems = new Set<string>();
  const unfinished: string[] = [];
  let restored = 0;
  let removed = 0;

  /** Runs with the path's place on disk; answers why it failed. */
  const change = (path: string, run: (target: string) => void): unknown => {
    try {
      run(sandbox.resolve(path, { forWrite: true }));
      return null;
    } catch (error) {
      problems.add(path);
      return error;
    }
  };

  // What the Build made goes first: it may lie where an old file or folder belongs.
  for (const [path, was] of step.files) {
    if (was === 'saved') continue;
    change(path, (target) => {
      const besides = was === 'absent' ? byGodot(target) : [];
      const isTaken = KIT_ASSET.test(path) ? putKitAside(sandbox, path) : removeFile(target);
      if (isTaken) removed++;
      for (const file of besides) if (!step.files.has(sandbox.rel(file))) removeFile(file);
    });
  }
  for (const path of [...step.dirs].sort((a, b) => b.length - a.length)) {
    removeIfEmpty(sandbox, path);
  }

  for (const [path, was] of step.files) {
    if (was === 'absent') continue;
    const error = change(path, (target) => {
      if (was === 'dir') {
        mkdirSync(target, { recursive: true });
      } else {
        const copy = steps.saved(step.id, path);
        if (!copy) throw new SandboxError('The saved copy is gone.');
        putFile(target, copy);
      }
      restored++;
    });
    if (was === 'saved' && error && !(error instanceof SandboxError)) unfinished.push(path);
  }
  // The player may have put a model into a scene of their own since.
  if ([...step.files.keys()].some((path) => KIT_ASSET.test(path))) {
    change(KIT_FOLDER, () => bringKitBack(sandbox, gameTexts(sandbox.root).files));
  }
  return { restored, removed, problems: [...problems], unfinished };
}

function byGodot(target: string): string[] {
  return [...withSideFiles(target).slice(1), ...picturesOf(target).flatMap(withSideFiles)];
}

function removeFile(target: string): boolean {
  const isThere = lstatSync(target, { throwIfNoEntry: false })?.isFile() ?? false;
  if (isThere) unlinkSync(target);
  return isThere;
}

function removeIfEmpty(sandbox: FileSandbox, path: string): void {
  try {
    rmdirSync(sandbox.resolve(path, { forWrite: true }));
  } catch {
    // It holds something of the player's, or has gone already.
  }
}
