import type { ServerReply } from '../../../common/server-reply';
import {
  type Avatar,
  COLORS,
  FACES,
  GROUP_EMOJI,
  type GroupAvatar,
} from '../../../common/social/people';
import { h } from '../../elements';

/** Without one 38 px; `sm` 30, `tab` 26, `lg` 76, `xl` 96. */
type AvatarSize = 'sm' | 'lg' | 'xl' | 'tab';
type PhotoSlot = 'avatar' | 'cover';
type Ask = (path: string) => Promise<ServerReply>;

const MOST_PHOTOS = 120;
const BASE64 = /^[A-Za-z0-9+/=]+$/;

// All panels of the page share their photos, oldest first, and ask for them as the account loaded last.
const photos = new Map<string, Promise<string | null>>();
let ask: Ask | null = null;

/** A person's face, which their photo replaces once it has come. */
export function avatar(
  person: Avatar | null | undefined,
  size?: AvatarSize | null,
  online?: boolean,
): HTMLElement {
  const { c = 0, f = 0, p } = person ?? {};
  const dot = online && h('i', { class: 'vs-dot', title: 'Online' });
  const drawn = h(
    'span',
    {
      class: size ? `vs-av vs-av-${size}` : 'vs-av',
      bg: COLORS[c % COLORS.length],
      'aria-hidden': 'true',
    },
    FACES[f % FACES.length],
    dot,
  );
  if (p) void showPhoto(drawn, p, dot);
  return drawn;
}

async function showPhoto(drawn: HTMLElement, username: string, dot?: HTMLElement | false) {
  const src = await photoUrl(username, 'avatar');
  if (!src) return;
  drawn.classList.add('vs-avphoto');
  drawn.replaceChildren(h('img', { class: 'vs-avimg', src, alt: '' }));
  if (dot) drawn.append(dot);
}

/** A group's icon. */
export function gavatar(group: GroupAvatar | null | undefined, size?: AvatarSize): HTMLElement {
  const { c = 0, e = 0 } = group ?? {};
  return h('span', {
    class: `vs-av vs-gav${size ? ` vs-av-${size}` : ''}`,
    bg: COLORS[c % COLORS.length],
    'aria-hidden': 'true',
    text: GROUP_EMOJI[e % GROUP_EMOJI.length],
  });
}

/** Somebody's own photo as a data address; null when there is none to see. */
export function photoUrl(username: string | null | undefined, slot: PhotoSlot) {
  if (!ask || !username) return Promise.resolve(null);
  const key = `${username.toLowerCase()}/${slot}`;
  const kept = photos.get(key);
  if (kept) return kept;
  const photo: Promise<string | null> = ask(
    `/social/photo/${encodeURIComponent(username)}/${slot}`,
  ).then(dataAddress, () => null);
  photos.set(key, photo);
  void photo.then((src) => {
    // Asked for again next time, unless that has happened already.
    if (!src && photos.get(key) === photo) photos.delete(key);
  });
  if (photos.size > MOST_PHOTOS) photos.delete(photos.keys().next().value!);
  return photo;
}

function dataAddress({ ok, j }: ServerReply): string | null {
  const data = ok && j?.data;
  return typeof data === 'string' && BASE64.test(data) ? `data:image/jpeg;base64,${data}` : null;
}

/** From now on photos are asked for as this account. */
export function fetchPhotosWith(call: Ask): void {
  ask = call;
}

/** Somebody has a new photo. */
export function forgetPhoto(username: string): void {
  for (const key of photos.keys()) {
    if (key.startsWith(`${username.toLowerCase()}/`)) photos.delete(key);
  }
}

/** What one account may see is not for the next. */
export function forgetPhotos(): void {
  photos.clear();
  ask = null;
}
