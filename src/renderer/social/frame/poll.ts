import type { PollReply } from '../../../common/social/poll';
import type { Panel } from '../panel';
import { growAges } from './age';
import { reactsSeenAt, takeCounters, tellHost } from './counters';
import { gateOf, rightsText } from './gate';

/** How often the server is asked, in ms. */
export const POLL = { chat: 5_000, open: 20_000, idle: 60_000, feed: 60_000 } as const;

/** What an area does with each reply: a sound, a notice. */
export type PollNews = (panel: Panel, reply: PollReply) => unknown;

/** The server tells nothing by itself: asks it for the counters, one question at a time. */
export function polling(
  panelOf: () => Panel,
  news: readonly PollNews[],
  unlessForgotten: (work: Promise<void>) => Promise<void>,
): Pick<Panel, 'poll' | 'badges' | 'schedule'> {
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
    const { state, view } = panel;
    // First the conversation that is being read: what is new in it is no news then.
    const isRead = state.visible && (view?.conversation || view?.live?.(state));
    if (isRead) await refresh(panel, false);
    const reply = await ask();
    if (!reply) return;
    const rights = rightsText(state.access);
    state.access = reply.access ?? state.access;
    if (state.cfg && typeof reply.media === 'boolean') state.cfg.media = reply.media;
    const changed = take(reply);
    if (!state.visible) return;
    // A parent's switch shows at once, not only on the next screen.
    if (state.me && rightsText(state.access) !== rights) await panel.render();
    else if (!isRead || state.isLost) await refresh(panel, changed);
    else if (changed) panel.drawHead();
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
    async badges() {
      const reply = await ask();
      if (!reply) return;
      take(reply);
      panelOf().drawHead();
    },
  };
}

function period({ state, view }: Panel): number {
  if (!state.visible) return POLL.idle;
  return view?.conversation || view?.live?.(state) ? POLL.chat : POLL.open;
}

async function refresh(panel: Panel, changed: boolean): Promise<void> {
  const { state, view, body } = panel;
  if (state.isLost && body.querySelector('.vs-err')) {
    // It is back, or there were no counters now.
    await panel.render();
    return;
  }
  if (view?.refresh && (view.open || !gateOf(state))) {
    await view.refresh(panel, { changed, idle: isIdle(panel), atTop: body.scrollTop < 40 });
  }
  if (changed) panel.drawHead();
}

/** Nobody is typing, choosing or watching, so the screen may be painted anew. */
function isIdle({ layer, body }: Panel): boolean {
  return (
    layer.hidden && !body.querySelector(':is(input, textarea, select):focus') && !isPlaying(body)
  );
}

/** What a frame that may play by itself does is not known here: it comes with a press on its video. */
function isPlaying(body: HTMLElement): boolean {
  const videos = [...body.querySelectorAll('video')];
  return (
    videos.some((video) => !video.paused && !video.ended) ||
    body.querySelector('iframe[allow*="autoplay"]') !== null
  );
}
