import type { ServerReply } from '../../common/server-reply';
import type { Ask } from '../../common/social/replies';
import type { SocialOptions } from '../../common/social-call';
import { h } from '../elements';
import { startAlarms } from './alarms/alarms';
import { endAlarms } from './alarms/alarms-state';
import { controllerOf, type SocialController } from './controller';
import { loadMe } from './frame/account';
import { forgetPhotos } from './frame/avatar';
import { seenReacts, seesReacts, tellHost } from './frame/counters';
import { clearLayer, flagLayer, keepKeyboard, trapFocus } from './frame/dialogs';
import { gateCard } from './frame/gate';
import { showAnswers } from './frame/in-sight';
import { welcomeCard } from './frame/invite';
import { followKeyboard, placeIn } from './frame/keep-place';
import { errText, note } from './frame/notes';
import { forgetLayouts } from './frame/out-of-view';
import { polling } from './frame/poll';
import { playSound } from './frame/sounds';
import { drawHead } from './frame/tabs';
import { audioCtx } from './frame/tones';
import { pendingLink } from './groups/group-link';
import { endMedia } from './media/media-state';
import { followOutside, reelStopIn } from './media/outside-card';
import { followPlayer } from './music/follow-player';
import type { MountOptions, Panel, Place, ViewArgument, ViewName } from './panel';
import { pollNews } from './poll-news';
import { panelState } from './state';
import { views } from './views';

const NO_ANSWER: ServerReply = { ok: false, status: 0, j: {} };
/** A POST to one of these sends a message. */
const SENT_RE =
  /^\/social\/(messages\/[^/?]+|chat\/\d+\/messages|groups\/\d+\/messages|secret\/[^/?]+\/send|share-chat)$/;
/** So that quick messages each are heard. */
const SENT_GAP = 150;
/** Nobody looks at an empty screen for longer. */
const SLOW_MS = 400;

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
  /** A group link that waits comes before everything else. */
  const begin = (view: ViewName, visible: boolean, address = '') => {
    const glink = pendingLink(address);
    return { ...panelState(glink ? 'glink' : view, visible), glink };
  };
  const state = begin(startView, given.visible ?? options.layout !== 'dock', location.search);
  const head = h('div', { class: 'vs-head' });
  const screen = () => h('div', { class: 'vs-body', 'aria-live': 'polite' });
  let body: HTMLElement = screen();
  const layer = h('div', { class: 'vs-layer', hidden: true });
  host.classList.add('vs', `vs-${options.layout}`);
  host.replaceChildren(head, body, layer);

  /** Settles when the account that asks now has gone. */
  let gone = departure();
  const unlessForgotten = (work: Promise<void>) => Promise.race([work, gone.promise]);
  let painting: Promise<void> = Promise.resolve();
  /** The screen begins at its top with the next paint. */
  let isNew = true;
  /** What `show` was last given, and the screen that stands there with it. */
  let wanted: [ViewArgument?, ViewArgument?] = [];
  let painted: string | null = null;
  const chosen = () => JSON.stringify([state.view, ...wanted]);

  const panel: Panel = {
    options,
    state,
    host,
    head,
    get body() {
      return body;
    },
    layer,
    get view() {
      return views[state.view];
    },
    shows: (view: ViewName, argument?: ViewArgument) =>
      state.view === view && (argument === undefined || state.with === argument),

    call: (async (path: string, sent: SocialOptions = {}) => {
      const asked = gone;
      let reply: ServerReply | null = null;
      try {
        reply = await options.call(path, sent);
      } catch {
        // The same as no answer.
      }
      // Whoever asked is not there any more, nor is what they wanted to do with it.
      if (asked !== gone) return new Promise(() => {});
      if (!sent.method && (!reply?.status || reply.status >= 500)) state.isLost = true;
      if (reply?.ok && sent.method === 'POST' && SENT_RE.test(path)) playSound('sent', SENT_GAP);
      return reply ?? NO_ANSWER;
    }) as Ask,

    async show(view, argument = null, sub = null) {
      state.visPaint = false;
      const from: Place = [state.view, ...wanted];
      state.view = view;
      isNew = true;
      wanted = [argument, sub];
      if (state.react && seesReacts(state)) {
        seenReacts(panel);
        tellHost(panel);
      }
      if (view !== 'parent') state.parentCode = null;
      views[view]?.keep?.(state, argument, sub, from);
      clearLayer(panel);
      await panel.render();
      panel.schedule();
    },

    render(message) {
      // One paint after the other, or an older screen's late answer lands on a newer one.
      const asked = gone;
      const paint = painting
        .catch(() => {})
        .then(() => (asked === gone ? unlessForgotten(draw(message)) : undefined));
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
      wanted = [];
      const before = { ...state };
      const { visible, stopped } = before;
      for (const name of Object.keys(state)) Reflect.deleteProperty(state, name);
      Object.assign(state, begin(options.layout === 'page' ? 'feed' : startView, visible));
      state.stopped = stopped;
      forgetPhotos();
      clearLayer(panel);
      painted = null;
      body = screen();
      // A paint may be under way, with the one before it still on show.
      host.querySelector(':scope > .vs-body')?.replaceWith(body);
      endMedia(before);
      endAlarms(before);
      reelStopIn(host);
      panel.drawHead();
      tellHost(panel);
      if (state.visible) void panel.render();
      // Once the poll on its way has been let go.
      setTimeout(panel.poll);
    },
  };

  async function draw(message?: string | null): Promise<void> {
    if (!state.me) {
      const reply = await loadMe(panel);
      if (!reply.ok) {
        panel.drawHead();
        painted = null;
        body.replaceChildren(note(errText(reply), 'vs-err'));
        return;
      }
    }
    panel.drawHead();
    if (painted === chosen()) {
      await drawAgain(message);
      return;
    }
    painted = chosen();
    isNew = false;
    body.replaceChildren();
    // What is drawn at once would begin where the last screen was scrolled to.
    body.scrollTop = 0;
    const loading = note('Loading…', 'vs-loading');
    const slow = setTimeout(() => body.append(loading), SLOW_MS);
    try {
      await fill(message);
    } finally {
      clearTimeout(slow);
      loading.remove();
    }
  }

  /** The old one stays, and can be used, until the new one is whole. */
  async function drawAgain(message?: string | null): Promise<void> {
    const old = body;
    const fresh = screen();
    body = fresh;
    try {
      await fill(message);
    } finally {
      if (old.isConnected) swap(old, fresh, Boolean(message));
    }
  }

  function swap(old: HTMLElement, fresh: HTMLElement, toTop: boolean): void {
    if (painted !== chosen()) {
      // The player has gone on, and this one is not whole.
      body = old;
      return;
    }
    // What a reader has done to the screen must not lose them their place in it.
    const place = isNew || toTop ? 0 : old.scrollTop;
    isNew = false;
    const giveBack = placeIn(old);
    old.replaceWith(fresh);
    fresh.scrollTop = place;
    giveBack(fresh);
  }

  async function fill(message?: string | null): Promise<void> {
    state.isLost = false;
    if (message) body.append(note(message, 'vs-err'));
    if (state.welcome && state.view === 'feed') body.append(welcomeCard(panel));
    const { view } = panel;
    const gate = view?.open ? null : gateCard(panel);
    if (gate) body.append(gate);
    else await view?.draw(panel);
  }

  followKeyboard(host);
  showAnswers(host);
  forgetLayouts(host);
  trapFocus(panel);
  keepKeyboard(panel);
  flagLayer(panel);
  followPlayer(panel);
  followOutside(panel);
  if (!options.quiet) startAlarms(panel);
  for (const event of ['pointerdown', 'keydown']) {
    addEventListener(event, () => audioCtx(), { capture: true, once: true });
  }
  void panel.poll();
  if (state.visible) void panel.render();

  return controllerOf(panel);
}
