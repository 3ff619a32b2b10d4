import type { Handlers } from '../../common/bridge';
import { type Account, isAllowedLink } from '../app';
import { socialCall } from './social-call';

export interface SocialServices {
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
  return {
    social: (path, options) => socialCall({ call, token: token() }, path, options ?? {}),

    'social-open': (url) => {
      if (!isAllowedLink(String(url), serverUrl)) return false;
      openLink(String(url)).catch(() => {});
      return true;
    },

    'social-copy': (given) => {
      const text = String(given ?? '').slice(0, LONGEST_COPY);
      if (text) copyText(text);
      return text !== '';
    },

    'site-url': () => siteUrl,
  } satisfies Partial<Handlers>;
}
