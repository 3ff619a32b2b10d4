const REQUEST = '[0-9a-f]{16}';
const BUY = '[0-9a-f]{24}';
const ID = '\\d{1,12}';
const DAY = 'd=\\d\\d-\\d\\d&y=\\d{4}';

/** The page reaches these routes and no others. Each rule covers the whole path. */
const ALLOWED = [
  /^\/(?:social|parent)\/[\w/-]{1,80}(?:\?[a-z_]{1,10}=\w{0,24}(?:&[a-z_]{1,10}=\w{0,24}){0,3})?$/,
  // A day of the year has a "-", which no other value may hold.
  new RegExp(`^/social/birthdays\\?${DAY}$`),
  new RegExp(`^/social/memories\\?${DAY}&tz=-?\\d{1,4}$`),

  /^\/earn\/summary(?:\?peek=1)?$/,
  /^\/earn\/test-buy$/,
  new RegExp(`^/earn/buy/${BUY}(?:/pay|/ask)?$`),
  new RegExp(`^/earn/requests/${REQUEST}/(?:pay|decline)$`),
  /^\/payouts\/(?:onboard|dashboard|link-kid|unlink-kid)$/,
  /^\/mp\/mine$/,
  new RegExp(`^/mp/passes(?:/${REQUEST})?$`),

  /^\/playlists(?:\/videos|\/import)?$/,
  new RegExp(`^/playlists/${ID}(?:/rename|/delete|/items|/reorder|/items/${ID}/remove)?$`),
  /^\/music\/home$/,
  /^\/music\/search\?q=[A-Za-z0-9%._~!*'()-]{1,300}$/,
];

/** These carry pictures and pieces of videos. */
const BIG = new RegExp(`^/social/(?:media(?:/${ID}/part)?|profile/photo)$`);
const DELETE = new RegExp(`^/social/saved/folders/${ID}$`);
const METHODS = ['GET', 'POST', 'PUT'];
const LONGEST_QUERY = 700;

export function isSocialPath(path: unknown): path is string {
  return (
    typeof path === 'string' &&
    // In what is asked for they are letters: somebody looks for "wait...".
    !path.replace(/\?.*/, '').includes('..') &&
    (ALLOWED.some((rule) => rule.test(path)) || isExtendedSocialQuery(path))
  );
}

export function isAllowedMethod(method: string, path: string): boolean {
  return method === 'DELETE' ? DELETE.test(path) : METHODS.includes(method);
}

export function isMediaUpload(path: string): boolean {
  return BIG.test(path);
}

/** Two routes take words of the player, which come escaped. */
function isExtendedSocialQuery(path: string): boolean {
  const isClean =
    path.length <= LONGEST_QUERY &&
    !/[\0- #\\]/.test(path) &&
    !/%(?![0-9a-f]{2})/i.test(path) &&
    path.includes('?');
  if (!isClean) return false;
  const at = path.indexOf('?');
  const pairs = [...new URLSearchParams(path.slice(at + 1))];
  const query = new Map(pairs);
  if (query.size !== pairs.length) return false;
  const fits = (key: string, rule: RegExp) => rule.test(query.get(key) ?? '');
  switch (path.slice(0, at)) {
    case '/social/alarms':
      return query.size === 1 && fits('tz', /^(?!.*\.\.)[\w+/-]{1,80}$/);
    case '/social/chat-search':
      return (
        query.size === 2 &&
        fits('q', /^[^\0-\x1f\x7f]{2,40}$/) &&
        (fits('with', /^\w{1,24}$/) || fits('chat', /^\d{1,12}$/))
      );
    default:
      return false;
  }
}
