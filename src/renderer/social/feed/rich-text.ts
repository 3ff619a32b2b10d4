import { cut } from '../../../common/cut';
import { type Mentions, TAG } from '../../../common/social/feed';
import { h } from '../../elements';
import type { Panel } from '../panel';

/** A text in which friends' tags are their names, and lead to their profiles where the viewer may go. */
export function richText(
  panel: Panel,
  tag: 'p' | 'span' | 'div',
  className: string,
  text: string | null | undefined,
  mentions: Mentions | null | undefined,
): HTMLElement {
  const element = h(tag, { class: className });
  let from = 0;
  for (const token of (text ?? '').matchAll(TAG)) {
    element.append((text ?? '').slice(from, token.index), person(panel, token[1]!, mentions ?? {}));
    from = token.index + token[0].length;
  }
  element.append((text ?? '').slice(from));
  return element;
}

/** Why a friend's name is plain text in what one wrote oneself. */
export function whyPlain({ tags_wait: names }: { tags_wait?: string[] }): HTMLElement | null {
  if (!names?.length) return null;
  const text = `🏷️ Not tagged yet: ${names.join(', ')}. Somebody checks that first.`;
  return h('p', { class: 'vs-hint', text });
}

function person(panel: Panel, username: string, mentions: Mentions): Node | string {
  const key = username.toLowerCase();
  // A user may be called "constructor".
  const known = Object.hasOwn(mentions, key) ? mentions[key] : undefined;
  if (!known) return username;
  const name = known.name || known.username;
  if (!known.link) return h('span', { class: 'vs-tagged', text: name });
  const open = (event: Event) => {
    event.stopPropagation();
    void panel.show('profile', known.username);
  };
  return h('button', {
    type: 'button',
    class: 'vs-mention',
    'data-user': known.username,
    text: `@${name}`,
    on: { click: open },
  });
}

/** The same for a place that holds nothing but letters. */
export function plainText(text: string | null | undefined, mentions?: Mentions | null): string {
  return (text ?? '').replace(TAG, (_tag, name: string) => {
    const key = name.toLowerCase();
    return `@${(mentions && Object.hasOwn(mentions, key) && mentions[key]?.name) || name}`;
  });
}

/** The text of a box with friends' tags put in at `at`. */
export function withTags(
  text: string,
  at: number,
  usernames: string[],
  max: number,
): { text: string; cursor: number } {
  const before = text.slice(0, at);
  const gap = before && !/\s$/.test(before) ? ' ' : '';
  const tags = `${gap}${usernames.map((name) => `@[${name}]`).join(' ')} `;
  const all = cut(before + tags + text.slice(at), max);
  return { text: all, cursor: Math.min(max, at + tags.length) };
}
