import { expect, test } from 'vitest';
import { events, messages, requests } from './bridge';

test('no channel stands in the table twice', () => {
  const channels = [
    ...Object.values(requests).map(({ channel }) => channel),
    ...Object.values(messages),
    ...Object.values(events).map(({ channel }) => channel),
  ];
  expect(channels.toSorted()).toEqual([...new Set(channels)].toSorted());
});

test('a call may leave out what has a usual value', () => {
  expect(requests.build.pack('a door')).toEqual(['a door', {}]);
});
