/*
 * Runs `GodotRuntime`, its request handlers and `probeExe` against real files in a new folder and
 * a small local web server. Before each test the server is set to hand out a good checksum list
 * and a good zip through a redirect; a test that needs a failure swaps `serveSums` or `serveZip`,
 * which the server looks up at each request. `runtime` and `requests` build the objects under test
 * with defaults that a test overrides one by one. `asked` and `left` then show what was fetched
 * and what stayed on disk.
 */
import { createHash } from 'node:crypto';
import { chmodSync, existsSync, readdirSync, rmSync, writeFileSync } from 'node:fs';
import type { ServerResponse } from 'node:http';
import { join } from 'node:path';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { newFolder, writeFiles } from '../../../../../test/helpers/folder';
import { makeZip } from '../../../../../test/helpers/make-zip';
import { startWebServer, type WebServer } from '../../../../../test/helpers/web-server';
import type { GodotDownloadProgress } from '../../../../common/godot-status';
import { GodotRuntime, type GodotRuntimeOptions } from './godot-runtime';
import { VERSION } from './pins';
import { probeExe } from './probe-exe';
import { godotRuntimeHandlers } from './runtime-handlers';

type Services = Parameters<typeof godotRuntimeHandlers>[0];

/**
 * The pin below names only the two programs, so `readme.txt` has to be missing from the installed
 * folder.
 */
const zip = makeZip([
  { name: 'godot.exe', data: 'the program'.repeat(10_000) },
  { name: 'godot_console.exe', data: 'the console program' },
  { name: 'readme.txt', data: 'not wanted' },
]);
const sha512 = createHash('sha512').update(zip).digest('hex');
/**
 * Size and hash are taken from the zip itself, so the pin fits what the server sends until a test
 * changes one side.
 */
const pin = {
  zip: 'godot.zip',
  exe: 'godot.exe',
  consoleExe: 'godot_console.exe',
  size: zip.length,
  sha512,
};

let folder: string;
let server: WebServer;
let asked: string[];
let serveSums: (reply: ServerResponse) => void;
let serveZip: (reply: ServerResponse) => void;

beforeEach(async () => {
  folder = newFolder();
  asked = [];
  // Awkward on purpose: another file's hash comes first, the line ends differ, and the wanted hash
  // is in capitals with the `*` of binary mode before the name. A download succeeds only if the
  // line is found by file name and the case of the hash is ignored.
  serveSums = (reply) =>
    reply.end(`${'0'.repeat(128)}  other.zip\r\n${sha512.toUpperCase()} *godot.zip \n`);
  serveZip = (reply) => reply.setHeader('content-length', zip.length).end(zip);
  server = await startWebServer((request, reply) => {
    // Noted before the redirect, so one file leaves two entries: `/release/godot.zip`, then
    // `/store/godot.zip`.
    asked.push(request.url ?? '');
    // As the official release does: everything lies behind a redirect.
    if (request.url?.startsWith('/release/')) {
      reply.writeHead(302, { location: request.url.replace('release', 'store') }).end();
    } else if (request.url?.endsWith('.txt')) {
      serveSums(reply);
    } else {
      serveZip(reply);
    }
  });
});

afterEach(() => server.close());

/**
 * System and processor are fixed, so the tests pick the same pin on whatever computer they run.
 * `options` is spread last and wins over the defaults.
 */
function runtime(options: Partial<GodotRuntimeOptions> = {}) {
  return new GodotRuntime({
    baseDir: join(folder, 'godot'),
    getCustomExe: () => null,
    platform: 'win32',
    arch: 'x64',
    pins: { 'win32-x64': pin },
    releaseUrl: `${server.url}/release`,
    ...options,
  });
}

/**
 * By default the file dialog is dismissed and a changed setting is dropped; a test that cares
 * passes its own.
 */
function requests(godot: GodotRuntime, services: Partial<Services>) {
  return godotRuntimeHandlers({
    runtime: godot,
    dialogs: { openFile: async () => null },
    setCustomExe() {},
    screenshots: () => false,
    playing: () => false,
    onProgress() {},
    ...services,
  });
}

/**
 * A missing base folder and an empty one both count as nothing left.
 */
const left = () => (existsSync(join(folder, 'godot')) ? readdirSync(join(folder, 'godot')) : []);

describe('the download', () => {
  test('installs the programs of the release, and an older install counts no more', async () => {
    const godot = runtime();
    expect(godot.status()).toMatchObject({
      installed: false,
      supported: true,
      message: 'Godot is not downloaded yet.',
    });
    // Holds only what reaches the callback. The `start` phase is put on the job directly, so it is
    // not among the phases expected below.
    const seen: GodotDownloadProgress[] = [];
    const found = await godot.download({ onProgress: (progress) => seen.push(progress) });
    expect(found).toEqual({
      ok: true,
      custom: false,
      exe: join(godot.installDir, 'godot.exe'),
      consoleExe: join(godot.installDir, 'godot_console.exe'),
      version: VERSION,
    });
    expect(readdirSync(godot.installDir).sort()).toEqual(
      ['LICENSE.txt', 'godot.exe', 'godot_console.exe', 'installed.json'].sort(),
    );
    // The version's folder stands alone, so no zip or half-unpacked folder may remain beside it.
    expect(left()).toEqual([VERSION]);
    // A `Set` keeps the order of first appearance, so this checks the sequence of phases however
    // many reports each one sends.
    const phases = [...new Set(seen.map((progress) => progress.phase))];
    expect(phases).toEqual(['checksums', 'download', 'unzip', 'done']);
    expect(seen.at(-1)).toEqual({
      phase: 'done',
      received: zip.length,
      total: zip.length,
      percent: 100,
    });

    // Same version but another hash: `installed.json` no longer matches the pin, so the install
    // stops counting although its files are all there.
    const newer = { 'win32-x64': { ...pin, sha512: '1'.repeat(128) } };
    expect(runtime({ pins: newer }).status().installed).toBe(false);
    // Now the record matches but the program is gone, which must also read as not installed.
    rmSync(join(godot.installDir, 'godot.exe'));
    expect(godot.status().installed).toBe(false);
  });

  // `zipAsked` tells whether the zip was requested at all: trouble with the checksums has to stop
  // the download before that.
  test.each<[code: string, prepare: () => void, zipAsked: boolean]>([
    ['sums', () => (serveSums = (reply) => reply.end('nothing')), false],
    ['http', () => (serveSums = (reply) => reply.writeHead(404).end()), false],
    [
      'sums-mismatch',
      () => (serveSums = (reply) => reply.end(`${'a'.repeat(128)}  godot.zip`)),
      false,
    ],
    ['bad-hash', () => (serveZip = (reply) => reply.end(Buffer.alloc(zip.length))), true],
    ['too-big', () => (serveZip = (reply) => reply.end(Buffer.alloc(zip.length * 2))), true],
    [
      'too-big',
      () => {
        // No length is announced and the reply never ends, so the excess can be noticed only by
        // counting the bytes as they arrive.
        serveZip = (reply) => {
          reply.write(Buffer.alloc(zip.length));
          reply.write(Buffer.alloc(zip.length));
        };
      },
      true,
    ],
    [
      'network',
      () => {
        // Promises the full length, then drops the connection once 100 bytes are written.
        serveZip = (reply) => {
          reply.setHeader('content-length', zip.length);
          reply.write(zip.subarray(0, 100), () => reply.destroy());
        };
      },
      true,
    ],
  ])('fails with the code %s and leaves nothing behind', async (code, prepare, zipAsked) => {
    prepare();
    await expect(runtime().download()).rejects.toMatchObject({ code });
    expect(left()).toEqual([]);
    expect(asked.some((path) => path.endsWith('.zip'))).toBe(zipAsked);
  });

  test('says so where the disk is full', async () => {
    // The text `write` says nothing about a disk, so the expected message has to come from the
    // code `ENOSPC`.
    const full = Object.assign(new Error('write'), { code: 'ENOSPC' });
    const fetchImpl = () => Promise.reject(full);
    await expect(runtime({ fetchImpl }).download()).rejects.toThrow(/^The disk is full\./);
  });

  test('runs once at a time, can be cancelled, and starts afresh', async () => {
    const godot = runtime();
    expect(godot.cancel()).toBe(false);
    const whole = serveZip;
    // Sends a beginning and never ends, which holds the download open until it is cancelled.
    serveZip = (reply) => reply.write(zip.subarray(0, 100));
    const first = godot.download();
    // Waits until the zip is requested, so the checks below meet a download that is past its
    // checksums.
    await expect.poll(() => asked).toContain('/store/godot.zip');
    await expect(godot.download()).rejects.toMatchObject({ code: 'busy' });
    expect(godot.status()).toMatchObject({ downloading: true, progress: { phase: 'download' } });
    expect(godot.cancel()).toBe(true);
    await expect(first).rejects.toMatchObject({
      code: 'cancelled',
      message: 'Download cancelled.',
    });
    // Looked at only after `first` has rejected, as the job is cleared when the download itself
    // has ended, not at `cancel()`.
    expect(left()).toEqual([]);
    expect(godot.status().downloading).toBe(false);

    serveZip = whole;
    expect(await godot.download()).toMatchObject({ ok: true });
  });

  test('is not there for every computer', async () => {
    // The only pin here is `win32-x64`; the key `win32-arm64` finds none, hence a size of 0.
    const godot = runtime({ arch: 'arm64' });
    expect(godot.status()).toMatchObject({ supported: false, downloadBytes: 0 });
    await expect(godot.download()).rejects.toMatchObject({ code: 'unsupported' });
  });
});

describe("the player's own program", () => {
  test.each<[picked: string, exe: string, consoleExe: string | null]>([
    ['Godot.exe', 'Godot.exe', 'Godot_console.exe'],
    ['Godot_console.exe', 'Godot.exe', 'Godot_console.exe'],
    ['Alone.exe', 'Alone.exe', null],
    ['Only_console.exe', 'Only_console.exe', 'Only_console.exe'],
  ])('%s finds its twin', (picked, exe, consoleExe) => {
    // All four files exist in every case, so the result depends on the picked name alone.
    // `Only_console.exe` has no `Only.exe` beside it and therefore fills both places.
    for (const name of ['Godot.exe', 'Godot_console.exe', 'Alone.exe', 'Only_console.exe']) {
      writeFileSync(join(folder, name), '');
    }
    const godot = runtime({ getCustomExe: () => join(folder, picked) });
    expect(godot.resolve()).toEqual({
      ok: true,
      custom: true,
      exe: join(folder, exe),
      consoleExe: consoleExe && join(folder, consoleExe),
    });
  });

  test('may have gone, and the downloaded one takes its place', async () => {
    const exe = join(folder, 'gone.exe');
    // A variable, because the runtime asks for the picked program anew each time and must see the
    // change made by `keep`.
    let picked: string | null = exe;
    const godot = runtime({ getCustomExe: () => picked });
    expect(godot.status()).toMatchObject({
      installed: false,
      custom: true,
      message: `The Godot program you picked in Settings is missing: ${exe}`,
    });
    const keep = (chosen: string | null) => {
      picked = chosen;
    };
    // After the download `resolve()` still reports the missing pick, so the handler passes null to
    // `keep`; the status read after that finds the downloaded program.
    const reply = await requests(godot, { setCustomExe: keep })['godot-download']();
    expect(reply.status).toMatchObject({ installed: true, custom: false });
  });

  test('may be one that this computer has anyway, until another is picked', () => {
    const [spareExe, picked] = ['spare', 'picked'].map((name) => join(folder, name));
    for (const exe of [spareExe, picked]) writeFileSync(exe!, '');
    // Nothing is downloaded in this test, so the spare is reached; a picked program comes before
    // it.
    expect(runtime({ spareExe }).resolve()).toMatchObject({ ok: true, exe: spareExe });
    expect(runtime({ spareExe, getCustomExe: () => picked }).resolve()).toMatchObject({
      exe: picked,
    });
    expect(runtime({}).resolve()).toMatchObject({ ok: false });
  });

  // The programs are shell scripts, which Windows cannot start this way. In the last case `exec`
  // puts `sleep` in the shell's place, so the kill after 100 ms hits it directly instead of
  // leaving it running.
  test
    .skipIf(process.platform === 'win32')
    .each<[script: string, answer: object, timeoutMs?: number]>([
      ['echo warning; echo 4.6.stable; exit 1', { ok: true, version: '4.6.stable' }],
      [
        'echo 3.5.stable',
        {
          ok: false,
          message: 'That is not Godot 4 (version "3.5.stable"). Pick a Godot 4 program.',
        },
      ],
      ['exit 3', { ok: false, message: 'That program did not start like Godot (3).' }],
      [
        'exec sleep 600',
        { ok: false, message: expect.stringContaining('did not start like Godot') },
        100,
      ],
    ])('is asked what it is: %s', async (script, answer, timeoutMs) => {
    const exe = join(folder, 'program');
    writeFileSync(exe, `#!/bin/sh\n${script}\n`);
    // A newly written file is not executable, and without this the start itself would fail.
    chmodSync(exe, 0o755);
    // An undefined `timeoutMs` falls back to the default of 15 seconds.
    expect(await probeExe(exe, { timeoutMs })).toEqual(answer);
  });

  test.skipIf(process.platform === 'win32')('lies in a folder on a Mac', async () => {
    const app = join(folder, 'Godot 4.6.app');
    const exe = join(app, 'Contents', 'MacOS', 'Godot');
    writeFiles(app, { 'Contents/MacOS/Godot': '#!/bin/sh\necho 4.6.stable\n' });
    chmodSync(exe, 0o755);
    const setCustomExe = vi.fn();
    // The dialog returns the `.app` folder, while the setting must receive the program inside it.
    const dialogs = { openFile: async () => app };
    const reply = await requests(runtime(), { dialogs, setCustomExe })['godot-choose-exe']();
    expect(reply).toMatchObject({ ok: true, text: 'Using your Godot 4.6.stable' });
    expect(setCustomExe).toHaveBeenCalledWith(exe);
  });
});
