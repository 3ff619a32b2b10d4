import { expect, test } from 'vitest';
import { events, messages, requests } from './bridge';

const channels = (table: Record<string, { channel: string }>) =>
  Object.values(table).map(({ channel }) => channel);

test.each([
  ['to the main process', [...channels(requests), ...Object.values(messages)]],
  ['to the page', channels(events)],
])('no channel %s stands in the table twice', (_way, all) => {
  expect(all.filter((channel, at) => all.indexOf(channel) !== at)).toEqual([]);
});

test('a call may leave out what has a usual value', () => {
  expect(requests.build.pack('a door')).toEqual(['a door', {}]);
});
