/*
 * Plays YouTube videos in an iframe that is made anew for each `load`, with commands posted to it
 * as JSON. `receive` takes the frame's messages, keeps the last state and time for the getters,
 * and passes a changed state or an error to the host. Its listener sits on the window, so it stays
 * until `destroy` is called.
 */
import { h } from '../../elements';
import { EMBED_HOST, type EngineHost, FRAME_TITLE, type YouTubeEngine } from './engine';

const MAY = 'autoplay; encrypted-media; picture-in-picture; fullscreen';

interface FrameMessage {
  event?: string;
  info?: unknown;
}

/** Plays in the same frame where YouTube's script cannot be had: it is told by messages what to do. */
export function embedCtl(id: string, host: EngineHost): YouTubeEngine {
  let frame: HTMLIFrameElement;
  let state: number | null = null;
  let time = 0;

  const send = (message: object) => {
    try {
      frame.contentWindow?.postMessage(JSON.stringify(message), EMBED_HOST);
    } catch {
      // The frame is not there yet, or no longer.
    }
  };
  const command = (func: string, ...args: unknown[]) => send({ event: 'command', func, args });

  function load(video: string): void {
    state = null;
    time = 0;
    // Remembered for `onload` to compare. Loaded while paused, the frame gets autoplay=0; if play
    // is pressed before it has loaded, `onload` finds the difference and sends playVideo.
    const waits = host.paused();
    const query = [
      'rel=0',
      'playsinline=1',
      'iv_load_policy=3',
      `autoplay=${waits ? 0 : 1}`,
      'enablejsapi=1',
      `origin=${encodeURIComponent(location.origin)}`,
    ].join('&');
    const made = h('iframe', {
      title: FRAME_TITLE,
      allow: MAY,
      allowfullscreen: true,
      referrerpolicy: 'strict-origin-when-cross-origin',
      src: `${EMBED_HOST}/embed/${encodeURIComponent(video)}?${query}`,
    });
    made.onload = () => {
      // A later `load` has put another frame in its place.
      if (made !== frame) return;
      // It could not hear yet that it was to stop, and would play on unseen.
      if (!host.onAir()) return made.remove();
      send({ event: 'listening', id: 'bvl' });
      command('setVolume', host.volume());
      // Nor a press while it was loading.
      if (host.paused() !== waits) command(waits ? 'playVideo' : 'pauseVideo');
    };
    frame = made;
    host.area.replaceChildren(made);
  }

  function receive({ origin, source, data }: MessageEvent): void {
    // A frame taken out of the page has a null `contentWindow`, which a message without a source
    // would match if null were not ruled out first.
    if (origin !== EMBED_HOST || source === null || source !== frame.contentWindow) return;
    const { event, info } = read(data);
    if (event === 'onError') {
      host.onError(Number(info));
      return;
    }
    const { playerState, currentTime } = (info ?? {}) as Record<string, unknown>;
    if (typeof currentTime === 'number') time = currentTime;
    // One event carries the number as `info` itself, the other inside it as `playerState`. When
    // both tell the same state, the host hears it once.
    const told = event === 'onStateChange' ? info : event === 'infoDelivery' ? playerState : null;
    if (typeof told !== 'number' || told === state) return;
    state = told;
    host.onState(told);
  }

  window.addEventListener('message', receive);
  // Sets `frame` in the same run that added the listener, so no message can arrive while it is
  // unset.
  load(id);

  return {
    kind: 'embed',
    load,
    play: () => command('playVideo'),
    pause: () => command('pauseVideo'),
    stop: () => command('stopVideo'),
    vol: (n) => command('setVolume', n),
    seek: (seconds) => command('seekTo', seconds, true),
    dur: () => 0,
    time: () => time,
    state: () => state,
    destroy: () => window.removeEventListener('message', receive),
  };
}

/**
 * Takes JSON text or an object; broken text, null or a bare number gives an empty message, which
 * `receive` passes over.
 */
function read(data: unknown): FrameMessage {
  try {
    const message = typeof data === 'string' ? JSON.parse(data) : data;
    return message && typeof message === 'object' ? message : {};
  } catch {
    return {};
  }
}
