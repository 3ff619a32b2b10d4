import { existsSync, mkdirSync, readdirSync, rmSync, symlinkSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type Application, startApplication } from '../helpers/application';
import { type Display, openDisplay } from '../helpers/display';
import { describeGodot } from '../helpers/godot';
import { processesWith } from '../helpers/processes';
import { findProgram } from '../helpers/programs';
import { HOSTILE_GAMES, type HostileGame, MAIN_SCENE, PROJECT } from './hostile-games';

describeGodot('a game from a stranger', () => {
  let display: Display;
  let app: Application;
  let game: string;
  beforeAll(async () => {
    display = await openDisplay();
    app = await startApplication({
      env: { DISPLAY: display.env.DISPLAY! },
      settings: { engine: 'godot', godotExe: findProgram('godot') },
    });
    game = join(app.home, 'Desktop', 'MyWebGame');
  });
  afterAll(async () => {
    await app?.quit();
    display.close();
  });

  /** Lays the game into the folder that is open, in place of the one before. */
  function lay({ files, links = {} }: Pick<HostileGame, 'files' | 'links'>): void {
    for (const name of readdirSync(game)) rmSync(join(game, name), { recursive: true });
    const all = {
      'project.godot': PROJECT,
      'main.tscn': MAIN_SCENE,
      'main.gd': 'extends Node\n',
      ...files,
    };
    for (const [path, text] of Object.entries(all)) {
      const file = join(game, path);
      mkdirSync(dirname(file), { recursive: true });
      if (text !== null) writeFileSync(file, text);
    }
    for (const [path, target] of Object.entries(links)) symlinkSync(target, join(game, path));
  }

  const play = () => app.ask((bvl) => bvl.godotPlay());

  test.each(Object.entries(HOSTILE_GAMES))('with %s does not start', async (_what, hostile) => {
    lay(hostile);
    const { ok, text } = await play();
    expect(text!.split('\n')).toContain(`- ${hostile.finding}`);
    expect(ok).toBe(false);
    expect(existsSync(join(game, '.godot'))).toBe(false);
  });

  test('starts without what was made for Godot elsewhere', async () => {
    lay({ files: { '.godot/extension_list.cfg': 'res://notes.txt', 'notes.txt': '' } });
    expect(await play()).toMatchObject({ ok: true });
    expect(processesWith(game)).not.toEqual([]);
    expect(existsSync(join(game, '.godot', 'extension_list.cfg'))).toBe(false);
  });
});
