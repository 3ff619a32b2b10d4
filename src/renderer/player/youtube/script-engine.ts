/*
 * Wraps the player of YouTube's script as an engine. Until `ready` is set, commands are dropped
 * and questions get a default answer; `wanted` keeps the latest id meanwhile, and `onReady` makes
 * up for volume, video and start. Once `gone` is set, the player's events are ignored.
 */
import { h } from '../../elements';
import { EMBED_HOST, type EngineHost, FRAME_TITLE, type YouTubeEngine } from './engine';
import type { YouTubeApi } from './load-api';

/** Plays through YouTube's own script. Nothing can be asked of its player before it is ready. */
export function apiCtl(YT: YouTubeApi, id: string, host: EngineHost): YouTubeEngine {
  let ready = false;
  let gone = false;
  let wanted = id;
  // The script puts its iframe in the place of this element, so the host's area itself stays.
  const holder = h('div');
  host.area.replaceChildren(holder);
  const player = new YT.Player(holder, {
    host: EMBED_HOST,
    width: '100%',
    height: '100%',
    videoId: id,
    playerVars: {
      autoplay: 0,
      playsinline: 1,
      rel: 0,
      iv_load_policy: 3,
      modestbranding: 1,
      enablejsapi: 1,
      origin: location.origin,
    },
    events: {
      onReady() {
        if (gone) return;
        ready = true;
        host.log('ready');
        quietly(() => {
          player.getIframe().title = FRAME_TITLE;
          player.setVolume(host.volume());
          // The queue may have moved to an own video while the script's player was being made;
          // then nothing is started.
          if (!host.onAir()) return;
          // The player was made with `id`, so only another one has to be loaded: made with A and
          // asked for B before it was ready, it loads B here.
          if (wanted !== id) player.loadVideoById(wanted);
          else if (!host.paused()) player.playVideo();
        });
      },
      onStateChange: ({ data }) => {
        if (!gone) host.onState(data);
      },
      onError: ({ data }) => {
        if (!gone) host.onError(data);
      },
    },
  });
  const whenReady = (run: () => void) => {
    if (ready) quietly(run);
  };
  const ask = <T>(read: () => T, otherwise: T): T => {
    try {
      // Only null and undefined give way to the default, so a state of 0, which is `ENDED`, stays
      // 0.
      return ready ? (read() ?? otherwise) : otherwise;
    } catch {
      return otherwise;
    }
  };

  return {
    kind: 'api',
    load(next) {
      wanted = next;
      whenReady(() => player.loadVideoById(next));
    },
    play: () => whenReady(() => player.playVideo()),
    pause: () => whenReady(() => player.pauseVideo()),
    stop: () => whenReady(() => player.stopVideo()),
    vol: (n) => whenReady(() => player.setVolume(n)),
    seek: (seconds) => whenReady(() => player.seekTo(seconds, true)),
    dur: () => ask(() => player.getDuration(), 0),
    time: () => ask(() => player.getCurrentTime(), 0),
    state: () => ask<number | null>(() => player.getPlayerState(), null),
    destroy() {
      // Set first, so that events set off by the destruction no longer reach the host.
      gone = true;
      quietly(() => player.destroy());
    },
  };
}

/** What YouTube's player refuses shows in its events, or not at all. */
function quietly(run: () => void): void {
  try {
    run();
  } catch {
    // The player goes on without it.
  }
}
