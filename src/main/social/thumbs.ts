const THUMB = /^\/(?:g\/[a-z0-9]{6,12}\/thumb|gs\/[a-z2-9]{7}\/img\.jpg)\?v=\d{1,10}$/;
const TYPES = ['image/png', 'image/jpeg', 'image/webp'];
const LARGEST = 1_048_576;
const MOST_KEPT = 200;
const WAIT_MS = 10_000;

/** Gets the public picture of a game as a data address; null when there is none to show. */
export function createThumbs(serverUrl: string): (path: unknown) => Promise<string | null> {
  const kept = new Map<string, string>();
  return async (path) => {
    if (typeof path !== 'string' || !THUMB.test(path)) return null;
    const known = kept.get(path);
    if (known) return known;
    const picture = await fetchPicture(serverUrl + path).catch(() => null);
    if (kept.size > MOST_KEPT) kept.clear();
    if (picture) kept.set(path, picture);
    return picture;
  };
}

async function fetchPicture(address: string): Promise<string | null> {
  const late = new AbortController();
  const timer = setTimeout(() => late.abort(), WAIT_MS);
  const reply = await fetch(address, { redirect: 'error', signal: late.signal }).finally(() =>
    clearTimeout(timer),
  );
  const [type = ''] = (reply.headers.get('content-type') ?? '')
    .split(';')
    .map((part) => part.trim());
  const bytes = reply.ok && TYPES.includes(type) ? await upTo(LARGEST, reply) : null;
  if (bytes?.length) return `data:${type};base64,${bytes.toString('base64')}`;
  late.abort();
  return null;
}

/** Stops at what is too much, however long it would go on. */
async function upTo(most: number, { body }: Response): Promise<Buffer | null> {
  const chunks: Uint8Array[] = [];
  let size = 0;
  for await (const chunk of body ?? []) {
    size += chunk.length;
    if (size > most) return null;
    chunks.push(chunk);
  }
  return Buffer.concat(chunks);
}
