import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import { beforeEach, expect, test } from 'vitest';
import { newFolder } from '../../../test/helpers/folder';
import type { MemoryReply } from '../../common/games/game-memory';
import { BuildSession } from '../ai';
import { FileSandbox } from '../engines';
import { OpenGame } from './game-context';
import { gameMemoryHandlers } from './game-memory-handlers';

let folder: string;
let sandbox: FileSandbox | null;
let building: boolean;
let panel: ReturnType<typeof gameMemoryHandlers>;
beforeEach(() => {
  folder = newFolder();
  sandbox = new FileSandbox(join(folder, 'Game-1'));
  building = false;
  const engines = {
    engine: 'godot' as const,
    activeConn: () => null,
    readySandbox: () => sandbox,
  };
  const game = new OpenGame({
    engines,
    session: new BuildSession('godot'),
    userData: folder,
    log: () => {},
  });
  panel = gameMemoryHandlers({ game, isBuilding: () => building });
});

/** The panel as it opens. */
async function opened(): Promise<MemoryReply & { ok: true }> {
  const reply = await panel['memory-get']();
  if (!reply.ok) throw new Error(reply.text);
  return reply;
}

test('the player reads, edits and clears what the AI remembers', async () => {
  const { key, ...rest } = await opened();
  expect(rest).toMatchObject({
    name: 'Game-1',
    engine: 'godot',
    where: 'Saved in your project folder (.bvl/memory.json).',
    view: { empty: true, chars: 0 },
  });
  expect(await panel['memory-save']({ key, summary: 'A race', style: 'red\nred' })).toMatchObject({
    ok: true,
    text: 'Game memory saved.',
    view: { summary: 'A race', style: 'red', empty: false },
  });
  expect((await opened()).view.summary).toBe('A race');
  expect(await panel['memory-clear'](key)).toMatchObject({
    text: 'Game memory cleared.',
    view: { empty: true },
  });
  expect((await opened()).view.empty).toBe(true);
});

test('a panel that was left open changes no other game', async () => {
  const { key } = await opened();
  sandbox = new FileSandbox(join(folder, 'Game-2'));
  const text = 'Another game is open now. Open Game memory again.';
  expect(await panel['memory-save']({ key, summary: 'A race' })).toEqual({ ok: false, text });
  expect(await panel['memory-clear'](key)).toEqual({ ok: false, text });
  expect((await opened()).view.empty).toBe(true);
});

test('says why nothing was saved', async () => {
  const { key } = await opened();
  building = true;
  expect(await panel['memory-clear'](key)).toEqual({
    ok: false,
    text: 'Please wait until the build finishes.',
  });
  building = false;
  mkdirSync(join(folder, 'Game-1', '.bvl', 'memory.json', 'x'), { recursive: true });
  expect(await panel['memory-save']({ key, summary: 'A race' })).toEqual({
    ok: false,
    text: expect.stringMatching(/^Could not save the game memory: \w+/),
  });
  sandbox = null;
  expect(await panel['memory-get']()).toEqual({ ok: false, text: 'Open a project folder first.' });
});
