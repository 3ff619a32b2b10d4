import type { PersonSummary } from '../../common/social/people';
import { h } from '../elements';
import { avatar, type SocialController } from '../social';

export interface Around {
  ctl: SocialController;
  /** Opens a page outside; false when it could not. */
  open(url: string): Promise<boolean>;
  /** Asks the server, and draws the columns and the panel anew. */
  send(path: string, body: object): Promise<void>;
  /** The window with the player's games, and its part for those who sell. */
  myGames(): void;
  creator(): void;
  /** Keeps what was typed when the columns are drawn anew. */
  search: HTMLElement;
}

type Child = Node | string | false | null | undefined;

export function box(title: string | null, ...content: (Child | Child[])[]): HTMLElement {
  return h('section', { class: 'vs-card' }, title && h('h3', { text: title }), content.flat());
}

export const list = (...rows: Child[]) => h('div', { class: 'vs-list' }, rows);

export const hint = (text: string) => h('p', { class: 'vs-hint', text });

/** A face, a name and a line, which lead somewhere; what else can be done stands beside them. */
export function row(
  face: Node | null,
  name: string,
  line: string | null,
  press: () => unknown,
  ...more: Child[]
): HTMLElement {
  return h(
    'div',
    { class: 'vs-item' },
    h(
      'button',
      { type: 'button', class: 'vs-go', on: { click: () => press() } },
      face,
      h(
        'span',
        { class: 'vs-words' },
        h('b', { text: name }),
        line !== null && h('small', { text: line }),
      ),
    ),
    more,
  );
}

export function personRow(
  person: PersonSummary,
  line: string | null,
  press: () => unknown,
  ...more: Child[]
): HTMLElement {
  const { username, display_name, online } = person;
  const face = avatar(person.avatar, null, online);
  const made = row(face, display_name || username, line ?? `@${username}`, press, ...more);
  made.dataset.user = username;
  return made;
}
