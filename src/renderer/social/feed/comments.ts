/*
 * Draws the comments of a post as threads one level deep, with the tools of each comment and the
 * area for writing. The writing area is made first, because its replyTo is handed to the top-level
 * comments as their reply action. It keeps the comment being answered together with the draft, so
 * both can come back after a redraw. Sending locks the area, and success clears the draft before
 * the panel renders the post anew.
 */
import { COMMENT_MAX, type Comment, type PostPage } from '../../../common/social/feed';
import { h } from '../../elements';
import { age } from '../frame/age';
import { avatar } from '../frame/avatar';
import { confirmDo, editDialog } from '../frame/dialogs';
import { shownBefore } from '../frame/drawing';
import { errText, note } from '../frame/notes';
import { report2 } from '../frame/report';
import { sendOnce } from '../frame/send-once';
import type { Panel } from '../panel';
import { commentActions } from './comment-actions';
import { keepDraft } from './drafts';
import { previews } from './link-previews';
import { removeTag } from './post-menu';
import { richText, whyPlain } from './rich-text';
import { tagBtn } from './tag-friends';

const PLACEHOLDER = 'Write something kind…';

/** What others say to a post, and the place to say something oneself. */
export function commentsOf(panel: Panel, post: PostPage): HTMLElement[] {
  const writing = post.can_comment ? writingArea(panel, post) : null;
  const list = h('div', { class: 'vs-commentlist' });
  for (const comment of post.comments.filter(({ parent_id }) => !parent_id)) {
    const replies = post.comments.filter(({ parent_id }) => parent_id === comment.id);
    list.append(commentEl(panel, comment, writing?.replyTo));
    // Replies are drawn without an onReply, so they have no reply button and a thread cannot go
    // deeper.
    if (replies.length > 0) {
      list.append(
        h(
          'div',
          { class: 'vs-replies' },
          replies.map((reply) => commentEl(panel, reply)),
        ),
      );
    }
  }
  // Hidden comments are mentioned first, even when the list is empty, since "No comments yet"
  // could then be untrue.
  if (post.comments_hidden) {
    list.append(note('Some comments are hidden. You only see comments from your friends.'));
  } else if (post.comments.length === 0) list.append(note('No comments yet.'));
  return [h('h3', { text: '💬 Comments' }), list, writing?.el ?? note(whyClosed(panel, post))];
}

/**
 * Gives the first reason that fits: a pending post comes before a mute, and both before the
 * general rule for the player's age.
 */
function whyClosed({ state }: Panel, { pending, muted }: PostPage): string {
  if (pending) return 'A mod looks at this post first.';
  if (muted) return 'A mod muted you in this group for now.';
  return state.access?.age === 'kid'
    ? 'You can comment on your friends’ posts.'
    : 'Only friends can comment here.';
}

function commentEl(
  panel: Panel,
  comment: Comment,
  onReply?: (comment: Comment) => void,
): HTMLElement {
  const { author, at, edited_at: edited } = comment;
  // Falls back to the username when the display name is empty. The link to the profile goes by
  // username in either case.
  const name = author.display_name || author.username;
  return h(
    'div',
    { class: 'vs-comment', 'data-comment': comment.id },
    avatar(author.avatar, 'sm', author.online),
    h(
      'div',
      { class: 'vs-commentbody' },
      h(
        'div',
        { class: 'vs-bubble' },
        h('button', {
          type: 'button',
          class: 'vs-bare vs-half',
          text: name,
          on: { click: () => panel.show('profile', author.username) },
        }),
        richText(panel, 'p', 'vs-text', comment.text, comment.mentions),
        whyPlain(comment),
      ),
      previews(panel, comment.text),
      h(
        'div',
        { class: 'vs-commentfoot' },
        h('small', null, age(at), edited ? ' · edited' : ''),
        commentActions(panel, comment, onReply),
        h('div', { class: 'vs-commenttools' }, commentTools(panel, comment)),
      ),
    ),
  );
}

/**
 * Tools that do not apply come back as a falsy value in their place. One's own comment cannot be
 * reported.
 */
function commentTools(panel: Panel, comment: Comment): (HTMLElement | false)[] {
  const { id, author } = comment;
  const send = (what: 'edit' | 'delete', body: object) =>
    panel.call(`/social/comments/${id}/${what}`, { method: 'POST', body });
  const tool = (text: string, title: string, click: () => unknown) =>
    h('button', {
      type: 'button',
      class: 'vs-flat',
      title,
      'aria-label': title,
      text,
      on: { click },
    });
  const edit = () =>
    editDialog(panel, 'Edit comment', comment.text, COMMENT_MAX, (text) => send('edit', { text }));
  const remove = () =>
    confirmDo(panel, 'Delete this comment?', 'It goes away for everyone.', '🗑 Delete', async () => {
      const reply = await send('delete', {});
      // Renders after a refusal too, passing the reason along; after a success it passes null.
      await panel.render(reply.ok ? null : errText(reply));
    });
  return [
    !comment.mine &&
      tool('⚑', 'Report this comment', () =>
        report2(panel, 'comment', id, 'this comment', author.username),
      ),
    comment.can_edit && tool('✏️', 'Edit comment', edit),
    comment.tagged_me && tool('🏷️', 'Remove my tag', () => removeTag(panel, 'comment', id)),
    comment.can_delete && tool('🗑', 'Delete comment', remove),
  ];
}

function writingArea(
  panel: Panel,
  { id: postId, comments }: PostPage,
): { el: HTMLElement; replyTo(comment: Comment): void } {
  const box = h('textarea', {
    rows: 2,
    maxlength: COMMENT_MAX,
    placeholder: PLACEHOLDER,
    'aria-label': 'Comment',
  });
  const problem = h('p', { class: 'vs-note vs-err', 'aria-live': 'polite' });
  const hint = h('p', { class: 'vs-hint', hidden: true });

  // The comment being answered, or undefined for a comment on the post itself. Change it only
  // through answer, so that the bar, the placeholder and the parent_id sent stay in agreement.
  let parent: Comment | undefined;
  const whom = h('span', { class: 'vs-said' });
  const cancel = h('button', {
    type: 'button',
    class: 'vs-icon vs-ghost',
    'aria-label': 'Cancel reply',
    text: '✕',
  });
  const bar = h('div', { class: 'vs-replybar', hidden: true }, whom, cancel);
  // With undefined the bar is hidden, so the name written into it does not matter then.
  const answer = (to: Comment | undefined) => {
    const name = to?.author.display_name || to?.author.username;
    parent = to;
    bar.hidden = !to;
    whom.textContent = `↩ Replying to ${name}`;
    box.placeholder = to ? `Reply to ${name}…` : PLACEHOLDER;
  };
  // The id of the answered comment is stored with the words, not the comment itself, because a
  // redraw may bring new objects.
  const draft = keepDraft(panel, box, `comment.${postId}`, hint, {
    read: () => parent?.id,
    restore(kept) {
      // Whoever comes back to no words has nothing to go on with.
      const isShown = shownBefore(panel)?.querySelector('.vs-replybar:not([hidden])');
      // If the kept comment is no longer in the list, find gives undefined and the words become an
      // ordinary comment.
      if (box.value || isShown) answer(comments.find(({ id }) => id === kept));
    },
  });
  cancel.onclick = () => {
    answer(undefined);
    // Nothing was typed here, so the draft is kept by hand; otherwise the dropped parent could
    // come back with it.
    draft.keep();
  };

  const send = h('button', { type: 'button', class: 'vs-gold', text: 'Send' });
  const tag = tagBtn(panel, box);
  // What is typed while the words are on their way would be lost with the next paint.
  const el = h(
    'fieldset',
    { class: 'vs-commentbox' },
    problem,
    hint,
    bar,
    box,
    h('div', { class: 'vs-row vs-end' }, tag, send),
  );
  send.onclick = async () => {
    // A text of spaces alone is not sent. The trimmed form is also what the search below compares
    // with.
    const text = box.value.trim();
    if (!text) return;
    // Disabling the fieldset locks the box, the tag button and Send at once, which also stops a
    // second click from sending twice.
    el.disabled = true;
    problem.textContent = '';
    const body = parent ? { text, parent_id: parent.id } : { text };
    const path = `/social/posts/${postId}` as const;
    const reply = await sendOnce(panel, `${path}/comments`, body, path, ({ post }, isNew) => {
      // The same words may already stand under this post from the same player, so being mine and
      // equal is not enough: the comment must be new as well.
      const comment = post?.comments.find((each) => each.mine && isNew(each) && each.text === text);
      return comment && { comment };
    });
    // Unlocked after a refusal as well, with the words still in the box for another try.
    el.disabled = false;
    if (!reply.ok) {
      problem.textContent = errText(reply);
      // Locking the box can drop the focus to the body. It is given back only if nothing else has
      // taken it meanwhile.
      if (document.activeElement === document.body) box.focus();
      return;
    }
    // Cleared before the render, or the new box would be filled with the words just sent.
    draft.clear();
    // The player may have left the post while waiting; the view they are on now needs no redraw.
    if (panel.shows('post')) await panel.render();
  };
  return {
    el,
    // Runs from the reply button of a top-level comment. The draft is kept at once, so the chosen
    // parent is stored even before a word is typed.
    replyTo(comment) {
      answer(comment);
      draft.keep();
      box.focus();
    },
  };
}
