import { expect, test } from 'vitest';
import { PRODUCT_SITE, TV_SITE } from '../../common/sites';
import type { PageFrame } from '../desktop';
import { isAllowedLink } from './links';
import { pagePermitted } from './permissions';
import { pageFilter } from './yt-net';

const filter = pageFilter('/opt/brimvale');
const site = `https://${PRODUCT_SITE}`;
const tv = `https://www.${TV_SITE}`;
const embed = 'https://www.youtube-nocookie.com/embed/dQw4w9WgXcQ';
const picture = (id: string, ending = 'jpg') => `https://i.ytimg.com/vi/${id}/hqdefault.${ending}`;

/** A frame with `depth` frames around it, the outermost at `top`. */
function nested(depth: number, top: string): PageFrame {
  let frame: PageFrame = { url: top, parent: null };
  for (let i = 0; i < depth; i++) frame = { url: 'https://player.example/', parent: frame };
  return frame;
}
const gone = {
  get url(): string {
    throw new Error('frame was disposed');
  },
  parent: null,
};

const REQUESTS: [url: string, allowed: boolean, frame?: PageFrame | null][] = [
  ['file:///opt/brimvale/dist/renderer/index.html', true],
  ['file://server/share/picture.png', false],
  ['file:////server/share/picture.png', false],
  ['devtools://devtools/bundled/inspector.html', true],
  [picture('dQw4w9WgXcQ'), true],
  [picture('dQw4w9WgXcQ', 'png'), false],
  [picture('dQw4w'), false],
  [`${embed}?${'a'.repeat(1500)}`, true],
  [`${embed}?${'a'.repeat(1501)}`, false],
  [`${embed}?${'a'.repeat(1501)}`, true, nested(0, embed)],
  [`${embed}#t`, false],
  [`${site}/arena/flagship/?v=${'a'.repeat(60)}`, true],
  [`${site}/arena/flagship/card.js?v=${'a'.repeat(61)}`, false],
  [`${site}/arena/flagship/other.js`, false],
  [`https://www.${PRODUCT_SITE}/arena/flagship/`, false],
  [`${site.toUpperCase().replace('HTTPS', 'https')}/VELLUMOTV/`, true],
  ['https://www.tiktok.com/player/v1/1234567', false],
  ['https://www.tiktok.com/player/v1/12345678', true],
  [`${tv}.evil.example/`, false],
  [`${site}/wallet`, false],
  ['http://www.youtube.com/iframe_api', false],
  ['https://any.example/video', true, nested(11, `${tv}/watch`)],
  ['https://any.example/video', false, nested(12, `${tv}/watch`)],
  ['http://any.example/video', false, nested(1, `${tv}/watch`)],
  ['https://any.example/video', false, gone],
  ['https://any.example/video', false, null],
];
for (const [url, allowed, frame] of REQUESTS) {
  test(`a request for ${url.slice(0, 80)}: ${allowed}`, () => {
    expect(filter.allowed({ url, frame })).toBe(allowed);
  });
}

test('only the players get a referrer, and never a second one', () => {
  const named = { referer: 'https://mine.example/' };
  expect(filter.headers({ url: embed })).toEqual({ Referer: `${site}/` });
  expect(filter.headers({ url: embed, requestHeaders: named })).toEqual(named);
  expect(filter.headers({ url: `${tv}/` })).toEqual({});
});

test.each([
  [`${site}/play/abc123`, true],
  [`${site}/play/abc12`, false],
  [`${site}/play/abc123?x=1`, false],
  [`${site}/arena/`, true],
  [`${site}/arena/flagship`, false],
  [`${tv}/?title=my-film&cast=1&s=6`, true],
  [`${tv}/?title=my-film`, false],
  [`${site}/VellumoTV/?title=my-film&cast=1`, true],
  ['https://checkout.stripe.com/c/pay', true],
  ['https://checkout.stripe.com.evil.example/', false],
  ['http://checkout.stripe.com/', false],
  ['javascript:alert(1)', false],
])('a new window for %s opens: %s', (url, allowed) => {
  expect(isAllowedLink(url)).toBe(allowed);
});

test.each([
  ['media', true, 'file:///app/index.html', true],
  ['media', false, 'file:///app/index.html', false],
  ['media', true, `${tv}/`, false],
  ['fullscreen', false, embed, true],
  ['geolocation', false, embed, false],
  ['notifications', true, 'file:///app/index.html', true],
])('permission %s, own page %s', (permission, ownPage, url, permitted) => {
  expect(pagePermitted({ permission, ownPage, url })).toBe(permitted);
});
