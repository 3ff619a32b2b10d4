/*
 * Starts the application with Godot on a display of its own and checks the ready-made game that
 * needs no account. The first test presses its way there and recognises the running game by the
 * colour that isSpawn accepts. The second talks to the bridge directly and counts on the game made
 * by the first, so the two have to run in this order.
 */
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type Application, startApplication } from '../helpers/application';
import { type Display, openDisplay } from '../helpers/display';
import { describeGodot } from '../helpers/godot';
import { findProgram } from '../helpers/programs';
import { Player } from './player';

describeGodot('a first game', () => {
  let display: Display;
  let app: Application;
  beforeAll(async () => {
    display = await openDisplay();
    app = await startApplication({
      env: { DISPLAY: display.env.DISPLAY!, BVL_GODOT: findProgram('godot')! },
    });
  });
  afterAll(async () => {
    await app?.quit();
    // Closed after the application, which draws on it.
    display.close();
  });

  test('is there in three presses, without an account, and plays', async () => {
    const player = new Player(app.page);
    await player.press('Look around first');
    await player.press('Use Mobile Builder instead');
    await player.press(/Build my first game/);
    // Looks every 250 ms until more than 2 % of the display has the colour of the starting place.
    await expect.poll(() => display.share(isSpawn), { interval: 250 }).toBeGreaterThan(0.02);
    await player.reads('Sky Obby is YOUR game now');
  });

  test('and another copy of it are two games, each with its versions and its name', async () => {
    const again = await app.ask((bvl) => bvl.starterStart('sg-obby'));
    expect(again).toMatchObject({
      ok: true,
      root: join(app.home, 'Desktop', 'MyWebGame', 'Game-2'),
    });
    const games = await app.ask((bvl) => bvl.myGamesList());
    // An array has to match in length too, so there are exactly two games, and they may share a
    // name.
    expect(games).toMatchObject({ ok: true, games: [{ name: 'Sky Obby' }, { name: 'Sky Obby' }] });
    expect(games).toMatchObject({ current: (again as { id: string }).id });
    const versions = () =>
      app.ask(async (bvl) => {
        const open = await bvl.myGamesCurrent();
        // Gives false while no game is open, so the poll tries again instead of failing.
        return open.ok && bvl.myGamesVersions(open.id);
      });
    await expect.poll(versions).toMatchObject({ versions: [{ label: 'Ready-to-play game' }] });
    const memory = await app.ask((bvl) => bvl.memoryGet());
    expect(JSON.stringify(memory)).toContain('Beat your best time!');
  });
});

/** The bright blue of the place where the player stands at the start. */
const isSpawn = (red: number, green: number, blue: number) =>
  red < 70 && green > 140 && green < 200 && blue > 230;
