/*
 * Builds a list row for a person: face, a button with the name that opens the profile, and
 * whatever actions the caller passes in.
 */
import type { PersonSummary } from '../../../common/social/people';
import { h } from '../../elements';
import { avatar } from '../frame/avatar';
import type { Panel } from '../panel';

/**
 * Just the fields a row needs, so that callers can pass fuller or smaller records of a person.
 */
export type Person = Pick<PersonSummary, 'username' | 'display_name' | 'avatar' | 'online'>;

/** Somebody in a list: a way to their profile, and what can be done about them. */
export function personRow(
  panel: Panel,
  { username, display_name, avatar: face, online }: Person,
  line: string | null,
  ...actions: (Node | null | undefined | false)[]
): HTMLElement {
  // A null line gives way to the username, but an empty one stays empty. The box for actions is
  // left out when all of them are absent.
  return h(
    'div',
    { class: 'vs-item', 'data-user': username },
    avatar(face, null, online),
    h(
      'button',
      { type: 'button', class: 'vs-words', on: { click: () => panel.show('profile', username) } },
      h('b', { text: display_name || username }),
      h('small', { text: line ?? `@${username}` }),
    ),
    actions.some(Boolean) && h('span', { class: 'vs-rowbtns' }, actions),
  );
}
