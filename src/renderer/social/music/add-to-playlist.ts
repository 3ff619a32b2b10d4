/*
 * Opens a dialog that lists the player's playlists and adds one song to the one that is picked.
 * The dialog stands before the list has loaded, so a new playlist can be named at once. The list
 * and the form for a new playlist share one function for adding, and one hint line that tells how
 * it goes.
 */
import type { MusicSong, Playlist } from '../../../common/social/music';
import { h } from '../../elements';
import { closeLayer, dialog } from '../frame/dialogs';
import { errText, flash, note } from '../frame/notes';
import type { Panel } from '../panel';
import { newPlaylistForm } from './new-playlist';
import { countOf } from './words';

/**
 * Only the closing message is cut to this length; the dialog shows the title in full.
 */
const MOST_TITLE = 40;

/** Asks into which of the player's playlists a song goes; also into a new one. */
export function addToPlaylist(panel: Panel, song: MusicSong): void {
  const hint = h('p', { class: 'vs-hint', 'aria-live': 'polite' });
  const say = (text: string) => {
    hint.textContent = text;
  };
  const list = h('div', { class: 'vs-list' }, note('Loading your playlists…'));

  async function put({ id, name }: Playlist, chosen?: HTMLButtonElement) {
    // Locked while the request runs, so a second click cannot send it again. Only a real failure
    // unlocks it, for a new try. Calls without a button skip this.
    if (chosen) chosen.disabled = true;
    say('Adding…');
    const body = { source: 'youtube', id: song.id };
    const reply = await panel.call(`/playlists/${id}/items`, { method: 'POST', body });
    // A song that is there already counts as done: the dialog closes as after adding, and only the
    // message differs.
    const isThere = !reply.ok && reply.j.code === 'duplicate';
    if (!reply.ok && !isThere) {
      if (chosen) chosen.disabled = false;
      say(errText(reply));
      return;
    }
    // The player may have closed it, and another dialog stands there now.
    if (hint.isConnected) closeLayer(panel);
    const title = song.title.slice(0, MOST_TITLE);
    flash(panel, reply.ok ? `Added “${title}” to ${name}.` : `It’s already in ${name}.`);
    // Runs after a duplicate too, and does nothing when no refresh is set.
    panel.state.musicMineRefresh?.();
  }

  dialog(
    panel,
    '+ Add to a playlist',
    h('p', {}, h('b', { text: song.title })),
    list,
    newPlaylistForm(panel, say, put),
    hint,
    h(
      'div',
      { class: 'vs-row vs-end' },
      h('button', { type: 'button', text: 'Close', on: { click: () => closeLayer(panel) } }),
    ),
  );

  void panel.call('/playlists').then((reply) => {
    // Each outcome replaces the loading note: an error, a hint to name the first playlist, or the
    // buttons.
    if (!reply.ok) return list.replaceChildren(note(errText(reply), 'vs-err'));
    const mine = reply.j.playlists ?? [];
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
        // Set once the button exists, because the handler hands it over to be locked.
        item.onclick = () => void put(playlist, item);
        return item;
      }),
    );
  });
}
