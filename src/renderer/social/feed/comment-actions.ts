/*
 * Draws the row of actions under a comment and redraws it after a reaction. The comment object is
 * the shared state: send writes the server's counts and the player's own reaction into it, and
 * paint and pick read them from there. A full repaint leaves out the picker, so choosing a
 * reaction in it also closes it.
 */
import type { Comment, ReactionKind } from '../../../common/social/feed';
import { REACTS } from '../../../common/social/people';
import { h } from '../../elements';
import { redraw } from '../frame/keep-place';
import { flash } from '../frame/notes';
import type { Panel } from '../panel';
import { react } from './react-bar';

/** What one can do with a comment in one tap: like it, react otherwise, answer it. */
export function commentActions(
  panel: Panel,
  comment: Comment,
  onReply?: (comment: Comment) => void,
): HTMLElement {
  const row = h('div', { class: 'vs-commentacts' });

  // The picker calls this quietly: a failure gives no message, but the row is still painted. The
  // main button calls it aloud: a failure is flashed and the row stays as it stands.
  async function send(kind: ReactionKind | '', isQuiet: boolean): Promise<void> {
    const reply = await react(panel, 'comment', comment.id, kind);
    if ('error' in reply) {
      if (!isQuiet) flash(panel, reply.error, 'vs-err');
    } else {
      comment.reactions = reply.reactions;
      comment.my_reaction = reply.my_reaction;
    }
    if (isQuiet || !('error' in reply)) paint();
  }

  const pick = (): HTMLElement =>
    h(
      'div',
      { class: 'vs-commentpick' },
      REACTS.map(([kind, emoji, label]) => {
        // Read when the picker is opened, so the pressed mark fits the latest reply.
        const isMine = comment.my_reaction === kind;
        return h('button', {
          type: 'button',
          class: 'vs-flat',
          title: label,
          'aria-label': label,
          text: emoji,
          'aria-pressed': isMine ? 'true' : 'false',
          on: { click: () => send(isMine ? '' : kind, true) },
        });
      }),
    );

  function paint(): void {
    const mine = REACTS.find(([kind]) => kind === comment.my_reaction);
    // Without a reaction of one's own the button borrows the first entry of REACTS, while its
    // click sends 'like'. The two agree only as long as 'like' stands first there.
    const [, emoji, label] = mine ?? REACTS[0];
    const more = h('button', {
      type: 'button',
      class: 'vs-flat',
      'aria-label': 'More reactions',
      text: '😀+',
    });
    more.onclick = () => {
      // The same button opens and closes the picker, and the row itself tells whether it is open.
      const open = row.querySelector('.vs-commentpick');
      if (open) open.remove();
      else row.append(pick());
    };
    // Kinds that are absent or at zero yield nothing. With 3 of the first kind and none of the
    // others, a single sign with a 3 is left.
    const counts = REACTS.flatMap(([kind, sign]) => {
      const count = comment.reactions[kind] ?? 0;
      return count > 0 ? `${sign} ${count}` : [];
    });
    const main = h('button', {
      type: 'button',
      class: 'vs-flat',
      text: `${emoji} ${label}`,
      'aria-pressed': mine ? 'true' : 'false',
      on: { click: () => send(mine ? '' : 'like', false) },
    });
    // The counts do not depend on can_react, so those who may not react still see them.
    redraw(
      row,
      ...(comment.can_react ? [main, more] : []),
      ...(comment.can_reply && onReply
        ? [
            h('button', {
              type: 'button',
              class: 'vs-flat',
              text: '↩ Reply',
              on: { click: () => onReply(comment) },
            }),
          ]
        : []),
      ...(counts.length > 0
        ? [h('span', { class: 'vs-hint', text: counts.join('\u00a0\u00a0') })]
        : []),
    );
  }
  paint();
  return row;
}
