import { h } from '../elements';
import { isForOther, showLayer } from '../show-layer';
import { followWords, leaveWords } from '../typed-words';

/** What others change on the screen of a running call. */
export interface Talk {
  stage: HTMLElement;
  /** Plays the other's sound in every call, and shows their picture where there is one. */
  remote: HTMLVideoElement;
  own: HTMLVideoElement | null;
  clock: HTMLElement;
  mic: HTMLButtonElement;
  cam: HTMLButtonElement | null;
  hear: HTMLButtonElement;
}

interface Screen {
  look: 'ringing' | 'talking' | 'message';
  children: (Node | false | null)[];
  /** Gets the keyboard. */
  focus?: HTMLElement;
  accept?: HTMLButtonElement;
  /** Where a status text goes. */
  status?: HTMLElement;
  talk?: Talk;
}

export type CallWindow = ReturnType<typeof createWindow>;

/** One layer over the whole page, made once. In it stands one screen, and over that at most one dialog. */
export function createWindow() {
  let box: HTMLDialogElement | undefined;
  let shown: Screen | null = null;
  let openedAt = 0;

  const dialog = () => box?.querySelector<HTMLElement>('.vc-layer') ?? null;

  function closeDialog(): void {
    dialog()?.remove();
    const screen = box?.querySelector<HTMLElement>('.vc-screen');
    if (screen) screen.inert = false;
    shown?.focus?.focus();
  }

  /** The page's own keys, such as Enter for a question behind the call, rest while it shows. */
  function onKey(event: KeyboardEvent): void {
    if (!box?.open) return;
    event.stopImmediatePropagation();
    const isOver = isForOther(event, box, openedAt);
    if (!isOver && event.key !== 'Escape') return;
    event.preventDefault();
    if (isOver || leaveWords(box)) return;
    if (dialog()) closeDialog();
    else if (shown?.look === 'message') view.close();
  }

  const view = {
    attach(isPhone = false): void {
      if (!box) {
        box = h('dialog', { id: 'bvlCall', 'aria-label': 'Call', tabindex: -1 });
        document.body.append(box);
        followWords();
        window.addEventListener('keydown', onKey, true);
      }
      box.className = isPhone ? 'vc vs-dark vc-phone' : 'vc vs-dark';
    },

    show(screen: Screen): void {
      if (!box) return;
      shown = screen;
      box.dataset.look = screen.look;
      box.replaceChildren(h('div', { class: 'vc-screen' }, screen.children));
      if (!box.open) {
        openedAt = performance.now();
        showLayer(box);
      }
      (screen.focus ?? box).focus();
    },

    close(): void {
      shown = null;
      if (!box?.open) return;
      box.close();
      box.replaceChildren();
    },

    /** The screen that shows now, to tell later whether it still does. */
    get screen() {
      return shown;
    },
    get talk() {
      return shown?.talk ?? null;
    },

    status(text: string): void {
      if (shown?.status) shown.status.textContent = text;
    },

    /** Nothing in it goes on playing. */
    silence(): void {
      for (const video of box?.querySelectorAll('video') ?? []) video.srcObject = null;
    },

    /** A question over the screen, in place of the one before; it goes with the screen. */
    ask(title: string, content: (Node | string)[], act: HTMLButtonElement): void {
      const screen = box?.querySelector<HTMLElement>('.vc-screen');
      if (!screen) return;
      dialog()?.remove();
      const heading = h('h2', { id: 'vcAsked', text: title });
      const cancel = h('button', { type: 'button', text: 'Cancel', on: { click: closeDialog } });
      const question = h(
        'div',
        { class: 'vc-dialog', role: 'dialog', 'aria-modal': 'true', 'aria-labelledby': heading.id },
        heading,
        content,
        h('div', { class: 'vc-ending' }, cancel, act),
      );
      screen.inert = true;
      screen.after(h('div', { class: 'vc-layer' }, question));
      // A low window begins with the words, not with the buttons below them.
      cancel.focus({ preventScroll: true });
    },
  };
  return view;
}
