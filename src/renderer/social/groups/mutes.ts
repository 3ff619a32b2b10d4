/*
 * Words the end of a mute, and sends the request that starts or lifts one. Both ways use the same
 * `mute` action: `for` holds either `off` or a key from `MUTES`.
 */
import { type GroupDetail, type GroupMember, MUTES } from '../../../common/social/groups';
import { button, h } from '../../elements';
import { closeLayer, dialog } from '../frame/dialogs';
import type { Panel } from '../panel';
import { act } from './act';

/** When a mute ends: the time, with its day when that is not today. */
export function untilText(t: number, now = new Date()): string {
  const end = new Date(t);
  const time = end.toLocaleTimeString([], { hour: 'numeric', minute: '2-digit' });
  // Both days are taken in the local time zone. An end at 00:30 seen at 23:50 falls on the next
  // day, so it gets its day although it is 40 minutes off.
  if (end.toDateString() === now.toDateString()) return time;
  const day = end.toLocaleDateString([], { weekday: 'short', month: 'short', day: 'numeric' });
  return `${day} ${time}`;
}

/** Lets somebody write again at once, or asks for how long they cannot. */
export function muteDialog(
  panel: Panel,
  { id, name }: GroupDetail,
  { username, display_name }: GroupMember,
  muted: boolean,
): Promise<void> | undefined {
  // Lifting a mute needs no length, so no dialog opens.
  if (muted) return act(panel, id, 'mute', { username, for: 'off' });
  const choose = (key: string) => {
    closeLayer(panel);
    return act(panel, id, 'mute', { username, for: key });
  };
  dialog(
    panel,
    `Mute ${display_name}?`,
    h('p', {
      text: `They can still read and react, but can’t post, comment or chat in ${name} until the time is up.`,
    }),
    h(
      'div',
      { class: 'vs-row vs-even' },
      MUTES.map(([key, label]) => button(label, () => choose(key))),
    ),
    h(
      'div',
      { class: 'vs-row vs-end' },
      button('Cancel', () => closeLayer(panel)),
    ),
  );
}
