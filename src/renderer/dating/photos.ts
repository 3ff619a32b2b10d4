/*
 * Lets the player add, delete and rank their photos. Replies to changes go through `take`, which
 * redraws the tiles from the server's list and shows its words, so the tiles are not altered on a
 * guess. The limits start with built-in values and are overwritten by the first reply, and `paint`
 * and `add` read them each time they run.
 */
import type { ReplyOf } from '../../common/server-reply';
import type { DatingPhoto, DatingPhotos } from '../../common/social/dating';
import { h } from '../elements';
import { type Dating, errText, note, say } from './overlay';
import { forgetPhoto, keepPhoto, photoImg } from './person';
import { shrink, TooBig } from './shrink';

/** The player's own photos, which others see once they were checked. */
export function photosCard(dating: Dating): HTMLElement {
  // One object, changed in place later, so the functions below see the server's values without
  // being made again.
  const limits = { max: 4, side: 1080, bytes: 614_400 };
  const grid = h('div', { class: 'vd-photos' });
  const status = note();
  const chooser = h('input', { type: 'file', accept: 'image/*', hidden: true });
  chooser.onchange = () => {
    // Taken out first, because clearing the value empties `files` as well.
    const file = chooser.files?.[0];
    // So that the same file can be chosen again.
    chooser.value = '';
    if (file) void add(file);
  };

  /** Shows what the photos are after a change, and what the server says to it. */
  function take(reply: ReplyOf<DatingPhotos & { text?: string }>): void {
    // After a failure the tiles stay as they are and only the status changes.
    if (reply.ok) paint(reply.j.photos);
    say(status, reply.ok ? (reply.j.text ?? '') : errText(reply), !reply.ok);
  }

  function paint(photos: DatingPhoto[] = []): void {
    // `status` is renamed, because that name already belongs to the note under the grid.
    const tiles = photos.map(({ id, main, status: state }, at) => {
      const path = `photos/${encodeURIComponent(id)}` as const;
      const sign = (text: string, name: string, click: () => unknown) =>
        h('button', { type: 'button', class: 'vd-sign', 'aria-label': name, text, on: { click } });
      const setMain = async () => take(await dating.ask(`${path}/main`, 'POST'));
      return h(
        'figure',
        { class: main ? 'vd-photo vd-mainphoto' : 'vd-photo' },
        photoImg(dating, id, '', at === 0 ? 'My main photo' : `My photo ${at + 1}`),
        h('figcaption', { text: state === 'approved' ? '✓ Showing' : '⏳ Being checked' }),
        h(
          'div',
          null,
          main ? h('b', { text: '★ Main' }) : sign('★', 'Make this my main photo', setMain),
          sign('🗑', 'Delete this photo', () => remove(id)),
        ),
      );
    });
    const more = h(
      'button',
      { type: 'button', class: 'vd-add', on: { click: () => chooser.click() } },
      h('span', { 'aria-hidden': 'true', text: '+' }),
      photos.length === 0 ? 'Add your first photo' : 'Add photo',
    );
    // The add tile is there only while there is room: with a limit of 4 it shows beside 3 photos
    // and is gone at 4.
    grid.replaceChildren(...tiles, ...(photos.length < limits.max ? [more] : []));
  }

  function remove(id: string): void {
    const text = 'It’s removed from your dating profile right away.';
    dating.confirm('Delete this photo?', [h('p', { text })], ['Delete', 'vd-red'], async () => {
      const reply = await dating.ask(`photos/${encodeURIComponent(id)}`, 'DELETE');
      dating.closeDlg();
      // Only after the server has agreed. If it refuses, the photo is still the player's and its
      // kept picture is needed for the tile.
      if (reply.ok) forgetPhoto(id);
      take(reply);
    });
  }

  async function add(file: File): Promise<void> {
    say(status, 'Getting your photo ready…');
    let image: string;
    try {
      // Made smaller before it is sent, to the side and byte limits known at this moment.
      image = await shrink(file, limits.side, limits.bytes);
    } catch (error) {
      // One kind of failure gets its own text. Whatever else `shrink` raises counts as a photo
      // that did not work, and nothing is uploaded.
      const isBig = error instanceof TooBig;
      const why = isBig ? 'That photo is too big.' : 'That photo didn’t work.';
      return say(status, `${why} Try a different one.`, true);
    }
    say(status, 'Uploading…');
    const reply = await dating.ask('photos', 'POST', { image });
    const photo = reply.j?.photo;
    // Has to come before `take`: that paints a tile for the new id, and with the picture already
    // kept, the tile shows it without fetching back what was just sent.
    if (reply.ok && photo) keepPhoto(photo.id, image);
    take(reply);
  }

  void dating.ask('photos').then((reply) => {
    // Leaves the grid empty, without an add tile, since it is not known how many photos there are.
    if (!reply.ok) return say(status, errText(reply), true);
    const { max, side, bytes, photos } = reply.j;
    // A limit that the server leaves out keeps its built-in value.
    limits.max = max ?? limits.max;
    limits.side = side ?? limits.side;
    limits.bytes = bytes ?? limits.bytes;
    paint(photos);
  });

  return h(
    'section',
    { class: 'card' },
    h('h2', { text: '📷 My photos' }),
    h('p', {
      class: 'vd-hint',
      text: 'Up to 4. The ★ one shows first. Our team checks each photo before anyone sees it. Clear photos of you, with clothes on. Location info is removed.',
    }),
    grid,
    chooser,
    status,
  );
}
