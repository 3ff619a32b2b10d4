/*
 * Puts a person's photo albums on their profile, and holds the dialogs for making, renaming and
 * deleting one. The section is handed back empty and hidden, then filled when the list arrives.
 * One form serves for both a new album and a new name; it passes the resulting album to the
 * caller's `done`, which opens it or draws the view again. After a request the dialogs close only
 * if it succeeded, so an error stays readable next to the form or question.
 */
import { ALBUM_NAME_MAX, type Album } from '../../../common/social/media';
import { h } from '../../elements';
import { cancelRow, closeLayer, closeRow, dialog } from '../frame/dialogs';
import { errText, flash } from '../frame/notes';
import { sendOnce } from '../frame/send-once';
import type { Panel } from '../panel';
import { mediaPic } from './load-media';

/** The albums on a profile; hidden until they are there, and where there are none to see. */
export function albumsSec(panel: Panel, { username }: { username: string }): HTMLElement {
  const section = h('section', { class: 'vs-albums', hidden: true });
  // Without `media` in the config nothing is asked for, and the section stays hidden.
  if (panel.state.cfg?.media) void fill(panel, section, username);
  return section;
}

async function fill(panel: Panel, section: HTMLElement, username: string): Promise<void> {
  const { ok, j } = await panel.call(`/social/albums/${encodeURIComponent(username)}`);
  const albums = j.albums ?? [];
  // Leaving here keeps the section hidden. With no albums, somebody who can add still gets the
  // button and a hint, while a visitor sees nothing.
  if (!ok || j.hidden || (albums.length === 0 && !j.can_add)) return;
  const open = ({ id }: Album) => panel.show('album', username, id);
  const add = h('button', {
    type: 'button',
    class: 'vs-sm',
    text: '+ New album',
    on: { click: () => albumName(panel, null, open) },
  });
  section.append(
    h(
      'div',
      { class: 'vs-row vs-albumhead' },
      h('h3', { text: '🖼️ Photo albums' }),
      j.can_add === true && add,
    ),
    albums.length > 0
      ? h(
          'div',
          { class: 'vs-albumgrid' },
          albums.map((album) => tile(panel, album, () => open(album))),
        )
      : h('p', {
          class: 'vs-note',
          text: 'Make an album to keep your pictures together. Only your friends can see it.',
        }),
  );
  section.hidden = false;
}

/**
 * The sign stands in for the cover, and stays when the album has none or its picture gives no
 * `src`.
 */
function tile(panel: Panel, { name, count, cover }: Album, click: () => unknown): HTMLElement {
  const picture = h('span', { class: 'vs-albumpic' }, h('span', { class: 'vs-sign', text: '🖼️' }));
  if (cover) {
    void mediaPic(panel, cover).then((src) => {
      if (src) picture.replaceChildren(h('img', { src, alt: '', loading: 'lazy' }));
    });
  }
  return h(
    'button',
    { type: 'button', class: 'vs-album', on: { click } },
    picture,
    h('b', { text: name }),
    h('small', { text: pictures(count) }),
  );
}

/**
 * Gives “0 pictures”, “1 picture”, “2 pictures”.
 */
const pictures = (count: number) => `${count} ${count === 1 ? 'picture' : 'pictures'}`;

/** Makes an album, or gives one another name. */
export function albumName(
  panel: Panel,
  album: Album | null,
  done: (album: Album) => unknown,
): void {
  const field = h('input', {
    maxlength: ALBUM_NAME_MAX,
    placeholder: 'Album name',
    'aria-label': 'Album name',
    autocomplete: 'off',
    value: album?.name,
  });
  const problem = h('p', { class: 'vs-note vs-err', 'aria-live': 'polite' });
  const save = h('button', {
    type: 'submit',
    class: 'vs-gold',
    text: album ? 'Save' : 'Make album',
  });
  const form = h('form', { class: 'vs-rest' }, field, problem, cancelRow(panel, save));
  form.onsubmit = async (event) => {
    event.preventDefault();
    // Off while the request runs, so a second press can't send it again.
    save.disabled = true;
    const path = album ? (`/social/albums/${album.id}/rename` as const) : '/social/albums';
    const place = `/social/albums/${panel.state.me?.username ?? ''}` as const;
    const name = field.value.trim();
    // The function at the end looks through the albums it is given for the one this request would
    // have made: same name, no pictures. Of two called “Pets” with 4 and 0 pictures it takes the
    // second. For a rename it answers null.
    const reply = await sendOnce(panel, path, { name }, place, ({ albums }) => {
      // An older one of that name has pictures in it, or is as good.
      const made = albums?.find((each) => each.name === name && each.count === 0);
      return !album && made ? { album: made } : null;
    });
    save.disabled = false;
    if (!reply.ok) {
      problem.textContent = errText(reply);
      return;
    }
    // The user may have closed this box while waiting, and `closeLayer` isn't told which box is
    // meant. `box` is set further down, but before any submit can run this.
    if (box.isConnected) closeLayer(panel);
    // A reply to a rename may carry no album; then the old one is copied with the name from the
    // reply, or else the typed one. A new album has nothing to copy, so its reply must carry
    // `album`.
    done(reply.j.album ?? { ...album!, name: reply.j.name ?? name });
  };
  const box = dialog(panel, album ? '✏️ Rename album' : '🖼️ New album', form);
  field.focus();
}

/** What the owner can do with an album. */
export function albumMenu(panel: Panel, username: string, album: Album): void {
  const entry = (text: string, click: () => unknown) =>
    h('button', { type: 'button', class: 'vs-choice', text, on: { click } });
  dialog(
    panel,
    `🖼️ ${album.name}`,
    h(
      'div',
      { class: 'vs-postmenu' },
      entry('✏️ Rename', () => albumName(panel, album, () => panel.render())),
      entry('🗑️ Delete album', () => askDelete(panel, username, album)),
    ),
    closeRow(panel),
  );
}

/**
 * Deletes only after a second press. `count` is the number the album had when the menu was opened,
 * and goes into the warning.
 */
function askDelete(panel: Panel, username: string, { id, name, count }: Album): void {
  const problem = h('p', { class: 'vs-note vs-err', 'aria-live': 'polite' });
  const keep = h('button', { type: 'button', text: 'Keep it' });
  const sure = h('button', { type: 'button', class: 'vs-red', text: '🗑️ Delete album' });
  keep.onclick = () => closeLayer(panel);
  sure.onclick = async () => {
    sure.disabled = true;
    const reply = await panel.call(`/social/albums/${id}/delete`, { method: 'POST', body: {} });
    sure.disabled = false;
    if (!reply.ok) {
      problem.textContent = errText(reply);
      return;
    }
    if (box.isConnected) closeLayer(panel);
    // Drops everything cached, not this album's pictures alone, so none of the deleted ones can be
    // shown from there.
    panel.state.mediaCache.clear();
    // The album's own view has nothing left to show, so the profile takes its place. It is waited
    // for, so that the message comes after it.
    await panel.show('profile', username);
    flash(panel, 'Album deleted.');
  };
  const text = `The album and all ${pictures(count)} in it are deleted for everyone. This can’t be undone.`;
  const box = dialog(
    panel,
    `Delete “${name}”?`,
    h('p', { text }),
    problem,
    h('div', { class: 'vs-row vs-end' }, keep, sure),
  );
}
