import mixUps from './mix-ups.json';
import { spelled } from './word-list';

// Words that sound like another one. Both are English, so only what stands around one tells which was meant.

const PATTERNS = Object.entries(mixUps.meant).map(
  ([around, meant]) => [new RegExp(spelled(around, mixUps.words), 'gi'), meant] as const,
);

/** "a princes in the see" is a princess in the sea; "two princes see the dragon" stays. */
export function withoutMixUps(text: string): string {
  return PATTERNS.reduce((wish, [around, meant]) => wish.replace(around, meant), text);
}
