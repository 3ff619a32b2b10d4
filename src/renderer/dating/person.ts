/*
 * Draws faces and photos and keeps the photos that were fetched. The map holds promises and not
 * addresses, so several pictures of one id that are drawn at once wait for the same request. An
 * entry can also be put in or taken out from outside, after an upload or a deletion.
 */
import type { DatingPerson } from '../../common/social/dating';
import { COLORS, FACES } from '../../common/social/people';
import { h } from '../elements';
import type { Dating } from './overlay';

type FaceSize = 'small' | 'medium' | 'large' | 'xl';

/** By id: a photo is fetched once. */
const photos = new Map<string, Promise<string | null>>();

/**
 * Wrapped in a promise, so that a photo already at hand looks to `photoOf` like a fetched one.
 */
export const keepPhoto = (id: string, address: string) => photos.set(id, Promise.resolve(address));
export const forgetPhoto = (id: string) => photos.delete(id);

function photoOf({ ask }: Dating, id: string): Promise<string | null> {
  const kept = photos.get(id);
  if (kept) return kept;
  const photo = ask(`photos/${encodeURIComponent(id)}`).then(({ ok, j }) => {
    // Drops everything up to the first comma, so 'data:image/png;base64,AAAA' becomes 'AAAA',
    // while a text without a comma stays whole.
    const data = ok && typeof j.data === 'string' ? j.data.replace(/^[^,]*,/, '') : '';
    // It is asked for again at the next look.
    if (!data && photos.get(id) === photo) photos.delete(id);
    // Nothing but base64 characters gets into the address. An empty text fails the test too and
    // gives null.
    return /^[\w+/]+=*$/.test(data) ? `data:image/jpeg;base64,${data}` : null;
  });
  // Stored before the answer is there, which is what lets later callers join in.
  photos.set(id, photo);
  return photo;
}

/** Empty until the photo has come, and gone when none comes. */
export function photoImg(dating: Dating, id: string, look: string, text: string): HTMLElement {
  const picture = h('img', { class: look, alt: text, draggable: 'false' });
  void photoOf(dating, id).then((address) => {
    if (address) picture.src = address;
    else picture.remove();
  });
  return picture;
}

/** Somebody's face, which their main photo covers. */
export function who(
  dating: Dating,
  { avatar, photos: ids }: Partial<Pick<DatingPerson, 'avatar' | 'photos'>>,
  size: FaceSize,
): HTMLElement {
  // The remainder keeps any larger number within the list: with 8 faces, 10 would show the one at
  // 2. The drawn face lies under the photo, so it is what remains if the photo does not come.
  const { c = 0, f = 0 } = avatar ?? {};
  return h(
    'span',
    {
      class: `vd-face vd-${size}`,
      bg: COLORS[c % COLORS.length],
      'aria-hidden': 'true',
    },
    FACES[f % FACES.length],
    ids?.[0] && photoImg(dating, ids[0], 'vd-cover', ''),
  );
}

export const badge = () =>
  h('span', { class: 'vd-badge', title: 'Verified adult', text: '✓ Verified adult' });
export const tick = () =>
  h('span', {
    class: 'vd-tick',
    title: 'Verified adult',
    role: 'img',
    'aria-label': 'Verified adult',
    text: '✓',
  });
