import type { ImportProgress } from '../../common/games/roblox-import';
import { h } from '../elements';

/** What the player reads of each step. */
const STEPS: Record<string, string> = {
  start: 'Starting…',
  check: 'Checking the game is yours…',
  place: 'Downloaded your place',
  dump: 'Reading the place',
  scan: 'Finding what it uses',
  'owner-check': 'Checking which pieces are yours',
  assets: 'Copying your meshes, images and sounds',
  project: 'Making the Vellumo game',
  done: 'Done!',
  refused: 'Not imported',
  stopped: 'Stopped',
};
/** The steps on the bar, in their order. */
const WAY = Object.keys(STEPS).slice(0, 9);
/** How much of its own part of the bar a counted step fills. */
const COUNTED: Record<string, number> = { 'owner-check': 0.9, assets: 0.95 };

export interface ProgressRow {
  element: HTMLElement;
  show(event: ImportProgress): void;
  fail(text: string): void;
}

/** How far the import of one game has come. */
export function createRow(name: string): ProgressRow {
  const line = h('p', { class: 'note' });
  const bar = h('progress', { max: 1, value: 0, 'aria-label': name || 'Game' });
  const element = h('div', { class: 'rbxRow' }, h('strong', { text: name || 'Game' }), line, bar);
  const frame = (kind: '' | 'good' | 'bad') => {
    element.className = `rbxRow ${kind}`;
  };
  return {
    element,
    show: (event) => {
      line.textContent = progressText(event);
      const value = progressValue(event);
      if (value !== null) bar.value = value;
      const isBad = event.step === 'refused' || event.error !== undefined;
      frame(isBad ? 'bad' : event.step === 'done' ? 'good' : '');
    },
    fail: (text) => {
      frame('bad');
      if (text) line.textContent = text;
    },
  };
}

export function progressText(event: ImportProgress): string {
  const { step, done, of, error, reason } = event;
  let text = STEPS[step] ?? step;
  if (step === 'done') text = doneText(event);
  else if (step in COUNTED && of !== undefined) text += ` (${done} of ${of})`;
  return [text, error, reason].filter((part) => part).join(': ');
}

function doneText({ assets, placeholders, failed }: ImportProgress): string {
  return [
    `Done! ${assets} of your assets copied`,
    ...(placeholders ? [`${placeholders} pieces by other creators shown as stand-ins`] : []),
    ...(failed ? [`${failed} could not be read`] : []),
  ]
    .join(', ')
    .concat('.');
}

/** Null where the bar stays as it is. */
function progressValue({ step, done = 0, of }: ImportProgress): number | null {
  const at = WAY.indexOf(step);
  if (at < 0) return null;
  const share = of ? ((COUNTED[step] ?? 0) * done) / of : 0;
  return Math.min(1, (at + share) / (WAY.length - 1));
}
