import { appendFileSync, readdirSync, readFileSync, statSync } from 'node:fs';
import { createServer } from 'node:net';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { Bridge } from '../../src/common/bridge';
import { sampleWorld, startRoblox } from '../../src/server/roblox';
import { type Application, startApplication } from '../helpers/application';
import { type Display, openDisplay } from '../helpers/display';
import { describeGodot } from '../helpers/godot';
import { findProgram } from '../helpers/programs';
import { Player } from './player';

declare const window: { bvl: Bridge };

/** Without a graphics card, a busy machine draws the first picture late. */
const SOON = { timeout: 120_000, interval: 250 };

describeGodot('a game from Roblox', () => {
  let display: Display;
  let roblox: Awaited<ReturnType<typeof startRoblox>>;
  let app: Application;
  let player: Player;
  /** The tokens that Roblox gave out or took. */
  const tokens = new Set<string>();
  const dialog = (name: string) => app.page.getByRole('dialog', { name });

  beforeAll(async () => {
    display = await openDisplay();
    roblox = await startRoblox({
      world: sampleWorld(),
      packed: true,
      log: console.error,
      intercept: ({ headers }) => {
        const token = headers.authorization?.replace('Bearer ', '');
        if (token) tokens.add(token);
        return undefined;
      },
    });
    app = await startApplication({
      env: {
        DISPLAY: display.env.DISPLAY!,
        BVL_GODOT: findProgram('godot'),
        BVL_ROBLOX_API: roblox.url,
        ROBLOX_OAUTH_CLIENT_ID: 'of-this-test',
      },
    });
    player = new Player(app.page);
  });
  afterAll(async () => {
    await app?.quit();
    await roblox?.close();
    display.close();
  });

  /** What the player's own browser does with the address that it is told to open. */
  async function useBrowser(): Promise<string> {
    const calls = () => readFileSync(join(app.userData, 'desktop-calls.jsonl'), 'utf8');
    await expect.poll(calls, SOON).toContain('/oauth/v1/authorize');
    const address = calls().match(/"url":"([^"]*authorize[^"]*)"/)![1]!;
    return (await fetch(address)).text();
  }

  test('comes over with what the player owns, and plays', async () => {
    const { page } = app;
    await player.signUp('mia');
    await player.press('Use Mobile Builder instead');
    await page.click('#myGamesBtn');
    await page.getByRole('button', { name: 'Import from Roblox' }).click();
    const panel = dialog('Import from Roblox');
    await expect.poll(isPortFree, SOON).toBe(true);
    await panel.getByRole('button', { name: 'Sign in with Roblox' }).click();
    expect(await useBrowser()).toContain('You can close this tab and go back to Vellumo.');
    await panel.getByText('Signed in to Roblox as Sunny (@sunny_builder)').waitFor();
    await panel.getByText('Desert Race').click();
    await panel.getByRole('button', { name: 'Import selected game' }).click();
    await panel.getByText('Imported “Rainbow Steps”. It is in My games').waitFor();
    await panel.getByText('3 of your assets copied, 1 pieces by other creators').waitFor();
    await panel.getByRole('button', { name: 'Close' }).click();

    const card = dialog('My games').locator('.myCard', { hasText: 'Rainbow Steps' });
    await card.getByRole('button', { name: 'Play' }).click();
    await expect.poll(() => display.share(isGrass), SOON).toBeGreaterThan(0.2);
    expect(display.share(isRoof)).toBeGreaterThan(0.002);
  });

  test('is in My games again after it was deleted and imported anew', async () => {
    const imported = async () => {
      const list = await app.ask((bvl) => bvl.myGamesList());
      return list.ok ? list.games.filter((each) => each.imported) : [];
    };
    const [game] = await imported();
    await app.page.evaluate((id) => window.bvl.myGamesDelete(id), game!.id);
    expect(await imported()).toEqual([]);
    await app.ask((bvl) => bvl.rbxImportRun(['4100']));
    await expect.poll(imported, SOON).toMatchObject([{ id: game!.id }]);
  });

  test('leaves no token behind', () => {
    expect(tokens.size).toBeGreaterThan(0);
    const files = [...filesBelow(app.userData), ...filesBelow(app.home)];
    const texts = [app.output(), ...files.map((path) => readFileSync(path, 'latin1'))];
    for (const token of tokens) expect(texts.filter((text) => text.includes(token))).toEqual([]);
  });

  test('does not start once its machine code is another', async () => {
    const list = await app.ask((bvl) => bvl.myGamesList());
    const game = list.ok ? list.games.find((each) => each.imported) : undefined;
    const [library] = filesBelow(app.home).filter((path) => path.endsWith('.so'));
    appendFileSync(library!, 'x');
    const reply = await app.page.evaluate((id) => window.bvl.myGamesPlay(id), game!.id);
    expect(reply.ok).toBe(false);
    expect(reply.text).toContain('quarnel.linux.x86_64.so');
  });
});

function filesBelow(folder: string): string[] {
  return readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .map((name) => join(folder, name))
    .filter((path) => statSync(path, { throwIfNoEntry: false })?.isFile());
}

/** Roblox knows one address to send the browser back to; another run of this test may be using it. */
function isPortFree(): Promise<boolean> {
  return new Promise((answer) => {
    const server = createServer();
    server.on('error', () => answer(false));
    server.listen(53682, '127.0.0.1', () => server.close(() => answer(true)));
  });
}

const isGrass = (red: number, green: number, blue: number) => green > red + 30 && green > blue + 40;
const isRoof = (red: number, green: number, blue: number) => red > green + 80 && red > blue + 80;
