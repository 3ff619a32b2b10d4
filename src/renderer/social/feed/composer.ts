/*
 * Builds the form in which a post is written, either spread out in full or as a one-line bar whose
 * extras unfold on focus or typing. Words, poll, tags and audience each sit in their own control,
 * and one draft stores them together and puts them back while the form is being built. Posting
 * checks the words, locks the form, sends a single body and empties everything only after a good
 * reply. Pictures take another way, through mediaDialog, which gets the words only when they are
 * meant for all friends.
 */
import { isPoll, type NewPoll, POLL_PROBLEM, POST_MAX } from '../../../common/social/feed';
import { h } from '../../elements';
import { offerKeyboard } from '../../typed-words';
import { avatar } from '../frame/avatar';
import { buildSheet } from '../frame/build-sheet';
import { errText } from '../frame/notes';
import { mediaDialog } from '../media/media-dialog';
import { videoHint } from '../media/outside-card';
import type { Panel } from '../panel';
import { type Audience, privacyPicker } from './audience';
import { type Draft, keepDraft } from './drafts';
import { facebookLine } from './facebook';
import { type FlairChoice, flairPicker } from './flairs';
import { pollEditor } from './poll-editor';
import { posted, sendPost, shareOwnGame } from './share-game';
import { tagBtn } from './tag-friends';

const FOCUS_MS = 50;

/** What a composer holds beside its words, as it is kept with them. */
interface Held {
  poll: NewPoll | null;
  tags: FlairChoice;
  audience: Audience;
}

/** Where a player writes a post: to the feed, or to a group. */
export function composer(panel: Panel, group?: number | null): HTMLElement {
  const { state, options } = panel;
  // A group's composer is never folded into the bar, whatever the layout.
  const isBar = !group && (options.phone || options.layout === 'page');
  const box = textBox(Boolean(group), isBar);
  const hint = h('p', { class: 'vs-hint', hidden: true });
  const videos = h('p', { class: 'vs-hint', hidden: true });
  const result = h('p', { class: 'vs-note vs-err', 'aria-live': 'polite' });
  const poll = pollEditor();
  const tags = flairPicker();
  // The callback must not run while the picker is being built, since draft is assigned only
  // further down.
  const audience = privacyPicker(panel, () => draft.keep());
  const isForFriends = () => audience.read().privacy === 'friends' && !audience.read().group;

  // The Facebook tick is read at the click, so its latest state counts; a game shared to a group
  // is never marked for Facebook.
  const shareGame = () => shareOwnGame(panel, group, !group && state.alsoFb);
  const openPoll = () => {
    poll.toggle();
    draft.keep();
  };
  // Pictures go to all friends: from a group's composer they would go where nobody expects them.
  const canPostMedia = Boolean(!group && state.cfg?.media && state.cfg.media_post);
  const post = h('button', { type: 'button', class: 'vs-gold vs-sm', text: 'Post' });
  // A fieldset, so that disabling this one element locks every control in it while a post is being
  // sent.
  const rest = h(
    'fieldset',
    { class: 'vs-rest' },
    hint,
    videos,
    poll.el,
    tags.el,
    !group && audience.el,
    h(
      'div',
      { class: 'vs-row vs-postrow' },
      post,
      plain('🎮 Share a game', shareGame),
      plain('📊 Poll', openPoll),
      state.access?.friends && tagBtn(panel, box),
      canPostMedia && plain('📷 Photo / video', () => share()),
      !group && facebookTick(panel),
    ),
    result,
    !group && facebookLine(panel),
  );

  const extras = {
    read() {
      const held: Held = { poll: poll.read(), tags: tags.body(), audience: audience.read() };
      const { flair, genre } = held.tags;
      // Null means all is at its defaults, and lets the draft be removed once the box is empty
      // too. Genre is compared with null because 0 is a real choice, the first kind in the list.
      return held.poll || flair || genre !== null || !isForFriends() ? held : null;
    },
    restore(kept: unknown) {
      const held = kept as Held;
      if (held.poll) poll.restore(held.poll);
      tags.restore(held.tags);
      audience.restore(held.audience);
    },
  };
  // Words handed in through the panel's state serve the home feed only, and are taken out at once
  // so that the next drawing does not hand them in again.
  const given = group ? null : state.draft;
  if (given) {
    state.draft = null;
    // The box is not in the document until the caller has inserted what this function returns, so
    // the offer has to wait.
    setTimeout(() => offerKeyboard(box), FOCUS_MS);
  }
  const context = group ? `group.${group}` : 'feed';
  // This may call extras.restore straight away, so the poll, tag and audience controls must exist
  // by now.
  const draft: Draft = keepDraft(panel, box, context, hint, extras, given);
  // The draft goes last: clear() first stores whatever still waits for its timer. A save started
  // by the resets can then not fire later and overwrite an older draft that was brought back.
  const empty = () => {
    poll.clear();
    tags.clear();
    audience.reset();
    draft.clear();
  };
  const share = () => {
    // Runs of spaces and line breaks become one space, so "Look\n\n at this " is compared and
    // handed over as "Look at this".
    const oneLine = () => box.value.trim().replace(/\s+/g, ' ');
    // Pictures go to all friends, and so do the words with them. The question of a poll stays with its poll.
    const words = isForFriends() && !poll.read() ? oneLine() : '';
    mediaDialog(panel, 'post', words, () => {
      // Others may have been written since.
      if (oneLine() === words) empty();
    });
  };
  // Changes in the poll, tags and audience bubble up to here. The box lies outside the fieldset
  // and has its own listener in keepDraft.
  rest.addEventListener('input', () => draft.keep());
  // A kid's account gets the hint about video links only where media is switched on.
  const mayLink = state.access?.age !== 'kid' || state.cfg?.media;
  const watchVideos = () => {
    const text = mayLink ? videoHint(box.value) : '';
    videos.textContent = text;
    videos.hidden = !text;
  };
  box.addEventListener('input', watchVideos);
  // A draft put back by keepDraft fires no input event, so the hint is worked out once by hand.
  watchVideos();

  post.onclick = async () => {
    const text = box.value.trim();
    const choices = poll.body();
    // An empty string means no problem, and wipes the message of an earlier try as well.
    result.textContent = problemOf(text, choices);
    if (result.textContent) return;
    // What is typed while the words are on their way would be lost; the focus keeps the feed still.
    box.readOnly = true;
    rest.disabled = true;
    box.focus();
    // A group post carries group_id and no audience fields; any other post carries what the
    // audience picker gives. Without a poll, spreading null adds nothing, so the key is absent.
    const body = {
      text,
      ...(group ? { group_id: group } : audience.body()),
      ...tags.body(),
      ...(choices && { poll: choices }),
    };
    const reply = await sendPost(panel, body);
    // Unlocked before the reply is looked at: after a refusal the words, poll and tags are still
    // there to be sent again.
    box.readOnly = false;
    rest.disabled = false;
    if (!reply.ok) {
      result.textContent = errText(reply);
      return;
    }
    // The chosen group and the Facebook wish must be read before empty(), which resets the
    // audience. Only a post for all friends goes on to Facebook, even if the tick was set.
    const { group: chosen } = audience.read();
    const alsoFb = state.alsoFb && !group && isForFriends();
    // Asked for each post anew.
    state.alsoFb = false;
    empty();
    await posted(panel, reply.j, chosen ? `Posted in “${chosen.name}”!` : 'Posted!', alsoFb);
  };

  if (!isBar) return h('section', { class: 'vs-card vs-composer' }, box, rest);
  // The bar starts unfolded when folding would conceal something: words brought back, news of the
  // last Facebook share, or an open poll.
  rest.hidden = !box.value && !state.fbAfter && poll.el.hidden;
  return bar(panel, box, rest, shareGame, canPostMedia ? share : null);
}

function textBox(isGroup: boolean, isBar: boolean): HTMLTextAreaElement {
  const ask = isGroup ? 'Write to the group…' : 'What are you making?';
  return h('textarea', {
    rows: isBar ? 1 : 2,
    maxlength: POST_MAX,
    placeholder: isBar ? 'What’s on your mind?' : ask,
    'aria-label': isBar ? 'What’s on your mind? New post' : 'New post',
    // By it typing goes on in the other layout's box.
    'data-act': 'postText',
  });
}

function plain(text: string, click: () => unknown, look = 'vs-sm'): HTMLElement {
  return h('button', { type: 'button', class: look, text, on: { click } });
}

function problemOf(text: string, poll: NewPoll | null): string {
  if (!text) return 'Write a question or message before posting.';
  return poll && !isPoll(poll.options) ? POLL_PROBLEM : '';
}

/**
 * The tick lives in panel.state, so it outlasts a redraw of the composer until a post is sent.
 */
function facebookTick({ state }: Panel): HTMLElement {
  const tick = h('input', { type: 'checkbox' });
  tick.checked = state.alsoFb;
  tick.onchange = () => {
    state.alsoFb = tick.checked;
  };
  return h(
    'label',
    { class: 'vs-tick', title: 'After posting, open Facebook to share this post too' },
    tick,
    '📘 Also share to Facebook',
  );
}

/** One line and a few quick ways to share; the rest unfolds when the player begins to write. */
function bar(
  panel: Panel,
  box: HTMLTextAreaElement,
  rest: HTMLFieldSetElement,
  shareGame: () => unknown,
  shareMedia: (() => void) | null,
): HTMLElement {
  const { state, options } = panel;
  // Nothing folds it again; only a newly drawn composer starts folded.
  const unfold = () => {
    rest.hidden = false;
  };
  box.addEventListener('focus', unfold);
  box.addEventListener('input', unfold);
  const picture = h('button', {
    type: 'button',
    class: 'vs-icon vs-ghost',
    'aria-label': 'Add a picture',
    text: '🖼️',
    title: shareMedia ? 'Photo / video' : 'Share a game picture',
    on: { click: shareMedia ?? shareGame },
  });
  // Held in a const, so that the check below still counts for TypeScript inside the click handler.
  const { onMyGames } = options;
  const quick = 'vs-flat vs-grow';
  return h(
    'section',
    { class: 'vs-card vs-composer vs-mind' },
    h('div', { class: 'vs-mindrow' }, avatar(state.me?.avatar, 'sm'), box, picture),
    rest,
    h(
      'div',
      { class: 'vs-quick' },
      plain('🎮 Build a game', () => buildSheet(panel), quick),
      plain('📣 Share a game', shareGame, quick),
      onMyGames && plain('📂 My games', () => onMyGames(), quick),
    ),
  );
}
