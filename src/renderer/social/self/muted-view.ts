/*
 * Lists the people whose posts are muted or snoozed, with a button on each to undo it. `draw`
 * loads the list once, and from then on each row looks after itself: it sends the request, shows
 * its own error and leaves the page on success. When the last row goes, the panel renders again,
 * which brings up the message for an empty list.
 */
import type { MutedPerson } from '../../../common/social/self';
import { h } from '../../elements';
import { avatar } from '../frame/avatar';
import { errText, flash, note } from '../frame/notes';
import { subHead } from '../frame/pieces';
import type { Panel, View } from '../panel';

/** Whose posts stay out of the feed. */
export const mutedView: View = {
  tab: 'me',
  async draw(panel) {
    const { body } = panel;
    body.append(subHead(panel, '🔇 Muted in my feed', 'privacy'));
    const reply = await panel.call('/social/mutes');
    // The player may have gone to another view during the request.
    if (!panel.shows('muted')) return;
    if (!reply.ok) {
      body.append(note(errText(reply), 'vs-err'));
      return;
    }
    const muted = reply.j.muted ?? [];
    body.append(
      note(
        'Their posts stay out of your home feed. They aren’t told, and you’re still friends. Snoozes end by themselves after 30 days.',
      ),
      muted.length
        ? h(
            'div',
            { class: 'vs-list' },
            muted.map((person) => row(panel, person)),
          )
        : note('Nobody is muted. Tap ⋯ on a post to snooze or mute someone.', 'vs-empty'),
    );
  },
};

function row(
  panel: Panel,
  { username, display_name, avatar: face, until }: MutedPerson,
): HTMLElement {
  const name = display_name || username;
  // Without `until` the mute has no end and the row says so. The empty list of locales means the
  // browser's own date style.
  const day = until && new Date(until).toLocaleDateString([], { month: 'short', day: 'numeric' });
  const problem = h('small', { class: 'vs-err', 'aria-live': 'polite' });
  const unmute = h('button', {
    type: 'button',
    class: 'vs-sm',
    'aria-label': `Unmute ${name}`,
    text: 'Unmute',
  });
  unmute.onclick = async () => {
    // Off while the request runs; a failure turns it on again, and a success removes the row with
    // it.
    unmute.disabled = true;
    const reply = await panel.call('/social/unmute', { method: 'POST', body: { username } });
    if (!reply.ok) {
      problem.textContent = errText(reply);
      unmute.disabled = false;
      return;
    }
    // Read before `remove`, since an element taken off the page no longer has a parent.
    const list = item.parentElement;
    item.remove();
    if (list && !list.hasChildNodes()) await panel.render();
    flash(panel, reply.j.text);
  };
  const item = h(
    'div',
    { class: 'vs-item', 'data-user': username },
    avatar(face),
    h(
      'span',
      { class: 'vs-words' },
      h('b', { text: name }),
      h('small', { text: day ? `Snoozed until ${day}` : 'Muted until you unmute' }),
      problem,
    ),
    unmute,
  );
  return item;
}
