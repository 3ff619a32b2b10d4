import { isLost, type ServerReply } from '../../common/server-reply';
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
import { type Answers, drawingIn, moment, textOf } from './frame/drawing';
import { gateCard, rightsOf } from './frame/gate';
import { showAnswers } from './frame/in-sight';
import { welcomeCard } from './frame/invite';
import { followHands, isBusy, moveGame, placeIn, released, sightIn } from './frame/keep-place';
import { errText, flash, note } from './frame/notes';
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
/** How often somebody is looked at who must not be disturbed. */
const LOOK_MS = 300;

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
  let gone = moment();
  const unlessForgotten = (work: Promise<void>) => Promise.race([work, gone.promise]);
  /** Happens when the player goes on to another screen. */
  let left = moment();
  let painting: Promise<void> = Promise.resolve();
  /** The screen begins at its top with the next paint. */
  let isNew = true;
  /** What `show` was last given, and the screen that stands there with it. */
  let wanted: [ViewArgument?, ViewArgument?] = [];
  let painted: string | null = null;
  let layout = options.layout;
  let answers: Answers = new Map();
  /** Something new that waits until the player is done. */
  let waiting: ReturnType<typeof setTimeout> | undefined;
  /** What the player was told of each thing that they could not do. */
  const refused = new Map<string, string>();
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
      if (reply?.ok && sent.method === 'POST' && SENT_RE.test(path)) playSound('sent', SENT_GAP);
      if (sent.method && !reply?.ok) refused.set(path, errText(reply ?? NO_ANSWER));
      else if (sent.method) {
        // Done at the second try, it needs no red line any more.
        const line = host.querySelector('.vs-flash.vs-err');
        if (line?.textContent === refused.get(path)) line?.remove();
        refused.delete(path);
      }
      return reply ?? NO_ANSWER;
    }) as Ask,

    async show(view, argument = null, sub = null) {
      state.visPaint = false;
      const from: Place = [state.view, ...wanted];
      state.view = view;
      isNew = true;
      wanted = [argument, sub];
      left.happens();
      left = moment();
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

    async render(problem) {
      if (problem) flash(panel, problem, 'vs-err');
      else await paint(true);
    },

    async renew() {
      clearTimeout(waiting);
      if (state.stopped || !state.visible) return;
      if (isBusy(panel)) waiting = setTimeout(panel.renew, LOOK_MS);
      else await paint(false);
    },

    async news(isOnlyLost) {
      const known = answers;
      const asked = [...known].filter(([, { text }]) =>
        isOnlyLost ? text === null : text !== undefined,
      );
      const now = await Promise.all(asked.map(([path]) => panel.call(path)));
      if (known !== answers) return [];
      return now.filter((reply, at) => !isLost(reply) && textOf(reply) !== asked[at]![1].text);
    },

    async catchUp() {
      if (painted === chosen() && layout === options.layout) await panel.look(true);
      else await panel.render();
    },

    drawHead: () => drawHead(panel),

    ...polling(() => panel, pollNews, unlessForgotten),

    forget() {
      gone.happens();
      gone = moment();
      wanted = [];
      const before = { ...state };
      const { visible, stopped } = before;
      for (const name of Object.keys(state)) Reflect.deleteProperty(state, name);
      Object.assign(state, begin(options.layout === 'page' ? 'feed' : startView, visible));
      state.stopped = stopped;
      forgetPhotos();
      clearLayer(panel);
      painted = null;
      answers = new Map();
      clearTimeout(waiting);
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

  /** `isOwn`: the player has done something, and waits for what comes of it. */
  async function paint(isOwn: boolean): Promise<void> {
    // One after the other, as they were asked for.
    const asked = gone;
    const turn = painting
      .catch(() => {})
      .then(() => (asked === gone ? unlessForgotten(draw(isOwn)) : undefined));
    painting = turn;
    await turn;
    try {
      options.onRender?.(state.view);
    } catch (error) {
      // The host's own; the screen stands.
      console.error(error);
    }
  }

  async function draw(isOwn: boolean): Promise<void> {
    clearTimeout(waiting);
    if (!state.me || !state.cfg) {
      const reply = await loadMe(panel);
      if (!state.me) {
        panel.drawHead();
        painted = null;
        answers = new Map([['/social/me', { text: null }]]);
        body.replaceChildren(note(errText(reply), 'vs-err'));
        return;
      }
    }
    panel.drawHead();
    state.shownRights = rightsOf(state);
    layout = options.layout;
    const begunAt = performance.now();
    const isAgain = painted === chosen();
    const old = body;
    const fresh = screen();
    const hasBegun = () => isAgain && !isOwn && isBusy(panel);
    const drawing = drawingIn(panel, fresh, isAgain ? answers : undefined, hasBegun);
    if (!state.cfg) drawing.answers.set('/social/config', { text: null });
    const put = () => {
      old.after(fresh);
      if (isAgain) moveGame(old, fresh);
      old.remove();
      body = fresh;
      answers = drawing.answers;
      isNew = false;
    };
    if (!isAgain) {
      painted = chosen();
      put();
    }
    const loading = note('Loading…', 'vs-loading');
    const slow = setTimeout(() => fresh.append(loading), SLOW_MS);
    let isWhole = false;
    try {
      isWhole = await drawing.finish(fill(drawing.panel), left.promise);
    } finally {
      clearTimeout(slow);
      loading.remove();
      // Half a screen has nothing to keep for the next.
      if (!isAgain && !isWhole && body === fresh) painted = null;
    }
    if (!isAgain) return;
    // Whoever has done something sees at once what came of it.
    if (isWhole && !isOwn && panel.view?.hasLateParts) {
      const tooLong = new Promise((resolve) => setTimeout(resolve, SLOW_MS));
      await Promise.race([drawing.rest(), left.promise, tooLong]);
    }
    if (isWhole) await released(host);
    // What is chosen in an open dialog goes to the screen that stands there.
    while (isOwn && isWhole && !layer.hidden && body.contains(state.chosenIn))
      await new Promise((look) => setTimeout(look, 50));
    // The player may have gone on meanwhile, or another one has come.
    if (body !== old || painted !== chosen()) return;
    const lost = drawing.lost();
    if (lost && isOwn) flash(panel, errText(lost), 'vs-err');
    if (hasBegun()) {
      waiting = setTimeout(panel.renew, LOOK_MS);
      return;
    }
    if (!isWhole) return;
    // What was chosen since then may not be in it, such as who is to see a post.
    if (body.contains(state.chosenIn) && state.touchedAt > begunAt) return draw(isOwn);
    // What a reader has done to the screen must not lose them their place in it.
    const scroll = isNew ? null : sightIn(old);
    const giveBack = placeIn(old);
    fresh.prepend(...old.querySelectorAll(':scope > .vs-flash'));
    put();
    scroll?.(fresh);
    giveBack(fresh);
  }

  async function fill(drawn: Panel): Promise<void> {
    const { view } = drawn;
    if (state.welcome && state.view === 'feed') drawn.body.append(welcomeCard(drawn));
    const gate = view?.open ? null : gateCard(drawn);
    if (gate) drawn.body.append(gate);
    else await view?.draw(drawn);
  }

  followHands(panel);
  showAnswers(host);
  forgetLayouts(host);
  trapFocus(panel);
  keepKeyboard(panel);
  flagLayer(panel);
  followPlayer(panel);
  followOutside(panel);
  if (!options.quiet) startAlarms(panel);
  for (const event of options.soundsFreely ? [] : ['pointerdown', 'keydown']) {
    addEventListener(event, () => audioCtx(), { capture: true, once: true });
  }
  void panel.poll();
  if (state.visible) void panel.render();

  return controllerOf(panel);
}
