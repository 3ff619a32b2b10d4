/*
 * Runs a video player whose queue, open window and flags live in one closure, changed by the
 * public methods and the window's keys. A new item goes through `start`, which raises `step`,
 * stops the other kind of video and loads the item into its own. That video reports back through
 * the host made by `hostOf`, which leads to `goOn`, `skip` or `onPlaying`. `show` carries the
 * state on to the window, the system's media controls and the page's listeners. `play` has to come
 * first, since it alone opens the window; `close` takes it away again.
 */
import { cut } from '../../common/cut';
import { askKeepMusic } from './game-question';
import { readMode, repeatOf, storeMode } from './mode';
import { ownVideo } from './own-video';
import { createPlacement } from './placement';
import { createQueue, type MiniQueueItem, takeQueue } from './queue';
import { leaveSystem, showInSystem, wake } from './system';
import type { MiniMeta, MiniPlayer } from './types';
import type { Video, VideoHost } from './video';
import { type MiniWindow, openMiniWindow } from './window';
import { type YouTubeVideo, youTubeVideo } from './youtube/youtube-video';

/**
 * How long a video may take to begin before `checkStarted` asks for a tap.
 */
const START_MS = 7000;
const MOST_LOG = 80;
const LOW = 15;
const FULL = 100;
/** After this many seconds "previous" means this video's start. */
const BEGUN_S = 4;
const MOST_TITLE = 40;

/**
 * The word “Tap” matters: `forgetTap` finds such a text by it, and the window leaves the text
 * standing instead of clearing it after a while.
 */
const TAP = 'Tap ▶ to start.';
const UNREACHED = 'YouTube does not answer. Check the internet. Tap ▶ to try again.';
const END = 'That’s the end of the playlist!';
const NONE_PLAY =
  'None of these videos can play right now. They may have been deleted or made private.';

/** An open player: its window, and what plays each kind of video in it. */
interface Opened {
  view: MiniWindow;
  youtube: YouTubeVideo;
  vellumo: Video;
}

/** Makes a player that is closed: nothing stands on the page before the first `play`. */
export function createPlayer(): MiniPlayer {
  let opened: Opened | null = null;
  const queue = createQueue();
  let about: MiniMeta = {};
  let paused = false;
  // While this is set, `setPaused(false)` begins the queue again instead of resuming.
  let ended = false;
  /** Items in a row that could not play. */
  let failed = 0;
  /** Changes with the item: what was begun for an earlier one comes to nothing. */
  let step = 0;
  let startTimer = 0;
  let log: string[] = [];
  let isLow = false;
  // Set when the answer to the game's question was to pause, so that `gameEnd` does not resume a
  // player that was paused before the game.
  let pausedByGame = false;
  let question: { remove(): void } | null = null;
  const mode = readMode();
  const placement = createPlacement(() => opened?.view ?? null);

  /** What plays the current item. */
  const onAir = (): Video | undefined => queue.current && opened?.[queue.current.source];
  const note = (entry: string) => {
    log = [...log, entry].slice(-MOST_LOG);
  };
  const notice = (text: string) => opened?.view.notice(text);

  // ---- Through the queue

  function play(
    items: readonly (MiniQueueItem | string)[],
    at = 0,
    slot: HTMLElement | null = null,
    meta: MiniMeta = {},
  ): void {
    const taken = takeQueue(items);
    // Tested before anything changes: a list with nothing usable leaves the current video playing.
    if (taken.length === 0) return;
    opened ??= open();
    queue.fill(taken, at);
    about = meta ?? {};
    failed = 0;
    paused = false;
    placement.min = false;
    log = [`play:${queue.current!.id}`];
    notice('');
    placement.slot = slot;
    // A new order from `restart(true)` may begin with any item, so `at` does not count here.
    // `arrange` keeps the item at `at` as the current one, shuffled or not.
    if (about.shuffle) {
      mode.shuffle = true;
      storeMode(mode);
      queue.restart(true);
    } else queue.arrange(mode.shuffle);
    start();
    tell('bvl-mini-state', { paused: false });
    placement.start();
    placement.place();
  }

  /** Plays the current item from its beginning, or waits with it while the player is paused. */
  function start(): void {
    const item = queue.current;
    if (!opened || !item) return;
    const mine = ++step;
    ended = false;
    note(`go:${queue.index}:${item.source}:${item.id}`);
    clearTimeout(startTimer);
    show();
    if (item.ok === false) {
      // Put off to a later task, so that a long run of dead items does not nest `start` and `skip`
      // ever deeper, and `play` gets to its end first. If another start or `close` has raised
      // `step` by then, nothing is skipped.
      setTimeout(() => {
        if (step === mine) skip('gone');
      });
      return;
    }
    const isYouTube = item.source === 'youtube';
    // Without this, a queue that goes from one kind to the other could leave both sounding.
    opened[isYouTube ? 'vellumo' : 'youtube'].stop();
    opened.view.ytWrap.hidden = !isYouTube;
    void opened[item.source].load(item);
    if (!paused) waitForStart();
  }

  // At the end it goes round with a new order whatever the repeat mode, unlike `goOn`, which stops
  // there when repeat is off.
  function next(): void {
    if (!queue.toNext()) queue.restart(mode.shuffle);
    start();
  }

  // At 10 seconds it goes back to 0, at 3 to the item before. On the first item the queue stays
  // put, and `start` loads that one again.
  function previous(): void {
    if (time() > BEGUN_S) seek(0);
    else {
      queue.toPrevious();
      start();
    }
  }

  /** A video has ended. */
  function goOn(): void {
    note('ended');
    if (mode.repeat === 'all') next();
    else if (mode.repeat === 'one' || queue.toNext()) start();
    else {
      ended = true;
      paused = true;
      show();
      notice(`${END} Tap ▶ to play it again.`);
    }
  }

  /** The current item cannot play: on to the next, and say why. */
  function skip(code: string): void {
    const item = queue.current;
    if (!item) return;
    failed++;
    note(`skip:${queue.index}:${code}`);
    const title = item.title || 'this video';
    // A title of 45 is passed to `cut` with 39, which leaves room for the ellipsis within 40; one
    // of exactly 40 stays whole.
    const short = title.length > MOST_TITLE ? `${cut(title, MOST_TITLE - 1)}…` : title;
    const reason = `Skipped “${short}”: it can’t play here.`;
    // With three items, the third failure in a row means that each has had its turn. Without this
    // test, repeating the whole list would go round for good.
    if (failed >= queue.length) finish(NONE_PLAY);
    else if (queue.toNext(mode.repeat === 'all')) {
      start();
      notice(reason);
    } else finish(`${reason} ${END}`);
  }

  function finish(text: string): void {
    // Makes void a skip that `start` has put off; the videos can read the new number through their
    // host.
    step++;
    clearTimeout(startTimer);
    opened?.youtube.stop();
    opened?.vellumo.stop();
    paused = true;
    ended = true;
    show();
    notice(text);
  }

  // ---- Playing and pausing

  function setPaused(pause: boolean): void {
    if (!opened) return;
    paused = pause;
    note(pause ? 'pauseVideo' : 'playVideo');
    clearTimeout(startTimer);
    forgetTap();
    // Going on has three ways: a new round after the end, resuming where it stands, or loading
    // anew when there is nothing to resume.
    if (pause) onAir()?.pause();
    else if (ended) {
      // After a list in which nothing played, the count still equals its length; left so, the
      // first failure of the new round would end it at once.
      failed = 0;
      queue.restart(mode.shuffle);
      start();
    } else if (!onAir()?.play()) start();
    if (!pause) waitForStart();
    show();
    tell('bvl-mini-state', { paused: pause });
  }

  function waitForStart(): void {
    clearTimeout(startTimer);
    startTimer = window.setTimeout(checkStarted, START_MS);
  }

  // Does nothing if the video plays by now or the player was paused meanwhile. Otherwise
  // `noteSilence` decides between the two texts.
  function checkStarted(): void {
    if (!opened || paused || onAir()?.isPlaying()) return;
    askForTap(onAir()?.noteSilence?.() ? UNREACHED : TAP);
  }

  // Marks the player as paused, so that the next press of the toggle means play.
  function askForTap(text = TAP): void {
    paused = true;
    note('tap');
    show();
    notice(text);
  }

  /** Whoever has tapped is not asked to any more. */
  function forgetTap(): void {
    if (opened?.view.noticeText().includes('Tap')) notice('');
  }

  /** It really plays. */
  function onPlaying(): void {
    if (document.hidden) {
      // It began after the page was hidden, which has paused the player.
      onAir()?.pause();
      return;
    }
    // One video that plays ends the row of failures, so bad items scattered through a list never
    // add up to its length.
    failed = 0;
    ended = false;
    clearTimeout(startTimer);
    forgetTap();
    if (!paused) return;
    // Somebody has pressed the video itself.
    paused = false;
    show();
    tell('bvl-mini-state', { paused });
  }

  // State is handed over as functions, so a video reads the pause flag, the step and the current
  // item at the moment it asks, not as they were when the window opened.
  const hostOf = (source: MiniQueueItem['source']): VideoHost => ({
    volume,
    paused: () => paused,
    onAir: () => queue.current?.source === source,
    step: () => step,
    log: note,
    onPlaying,
    // The video has paused already, so only the flag and the display follow; `setPaused` would
    // send it another pause.
    onPaused() {
      paused = true;
      show();
    },
    onEnded: goOn,
    onRefused: () => askForTap(),
    onError: skip,
  });

  function open(): Opened {
    const view = openMiniWindow({
      shuffle() {
        player.shuffle(!mode.shuffle);
        notice(mode.shuffle ? 'Shuffle on' : 'Shuffle off');
      },
      prev: previous,
      toggle: () => setPaused(!paused),
      next,
      repeat() {
        // One press goes from off to all, then to one, then back to off. The notice reads `mode`
        // after the change, because `repeat` passes the value through `repeatOf`.
        const after = { off: 'all', all: 'one', one: 'off' } as const;
        player.repeat(after[mode.repeat]);
        const now = { off: 'Repeat off', all: 'Repeat: the whole list', one: 'Repeat: this song' };
        notice(now[mode.repeat]);
      },
      minimise() {
        placement.min = !placement.min;
        show();
        placement.place();
      },
      expand() {
        if (placement.inGame) return;
        placement.min = false;
        show();
        const playlist = about.playlist ?? null;
        // A queue from playlist 12 sends 12 and false; one without a playlist sends null and true.
        tell('bvl-watch-open', { playlist, music: playlist === null });
      },
      close,
    });
    placement.connect(view);
    return {
      view,
      youtube: youTubeVideo(view.ytWrap, hostOf('youtube')),
      vellumo: ownVideo(view.vid, hostOf('vellumo')),
    };
  }

  // ---- What it shows and tells

  function show(): void {
    const item = queue.current;
    if (!opened) return;
    const now = { index: queue.index, total: queue.length, paused };
    opened.view.show({ ...now, ...mode, title: item?.title ?? '', min: placement.min });
    if (item) showInSystem(item, about.name, paused, player);
    void wake(!paused);
    tell('bvl-mini-track', { ...now, playlist: about.playlist ?? null });
  }

  // Needs both the game and the quiet choice, so the volume is 100 again as soon as `inGame` is
  // false.
  const volume = () => (placement.inGame && isLow ? LOW : FULL);

  // Both videos are told, so a mixed queue keeps its volume when the next item is of the other
  // kind.
  function changeVolume(): void {
    opened?.youtube.setVolume(volume());
    opened?.vellumo.setVolume(volume());
    note(`setVolume:${volume()}`);
  }

  const seek = (seconds: number) => onAir()?.seek(seconds);
  const time = () => onAir()?.time() ?? 0;

  function close(): void {
    step++;
    placement.stop();
    clearTimeout(startTimer);
    void wake(false);
    leaveSystem();
    opened?.youtube.destroy();
    opened?.vellumo.stop();
    opened?.view.remove();
    opened = null;
    // Empties the items but not the index, and `about` stays too, so the state of a closed player
    // still names its last playlist.
    queue.empty();
    paused = false;
    placement.min = false;
    placement.slot = null;
    question?.remove();
    question = null;
    // Sent by hand, since `show` does nothing once `opened` is null; index -1 and total 0 stand
    // for no queue.
    tell('bvl-mini-track', { index: -1, total: 0, playlist: null, paused: true });
  }

  const player: MiniPlayer = {
    play,
    close,
    next() {
      if (opened) next();
    },
    prev() {
      if (opened) previous();
    },
    shuffle(on) {
      mode.shuffle = Boolean(on);
      storeMode(mode);
      // While closed only the stored mode changes; the next `play` arranges its queue by it.
      if (opened) queue.arrange(mode.shuffle);
      show();
    },
    repeat(repeat) {
      mode.repeat = repeatOf(repeat);
      storeMode(mode);
      show();
    },
    get mode() {
      // A copy, so that a caller cannot change the mode without it being stored and shown.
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
      // With nothing playing there is no music to ask about.
      if (!opened || paused) return;
      question?.remove();
      question = askKeepMusic((low) => {
        isLow = low;
        if (low) return changeVolume();
        pausedByGame = true;
        setPaused(true);
      });
    },
    gameEnd() {
      if (!placement.inGame) return;
      placement.inGame = false;
      question?.remove();
      question = null;
      // Both are kept before the flags are cleared, as they decide what has to be undone.
      const wasLow = isLow;
      const resume = pausedByGame;
      isLow = false;
      pausedByGame = false;
      if (opened && wasLow) changeVolume();
      if (opened && resume) setPaused(false);
      placement.place();
    },

    seek,
    duration: () => onAir()?.duration() ?? 0,
    // A snapshot with its own arrays. `mode` in it is the window's; the player's shuffle and
    // repeat stand beside it.
    get state() {
      const item = queue.current;
      return {
        on: opened !== null,
        paused,
        inGame: placement.inGame,
        low: isLow,
        mode: opened?.view.mode ?? null,
        min: placement.min,
        index: queue.index,
        total: queue.length,
        source: item?.source ?? null,
        id: item?.id ?? null,
        playlist: about.playlist ?? null,
        ...mode,
        order: [...queue.order],
        music: Boolean(about.music),
        player: opened?.youtube.kind() ?? null,
        ytState: opened?.youtube.state() ?? null,
        time: time(),
        ended,
        log: [...log],
      };
    },
  };
  return player;
}

/**
 * Listeners run before this returns, so the state must be complete when it is called.
 */
function tell(event: string, detail: object): void {
  window.dispatchEvent(new CustomEvent(event, { detail }));
}
