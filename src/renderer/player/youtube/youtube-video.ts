import type { Video, VideoHost } from '../video';
import { embedCtl } from './embed-engine';
import { BUFFERING, ENDED, type EngineHost, PAUSED, PLAYING, type YouTubeEngine } from './engine';
import { loadApi } from './load-api';
import { apiCtl } from './script-engine';

export interface YouTubeVideo extends Video {
  kind(): YouTubeEngine['kind'] | null;
  /** YouTube's number for what it does. */
  state(): number | null;
  destroy(): void;
}

/** Plays videos of YouTube in `area`, all in the one engine that is made with the first of them. */
export function youTubeVideo(area: HTMLElement, host: VideoHost): YouTubeVideo {
  let engine: YouTubeEngine | null = null;
  /** How often in a row it was told to play and did not. */
  let silent = 0;

  const engineHost: EngineHost = {
    area,
    volume: host.volume,
    paused: host.paused,
    onAir: host.onAir,
    log: host.log,
    onState(state) {
      host.log(`state:${state}`);
      if (!host.onAir()) return;
      if (state === PLAYING) {
        silent = 0;
        host.onPlaying();
      }
      // A hidden page has paused it by its own rule.
      else if (state === PAUSED && !host.paused() && !document.hidden) host.onPaused();
      else if (state === ENDED) host.onEnded();
    },
    onError(code) {
      host.log(`error:${code}`);
      if (host.onAir()) host.onError(`yt${code}`);
    },
  };

  /** Its frame came without internet, and stays as it is when that is back. */
  const isDead = ({ state }: YouTubeEngine) => silent > (state() === null ? 0 : 1);

  const video: YouTubeVideo = {
    async load({ id }) {
      if (engine) return engine.load(id);
      const step = host.step();
      const api = await loadApi().catch((error: Error) => {
        host.log(`api:${error.message}`);
        return null;
      });
      if (host.step() !== step) return;
      if (engine) (engine as YouTubeEngine).load(id);
      else engine = api ? apiCtl(api, id, engineHost) : embedCtl(id, engineHost);
    },
    play() {
      if (engine && isDead(engine)) video.destroy();
      engine?.play();
      return engine !== null;
    },
    pause: () => engine?.pause(),
    stop: () => engine?.stop(),
    setVolume: (volume) => engine?.vol(volume),
    seek: (seconds) => engine?.seek(seconds),
    time: () => engine?.time() ?? 0,
    duration: () => engine?.dur() ?? 0,
    isPlaying: () => [PLAYING, BUFFERING].includes(video.state() ?? ENDED),
    noteSilence() {
      if (engine) silent++;
      // A player that only waits for a tap says at least that.
      return !navigator.onLine || (engine?.state() ?? null) === null;
    },
    kind: () => engine?.kind ?? null,
    state: () => engine?.state() ?? null,
    destroy() {
      engine?.destroy();
      engine = null;
    },
  };
  return video;
}
