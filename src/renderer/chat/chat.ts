import { byId, h } from '../elements';
import { state, watch } from '../state';
import { Steps } from './steps';

/**
 * `me`: what the player sent; `bot`: an answer or a good result; `st`: progress, hints and
 * confirmations; `err`: an error or a refusal; `finish`: the big card after a finished Build;
 * `say`: what the AI says it is doing.
 */
export type LineKind = 'me' | 'bot' | 'st' | 'err' | 'finish' | 'say';

const chat = byId('chat');
const lines = byId('lines');
let scrolledUp = false;

export function startChat(): void {
  chat.onscroll = () => {
    scrolledUp = chat.scrollTop < 0;
  };
  // A game that only opens may have a greeting of its own.
  watch(() => {
    if (state.running && !state.opening) endWelcome();
  }, 'running');
}

/** Adds a line to the chat. Its text is shown as it is, never read as markup. */
export function add(text: string, kind: LineKind): HTMLElement {
  const line = h('div', { class: `line ${kind}`, text });
  append(line);
  if (kind === 'me') endWelcome();
  return line;
}

let steps: Steps | null = null;

/** Adds what the AI does now. */
export function addStep(text: string): void {
  if (!steps) {
    const begun = new Steps();
    append(begun.opener);
    steps = begun;
  }
  show(steps.next(text));
}

/** Adds a card, a picture or a button. */
export function addItem(item: HTMLElement): void {
  append(item);
  endWelcome();
}

/** What follows is no longer laid out as a greeting. */
export function endWelcome(): void {
  lines.classList.remove('untouched');
}

function append(item: HTMLElement): void {
  steps?.end();
  steps = null;
  show(item);
}

function show(item: HTMLElement): void {
  lines.append(item);
  // The chat is turned round: 0 is its end, where it stays by itself. Nothing is measured here, so a
  // new line never waits for the layout.
  if (scrolledUp) chat.scrollTop = 0;
}

/** Of the newest line that stays: a step folds away as soon as anything follows. */
export function lastText(): string {
  return steps ? '' : (lines.lastElementChild?.textContent ?? '');
}

export function clearChat(): void {
  steps = null;
  lines.replaceChildren();
  // It greets again, until the player says something.
  lines.classList.add('untouched');
}

/** A tall card above it may have pushed it out of view. */
export function showChat(): void {
  byId('desk').scrollIntoView({ block: 'end' });
}
