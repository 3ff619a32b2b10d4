/*
 * Draws the account's playlists, with a form for a new one and a ▶ on each row. The stage goes up
 * before the server is asked; the rest follows once the reply is in, if the screen still shows.
 * Form, move offer and rows report trouble through one shared hint line, and the rows share one
 * stage, so a playlist starts above the list without leaving the screen.
 */
import { PLAYLIST_NAME_LENGTH, type PlaylistSummary } from '../../../common/social/music';
import { h } from '../../elements';
import { errText, flash, note } from '../frame/notes';
import { subHead } from '../frame/pieces';
import type { Panel, View } from '../panel';
import { deviceLists, markMoved } from './device-lists';
import { newPlaylistForm } from './new-playlist';
import { plPlay } from './queues';
import { openStage, plStage } from './stage';
import { signThumb, ytThumb } from './thumbs';
import { countOf } from './words';

/** So many videos of one list the server takes at once. */
const MOST_MOVED = 50;

/** My Playlists: saved in the account, so they are on every device. */
export const watchView: View = { draw: renderWatch, tab: 'music' };

async function renderWatch(panel: Panel): Promise<void> {
  const hint = h('p', { class: 'vs-hint vs-plsay', 'aria-live': 'polite' });
  const say = (text: string) => {
    hint.textContent = text;
  };
  const area = plStage(true, 'Pick a playlist, then tap ▶ to watch.');
  panel.body.append(subHead(panel, '📃 My Playlists', 'music'), area);

  const reply = await panel.call('/playlists');
  // The player may have gone elsewhere during the wait, and the body would then hold another
  // screen.
  if (!panel.shows('watch')) return;
  if (!reply.ok) return panel.body.append(note(errText(reply), 'vs-err'));
  const mine = reply.j.playlists ?? [];
  panel.body.append(
    newPlaylistForm(panel, say, ({ id }) => panel.show('playlist', id)),
    hint,
    ...moveOffer(panel, say),
    mine.length
      ? h(
          'div',
          { class: 'vs-list' },
          mine.map((playlist) => playlistRow(panel, playlist, area, say)),
        )
      : note('No playlists yet. Give one a name above to start!'),
    h('p', {
      class: 'vs-hint',
      text: 'Your playlists are saved to your account, so they’re on every device you sign in on. Only add videos that are OK for everyone.',
    }),
  );
}

/** Older versions kept playlists on the device; one press brings them into the account. */
function moveOffer(panel: Panel, say: (text: string) => void): HTMLElement[] {
  // With nothing kept on the device the offer is an empty array, which the caller spreads into no
  // element at all.
  const lists = deviceLists();
  if (!lists.length) return [];
  const videos = lists.reduce((sum, { vids }) => sum + vids.length, 0);
  const which = lists.length === 1 ? 'that playlist' : 'those playlists';
  const move = h('button', { type: 'button', text: 'Move them' });
  move.onclick = async () => {
    move.disabled = true;
    let [added, skipped] = [0, 0];
    // One request after the other, so the first refusal stops the rest and its reason is the one
    // that the hint line shows.
    for (const { name, vids } of lists) {
      const body = {
        name: (name || 'My Videos').slice(0, PLAYLIST_NAME_LENGTH),
        ids: vids.map(({ id }) => id).slice(0, MOST_MOVED),
      };
      const reply = await panel.call('/playlists/import', { method: 'POST', body });
      if (!reply.ok) {
        move.disabled = false;
        return say(errText(reply));
      }
      added += reply.j.added;
      skipped += reply.j.skipped;
    }
    // Reached only when the server has taken every list. A refusal returns earlier, which leaves
    // the lists unmarked and the button ready for another press.
    markMoved();
    await panel.render();
    // With 7 added and 1 skipped the message has both sentences; with none skipped the second is
    // an empty string.
    const left = skipped ? ` ${skipped} couldn’t play inside Vellumo, so we left them out.` : '';
    flash(panel, `Moved ${countOf(added, 'video')} to your account.${left}`);
  };
  return [
    h(
      'div',
      { class: 'vs-note vs-plmove' },
      `You have ${countOf(videos, 'video')} saved on this device from 📺 Watch. Move ${which} to your account so you can watch on any device? `,
      move,
    ),
  ];
}

function playlistRow(
  panel: Panel,
  { id, name, count, thumb }: PlaylistSummary,
  area: HTMLElement,
  say: (text: string) => void,
): HTMLElement {
  const play = h('button', {
    type: 'button',
    class: 'vs-icon vs-gold',
    'aria-label': `Play ${name}`,
    disabled: !count,
    text: '▶',
  });
  // A row has only the summary, so the videos are fetched on the press. The button rests
  // meanwhile, or a second press would ask twice.
  play.onclick = async () => {
    play.disabled = true;
    const reply = await panel.call(`/playlists/${id}`);
    play.disabled = false;
    if (!reply.ok) return say(errText(reply));
    // Somebody who has gone on does not want it any more.
    if (!area.isConnected) return;
    const { playlist, items } = reply.j;
    // The reply can be empty even though the count in the summary was not; the stage then stays as
    // it is.
    if (!items.length) return;
    openStage(area);
    plPlay(panel, playlist, items, 0, area);
  };
  const open = h(
    'button',
    { type: 'button', class: 'vs-go', on: { click: () => panel.show('playlist', id) } },
    thumb ? ytThumb('', thumb) : signThumb('📺'),
    h(
      'span',
      { class: 'vs-words' },
      h('b', { class: 'vs-two', text: name }),
      h('small', { text: countOf(count, 'video') }),
    ),
  );
  return h('div', { class: 'vs-item vs-song' }, open, play);
}
