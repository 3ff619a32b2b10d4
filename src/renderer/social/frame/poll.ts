import type { PollReply } from '../../../common/social/poll';
import type { Panel } from '../panel';
import type { PanelState } from '../state';
import { takeMedia } from './account';
import { growAges } from './age';
import { reactsSeenAt, takeCounters, tellHost } from './counters';
import { clearLayer } from './dialogs';
import { gateOf, rightsOf } from './gate';
import { released } from './keep-place';

/** How often the server is asked, in ms. */
export const POLL = { chat: 5_000, open: 20_000, idle: 60_000 } as const;

/** What an area does with each reply: a sound, a notice. */
export type PollNews = (panel: Panel, reply: PollReply) => unknown;

/** The server tells nothing by itself: asks it for the counters, one question at a time. */
export function polling(
  panelOf: () => Panel,
  news: readonly PollNews[],
  unlessForgotten: (work: Promise<void>) => Promise<void>,
): Pick<Panel, 'poll' | 'badges' | 'schedule' | 'look'> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  let asking: Promise<void> | null = null;
  let askedAt = performance.now();

  async function ask(): Promise<PollReply | null> {
    const since = reactsSeenAt();
    const reply = await panelOf().call(since ? `/social/poll?rsince=${since}` : '/social/poll');
    return reply.ok ? reply.j : null;
  }

  function take(reply: PollReply): boolean {
    const panel = panelOf();
    const changed = takeCounters(panel, reply);
    if (!panel.options.quiet) for (const tell of news) tell(panel, reply);
    tellHost(panel);
    growAges(panel.host);
    return changed;
  }

  async function pollOnce(): Promise<void> {
    const panel = panelOf();
    const { state } = panel;
    // First the conversation that is being read: what is new in it is no news then.
    const isRead = state.visible && isLive(panel);
    if (isRead) await look();
    const reply = await ask();
    if (!reply) return;
    state.access = reply.access ?? state.access;
    takeMedia(panel, reply.media);
    if (take(reply)) {
      await released(panel.head);
      panel.drawHead();
    }
    if (!state.visible) return;
    if (!isRead || hasOtherRights(state)) await look();
  }

  async function look(isBack = false): Promise<void> {
    const panel = panelOf();
    const { state, view } = panel;
    const rights = rightsOf(state);
    const was = state.shownRights;
    // What a parent has taken away does not wait for the end of a game, or of a choice.
    if (was.some((right, at) => right && !rights[at])) {
      state.chosenIn = null;
      if (panel.layer.querySelector('.vs-media, .vs-outcard')) clearLayer(panel);
      return panel.render();
    }
    const follows = view?.refresh && (view.open || !gateOf(state));
    // First of all, for a conversation goes on whatever else waits.
    const isOld =
      (follows ? await view.refresh!(panel) : isBack && (await panel.news()).length > 0) ||
      hasOtherRights(state) ||
      (await panel.news(true)).length > 0;
    if (isOld) await panel.renew();
  }

  function poll(): Promise<void> {
    asking ??= unlessForgotten(pollOnce().catch(console.error)).then(() => {
      asking = null;
      askedAt = performance.now();
      schedule();
    });
    return asking;
  }

  function schedule(): void {
    clearTimeout(timer);
    const panel = panelOf();
    if (panel.state.stopped) return;
    // Counted from the last answer, or whoever goes from screen to screen would never hear of anything.
    const wait = askedAt + period(panel) - performance.now();
    timer = setTimeout(poll, Math.min(wait, period(panel)));
  }

  return {
    poll,
    schedule,
    look,
    async badges() {
      const reply = await ask();
      if (!reply) return;
      take(reply);
      panelOf().drawHead();
    },
  };
}

const hasOtherRights = (state: PanelState): boolean =>
  rightsOf(state).some((right, at) => right !== state.shownRights[at]);

export const isLive = ({ state, view }: Panel): boolean =>
  Boolean(view?.conversation || view?.live?.(state));

function period(panel: Panel): number {
  if (!panel.state.visible) return POLL.idle;
  return isLive(panel) ? POLL.chat : POLL.open;
}

/** For a screen that only shows what the server lists. */
export const isOld = async (panel: Panel): Promise<boolean> => (await panel.news()).length > 0;
