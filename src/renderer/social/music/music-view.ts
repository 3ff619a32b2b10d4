/*
 * Draws the music page: a search card, chips that lead to playlists, a stage for the player,
 * search results and rows of picked songs. Results and rows play through the one playList closure
 * of renderMusic, which puts the stage on the page and hands the whole list to BvlMini as a queue.
 * The last search and the picked rows stay in panel.state, so a later draw can paint them without
 * asking again. An answer that comes after its part of the page has gone is dropped.
 */
import type { MusicFound, MusicRow, MusicSong } from '../../../common/social/music';
import { h } from '../../elements';
import { BvlMini } from '../../player';
import { offerKeyboard } from '../../typed-words';
import { errText, note } from '../frame/notes';
import { subHead } from '../frame/pieces';
import type { Panel, View } from '../panel';
import { addToPlaylist } from './add-to-playlist';
import { tellTrack } from './follow-player';
import { ytQueue } from './queues';
import { songRow } from './song-row';
import { plStage } from './stage';
import { musicThumb } from './thumbs';
import { fmtDur } from './words';

/**
 * These are both the labels of the chips and the words they search for. paintRes compares them
 * with the q of an answer, so they must stay the exact words that go sends.
 */
const MUSIC_TIPS = [
  'Kids songs',
  'Minecraft songs',
  'Disney songs',
  'Dance party',
  'Music for homework',
  'Piano',
];
/** So long the picked songs are shown again without asking. */
const FRESH_MS = 600_000;
/**
 * Counts playlists only: with 11 of them the line holds 8, between the two fixed chips.
 */
const MOST_CHIPS = 8;

/** Vellumo Music: search songs, and play what the server has picked. */
export const musicView: View = { draw: renderMusic };

/**
 * Plays all the songs as one queue, starting at index i; an empty list does nothing.
 */
type PlayList = (songs: readonly MusicSong[], i: number, name: string) => void;

function renderMusic(panel: Panel): void {
  const place = h('div', { class: 'vs-plplace' });
  // Made at the first call and given back as it is afterwards, so a second song plays on the same
  // stage.
  const stage = () => {
    if (!place.firstChild) place.append(plStage(true));
    return place.firstElementChild as HTMLElement;
  };
  const playList: PlayList = (songs, i, name) => {
    if (!songs.length) return;
    const area = stage();
    BvlMini.play(ytQueue(songs), i, area, { music: true, name });
    area.scrollIntoView({ behavior: 'smooth', block: 'nearest' });
  };
  const results = h('div', { class: 'vs-list', hidden: true });
  const rows = h('div', { class: 'vs-musicrows' });
  panel.body.append(
    subHead(panel, '🎵 Vellumo Music', 'feed'),
    hero(panel, results, playList),
    myChips(panel),
    place,
    results,
    rows,
    h('p', {
      class: 'vs-hint',
      text: 'Songs play from YouTube, with YouTube’s safe search on. See something that isn’t OK? Tell a grown-up, or report it to Vellumo.',
    }),
  );
  // Music that already plays when the page opens gets its stage at once, and plStage docks the
  // player there. A queue without the music flag, such as one from plPlay, stays where it is.
  const { on, music } = BvlMini.state;
  if (on && music) stage();
  void homeRows(panel, rows, playList);
}

function hero(panel: Panel, results: HTMLElement, playList: PlayList): HTMLElement {
  const { state } = panel;
  const field = h('input', {
    type: 'search',
    maxlength: 80,
    value: state.musicQ,
    placeholder: 'Search songs, artists or shows',
    'aria-label': 'Search songs, artists or shows',
  });
  const show = (...content: HTMLElement[]) => {
    results.hidden = !content.length;
    results.replaceChildren(...content);
  };

  function paintRes({ q, items: found }: MusicFound): void {
    // Whoever only pressed a button has no other words to try.
    const isTip = found.length === 0 && MUSIC_TIPS.includes(q);
    // If the chip “Piano” finds nothing and the kept rows hold two times five songs, those ten are
    // listed below the note, and they are also the queue that play(i) counts in. Without kept rows
    // the list stays empty and the advice is to try other words.
    const items = isTip ? (state.musicHome?.rows ?? []).flatMap((row) => row.items) : found;
    const advice = items.length ? 'You can play these:' : 'Try other words!';
    const clear = h('button', {
      type: 'button',
      class: 'vs-icon vs-ghost',
      text: '✕',
      'aria-label': 'Clear the search',
    });
    clear.onclick = () => {
      // The state has to forget the search too, or the next draw of the page would paint it again.
      state.musicQ = '';
      state.musicRes = null;
      field.value = '';
      show();
    };
    const play = (i: number) => playList(items, i, q);
    show(
      h(
        'div',
        { class: 'vs-musichead' },
        h('b', { text: `Results for “${q}”` }),
        items.length > 0 && playAllBtn(() => play(0)),
        clear,
      ),
      ...(found.length ? [] : [note(`No songs found for that. ${advice}`)]),
      ...items.map((song, i) => songRow(panel, song, i, play)),
    );
    tellTrack();
  }

  // Numbers the searches, so that only the latest may paint. If search 1 is answered after search
  // 2 began, its mine is 1 while asked is 2, and the answer is dropped.
  let asked = 0;
  async function go(text: string): Promise<void> {
    const words = text.trim();
    // Counted before the length is checked: words that are too short also outdate a search under
    // way, whose answer would otherwise replace the hint.
    const mine = ++asked;
    if (words.length < 2) return show(note('Type a song, an artist or a show to search.'));
    field.value = field.defaultValue = words;
    state.musicQ = words;
    show(note('Searching…'));
    const reply = await panel.call(`/music/search?q=${encodeURIComponent(words)}`);
    if (!results.isConnected || mine !== asked) return;
    state.musicRes = reply.ok ? reply.j : null;
    if (state.musicRes) paintRes(state.musicRes);
    else show(note(errText(reply), 'vs-err'));
  }

  if (state.musicRes) paintRes(state.musicRes);
  const form = h(
    'form',
    { class: 'vs-musicsearch' },
    h('span', { 'aria-hidden': 'true', text: '🔍' }),
    field,
    h('button', { type: 'submit', class: 'vs-gold', text: 'Search' }),
  );
  form.onsubmit = (event) => {
    event.preventDefault();
    void go(field.value);
  };
  return h(
    'div',
    { class: 'vs-card vs-musichero' },
    h('h3', { text: 'Find a song 🎶' }),
    h('p', {
      class: 'vs-hint',
      text: 'Millions of songs and shows from YouTube. Tap one to play.',
    }),
    form,
    h(
      'div',
      { class: 'vs-chips' },
      MUSIC_TIPS.map((tip) => chip(tip, () => go(tip))),
    ),
  );
}

function chip(text: string, press: () => unknown): HTMLElement {
  return h('button', { type: 'button', class: 'vs-chip', text, on: { click: press } });
}

function playAllBtn(press: () => void): HTMLElement {
  return h('button', {
    type: 'button',
    class: 'vs-sm',
    text: '▶ Play all',
    on: { click: press },
  });
}

/** Ways to the player's playlists. */
function myChips(panel: Panel): HTMLElement {
  const all = chip('📃 My Playlists', () => panel.show('watch'));
  const chips = h('div', { class: 'vs-chips' }, all);
  // A failed call leaves the chips as they are; at worst only “My Playlists” shows.
  const refresh = async () => {
    const reply = await panel.call('/playlists');
    if (!reply.ok || !chips.isConnected) return;
    const mine = reply.j.playlists ?? [];
    chips.replaceChildren(
      all,
      ...mine
        .slice(0, MOST_CHIPS)
        .map(({ id, name }) => chip(`🎵 ${name}`, () => panel.show('playlist', id))),
      chip('+ New', async () => {
        // The form is on the other view, so that has to be drawn before its field can be looked
        // up. Another view may have been opened during the wait, hence the second look.
        await panel.show('watch');
        if (panel.shows('watch')) offerKeyboard(panel.body.querySelector('.vs-plform input'));
      }),
    );
  };
  // Each draw of the page puts its own function here. One left over from an earlier draw does
  // nothing, as its chips are no longer connected.
  panel.state.musicMineRefresh = () => {
    if (chips.isConnected) void refresh();
  };
  void refresh();
  return chips;
}

async function homeRows(panel: Panel, place: HTMLElement, playList: PlayList): Promise<void> {
  const { state } = panel;
  // Rows that came 9 minutes ago are drawn straight away; from 10 minutes on they are asked for
  // again, with four empty cards in their place meanwhile.
  if (!state.musicHome || Date.now() - state.musicHome.at >= FRESH_MS) {
    const empty = () => h('div', { class: 'vs-musiccard vs-musicempty' });
    place.replaceChildren(
      h('div', { class: 'vs-musichead' }, h('b', { text: '🔥 Trending music' })),
      h('div', { class: 'vs-musicstrip' }, [empty(), empty(), empty(), empty()]),
    );
    const reply = await panel.call('/music/home');
    if (!place.isConnected) return;
    if (!reply.ok) return place.replaceChildren(note(errText(reply), 'vs-err'));
    // The time is that of the answer. An answer without rows is kept just as long, while a failed
    // one never gets here, so the next draw asks again.
    state.musicHome = { at: Date.now(), rows: reply.j.rows ?? [] };
  }
  const { rows } = state.musicHome;
  place.replaceChildren(
    ...(rows.length
      ? rows.map((row) => musicRow(panel, row, playList))
      : [note('Search for a song above to start!')]),
  );
  // The marking goes through the whole panel, so it also reaches results that hero painted from
  // the state before they stood on the page.
  tellTrack();
}

/**
 * With rank the cards are numbered from 1, so the third song shows 3; without it songCard gets 0
 * and draws no number.
 */
function musicRow(
  panel: Panel,
  { title, sub, rank, items }: MusicRow,
  playList: PlayList,
): HTMLElement {
  const play = (i: number) => playList(items, i, title);
  return h(
    'section',
    { class: 'vs-musicrow' },
    h(
      'div',
      { class: 'vs-musichead' },
      h('span', { class: 'vs-words' }, h('b', { text: title }), sub && h('small', { text: sub })),
      playAllBtn(() => play(0)),
    ),
    h(
      'div',
      { class: 'vs-musicstrip' },
      items.map((song, i) => songCard(panel, song, rank ? i + 1 : 0, () => play(i))),
    ),
  );
}

/**
 * followPlayer finds the card by its data-vid. The add button stands beside the play button, since
 * a button may not hold another.
 */
function songCard(panel: Panel, song: MusicSong, place: number, play: () => void): HTMLElement {
  const { id, title, channel } = song;
  const length = fmtDur(song.dur);
  return h(
    'div',
    { class: 'vs-musiccard', 'data-vid': id },
    h(
      'button',
      { type: 'button', class: 'vs-cardplay', 'aria-label': `Play ${title}`, on: { click: play } },
      h(
        'span',
        { class: 'vs-cardpic' },
        musicThumb(song),
        place > 0 && h('span', { class: 'vs-rank', text: place }),
        h('span', { class: 'vs-playsign', text: '▶' }),
        length && h('span', { class: 'vs-length', text: length }),
      ),
      h('b', { class: 'vs-two', text: title }),
      h('small', { text: channel }),
    ),
    h('button', {
      type: 'button',
      class: 'vs-sm vs-ghost',
      text: '+ Add',
      'aria-label': `Add ${title} to a playlist`,
      on: { click: () => addToPlaylist(panel, song) },
    }),
  );
}
