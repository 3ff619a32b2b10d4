import { mkdirSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { temporaryFolder } from '../../../../test/godot/real-godot';
import { FileSandbox } from '../sandbox/file-sandbox';
import { resultText } from '../tool-connection';
import { GodotConn } from './godot-conn';
import { OutputCapture } from './godot-process';
import { mainScene, windowSize } from './project-file';
import { GodotRunner } from './runner';

let game: ReturnType<typeof temporaryFolder>;
beforeEach(() => {
  game = temporaryFolder();
});
afterEach(() => game.remove());

function write(file: string, text = ''): void {
  mkdirSync(dirname(join(game.path, file)), { recursive: true });
  writeFileSync(join(game.path, file), text);
}

const noGodot = () =>
  ({ ok: false, custom: false, message: 'Godot is not downloaded yet.' }) as const;

test('without a Godot program, the AI is told to build on with care', async () => {
  write('project.godot', 'config_version=5');
  const runner = new GodotRunner({ resolveExe: noGodot });
  const conn = new GodotConn(new FileSandbox(game.path), { runner, shotDir: game.path });
  for (const tool of ['check_project', 'run_game']) {
    const out = resultText(await conn.callTool(tool));
    expect(out).toMatch(/^ERROR: Godot is not downloaded yet, so the game could not be tested\./);
    expect(conn.doneStatus(tool, out, true)).toBe('Godot is not downloaded, so I can’t test yet.');
  }
  // Pictures were not allowed, so there is no such tool.
  expect(conn.tools).toHaveLength(8);
  expect(resultText(await conn.callTool('screenshot'))).toBe('ERROR: Unknown tool screenshot');
});

test('refuses dangerous code, in the editor only where that runs code by itself', async () => {
  const runner = new GodotRunner({
    resolveExe: noGodot,
  });
  write('project.godot', 'config_version=5');
  write('bad.gd', 'extends Node\nfunc _ready():\n\tOS.execute("ls", [])\n');
  const refusal = [
    'Not running this project, because some code is not allowed in Vellumo games:',
    '- bad.gd:3: runs other programs or changes the computer',
    'Remove that code (games must not run programs, use the network or touch files outside the game) and try again.',
  ].join('\n');
  expect(await runner.play(game.path)).toEqual({ ok: false, text: refusal });

  const started: string[][] = [];
  const editing = new GodotRunner({
    resolveExe: () => ({ ok: true, custom: true, exe: 'godot', consoleExe: null }),
    start: ((_exe: string, args: string[]) => {
      started.push(args);
      throw new Error('not now');
    }) as never,
  });
  await expect(editing.openEditor(game.path)).rejects.toThrow('not now');
  expect(started).toEqual([['--editor', '--path', game.path]]);
  write('tool.gd', '@tool\nextends Node\n');
  expect(await editing.openEditor(game.path)).toEqual({ ok: false, text: refusal });
});

test.each([
  ['the one that is set', 'res://scenes/menu.tscn', 'res://scenes/menu.tscn'],
  ['none when Godot finds it by its id', 'uid://abc', null],
  ['a main scene at the top when the set one is missing', 'res://gone.tscn', 'res://main.tscn'],
  ['never one outside the game', 'res://../outside.tscn', 'res://main.tscn'],
])('Play names %s', (_name, set, expected) => {
  const root = join(game.path, 'game');
  write('outside.tscn');
  for (const scene of ['a/main', 'arena', 'main', 'scenes/menu']) write(`game/${scene}.tscn`);
  write('game/project.godot', `[application]\nrun/main_scene="${set}"\n`);
  expect(mainScene(root)).toBe(expected);
});

test('takes the window size from the project, within reason', () => {
  write('project.godot', 'window/size/viewport_width = 5000\n');
  expect(windowSize(game.path)).toBe('3840x648');
});

test('keeps the start and the end of a flood of output', () => {
  const output = new OutputCapture();
  for (let i = 0; i < 100; i++) output.add(String(i % 10).repeat(10_000));
  const [head, skipped, tail] = output.text.split('\n');
  expect(head).toHaveLength(204_800);
  expect(skipped).toBe('...[692800 bytes of repeated output skipped]...');
  expect(tail).toHaveLength(102_400);
  expect(output.truncated).toBe(true);
});
