/*
 * Draws the list of friends with a search field and a switch for each, and saves each press at
 * once. The heading stands before the server answers; the rest follows from its reply. Every row
 * keeps its own on or off state and reports the new total upwards, so a press changes its row and
 * the count line without drawing the screen anew.
 */
import type { CloseFriend } from '../../../common/social/friends';
import { h } from '../../elements';
import type { Panel, View } from '../panel';
import { avatar } from './avatar';
import { errText, note } from './notes';
import { subHead } from './pieces';

/** Who sees the stories that are for close friends only. */
export const closeFriendsView: View = {
  async draw(panel) {
    const head = subHead(panel, '⭐ Close friends', 'friends');
    head.querySelector('button')!.ariaLabel = 'Back to friends';
    panel.body.append(head);
    const reply = await panel.call('/social/close-friends');
    // The player may have gone to another screen during the wait, and this one must not write into
    // it.
    if (!panel.shows('close')) return;
    if (!reply.ok) {
      panel.body.append(note(errText(reply), 'vs-err'));
      return;
    }
    const { count = 0, people = [] } = reply.j;
    const counted = h('p', { class: 'vs-hint', 'aria-live': 'polite', text: countText(count) });
    panel.body.append(
      note(
        'Share a story to Close friends only and just these friends see it. Only you see this list, and nobody is told when you add or take them off.',
      ),
      counted,
    );
    if (people.length === 0) {
      panel.body.append(note('Add friends first, then pick your close friends here.', 'vs-empty'));
      return;
    }
    // The rows are built once and kept with their lowercase names, display name first, so that a
    // search can match either.
    const rows = people.map((person) => ({
      name: `${person.display_name} ${person.username}`.toLowerCase(),
      row: friendRow(panel, person, (now) => {
        counted.textContent = countText(now);
      }),
    }));
    const search = h('input', {
      type: 'search',
      placeholder: 'Search your friends',
      'aria-label': 'Search your friends',
    });
    // Hiding rows instead of rebuilding them keeps what was switched meanwhile. " Mi " becomes
    // "mi" and finds "mia"; an empty field matches every row.
    search.oninput = () => {
      const typed = search.value.trim().toLowerCase();
      for (const { name, row } of rows) row.hidden = !name.includes(typed);
    };
    panel.body.append(
      h('div', null, search),
      h(
        'div',
        { class: 'vs-list' },
        rows.map(({ row }) => row),
      ),
    );
  },
};

function countText(count: number): string {
  if (count === 0) return 'Nobody on your list yet';
  return `${count} ${count === 1 ? 'person' : 'people'} on your list`;
}

function friendRow(
  panel: Panel,
  { username, display_name, avatar: face, close }: CloseFriend,
  onCount: (count: number) => void,
): HTMLElement {
  // Changes only after the server has agreed, so a failed press leaves the button as it was.
  let on = close;
  const problem = h('small', { class: 'vs-err', 'aria-live': 'polite' });
  const toggle = h('button', { type: 'button', 'data-act': 'toggleClose', 'data-user': username });
  const label = () => {
    toggle.textContent = on ? '⭐ On list' : '➕ Add';
    toggle.ariaPressed = String(on);
    toggle.ariaLabel = on
      ? `Take ${display_name} off Close friends`
      : `Add ${display_name} to Close friends`;
  };
  toggle.onclick = async () => {
    // Off until the reply comes: a second press would send the same `!on` again.
    toggle.disabled = true;
    const reply = await panel.call('/social/close-friends', {
      method: 'POST',
      body: { username, on: !on },
    });
    toggle.disabled = false;
    // A success also clears the error of an earlier try.
    problem.textContent = reply.ok ? '' : errText(reply);
    if (!reply.ok) return;
    on = !on;
    label();
    // The total comes from the server rather than from adding one here, so it also takes in
    // changes made elsewhere.
    onCount(reply.j.count);
  };
  label();
  return h(
    'div',
    { class: 'vs-item' },
    avatar(face),
    h('span', { class: 'vs-words' }, h('b', { text: display_name }), problem),
    toggle,
  );
}
