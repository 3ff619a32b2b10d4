/*
 * Follows one Godot game from the wish through a question, a stopped Build and an Undo to a
 * restart of the application. The three tests share the account, the game and the folder, so they
 * have to run in order. Results are checked in three places: the texts of the window, settings.gd,
 * and the display, where isLava tells by colour whether the game is being shown.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type Application, startApplication } from '../helpers/application';
import { type Display, openDisplay } from '../helpers/display';
import { newFolder } from '../helpers/folder';
import { describeGodot } from '../helpers/godot';
import { processesWith } from '../helpers/processes';
import { findProgram } from '../helpers/programs';
import { Player } from './player';

/** Without a graphics card, a busy machine draws the first picture late. */
const SOON = { timeout: 120_000, interval: 250 };

describeGodot('a Godot game', () => {
  let display: Display;
  let app: Application;
  let player: Player;
  /** What stays on the computer between two starts. */
  const computer = newFolder();
  const game = join(computer, 'home', 'Desktop', 'MyWebGame');
  const settings = () => readFileSync(join(game, 'settings.gd'), 'utf8');

  // Needs an open display. The server keeps its state in the same folder as the user data and the
  // home, so the account outlives a restart too.
  async function start(): Promise<void> {
    app = await startApplication({
      userData: join(computer, 'user-data'),
      home: join(computer, 'home'),
      server: { stateFolder: join(computer, 'server') },
      env: {
        DISPLAY: display.env.DISPLAY!,
        BVL_GODOT: findProgram('godot'),
      },
    });
    player = new Player(app.page);
  }

  beforeAll(async () => {
    display = await openDisplay();
    await start();
  });
  afterAll(async () => {
    await app?.quit();
    display.close();
  });

  test('comes from a wish of a new player, who asks meanwhile and then plays it', async () => {
    await player.signUp('mia');
    await player.press('Use Mobile Builder instead');
    await player.build('a game where a cat jumps over lava');
    await player.sees('Checking your game for mistakes');
    // Asked while the Build is still checking the game, so the answer has to come without breaking
    // it off.
    await player.ask('how do I jump?');
    await player.reads('Space');
    await player.reads('All done!');

    const chat = await player.chat();
    // The s flag lets the dot cross line breaks. The pattern also fixes the order: question,
    // answer, then the finished game.
    expect(chat).toMatch(/how do I jump\?.*Space.*Cat Jumps over Lava/s);
    expect(chat).toContain('No mistakes found!');
    expect(chat).toContain('Auto-check: no mistakes found');
    await player.press('OK');
    await player.press('▶ Play');
    await expect.poll(() => display.share(isLava), SOON).toBeGreaterThan(0.2);
  });

  test('keeps what a stopped Build did, goes on from there, and comes back by Undo', async () => {
    const before = settings();
    await player.build('add 3 ghosts that chase me');
    // Stopping at the check, and not earlier, means that the ghosts are already in settings.gd.
    await player.sees('Checking your game for mistakes');
    await player.press('Stop');
    await player.reads('Stopped.');
    expect(settings()).toMatch(/"ghost".*"count":3/);

    await player.press('Continue Build');
    await player.reads('All done!');
    expect(settings()).toMatch(/"ghost".*"count":3/);

    // The 2 stands for the first game and the ghosts: the stopped Build and its continuation count
    // as one. A single Undo therefore leads back to the file as it was before the ghosts.
    await player.press('↶ Undo last Build (2)');
    await player.press('Undo');
    await player.reads('Undid "add 3 ghosts that chase me"');
    expect(settings()).toBe(before);
  });

  test('is there after a restart, with all that is known about it', async () => {
    // Reads both fields from the dialog and closes it with Escape, so that it does not cover the
    // buttons pressed next.
    const known = async () => {
      await player.press('🧠 Game memory');
      await app.page.getByRole('dialog', { name: 'Game memory' }).waitFor();
      const summary = await app.page.getByLabel('What this game is').inputValue();
      const talks = await app.page.getByLabel('Past talks').inputValue();
      await app.page.keyboard.press('Escape');
      return { summary, talks };
    };
    const before = await known();
    expect(before.talks).toContain('a game where a cat jumps over lava');
    expect(await app.quit()).toBe(0);
    // No process that belongs to the game's folder may outlive the application.
    expect(processesWith(game)).toEqual([]);
    // The lava has to be gone here, so that the lava seen after the restart can come from the new
    // run alone.
    expect(display.share(isLava)).toBe(0);

    await start();
    expect(await known()).toEqual(before);
    await player.press('▶ Play');
    await expect.poll(() => display.share(isLava), SOON).toBeGreaterThan(0.2);
  });
});

const isLava = (red: number, green: number, blue: number) =>
  red > 200 && green > 60 && green < 200 && blue < 130;
