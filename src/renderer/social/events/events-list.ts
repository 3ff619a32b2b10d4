/*
 * Loads the events and puts a button for a new one and a card for each event into the panel.
 * Without a group it may also fetch the player's groups, which the dialog offers as audience.
 */
import { button, h } from '../../elements';
import { errText, note } from '../frame/notes';
import type { Panel } from '../panel';
import { eventCard } from './event-card';
import { eventDialog } from './event-dialog';

/** All events for the player, or those of one group, and a way to plan one. */
export async function eventsList(panel: Panel, groupId?: number | null): Promise<void> {
  const { body, state } = panel;
  const { view } = state;
  const reply = await panel.call(groupId ? `/social/events?group=${groupId}` : '/social/events');
  const { note: why, events = [], can_group } = reply.j;
  // The groups are asked for only when the dialog could offer them: not for a single group's list,
  // nor after a refusal or a note.
  const offersGroups = reply.ok && !why && !groupId && can_group;
  const own = offersGroups ? await panel.call('/social/groups') : null;
  // The player may have moved to another view during the requests, and the body would then belong
  // to that one.
  if (!panel.shows(view)) return;
  if (!reply.ok || why) {
    body.append(reply.ok ? note(why ?? '') : note(errText(reply), 'vs-err'));
    return;
  }
  // If only the groups fail to load, the events still show and the dialog offers friends alone.
  const groups = own?.ok ? (own.j.groups ?? []) : [];
  const plan = () => eventDialog(panel, groupId, groups);
  body.append(
    button('➕ New event', plan, 'vs-gold'),
    ...(events.length > 0
      ? events.map((event) => eventCard(panel, event))
      : [nothing(groupId ? 'for the group' : 'with your friends')]),
  );
}

const nothing = (who: string) =>
  h(
    'div',
    { class: 'vs-empty' },
    h('span', { class: 'vs-sign', 'aria-hidden': 'true', text: '📅' }),
    h('p', { text: `No events yet. Plan a play night or a game jam ${who}!` }),
  );
