import { existsSync, mkdirSync, rmSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { bringKitBack, FileSandbox, godotUndo, hasProject, isProgram } from '../engines';
import { renamePatiently, writeFlushed } from '../whole-file';

type Texts = Record<string, string>;

interface Place {
  path: string;
  target: string;
}

interface TextChange {
  /** The game's texts as they are. */
  now: Texts;
  next: Texts;
  /** Whether a text goes that `next` lacks. */
  removes(path: string): boolean;
  /**
   * What "Undo last Build" calls it: it comes on top of the steps that began from another state. Null
   * when the change was cut off and has its step already.
   */
  label: string | null;
  /** Called when the way back lies on the disk, as this step, and nothing has changed yet. */
  begins?(step: string | undefined): void;
}

/** Hidden from Godot and from the AI. */
const INCOMING = '.bvl/incoming';

/**
 * Brings a game's texts to another state. All that is new lies on the disk before anything changes, so
 * a full disk changes nothing; what fails later is taken back. What lies in the folder and is not in
 * `now` stays as it is: no version could give it back.
 */
export function putTexts(root: string, { now, next, removes, label, begins }: TextChange): void {
  const sandbox = new FileSandbox(root);
  const placesOf = (paths: string[]): Place[] =>
    paths.flatMap((path) => {
      const target = writable(sandbox, path);
      return target ? [{ path, target }] : [];
    });

  const removed = placesOf(
    Object.keys(now).filter((path) => !Object.hasOwn(next, path) && removes(path)),
  );
  // On many computers `Enemy.gd` and `enemy.gd` are one file.
  const makingRoom = new Set(removed.map(({ path }) => path.toLowerCase()));
  const written = placesOf(Object.keys(next).filter((path) => now[path] !== next[path])).filter(
    ({ path, target }) =>
      Object.hasOwn(now, path) || makingRoom.has(path.toLowerCase()) || !existsSync(target),
  );

  const incoming = sandbox.resolve(INCOMING);
  const undo = label !== null && hasProject(root) ? godotUndo(sandbox) : null;
  const step = undo?.begin(label ?? '');
  undo?.keep([...removed, ...written].map(({ target }) => target));
  begins?.(step);
  try {
    bringKitBack(sandbox, next);
    move(incoming, next, written, removed);
  } catch (error) {
    const isOld = ({ path }: Place) => Object.hasOwn(now, path);
    try {
      const added = written.filter((place) => !isOld(place));
      move(incoming, now, [...written, ...removed].filter(isOld), added);
    } catch {
      // The version that was kept before still has it all.
    }
    throw error;
  } finally {
    undo?.commit();
    rmSync(incoming, { recursive: true, force: true });
  }
}

/** Writes texts into a new game's folder, but none where no tool may write; answers how many. */
export function writeTexts(root: string, texts: Readonly<Texts>): number {
  const sandbox = new FileSandbox(root);
  let count = 0;
  const files = function* () {
    for (const [path, text] of Object.entries(texts)) {
      const target = writable(sandbox, path);
      if (!target) continue;
      count++;
      yield [target, text] as const;
    }
  };
  writeFlushed(files());
  return count;
}

/** Where a text from a version, an account or another player may go; null where no tool may write. */
function writable(sandbox: FileSandbox, path: string): string | null {
  try {
    const target = sandbox.resolve(path, { forWrite: true });
    return isProgram(target) ? null : target;
  } catch {
    return null;
  }
}

function move(incoming: string, texts: Texts, written: Place[], removed: Place[]): void {
  rmSync(incoming, { recursive: true, force: true });
  const files = written.map((_, index) => join(incoming, String(index)));
  writeFlushed(written.map(({ path }, index) => [files[index]!, texts[path]!]));
  for (const { target } of removed) rmSync(target, { force: true });
  for (const [index, { target }] of written.entries()) {
    mkdirSync(dirname(target), { recursive: true });
    renamePatiently(files[index]!, target);
  }
}
