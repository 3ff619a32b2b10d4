/** One stage of a template, as its prompt tells it. */
export interface Stage {
  /** The sentence that names the stage and its game. */
  line: string;
  /** From 1. */
  number: number;
}

const RULES = '\n\nHow to work (important):';

/** The stage that the application asks for; null when it is a wish of the player's own. */
export function stageIn(wish: string): Stage | null {
  if (!wish.includes(RULES)) return null;
  const line = wish.split('\n', 1)[0]!;
  return { line, number: Number(/^Stage (\d)/.exec(line)?.[1] ?? 1) };
}

/** What a big AI would do and this builder cannot. */
export const BEYOND = 'That takes a big AI, and I am only the small builder of this computer.';
