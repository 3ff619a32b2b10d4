import { afterEach, expect, test, vi } from 'vitest';
import { challengeFor, dayNumber, pickIdeas, surprise } from './pick';
import { checklistProgress, RBX_STEPS } from './publish-steps';

afterEach(() => void vi.unstubAllEnvs());

test.each([
  ['roblox', 1, 'snowball puzzle kart cloud-city'],
  ['roblox', 0, 'snowball puzzle kart cloud-city'],
  ['godot', 1, 'space-race kart farm shooter-stars'],
])('the ideas of %s for the seed %i are the same everywhere', (engine, seed, ids) => {
  const ideas = pickIdeas(engine, 4, seed);
  expect(ideas.map(({ id }) => id).join(' ')).toBe(ids);
});

test('a surprise is never the one before it', () => {
  for (const rand of [-1, 0, 0.4, 0.999, 1]) {
    const first = surprise('godot', rand);
    expect(first.engines).toContain('godot');
    expect(surprise('godot', rand, first.id).id).not.toBe(first.id);
  }
});

test.each(['Europe/Berlin', 'Pacific/Kiritimati', 'America/Los_Angeles'])(
  'a day has one challenge from midnight to midnight in %s',
  (zone) => {
    vi.stubEnv('TZ', zone);
    // In Berlin this day has 23 hours.
    for (const time of ['00:00', '00:30', '23:59']) {
      const { text } = challengeFor(new Date(`2026-03-29T${time}`));
      expect(text).toBe('Make a race between a turtle and a rocket.');
    }
    expect(dayNumber(new Date('1970-01-01T12:00'))).toBe(0);
    expect(challengeFor(new Date('1969-12-31T12:00')).text).toBe(
      'Build a train station with a moving train.',
    );
  },
);

test('the checklist is done when every step is', () => {
  const all = Object.fromEntries(RBX_STEPS.map(({ id }) => [id, true]));
  expect(checklistProgress({ ...all, icon: false }).text).toBe('8 of 9 done');
  expect(checklistProgress(all).text).toBe('All done! 🎉');
});
