/** The maker's portal site: accounts are made there, games are played there, and players name it as their referrer. */
export const PRODUCT_SITE = 'vellumo.example';
/** The maker's video site, shown in the TV tab. */
export const TV_SITE = 'vellumotv.example';
/** The one section folder that the video site's own pages may lie in. */
export const TV_SECTION = 'app';
/** Where the product server answers when no other address is set. */
export const DEFAULT_SERVER_URL = `https://api.${PRODUCT_SITE}`;
export const DEFAULT_SITE_URL = `https://${PRODUCT_SITE}`;

/** How a link to a page of the portal is written, whatever address it is opened at. */
export function portalLink(path: string): string {
  return DEFAULT_SITE_URL + path;
}

/** In place of the video site, where the portal's pages come from this computer. */
export const LOCAL_TV = '/VellumoTV/';

/** Where the TV tab begins; `site` is where the portal's pages lie now. */
export function tvHome(site = DEFAULT_SITE_URL): string {
  return site === DEFAULT_SITE_URL ? `https://www.${TV_SITE}/` : site + LOCAL_TV;
}

/** A site's name as a piece of a regular expression. */
export function siteRule(site: string): string {
  return site.replaceAll('.', '\\.');
}
