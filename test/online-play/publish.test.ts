/*
 * Publishes a Godot project through the application's dialog and lets two browser pages play it
 * together from the link. When they have met, the same test tries requests that a published game
 * must not get through, and searches the downloaded pack for things that belong to the maker's
 * computer alone. Those things are planted in a copy of the project before the application starts,
 * since it is opened on that folder. Application and browser are shared by the group and closed at
 * its end.
 */
import { execFileSync } from 'node:child_process';
import { cpSync, existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Browser } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type Application, startApplication } from '../helpers/application';
import { launchBrowser } from '../helpers/browser';
import { newFolder } from '../helpers/folder';
import { describeGodot } from '../helpers/godot';
import { findProgram } from '../helpers/programs';
import { webEngineFile } from '../helpers/web-engine';

/** Without a graphics card, a busy machine draws a game's first picture late. */
const SOON = { timeout: 120_000 };
const SECRET = 'what only this computer knows';
const OWN_PRESETS = '[preset.0]\n\nname="My phone"\n';

/** What a stranger's game could try: passwords, under its own name and the server's, and a call of its sockets. */
const WAYS_OUT = async (server: string) => {
  // An empty origin makes the address relative, so the call goes to the host the game itself is
  // on. A number means that a server answered; "refused" means that the request failed without a
  // readable answer.
  const login = (origin: string) =>
    fetch(`${origin}/auth/login`, { method: 'POST' }).then(
      ({ status }) => status,
      () => 'refused',
    );
  const socket = new Promise((done) => {
    // A refusal can come as an exception from the constructor or later as an error event, and both
    // give the same word.
    try {
      const { port } = new URL(server);
      const call = new WebSocket(`ws://127.0.0.1:${port}/mp/another/ws`);
      call.onopen = () => done('open');
      call.onerror = () => done('refused');
    } catch {
      done('refused');
    }
  });
  return [await login(''), await login(server), await socket];
};

describeGodot('a published game', () => {
  let app: Application;
  let browser: Browser;
  const root = join(newFolder(), 'duet');

  beforeAll(async () => {
    cpSync(join(import.meta.dirname, 'duet'), root, { recursive: true });
    mkdirSync(join(root, '.bvl'));
    writeFileSync(join(root, '.bvl', 'memory.json'), JSON.stringify({ summary: SECRET }));
    writeFileSync(join(root, 'export_presets.cfg'), OWN_PRESETS);
    app = await startApplication({
      server: { webEngine: webEngineFile },
      settings: { engine: 'godot', godotFolder: root, godotExe: findProgram('godot') },
      // The picture of the game falls back to its title card.
      env: { DISPLAY: '', WAYLAND_DISPLAY: '' },
    });
    await app.signUp('mia');
    browser = await launchBrowser();
  });
  afterAll(async () => {
    await browser?.close();
    await app?.quit();
  });

  /** Opens the game as a friend does, and reads what it tells. */
  async function friend(link: string) {
    const page = await browser.newPage({ viewport: { width: 320, height: 180 } });
    const facts: string[] = [];
    // Listens before the page is opened, or facts printed while it loads would be lost.
    page.on('console', (message) => {
      const fact = /^FACT (.*)/.exec(message.text())?.[1];
      if (fact) facts.push(fact);
    });
    await page.goto(link);
    // The array goes on filling after this return, which is what lets the tests poll it.
    return { page, facts };
  }

  test('goes online from the dialog, and two friends play it together from its link', async () => {
    const { page } = app;
    await page.click('#publishBtn');
    await expect.poll(() => page.inputValue('#pubTitle')).toBe('Duet');
    await page.click('#pubMulti');
    await page.click('#pubPlanFree');
    await page.click('#pubGo');
    await page.locator('#pubDone').waitFor(SOON);
    expect(await page.textContent('#pubDoneNote')).toContain('Online play is on (Free Server).');
    const link = (await page.textContent('#pubLink'))!;

    const ann = await friend(link);
    // Ann has to be connected before Tom opens the link, or the numbers 1 and 2 could fall the
    // other way round.
    await expect.poll(() => ann.facts, SOON).toContainEqual(expect.stringMatching(/^connected 1/));
    const tom = await friend(link);
    await expect
      .poll(() => tom.facts, SOON)
      .toContainEqual('message 1 {"hello":"Robo Cat","pos":[1.0,2.5]}');
    expect(ann.facts).toContain('joined 2 Robo Cat');
    await expect.poll(() => ann.facts).toContain('memberships []');
    // The game's own host knows no login and answers 404, while the server behind the link cannot
    // be reached from the game, neither by fetch nor by socket.
    expect(await ann.page.evaluate(WAYS_OUT, new URL(link).origin)).toEqual([
      404,
      'refused',
      'refused',
    ]);

    const pack = join(newFolder(), 'game.pck');
    writeFileSync(pack, Buffer.from(await (await fetch(`${link}/game.pck`)).arrayBuffer()));
    // Latin-1 turns each byte into one character, so a binary file can be searched for plain text.
    const text = readFileSync(pack, 'latin1');
    for (const hidden of [SECRET, 'memory.json', '.brimvale.json'])
      expect(text).not.toContain(hidden);
    // The pack must also run outside the browser. execFileSync throws if Godot ends with an error
    // code, and the next line looks for errors that were just printed.
    const played = execFileSync('godot', ['--headless', '--main-pack', pack, '--quit-after', '9']);
    expect(played.toString()).not.toContain('ERROR');
    // Publishing has to leave the maker's own export presets as they were, with no backup file
    // beside them.
    expect(readFileSync(join(root, 'export_presets.cfg'), 'utf8')).toBe(OWN_PRESETS);
    expect(existsSync(join(root, 'export_presets.cfg.bvl-backup'))).toBe(false);
  });
});
