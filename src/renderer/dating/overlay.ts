/*
 * Holds the one dialog that the views share, and the object through which they ask the server,
 * switch and draw. `open` makes a fresh state, asks for `me` and goes on to `show`, which calls a
 * view, and the view calls `frame` to swap the content. The element that `frame` answers is the
 * view's sign of life: once it is replaced or the dialog closes, it is no longer connected, and
 * late replies can be dropped. Questions lie over the view in a layer of their own, one at a time.
 */
import type { ReplyOf, ServerReply } from '../../common/server-reply';
import type {
  DatingLimits,
  DatingMatch,
  DatingPerson,
  DatingProfile,
} from '../../common/social/dating';
import type { ReplyTo } from '../../common/social/replies';
import type { SocialOptions } from '../../common/social-call';
import { h } from '../elements';
import { showLayer } from '../show-layer';
import { followWords, leaveWords } from '../typed-words';

type DatingView = 'discover' | 'matches' | 'chat' | 'profile';
/** Who a match is, which is all that its chat needs to know. */
export type OpenMatch = Pick<DatingMatch, 'id' | 'other'>;

interface DatingOptions {
  call?(path: string, options?: SocialOptions): Promise<ServerReply | undefined>;
  onClose?(): void;
}

export interface DatingState {
  view: DatingView;
  me: DatingProfile | null;
  cards: DatingPerson[];
  match: OpenMatch | null;
  /** The highest message seen in the open chat. */
  after: number;
  interests: string[];
  limits: DatingLimits;
  /** A swipe is on its way. */
  busy: boolean;
  /**
   * Kept in the state and not in the chat, because `frame`, `open` and `close` have to stop it.
   */
  chatTimer?: ReturnType<typeof setInterval>;
}

interface FrameOptions {
  back?(): void;
  title?: HTMLElement;
  tools?: HTMLElement[];
  noNav?: boolean;
  look?: string;
}

/** What every view is given first. Each draws into what `frame` answers, as long as that is connected. */
export type Dating = ReturnType<typeof createOverlay>;
/**
 * A view may be async. What it answers is ignored, so it has to show its own errors.
 */
export type DrawView = (dating: Dating, state: DatingState, match: OpenMatch | null) => unknown;

const TABS: [DatingView, icon: string, name: string][] = [
  ['discover', '🔥', 'Discover'],
  ['matches', '💬', 'Matches'],
  ['profile', '🙂', 'My profile'],
];
const FLASH_MS = 2600;
/**
 * Has an empty `j`, so that reading a field of an unanswered request gives undefined instead of
 * raising.
 */
const NO_ANSWER: ServerReply = { ok: false, status: 0, j: {} };

/**
 * Takes the reply type from the path and method. Paths built with an id therefore need `as const`
 * where they are first stored in a variable, or they widen to plain string.
 */
type AskDating = <Path extends string, Method extends string = 'GET'>(
  path: Path,
  method?: Method,
  body?: object,
) => Promise<ReplyOf<ReplyTo<Method, `/social/dating/${Path}`>>>;

/**
 * Falls back to the connection text whenever the reply carries no error of its own, as `NO_ANSWER`
 * does not.
 */
export const errText = (reply: ReplyOf): string =>
  (!reply.ok && reply.j?.error) || 'Could not connect. Check the internet and try again.';

/** A status text. */
export function note(text = '', isError = false): HTMLElement {
  const line = h('p', { role: 'status' });
  say(line, text, isError);
  return line;
}

/**
 * Sets the whole class, so a later plain text also clears the look of an error.
 */
export function say(line: HTMLElement, text: string, isError = false): void {
  line.className = isError ? 'vd-note vd-err' : 'vd-note';
  line.textContent = text;
}

export function press(text: string, click: () => unknown, look = ''): HTMLButtonElement {
  return h('button', { type: 'button', class: look, text, on: { click } });
}

/** One layer over the whole page, made when it first opens. */
export function createOverlay(views: Record<DatingView, DrawView>) {
  let options: DatingOptions = {};
  let box: HTMLDialogElement | null = null;
  // Null means closed. The object's identity also tells one opening from the next.
  let state: DatingState | null = null;
  let question: HTMLElement | null = null;

  function makeBox(): HTMLDialogElement {
    const made = h('dialog', { class: 'vd', 'aria-label': 'Dating', tabindex: -1 });
    made.addEventListener('keydown', (event) => {
      if (event.key !== 'Escape') return;
      // The browser's own closing is held back so that Escape goes one step at a time: first
      // `leaveWords` gets its chance, then an open question closes, and only then the whole layer.
      event.preventDefault();
      if (leaveWords(made)) return;
      if (question) dating.closeDlg();
      else dating.close();
    });
    // A phone's own way back ends here.
    made.addEventListener('close', () => {
      // It is told late: the layer may have been opened again.
      if (!made.open) dating.close();
    });
    document.body.append(made);
    followWords();
    return made;
  }

  const dating = {
    get state() {
      return state;
    },

    /** Never raises: without an answer `status` is 0. */
    ask: (async (path: string, method: string = 'GET', body?: object) => {
      // The async wrapper turns even an error thrown directly by `call` into a rejection, which
      // the next line catches. A missing `call` and an undefined answer end as `NO_ANSWER` too.
      const asked = async () => options.call?.(`/social/dating/${path}`, { method, body });
      return (await asked().catch(() => undefined)) ?? NO_ANSWER;
    }) as AskDating,

    async open(given?: DatingOptions): Promise<void> {
      // Opening again without options keeps the earlier ones.
      options = given ?? options;
      if (!options.call) return;
      box ??= makeBox();
      // It may be open already. The timer's handle sits in the old state, which is about to be
      // replaced, so it could not be stopped later.
      clearInterval(state?.chatTimer);
      const opened: DatingState = {
        view: 'discover',
        me: null,
        cards: [],
        match: null,
        after: 0,
        interests: [],
        limits: {},
        busy: false,
      };
      state = opened;
      if (!box.open) showLayer(box);
      document.documentElement.classList.add('vd-open');
      dating.frame([note('Loading…')]);
      const { ok, j } = await dating.ask('me');
      // Closed or opened anew while waiting. Without this check, an old reply would draw into, or
      // close, a newer opening.
      if (state !== opened) return;
      if (!ok) return dating.close();
      opened.me = j.profile ?? null;
      opened.interests = j.interests ?? [];
      opened.limits = j.limits ?? {};
      // Without a profile the player starts at making one, and `frame` leaves out the tabs until
      // there is one.
      dating.show(opened.me ? 'discover' : 'profile');
    },

    close(): void {
      if (!state || !box) return;
      clearInterval(state.chatTimer);
      // Set before `box.close()`, so that the close event finds nothing left to do.
      state = null;
      question = null;
      document.documentElement.classList.remove('vd-open');
      box.close();
      // Takes the view out of the page, which is how its pending replies learn that they came too
      // late.
      box.replaceChildren();
      options.onClose?.();
    },

    /** Somebody was blocked or reported in a call. */
    refresh(): void {
      // A chat cannot be redrawn here, since `show` would get no match, and the match may be the
      // very person who was blocked.
      if (state) dating.show(state.view === 'chat' ? 'matches' : state.view);
    },

    show(view: DatingView, match: OpenMatch | null = null): void {
      if (!state) return;
      // Set before the view runs, because `frame` reads it to mark the current tab.
      state.view = view;
      void views[view](dating, state, match);
    },

    /** Draws a view in place of the one before, and answers where its content stands. */
    frame(
      children: (Node | string | null | false)[],
      { back, title, tools = [], noNav, look = '' }: FrameOptions = {},
    ): HTMLElement {
      const main = h('main', { class: `vd-main ${look}`.trim() }, children);
      // When closed, the caller still gets an element, just one that is not connected, so its own
      // checks stop it.
      if (!box || !state) return main;
      // Stops the polling of a chat that is being left. The chat starts its timer after its own
      // call of `frame`.
      clearInterval(state.chatTimer);
      // The question's layer goes with the old children. A reference kept here would make Escape
      // close something that is no longer there.
      question = null;
      const sign = (text: string, name: string, click: () => void) =>
        h('button', { type: 'button', class: 'vd-sign', 'aria-label': name, text, on: { click } });
      const { view, me } = state;
      const tabs = TABS.map(([name, icon, text]) =>
        h(
          'button',
          {
            type: 'button',
            'aria-current': name === view && 'page',
            on: { click: () => dating.show(name) },
          },
          h('span', { 'aria-hidden': 'true', text: icon }),
          text,
        ),
      );
      box.replaceChildren(
        h(
          'header',
          { class: 'vd-head' },
          back ? sign('←', 'Back', back) : h('b', { class: 'vd-brand', text: '💘 Dating' }),
          title ?? h('small', { class: 'vd-adults', text: 'Adults 18+' }),
          h('span', { class: 'vd-space' }),
          tools,
          sign('✕', 'Close Dating', dating.close),
        ),
        main,
        ...(noNav || !me
          ? []
          : [h('nav', { class: 'vd-tabs', 'aria-label': 'Dating sections' }, tabs)]),
      );
      box.focus();
      return main;
    },

    /** One question at a time, over the view and gone with it. */
    dlg(title: string, children: (Node | string | null | undefined)[], look = ''): HTMLElement {
      dating.closeDlg();
      const asked = h(
        'div',
        {
          class: `vd-dialog ${look}`.trim(),
          role: 'dialog',
          'aria-modal': 'true',
          'aria-label': title || 'Dating',
          tabindex: -1,
        },
        title && h('h2', { text: title }),
        children,
      );
      question = h('div', { class: 'vd-layer' }, asked);
      // Runs before the layer is added, so that everything except the question is out of reach.
      for (const part of box?.children ?? []) if (part instanceof HTMLElement) part.inert = true;
      box?.append(question);
      asked.focus();
      return asked;
    },

    closeDlg(): void {
      if (!question) return;
      question.remove();
      question = null;
      // Undoes what `dlg` did to the parts beneath. A view drawn in the meantime needs no undoing,
      // as its parts are new.
      for (const part of box?.children ?? []) if (part instanceof HTMLElement) part.inert = false;
      box?.focus();
    },

    /** A short notice over everything. */
    flash(text: string): void {
      const line = h('p', { class: 'vd-flash', role: 'status', text });
      // Put into the box itself, so the next `frame` wipes it. Show a view first and flash
      // afterwards.
      box?.append(line);
      setTimeout(() => line.remove(), FLASH_MS);
    },

    /** Asks before something is done that cannot be taken back, or is seen by others. */
    confirm(
      title: string,
      children: (Node | string)[],
      [label, look]: [label: string, look: string],
      act: () => Promise<unknown>,
    ): void {
      const yes = press(
        label,
        () => {
          // Keeps a double press from acting twice. Nothing enables it again, so `act` has to
          // close the question itself, on failure as well.
          yes.disabled = true;
          return act();
        },
        look,
      );
      const cancel = press('Cancel', dating.closeDlg);
      dating.dlg(title, [...children, h('div', { class: 'vd-row vd-end' }, cancel, yes)]);
    },
  };
  return dating;
}
