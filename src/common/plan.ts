import { cut } from './cut';

/** The most steps of a plan, however many the AI writes or the player types. */
export const MAX_STEPS = 6;

const REQUEST_MAX = 1500;
const STEP_MAX = 200;

const BIG_REQUEST = [
  /\b(?:whole|full|complete|entire)\s+(?:game|world|map)\b/i,
  /\bwith (?:\S+ ){0,3}(?:levels|stages|worlds|bosses|modes)\b/i,
  /\b(?:and also|plus also|as well as)\b/i,
];
const BETWEEN_FEATURES = /[\r\n,;]|\b(?:and then|then|and|also|plus|with)\b/i;

/** Whether a request comes out better in parts, so that a plan is worth its wait. */
export function looksBig(request: string): boolean {
  const text = request.trim();
  if (text.length < 25) return false;
  return (
    text.length >= 220 || featureCount(text) >= 4 || BIG_REQUEST.some((sign) => sign.test(text))
  );
}

/** "a maze, coins and a timer with music" asks for four things. */
export function featureCount(text: string): number {
  return text.split(BETWEEN_FEATURES).filter((piece) => piece.trim().length >= 3).length;
}

/** What the AI is asked for a plan. The player never sees it. */
export function planPrompt(request: string): string {
  return `Plan only, do not build anything yet. I want: "${cut(request.trim(), REQUEST_MAX)}"
Reply with a short numbered plan of 3 to ${MAX_STEPS} steps (1. 2. 3.), one line each. Each step is one Build-sized part of the game in simple kid-friendly words, no code. The most important part first. No other text.`;
}

/** "**Step 1:** Make the map" and "1. Make the map", but not "1.5 times faster". */
const NUMBERED = /^\s*(?:\*\*)?(?:step\s*)?\d{1,2}\s*(?:\)|[.:-](?!\d))\s*(?:\*\*)?\s*(.+)$/i;

/** The steps in an AI's answer: its numbered lines. What it says around them is left out. */
export function parsePlan(answer: string): string[] {
  return answer
    .split(/\r?\n/)
    .map((line) => NUMBERED.exec(line)?.[1] ?? '')
    .map((step) =>
      cut(
        step
          .replace(/\*\*|__|`/g, '')
          .replace(/\s+/g, ' ')
          .trim(),
        STEP_MAX,
      ),
    )
    .filter((step) => step.length >= 3)
    .slice(0, MAX_STEPS);
}

export function planText(steps: string[]): string {
  return steps.map((step, index) => `${index + 1}. ${step}`).join('\n');
}

/** The steps as the player left them in the plan box. */
export function stepsFrom(typed: string): string[] {
  return typed
    .split(/\r?\n/)
    .map((line) => line.replace(/^\s*(?:[-*•]|\d+\s*(?:\)|\.(?!\d)))\s*/, '').trim())
    .filter((line) => line.length >= 2)
    .slice(0, MAX_STEPS);
}
