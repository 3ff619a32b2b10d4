/**
 * What both hosts need to seal a play window. A page's requests can be refused one by one, but not
 * its peer-to-peer traffic: that may only go through the proxy, and the proxy leads nowhere, for this
 * computer's own addresses too.
 */
export const NOWHERE = { proxy: 'http://127.0.0.1:1', bypass: '<-loopback>' };
export const PEER_TRAFFIC = 'disable_non_proxied_udp';

/** An address that is its own document, so that no request is needed for it. */
export function documentUrl(html: string): string {
  return `data:text/html;charset=utf-8;base64,${Buffer.from(html).toString('base64')}`;
}

/**
 * Many games start again by loading their page anew, and links lead to places on it. Browsers refuse
 * both to such a document and only say so in its console, so the window has to do it. Answers the
 * address to load; null for any other message.
 */
export function askedFor(consoleMessage: string, url: string): string | null {
  const asked = /^Not allowed to navigate top frame to data URL: (.*)/.exec(consoleMessage)?.[1];
  if (asked === undefined) return null;
  const [address, place] = asked.split('#', 2) as [string, string?];
  // Of a long address, the browser leaves out the middle.
  const [start, end = ''] = address.split('...') as [string, string?];
  if (!url.startsWith(start) || !url.endsWith(end)) return null;
  return place === undefined ? url : `${url}#${place}`;
}
