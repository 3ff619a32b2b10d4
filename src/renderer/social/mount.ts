import type { ServerReply } from '../../common/server-reply';
import { h } from '../elements';
import { loadMe } from './frame/account';
import { forgetPhotos } from './frame/avatar';
import { buildSheet } from './frame/build-sheet';
import { seenReacts, seesReacts, tellHost } from './frame/counters';
import { cleanDialog, trapFocus } from './frame/dialogs';
import { fbInvite } from './frame/facebook-invite';
import type { InviteWelcome } from './frame/frame-state';
import { gateCard } from './frame/gate';
import { acceptInvite, welcomeCard } from './frame/invite';
import { errText, note } from './frame/notes';
import { polling } from './frame/poll';
import { playSound } from './frame/sounds';
import { drawHead } from './frame/tabs';
import { audioCtx } from './frame/tones';
import type { Layout, MountOptions, Panel, ViewArgument, ViewName } from './panel';
import { type ShareTarget, share } from './people/share-sheet';
import { pollNews } from './poll-news';
import { panelState } from './state';
import { views } from './views';

/** A host's only handle on its panel. */
export interface SocialController {
  show: Panel['show'];
  render: Panel['render'];
  /** Invites people, or shares a game. */
  share(target?: ShareTarget): Promise<void>;
  /** Takes the invite that a new account came with. */
  acceptInvite(code: string): Promise<unknown>;
  fbInvite(): Promise<void>;
  /** Greets a new player on the feed. */
  welcome(record?: InviteWelcome | null): Promise<void>;
  /** Shows the parents' page, with the code of a link filled in. */
  openParent(code?: string | null): Promise<void>;
  /** Opens the choice of where a new game lives. */
  builder(engine?: string): void;
  /** Shows the feed, whose composer begins with this text. */
  postDraft(text?: string | null): Promise<void>;
  setLayout(layout: Layout): void;
  setVisible(visible: boolean): void;
  /** Loads the account's own record anew. */
  refresh(): Promise<void>;
  /** Somebody has signed in or out: nothing of the account before is left. */
  accountChanged(): void;
  poll: Panel['poll'];
  stop(): void;
  state: Panel['state'];
}

const NO_ANSWER: ServerReply = { ok: false, status: 0, j: {} };
/** A POST to one of these sends a message. */
const SENT_RE =
  /^\/social\/(messages\/[^/?]+|chat\/\d+\/messages|groups\/\d+\/messages|secret\/[^/?]+\/send|share-chat)$/;
/** So that quick messages each are heard. */
const SENT_GAP = 150;

const DRAFT_LENGTH = 500;
/** The feed may be painted twice while the panel opens. */
const DRAFT_MS = 4000;

function departure() {
  let happens = () => {};
  const promise = new Promise<void>((resolve) => {
    happens = resolve;
  });
  return { promise, happens };
}

/** Draws a social panel into an element of the host's. */
export function mount(host: HTMLElement, given: MountOptions): SocialController {
  const options = { ...given, layout: given.layout ?? 'dock' };
  const startView = given.startView ?? 'chats';
  const state = panelState(startView, given.visible ?? options.layout !== 'dock');
  const head = h('div', { class: 'vs-head' });
  const body = h('div', { class: 'vs-body', 'aria-live': 'polite' });
  const layer = h('div', { class: 'vs-layer', hidden: true });
  host.classList.add('vs', `vs-${options.layout}`);
  host.replaceChildren(head, body, layer);

  /** Settles when the account that asks now has gone. */
  let gone = departure();
  const unlessForgotten = (work: Promise<void>) => Promise.race([work, gone.promise]);
  let painting: Promise<void> = Promise.resolve();
  /** The panel has become visible and is painted at the end of this step, unless `show` does it. */
  let appearing = false;

  const panel: Panel = {
    options,
    state,
    host,
    head,
    body,
    layer,
    get view() {
      return views[state.view];
    },
    has: (view) => !!views[view],
    shows: (view: ViewName, argument?: ViewArgument) =>
      state.view === view && (argument === undefined || state.with === argument),

    async call(path, sent = {}) {
      const asked = gone;
      let reply: ServerReply | null = null;
      try {
        reply = await options.call(path, sent);
      } catch {
        // The same as no answer.
      }
      // Whoever asked is not there any more, nor is what they wanted to do with it.
      if (asked !== gone) return new Promise(() => {});
      if (reply?.ok && sent.method === 'POST' && SENT_RE.test(path)) playSound('sent', SENT_GAP);
      return reply ?? NO_ANSWER;
    },

    async show(view, argument = null, sub = null) {
      appearing = false;
      const from = state.view;
      state.view = view;
      if (state.react && seesReacts(state)) {
        seenReacts(panel);
        tellHost(panel);
      }
      if (view !== 'parent') state.parentCode = null;
      views[view]?.keep?.(state, argument, sub, from);
      clearLayer();
      await panel.render();
      panel.schedule();
    },

    render(message) {
      // One paint after the other, or an older screen's late answer lands on a newer one.
      const paint = painting.catch(() => {}).then(() => unlessForgotten(draw(message)));
      painting = paint;
      return paint.then(() => {
        try {
          options.onRender?.(state.view);
        } catch (error) {
          // The host's own; the screen stands.
          console.error(error);
        }
      });
    },

    drawHead: () => drawHead(panel),

    ...polling(() => panel, pollNews, unlessForgotten),

    forget() {
      gone.happens();
      gone = departure();
      const { visible, stopped } = state;
      for (const name of Object.keys(state)) Reflect.deleteProperty(state, name);
      Object.assign(state, panelState(options.layout === 'page' ? 'feed' : startView, visible));
      state.stopped = stopped;
      forgetPhotos();
      clearLayer();
      body.replaceChildren();
      panel.drawHead();
      tellHost(panel);
      if (state.visible) void panel.render();
      // Once the poll on its way has been let go.
      setTimeout(panel.poll);
    },
  };

  function clearLayer(): void {
    cleanDialog(panel);
    layer.hidden = true;
    layer.replaceChildren();
  }

  async function draw(message?: string | null): Promise<void> {
    if (!state.me) {
      const reply = await loadMe(panel);
      if (!reply.ok) {
        panel.drawHead();
        body.replaceChildren(note(errText(reply), 'vs-err'));
        return;
      }
    }
    panel.drawHead();
    body.replaceChildren();
    if (message) body.append(note(message, 'vs-err'));
    if (state.welcome && state.view === 'feed') body.append(welcomeCard(panel));
    const { view } = panel;
    const gate = view?.open ? null : gateCard(panel);
    if (gate) body.append(gate);
    else await view?.draw(panel);
  }

  trapFocus(panel);
  for (const event of ['pointerdown', 'keydown']) {
    addEventListener(event, () => audioCtx(), { capture: true, once: true });
  }
  void panel.poll();
  if (state.visible) void panel.render();

  return {
    show: panel.show,
    render: panel.render,
    state,
    share: (target = {}) => share(panel, target),
    acceptInvite: (code) => acceptInvite(panel, code),
    fbInvite: () => fbInvite(panel),
    welcome(record) {
      state.welcome = record ?? {};
      return panel.show('feed');
    },
    openParent(code) {
      state.parentCode = code ?? null;
      return panel.show('parent');
    },
    builder: (engine) => buildSheet(panel, engine),
    postDraft(text) {
      const draft = (text ?? '').slice(0, DRAFT_LENGTH);
      state.draft = draft;
      setTimeout(() => {
        if (state.draft === draft) state.draft = null;
      }, DRAFT_MS);
      return panel.show('feed');
    },
    setLayout(layout) {
      options.layout = layout;
      host.classList.remove('vs-dock', 'vs-page');
      host.classList.add(`vs-${layout}`);
      panel.drawHead();
    },
    setVisible(visible) {
      state.visible = visible;
      if (visible) {
        if (state.react && seesReacts(state)) {
          seenReacts(panel);
          tellHost(panel);
        }
        appearing = true;
        setTimeout(() => {
          if (appearing) void panel.render();
          appearing = false;
        });
      }
      panel.schedule();
    },
    refresh() {
      state.me = null;
      return panel.render();
    },
    accountChanged: panel.forget,
    poll: panel.poll,
    stop() {
      cleanDialog(panel);
      state.stopped = true;
      panel.schedule();
    },
  };
}
