import { expect, test } from 'vitest';
import { PARENTS_URL } from '../../common/social/outside';
import { atSite, isShareUrl } from './share-links';

const portal = 'https://vellumo.example';

test.each([
  ['https://www.facebook.com/sharer/sharer.php?u=https%3A%2F%2Fx.example', true],
  ['https://www.facebook.com/sharer/sharer.php?u=', false],
  ['https://wwwxfacebook.com/sharer/sharer.php?u=a', false],
  ['https://wa.me/?text=Come%20play', true],
  ['https://wa.me/?text=Come play', false],
  ['https://www.messenger.com/', true],
  ['https://www.messenger.com/t/1', false],
  ['sms:?&body=hello', true],
  ['sms:?&body=', false],
  ['sms:123?&body=hello', false],
  [`${portal}/i/abc123?ref=def456`, true],
  [`${portal}/i/abc123?ref=def456&x=1`, false],
  [`${portal}/brimvale`, true],
  [PARENTS_URL, true],
  [`${PARENTS_URL}2`, false],
  [`${portal}/Vellumo`, false],
  [`${portal}/g/abcdef2`, true],
  [`${portal}/g/abcdef`, false],
  [`${portal}/g/abcdefgh`, false],
  [`${portal}/g/abcdef1`, false],
  [`${portal}/chess/`, true],
  [`${portal}/wallet/`, false],
  ['https://www.roblox.com/games/123/My-game', true],
  ['https://checkout.stripe.com/c/pay/cs_test#x', true],
  ['https://checkout.stripe.com.evil.example/c', false],
  [`https://checkout.stripe.com/${'a'.repeat(1901)}`, false],
  ['javascript:alert(1)', false],
  [null, false],
])('%s opens: %s', (address, opens) => {
  expect(isShareUrl(address)).toBe(opens);
});

test('pages of the portal open where the portal lies now', () => {
  const here = 'http://127.0.0.1:4000';
  expect(atSite(PARENTS_URL, here)).toBe(`${here}/Vellumo#parents`);
  expect(atSite('https://wa.me/?text=x', here)).toBe('https://wa.me/?text=x');
});
