import type { Ai } from '../ai';
import { completion } from '../completion';

/** Answers without any AI provider. */
export function createBuilder(): Ai {
  return async () => ({ completion: completion({ content: 'Hello!' }) });
}
