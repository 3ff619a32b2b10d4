/*
 * Builds the form that creates a playlist. The trimmed name goes out through sendOnce, messages go
 * to the caller's say, and made is called only after the server gave an id.
 */
import { PLAYLIST_NAME_LENGTH, type Playlist } from '../../../common/social/music';
import { h } from '../../elements';
import { errText } from '../frame/notes';
import { sendOnce } from '../frame/send-once';
import type { Panel } from '../panel';

/** A name, and the button that makes a playlist of it. */
export function newPlaylistForm(
  panel: Panel,
  say: (text: string) => void,
  made: (playlist: Playlist) => unknown,
): HTMLElement {
  const field = h('input', {
    placeholder: 'New playlist name',
    'aria-label': 'New playlist name',
    maxlength: PLAYLIST_NAME_LENGTH,
  });
  const make = h('button', { type: 'submit', class: 'vs-gold', text: '+ New playlist' });
  const form = h('form', { class: 'vs-row vs-plform' }, field, make);
  form.onsubmit = async (event) => {
    event.preventDefault();
    const name = field.value.trim();
    if (!name) return say('Give your playlist a name.');
    // No second press can send the name again while this one waits for its answer.
    make.disabled = true;
    const reply = await sendOnce(panel, '/playlists', { name }, '/playlists', ({ playlists }) => {
      // An older one of that name has songs in it, or is as good.
      const playlist = playlists?.find((each) => each.name === name && each.count === 0);
      // Has the shape that is read below as reply.j.playlist, or is undefined when no empty
      // playlist of that name is listed.
      return playlist && { playlist };
    });
    make.disabled = false;
    if (!reply.ok) return say(errText(reply));
    // Emptied only on success, so a name that failed can be sent again without typing it.
    field.value = '';
    const { id } = reply.j.playlist;
    made({ id, name });
  };
  return form;
}
