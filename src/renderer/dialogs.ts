import { byId, h } from './elements';
import { refocusPromptSoon } from './prompt-focus';
import { isCovered } from './show-layer';
import { followWords, leaveWords } from './typed-words';

interface DialogOptions {
  /** What a key does while this dialog is the uppermost. Escape closes it unless it says otherwise. */
  keys?: Record<string, () => void>;
  /** `question` stands above other dialogs and the floating boxes, `welcome` above everything. */
  layer?: 'question' | 'welcome';
  /** A wider box, for forms and lists. */
  wide?: boolean;
  role?: 'dialog' | 'alertdialog';
  /** The mini player stays above it and can be used. */
  withPlayer?: boolean;
  /** Opens from a tab of the header, which stays in reach above it. */
  underTabs?: boolean;
  /** Runs when it has opened, and when it has closed. */
  toggled?(isOpen: boolean): void;
}

export interface Dialog {
  readonly box: HTMLElement;
  readonly isOpen: boolean;
  /** Shows it, with the typing cursor on `focus`. */
  open(focus?: HTMLElement): void;
  /** Hides it and gives the cursor back to what was typed in, else to the prompt box. */
  close(): void;
}

interface Shown {
  overlay: HTMLElement;
  box: HTMLElement;
  keys: Record<string, () => void>;
  /** What had the focus when it opened. */
  before: Element | null;
}

const shown: Shown[] = [];

/**
 * A box over the dimmed page, hidden until it is opened. `title` is its heading and its name for a
 * screen reader; hand in an element of your own when its text changes.
 */
export function createDialog(
  id: string,
  title: string | HTMLElement,
  content: (Node | string)[],
  options: DialogOptions = {},
): Dialog {
  const heading = typeof title === 'string' ? h('h2', { text: title }) : title;
  heading.id = `${id}Title`;
  const box = h(
    'div',
    { class: options.wide ? 'dialog wide' : 'dialog', role: options.role ?? 'dialog' },
    heading,
    ...content,
  );
  box.ariaModal = 'true';
  box.tabIndex = -1;
  box.setAttribute('aria-labelledby', heading.id);
  const classes = [
    ...['overlay', options.layer, options.withPlayer && 'withPlayer'],
    options.underTabs && 'underTabs',
  ];
  const overlay = h('div', { id, class: classes.filter(Boolean).join(' '), hidden: true }, box);
  byId('dialogs').append(overlay);
  // In the capture phase, so that the keys work wherever the focus is. Added again, it stays one.
  document.addEventListener('keydown', pressKey, true);
  followWords();

  const dialog: Dialog = {
    box,
    get isOpen() {
      return !overlay.hidden;
    },
    open(focus) {
      if (!dialog.isOpen) {
        // The last one shown lies above the others.
        byId('dialogs').append(overlay);
        overlay.hidden = false;
        const before = document.activeElement;
        shown.push({ overlay, box, keys: { Escape: dialog.close, ...options.keys }, before });
        keepBehind();
        options.toggled?.(true);
      }
      (focus ?? box).focus();
    },
    close() {
      if (!dialog.isOpen) return;
      // A field in it would go on counting as the one that is typed in.
      if (box.contains(document.activeElement)) (document.activeElement as HTMLElement).blur();
      overlay.hidden = true;
      const at = shown.findIndex((each) => each.overlay === overlay);
      const [closed] = shown.splice(at, 1);
      keepBehind();
      options.toggled?.(false);
      const below = uppermost()?.box;
      const before = closed!.before;
      // Somebody was writing there when it opened by itself.
      if (!below && before instanceof HTMLElement && before.matches('input, textarea'))
        before.focus();
      if (!below) refocusPromptSoon();
      else if (document.activeElement === document.body) {
        (below.contains(before) ? (before as HTMLElement) : below).focus();
      }
    },
  };
  return dialog;
}

/** Only the uppermost dialog, and the floating boxes under a question, can be reached. */
function keepBehind(): void {
  const top = uppermost()?.overlay;
  const player = document.getElementById('bvlMini');
  if (player) player.inert = top !== undefined && !top.matches('.withPlayer');
  const inReach = top?.matches('.underTabs') ? byId('top') : null;
  for (const part of byId('page').children) {
    (part as HTMLElement).inert = top !== undefined && part !== inReach;
  }
  for (const { overlay } of shown) overlay.inert = overlay !== top;
  byId('floating').inert = top?.matches('.question, .welcome') ?? false;
}

/** A question stands above dialogs that were opened after it. */
function uppermost() {
  const inLayer = (layer: string) =>
    shown.findLast(({ overlay }) => overlay.classList.contains(layer));
  return inLayer('welcome') ?? inLayer('question') ?? shown.at(-1);
}

/**
 * A letter while a button has the focus: the player has not seen yet that a dialog opened, so the next
 * space or Enter must not press that button.
 */
function typesOn({ key, ctrlKey, altKey, metaKey }: KeyboardEvent): boolean {
  const isLetter = /^\S$/u.test(key) && !ctrlKey && !altKey && !metaKey;
  return isLetter && document.activeElement instanceof HTMLButtonElement;
}

/** What a key does is for the uppermost dialog to say. */
function pressKey(event: KeyboardEvent): void {
  const top = uppermost();
  // A layer above it has keys of its own.
  if (!top || event.isComposing || isCovered(top.box)) return;
  if (typesOn(event)) top.box.focus();
  const run = top.keys[event.key];
  if (!run) return;
  event.preventDefault();
  event.stopPropagation();
  // A key that is still held was meant for what stood here before.
  if (event.repeat || (event.key === 'Escape' && leaveWords(top.box))) return;
  run();
}
