import { join } from 'node:path';
import { afterAll, expect, test } from 'vitest';
import { type Application, startApplication } from '../helpers/application';
import { type Display, openDisplay } from '../helpers/display';
import { describeGodot } from '../helpers/godot';
import { processesWith } from '../helpers/processes';
import { findProgram } from '../helpers/programs';

describeGodot('a Build with a real Godot', () => {
  let display: Display;
  let app: Application;
  async function start() {
    display = await openDisplay();
    app = await startApplication({
      env: { DISPLAY: display.env.DISPLAY! },
      settings: {
        engine: 'godot',
        godotExe: findProgram('godot'),
      },
      server: {
        script: [
          { calls: [{ name: 'write_file', args: { path: 'tower.gd', content: BROKEN } }] },
          {
            text: 'Here is your tower.\nMemory: A tower to climb | style: red | decided: no enemies',
          },
          {
            calls: [
              {
                name: 'write_file',
                args: { path: 'tower.gd', content: BROKEN.replace('(:', '():') },
              },
            ],
          },
          { text: 'Mended.' },
          { calls: [{ name: 'write_file', args: { path: 'main.gd', content: FROZEN } }] },
          { text: 'It is cold now.' },
        ],
      },
    });
    await app.signUp('mia');
  }

  async function end() {
    await app?.quit();
    display?.close();
  }
  afterAll(end);

  // A machine that is busy with other tests may be too slow for a picture: then all begins anew.
  test('is checked, mended once, pictured and remembered', { retry: 2 }, async () => {
    await end();
    await start();
    // Before it there is nothing to mend, and nothing to pay for.
    expect(await app.ask((bvl) => bvl.fixCheck())).toMatchObject({ ran: false, count: 0 });
    const result = await app.ask((bvl) => bvl.build('a tower to climb'));
    expect(result).toMatchObject({
      ok: true,
      done: true,
      text: 'Here is your tower.',
      check: { clean: false, fixed: true, left: 0 },
      undo: { count: 1, label: 'a tower to climb' },
      shots: { before: null, after: expect.stringMatching(/^data:image\/jpeg;base64,/) },
    });
    expect(result.check!.text).toMatch(/^Auto-check: found and fixed /);

    const requests = app.server!.aiRequests;
    expect(requests).toHaveLength(4);
    expect(new Set(requests.map(({ id }) => id!.split('-')[0])).size).toBe(1);
    expect(requests[2]!.chat.messages.at(-1)!.content).toMatch(
      /^Auto-check after the build found these problems:\n- .*tower\.gd:3 .* Its line: func climb\(:\n/,
    );
    expect(await app.ask((bvl) => bvl.memoryGet())).toMatchObject({
      view: { summary: 'A tower to climb', style: 'red', decisions: 'no enemies' },
    });
  });

  test('is checked no longer than the player waits', async () => {
    const build = app.ask((bvl) => bvl.build('a game that freezes'));
    const root = join(app.home, 'Desktop', 'MyWebGame');
    const tries = () => processesWith(root).some((line) => line.includes('--bvl-run'));
    await expect.poll(tries).toBe(true);
    await app.ask((bvl) => bvl.stop());
    await expect.poll(tries).toBe(false);
    expect(await build).toMatchObject({ done: true, stopped: true, check: null });
  });

  test('leaves no game window open when the application ends', async () => {
    expect(await app.ask((bvl) => bvl.godotPlay())).toMatchObject({ ok: true });
    const root = join(app.home, 'Desktop', 'MyWebGame');
    expect(processesWith(root)).not.toEqual([]);
    expect(await app.quit()).toBe(0);
    expect(processesWith(root)).toEqual([]);
  });
});

const FROZEN = `extends Node3D

func _process(_delta: float) -> void:
	while true:
		pass
`;
const BROKEN = 'extends Node\n\nfunc climb(:\n\tpass\n';
