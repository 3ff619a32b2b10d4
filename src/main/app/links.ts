import { ARCADES } from '../../common/games/arcades';
import { PRODUCT_SITE, siteRule, TV_SECTION, TV_SITE } from '../../common/sites';

const CHECKOUT_HOST = 'checkout.stripe.com';
const CONNECT_HOST = 'connect.stripe.com';

const product = siteRule(PRODUCT_SITE);
const tv = siteRule(TV_SITE);
const TITLE = '[a-z0-9-]{1,80}';

const PLAY = '/play/[a-z0-9]{6,12}';
/** The maker's own games that a hangout opens. */
const ARCADE = `/arcade/(?:${ARCADES.map(({ id }) => id).join('|')})`;
const PLAY_LINK = new RegExp(`^https://${product}${PLAY}$`);

/** Each must match in full. */
const LINKS = [
  new RegExp(`^https://${product}/arena/$`),
  new RegExp(`^https://${product}${ARCADE}$`),
  new RegExp(`^https://(www\\.)?${tv}/(${TV_SECTION}/)?\\?title=${TITLE}&cast=1(&s=6)?$`),
  new RegExp(`^https://${product}/VellumoTV/\\?title=${TITLE}&cast=1$`),
];

/** Stripe's hosted checkout page: the only place where the application lets a player pay. */
export function isAllowedCheckout(url: unknown): boolean {
  return hostOf(url) === CHECKOUT_HOST;
}

/** Where a published game is played. `server` is the product server that the application talks to. */
export function isPlayUrl(url: unknown, server = ''): boolean {
  return typeof url === 'string' && (PLAY_LINK.test(url) || isOwnPage(url, server, PLAY));
}

/** A page where players pay or are paid. */
export function isAllowedStripe(url: unknown, server = ''): boolean {
  const host = hostOf(url);
  return (
    host === CHECKOUT_HOST ||
    host === CONNECT_HOST ||
    isOwnPage(withoutGame(String(url), server), server, '/pay/[a-z0-9]{16,40}')
  );
}

/** Whether an address that the page wants in a new window may open in the system's browser. */
export function isAllowedLink(url: string, server = ''): boolean {
  return (
    isPlayUrl(url, server) ||
    isAllowedStripe(url, server) ||
    isOwnPage(url, server, ARCADE) ||
    LINKS.some((allowed) => allowed.test(url))
  );
}

/** While the server of this computer answers, its pages stand for the portal's. */
function isOwnPage(url: string, server: string, page: string): boolean {
  return (
    /^http:\/\/(?:127\.0\.0\.1|localhost):\d+$/.test(server) &&
    url.startsWith(server) &&
    new RegExp(`^${page}$`).test(url.slice(server.length))
  );
}

/** What is bought in a published game is paid under that game's own name on the same server. */
function withoutGame(url: string, server: string): string {
  const port = /:\d+$/.exec(server)?.[0] ?? '';
  const [, host, path] = /^http:\/\/[a-z0-9]{6,12}\.localhost(:\d+)(\/.*)$/.exec(url) ?? [];
  return host === port && path ? server + path : url;
}

function hostOf(url: unknown): string | null {
  try {
    const address = new URL(String(url));
    return address.protocol === 'https:' ? address.host : null;
  } catch {
    return null;
  }
}
