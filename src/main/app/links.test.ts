import { expect, test } from 'vitest';
import { isAllowedStripe, isPlayUrl } from './links';

const HERE = 'http://127.0.0.1:4000';

test.each([
  ['https://vellumo.example/play/abc123', HERE, true],
  [`${HERE}/play/abc123`, HERE, true],
  [`${HERE}/play/abc1234567890`, HERE, false],
  [`${HERE}/play/abc123?x=1`, HERE, false],
  ['http://127.0.0.1:40001/play/abc123', HERE, false],
  // Only the server of this computer stands for the portal.
  ['http://play.example/play/abc123', 'http://play.example', false],
  ['https://api.example/play/abc123', 'https://api.example', false],
])('%s is a play link beside the server %s: %s', (url, server, isOne) => {
  expect(isPlayUrl(url, server)).toBe(isOne);
});

test.each([
  [`${HERE}/pay/0123456789abcdef01234567`, true],
  ['http://abc1234.localhost:4000/pay/0123456789abcdef01234567', true],
  ['http://abc1234.localhost:4001/pay/0123456789abcdef01234567', false],
  ['http://abc1234.localhost:4000/play/abc1234', false],
  [`${HERE}/games/publish`, false],
  ['https://connect.stripe.com/x', true],
  ['https://connect.stripe.com.example.com/x', false],
])('money is dealt with at %s: %s', (url, isAllowed) => {
  expect(isAllowedStripe(url, HERE)).toBe(isAllowed);
});
