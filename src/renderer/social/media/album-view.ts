/*
 * Shows one album as a grid of pictures that open in the photo viewer, with a way back to the
 * profile and, for its owner, a menu. `keep` stores whose album it is and which one in the panel's
 * state, and `draw` reads them from there. Adding pictures sends each file off by itself, collects
 * the ids that come back, and puts them in the album with one request; the view is then drawn
 * again to show them.
 */
import { type Album, MEDIA_LIMITS, type Media, MOST_PICTURES } from '../../../common/social/media';
import { h } from '../../elements';
import { errText, note } from '../frame/notes';
import type { Panel, View } from '../panel';
import { albumMenu } from './albums';
import { roundButton } from './full-screen';
import { mediaPic } from './load-media';
import { photoViewer } from './photo-viewer';
import { holdPicture, UploadProblem } from './send-media';

const READ_MS = 2500;

/** The pictures of one album. */
export const albumView: View = {
  tab: 'friends',
  keep(state, username, id) {
    state.with = username === null ? null : String(username);
    state.album = Number(id);
  },
  async draw(panel) {
    const { body, state } = panel;
    const username = state.with ?? '';
    const id = state.album;
    const reply = await panel.call(`/social/albums/${encodeURIComponent(username)}/${id ?? 0}`);
    // The reply may come after the user has moved on. The id is compared as well, since two albums
    // of one person share the view and the username.
    if (!panel.shows('album', username) || state.album !== id) return;
    const page = reply.ok ? reply.j : null;
    const title = page ? `🖼️ ${page.album.name}` : 'Album';
    body.append(
      h(
        'div',
        { class: 'vs-sub' },
        roundButton('←', 'Back', () => panel.show('profile', username)),
        h('b', { text: title }),
        page?.mine &&
          roundButton('⋯', 'Album options', () => albumMenu(panel, username, page.album)),
      ),
    );
    if (!reply.ok) {
      body.append(note(errText(reply), 'vs-err'));
      return;
    }
    const { album, photos, mine, can_add } = reply.j;
    if (can_add) body.append(addPictures(panel, album));
    // `indexOf` looks for the very same object, so `media` has to come from `photos` itself; one
    // that has left the list opens nothing.
    const open = (media: Media) => {
      const place = photos.indexOf(media);
      if (place >= 0) photoViewer(panel, photos, place, { mine, after: () => panel.render() });
    };
    const nothing = mine
      ? 'No pictures yet. Tap + Add pictures. Only your friends can see them.'
      : 'No pictures yet.';
    body.append(
      photos.length > 0
        ? h(
            'div',
            { class: 'vs-photogrid' },
            photos.map((media, place) => tile(panel, media, place, () => open(media))),
          )
        : note(nothing),
    );
  },
};

function tile(panel: Panel, media: Media, place: number, click: () => unknown): HTMLElement {
  const button = h('button', {
    type: 'button',
    class: 'vs-albumpic',
    'aria-label': `Picture ${place + 1}`,
    on: { click },
  });
  // The button is returned before its picture has loaded, so the tiles keep their order whichever
  // loads first.
  void mediaPic(panel, media).then((src) => {
    const sign = h('span', { class: 'vs-sign', text: '🖼️' });
    button.append(src ? h('img', { src, alt: '', loading: 'lazy' }) : sign);
  });
  return button;
}

/** Each picture is looked at and held first; then all that passed are added together. */
function addPictures(panel: Panel, { id }: Album): HTMLElement {
  const types = MEDIA_LIMITS.picture.mime;
  const result = h('p', { class: 'vs-note', role: 'status' });
  const picker = h('input', {
    type: 'file',
    multiple: true,
    accept: types.join(','),
    'aria-label': 'Pick up to 10 pictures',
    hidden: true,
  });
  const add = h('button', { type: 'button', class: 'vs-gold', text: '+ Add pictures' });
  add.onclick = () => picker.click();
  const say = (text: string, kind = '') => {
    result.className = `vs-note ${kind}`.trim();
    result.textContent = text;
  };

  picker.onchange = async () => {
    // `accept` is only a hint to the file picker, so types are checked here. This comes before the
    // cut, so that wrong files use up no places. The numbers in the messages count what is left:
    // if the first of three is dropped, the second is “picture 1”.
    const files = [...(picker.files ?? [])]
      .filter(({ type }) => types.includes(type))
      .slice(0, MOST_PICTURES);
    // Without this, picking the same file again would fire no change event. The files were copied
    // into an array first, because this empties the input's own list.
    picker.value = '';
    if (files.length === 0) return;
    add.disabled = true;
    const ids: number[] = [];
    let problem = '';
    for (const [place, file] of files.entries()) {
      const which = `picture ${place + 1}`;
      say(`🛡️ Our safety check is looking at ${which} of ${files.length}…`);
      try {
        ids.push(await holdPicture(panel, file));
      } catch (error) {
        if (!(error instanceof UploadProblem)) throw error;
        problem = error.isUnreadable
          ? `We couldn’t read ${which}.`
          : `Picture ${place + 1}: ${error.message}`;
      }
    }
    // If the second of three is refused, two ids go out and its problem gets “The others were
    // added.” If adding itself fails, that error replaces the earlier one.
    if (ids.length > 0) {
      const path = `/social/albums/${id}/add`;
      const reply = await panel.call(path, { method: 'POST', body: { ids } });
      if (!reply.ok) problem = errText(reply);
      else if (problem) problem += ' The others were added.';
    }
    // Uploads can outlast the view. Once `result` is out of the document, a redraw would hit
    // whatever the user has opened since.
    const isHere = () => result.isConnected;
    if (!problem) {
      if (isHere()) await panel.render();
      return;
    }
    say(problem, 'vs-err');
    // Drawing at once would wipe the message before it could be read. The redraw also replaces the
    // add button, which stays disabled until then.
    setTimeout(() => {
      if (isHere()) void panel.render();
    }, READ_MS);
  };
  return h('div', { class: 'vs-slot' }, add, picker, result);
}
