/*
 * Shows one playlist and lets the player play, fill, reorder, rename and delete it. renderPlaylist
 * fetches it by the id in panel.state and builds the OpenPlaylist through which the rows, the
 * adding forms and the two buttons for renaming and deleting work. A change to the items goes out
 * through open.post; got then takes over the playlist in the answer and drawList draws it, so the
 * rows follow the server and not a local guess. Renaming and deleting make calls of their own.
 */
import type { ReplyOf } from '../../../common/server-reply';
import {
  PLAYLIST_NAME_LENGTH,
  type Playlist,
  type PlaylistItem,
  type WholePlaylist,
} from '../../../common/social/music';
import { h } from '../../elements';
import { BvlMini } from '../../player';
import { redraw } from '../frame/keep-place';
import { errText, flash, note } from '../frame/notes';
import { subHead } from '../frame/pieces';
import type { Panel, View } from '../panel';
import { addByLink, addOwnVideo, addSongs } from './playlist-adding';
import { plPlay } from './queues';
import { openStage, plStage } from './stage';
import { plThumb } from './thumbs';
import { countOf, fmtDur, joined } from './words';

/** One playlist: play it, fill it, put it in order. */
export const playlistView: View = {
  draw: renderPlaylist,
  tab: 'music',
  // The id has to be in the state before the view is drawn, since renderPlaylist takes it from
  // there. It is made a number because it is later compared strictly.
  keep(state, argument) {
    state.plId = Number(argument);
  },
};

/**
 * The paths below a playlist's address that post may use. Each has to answer with the whole
 * playlist, because got replaces both playlist and items from it.
 */
type PlaylistChange = 'items' | 'reorder' | `items/${number}/remove`;

/** What the pieces of the screen share. */
export interface OpenPlaylist {
  readonly panel: Panel;
  /**
   * This and items are getters in renderPlaylist. Read them from open again after an await: a copy
   * taken before a change still holds the old list.
   */
  readonly playlist: Playlist;
  readonly items: PlaylistItem[];
  /** Where the player shows big. */
  readonly area: HTMLElement;
  say(text: string): void;
  /** Changes it on the server; true when that went well and the list is drawn anew. */
  post(change: PlaylistChange, body: object): Promise<boolean>;
}

async function renderPlaylist(panel: Panel): Promise<void> {
  const id = panel.state.plId;
  const head = subHead(panel, '🎵 Playlist', 'watch');
  panel.body.append(head);
  const reply = await panel.call(`/playlists/${id}`);
  // If playlist 4 was asked for and 7 is opened meanwhile, plId is 7 when the answer for 4 comes.
  // Without this stop its content would be appended to the other one's screen.
  if (!panel.shows('playlist') || panel.state.plId !== id) return;
  if (!reply.ok) return panel.body.append(note(errText(reply), 'vs-err'));
  let { playlist, items } = reply.j;

  const { on, playlist: playing } = BvlMini.state;
  const area = plStage(
    on && playing === playlist.id,
    'Tap ▶ Play all, or ▶ on a video, to start watching.',
  );
  const hint = h('p', { class: 'vs-hint vs-plsay', 'aria-live': 'polite' });
  const list = h('div', { class: 'vs-list' });
  const count = h('small');
  const playAll = h('button', { type: 'button', class: 'vs-gold', text: '▶ Play all' });
  const shuffle = h('button', { type: 'button', text: '🔀 Shuffle' });

  const open: OpenPlaylist = {
    panel,
    area,
    get playlist() {
      return playlist;
    },
    get items() {
      return items;
    },
    say(text) {
      hint.textContent = text;
    },
    async post(change, body) {
      const reply = await panel.call(`/playlists/${id}/${change}`, { method: 'POST', body });
      if (reply.ok || reply.j.code !== 'duplicate') return got(reply);
      // It may be there since a press that was not answered, or from another window.
      const now = await panel.call(`/playlists/${id}`);
      // Counting tells the cases apart. With 5 items here and 6 on the server, the item got in
      // unseen, and that counts as added. With 5 on both sides it was listed before, so the
      // refusal is shown.
      return got(now.ok && now.j.items.length > items.length ? now : reply);
    },
  };

  function got(answer: ReplyOf<WholePlaylist>): boolean {
    if (!answer.ok) {
      open.say(errText(answer));
      return false;
    }
    // Replaced before drawing, since drawList and the getters of open read these variables. The
    // parentheses keep the braces from being taken as a block.
    ({ playlist, items } = answer.j);
    drawList();
    return true;
  }

  function playAt(i: number, shuffled = false): void {
    if (!items.length) return;
    openStage(area);
    plPlay(panel, playlist, items, i, area, shuffled);
  }

  function drawList(): void {
    redraw(
      list,
      ...(items.length
        ? items.map((item, i) => itemRow(open, item, i, playAt))
        : [note('No videos yet. Paste a YouTube link or add one of your Vellumo videos above.')]),
    );
    playAll.disabled = !items.length;
    count.textContent = countOf(items.length, 'video');
    // The new rows do not carry the mark yet, and no track event need come soon.
    mark();
  }

  /** The row of what plays now, which may have been moved since it began. */
  function mark(): void {
    const now = BvlMini.state;
    const playing = now.playlist === playlist.id ? now.id : null;
    // Rows and items stand in the same order, so the index pairs them. source_id becomes a string,
    // as plQueue does for the player's id. When another playlist plays, playing is null, which no
    // string equals, so every mark goes.
    for (const [i, row] of [...list.children].entries()) {
      row.classList.toggle('vs-now', String(items[i]?.source_id) === playing);
    }
  }
  // Takes itself off the window at the first track event after this screen has gone; otherwise
  // each opened playlist would leave a listener behind.
  const follow = () => {
    if (panel.shows('playlist') && list.isConnected) mark();
    else window.removeEventListener('bvl-mini-track', follow);
  };

  playAll.onclick = () => playAt(0);
  shuffle.onclick = () => playAt(0, true);
  const title = head.querySelector('b')!;
  // Only the name changes, so a copy with the new name and the heading are enough, and the rows
  // stay as they are.
  const [rename, renameForm] = renaming(open, (name) => {
    playlist = { ...playlist, name };
    title.textContent = `🎵 ${name}`;
  });
  title.textContent = `🎵 ${playlist.name}`;
  const [ownButton, ownBox] = addOwnVideo(open);
  panel.body.append(
    area,
    h('div', { class: 'vs-row vs-plbar' }, playAll, shuffle, count, rename, deleting(open)),
    renameForm,
    ...addSongs(open),
    addByLink(open),
    ownButton,
    ownBox,
    hint,
    list,
    h('p', {
      class: 'vs-hint',
      text: 'Videos play from YouTube or Vellumo. Only add videos that are OK for everyone.',
    }),
  );
  drawList();
  window.addEventListener('bvl-mini-track', follow);
}

function itemRow(
  open: OpenPlaylist,
  item: PlaylistItem,
  i: number,
  playAt: (i: number) => void,
): HTMLElement {
  const { panel, items } = open;
  const { title, source, channel, duration_s } = item;
  // Only an explicit false counts as gone; an item without the field is shown as playable.
  const isGone = item.available === false;
  const from = source === 'vellumo' ? '🎬 Vellumo' : channel || 'YouTube';
  // Swaps two neighbours and sends the ids in their full new order: with ids 7, 8, 9, moving the
  // second up sends 8, 7, 9. The first row's ↑ and the last row's ↓ are disabled, which keeps both
  // indexes inside the list.
  const moveTo = (to: number) => () => {
    const order = items.map(({ id }) => id);
    [order[i], order[to]] = [order[to]!, order[i]!];
    return open.post('reorder', { order });
  };
  const remove = async () => {
    if (await open.post(`items/${item.id}/remove`, {})) open.say(`Removed “${title}”.`);
  };
  const key = (text: string, label: string, press: () => unknown, disabled = false) =>
    h('button', {
      type: 'button',
      class: 'vs-icon vs-ghost',
      'aria-label': label,
      disabled,
      text,
      on: { click: press },
    });
  return h(
    'div',
    { class: `vs-item vs-plitem ${isGone ? 'vs-gone' : ''}`.trim(), 'data-item': item.id },
    plThumb(panel, item),
    h(
      'span',
      { class: 'vs-words' },
      h('b', { class: 'vs-two', text: title }),
      h('small', { text: isGone ? 'Can’t play any more' : joined(from, fmtDur(duration_s)) }),
    ),
    h(
      'span',
      { class: 'vs-plkeys' },
      key('▶', `Play ${title}`, () => playAt(i)),
      key('↑', 'Move up', moveTo(i - 1), i === 0),
      key('↓', 'Move down', moveTo(i + 1), i === items.length - 1),
      key('✕', `Remove ${title}`, remove),
    ),
  );
}

function renaming(open: OpenPlaylist, renamed: (name: string) => void) {
  // This playlist is read once and serves only for its id, which a rename leaves alone. The name
  // for the field is read from open at each opening, so it is the current one.
  const { panel, playlist } = open;
  const field = h('input', { 'aria-label': 'Playlist name', maxlength: PLAYLIST_NAME_LENGTH });
  const save = h('button', { type: 'submit', text: 'Save' });
  const form = h('form', { class: 'vs-row vs-plform', hidden: true }, field, save);
  form.onsubmit = async (event) => {
    event.preventDefault();
    const body = { name: field.value.trim() };
    const reply = await panel.call(`/playlists/${playlist.id}/rename`, { method: 'POST', body });
    if (!reply.ok) return open.say(errText(reply));
    // The name in the answer is used from here on, not the typed one.
    const name = reply.j.name;
    renamed(name);
    form.hidden = true;
    open.say(`Renamed to “${name}”.`);
  };
  const button = h('button', { type: 'button', class: 'vs-sm', text: '✏️ Rename' });
  button.onclick = () => {
    form.hidden = !form.hidden;
    if (form.hidden) return;
    field.value = open.playlist.name;
    field.focus();
  };
  return [button, form] as const;
}

function deleting(open: OpenPlaylist): HTMLElement {
  const { panel } = open;
  // The first tap only warns and the second deletes. It stays armed as long as this button exists,
  // so after a failed call the next tap tries again at once.
  let armed = false;
  const button = h('button', {
    type: 'button',
    class: 'vs-icon vs-ghost',
    'aria-label': 'Delete this playlist',
    text: '🗑',
  });
  button.onclick = async () => {
    const { id, name } = open.playlist;
    if (!armed) {
      armed = true;
      return open.say(`Tap 🗑 again to delete “${name}”.`);
    }
    const reply = await panel.call(`/playlists/${id}/delete`, { method: 'POST', body: {} });
    if (!reply.ok) return open.say(errText(reply));
    const { on, playlist } = BvlMini.state;
    // A player that is busy with something else goes on playing.
    if (on && playlist === id) BvlMini.close();
    // The other view is drawn first, so that the message is flashed on it and not on the screen
    // being left.
    await panel.show('watch');
    flash(panel, 'Playlist deleted.');
  };
  return button;
}
