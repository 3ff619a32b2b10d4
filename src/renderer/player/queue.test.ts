/*
 * Checks the queue alone, without a window or videos. `filled` makes items named from video-0 with
 * the current one at `at`; the first test walks past both ends in plain order, the second goes
 * through a shuffled order and back.
 */
import { expect, test } from 'vitest';
import { createQueue, takeQueue } from './queue';

const filled = (length: number, at = 0) => {
  const queue = createQueue();
  queue.fill(takeQueue(Array.from({ length }, (_, n) => `video-${n}`)), at);
  return queue;
};

test('goes through its videos in order, and stays at both ends', () => {
  const queue = filled(3, 1);
  expect(queue.current?.id).toBe('video-1');
  expect([queue.toNext(), queue.toNext(), queue.index]).toEqual([true, false, 2]);
  expect([queue.toNext(true), queue.index]).toEqual([true, 0]);
  queue.toNext();
  queue.toNext();
  for (const index of [1, 0, 0]) {
    queue.toPrevious();
    expect(queue.index).toBe(index);
  }
  // Of three items, 9 becomes the last index, 2; -1 and NaN become 0.
  expect([filled(3, 9).index, filled(3, -1).index, filled(3, Number.NaN).index]).toEqual([2, 0, 0]);
});

test('shuffled in the middle, the current video stays and each other one comes once', () => {
  const queue = filled(12, 5);
  queue.arrange(true);
  const played = [queue.index];
  while (queue.toNext()) played.push(queue.index);
  expect(played[0]).toBe(5);
  // Sorted, the indices must read 0, 1, 2 and so on, so none may come twice.
  expect(played.toSorted((a, b) => a - b)).toEqual([...played.keys()]);

  // Back in its own order it goes on from where it is.
  queue.arrange(false);
  const last = queue.index;
  // The shuffle may have ended on any index; only from 11 is there no next one.
  expect(queue.toNext()).toBe(last < 11);
  expect(queue.index).toBe(Math.min(last + 1, 11));
});
