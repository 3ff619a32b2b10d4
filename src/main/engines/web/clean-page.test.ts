import { describe, expect, test } from 'vitest';
import { measureWork } from '../../../../test/helpers/processes';
import { MAX_BYTES, sanitizeHtml, titleOf } from './clean-page';
import { outsideLibraries } from './outside-libraries';
import { missingFrom } from './page-parts';
import { CSP, playDoc } from './play-document';

const FRAME = 'an embedded frame or plugin';

describe('the cleaner', () => {
  test.each<[page: string, cleaned: string, removed: string[]]>([
    ['<body>a<iframe src="x">no frames</iframe>b', '<body>ab', [FRAME]],
    ['<body>a<IFRAME src=x>b<br/>c', '<body>ab<br/>c', [FRAME]],
    ['<body><embed src="a>b"/>c<object data=x>d</object>', '<body>c', [FRAME]],
    ['<body><object data=1>game<object data=2></object>', '<body>game', [FRAME]],
    ['<body><<iframe></iframe>iframe src=x>', '<body>iframe src=x>', [FRAME]],
    ['<head><meta http-equiv = " Refresh" content=1>', '<head>', ['a page redirect or policy tag']],
    [
      '<head><meta name="x" content="http-equiv"><base href="/">',
      '<head><meta name="x" content="http-equiv">',
      ['a <base> tag'],
    ],
    ['<body><script src="//x.example/a.js"> </script>b', '<body>b', ['an outside script']],
    [
      '<body><script src="//x.example">let a</script>',
      '<body><script src="//x.example">let a</script>',
      [],
    ],
    [
      '<head><link rel=stylesheet href="https://x.example">',
      '<head>',
      ['an outside stylesheet or link'],
    ],
    ['<head><link rel="prefetch" href="a">', '<head>', ['a prefetch link']],
    [`<body><a href="javascript:go()">a</a>`, '<body><a href="#">a</a>', ['a javascript: link']],
    [`<body><a href="javascript:go('a')">a</a>`, `<body><a href="javascript:go('a')">a</a>`, []],
    [
      '<body><form id=f action="javascript:a()" >',
      '<body><form id=f >',
      ['a javascript: link', 'a form address'],
    ],
    ['<body><a target=_top href=a>', '<body><a href=a>', ['a link that leaves the game']],
    [
      '<body><a target=_parent><base><iframe>',
      '<body><a>',
      [FRAME, 'a <base> tag', 'a link that leaves the game'],
    ],
    ['\uFEFF<body>a\0b', '<body>ab', []],
  ])('%s', (page, cleaned, removed) => {
    expect(sanitizeHtml(page)).toEqual({ ok: true, html: cleaned, removed });
  });

  test.each([
    '<body><script>if (hero.x < portal.x && hero.x + 9 > portal.x) win()</script>a<br/>',
    '<body><script>for (let i = 0; i<frame; i++) s = "<iframe></iframe><base>"</script><br/>',
    '<body><style>a::after { content: "<embed>" }</style><!-- <iframe> --><p title="<base>">1 < 2</p>',
    '<body><script>const late = "<object>"',
  ])('leaves the game alone: %s', (page) => {
    expect(sanitizeHtml(page)).toEqual({ ok: true, html: page, removed: [] });
  });

  const GAME = '<!doctype html>\n<html><script>s = "<html></html>"</script></html>';
  test.each([
    [`Sure! Here is your game:\n\n${GAME}\n\nHave fun! 🎮`, GAME],
    [`Save all from <!doctype html> to </html>:\nhtml\nCopy code\n${GAME}`, GAME],
    [`Here: ${GAME} Have fun!`, GAME],
    [
      'First `npm i`:\n```bash\nnpm i\n```\nThen:\n```html\n<canvas></canvas>\n```\nIt has a <canvas>.',
      '<canvas></canvas>\n',
    ],
    ['```html\n<canvas></canvas>', '<canvas></canvas>'],
    [
      `First:\n\`\`\`html\n<canvas></canvas>\n\`\`\`\nAll of it:\n\`\`\`html\n${GAME}\n\`\`\``,
      `${GAME}\n`,
    ],
    [`All is in <body></body>:\n${GAME}\nIts name stands in <title></title>.`, GAME],
  ])('cuts off what a chat said around the page: %s', (text, page) => {
    expect(sanitizeHtml(text)).toEqual({ ok: true, html: page, removed: [] });
  });

  test.each([
    `<!-- By Mia -->\n${GAME}\n<!-- The end -->`,
    'Score: <b id=score>0</b>\n<canvas></canvas> Press space!',
    '<script>frame.srcdoc = "<html></html>"; play()</script>',
    'Score: <b id=score>0</b><script>frame.srcdoc = "<html></html>"; play()</script>',
    `<script>notes = "\n\`\`\`\n<div>\n\`\`\`"</script>`,
  ])('keeps the words of the page itself: %s', (page) => {
    expect(sanitizeHtml(page)).toEqual({ ok: true, html: page, removed: [] });
  });

  test('no page makes it run away', () => {
    const fill = (text: string, start = '<html>') =>
      start + text.repeat(MAX_BYTES / text.length - 10);
    const worked = measureWork();
    outsideLibraries(`<script src="//a/${'.1'.repeat(99)}!">`);
    for (const text of [
      ' ',
      '\n',
      '<iframe ',
      '<iframe>',
      '<object>a',
      '< ',
      '<!-',
      '<a b="',
      '<title ',
      '</',
      '\n```\n',
      '<script importmap',
      'import ',
    ]) {
      const clean = sanitizeHtml(fill(text));
      expect(clean.ok).toBe(true);
      titleOf(fill(text));
      outsideLibraries(fill(text, '<script>import'));
      missingFrom(fill(text, '<style>url(a @import '));
      missingFrom(`${fill(text, '<script type="module">a.src="')}</script>`);
    }
    expect(worked()).toBeLessThan(5000);
  });

  test.each([
    ['blanks', '  \n', 'Paste the HTML of a game first.'],
    ['nothing', undefined, 'Paste the HTML of a game first.'],
    ['words', 'just words', 'That does not look like HTML.'],
    ['a program', 'import React from "react";\nshow(<div />)', 'That does not look like HTML.'],
    ['a program in a chat', 'Sure!\n```jsx\nimport a\n<div />\n```\nEnjoy!', 'That does not look'],
    ['too much', `<html>${'a'.repeat(MAX_BYTES - 5)}`, 'That HTML is too big'],
  ])('refuses %s', (_what, page, error) => {
    expect(sanitizeHtml(page)).toEqual({ ok: false, error: expect.stringContaining(error) });
  });
});

test.each([
  ['<title> Star\n  Hunt </title>', 'Star Hunt'],
  ['<title>Tom &amp; Jerry&#39;s &#x1F600; &huh;</title>', "Tom & Jerry's 😀 &huh;"],
  ['<title></title>', ''],
  [`<title>${'a'.repeat(81)}</title>`, ''],
  ['<body>no title', ''],
])('the title of %s', (page, title) => expect(titleOf(page)).toBe(title));

describe('the played document', () => {
  const policies = (page: string) => page.split('http-equiv').length - 1;

  test('puts policy, size and reporter before everything of the page, on one line', () => {
    const doc = playDoc(
      '\n<!DOCTYPE html>\n<html><head><meta http-equiv="content-security-policy" content="x">',
    );
    expect(doc).toMatch(
      /^\n<!DOCTYPE html><meta charset="utf-8"><meta http-equiv=.*<\/script>\n<html>/,
    );
    expect(doc).toContain(`content="${CSP}"`);
    expect(policies(doc)).toBe(1);
    expect(playDoc('<body>a')).toMatch(
      /^<!doctype html><meta charset="utf-8">.*<\/script><body>a$/,
    );
  });

  test('keeps the size that a page sets itself, and is never empty', () => {
    const own = '<head><meta name=Viewport content="width=500">';
    expect(playDoc(own).match(/viewport/gi)).toHaveLength(1);
    expect(playDoc('')).toContain('This game could not be opened.');
  });
});
