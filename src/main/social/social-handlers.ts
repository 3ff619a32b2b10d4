import type { Handlers } from '../../common/bridge';
import { type Account, isAllowedLink } from '../app';
import { atSite, isShareUrl } from './share-links';
import { socialCall } from './social-call';
import { createThumbs } from './thumbs';

interface SocialServices {
  call: Account['call'];
  /** The account's token; null when nobody is signed in. */
  token(): string | null;
  serverUrl: string;
  siteUrl: string;
  openLink(url: string): Promise<void>;
  copyText(text: string): void;
}

const LONGEST_COPY = 600;

/** What social screens ask for: the product server, the system's browser, the clipboard. */
export function socialHandlers(services: SocialServices) {
  const { call, token, serverUrl, siteUrl, openLink, copyText } = services;
  const thumb = createThumbs(serverUrl);
  return {
    social: (path, options) => socialCall({ call, token: token() }, path, options ?? {}),

    'social-open': (url) => {
      if (!isShareUrl(url) && !isAllowedLink(String(url), serverUrl)) return false;
      openLink(atSite(String(url), siteUrl)).catch(() => {});
      return true;
    },

    'social-copy': (given) => {
      const text = String(given ?? '').slice(0, LONGEST_COPY);
      if (text) copyText(text);
      return text !== '';
    },

    'social-thumb': thumb,

    'site-url': () => siteUrl,
  } satisfies Partial<Handlers>;
}
