import { mkdirSync, utimesSync, writeFileSync } from 'node:fs';
import { basename, dirname, join } from 'node:path';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { type Display, openDisplay } from '../../../../test/helpers/display';
import { newFolder } from '../../../../test/helpers/folder';
import { describeGodot, realGodot } from '../../../../test/helpers/godot';
import { GodotRunner, type ToolConnection, type ToolContent } from '../../engines';
import { BuildShots } from './build-shots';
import { imageFromResult } from './data-url';

let folder: string;
beforeEach(() => {
  folder = newFolder();
});

const packed = Buffer.from('small');
const pictures = {
  // What is no picture is not packed.
  toJpeg: async (picture: Buffer) => (picture.subarray(1, 4).equals(PNG) ? packed : null),
};
const PNG = Buffer.from('PNG');
const PICTURE = Buffer.concat([Buffer.from([0x89]), PNG, Buffer.alloc(200)]).toString('base64');
const SMALL = `data:image/jpeg;base64,${packed.toString('base64')}`;

function shots(runner: Partial<Pick<GodotRunner, 'screenshot' | 'procKind'>> = {}) {
  return new BuildShots({
    runner: runner as GodotRunner,
    pictures,
    shotDir: join(folder, '.shots'),
    timeoutMs: 50,
  });
}

describeGodot('with a real Godot', () => {
  let display: Display;
  beforeEach(async () => {
    display = await openDisplay();
  });
  afterEach(() => display.close());

  test('two Builds in a row open the game three times, not four', async () => {
    const root = folder;
    writeFileSync(
      join(root, 'project.godot'),
      'config_version=5\n[application]\nrun/main_scene="res://main.tscn"\n[rendering]\nrenderer/rendering_method="gl_compatibility"\n',
    );
    writeFileSync(
      join(root, 'main.tscn'),
      '[gd_scene format=3]\n[node name="Main" type="ColorRect"]\noffset_right = 900.0\noffset_bottom = 500.0\n',
    );
    let windows = 0;
    const runner = new GodotRunner({ resolveExe: () => realGodot, env: display.env });
    const screenshot = runner.screenshot.bind(runner);
    runner.screenshot = (...args) => {
      windows++;
      return screenshot(...args);
    };
    const builds = shots(runner);
    const place = { root };
    expect(await builds.before('godot', place)).toBe(SMALL);
    writeFileSync(join(root, 'main.gd'), 'extends Node\n');
    expect(await builds.after('godot', place)).toBe(SMALL);
    expect(await builds.before('godot', place)).toBe(SMALL);
    expect(windows).toBe(2);
    expect(await builds.after('godot', place)).toBe(SMALL);
    expect(windows).toBe(3);
  });
});

test('a file that was saved since the last picture shows in a new one', async () => {
  const root = folder;
  writeFileSync(join(root, 'project.godot'), '');
  const taken: string[] = [];
  const builds = shots({
    screenshot: async (_root, { outFile }) => {
      taken.push(basename(outFile));
      mkdirSync(dirname(outFile), { recursive: true });
      writeFileSync(outFile, Buffer.from(PICTURE, 'base64'));
      return { ok: true, text: '', file: outFile };
    },
  });
  await builds.after('godot', { root });
  await builds.before('godot', { root });
  utimesSync(join(root, 'project.godot'), 1, Date.now() / 1000 + 5);
  await builds.before('godot', { root });
  expect(taken).toEqual(['build-after.png', 'build-before.png']);
});

test('nothing is pictured while the player plays, or before there is a game', async () => {
  const screenshot = () => Promise.reject(new Error('asked'));
  const place = { root: folder };
  expect(await shots({ screenshot }).before('godot', place)).toBeNull();
  writeFileSync(join(folder, 'project.godot'), '');
  expect(await shots({ procKind: 'play', screenshot }).after('godot', place)).toBeNull();
  expect(await shots({ screenshot }).after('godot', place)).toBeNull();
});

function studio(content: ToolContent[] | null, tool = 'screen_capture'): ToolConnection {
  return {
    connected: true,
    tools: [{ name: tool, inputSchema: {} }],
    callTool: () => (content ? Promise.resolve({ content }) : new Promise(() => {})),
  };
}

test('a Roblox place is pictured where Studio can', async () => {
  const image = { type: 'image', data: PICTURE, mimeType: 'image/png' };
  expect(await shots().before('roblox', { conn: studio([image]) })).toBe(SMALL);
  expect(await shots().after('roblox', { conn: studio(null) })).toBeNull();

  // What the desktop cannot pack goes as it is, unless it is big.
  const odd = (size: number) => ({ type: 'image', data: 'A'.repeat(size), mimeType: 'image/gif' });
  expect(await shots().before('roblox', { conn: studio([odd(200)]) })).toBe(
    `data:image/png;base64,${'A'.repeat(200)}`,
  );
  expect(await shots().before('roblox', { conn: studio([odd(2_000_000)]) })).toBeNull();

  const old = studio([], 'execute_luau');
  const builds = shots();
  expect(await builds.before('roblox', { conn: old })).toBeNull();
  expect(builds.robloxNote(studio([]))).toBeNull();
  expect(builds.robloxNote(old)).toMatch(/^No before\/after pictures: /);
  expect(builds.robloxNote(old)).toBeNull();
});

test.each<[string, ToolContent, boolean]>([
  ['a resource', { type: 'resource', resource: { blob: PICTURE, mimeType: 'image/png' } }, true],
  ['a sound', { type: 'resource', resource: { blob: PICTURE, mimeType: 'audio/ogg' } }, false],
  ['a text', { type: 'text', text: `Here: data:image/png;base64,${PICTURE} !` }, true],
  ['a short text', { type: 'text', text: 'data:image/png;base64,AAAA' }, false],
  ['a tiny image', { type: 'image', data: 'AAAA', mimeType: 'image/png' }, false],
])('%s in a result is a picture: %s', (_what, item, is) => {
  const picture = imageFromResult({ content: [{ type: 'text', text: 'ok' }, item] });
  expect(picture).toEqual(is ? { data: PICTURE, mimeType: 'image/png' } : null);
});
