// Builds the library of machine code that Godot wants beside the add-on of imported Roblox games. It needs
// a C compiler, and Godot for its own header: `node scripts/build-quarnel.mjs`, or with `windows` for players.
import { spawnSync } from 'node:child_process';
import {
  existsSync,
  mkdirSync,
  mkdtempSync,
  readFileSync,
  renameSync,
  rmSync,
  statSync,
  writeFileSync,
} from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { ROOT } from './install.mjs';

const SOURCE = join(ROOT, 'quarnel', 'native', 'quarnel.c');
const BIN = join(ROOT, 'quarnel', 'addon', 'bin');

/**
 * The compiler and the library's name for each system, as `quarnel.gdextension` names it. Every build gives
 * the same bytes: a game that was imported before an update would not be trusted after it.
 */
const TARGETS = {
  linux: ['gcc', 'quarnel.linux.x86_64.so', '-fPIC'],
  windows: ['x86_64-w64-mingw32-gcc', 'quarnel.windows.x86_64.dll', '-Wl,--no-insert-timestamp'],
};

/** Answers whether the library is there. */
export function buildQuarnel(system = 'linux') {
  const [compiler, name, ...flags] = TARGETS[system];
  const library = join(BIN, name);
  // Imported games hold a copy, which is trusted only while it is the same as this one.
  if (existsSync(library) && statSync(library).mtimeMs > statSync(SOURCE).mtimeMs) return true;
  mkdirSync(BIN, { recursive: true });
  const work = mkdtempSync(join(tmpdir(), 'quarnel-'));
  const aside = `${library}.${process.pid}`;
  try {
    const run = (program, args) =>
      spawnSync(program, args, { cwd: work, stdio: ['ignore', 'ignore', 'inherit'] }).status === 0;
    const built =
      run('godot', ['--headless', '--dump-gdextension-interface']) &&
      run(compiler, ['-shared', '-O2', '-s', ...flags, '-I', work, SOURCE, '-o', name]);
    if (!built) return false;
    // Flushed, or after a power cut an empty one would pass for good.
    writeFileSync(aside, readFileSync(join(work, name)), { flush: true });
    renameSync(aside, library);
    return true;
  } finally {
    rmSync(work, { recursive: true, force: true });
    rmSync(aside, { force: true });
  }
}

if (import.meta.url === pathToFileURL(process.argv[1] ?? '').href) {
  if (!buildQuarnel(process.argv[2])) process.exitCode = 1;
}
