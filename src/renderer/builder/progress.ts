import type { ProgressEvent } from '../../common/ai-run';
import { progressText } from '../../common/progress-text';
import { bvl } from '../bridge';
import { add, addStep } from '../chat';
import { byId } from '../elements';
import { state, watch } from '../state';

const line = byId('progLine');

/** What tells the player the next thing to do is no step that may fold away. */
const GUIDES = /\bpress\b|\btry\b/i;
/** Nor is what the player must know: that there is no way back, or what is wrong with a game. */
const WARNS = /^⚠️|\bno undo step\b/i;

/** The running job's steps. There from its first step until nothing runs. */
let job: { step: number; maxSteps: number; action: string; start: number } | null = null;
let ticking: ReturnType<typeof setInterval>;

/** What the AI does now: the line under the chat, and its thoughts in the chat. */
export function startProgress(): void {
  bvl.onProgress?.(takeStep);
  bvl.onStatus((text) => {
    if (WARNS.test(text)) add(text, 'st');
    else if (GUIDES.test(text)) add(text, 'st').classList.add('guide');
    else addStep(text);
    if (!job) return;
    job.action = text;
    draw();
  });
  watch(() => {
    if (!state.running) end();
  }, 'running');
}

function takeStep(event: ProgressEvent | null): void {
  if (!event || !state.running) return;
  if (!job) {
    job = { step: 0, maxSteps: 0, action: '', start: Date.now() };
    ticking = setInterval(draw, 1000);
  }
  if (event.step) Object.assign(job, { step: event.step, maxSteps: event.maxSteps || 0 });
  if (event.phase === 'thinking') job.action = '';
  if (event.phase === 'say' && event.say) add(`💭 ${event.say}`, 'say');
  draw();
}

function draw(): void {
  if (!job) return;
  line.textContent = progressText({ ...job, elapsedMs: Date.now() - job.start });
  line.hidden = false;
}

function end(): void {
  job = null;
  clearInterval(ticking);
  line.hidden = true;
}
