/// <reference types="youtube" />
import type { Page } from 'playwright-core';

export interface YouTubeOptions {
  /** Its script cannot be fetched, or never gets ready. */
  script?: 'blocked' | 'silent';
  /** What each video reports in place of playing. */
  errors?: Record<string, number>;
  /** Seconds of each video. */
  length?: number;
}

/**
 * Stands in for YouTube's hosts: the script, the frame that it or the page itself opens, and the small
 * pictures. A video buffers, plays and ends, its frame obeys messages, and it answers to the `origin` it was given.
 */
export async function standInForYouTube(page: Page, options: YouTubeOptions = {}): Promise<void> {
  const { script, errors = {}, length = 600 } = options;
  await page.route('https://i.ytimg.com/**', (route) =>
    route.fulfill({
      contentType: 'image/svg+xml',
      body: '<svg xmlns="http://www.w3.org/2000/svg"/>',
    }),
  );
  await page.route('https://www.youtube.com/iframe_api', (route) =>
    script === 'blocked'
      ? route.abort()
      : route.fulfill({
          contentType: 'text/javascript',
          body: script === 'silent' ? '' : `(${youTubeScript})()`,
        }),
  );
  await page.route('https://www.youtube-nocookie.com/embed/**', (route) =>
    route.fulfill({
      contentType: 'text/html; charset=utf-8',
      body: `<body style="margin:0;display:grid;place-items:center;height:100vh;background:linear-gradient(135deg,#264b8a,#a34a7b);color:#fff;font:700 1.2rem sans-serif">
        <script>(${youTubeFrame})(${JSON.stringify({ errors, length })})</script>`,
    }),
  );
}

interface Scope {
  YT: unknown;
  onYouTubeIframeAPIReady?: () => void;
}

/** Runs in the page. */
function youTubeScript(): void {
  const scope = window as unknown as Scope;
  class Player {
    private readonly frame = document.createElement('iframe');
    private info = { playerState: -1, currentTime: 0, duration: 0 };
    constructor(holder: HTMLElement, { host, videoId, playerVars, events }: YT.PlayerOptions) {
      const query = new URLSearchParams(playerVars as Record<string, string>);
      this.frame.src = `${host}/embed/${videoId}?${query}`;
      this.frame.allow = 'autoplay';
      holder.replaceWith(this.frame);
      window.addEventListener('message', ({ source, data }) => {
        if (source !== this.frame.contentWindow) return;
        const { event, info } = JSON.parse(data);
        const told = { target: this, data: info } as never;
        if (event === 'onReady') events?.onReady?.(told);
        if (event === 'onError') events?.onError?.(told);
        if (event === 'infoDelivery') this.info = info;
        if (event === 'onStateChange') {
          this.info.playerState = info;
          events?.onStateChange?.(told);
        }
      });
      this.frame.onload = () => this.post({ event: 'listening' });
    }
    private post(message: object) {
      this.frame.contentWindow?.postMessage(JSON.stringify(message), '*');
    }
    private command(func: string, ...args: unknown[]) {
      this.post({ event: 'command', func, args });
    }
    getIframe = () => this.frame;
    getPlayerState = () => this.info.playerState;
    getCurrentTime = () => this.info.currentTime;
    getDuration = () => this.info.duration;
    loadVideoById = (id: string) => this.command('loadVideoById', id);
    playVideo = () => this.command('playVideo');
    pauseVideo = () => this.command('pauseVideo');
    stopVideo = () => this.command('stopVideo');
    setVolume = (n: number) => this.command('setVolume', n);
    seekTo = (s: number) => this.command('seekTo', s);
    destroy = () => this.frame.remove();
  }
  scope.YT = { Player };
  scope.onYouTubeIframeAPIReady?.();
}

/** Runs in the frame. */
function youTubeFrame({ errors, length }: { errors: Record<string, number>; length: number }) {
  const query = new URLSearchParams(location.search);
  const to = query.get('origin')!;
  let id = location.pathname.split('/').pop()!;
  let state = -1;
  let time = 0;
  const post = (event: string, info?: unknown) =>
    parent.postMessage(JSON.stringify({ event, info }), to);
  const deliver = () =>
    post('infoDelivery', { playerState: state, currentTime: time, duration: length });
  let buffering: ReturnType<typeof setTimeout> | undefined;
  const become = (next: number) => {
    clearTimeout(buffering);
    state = next;
    post('onStateChange', next);
    deliver();
    document.title = `${id} ${next}`;
    document.body.textContent = `▶ ${id}`;
  };
  const start = () => {
    if (errors[id]) return post('onError', errors[id]);
    become(3);
    buffering = setTimeout(() => become(1), 20);
  };
  setInterval(() => {
    if (state !== 1) return;
    time += 0.1;
    if (time >= length) become(0);
    else deliver();
  }, 100);
  window.addEventListener('message', ({ data }) => {
    const { event, func, args } = JSON.parse(data);
    if (event === 'listening') {
      post('onReady');
      if (query.get('autoplay') === '1') start();
    }
    if (func === 'loadVideoById') {
      id = args[0];
      time = 0;
      start();
    }
    if (func === 'playVideo') start();
    if (func === 'pauseVideo') become(2);
    if (func === 'stopVideo') become(-1);
    if (func === 'seekTo') {
      time = args[0];
      deliver();
    }
  });
}
