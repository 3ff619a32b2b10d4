import { expect, test } from 'vitest';
import { clock, progressText } from './progress-text';

test.each([
  [undefined, '0:00'],
  [-5000, '0:00'],
  [61_999, '1:01'],
  [4_503_000, '75:03'],
])('%s milliseconds read "%s"', (ms, text) => {
  expect(clock(ms)).toBe(text);
});

test.each([
  [{}, '🔨 Starting · 0:00'],
  [{ step: 2, action: 'Thinking (step 2)…' }, '🔨 Step 2 · 0:00'],
  [
    { step: 2, maxSteps: 20, elapsedMs: 65_000, action: ' Writing\n player.gd' },
    '🔨 Step 2 of 20 · 1:05 · Writing player.gd',
  ],
])('%j reads "%s"', (now, text) => {
  expect(progressText(now)).toBe(text);
});
