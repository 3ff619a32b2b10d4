import {
  type MusicSong,
  PLAYLIST_NAME_LENGTH,
  type PlaylistSummary,
} from '../../../common/social/music';
import { h } from '../../elements';
import { closeLayer, dialog } from '../frame/dialogs';
import { errText, flash, note } from '../frame/notes';
import type { Panel } from '../panel';
import { countOf } from './words';

const MOST_TITLE = 40;

/** Asks into which of the player's playlists a song goes; also into a new one. */
export function addToPlaylist(panel: Panel, song: MusicSong): void {
  const hint = h('p', { class: 'vs-hint', 'aria-live': 'polite' });
  const say = (text: string) => {
    hint.textContent = text;
  };
  const list = h('div', { class: 'vs-list' }, note('Loading your playlists…'));

  async function put({ id, name }: { id: number; name: string }, chosen?: HTMLButtonElement) {
    if (chosen) chosen.disabled = true;
    say('Adding…');
    const body = { source: 'youtube', id: song.id };
    const reply = await panel.call(`/playlists/${id}/items`, { method: 'POST', body });
    const isThere = reply.j?.code === 'duplicate';
    if (!reply.ok && !isThere) {
      if (chosen) chosen.disabled = false;
      say(errText(reply));
      return;
    }
    // The player may have closed it, and another dialog stands there now.
    if (hint.isConnected) closeLayer(panel);
    const title = song.title.slice(0, MOST_TITLE);
    flash(panel, reply.ok ? `Added “${title}” to ${name}.` : `It’s already in ${name}.`);
    panel.state.musicMineRefresh?.();
  }

  const field = h('input', {
    placeholder: 'New playlist name',
    'aria-label': 'New playlist name',
    maxlength: PLAYLIST_NAME_LENGTH,
  });
  const make = h('button', { type: 'submit', text: '＋ New playlist' });
  const form = h('form', { class: 'vs-row vs-plform' }, field, make);
  form.onsubmit = async (event) => {
    event.preventDefault();
    const name = field.value.trim();
    if (!name) return say('Give your playlist a name.');
    make.disabled = true;
    const reply = await panel.call('/playlists', { method: 'POST', body: { name } });
    make.disabled = false;
    if (reply.ok) await put({ name, ...(reply.j.playlist as { id: number }) });
    else say(errText(reply));
  };

  dialog(
    panel,
    '＋ Add to a playlist',
    h('p', {}, h('b', { text: song.title })),
    list,
    form,
    hint,
    h(
      'div',
      { class: 'vs-row vs-end' },
      h('button', { type: 'button', text: 'Close', on: { click: () => closeLayer(panel) } }),
    ),
  );

  void panel.call('/playlists').then((reply) => {
    if (!reply.ok) return list.replaceChildren(note(errText(reply), 'vs-err'));
    const mine = (reply.j.playlists ?? []) as PlaylistSummary[];
    if (!mine.length) {
      return list.replaceChildren(note('No playlists yet. Name your first one below!'));
    }
    list.replaceChildren(
      ...mine.map((playlist) => {
        const item = h(
          'button',
          { type: 'button', class: 'vs-item' },
          h('span', { 'aria-hidden': 'true', text: '🎵' }),
          h(
            'span',
            { class: 'vs-words' },
            h('b', { text: playlist.name }),
            h('small', { text: countOf(playlist.count, 'song') }),
          ),
        );
        item.onclick = () => void put(playlist, item);
        return item;
      }),
    );
  });
}
