/** AI steps of one Build: the player's setting and every run pass through the same clamp. */
export const DEFAULT_MAX_STEPS = 15;
export const MAX_STEPS_LIMIT = 50;

/** Takes what a settings file or a text field holds: "7.9" counts as 7, no number as the default. */
export function clampSteps(value: unknown): number {
  const steps = Number.parseInt(String(value), 10);
  if (!(steps >= 1)) return DEFAULT_MAX_STEPS;
  return Math.min(steps, MAX_STEPS_LIMIT);
}
