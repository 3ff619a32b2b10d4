import { youTubeId } from './youtube-link';

/** A video on another site that plays inside a post. */
export interface SharedVideo {
  /** YouTube, TikTok or Facebook. */
  p: 'yt' | 'tt' | 'fb';
  id: string;
  kind: 'video' | 'short' | 'reel';
  /** The link as it stands in the text. */
  raw?: string;
}

const LINK = /\bhttps?:\/\/[^\s<>"'`]+/gi;
const TAIL = /(?<![).,!?])[).,!?]+$/;
const MOST = 3;

const YOUTUBE = ['youtu.be', 'youtube.com', 'youtube-nocookie.com'];
const TIKTOK = /^\/(?:@[\w.-]{1,40}\/video|video|embed|embed\/v2|player\/v1)\/(\d{8,25})\/?$/;
const REEL = /^\/reels?\/(\d{5,25})\/?$/;
const FACEBOOK = /^\/[\w.-]{1,80}\/videos\/(?:[\w.-]+\/)?(\d{5,25})\/?$/;
const FACEBOOK_ID = /^\d{5,25}$/;

/** The video that a link leads to; null for any other link. */
export function vidParse(link: string): SharedVideo | null {
  const bare = link.replace(TAIL, '');
  if (!/^https?:/i.test(bare) || !URL.canParse(bare)) return null;
  const { hostname, pathname, searchParams } = new URL(bare);
  const host = hostname.replace(/^(?:www|m|mobile|web)\./, '');
  if (YOUTUBE.includes(host)) {
    const id = youTubeId(bare);
    return id === null
      ? null
      : { p: 'yt', id, kind: pathname.startsWith('/shorts/') ? 'short' : 'video' };
  }
  if (host === 'tiktok.com') {
    const id = TIKTOK.exec(pathname)?.[1];
    return id ? { p: 'tt', id, kind: 'video' } : null;
  }
  if (host !== 'facebook.com') return null;
  const reel = REEL.exec(pathname)?.[1];
  if (reel) return { p: 'fb', id: reel, kind: 'reel' };
  const isWatch = /^\/(?:watch\/?|video\.php)$/.test(pathname);
  const id = isWatch ? searchParams.get('v') : FACEBOOK.exec(pathname)?.[1];
  return id && FACEBOOK_ID.test(id) ? { p: 'fb', id, kind: 'video' } : null;
}

/** The first three different videos in a text. */
export function vidsIn(text: string): SharedVideo[] {
  const found = new Map<string, SharedVideo>();
  for (const [raw] of text.matchAll(LINK)) {
    const video = vidParse(raw);
    const key = video && `${video.p}:${video.id}`;
    if (key && !found.has(key)) found.set(key, { ...video, raw });
  }
  return [...found.values()].slice(0, MOST);
}

/** A text without its links to videos; what closes a sentence around them stays. */
export function textNoVids(text: string): string {
  return text
    .replace(LINK, (link) =>
      vidParse(link) ? (TAIL.exec(link)?.[0] ?? '').replace(/^\)+/, '') : link,
    )
    .replace(/[ \t]{2,}/g, ' ')
    .trim();
}

/** A text whose links to videos are all written the same way, and hold nothing but the video. */
export function plainVideoLinks(text: string): string {
  return text.replace(LINK, (link) => {
    const video = vidParse(link);
    return video ? vidPage(video) + (TAIL.exec(link)?.[0] ?? '') : link;
  });
}

/** Where the site itself shows the video. */
export function vidPage({ p, id, kind }: SharedVideo): string {
  if (p === 'tt') return `https://www.tiktok.com/video/${id}`;
  if (p === 'fb') return `https://www.facebook.com/${kind === 'reel' ? 'reel/' : 'watch/?v='}${id}`;
  return `https://www.youtube.com/${kind === 'short' ? 'shorts/' : 'watch?v='}${id}`;
}

export const vidTall = ({ p, kind }: SharedVideo): boolean => p === 'tt' || kind !== 'video';

export function VID_SITE({ p, kind }: SharedVideo): string {
  if (p === 'tt') return 'TikTok';
  if (p === 'fb') return kind === 'reel' ? 'Facebook Reel' : 'Facebook video';
  return kind === 'short' ? 'YouTube Short' : 'YouTube';
}

/** Their own short links name no video; only the sites know where these lead. */
const SHORT_LINK = /\bhttps?:\/\/(?:v[mt]\.tiktok\.com\/|(?:www\.)?tiktok\.com\/t\/|fb\.watch\/)/i;

export const hasShortLink = (text: string): boolean => SHORT_LINK.test(text);
