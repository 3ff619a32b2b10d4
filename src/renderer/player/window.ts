/*
 * Builds the player's window, appends it to the body and returns the object through which the
 * player changes it. Presses go out through the given actions and change nothing here by
 * themselves: the keys follow when `show` is called with the new state. Mode and size are kept in
 * the box's data attributes. A notice may leave a timer running, which the next notice or `remove`
 * stops.
 */
import { h } from '../elements';
import type { Repeat } from './mode';

export type WindowMode = 'big' | 'mini' | 'game';

/** What the window shows. */
export interface Shown {
  /**
   * Counted from 0; `show` adds one for the reader.
   */
  index: number;
  total: number;
  title: string;
  paused: boolean;
  shuffle: boolean;
  repeat: Repeat;
  min: boolean;
}

interface WindowActions {
  shuffle(): void;
  prev(): void;
  toggle(): void;
  next(): void;
  repeat(): void;
  minimise(): void;
  expand(): void;
  close(): void;
}

/** The player's window. It is put into the page once: moved in it, the playing frame would load anew. */
export interface MiniWindow {
  box: HTMLElement;
  /** Where YouTube's frame goes. */
  ytWrap: HTMLElement;
  /** Plays own videos. */
  vid: HTMLVideoElement;
  grip: HTMLElement;
  mode: WindowMode;
  show(shown: Shown): void;
  /** A short text under the video; the next one takes its place. */
  notice(text: string): void;
  noticeText(): string;
  remove(): void;
}

/**
 * How long a notice stays when it does not ask for a tap.
 */
const NOTICE_MS = 7000;

const REPEAT_LABEL: Record<Repeat, string> = {
  off: 'Repeat: off',
  all: 'Repeat: the whole list',
  one: 'Repeat: one song',
};

export function openMiniWindow(actions: WindowActions): MiniWindow {
  const ytWrap = h('div', { class: 'vm-yt' });
  const vid = h('video', {
    class: 'vm-vid',
    playsinline: true,
    controls: true,
    preload: 'auto',
    'aria-label': 'Vellumo video',
    hidden: true,
  });
  const count = h('span', { class: 'vm-count' });
  const title = h('span', { class: 'vm-title' });
  // A polite live region: a screen reader reads a new text out without breaking into what it is
  // saying.
  const note = h('div', { class: 'vm-note', role: 'status', 'aria-live': 'polite', hidden: true });
  const grip = h('span', { class: 'vm-grip', 'aria-hidden': 'true', text: '☰' });

  const shuffle = key('shuffle', '🔀', 'Shuffle', actions.shuffle);
  const prev = key('prev', '⏮', 'Previous video', actions.prev);
  const toggle = key('toggle', '▶', 'Play', actions.toggle);
  const next = key('next', '⏭', 'Next video', actions.next);
  const repeat = key('repeat', '🔁', 'Repeat', actions.repeat);
  const minimise = key('min', '▁', 'Make the player smaller', actions.minimise);
  const expand = key('expand', '⤢', 'Open the playlist', actions.expand);
  const close = key('close', '✕', 'Close the player', actions.close);

  const box = h(
    'section',
    { id: 'bvlMini', class: 'vm', role: 'region', 'aria-label': 'Video player' },
    ytWrap,
    vid,
    h('div', { class: 'vm-info' }, count, title),
    note,
    h('div', { class: 'vm-bar' }, [
      grip,
      shuffle,
      prev,
      toggle,
      next,
      repeat,
      minimise,
      expand,
      close,
    ]),
  );
  // Set before the box enters the page, so the `mode` getter has a valid answer from the start.
  box.dataset.mode = 'mini';
  box.dataset.min = '';
  document.body.append(box);

  let noteT = 0;
  return {
    box,
    ytWrap,
    vid,
    grip,
    // The attribute is the only place where the mode is kept, so the two cannot differ.
    get mode() {
      return box.dataset.mode as WindowMode;
    },
    set mode(mode) {
      if (box.dataset.mode !== mode) box.dataset.mode = mode;
    },
    show(shown) {
      const { index, total, paused, min } = shown;
      // Index 0 of three while playing reads “Playing 1 of 3”.
      count.textContent = `${paused ? 'Paused' : 'Playing'} ${index + 1} of ${total}`;
      title.textContent = shown.title;
      title.title = shown.title;
      relabel(toggle, paused ? '▶' : '⏸', paused ? 'Play' : 'Pause');
      relabel(shuffle, '🔀', `Shuffle: ${shown.shuffle ? 'on' : 'off'}`);
      relabel(repeat, shown.repeat === 'one' ? '🔂' : '🔁', REPEAT_LABEL[shown.repeat]);
      // Has to follow `relabel`, so that the tooltip takes over the new label and not the one
      // before.
      shuffle.title = shuffle.ariaLabel!;
      repeat.title = repeat.ariaLabel!;
      shuffle.ariaPressed = String(shown.shuffle);
      repeat.ariaPressed = String(shown.repeat !== 'off');
      relabel(minimise, min ? '▢' : '▁', `Make the player ${min ? 'bigger' : 'smaller'}`);
      box.dataset.min = min ? '1' : '';
    },
    notice(text) {
      // Otherwise the timer of an earlier text would clear this one: shown five seconds after the
      // other, it would be gone after two.
      clearTimeout(noteT);
      note.textContent = text;
      note.hidden = !text;
      // What asks for a tap waits for it.
      if (text && !text.includes('Tap')) {
        // The arrow function keeps `this` as the returned object, so `notice` has to be called as
        // its method and not passed around on its own.
        noteT = window.setTimeout(() => this.notice(''), NOTICE_MS);
      }
    },
    noticeText: () => note.textContent,
    remove() {
      clearTimeout(noteT);
      box.remove();
    },
  };
}

/**
 * The visible text is only a symbol, so the label carries the name that a screen reader says.
 */
function key(name: string, text: string, label: string, press: () => void): HTMLButtonElement {
  return h('button', {
    type: 'button',
    class: `vm-key vm-${name}`,
    'aria-label': label,
    text,
    on: { click: press },
  });
}

/** Written only when it changes, so that a screen reader does not say it again. */
function relabel(button: HTMLButtonElement, text: string, label: string): void {
  if (button.textContent !== text) button.textContent = text;
  if (button.ariaLabel !== label) button.ariaLabel = label;
}
