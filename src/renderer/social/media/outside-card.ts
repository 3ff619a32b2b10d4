/*
 * Finds links to videos in a text and makes a card for each, with a poster that gives way to the
 * site's own player when pressed. `cards` keeps what belongs to each card, and `current` names the
 * one that plays. `reelPlay` first stops the former card, then loads a frame and follows it
 * through window messages; `reelStop` undoes all of that and puts the poster back. `quietPosts`
 * and `followOutside` let these cards and the page's own videos give way to other sound.
 */
import {
  hasShortLink,
  type SharedVideo,
  textNoVids,
  VID_SITE,
  vidPage,
  vidsIn,
  vidTall,
} from '../../../common/social/outside-video';
import { h } from '../../elements';
import { BvlMini } from '../../player';
import { playerMessage } from '../frame/player-message';
import type { Panel } from '../panel';

/** A card with a video of another site, which plays in that site's own player. */
interface OutsideCard {
  video: SharedVideo;
  stage: HTMLElement;
  /**
   * Kept while the frame has its place, since `reelStop` puts this same element back.
   */
  poster: HTMLElement;
  stopBtn: HTMLButtonElement;
  /**
   * Its press does nothing until `reelPlay` gives it a handler for the frame of that play.
   */
  resume: HTMLButtonElement;
  note: HTMLElement;
  /**
   * Null while the card rests. Each play makes a new one, which is how late signals of an earlier
   * play are told apart.
   */
  frame: HTMLIFrameElement | null;
  /** Undoes what a play has set up. */
  cleanup: (() => void) | null;
  /** Called when it has played to its end. */
  onEnded?: () => void;
}

/**
 * Held weakly, so a card that is dropped from the page can be freed together with its record.
 */
const cards = new WeakMap<Element, OutsideCard>();
/** The page plays one at a time, whichever panel it stands in. */
let current: HTMLElement | null = null;

const START_MS = 10_000;
const LEAST_SEEN = 0.3;
/**
 * Messages are sent to this origin alone. Where a site has none, `reelPlay` neither posts nor
 * listens.
 */
const ORIGINS = { tt: 'https://www.tiktok.com', yt: 'https://www.youtube-nocookie.com', fb: '' };
const SIGNS = { yt: '▶️', tt: '♪', fb: 'f' };
const THUMBS = 'https://i.ytimg.com/vi';

/**
 * Gives other code the record of a card, for instance to set `onEnded`, which `reelCard` leaves
 * out.
 */
export const outsideCard = (element: Element): OutsideCard | undefined => cards.get(element);

/** The words of a text, and players in place of its links to videos; null when it has none. */
export function outsideVideos(
  _panel: Panel,
  text: string,
): { text: string; box: HTMLElement } | null {
  const box = reelsBox(vidsIn(text));
  return box && { text: textNoVids(text), box };
}

/** What the composer says of the links that were just typed. */
export function videoHint(text: string): string {
  const sites = vidsIn(text).map(VID_SITE);
  if (sites.length) return `🎬 ${sites.join(', ')} will play right in your post.`;
  return hasShortLink(text)
    ? '🎬 Open that video first, then copy its long link from the browser.'
    : '';
}

function reelsBox(videos: SharedVideo[]): HTMLElement | null {
  return videos.length ? h('div', { class: 'vs-outside' }, videos.map(reelCard)) : null;
}

function reelCard(video: SharedVideo): HTMLElement {
  const site = VID_SITE(video);
  const button = (text: string, press: () => void) => {
    const made = h('button', { type: 'button', class: 'vs-sm', text, hidden: true });
    made.onclick = press;
    return made;
  };
  const poster = h(
    'button',
    {
      type: 'button',
      class: 'vs-outposter',
      'data-site': video.p,
      'aria-label': `Play the ${site}`,
      on: {
        click: (event) => {
          // The card may stand in something that takes clicks itself, which should not act on this
          // one.
          event.stopPropagation();
          reelPlay(card);
        },
      },
    },
    thumbnail(video),
    h('span', { class: 'vs-outsite', 'aria-hidden': 'true', text: SIGNS[video.p] }),
    h('span', { class: 'vs-outplay', 'aria-hidden': 'true', text: '▶' }),
    h('span', { class: 'vs-outline', text: `${site} · tap to play` }),
  );
  const stage = h('div', { class: 'vs-outstage' }, poster);
  const resume = button('▶ Play', () => {});
  const stopBtn = button('■ Stop', () => reelStop(card));
  const note = h('p', { class: 'vs-hint', 'aria-live': 'polite' });
  const card = h(
    'div',
    { class: vidTall(video) ? 'vs-outcard vs-tall' : 'vs-outcard' },
    stage,
    h('div', { class: 'vs-row vs-outbar' }, h('span', { text: `🎬 ${site}` }), resume, stopBtn),
    note,
  );
  cards.set(card, { video, stage, poster, stopBtn, resume, note, frame: null, cleanup: null });
  return card;
}

function thumbnail({ p, id, kind }: SharedVideo): HTMLImageElement | null {
  if (p !== 'yt') return null;
  const plain = `${THUMBS}/${id}/hqdefault.jpg`;
  const src = kind === 'short' ? `${THUMBS}/${id}/oar2.jpg` : plain;
  const picture = h('img', { src, alt: '', loading: 'lazy' });
  // A short tries its tall picture first. If that fails, the plain one is loaded; if that fails
  // too, the image goes, so there is no endless loop of errors.
  picture.onerror = () => {
    if (picture.src === plain) picture.remove();
    else picture.src = plain;
  };
  return picture;
}

/** The address of the site's player. */
function vidSrc(video: SharedVideo): string {
  const { p, id } = video;
  if (p === 'tt') {
    return `${ORIGINS.tt}/player/v1/${id}?autoplay=1&loop=0&rel=0&music_info=0&description=0&native_context_menu=0&closed_caption=1`;
  }
  if (p === 'fb') {
    const width = vidTall(video) ? 300 : 560;
    // The page address is encoded because its own `?` and `&` would otherwise be read as part of
    // this query.
    return `https://www.facebook.com/plugins/video.php?href=${encodeURIComponent(vidPage(video))}&show_text=false&autoplay=true&allowfullscreen=true&width=${width}`;
  }
  const origin = encodeURIComponent(location.origin);
  // `enablejsapi` makes the player answer messages, and `origin` names the page that it may talk
  // to.
  return `${ORIGINS.yt}/embed/${id}?autoplay=1&playsinline=1&rel=0&modestbranding=1&iv_load_policy=3&enablejsapi=1&origin=${origin}`;
}

/** Starts a card, and stops whatever else plays. */
export function reelPlay(card: HTMLElement): void {
  const record = cards.get(card);
  if (!record || !card.isConnected) return;
  // This may be the same card: its last play has to be cleaned up before `record.cleanup` is
  // replaced below.
  reelStop(current);
  quietPosts(card.closest<HTMLElement>('.vs') ?? card);
  // Set after `quietPosts`, which would otherwise stop the very card that is starting.
  current = card;
  if (BvlMini.state.on && !BvlMini.state.paused) BvlMini.pause(true);

  const { video, stage, stopBtn, resume, note } = record;
  const site = VID_SITE(video);
  const frame = h('iframe', {
    src: vidSrc(video),
    title: `${site} player`,
    allowfullscreen: true,
    allow: 'autoplay; encrypted-media; picture-in-picture; fullscreen',
    referrerpolicy: 'strict-origin-when-cross-origin',
  });
  record.frame = frame;
  note.textContent = '';
  const origin = ORIGINS[video.p];
  // Guards everything that comes later, such as timers, messages and presses. It fails once the
  // card was stopped or started again, has left the page, or the window is hidden.
  const isCurrent = () =>
    record.frame === frame && current === card && card.isConnected && !document.hidden;
  const post = (message: unknown) => {
    try {
      if (origin && isCurrent()) frame.contentWindow?.postMessage(message, origin);
    } catch {
      // Its own controls still work.
    }
  };
  // TikTok's player takes an object with a mark of its own, YouTube's a JSON string that names a
  // function.
  const command = (name: 'play' | 'mute') => {
    if (video.p === 'tt') post({ type: name, 'x-tiktok-player': true });
    else tell('command', { func: name === 'play' ? 'playVideo' : 'mute', args: [] });
  };
  const tell = (event: string, more: object) => post(JSON.stringify({ event, ...more }));

  let [isReady, isMuted, hasPlayed, hasEnded] = [false, false, false, false];
  // If nothing has played after ten seconds, the player is told what to do instead of looking at a
  // still frame.
  const timer = setTimeout(() => {
    if (!isCurrent() || hasPlayed) return;
    resume.hidden = !origin;
    note.textContent = 'Tap Play to start, or Next to skip this pick.';
  }, START_MS);

  // 0 is ended, 1 playing and 2 paused; other states have no entry and leave the timer running.
  const STATES: Record<number, () => void> = {
    0: () => {
      // An end counts once for each time it played: the states 1, 0, 0 call `onEnded` once, and 1,
      // 0, 1, 0 call it twice.
      if (!hasPlayed || hasEnded) return;
      hasEnded = true;
      frame.dataset.rests = 'ended';
      record.onEnded?.();
    },
    1: () => {
      hasPlayed = true;
      hasEnded = false;
      delete frame.dataset.rests;
      resume.hidden = true;
      if (!isMuted) note.textContent = '';
    },
    2: () => {
      resume.hidden = false;
      frame.dataset.rests = 'paused';
      // As a video of the page says it.
      frame.dispatchEvent(new Event('pause'));
    },
  };
  const listen = (message: MessageEvent) => {
    const signal = playerMessage(message, frame, video.p);
    if (!signal || !isCurrent()) return;
    if ('ready' in signal) {
      // A second ready signal must not start again what was paused in between.
      if (!isReady) command('play');
      isReady = true;
    } else if ('state' in signal) {
      const act = STATES[signal.state];
      if (act) clearTimeout(timer);
      act?.();
    } else if (signal.blocked && !isMuted) {
      // It may not start with sound.
      isMuted = true;
      // Browsers let a muted video start without a press, so muting comes first. This is tried
      // once; another blocked signal ends in the branch below.
      command('mute');
      command('play');
      note.textContent = 'Playback starts muted. Use the video’s sound control to listen.';
    } else {
      clearTimeout(timer);
      resume.hidden = false;
      note.textContent = 'This video could not start. Try Play or choose Next.';
    }
  };
  if (origin) addEventListener('message', listen);
  resume.onclick = () => {
    resume.hidden = true;
    command('play');
  };
  if (video.p === 'yt') {
    // Before the frame has loaded, nobody in it could hear this. The greeting comes first, then
    // the two events that it should report.
    frame.onload = () => {
      tell('listening', { id: 'bvl-picks' });
      for (const event of ['onStateChange', 'onError']) {
        tell('command', { func: 'addEventListener', args: [event] });
      }
    };
  }
  // With 100 of 400 pixels in view the ratio is 0.25, below 0.3, and the card stops. An observer
  // also reports right after `observe`, so a card started almost out of view stops at once.
  const seen = new IntersectionObserver(
    (looks) => {
      // Several may have come together; the last is how it is now.
      if (looks.at(-1)!.intersectionRatio < LEAST_SEEN) reelStop(card);
    },
    { threshold: [0, LEAST_SEEN, 0.6] },
  );
  record.cleanup = () => {
    clearTimeout(timer);
    removeEventListener('message', listen);
    seen.disconnect();
    resume.onclick = null;
  };
  // The frame begins to load when it enters the page, so all listeners are set before this.
  stage.replaceChildren(frame);
  card.classList.add('vs-playing');
  stopBtn.hidden = false;
  seen.observe(card);
}

/**
 * Does no harm to a card that rests, or to null. Taking the frame out of the page is what ends its
 * sound.
 */
export function reelStop(card: HTMLElement | null): void {
  const record = card && cards.get(card);
  if (!record) return;
  record.cleanup?.();
  record.cleanup = null;
  record.frame = null;
  record.stage.replaceChildren(record.poster);
  card.classList.remove('vs-playing');
  record.stopBtn.hidden = true;
  record.resume.hidden = true;
  if (current === card) current = null;
}

/** Stops the video that plays inside this element. */
export function reelStopIn(element: HTMLElement): void {
  if (current && element.contains(current)) reelStop(current);
}

/** One thing is heard at a time: what plays in posts gives way to what was just started. */
export function quietPosts(element: HTMLElement, started?: HTMLVideoElement): void {
  reelStopIn(element);
  for (const video of element.querySelectorAll('video')) {
    if (video !== started) video.pause();
  }
}

/** A video of a post gives way to the player and to another window. */
export function followOutside({ host }: Panel): void {
  // Each call adds two listeners that are not removed here, so one call for a panel is enough.
  addEventListener('bvl-mini-state', (event) => {
    if (!(event as CustomEvent).detail.paused) quietPosts(host);
  });
  document.addEventListener('visibilitychange', () => {
    // Only the outside card stops here; the page's own videos are left alone.
    if (document.hidden) reelStopIn(host);
  });
}
