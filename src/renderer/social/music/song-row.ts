/*
 * Draws a found song as a row with a button that plays it and one beside it, by default for adding
 * it to a playlist. The row does not play by itself: it hands its index back to playAt, and the
 * caller decides which queue that means.
 */
import type { MusicSong } from '../../../common/social/music';
import { h } from '../../elements';
import type { Panel } from '../panel';
import { addToPlaylist } from './add-to-playlist';
import { musicThumb } from './thumbs';
import { fmtDur, joined } from './words';

/** One song that was found. `extra` takes the place of the button that puts it into a playlist. */
export function songRow(
  panel: Panel,
  song: MusicSong,
  i: number,
  playAt: (i: number) => void,
  extra?: HTMLElement,
): HTMLElement {
  const { id, title, channel, dur } = song;
  // followPlayer marks the row by its data-vid, so that has to be the same id that ytQueue gives
  // the player.
  return h(
    'div',
    { class: 'vs-item vs-song', 'data-vid': id },
    h(
      'button',
      {
        type: 'button',
        class: 'vs-go',
        'aria-label': `Play ${title}`,
        on: { click: () => playAt(i) },
      },
      musicThumb(song),
      h(
        'span',
        { class: 'vs-words' },
        h('b', { class: 'vs-two', text: title }),
        h('small', { text: joined(channel, fmtDur(dur)) }),
      ),
    ),
    extra ??
      h('button', {
        type: 'button',
        class: 'vs-icon',
        'aria-label': `Add ${title} to a playlist`,
        text: '+',
        on: { click: () => addToPlaylist(panel, song) },
      }),
  );
}
