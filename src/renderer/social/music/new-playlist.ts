import { PLAYLIST_NAME_LENGTH, type Playlist } from '../../../common/social/music';
import { h } from '../../elements';
import { errText } from '../frame/notes';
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
    make.disabled = true;
    const reply = await panel.call('/playlists', { method: 'POST', body: { name } });
    make.disabled = false;
    if (!reply.ok) return say(errText(reply));
    field.value = '';
    const { id } = reply.j.playlist;
    made({ id, name });
  };
  return form;
}
