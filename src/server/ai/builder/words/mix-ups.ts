import mixUps from './mix-ups.json';
import { spelledOut } from './word-list';

// Words that sound like another one. Both are English, so only what stands around one tells which was meant.

const PATTERNS = Object.entries(spelledOut(mixUps)).map(
  ([around, meant]) => [new RegExp(around, 'gi'), meant] as const,
);

/** "a princes in the see" is a princess in the sea; "two princes see the dragon" stays. */
export function withoutMixUps(text: string): string {
  return PATTERNS.reduce((wish, [around, meant]) => wish.replace(around, meant), text);
}
