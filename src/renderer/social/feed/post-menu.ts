/*
 * Opens a dialog with the actions the viewer has on a post and carries them out. The rows are
 * worked out from the post's own fields each time the menu opens, so an action that updates the
 * post in place shows up at the next opening. Most changes go through one helper that closes the
 * menu, waits for the server and draws the screen anew. Saving and moving to a folder change just
 * the post object and leave the screen as it is.
 */
import type { ReplyOf } from '../../../common/server-reply';
import { CAPTION_MAX, POST_MAX, type Post } from '../../../common/social/feed';
import { h } from '../../elements';
import { closeLayer, confirmDo, dialog, editDialog } from '../frame/dialogs';
import { errText, flash } from '../frame/notes';
import { report2 } from '../frame/report';
import { sendToChat } from '../messages/send-to-chat';
import type { Panel } from '../panel';
import { block } from '../people/block-and-report';
import { moveDlg } from '../saved/move-to-folder';
import { saveIt } from '../saved/save';
import { tagDialog } from './flairs';

/**
 * The class name takes the place of the usual one and isn't added to it, so it has to bring the
 * whole look of the button.
 */
type Entry = [label: string, press: () => unknown, className?: string];

const SNOOZE_DAYS = 30;

/** Everything that one can do with a post besides reading it. */
export function postMenu(panel: Panel, post: Post): void {
  const cancel = h('button', {
    type: 'button',
    text: 'Cancel',
    on: { click: () => closeLayer(panel) },
  });
  const buttons = entries(panel, post).map(([text, press, look]) =>
    h('button', { type: 'button', class: look ?? 'vs-choice', text, on: { click: press } }),
  );
  dialog(panel, 'Post', h('div', { class: 'vs-postmenu' }, buttons, cancel));
}

function entries(panel: Panel, post: Post): Entry[] {
  const { id, author, group, mine, kind, privacy } = post;
  const { username } = author;
  const name = author.display_name || username;
  const isTagged = post.flair || post.genre;
  // The request starts as soon as this is called. Where its promise is passed to andRepaint, it is
  // already on its way when the menu closes.
  const send = <Path extends string>(path: Path, body: object) =>
    panel.call(path, { method: 'POST', body });
  // The order here is the order in the menu. A row whose condition fails leaves a falsy value
  // behind, which the filter at the end drops.
  const rows: (Entry | false | null | undefined)[] = [
    !mine && ['⚑ Report post', () => report2(panel, 'post', id, 'this post', username)],
    !mine && [`🚫 Block @${username}`, () => block(panel, username)],
    !mine && [
      `💤 Snooze ${name} for ${SNOOZE_DAYS} days`,
      () => muteAuthor(panel, username, SNOOZE_DAYS),
    ],
    !mine && [`🔇 Mute ${name}’s posts`, () => muteAuthor(panel, username, 0)],
    panel.state.access?.messages &&
      kind !== 'media' && [
        '💬 Send in a chat',
        () => {
          closeLayer(panel);
          void sendToChat(panel, { kind: 'post', id, name: `${name}’s post` });
        },
      ],
    [post.saved ? '🔖 Remove from Saved' : '🔖 Save post', () => savePost(panel, post)],
    post.saved && ['📁 Move to folder', () => movePost(panel, post)],
    post.can_pin &&
      group && [
        post.pinned ? '📌 Unpin' : '📌 Pin to the top',
        () =>
          andRepaint(
            panel,
            send(`/social/groups/${group.id}/pin`, { post_id: id, on: !post.pinned }),
          ),
      ],
    post.tagged_me && ['🏷️ Remove my tag', () => removeTag(panel, 'post', id)],
    mine &&
      !group && [
        privacy === 'me' ? '👫 Show to friends' : '🔒 Make it Only me',
        () =>
          andRepaint(
            panel,
            send(`/social/posts/${id}/privacy`, { privacy: privacy === 'me' ? 'friends' : 'me' }),
            ({ text }) => text,
          ),
      ],
    mine &&
      kind !== 'media' && [isTagged ? '🏷️ Change tag' : '🏷️ Add a tag', () => tagDialog(panel, post)],
    post.can_edit && [
      '✏️ Edit post',
      () =>
        editDialog(
          panel,
          'Edit post',
          post.text,
          kind === 'media' ? CAPTION_MAX : POST_MAX,
          (text) => send(`/social/posts/${id}/edit`, { text }),
        ),
    ],
    post.can_delete && [`🗑 Delete ${whatIs(post)}`, () => askDelete(panel, post), 'vs-red'],
  ];
  // The double negation makes this a plain test for truth, from which TypeScript can tell that
  // only entries remain.
  return rows.filter((row) => !!row);
}

/** Closes the menu, waits for the answer and draws the screen anew, with what went wrong on top. */
async function andRepaint<Reply>(
  panel: Panel,
  sent: Promise<ReplyOf<Reply>>,
  news?: (reply: Reply) => string,
): Promise<void> {
  closeLayer(panel);
  const reply = await sent;
  // Drawn anew after a failure too, with the error on top. The news waits until the drawing is
  // done.
  await panel.render(reply.ok ? null : errText(reply));
  const text = reply.ok && news?.(reply.j);
  if (text) flash(panel, text);
}

async function savePost(panel: Panel, post: Post): Promise<void> {
  closeLayer(panel);
  // Asks for the opposite of the current state, but the post then takes the state that the server
  // reports.
  const reply = await saveIt(panel, 'post', post.id, !post.saved);
  if (!reply.ok) {
    flash(panel, errText(reply), 'vs-err');
    return;
  }
  post.saved = reply.j.saved;
  // Saved once more, it begins without a folder.
  post.folder_id = null;
  flash(panel, reply.j.text);
}

function movePost(panel: Panel, post: Post): Promise<void> {
  // The chosen folder is written back to the post, so the next move starts from it without a new
  // load of the feed.
  return moveDlg(panel, 'post', post.id, post.folder_id, (folder) => {
    post.folder_id = folder;
  });
}

/** Keeps an author's posts out of the home feed for some days, or with 0 until that is undone. */
async function muteAuthor(panel: Panel, username: string, days: number): Promise<void> {
  // The reply's text may be missing; `trim` then takes off the space that would stand before
  // "Undo".
  await andRepaint(
    panel,
    panel.call('/social/mute', { method: 'POST', body: { username, days } }),
    ({ text }) => `${text ?? ''} Undo any time in Menu → Muted in my feed.`.trim(),
  );
}

/** Takes the viewer's own name out of what a friend has written. */
export async function removeTag(
  panel: Panel,
  kind: 'post' | 'comment' | 'game',
  id: number | string,
): Promise<void> {
  // The kind goes along with the id, so one request serves posts, comments and games alike.
  const sent = panel.call('/social/tags/remove', { method: 'POST', body: { kind, id } });
  await andRepaint(panel, sent, ({ text }) => text);
}

function whatIs({ kind, media }: Post): 'post' | 'reel' | 'video' | 'picture' {
  if (kind !== 'media') return 'post';
  // Asked before the media kind, so that a reel isn't called a video. Whatever is neither a reel
  // nor a video counts as a picture.
  if (media?.reel) return 'reel';
  return media?.kind === 'video' ? 'video' : 'picture';
}

function askDelete(panel: Panel, post: Post): void {
  const what = whatIs(post);
  const erased = post.kind === 'media' ? ` and the ${what} is erased` : '';
  // Somebody who may delete another person's post gets the shorter text, without the word on
  // erased media.
  const text = post.mine
    ? `It comes off every feed${erased}. This can’t be undone.`
    : 'It goes away for everyone.';
  confirmDo(panel, `Delete this ${what}?`, text, '🗑 Delete', async () => {
    const reply = await panel.call(`/social/posts/${post.id}/delete`, { method: 'POST', body: {} });
    // After a deletion the post's own page has nothing left to show, so the feed opens instead.
    // Other screens are drawn again where they are, and so is the post's page when the deletion
    // failed, with the error on top.
    if (reply.ok && panel.state.view === 'post') await panel.show('feed');
    else await panel.render(reply.ok ? null : errText(reply));
    // Comes after the change of screen and puts the first letter in capitals: "reel" gives "Reel
    // deleted."
    if (reply.ok) flash(panel, `${what[0]!.toUpperCase()}${what.slice(1)} deleted.`);
  });
}
