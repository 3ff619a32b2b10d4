/*
 * Draws a player's level as a progress bar, followed by chips with counts, the earned badges and a
 * fold-out text on how XP is earned. Everything comes ready from the server in one object; the
 * code here turns it into elements and works out just the width of the bar. Without that object
 * there is no box at all.
 */
import type { LevelInfo } from '../../../common/social/profile';
import { h } from '../../elements';
import { counted } from '../frame/counted';

/** What is counted, and whether it shows when there is none. */
const COUNTS: [key: keyof LevelInfo['stats'], icon: string, word: string, always?: true][] = [
  ['games', '🎮', 'game', true],
  ['plays', '▶', 'play', true],
  ['reactions', '❤️', 'reaction'],
  ['posts', '📝', 'post'],
  ['cocreated', '🤝', 'team game'],
  ['jams', '🏁', 'jam'],
];

/**
 * Text for reading; no sum here uses these numbers. The space at the end separates it from the
 * sentence that is added for the player's own box.
 */
const HOW =
  'Publish a game +50 · each play by someone else +1 · each reaction from someone else +5 · post +5 · comment +2 · help make a game +25 · enter a jam +30. ';

/** A player's level, with nothing in it to lose. */
export function statsBox(info: LevelInfo | null | undefined, self: boolean): HTMLElement | null {
  if (!info) return null;
  const { level, xp, level_xp: from, next_xp: to, stats, badges } = info;
  // The share of the way from this level's start to the next: with 150 XP between 100 and 300 it
  // is 50 / 200, so 25. The divisor is at least 1, so equal bounds cannot divide by zero. The bar
  // below keeps the result between 0 and 100.
  const progress = Math.round(((xp - from) / Math.max(1, to - from)) * 100);
  return h(
    'section',
    { class: 'vs-card vs-stats', 'data-act': 'stats' },
    h(
      'div',
      { class: 'vs-level' },
      h('b', { text: `Lv ${level}` }),
      h(
        'span',
        { class: 'vs-xp', title: `${xp} XP` },
        h('i', { w: `${Math.min(100, Math.max(0, progress))}%` }),
      ),
      h('small', { text: `${xp} XP` }),
    ),
    h(
      'div',
      { class: 'vs-chips' },
      COUNTS.map(([key, icon, word, always]) => {
        // A count that the server left out is taken as 0, which hides the chip unless its entry is
        // marked to show in any case.
        const count = stats[key] ?? 0;
        const text = `${icon} ${counted(count, word)}`;
        return (always || count !== 0) && h('span', { class: 'vs-chip', text });
      }),
    ),
    badges.length > 0 &&
      h(
        'div',
        { class: 'vs-chips', role: 'group', 'aria-label': 'Badges' },
        badges.map(({ icon, label, how }) =>
          h('span', { class: 'vs-chip vs-earned', title: how, text: `${icon} ${label}` }),
        ),
      ),
    h(
      'details',
      null,
      h('summary', { text: 'How XP works' }),
      h('p', {
        class: 'vs-hint',
        text: HOW + (self ? 'Just for fun: there are no streaks and nothing to lose.' : ''),
      }),
    ),
  );
}
