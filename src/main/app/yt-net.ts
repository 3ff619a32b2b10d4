import { fileURLToPath } from 'node:url';
import { ARCADES } from '../../common/games/arcades';
import { LOCAL_TV, PRODUCT_SITE, siteRule, TV_SITE } from '../../common/sites';
import type { PageFrame, PageRequest } from '../desktop';

const product = siteRule(PRODUCT_SITE);
const tv = siteRule(TV_SITE);
const FREE = '[^\\s#]';
const VIDEO = '[A-Za-z0-9_-]{6,20}';
const CARD_FILE = '(index\\.html|card\\.js|card\\.css|poster\\.webp|preview\\.mp4)';

const YOUTUBE = 'https://www\\.youtube\\.com';
const YOUTUBE_EMBED = 'https://www\\.youtube-nocookie\\.com/embed/';
const TIKTOK_PLAYER = 'https://www\\.tiktok\\.com/player/v1/';
const FACEBOOK_VIDEO = 'https://www\\.facebook\\.com/plugins/video\\.php\\?';

/** What the page and its frames may fetch, whoever asks. Each rule covers the whole address. */
export const PAGE_OK = [
  rule(`https://(www\\.)?${tv}/${FREE}{0,1500}`),
  rule(`https://${product}/arena/flagship/${CARD_FILE}?(\\?v=[A-Za-z0-9_-]{1,60})?`),
  rule(`${YOUTUBE}/iframe_api`),
  rule(`${YOUTUBE}/s/player/[A-Za-z0-9_./-]{1,200}`),
  rule(`https://i\\.ytimg\\.com/vi(_webp)?/${VIDEO}/[a-z0-9_]{1,20}\\.(jpg|webp)`),
  rule(`${YOUTUBE_EMBED}${VIDEO}(\\?${FREE}{0,1500})?`),
  rule(`${TIKTOK_PLAYER}\\d{8,25}(\\?${FREE}{0,1500})?`),
  rule(`${FACEBOOK_VIDEO}${FREE}{1,1900}`),
  rule(`https://(www\\.)?${product}/vellumotv(/${FREE}{0,1500})?`, 'i'),
];

const EMBED = [YOUTUBE_EMBED, TIKTOK_PLAYER, FACEBOOK_VIDEO].map(
  (begin) => new RegExp(`^${begin}`),
);
const TV_FRAME = [
  new RegExp(`^https://(www\\.)?${product}/vellumotv([/?]|$)`, 'i'),
  new RegExp(`^https://(www\\.)?${tv}/`),
];
/** The maker's own games that a hangout opens. */
const ARCADE = ARCADES.map(({ url }) => new RegExp(`^${siteRule(url)}([/?]|$)`));
/** Inside a frame whose address begins so, every secure request is the player's own business. */
export const PLAYER_FRAME = [...EMBED, ...TV_FRAME, ...ARCADE];

/** The players ask embedding applications for a referrer, and a page opened as a file sends none. */
export const APP_REFERER = `https://${PRODUCT_SITE}/`;

const MOST_FRAMES = 12;

/**
 * Judges every request of the page and of the frames inside it; `appFolder` holds the page's own files.
 * `site` is where the portal's pages lie: on this computer, they load nothing from anywhere else.
 */
export function pageFilter(appFolder: string, site = '') {
  const own = [...ARCADES.map(({ url }) => new URL(url).pathname), LOCAL_TV].map(
    (path) => site + path,
  );
  return {
    allowed({ url, frame }: PageRequest): boolean {
      const address = String(url ?? '');
      if (/^file:/i.test(address)) return isLocalFile(address, appFolder);
      if (/^devtools:/i.test(address)) return true;
      if (matches(PAGE_OK, address) || own.includes(address)) return true;
      if (!address.startsWith('https://')) return false;
      return insideTv(frame) || matches(PLAYER_FRAME, urlOf(frame));
    },

    headers({ url, requestHeaders = {} }: PageRequest): Record<string, string> {
      const headers = { ...requestHeaders };
      const named = Object.keys(headers).some((name) => name.toLowerCase() === 'referer');
      if (!named && matches(EMBED, url)) headers.Referer = APP_REFERER;
      return headers;
    },
  };
}

/**
 * A file address with a host part names another computer: on Windows, asking it sends the player's
 * login hash there. Only the application's own folder may lie on a network share.
 */
function isLocalFile(address: string, appFolder: string): boolean {
  try {
    const url = new URL(address);
    if (!url.host) return !/^file:\/{4,}/i.test(address.replaceAll('\\', '/'));
    const file = fileURLToPath(url).toLowerCase();
    return file.startsWith(`${appFolder.toLowerCase().replace(/[\\/]+$/, '')}\\`);
  } catch {
    return false;
  }
}

function insideTv(from: PageFrame | null | undefined): boolean {
  try {
    let frame = from;
    for (let seen = 0; frame && seen < MOST_FRAMES; seen++) {
      if (matches(TV_FRAME, frame.url)) return true;
      frame = frame.parent;
    }
  } catch {
    // The frame has gone away.
  }
  return false;
}

function urlOf(frame: PageFrame | null | undefined): string {
  try {
    return frame?.url ?? '';
  } catch {
    return '';
  }
}

function rule(whole: string, flags = ''): RegExp {
  return new RegExp(`^${whole}$`, flags);
}

function matches(rules: RegExp[], address: string): boolean {
  return rules.some((allowed) => allowed.test(address));
}
