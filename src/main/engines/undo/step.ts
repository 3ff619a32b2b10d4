import { cut } from '../../../common/cut';

/** Steps kept for each game. */
export const MAX_LEVELS = 5;

export const NOTHING_TO_UNDO = { ok: false, text: 'There is nothing to undo yet.' } as const;

let sequence = 0;

export function newStepId(): string {
  const number = (sequence++ % 36 ** 2).toString(36).padStart(2, '0');
  return `u${Date.now().toString(36)}${number}`;
}

export function shortLabel(text: unknown): string {
  return (
    cut(
      String(text ?? '')
        .replace(/\s+/g, ' ')
        .trim(),
      80,
    ) || 'Build'
  );
}
