/*
 * Builds the ways to fill an open playlist: a song search, a pasted link and the player's own
 * posted videos. The lists to choose from are fetched with panel.call, but what is added goes
 * through open.post, which takes over the changed playlist, has it redrawn and tells of a failure.
 * So the code here looks after its own fields and buttons, and says what went well.
 */
import type { MusicSong, OwnVideo } from '../../../common/social/music';
import { h } from '../../elements';
import { BvlMini } from '../../player';
import { errText, note } from '../frame/notes';
import { tellTrack } from './follow-player';
import type { OpenPlaylist } from './playlist-view';
import { ytQueue } from './queues';
import { songRow } from './song-row';
import { openStage } from './stage';
import { plThumb } from './thumbs';
import { fmtDur } from './words';

/**
 * More than a sign: foundSong reads it back from its button to know that the song is in the list.
 */
const ADDED = '✔';

/** A search for songs, and what it found. */
export function addSongs(open: OpenPlaylist): HTMLElement[] {
  const { panel } = open;
  const field = h('input', {
    type: 'search',
    maxlength: 80,
    placeholder: 'Search songs to add',
    'aria-label': 'Search songs to add to this playlist',
  });
  const form = h(
    'form',
    { class: 'vs-row vs-plform' },
    field,
    h('button', { type: 'submit', text: '🔍 Search' }),
  );
  const results = h('div', { class: 'vs-list', hidden: true });
  let asked = 0;
  form.onsubmit = async (event) => {
    event.preventDefault();
    const words = field.value.trim();
    if (words.length < 2) return open.say('Type a song, an artist or a show to search.');
    // Taken after the length check, so words that are too short leave a search under way alone and
    // its answer still shows. A newer search outdates the older one's answer.
    const mine = ++asked;
    results.hidden = false;
    results.replaceChildren(note('Searching…'));
    const reply = await panel.call(`/music/search?q=${encodeURIComponent(words)}`);
    if (!results.isConnected || mine !== asked) return;
    const songs = reply.j?.items ?? [];
    if (!reply.ok) results.replaceChildren(note(errText(reply), 'vs-err'));
    else if (!songs.length) {
      results.replaceChildren(note('No songs found for that. Try other words!'));
    } else {
      results.replaceChildren(...songs.map((song) => foundSong(open, song)));
      tellTrack();
    }
  };
  return [form, results];
}

function foundSong(open: OpenPlaylist, song: MusicSong): HTMLElement {
  const { panel, area } = open;
  const { id, title } = song;
  // Both parts are compared, because source_id also holds the ids of the player's own videos, and
  // one of those could equal a YouTube id.
  const isIn = open.items.some(({ source, source_id }) => source === 'youtube' && source_id === id);
  const add = h('button', {
    type: 'button',
    class: 'vs-icon',
    text: isIn ? ADDED : '+',
    'aria-label': `Add ${title} to ${open.playlist.name}`,
  });
  add.onclick = async () => {
    if (add.textContent === ADDED) return;
    add.disabled = true;
    if (await open.post('items', { source: 'youtube', id })) {
      add.textContent = ADDED;
      open.say(`Added “${title}”.`);
    }
    // Enabled again either way: after a failure for another try, and after a success the tick
    // makes further presses do nothing.
    add.disabled = false;
  };
  // A queue of just this song, so the index that songRow hands over is not needed. The playlist
  // lends its name, but its id is not passed.
  const playAlone = () => {
    openStage(area);
    BvlMini.play(ytQueue([song]), 0, area, { music: true, name: open.playlist.name });
  };
  return songRow(panel, song, 0, playAlone, add);
}

export function addByLink(open: OpenPlaylist): HTMLElement {
  const field = h('input', {
    maxlength: 300,
    placeholder: 'Paste a YouTube link',
    inputmode: 'url',
    'aria-label': 'YouTube link',
  });
  const add = h('button', { type: 'submit', text: '+ Add' });
  const form = h('form', { class: 'vs-row vs-plform' }, field, add);
  form.onsubmit = async (event) => {
    event.preventDefault();
    const url = field.value.trim();
    if (!url) return open.say('Paste a YouTube link first.');
    add.disabled = true;
    open.say('Checking that video…');
    const isAdded = await open.post('items', { source: 'youtube', url });
    add.disabled = false;
    // post has already said what went wrong, and the link stays in the field for another try.
    if (!isAdded) return;
    field.value = '';
    // items is a getter, so after post it gives the new list. The title is read from its last
    // entry, as a link alone does not tell it.
    open.say(`Added “${open.items.at(-1)?.title ?? ''}”.`);
  };
  return form;
}

/** The player's posted videos: a button that shows and hides them. */
export function addOwnVideo(open: OpenPlaylist) {
  const { panel } = open;
  const box = h('div', { class: 'vs-list', hidden: true });
  const button = h('button', { type: 'button', text: '🎬 Add my Vellumo video' });
  button.onclick = async () => {
    // Each opening asks for the videos again, so one posted since the last time is listed too.
    box.hidden = !box.hidden;
    if (box.hidden) return;
    box.replaceChildren(note('Loading your videos…'));
    const reply = await panel.call('/playlists/videos');
    const videos = reply.j?.videos ?? [];
    if (!reply.ok) box.replaceChildren(note(errText(reply), 'vs-err'));
    else if (!videos.length) {
      box.replaceChildren(
        note(
          'You haven’t posted any Vellumo videos yet. Post a video or a reel, then add it here!',
        ),
      );
    } else box.replaceChildren(...videos.map((video) => ownVideoRow(open, video)));
  };
  // As a tuple each part keeps its own type, and the caller can place the button and the box
  // separately.
  return [button, box] as const;
}

function ownVideoRow(open: OpenPlaylist, { id, title, seconds, media }: OwnVideo): HTMLElement {
  const add = h('button', {
    type: 'button',
    class: 'vs-icon',
    text: '+',
    'aria-label': `Add ${title}`,
  });
  add.onclick = async () => {
    add.disabled = true;
    if (await open.post('items', { source: 'vellumo', media_id: id })) {
      add.textContent = ADDED;
      // The button stays disabled after a success, so the same row cannot add its video twice;
      // only a failure enables it again.
      open.say(`Added “${title}”.`);
    } else add.disabled = false;
  };
  return h(
    'div',
    { class: 'vs-item vs-song' },
    plThumb(open.panel, { source: 'vellumo', source_id: id, media }),
    h(
      'span',
      { class: 'vs-words' },
      h('b', { class: 'vs-two', text: title }),
      h('small', { text: fmtDur(seconds) }),
    ),
    add,
  );
}
