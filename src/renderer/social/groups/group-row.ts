/*
 * Turns a group's summary into a list row whose words are a button that opens the group.
 */
import type { GroupSummary } from '../../../common/social/groups';
import { h } from '../../elements';
import { gavatar } from '../frame/avatar';
import type { Panel } from '../panel';

export const membersText = (count: number): string =>
  `${count} ${count === 1 ? 'member' : 'members'}`;

/** One group in a list: the way to it, and behind that what `extra` brings. */
export function groupRow(
  panel: Panel,
  { id, name, avatar, members, privacy }: GroupSummary,
  ...extra: (Node | string | null | undefined | false)[]
): HTMLElement {
  // One member and privacy 'invite' give "1 member · invite only".
  const line = membersText(members) + (privacy === 'invite' ? ' · invite only' : '');
  // Callers pass conditional pieces, so the falsy ones go first; a row left with none gets no
  // empty wrapper.
  const more = extra.filter((each) => !!each);
  return h(
    'div',
    { class: 'vs-item', 'data-group': id },
    gavatar(avatar),
    h(
      'button',
      { type: 'button', class: 'vs-words', on: { click: () => panel.show('group', id) } },
      h('b', { text: name }),
      h('small', { text: line }),
    ),
    more.length > 0 && h('span', { class: 'vs-groupmore' }, more),
  );
}
