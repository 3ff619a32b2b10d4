import { expect, test } from 'vitest';
import type { Template } from '../../content';
import { runTemplate } from './run-template';

const template: Template = {
  id: 'tea',
  engine: 'godot',
  label: 'Tea Party',
  emoji: '🫖',
  description: '',
  stages: [
    { title: 'The table', prompt: 'Lay the table.' },
    { title: 'The guests', prompt: 'Invite them.' },
  ],
};

/** Runs it with a run of the AI for each outcome: d(one), h(alf-way), s(topped). Answers all that happened. */
async function play(outcomes: string, stopAfter = Infinity) {
  const asked: string[] = [];
  const told: string[] = [];
  const result = await runTemplate({
    template,
    buildOnce: async (prompt) => {
      asked.push(prompt);
      const outcome = outcomes[asked.length - 1] ?? 'h';
      return { done: outcome === 'd', ...(outcome === 's' && { stopped: true as const }) };
    },
    onProgress: ({ text }) => told.push(text),
    shouldStop: () => asked.length >= stopAfter,
  });
  return { asked, told, result };
}

test('a stage that never finishes goes on by itself four times and holds nothing up', async () => {
  const { asked, told, result } = await play('hhhhh' + 'hhhhh');
  expect(asked).toEqual(['Lay the table.', '', '', '', '', 'Invite them.', '', '', '', '']);
  expect(told.slice(0, 7)).toEqual([
    'Stage 1 of 2: The table',
    'Stage 1 of 2: The table (continuing 1/4)',
    'Stage 1 of 2: The table (continuing 2/4)',
    'Stage 1 of 2: The table (continuing 3/4)',
    'Stage 1 of 2: The table (continuing 4/4)',
    'Stage 1 used all its auto-continues; moving on.',
    'Stage 2 of 2: The guests',
  ]);
  expect(told.at(-1)).toBe('Tea Party finished! Press Play in Studio to try it.');
  expect(result).toEqual({ completed: true, stopped: false, stage: 2, done: false });
});

test.each([
  ['all goes well', 'dd', Infinity, { completed: true, stopped: false, stage: 2, done: true }, 2],
  ['a stage needs a second run', 'dhd', Infinity, { completed: true, done: true }, 3],
  [
    'Stop ends the run of a stage',
    'ds',
    Infinity,
    { completed: false, stopped: true, stage: 2 },
    2,
  ],
  ['Stop comes after a run that ended half-way', 'h', 1, { stopped: true, stage: 1 }, 1],
  ['Stop comes between two stages', 'd', 1, { stopped: true, stage: 1 }, 1],
])('%s', async (_name, outcomes, stopAfter, result, runs) => {
  const played = await play(outcomes, stopAfter);
  expect(played.result).toMatchObject(result);
  expect(played.asked).toHaveLength(runs);
  expect(played.told.some((text) => text.includes('finished!'))).toBe(played.result.completed);
});
