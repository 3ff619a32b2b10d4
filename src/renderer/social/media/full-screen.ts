import { h } from '../../elements';
import { showLayer } from '../../show-layer';
import { leaveWords } from '../../typed-words';
import type { Panel } from '../panel';
import { reelStopIn } from './outside-card';

interface FullScreen {
  /** Fill it anew with each thing that is shown. */
  el: HTMLDialogElement;
  close(): void;
}

interface Shown {
  /** Names it, as "Pictures". */
  label: string;
  /** Keys besides Escape, which closes it. */
  key?(event: KeyboardEvent): void;
  /** A swipe up (1) or down (-1); none comes while a box lies over what is shown. */
  swipe?(step: 1 | -1): void;
  /** Runs once, however it was closed. */
  closed?(): void;
}

const SWIPE = 65;

/** A view over the whole window, outside the panel. The page behind it rests. */
export function fullScreen(panel: Panel, { label, key, swipe, closed }: Shown): FullScreen {
  const { state } = panel;
  state.closeFull?.();
  // Nobody can press its pause button now.
  pauseAll(panel.body);
  reelStopIn(panel.host);
  const el = h('dialog', { class: 'vs vs-full vs-dark', 'aria-label': label, tabindex: -1 });
  const close = () => {
    if (!el.isConnected) return;
    pauseAll(el);
    // Gives the focus back to where it was.
    el.close();
    el.remove();
    if (state.closeFull === close) state.closeFull = null;
    closed?.();
  };
  el.onclose = close;
  el.oncancel = (event) => {
    if (leaveWords(el)) event.preventDefault();
  };
  if (key) el.onkeydown = key;
  if (swipe) onSwipe(el, swipe);
  state.closeFull = close;
  document.body.append(el);
  showLayer(el);
  el.focus();
  return { el, close };
}

function onSwipe(el: HTMLElement, swipe: (step: 1 | -1) => void): void {
  let from: number | null = null;
  el.addEventListener(
    'touchstart',
    ({ touches }) => {
      from = touches.length === 1 ? touches[0]!.clientY : null;
    },
    { passive: true },
  );
  el.addEventListener('touchend', ({ changedTouches }) => {
    const way = from === null ? 0 : from - changedTouches[0]!.clientY;
    from = null;
    if (Math.abs(way) >= SWIPE && !hasBox(el)) swipe(way > 0 ? 1 : -1);
  });
}

function pauseAll(el: HTMLElement): void {
  for (const video of el.querySelectorAll('video')) video.pause();
}

/** Shows the next thing in place of the last. The keyboard stays on the button that was pressed. */
export function refill(
  el: HTMLElement,
  ...contents: (Node | null | undefined | false | '')[]
): void {
  const button = document.activeElement?.ariaLabel;
  pauseAll(el);
  el.replaceChildren(...contents.filter((each) => !!each));
  (el.querySelector<HTMLElement>(`button[aria-label="${button}"]:enabled`) ?? el).focus();
}

const READ_MS = 2500;

/** A passing line over what is shown. */
export function flashOver(el: HTMLElement, text: string): void {
  const line = h('p', { class: 'vs-note vs-ok vs-fullnote', role: 'status', text });
  el.append(line);
  setTimeout(() => line.remove(), READ_MS);
}

/** Whether a question or a menu lies over what is shown. */
export const hasBox = (el: HTMLElement): boolean => el.querySelector('.vs-overbox') !== null;

/** A box over what is shown. It goes with the next thing that is. */
export function overBox(el: HTMLElement, label: string, ...contents: (Node | null)[]): HTMLElement {
  const inner = h('div', { class: 'vs-card' }, contents);
  const box = h('div', { class: 'vs-overbox', role: 'dialog', 'aria-label': label }, inner);
  el.append(box);
  box.querySelector('button')?.focus();
  return box;
}

/** Asks before something is deleted. `yes` answers what went wrong, or nothing. */
export function svConfirm(
  el: HTMLElement,
  text: string,
  yes: () => Promise<string | null | undefined>,
): void {
  const problem = h('p', { class: 'vs-note vs-err', 'aria-live': 'polite' });
  const keep = h('button', { type: 'button', text: 'Keep it' });
  const sure = h('button', { type: 'button', class: 'vs-red', text: '🗑️ Delete' });
  const row = h('div', { class: 'vs-row vs-end' }, keep, sure);
  const box = overBox(el, 'Are you sure?', h('p', { text }), problem, row);
  keep.onclick = () => box.remove();
  sure.onclick = async () => {
    sure.disabled = true;
    problem.textContent = (await yes()) ?? '';
    if (problem.textContent) sure.disabled = false;
    else box.remove();
  };
}

/** One of the round buttons at the top. */
export function roundButton(text: string, label: string, click: () => unknown): HTMLButtonElement {
  return h('button', {
    type: 'button',
    class: 'vs-icon vs-ghost',
    'aria-label': label,
    title: label,
    text,
    on: { click },
  });
}

/** To the one before and the one after, where there is one. */
export function stepButtons(
  what: string,
  signs: [before: string, after: string],
  list: unknown[],
  at: number,
  move: (step: number) => unknown,
): [before: HTMLButtonElement, after: HTMLButtonElement] {
  const previous = roundButton(signs[0], `Previous ${what}`, () => move(-1));
  const next = roundButton(signs[1], `Next ${what}`, () => move(1));
  previous.disabled = at === 0;
  next.disabled = at === list.length - 1;
  return [previous, next];
}
