import { expect, test } from 'vitest';
import { outsideLibraries } from './outside-libraries';

test.each([
  ['https://cdnjs.cloudflare.com/ajax/libs/p5.js/1.4.0/p5.min.js', 'p5.js'],
  ['https://cdn.jsdelivr.net/npm/phaser@3.60.0/dist/phaser.min.js', 'phaser.js'],
  ['//code.jquery.com/jquery-3.7.1.slim.min.js', 'jquery.js'],
  ['https://unpkg.com/three@0.160.0/build/three.module.js', 'three.js'],
  ['https://unpkg.com/kaboom@3000/dist/index.js', 'kaboom.js'],
  ['https://cdn.tailwind.example', 'cdn.tailwind.example'],
])('%s is %s', (address, name) => {
  const page = `<script src="${address}"></script><script src="own.js"></script>`;
  expect(outsideLibraries(page + page)).toEqual([name]);
});

test.each([
  [
    '<script type="module">import kaboom from "https://unpkg.com/kaboom/dist/kaboom.mjs";</script><style>@import "https://a.example/font.css";</style>',
  ],
  [
    '<script type="importmap">{"imports": {"kaboom": "https://esm.sh/kaboom@3000", "kaboom/": "https://esm.sh/kaboom/src/"}}</script><script type="module">import kaboom from "kaboom";</script>',
  ],
  ['<script src="//a.example/kaboom.js"></script><script src="//a.example/kaboom.sound.min.js">'],
])('a library is found once, however the page loads it: %s', (page) => {
  expect(outsideLibraries(page)).toEqual(['kaboom.js']);
});
