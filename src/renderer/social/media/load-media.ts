import type { Media } from '../../../common/social/media';
import type { Panel } from '../panel';

const MOST_PICTURES = 200;
const MOST_PARTS = 256;
const MOST_BYTES = 52_428_800;
/** A little longer than a video may be idle. */
const PRUNE_MS = 65_000;

/** The picture, or a video's first one, as a data address; null when there is none to see. */
export function mediaPic(
  panel: Panel,
  { id, kind }: Pick<Media, 'id' | 'kind'>,
): Promise<string | null> {
  const { mediaCache } = panel.state;
  const key = `p${id}`;
  const known = mediaCache.get(key);
  if (known) return known;
  const path = kind === 'video' ? 'poster' : 'part/0';
  const picture = panel.call(`/social/media/${id}/${path}`).then(({ ok, j }) => {
    if (ok && typeof j.data === 'string' && j.data) return `data:image/jpeg;base64,${j.data}`;
    // Asked for again next time: the server may not have been done with it.
    if (mediaCache.get(key) === picture) mediaCache.delete(key);
    return null;
  });
  mediaCache.set(key, picture);
  if (mediaCache.size > MOST_PICTURES) mediaCache.delete(mediaCache.keys().next().value!);
  return picture;
}

/** The whole video as an address that a player takes; null when it cannot be had now. */
export function mediaVideo(
  panel: Panel,
  media: Pick<Media, 'id' | 'parts' | 'mime'>,
): Promise<string | null> {
  const { videoCache } = panel.state;
  return videoCache.get(`v${media.id}`, async () => {
    const video = await joined(panel, media);
    if (video) setTimeout(() => videoCache.prune(), PRUNE_MS);
    return video;
  });
}

async function joined(
  panel: Panel,
  { id, parts = 0, mime }: Pick<Media, 'id' | 'parts' | 'mime'>,
): Promise<Blob | null> {
  if (!Number.isInteger(parts) || parts < 1 || parts > MOST_PARTS) return null;
  const pieces: Uint8Array<ArrayBuffer>[] = [];
  let bytes = 0;
  for (let part = 0; part < parts; part++) {
    const { ok, j } = await panel.call(`/social/media/${id}/part/${part}`);
    if (!ok || typeof j.data !== 'string' || !j.data) return null;
    const piece = bytesOf(j.data);
    bytes += piece.length;
    if (bytes > MOST_BYTES) return null;
    pieces.push(piece);
  }
  return new Blob(pieces, { type: mime === 'video/webm' ? mime : 'video/mp4' });
}

/** The page's policy lets no request read a data address. */
function bytesOf(base64: string): Uint8Array<ArrayBuffer> {
  const text = atob(base64);
  const bytes = new Uint8Array(text.length);
  for (let at = 0; at < text.length; at++) bytes[at] = text.charCodeAt(at);
  return bytes;
}
