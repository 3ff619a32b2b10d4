import { mkdirSync, readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { beforeEach, expect, test } from 'vitest';
import { newFolder } from '../../../../test/helpers/folder';
import type { WebGameState } from '../../../common/games/web-game';
import type { PlayWindowOptions } from '../../desktop';
import { nextGodotGameFolder } from '../new-game-folder';
import { WebMode, type WebSession } from './web-mode';
import { webModeHandlers } from './web-mode-handlers';

let games: string;
let states: WebGameState[];
let lines: string[];
let shown: (PlayWindowOptions & { closed: boolean })[];
let web: WebMode<WebSession>;

beforeEach(() => {
  games = newFolder();
  states = [];
  lines = [];
  shown = [];
  web = new WebMode<WebSession>({
    async openPlayWindow(options) {
      const window = { ...options, closed: false };
      shown.push(window);
      return {
        close: () => {
          window.closed = true;
        },
      };
    },
    newSession: () => ({ hasRun: false }),
    gamesFolder: () => games,
    nextFolder: nextGodotGameFolder,
    onState: (state) => states.push(state),
    onStatus: (line) => lines.push(line),
    onImported: () => {
      throw new Error('the disk is full');
    },
    log: (line) => lines.push(line),
  });
});

test('makes an open game of a pasted page, whatever else fails', async () => {
  const page = '<title>Frog</title><iframe src="a"></iframe><canvas></canvas>';
  const root = join(games, 'Game-1');
  const state = { on: true, name: 'Frog', root };
  expect(await web.importHtml(page, '  ')).toEqual({
    ok: true,
    name: 'Frog',
    root,
    removed: ['an embedded frame or plugin'],
    state,
  });
  expect(readFileSync(join(root, 'index.html'), 'utf8')).toBe(
    '<title>Frog</title><canvas></canvas>',
  );
  expect(web.cur?.session.hasRun).toBe(true);
  expect(states).toEqual([state]);
  expect(lines).toEqual(['web import: the disk is full']);
  expect(await web.importHtml(page, 'x'.repeat(100))).toMatchObject({ name: 'x'.repeat(80) });
  expect(await web.importHtml('<body>')).toMatchObject({ name: 'My web game' });
});

test('refuses what is no page or too big, and leaves no folder', async () => {
  // Two bytes a letter: the limit of an import counts bytes.
  const big = `<body>${'ä'.repeat(99_997)}`;
  expect(await web.importHtml(`${big}a`)).toMatchObject({ ok: false });
  expect(await web.importHtml('words')).toMatchObject({ ok: false });
  expect(readdirSync(games)).toEqual([]);
  expect(await web.importHtml(big)).toMatchObject({ ok: true });
});

test('says which files did not come along, and takes no page whose game lies in them', async () => {
  const style = '<link rel="stylesheet" href="css/style.css?v=2">';
  const code =
    '<script src="https://cdn.example/p5.js"></script><script src="./script.js"></script>';
  expect(await web.importHtml(`<html>${style}<canvas></canvas>${code}</html>`)).toEqual({
    ok: false,
    text: expect.stringContaining('it also needs style.css and script.js.'),
  });
  expect(readdirSync(games)).toEqual([]);

  const module = `<script type="module">import { go } from './game.js';\ngo();</script>`;
  expect(await web.importHtml(`<html><canvas></canvas>${module}</html>`)).toMatchObject({
    text: expect.stringContaining('it also needs game.js.'),
  });
  expect(readdirSync(games)).toEqual([]);

  // A game that a library makes of the page's own elements.
  const library = '<html><a-scene></a-scene><script src="https://cdn.example/scene.js"></script>';
  expect(await web.importHtml(library)).toMatchObject({ ok: true, libraries: ['scene.js'] });

  const pictures = [1, 2, 3, 4, 5, 6].map((n) => `<img src="img/${n}.png">`).join('');
  const reply =
    await web.importHtml(`${pictures}<a href="https://a.example">a</a><script src="ads.js"></script>
    <script>play()</script>`);
  expect(reply).toMatchObject({ ok: true, missing: '1.png, 2.png, 3.png, 4.png and 3 more' });
  const inScript = `<script>const faces = ['img/cat.png', 'https://a.example/dog.png', 'a.b'];
    const link = { download: 'mine.png' };</script>`;
  expect(await web.importHtml(inScript)).toMatchObject({
    missing: 'cat.png and pictures or sounds from the internet',
  });
  const whole =
    '<link rel="icon" href="a.ico"><img src="data:image/png;base64,"><script>play(); add.src = "https://a.example/js?id=1"</script>';
  expect(await web.importHtml(whole)).not.toHaveProperty('missing');
  const talk = `Or use <script src="https://cdn.example/three.js">.\n<html>${whole}</html>`;
  expect(await web.importHtml(talk)).not.toHaveProperty('libraries');
});

test('plays one window at a time, and closes it with the game', async () => {
  expect(await web.play()).toEqual({ ok: false, text: 'Open a web game first.' });
  mkdirSync(join(games, 'empty'));
  expect(web.enter(join(games, 'empty')).session.hasRun).toBe(false);
  expect(await web.play()).toEqual({ ok: false, text: 'This web game has no page yet.' });

  await web.importHtml('<body>', 'Frog');
  await Promise.all([web.play(), web.play()]);
  expect(shown.map((window) => window.closed)).toEqual([true, false]);
  expect(shown[1]).toMatchObject({ title: 'Frog – Vellumo', width: 1100, height: 760 });
  shown[1]!.onError('x'.repeat(400));
  shown[1]!.onError('x'.repeat(400));
  expect(lines).toEqual([expect.any(String), `⚠️ Your game reported: ${'x'.repeat(300)}`]);
  expect(web.cur!.reported('<body>')).toEqual(['x'.repeat(300)]);
  expect(web.cur!.reported('<body>changed')).toEqual([]);

  const keptOut = (what: string) =>
    `Loading ${what} 'https://a.example' violates the following Content Security Policy directive: "x".`;
  for (const what of ['the font', 'the stylesheet', 'the image', 'the image', 'media from']) {
    shown[1]!.onError(keptOut(what));
  }
  expect(lines.slice(2)).toEqual([expect.stringContaining('Games have no internet')]);
  expect(web.cur!.reported('<body>')).toHaveLength(1);

  expect(web.leave()).toBe(true);
  await expect.poll(() => shown[1]!.closed).toBe(true);
  expect(states.at(-1)).toEqual({ on: false });
  expect(web.leave()).toBe(false);
});

test('a running Build may be played, but neither replaced nor closed', async () => {
  const requests = webModeHandlers({
    web,
    isBuilding: () => true,
    leaveWeb: () => web.leave(),
    keepGame: async () => {},
  });
  await web.importHtml('<body>', 'Frog');
  const busy = { ok: false, text: 'Please wait until the build finishes.' };
  expect(await requests['web-import']('<body>', '')).toEqual(busy);
  expect(await requests['web-close']()).toEqual(busy);
  expect(requests['web-state']()).toMatchObject({ on: true, name: 'Frog' });
  expect(await requests['web-play']()).toMatchObject({ ok: true });
});
