/*
 * Bundles the renderer's element maker into a single script, loads it into a real browser page and
 * compares what it builds with the expected HTML. One page serves all the tests, so the bundle has
 * to be in place before the first of them runs. The test functions cross over to the page as
 * source text and run there, where `elements` is a global.
 */
import { join } from 'node:path';
import { build } from 'esbuild';
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { h } from '../../src/renderer/elements';
import { pageBrowser } from './page';

let page: Page;

beforeAll(async () => {
  // With `write: false` the bundle stays in memory as `outputFiles`, and `globalName` makes its
  // exports reachable in the page as `elements.h`.
  const { outputFiles } = await build({
    entryPoints: [join(import.meta.dirname, '../../src/renderer/elements.ts')],
    bundle: true,
    format: 'iife',
    globalName: 'elements',
    write: false,
  });
  page = await (await pageBrowser()).newPage();
  await page.addScriptTag({ content: outputFiles[0]!.text });
});
// `page` is still undefined if the setup failed, hence the question mark.
afterAll(() => page?.close());

/**
 * Such a function is turned into text and run in the page, so it may use its parameter but nothing
 * from the scope around it.
 */
type Make = (make: typeof h) => HTMLElement;

const CASES: [string, Make, string][] = [
  ['no attributes', (h) => h('p'), '<p></p>'],
  [
    'a text before the children',
    (h) => h('b', { text: 'x' }, h('i', null, 'y')),
    '<b>x<i>y</i></b>',
  ],
  [
    'flags, and values that say nothing',
    (h) => h('button', { hidden: true, disabled: false, title: null, id: undefined }),
    '<button hidden=""></button>',
  ],
  [
    'values that are empty or 0',
    (h) => h('input', { value: '', min: 0, 'aria-label': '' }),
    '<input value="" min="0" aria-label="">',
  ],
  [
    'colour and width through the style',
    (h) => h('i', { class: 'a b', bg: 'red', w: '40%' }),
    '<i class="a b" style="background: red; width: 40%;"></i>',
  ],
  [
    'children that say nothing, and a 0',
    (h) => h('p', {}, null, undefined, false, [], 0, '', true),
    '<p>0true</p>',
  ],
  [
    'lists among the children',
    (h) => h('ul', {}, [h('li', {}, 1), false, h('li', {}, 2)], 'end'),
    '<ul><li>1</li><li>2</li>end</ul>',
  ],
  [
    'markup as text',
    (h) => h('p', { text: '<b>' }, '<img src=x onerror=alert(1)>'),
    '<p>&lt;b&gt;&lt;img src=x onerror=alert(1)&gt;</p>',
  ],
];

test.each(CASES)('h makes an element with %s', async (_name, make, html) => {
  // For the first case the page evaluates `((h) => h('p'))(elements.h).outerHTML`.
  expect(await page.evaluate(`(${make})(elements.h).outerHTML`)).toBe(html);
});

test('h listens to events, and moves an element that has a place already', async () => {
  const found = await page.evaluate(`(() => {
    const { h } = elements;
    const heard = [];
    const child = h('button', { on: { click: () => heard.push('click'), focus: () => heard.push('focus') } });
    document.body.append(child);
    const parent = h('div', {}, child);
    document.body.append(parent);
    child.focus();
    child.click();
    return { heard, places: document.querySelectorAll('button').length, inside: parent.contains(child) };
  })()`);
  // A copy of the button inside the div would make two places; one place that lies inside the
  // parent means that it was moved.
  expect(found).toEqual({ heard: ['focus', 'click'], places: 1, inside: true });
});
