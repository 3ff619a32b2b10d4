import { existsSync, readdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { createServerClient } from '../../src/main/app';
import { kitHandlers } from '../../src/main/kit';
import { describeBlender, realBlender } from '../helpers/blender';
import { newFolder } from '../helpers/folder';
import { describeGodot, realGodot } from '../helpers/godot';
import { type LocalServer, localServer } from './local-server';

let server: LocalServer;
let token: string;
beforeAll(async () => {
  server = await localServer();
  await server.register('Mia');
  token = (await server.login('Mia')).j.token;
});
afterAll(() => server.close());

type Services = Parameters<typeof kitHandlers>[0];

/**
 * `services` is spread last and so wins over the defaults. Each call gets a new `userData` folder
 * unless one is passed in.
 */
const handlers = (services: Partial<Services> = {}) =>
  kitHandlers({
    api: createServerClient(server.url(), '1.0.0'),
    token: () => token,
    isBuilding: () => false,
    dialogs: { openFile: async () => null },
    // Null means that the program is not set up, which the status reports as left out, not as a
    // failure.
    godotExe: () => null,
    blenderExe: () => null,
    setBlenderExe: () => {},
    userData: newFolder(),
    version: '1.0.0',
    ...services,
  });

test('the check passes without Godot and Blender, and says what it left out', async () => {
  expect(await handlers()['kit-status']()).toMatchObject({
    ok: true,
    blender: false,
    text: expect.stringMatching(
      /^Vellumo 1\.0\.0 — KIT 1: \d+ indexed records\. .* Godot runtime: not checked\. Blender refinement: not configured\. /,
    ),
  });
});

describeGodot('with a real Godot', () => {
  const godotExe = () => (realGodot.ok ? realGodot.exe : null);

  test('a model that Godot complains about fails the check', async () => {
    const folder = newFolder();
    const complains = join(folder, 'godot');
    // A fake Godot that prints the success marker and an error as well, to show that the marker
    // alone is not enough. The mode makes the script executable.
    writeFileSync(complains, '#!/bin/sh\necho KIT_RUNTIME_IMPORT_OK\necho "ERROR: no"\n', {
      mode: 0o755,
    });
    expect(await handlers({ godotExe: () => complains })['kit-status']()).toMatchObject({
      ok: false,
      text: 'KIT check: KIT model did not pass the Godot runtime import check.',
    });
  });

  describeBlender('and Blender', () => {
    test('the chair is loaded and refined, and nothing is left outside its folder', async () => {
      const userData = newFolder();
      const services = { godotExe, blenderExe: realBlender, userData };
      const status = await handlers(services)['kit-status']();
      expect(status.text).toContain('Godot runtime: passed. Blender refinement: passed.');
      expect(status).toMatchObject({
        report: { refined_geometry: { vertices: expect.any(Number) } },
      });
      const [check] = readdirSync(join(userData, 'kit-checks'));
      // Godot's own data has to land inside the folder of this check, under the `userData` made
      // for the test.
      expect(existsSync(join(userData, 'kit-checks', check!, 'godot-data', 'godot'))).toBe(true);
    });
  });
});

test('the catalog answers the player, and reads nothing but texts', async () => {
  const ask = handlers()['kit-library'];
  // A negative offset must not break the search; it still answers with entries.
  const search = { action: 'search', query: 'godot', kind: 'documentation', offset: -5 } as const;
  const { client_version, assets } = (await ask(search)) as Record<string, unknown>;
  expect(client_version).toBe('1.0.0');
  const read = (id: string) => ask({ action: 'read', id });
  const { id } = (assets as { id: string }[])[0]!;
  expect(await read(id)).toMatchObject({ id, kind: 'reference', verified: true });
  await expect(read('own-bed')).rejects.toThrow('This entry has no connected text reader.');
  await expect(read('x'.repeat(241))).rejects.toThrow('Invalid asset ID');
  // Without a token even `info` is refused, for an id that was readable a moment ago.
  const signedOut = handlers({ token: () => null })['kit-library'];
  await expect(signedOut({ action: 'info', id })).rejects.toThrow('Sign in to Vellumo first.');
});

// Capitals in the ending are fine, the launcher is refused, a Mac bundle is turned into the
// program inside it with its trailing slash dropped, and null stands for a dialog closed without a
// choice.
test.each([
  ['/opt/Blender.EXE', '/opt/Blender.EXE'],
  ['/opt/blender-launcher.exe', undefined],
  ['/Applications/Blender 3.app/', '/Applications/Blender 3.app/Contents/MacOS/Blender'],
  [null, undefined],
])('of the chosen file %s, this is kept: %s', async (file, kept) => {
  // Stays undefined unless the handler stores something, so a refused file also proves that no
  // path was saved.
  let stored: string | undefined;
  const services = {
    dialogs: { openFile: async () => file },
    setBlenderExe: (exe: string) => {
      stored = exe;
    },
  };
  expect((await handlers(services)['kit-choose-blender']()).ok).toBe(kept !== undefined);
  expect(stored).toBe(kept);
});
