/*
 * Fills a slot given by the caller with people the player may know, each with a button to add and
 * one to hide. The heading and the list are added together after the reply, so a failure or an
 * empty answer leaves the slot as it was.
 */
import type { Suggestion } from '../../../common/social/friends';
import { h } from '../../elements';
import { errText, flash } from '../frame/notes';
import type { Panel } from '../panel';
import { personRow } from './person-row';

/** "People you may know". Nobody under 13 is shown any, or is ever among them. */
export async function suggestions(panel: Panel, slot: HTMLElement): Promise<void> {
  // Any other age, an unknown one included, ends here before the server is asked.
  if (panel.state.access?.age !== 'teen') return;
  const reply = await panel.call('/social/suggestions');
  const { suggestions: people = [] } = reply.j;
  if (!reply.ok || people.length === 0) return;
  slot.append(
    h('h3', { text: '✨ People you may know' }),
    h(
      'div',
      { class: 'vs-list' },
      people.map((person) => row(panel, person)),
    ),
  );
}

function row(panel: Panel, person: Suggestion): HTMLElement {
  const { username, display_name, why } = person;
  const add = h('button', {
    type: 'button',
    class: 'vs-sm',
    'data-act': 'addSuggested',
    text: '➕ Add',
  });
  add.onclick = async () => {
    add.disabled = true;
    const reply = await panel.call('/social/friends/request', {
      method: 'POST',
      body: { username },
    });
    // Stays off once the request is sent, and comes back on after a failure.
    add.disabled = reply.ok;
    if (reply.ok) add.textContent = 'Sent';
    else flash(panel, errText(reply), 'vs-err');
  };
  const hide = h('button', {
    type: 'button',
    class: 'vs-icon vs-ghost',
    title: 'Not now',
    'aria-label': `Hide ${display_name}`,
    text: '✕',
  });
  hide.onclick = async () => {
    hide.disabled = true;
    await panel.call('/social/suggestions/hide', { method: 'POST', body: { username } });
    // `made` is assigned further down, which works because this runs only on a press, when the row
    // exists.
    made.remove();
  };
  const made = personRow(panel, person, why, add, hide);
  return made;
}
