/*
 * Builds the dialog that shares pictures or one video as a post, a story or a reel. Its state
 * lives in the closure of `mediaDialog`: the picker fills `picked`, the radio buttons set `mode`,
 * and `check` weighs the two against the limits before anything is sent. A single file goes out in
 * one step, while a list of pictures is first held one by one and then posted together by the ids.
 * Success closes the dialog after a short wait and paints the panel anew; an `UploadProblem` frees
 * the buttons for another try.
 */
import { CAPTION_MAX } from '../../../common/social/feed';
import { MEDIA_LIMITS, MOST_PICTURES } from '../../../common/social/media';
import { h } from '../../elements';
import { offerKeyboard } from '../../typed-words';
import { showNewPost } from '../feed/share-game';
import { closeLayer, dialog, onDialogEnd } from '../frame/dialogs';
import { flash } from '../frame/notes';
import type { Panel } from '../panel';
import { pictureJpeg } from './jpeg';
import {
  holdPicture,
  postPictures,
  type ShareAs,
  sendPicture,
  sendVideo,
  UploadProblem,
} from './send-media';
import { isVideo, type Picked, problemOf, type ShareMode, severalProblem } from './upload-rules';

const PICK = 'Pick a picture or video (or up to 10 pictures)';
const MODES = { post: '📰 Post', story: '⏳ Story', reel: '🎬 Reel' } as const;
const CLOSE_LINE =
  'Only your Close friends see it, for 24 hours. Nobody is told who is on your list.';
const PREVIEW_SIDE = 480;
/** Long enough to read that it is done. */
const READ_MS = 900;

/**
 * Shares pictures or a video, once the safety check has looked at them. Short words become the caption;
 * `shared` runs when they stand in it.
 */
export function mediaDialog(
  panel: Panel,
  first: ShareMode = 'post',
  words = '',
  shared?: () => void,
): void {
  const { cfg } = panel.state;
  const limits = cfg?.media_limits ?? MEDIA_LIMITS;
  let mode = first;
  // At most one of the two is set: one file goes to `file`, two or more to `pictures`. Both null
  // means that nothing is picked.
  let picked: Picked = { file: null, pictures: null };
  /** Pictures that have passed already, by the id that holds them. */
  const held = new Map<File, number>();
  // Serves the look of the tiles and is emptied at each Share. A refused picture is not in `held`,
  // so it is looked at again if it stays in the list.
  const refused = new Set<File>();
  let shown = '';

  const line = h('p', { class: 'vs-hint' });
  const onlyClose = h('input', { type: 'checkbox' });
  const editList = h('button', { type: 'button', class: 'vs-sm vs-flat', text: 'Edit list' });
  const closeRow = h(
    'div',
    { class: 'vs-row' },
    h('label', { class: 'vs-tick' }, onlyClose, '⭐ Close friends only'),
    editList,
  );
  const modes = (Object.keys(MODES) as ShareMode[]).map((value) => {
    const choice = h('input', { type: 'radio', name: 'shareAs', value });
    choice.checked = value === mode;
    // The same pick may suit one mode and not another, so the check runs again with each change.
    choice.onchange = () => {
      mode = value;
      tellMode();
      check();
    };
    return h('label', { class: 'vs-chip' }, choice, MODES[value]);
  });
  const preview = h('div', { class: 'vs-preview' });
  const picker = h('input', {
    type: 'file',
    multiple: true,
    'aria-label': PICK,
    accept: [...limits.picture.mime, ...limits.video.mime].join(','),
  });
  const longest = cfg?.limits?.caption ?? CAPTION_MAX;
  // Words over the limit are not cut to fit. `shared` asks for them in one piece, which a
  // shortened caption could not give.
  const caption = h('input', {
    maxlength: longest,
    value: words.length <= longest && words,
    placeholder: 'Caption (optional)',
    'aria-label': 'Caption (optional)',
    autocomplete: 'off',
  });
  // What the check has seen must not be exchanged while it is on its way.
  const choices = h(
    'fieldset',
    { class: 'vs-rest' },
    h('div', { class: 'vs-row vs-modes', role: 'radiogroup', 'aria-label': 'Share as' }, modes),
    line,
    closeRow,
    // A label is for the first field or button in it.
    h('label', { class: 'vs-pick' }, picker, preview, h('span', { text: `📷 ${PICK}` })),
    caption,
  );
  const result = h('p', { class: 'vs-note', role: 'status' });
  const cancel = h('button', { type: 'button', text: 'Cancel' });
  const share = h('button', { type: 'button', class: 'vs-gold', text: 'Share' });

  function say(text: string, kind = ''): void {
    result.className = `vs-note ${kind}`.trim();
    result.textContent = text;
  }
  /** Whether what is picked can be shared so; if not, the player reads why. */
  function check(): boolean {
    // This also wipes the last message when there is no problem, so whatever should stay readable
    // has to be said after `check`.
    const problem = problemOf(picked, mode, limits);
    say(problem ?? '', 'vs-err');
    return problem === null;
  }
  function tellMode(): void {
    closeRow.hidden = mode !== 'story';
    const lines = {
      post: 'Shows in your friends’ feeds.',
      story: onlyClose.checked ? CLOSE_LINE : 'Shows at the top for 24 hours, then disappears.',
      reel: `A short video (up to ${limits.video.seconds || 30} seconds) in Reels.`,
    };
    line.textContent = lines[mode];
  }
  // Disabling the fieldset reaches all that stands in it: modes, picker, caption and the ✕ of each
  // tile. The list that is being sent can therefore not change halfway.
  function setBusy(isBusy: boolean): void {
    for (const each of [choices, cancel, share]) each.disabled = isBusy;
    share.ariaBusy = isBusy ? 'true' : null;
  }

  // An object URL keeps its file in memory until it is revoked. Emptying `shown` makes a second
  // call harmless.
  function release(): void {
    if (shown) URL.revokeObjectURL(shown);
    shown = '';
  }
  function showVideo(file: File): void {
    shown = URL.createObjectURL(file);
    const video = h('video', {
      src: shown,
      controls: true,
      playsinline: true,
      preload: 'metadata',
    });
    video.muted = true;
    preview.replaceChildren(video);
  }
  async function showPicture(file: File): Promise<void> {
    // A picture that cannot be read just gets no preview. Reading takes time, so the result is
    // dropped if something else has been picked since.
    const small = await pictureJpeg(file, PREVIEW_SIDE).catch(() => null);
    if (small && picked.file === file) {
      preview.replaceChildren(h('img', { src: small.url, alt: 'Preview' }));
    }
  }
  /** The small pictures are made once, however often the grid is drawn. */
  const thumbs = new Map<File, HTMLImageElement>();
  function drawPictures(): void {
    const { pictures } = picked;
    // An empty array would count as a pick in `share.onclick`, so taking out the last picture
    // turns it back into null.
    if (!pictures?.length) {
      picked.pictures = null;
      preview.replaceChildren();
      return;
    }
    const tiles = pictures.map((file, place) => {
      // The same element moves into each new grid, and it enters the map before its picture is
      // ready, so a redraw meanwhile starts no second reading. Its alt is set each time because
      // places shift: without the first picture, the second becomes “Picture 1”.
      const image = thumbs.get(file) ?? h('img');
      image.alt = `Picture ${place + 1}`;
      if (!thumbs.has(file)) {
        thumbs.set(file, image);
        pictureJpeg(file, PREVIEW_SIDE / 2).then(
          ({ url }) => {
            image.src = url;
          },
          () => {},
        );
      }
      const takeOut = () => {
        picked.pictures = pictures.filter((each) => each !== file);
        drawPictures();
        check();
      };
      return h(
        'div',
        {
          class: ['vs-thumb', held.has(file) && 'vs-passed', refused.has(file) && 'vs-refused']
            .filter(Boolean)
            .join(' '),
        },
        image,
        h('button', {
          type: 'button',
          class: 'vs-icon',
          text: '✕',
          'aria-label': `Take out picture ${place + 1}`,
          on: { click: takeOut },
        }),
      );
    });
    const count = `${pictures.length} of ${MOST_PICTURES} pictures`;
    preview.replaceChildren(
      h('div', { class: 'vs-thumbs' }, tiles),
      h('p', { class: 'vs-hint', text: count }),
    );
  }

  picker.onchange = () => {
    // Copied first, because clearing the value below empties the picker's own list.
    const files = [...(picker.files ?? [])];
    // So that the same file can be picked again.
    picker.value = '';
    // The old pick goes before the new one is judged, so a refused choice leaves nothing behind to
    // be shared. `held` stays as it is.
    release();
    preview.replaceChildren();
    picked = { file: null, pictures: null };
    if (files.length > 1) {
      const problem = severalProblem(files, limits);
      if (problem) {
        say(problem, 'vs-err');
        return;
      }
      picked.pictures = files.slice(0, MOST_PICTURES);
      drawPictures();
      // `check` writes to the same note, so it comes first, and a problem it finds is not covered
      // by the remark about the number.
      if (check() && files.length > MOST_PICTURES) say('Only the first 10 pictures were kept.');
      return;
    }
    const [file] = files;
    picked.file = file ?? null;
    check();
    if (!file) return;
    // Also what is not to be shared so: it may be with another choice above.
    if (isVideo(file)) showVideo(file);
    else void showPicture(file);
  };

  // Holds each picture that is not held yet, then posts them all. If the third of five is refused,
  // the first two stay in `held`; once the third is out, the next Share looks at the last two
  // alone. The false tells `share.onclick` that this was no story.
  async function sendSeveral(pictures: File[], words: string): Promise<boolean> {
    refused.clear();
    for (const [place, file] of pictures.entries()) {
      if (held.has(file)) continue;
      say(`🛡️ Our safety check is looking at picture ${place + 1} of ${pictures.length}…`);
      try {
        held.set(file, await holdPicture(panel, file));
      } catch (error) {
        refused.add(file);
        // Other errors and unreadable files go on unchanged; the rest gain the place of the
        // picture and a way out.
        if (!(error instanceof UploadProblem) || error.isUnreadable) throw error;
        throw new UploadProblem(
          `Picture ${place + 1}: ${error.message} Tap ✕ to take it out, then Share again.`,
        );
      } finally {
        // Runs after success and failure alike, so that the tile shows its new mark before the
        // error leaves the loop.
        drawPictures();
      }
    }
    say('Posting…');
    // The loop has either held every picture or thrown, so each id exists. They go in the order of
    // the tiles.
    await postPictures(
      panel,
      pictures.map((file) => held.get(file)!),
      words,
    );
    return false;
  }

  share.onclick = async () => {
    const { file, pictures } = picked;
    if (!file && !pictures) {
      say('Pick a picture or video first.', 'vs-err');
      return;
    }
    if (!check()) return;
    const story = mode === 'story';
    // The tick may remain from before the mode was changed, so it counts for a story alone.
    const as: ShareAs = {
      story,
      close: story && onlyClose.checked,
      reel: mode === 'reel',
      caption: caption.value.trim(),
    };
    // Set before the first wait, so a second press cannot send twice. After success it is not
    // taken back, which covers the time until the dialog closes.
    setBusy(true);
    try {
      const send = () => {
        if (pictures) return sendSeveral(pictures, as.caption);
        return isVideo(file!)
          ? sendVideo(panel, file!, as, limits, say)
          : sendPicture(panel, file!, as, say);
      };
      const isStory = await send();
      say(isStory ? 'Added to your story!' : 'Posted!', 'vs-ok');
      panel.state.mediaCache.clear();
      // The words must still stand there whole: “good game” no longer counts once the caption says
      // “good”.
      if (words && as.caption.includes(words)) shared?.();
      setTimeout(async () => {
        // By then another dialog may stand there, which stays.
        if (box.isConnected) closeLayer(panel);
        // Read before and after painting: a different id at the top means that the feed has
        // something new to point at.
        const { feedTop } = panel.state;
        await panel.render();
        const { feedTop: id, view } = panel.state;
        if (!isStory && view === 'feed' && id !== feedTop) showNewPost(panel, { id }, 'Posted!');
      }, READ_MS);
    } catch (error) {
      if (!(error instanceof UploadProblem)) throw error;
      setBusy(false);
      // Whoever did not wait for the end has closed it.
      if (!box.isConnected) flash(panel, error.message, 'vs-err');
      say(error.message, 'vs-err');
      offerKeyboard(share);
    }
  };
  cancel.onclick = () => closeLayer(panel);
  editList.onclick = () => panel.show('close');
  onlyClose.onchange = tellMode;
  tellMode();

  // The handlers above use `box` although it is set here; they run on later events, when it
  // exists.
  const box = dialog(
    panel,
    '📷 Photo / video',
    h('p', {
      class: 'vs-hint',
      text: 'Our safety check looks at every picture and video before anyone can see it. Only your friends see what you share.',
    }),
    choices,
    result,
    h('div', { class: 'vs-row vs-end' }, cancel, share),
  );
  onDialogEnd(panel, release);
}
