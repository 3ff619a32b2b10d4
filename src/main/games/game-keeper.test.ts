/*
 * Drives GameKeeper.keepVersion with a snapshot that can be made to fail, and counts the messages
 * that reach the player. Only keepVersion is called, which sends nothing but trouble, so each
 * entry in told is one warning.
 */
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { newFolder, writeFiles } from '../../../test/helpers/folder';
import { folderGame } from '../build';
import { GameKeeper } from './game-keeper';
import { openLibrary } from './library';

test('the player reads once that the disk is full, until a version could be kept again', () => {
  const root = newFolder();
  const library = openLibrary({
    userData: join(newFolder(), 'user-data'),
    call: async () => ({ ok: false, status: 0, j: {}, stale: false }),
    player: () => null,
    isBuilding: () => false,
    tell() {},
    log() {},
  });
  const told: unknown[] = [];
  const keeper = new GameKeeper({
    library,
    game: { gameCtx: async () => null, gameEngine: () => 'godot' },
    isBuilding: () => false,
    send: (_channel, ...value) => void told.push(value[0]),
    log() {},
  });
  const { snapshot } = library.versions;
  let isFull = false;
  library.versions.snapshot = (...game) => {
    if (isFull) throw Object.assign(new Error('write'), { code: 'ENOSPC' });
    // Taken off its object, the method has lost its this, so it is given back here.
    return snapshot.apply(library.versions, game);
  };
  const keep = (state: string) => {
    writeFiles(root, { 'project.godot': state });
    return keeper.keepVersion(folderGame('godot', root, 'Lava'), 'Build');
  };

  const counts = [false, true, true, false, true].map((full, at) => {
    isFull = full;
    expect(keep(`${at}`) === null).toBe(full);
    return told.length;
  });
  // The second failure in a row has the same text and stays silent; the success in round four
  // clears toldTrouble, so round five tells it again.
  expect(counts).toEqual([0, 1, 1, 1, 2]);
  expect(told[0]).toContain('could not keep how it is now: The disk is full. Make some room');
});
