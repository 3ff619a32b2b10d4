import { cut } from '../../common/cut';
import { askKeepMusic } from './game-question';
import { readMode, repeatOf, storeMode } from './mode';
import { type OwnVideo, ownVideo } from './own-video';
import { createPlacement } from './placement';
import { clampIndex, type MiniQueueItem, playOrder, takeQueue } from './queue';
import { leaveSystem, showInSystem, wake } from './system';
import type { MiniMeta, MiniPlayer } from './types';
import { type MiniWindow, openMiniWindow } from './window';
import { embedCtl } from './youtube/embed-engine';
import {
  BUFFERING,
  ENDED,
  type EngineHost,
  PAUSED,
  PLAYING,
  type YouTubeEngine,
} from './youtube/engine';
import { loadApi } from './youtube/load-api';
import { apiCtl } from './youtube/script-engine';

const START_MS = 7000;
const MOST_LOG = 80;
const LOW = 15;
const FULL = 100;
/** After this many seconds "previous" means this video's start. */
const BEGUN_S = 4;
const MOST_TITLE = 40;

const TAP = 'Tap ▶ to start.';
const END = 'That’s the end of the playlist!';
const NONE_PLAY =
  'None of these videos can play right now. They may have been deleted or made private.';

/** Makes a player that is closed: nothing stands on the page before the first `play`. */
export function createPlayer(): MiniPlayer {
  let box: MiniWindow | null = null;
  /** One for all the videos of YouTube until the player is closed. */
  let yt: YouTubeEngine | null = null;
  let own: OwnVideo | null = null;
  let q: MiniQueueItem[] = [];
  let i = 0;
  /** The play order, as indices of the queue, and where in it we are. */
  let ord: number[] = [];
  let op = 0;
  let meta: MiniMeta = {};
  let paused = false;
  let ended = false;
  /** Items in a row that could not play. */
  let fails = 0;
  /** Changes with the item: what was begun for an earlier one comes to nothing. */
  let tok = 0;
  let tapT = 0;
  /** How often in a row YouTube was told to play and did not. */
  let silent = 0;
  let log: string[] = [];
  let lowYes = false;
  let pausedByGame = false;
  let question: { remove(): void } | null = null;
  const mode = readMode();
  const placement = createPlacement(() => box);

  const current = (): MiniQueueItem | undefined => q[i];
  const onYouTube = () => current()?.source === 'youtube';
  const onOwn = () => current()?.source === 'vellumo';
  const note = (entry: string) => {
    log = [...log, entry].slice(-MOST_LOG);
  };
  const notice = (text: string) => box?.notice(text);

  // ---- The queue

  function play(
    queue: readonly (MiniQueueItem | string)[],
    at = 0,
    slot: HTMLElement | null = null,
    about: MiniMeta = {},
  ): void {
    const taken = takeQueue(queue);
    if (taken.length === 0) return;
    box ??= openWindow();
    q = taken;
    meta = about ?? {};
    fails = 0;
    paused = false;
    placement.min = false;
    let start = clampIndex(at, q.length);
    log = [`play:${q[start]!.id}`];
    notice('');
    placement.slot = slot;
    if (meta.shuffle) {
      mode.shuffle = true;
      storeMode(mode);
      mkOrder(null);
      start = ord[0]!;
    } else mkOrder(start);
    go(start);
    tell('bvl-mini-state', { paused: false });
    placement.start();
    placement.place();
  }

  function mkOrder(first: number | null): void {
    ord = playOrder(q.length, mode.shuffle, first);
    op = Math.max(0, ord.indexOf(first ?? i));
  }

  function go(to: number): void {
    if (!box || q.length === 0) return;
    i = clampIndex(to, q.length);
    op = Math.max(0, ord.indexOf(i));
    const mine = ++tok;
    ended = false;
    const item = q[i]!;
    note(`go:${i}:${item.source}:${item.id}`);
    clearTimeout(tapT);
    ui();
    if (item.ok === false) {
      setTimeout(() => {
        if (tok === mine) skip('gone');
      });
      return;
    }
    if (item.source === 'youtube') {
      own?.stop();
      box.ytWrap.hidden = false;
      void ytPlay(item.id);
    } else {
      yt?.stop();
      box.ytWrap.hidden = true;
      void own?.load(item);
    }
    if (!paused) waitForStart();
  }

  function next(auto: boolean): void {
    if (auto && mode.repeat === 'one') go(i);
    else if (op + 1 < ord.length) go(ord[op + 1]!);
    else if (!auto || mode.repeat === 'all') again();
    else {
      ended = true;
      paused = true;
      ui();
      notice(`${END} Tap ▶ to play it again.`);
    }
  }

  /** From the first of the order; a shuffled queue is shuffled anew. */
  function again(): void {
    if (mode.shuffle) mkOrder(null);
    go(ord[0] ?? 0);
  }

  function prev(): void {
    if (time() > BEGUN_S) seek(0);
    else go(ord[Math.max(0, op - 1)] ?? 0);
  }

  /** The current item cannot play: on to the next, and say why. */
  function skip(code: string): void {
    const item = current();
    if (!item) return;
    fails++;
    note(`skip:${i}:${code}`);
    const title = item.title || 'this video';
    const short = title.length > MOST_TITLE ? `${cut(title, MOST_TITLE - 1)}…` : title;
    const reason = `Skipped “${short}”: it can’t play here.`;
    if (fails >= q.length) {
      tok++;
      finish(NONE_PLAY);
    } else if (op + 1 < ord.length) {
      go(ord[op + 1]!);
      notice(reason);
    } else if (mode.repeat === 'all') {
      go(ord[0]!);
      notice(reason);
    } else finish(`${reason} ${END}`);
  }

  function finish(text: string): void {
    clearTimeout(tapT);
    yt?.stop();
    own?.stop();
    paused = true;
    ended = true;
    ui();
    notice(text);
  }

  // ---- Playing and pausing

  function setPaused(pause: boolean): void {
    if (!box) return;
    paused = pause;
    note(pause ? 'pauseVideo' : 'playVideo');
    clearTimeout(tapT);
    forgetTap();
    if (!pause && ended) {
      fails = 0;
      again();
    } else if (onYouTube()) {
      if (pause) yt?.pause();
      else if (yt && !isDead(yt)) yt.play();
      else {
        yt?.destroy();
        yt = null;
        go(i);
      }
    } else if (pause) own?.pause();
    else if (!own?.play()) go(i);
    if (!pause) waitForStart();
    ui();
    tell('bvl-mini-state', { paused: pause });
  }

  /** Its frame came without internet, and stays as it is when that is back. */
  const isDead = (engine: YouTubeEngine) => silent > (engine.state() === null ? 0 : 1);

  function waitForStart(): void {
    clearTimeout(tapT);
    tapT = window.setTimeout(checkStarted, START_MS);
  }

  /** Whoever has tapped is not asked to any more. */
  function forgetTap(): void {
    if (box?.noticeText().includes('Tap')) notice('');
  }

  function checkStarted(): void {
    if (!box || paused) return;
    const state = yt?.state();
    const goesOn = onYouTube() ? state === PLAYING || state === BUFFERING : own?.playing();
    if (goesOn) return;
    if (onYouTube() && yt) silent++;
    tapNeeded();
  }

  function tapNeeded(): void {
    paused = true;
    note('tap');
    ui();
    notice(TAP);
  }

  /** It really plays. */
  function playing(): void {
    if (document.hidden) {
      // It began after the page was hidden, which has paused the player.
      if (onYouTube()) yt?.pause();
      else own?.pause();
      return;
    }
    fails = 0;
    silent = 0;
    ended = false;
    clearTimeout(tapT);
    forgetTap();
    if (!paused) return;
    paused = false;
    ui();
  }

  // ---- Videos of YouTube

  async function ytPlay(id: string): Promise<void> {
    if (yt) return yt.load(id);
    const mine = tok;
    const api = await loadApi().catch((error: Error) => {
      note(`api:${error.message}`);
      return null;
    });
    if (tok !== mine || !box) return;
    if (yt) (yt as YouTubeEngine).load(id);
    else yt = api ? apiCtl(api, id, engineHost(box)) : embedCtl(id, engineHost(box));
  }

  const engineHost = ({ ytWrap }: MiniWindow): EngineHost => ({
    area: ytWrap,
    volume,
    paused: () => paused,
    onAir: onYouTube,
    log: note,
    onState: ytState,
    onError(code) {
      note(`error:${code}`);
      if (onYouTube()) skip(`yt${code}`);
    },
  });

  function ytState(state: number): void {
    note(`state:${state}`);
    if (!onYouTube()) return;
    if (state === PLAYING) playing();
    // A hidden page has paused it by its own rule.
    else if (state === PAUSED && !paused && !document.hidden) {
      paused = true;
      ui();
    } else if (state === ENDED) {
      note('ended');
      next(true);
    }
  }

  function openWindow(): MiniWindow {
    const made = openMiniWindow({
      shuffle() {
        player.shuffle(!mode.shuffle);
        notice(mode.shuffle ? 'Shuffle on' : 'Shuffle off');
      },
      prev,
      toggle: () => setPaused(!paused),
      next: () => next(false),
      repeat() {
        const after = { off: 'all', all: 'one', one: 'off' } as const;
        player.repeat(after[mode.repeat]);
        const now = { off: 'Repeat off', all: 'Repeat: the whole list', one: 'Repeat: this song' };
        notice(now[mode.repeat]);
      },
      minimise() {
        placement.min = !placement.min;
        ui();
        placement.place();
      },
      expand() {
        if (placement.inGame) return;
        placement.min = false;
        ui();
        const playlist = meta.playlist ?? null;
        tell('bvl-watch-open', { playlist, music: playlist === null });
      },
      close,
    });
    own = ownVideo(made.vid, {
      volume,
      paused: () => paused,
      onAir: onOwn,
      step: () => tok,
      onPlaying: playing,
      onPaused() {
        paused = true;
        ui();
      },
      onEnded() {
        note('ended');
        next(true);
      },
      onRefused: tapNeeded,
      onError: skip,
    });
    placement.connect(made);
    return made;
  }

  // ---- What it shows and tells

  function ui(): void {
    const item = current();
    if (!box) return;
    const about = { index: i, total: q.length, paused };
    box.show({ ...about, ...mode, title: item?.title ?? '', min: placement.min });
    if (item) {
      showInSystem(item, meta.name, paused, player);
    }
    void wake(!paused);
    tell('bvl-mini-track', { ...about, playlist: meta.playlist ?? null });
  }

  const volume = () => (placement.inGame && lowYes ? LOW : FULL);

  function vol(): number {
    const loud = volume();
    yt?.vol(loud);
    own?.vol(loud);
    return loud;
  }

  function seek(seconds: number): void {
    if (!box || !current()) return;
    if (onYouTube()) yt?.seek(seconds);
    else box.vid.currentTime = seconds;
  }

  function time(): number {
    if (!current()) return 0;
    return (onYouTube() ? yt?.time() : box?.vid.currentTime) || 0;
  }

  function close(): void {
    tok++;
    placement.stop();
    clearTimeout(tapT);
    void wake(false);
    leaveSystem();
    yt?.destroy();
    yt = null;
    own?.stop();
    box?.remove();
    box = null;
    own = null;
    q = [];
    ord = [];
    op = 0;
    paused = false;
    placement.min = false;
    placement.slot = null;
    question?.remove();
    question = null;
    tell('bvl-mini-track', { index: -1, total: 0, playlist: null, paused: true });
  }

  const player: MiniPlayer = {
    play,
    close,
    next() {
      if (box) next(false);
    },
    prev() {
      if (box) prev();
    },
    shuffle(on) {
      mode.shuffle = Boolean(on);
      storeMode(mode);
      if (box) mkOrder(i);
      ui();
    },
    repeat(repeat) {
      mode.repeat = repeatOf(repeat);
      storeMode(mode);
      ui();
    },
    get mode() {
      return { ...mode };
    },
    dock(slot) {
      placement.slot = slot;
      placement.place();
    },
    pause: setPaused,

    gameStart() {
      if (placement.inGame) return;
      placement.inGame = true;
      placement.place();
      if (!box || paused) return;
      question?.remove();
      question = askKeepMusic((low) => {
        lowYes = low;
        if (low) return note(`setVolume:${vol()}`);
        pausedByGame = true;
        setPaused(true);
      });
    },
    gameEnd() {
      if (!placement.inGame) return;
      placement.inGame = false;
      question?.remove();
      question = null;
      const wasLow = lowYes;
      const resume = pausedByGame;
      lowYes = false;
      pausedByGame = false;
      if (box && wasLow) note(`setVolume:${vol()}`);
      if (box && resume) setPaused(false);
      placement.place();
    },

    seek,
    duration() {
      if (!current()) return 0;
      return (onYouTube() ? yt?.dur() : box?.vid.duration) || 0;
    },
    get state() {
      const item = current();
      return {
        on: box !== null,
        paused,
        inGame: placement.inGame,
        low: lowYes,
        mode: box?.mode ?? null,
        min: placement.min,
        index: i,
        total: q.length,
        source: item?.source ?? null,
        id: item?.id ?? null,
        playlist: meta.playlist ?? null,
        ...mode,
        order: [...ord],
        music: Boolean(meta.music),
        player: yt?.kind ?? null,
        ytState: yt?.state() ?? null,
        time: time(),
        ended,
        log: [...log],
      };
    },
  };
  return player;
}

function tell(event: string, detail: object): void {
  window.dispatchEvent(new CustomEvent(event, { detail }));
}
