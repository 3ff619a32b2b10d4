import { existsSync, readFileSync, rmSync, symlinkSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { beforeEach, describe, expect, test } from 'vitest';
import { newFolder } from '../../../../test/helpers/folder';
import { resultText } from '../tool-connection';
import { checkPage } from './check-page';
import { MAX_BYTES } from './clean-page';
import { loadedExtras } from './page-parts';
import type { WebConn } from './web-connection';
import { webDigest } from './web-digest';
import { readPage, webConn } from './web-folder';

const PAGE =
  '<!doctype html>\n<body onpointerdown="go()"><canvas></canvas><script>let x = 1</script>';

let root: string;
let conn: WebConn;
beforeEach(() => {
  root = newFolder();
  writeFileSync(join(root, 'index.html'), PAGE);
  conn = webConn(root);
});

const page = () => readFileSync(join(root, 'index.html'), 'utf8');
const call = async (name: string, args?: Record<string, unknown>) =>
  resultText(await conn.callTool(name, args));

test('offers the tools of a web game', async () => {
  expect(conn.tools.map((tool) => tool.name)).toEqual([
    'list_files',
    'read_file',
    'write_file',
    'delete_file',
    'edit_file',
    'check_page',
  ]);
  expect(JSON.stringify(conn.tools)).not.toMatch(/project folder/);
  expect(await call('constructor')).toBe('ERROR: Unknown tool constructor');
  expect(await call('make_dir', { path: 'a' })).toBe('ERROR: Unknown tool make_dir');
});

test('changes the page in one place, through the cleaner', async () => {
  const replace = "let x = $'$&'</script><iframe src=a></iframe><script>";
  const path = './index.html';
  expect(await call('edit_file', { path, find: 'let x = 1', replace })).toMatch(
    /^Wrote index.html \(\d+ characters\). For safety these were taken out .*: an embedded frame or plugin\./,
  );
  expect(page()).toBe(PAGE.replace('let x = 1', () => "let x = $'$&'</script><script>"));

  const refusals = [
    [{ path, find: 'canvas' }, 'The "find" text appears 2 times'],
    [{ path, find: 'nowhere' }, 'The "find" text is not in index.html'],
    [{ path, find: '' }, '"find" is empty.'],
    [{ path: 'toString', find: 'a' }, '"toString" does not exist.'],
  ] as const;
  for (const [args, text] of refusals) expect(await call('edit_file', args)).toContain(text);
});

test('holds the game to one page of the allowed size', async () => {
  const full = `<body>${'a'.repeat(MAX_BYTES - 6)}`;
  expect(await call('write_file', { path: 'index.html', content: full })).toMatch(/^Wrote/);
  const refusals = [
    [{ path: 'index.html', content: `${full}a` }, 'would be too big (200 KB, max 200 KB)'],
    [{ path: 'game.js', content: PAGE }, 'A web game is one page'],
    [{ path: 'index.html', content: 'words' }, 'That is not an HTML page.'],
  ] as const;
  for (const [args, text] of refusals) expect(await call('write_file', args)).toContain(text);
  expect(page()).toBe(full);
});

test.each(['index.html', '/index.html', 'res://INDEX.html', './/index.html', ' index.html'])(
  'never deletes the game as %j',
  async (path) => {
    expect(await call('delete_file', { path })).toMatch(/is the game itself|was already gone/);
    expect(existsSync(join(root, 'index.html'))).toBe(true);
  },
);

test('a game that came with links neither shows nor changes other files', async () => {
  const outside = join(root, 'outside.txt');
  writeFileSync(outside, 'mine');
  symlinkSync(outside, join(root, 'index.html.tmp'));
  expect(await call('write_file', { path: 'index.html', content: PAGE })).toMatch(/^Wrote/);
  expect(readFileSync(outside, 'utf8')).toBe('mine');

  rmSync(join(root, 'index.html'));
  symlinkSync(outside, join(root, 'index.html'));
  expect(readPage(root)).toBeNull();
});

describe('the page check', () => {
  test.each<[page: string, problems: string[]]>([
    [PAGE, []],
    ['  ', ['index.html is missing']],
    ['<body><iframe></iframe>', ['cannot have (an embedded frame or plugin)']],
    ['<body><img src=" https://x.example/a.png">', ['loads https://x.example/a.png from']],
    ['<body><script>fetch ("a")</script>', ['tries to use the network']],
    [
      '<body><script src=a.js>(</script><script>return 1</script><script type=module>(</script><script>let =</script>',
      ['loads a.js, which is not there', 'Script 2 in index.html has', 'Module script 1 in index.'],
    ],
    [
      `<link rel=stylesheet href=look.css><style>body { background: url(sky.png) } @import "more.css";</style>
      <img src="data:image/png;base64,AA"><svg><use href="#star"/></svg><b style="background: url(&quot;data:image/png;base64,AA&quot;)"></b><a href="other.html">more</a>
      <script type=module>import { jump } from './jump.js';</script>
      <script>hero.src = 'hero.png'; hero.src = 'blob:a/b'; say('a gift from "Santa"');</script>`,
      ['look.css', 'sky.png', 'more.css', './jump.js', 'hero.png'].map((at) => `loads ${at}, `),
    ],
    [
      `<script type="x-shader/x-vertex">void main() {}</script><script type="application/level">#..#</script>
      <script type="text/javascript">let fine</script>`,
      [],
    ],
    [
      `<style>a { background: url("data:image/svg+xml,<svg filter='url(%23noise)'/>") } b { background: url( 'my sky (1).png' ) }</style><script>ontouchstart = go</script>`,
      ['loads my sky (1).png, '],
    ],
    [
      `<style>@import url('https://a.example/css?family=Bold:400;700'); @import "//a.example/b.css";
      @font-face { src: url(https://a.example/b.woff2) } b { background: url(https://a.example/sky.png) }</style>
      <a href="https://a.example">by me</a><script type=module>import 'https://a.example/kit.js';</script>`,
      ['loads https://a.example/sky.png from', 'loads https://a.example/kit.js from'],
    ],
    ['<body><script>let x;\n  jump(;\nx = 1</script>', ['in the line: jump(;']],
    ['<body><canvas>', ['no touch controls']],
    ['<canvas><!-- Added: snow --><script>onpointerdown = pop</script>', ['no touch controls']],
    ['<canvas><!-- Added: buttons for phones --><script>onpointerdown = press</script>', []],
    ['<button>3</button><!-- Added: snow --><script>requestAnimationFrame(fall)</script>', []],
  ])('%s', (html, problems) => {
    const { ok, errors } = checkPage({ 'index.html': html });
    expect(errors).toEqual(problems.map((problem) => expect.stringContaining(problem)));
    expect(ok).toBe(problems.length === 0);
  });

  test('is answered without an error, whatever it finds', async () => {
    expect(await call('check_page')).toMatch(/^OK, no errors/);
    await call('write_file', { path: 'index.html', content: '<canvas>' });
    expect(await call('check_page')).toMatch(/^Problems found:\n- The game has no touch controls/);
    await call('write_file', {
      path: 'index.html',
      content: `<script>${'a?.['.repeat(9000)}</script>`,
    });
    expect(await call('check_page')).toContain('Maximum call stack size exceeded');
  });
});

test('what a page came without is no mistake of a Build, unless it is a script', () => {
  const html =
    '<img src="hero.png"><script src="https://a.example/kit.js">fetch("/points")</script>';
  const check = (page: string) =>
    checkPage({ 'index.html': page }, { cameWithout: loadedExtras(html) }).errors;
  expect(check(html)).toEqual([expect.stringContaining('kit.js')]);
  expect(
    check('<img src="hero.png"><img src="new.png"><script>new WebSocket(place)</script>'),
  ).toEqual([expect.stringContaining('new.png'), expect.stringContaining('use the network')]);
  const drawn = `${html}<script>canvas.drawImage(hero, 0, 0); new Audio('hop.mp3')</script>`;
  expect(loadedExtras(drawn)).toEqual(['fetch', 'hop.mp3']);
});

test('the page check tells what the game reported, until its page changes', async () => {
  const reported = (now: string) => (now === PAGE ? ['Uncaught TypeError: x is null'] : []);
  const played = webConn(root, { reported });
  const check = async () => resultText(await played.callTool('check_page'));
  expect(await check()).toBe(
    'Problems found:\n- While it was played, the game reported: Uncaught TypeError: x is null',
  );
  await played.callTool('edit_file', { path: 'index.html', find: 'x = 1', replace: 'x = 2' });
  expect(await check()).toMatch(/^OK, no errors/);
});

test('tells Chat which game is open', () => {
  const memory = {
    summary: 'A jumping frog.',
    history: [
      { k: 'build', u: 'make a frog' },
      { k: 'chat', u: 'hello' },
      { k: 'fix', u: 'it falls' },
    ],
  };
  const files = { 'index.html': '<title>Frog</title><canvas><script>function jump () {}' };
  expect(webDigest({ files, memory }).split('\n')).toEqual([
    expect.stringContaining('[Open game: "Frog" (Web game'),
    'What it is: A jumping frog.',
    'Files: index.html (index.html 0 KB, canvas game)',
    'Functions: jump',
    'Recent Builds:',
    '- "make a frog"',
    '- "it falls"',
  ]);
  expect(webDigest({ files: {} })).toBe('');
});
