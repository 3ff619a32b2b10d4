import { expect, test } from 'vitest';
import type { BuildResult } from '../../common/build';
import type { BatchView } from '../../common/build-list';
import { BatchRunner } from './batch';

const DONE: BuildResult = { ok: true, done: true, text: 'Done.', charged: 0.1 };

/** A list whose Builds end when the test says how. */
function run(items: unknown) {
  const builds: ((result: BuildResult) => void)[] = [];
  const stops: number[] = [];
  const runner = new BatchRunner({
    runItem: ({ n }) =>
      new Promise((resolve) => {
        builds[n] = resolve;
      }),
    stopCurrent: () => stops.push(runner.view()!.current),
    onChange: () => {},
  });
  const ended = new Promise<BatchView>((resolve) => {
    expect(runner.start(items, resolve)).toMatchObject({ ok: true });
  });
  return { runner, builds, stops, ended };
}

const states = (view: BatchView | null) => view!.items.map(({ status }) => status);

test('a paused list waits after its item, and can be cancelled then', async () => {
  const { runner, builds, stops, ended } = run(['one', 'two', 'three']);
  runner.pause();
  builds[1]!(DONE);
  await expect.poll(() => states(runner.view())).toEqual(['done', 'waiting', 'waiting']);
  expect(runner.cancel()).toMatchObject({ cancelled: true });
  const view = await ended;
  expect(states(view)).toEqual(['done', 'cancelled', 'cancelled']);
  expect(view).toMatchObject({ finished: true, paused: false, current: -1, charged: 0.1 });
  expect(stops).toEqual([]);
});

test('a waiting item is skipped without stopping the running one', async () => {
  const { runner, builds, stops, ended } = run(['one', 'two', 'three']);
  runner.skip(1);
  builds[1]!({ ok: true, done: false, text: 'Paused after 15 steps.' });
  await expect.poll(() => builds[3]).toBeDefined();
  expect(runner.skip(0)).toMatchObject({ current: 2 });
  expect(stops).toEqual([]);
  runner.cancel();
  builds[3]!({ ok: true, done: false, stopped: true, text: 'Stopped.' });
  expect(states(await ended)).toEqual(['partial', 'skipped', 'cancelled']);
  expect(stops).toEqual([2]);
});

test('only a list that can be built is started', () => {
  const runner = new BatchRunner({
    runItem: () => new Promise(() => {}),
    stopCurrent: () => {},
    onChange: () => {},
  });
  const start = (items: unknown) => runner.start(items, () => {});
  const nothing = 'Add at least one thing to build (one per line).';
  for (const list of [null, [], ['a', ' b '], [{ fast: true }, null]]) {
    expect(start(list)).toEqual({ ok: false, text: nothing });
  }
  expect(start(Array(11).fill('a door'))).toMatchObject({
    text: 'A build list can have up to 10 things. Start with the first 10, then add more.',
  });
  expect(runner.view()).toBeNull();
  const long = { text: ` a \n ${'very '.repeat(200)}long wall`, fast: 'yes' };
  const reply = start([...Array(9).fill('a door'), 'x', long]);
  expect(reply.ok && reply.batch.items.at(-1)).toMatchObject({
    n: 10,
    fast: false,
    text: `a ${'very '.repeat(200)}`.slice(0, 500),
  });
  expect(start(['a door'])).toEqual({ ok: false, text: 'A build list is already running.' });
});
