/*
 * Runs the link parser over single addresses, then the text functions built on it over whole
 * sentences, and last measures the work that a hostile-looking long link causes.
 */
import { expect, test } from 'vitest';
import { measureWork } from '../../../test/helpers/processes';
import { plainVideoLinks, textNoVids, vidParse, vidsIn } from './outside-video';

const YT = 'dQw4w9WgXcQ';

// Rows without a kind expect null. One leading www, m, mobile or web is dropped and the rest must
// match whole, so `youtube.com.evil.example` fails; Facebook's `1234` is a digit short of five.
test.each([
  [`https://youtu.be/${YT}?si=abc`, 'yt', 'video'],
  [`HTTPS://m.YouTube.com/shorts/${YT}/`, 'yt', 'short'],
  [`https://www.youtube.com/watch?list=x&v=${YT}!`, 'yt', 'video'],
  [`https://www.youtube.com/watch/?v=${YT}`, null],
  [`https://youtube.com.evil.example/watch?v=${YT}`, null],
  ['https://youtu.be/dQw4w9WgXc', null],
  ['https://www.tiktok.com/@some.one/video/7301234567890123456', 'tt', 'video'],
  ['https://www.tiktok.com/video/1234567', null],
  ['https://web.facebook.com/reel/12345', 'fb', 'reel'],
  ['https://www.facebook.com/watch/?v=12345', 'fb', 'video'],
  ['https://facebook.com/some.page/videos/a-title/12345/', 'fb', 'video'],
  ['https://facebook.com/watch?v=1234', null],
  [`ftp://youtu.be/${YT}`, null],
])('%s', (link, site, kind = undefined) => {
  const video = vidParse(link);
  expect(video && [video.p, video.kind]).toEqual(site && [site, kind]);
});

test('a text keeps its words, and each video once', () => {
  const links = ['a', 'b', 'c', 'd'].map((letter) => `https://youtu.be/${letter.repeat(11)}`);
  // Four different ids and a repeat of the first: the cap of three leaves out `d`.
  expect(
    vidsIn([...links, `https://youtube.com/watch?v=${'a'.repeat(11)}`].join(' ')),
  ).toHaveLength(3);
  expect(textNoVids(links.join('  '))).toBe('');
  // The link's tail is `).`; its leading bracket goes with the link, the full stop stays.
  expect(textNoVids(`(see https://youtu.be/${YT}).`)).toBe('(see .');
  expect(textNoVids('Hi  https://other.example/x')).toBe('Hi https://other.example/x');
  expect(plainVideoLinks(`Look: https://m.youtube.com/watch?v=${YT}&ref=me.`)).toBe(
    `Look: https://www.youtube.com/watch?v=${YT}&ref=me.`.replace('&ref=me', ''),
  );
});

test('a link that never ends is read at once', () => {
  const worked = measureWork();
  // The final `x` keeps the brackets from being a tail. Without the lookbehind in `TAIL`, the
  // search would start again at each bracket, and work would grow with the square of the length.
  plainVideoLinks(`https://x${')'.repeat(200_000)}x`);
  expect(worked()).toBeLessThan(5000);
});
