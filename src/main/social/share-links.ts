import { DEFAULT_SITE_URL, PRODUCT_SITE, siteRule } from '../../common/sites';
import {
  FACEBOOK_SHARE,
  FEATURED,
  MESSENGER_HOME,
  PARENTS_URL,
  SMS_SHARE,
  WHATSAPP_SHARE,
} from '../../common/social/outside';

const PORTAL = `https://${siteRule(PRODUCT_SITE)}`;
const LONGEST = 2000;

/** Each must match in full. */
const OPENS = [
  new RegExp(`^(?:${[FACEBOOK_SHARE, WHATSAPP_SHARE, SMS_SHARE].map(escaped).join('|')})\\S+$`),
  new RegExp(`^${PORTAL}/(?:(?:play|i)/[a-z0-9]{6,16}|brimvale)(?:\\?ref=[a-z0-9]{6,16})?$`),
  new RegExp(`^${PORTAL}/g/[a-z2-9]{7}$`),
  /^https:\/\/www\.roblox\.com\/games\/\d{1,20}(?:\/[\w-]{0,100})?$/,
  /^https:\/\/(?:checkout|connect)\.stripe\.com\/[\w/#%.=&?+-]{1,1900}$/,
];
const EXACTLY = new Set([MESSENGER_HOME, PARENTS_URL, ...FEATURED.map(({ url }) => url)]);

/** What a social screen may open in the system's browser. */
export function isShareUrl(address: unknown): address is string {
  return (
    typeof address === 'string' &&
    address.length <= LONGEST &&
    (EXACTLY.has(address) || OPENS.some((rule) => rule.test(address)))
  );
}

/** The portal's pages are named as the world knows them, and opened where they lie now. */
export function atSite(address: string, siteUrl: string): string {
  const isPortal = address.startsWith(`${DEFAULT_SITE_URL}/`);
  return isPortal ? siteUrl + address.slice(DEFAULT_SITE_URL.length) : address;
}

function escaped(text: string): string {
  return text.replace(/[.?]/g, '\\$&');
}
