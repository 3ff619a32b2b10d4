import { expect, test } from 'vitest';
import { playerMessage } from './player-message';

const TT = 'https://www.tiktok.com';
const YT = 'https://www.youtube-nocookie.com';
const player = {} as Window;
const frame = { contentWindow: player } as HTMLIFrameElement;
const tikTok = (type: string, value?: unknown) => ({ 'x-tiktok-player': true, type, value });

test.each([
  ['tt', TT, tikTok('onPlayerReady'), { ready: true }],
  ['tt', TT, tikTok('onStateChange', 2), { state: 2 }],
  ['tt', TT, tikTok('onStateChange', 5), null],
  ['tt', TT, tikTok('onPlayerError', { errorCode: 3002 }), { error: true, blocked: true }],
  ['tt', TT, { type: 'onPlayerReady' }, null],
  ['yt', YT, '{"event":"infoDelivery","info":{"playerState":5}}', { state: 5 }],
  ['yt', YT, { event: 'onStateChange', info: '1' }, null],
  ['yt', YT, { event: 'infoDelivery' }, null],
  ['yt', `${YT}.example`, { event: 'onReady' }, null],
  ['yt', YT, `{"event":"onReady","x":"${'x'.repeat(16_384)}"}`, null],
  ['constructor', YT, { event: 'onReady' }, null],
])('%s player from %s: %j', (provider, origin, data, signal) => {
  expect(playerMessage({ origin, source: player, data }, frame, provider)).toEqual(signal);
});

test('another window of the same site says nothing for the player', () => {
  const message = { origin: YT, source: {} as Window, data: { event: 'onReady' } };
  expect(playerMessage(message, frame, 'yt')).toBeNull();
});
