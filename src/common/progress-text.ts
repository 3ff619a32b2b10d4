import { cut } from './cut';

const ACTION_LENGTH = 90;

interface BuildProgress {
  /** The AI step that runs; 0 before the first. */
  step: number;
  /** 0 when unknown. */
  maxSteps: number;
  elapsedMs: number;
  /** The last thing that the AI did. */
  action: string;
}

/** Minutes and seconds: "1:05". */
export function clock(ms?: number): string {
  const seconds = Math.max(0, Math.floor((ms || 0) / 1000));
  return `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, '0')}`;
}

/** The line under the chat while something runs: "🔨 Step 2 of 20 · 1:05 · Writing player.gd". */
export function progressText({
  step,
  maxSteps,
  elapsedMs,
  action,
}: Partial<BuildProgress>): string {
  const where = step ? `Step ${step}${maxSteps ? ` of ${maxSteps}` : ''}` : 'Starting';
  const parts = [`🔨 ${where}`, clock(elapsedMs)];
  const doing = (action ?? '').replace(/\s+/g, ' ').trim();
  if (doing && !doing.startsWith('Thinking (step')) parts.push(cut(doing, ACTION_LENGTH));
  return parts.join(' · ');
}
