import { PRODUCT_SITE, siteRule, TV_SECTION, TV_SITE } from '../../common/sites';

const CHECKOUT_HOST = 'checkout.stripe.com';
const CONNECT_HOST = 'connect.stripe.com';

const product = siteRule(PRODUCT_SITE);
const tv = siteRule(TV_SITE);
const TITLE = '[a-z0-9-]{1,80}';

/** Each must match in full. */
const LINKS = [
  new RegExp(`^https://${product}/play/[a-z0-9]{6,12}$`),
  new RegExp(`^https://${product}/arena/$`),
  new RegExp(`^https://(www\\.)?${tv}/(${TV_SECTION}/)?\\?title=${TITLE}&cast=1(&s=6)?$`),
  new RegExp(`^https://${product}/VellumoTV/\\?title=${TITLE}&cast=1$`),
];

/** Stripe's hosted checkout page: the only place where the application lets a player pay. */
export function isAllowedCheckout(url: unknown): boolean {
  return hostOf(url) === CHECKOUT_HOST;
}

/** Whether an address that the page wants in a new window may open in the system's browser. */
export function isAllowedLink(url: string): boolean {
  const host = hostOf(url);
  return (
    host === CHECKOUT_HOST || host === CONNECT_HOST || LINKS.some((allowed) => allowed.test(url))
  );
}

function hostOf(url: unknown): string | null {
  try {
    const address = new URL(String(url));
    return address.protocol === 'https:' ? address.host : null;
  } catch {
    return null;
  }
}
