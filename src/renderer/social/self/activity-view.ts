/*
 * Lists the player's own posts, comments or reactions, with a button on each entry to remove it.
 * The kind on show is kept in `state.actKind`, and `TABS` supplies the words and the request that
 * belong to it. `draw` sets up the chips and an empty list, `loadPage` fills that list a page at a
 * time, and `row` builds the entries. A removal is confirmed, sent and then taken off the page
 * without loading the list again.
 */
import { REACTS } from '../../../common/social/people';
import type { ActivityItem } from '../../../common/social/self';
import { h } from '../../elements';
import { PRIV } from '../feed/audience';
import { plainText, richText } from '../feed/rich-text';
import { actBtn } from '../frame/act-button';
import { ago } from '../frame/ago';
import { confirmDo } from '../frame/dialogs';
import { errText, flash, note } from '../frame/notes';
import { subHead } from '../frame/pieces';
import type { Panel, View } from '../panel';
import type { SelfState } from './self-state';

type Kind = SelfState['actKind'];

/**
 * What differs from kind to kind: the words for the tab, the empty list, the question and the
 * message afterwards, and the request that removes an entry.
 */
interface Tab {
  tab: string;
  none: string;
  /** Asked before it goes. */
  title: string;
  text: string;
  label: string;
  gone: string;
  /**
   * Gives the path and body for a POST.
   */
  request(item: ActivityItem): [path: string, body: object];
}

const FOR_EVERYONE = 'It’s gone for everyone. This can’t be undone.';

const TABS: Record<Kind, Tab> = {
  posts: {
    tab: '📰 Posts',
    none: 'You haven’t posted yet.',
    title: 'Delete this post?',
    text: FOR_EVERYONE,
    label: 'Delete',
    gone: 'Deleted.',
    request: ({ id }) => [`/social/posts/${id}/delete`, {}],
  },
  comments: {
    tab: '💬 Comments',
    none: 'You haven’t commented yet.',
    title: 'Delete this comment?',
    text: FOR_EVERYONE,
    label: 'Delete',
    gone: 'Deleted.',
    request: ({ id }) => [`/social/comments/${id}/delete`, {}],
  },
  reactions: {
    tab: '😀 Reactions',
    none: 'You haven’t reacted to anything yet.',
    title: 'Remove this reaction?',
    text: 'It comes off the count.',
    label: 'Remove',
    gone: 'Reaction removed.',
    // A reaction is named by the thing it is on, so `target` and `target_id` go in the body and
    // not the entry's own id.
    request: ({ target, target_id }) => ['/social/activity/unreact', { target, id: target_id }],
  },
};

/** What the player has posted, written and reacted to; nobody else sees this list. */
export const activityView: View = {
  tab: 'me',
  async draw(panel) {
    const { state, body } = panel;
    const list = h('div', { class: 'vs-list' });
    body.append(
      subHead(panel, '🗂️ Manage my posts'),
      h(
        'div',
        { class: 'vs-chips' },
        (Object.keys(TABS) as Kind[]).map((kind) => {
          const press = () => {
            state.actKind = kind;
            void panel.render();
          };
          return h('button', {
            type: 'button',
            'data-activity': kind,
            text: TABS[kind].tab,
            class: kind === state.actKind ? 'vs-chip on' : 'vs-chip',
            on: { click: press },
          });
        }),
      ),
      list,
      h('p', {
        class: 'vs-hint',
        text: 'Only you can see this list. Deleting can’t be undone.',
      }),
    );
    // The list is handed along, so a late reply fills the list it was asked for, even if another
    // tab has been drawn since.
    await loadPage(panel, list, state.actKind);
  },
};

/**
 * Adds one page to the list. `before` is the `next` mark of the page before, empty for the first;
 * `way` is the button that asked for more, which goes once its page has come.
 */
async function loadPage(
  panel: Panel,
  list: HTMLElement,
  kind: Kind,
  before = '',
  way?: HTMLElement,
): Promise<void> {
  // An empty mark stays an empty string and adds nothing to the address; “a b” becomes
  // `&before=a%20b`.
  const more = before && `&before=${encodeURIComponent(before)}`;
  const reply = await panel.call(`/social/activity?kind=${kind}${more}`);
  if (!reply.ok) {
    // When a later page fails, the panel is drawn anew with the error; when the first fails, the
    // error goes into the still empty list.
    if (way) await panel.render(errText(reply));
    else list.append(note(errText(reply), 'vs-err'));
    return;
  }
  way?.remove();
  const { items = [], next } = reply.j;
  // Only the first page can show that there is nothing at all; a later empty page just adds no
  // rows.
  if (!before && !items.length) list.append(note(TABS[kind].none, 'vs-empty'));
  list.append(...items.map((item) => row(panel, kind, item)));
  if (!reply.j.more) return;
  // `button` is read on a press, after the next line has set it. It is passed along so that
  // `loadPage` can remove it before the older rows are added.
  const older = () => loadPage(panel, list, kind, next, button);
  const button = actBtn('moreActivity', 'Show more', older, 'vs-item');
  list.append(button);
}

/**
 * A missing or unknown reaction falls back to 👍.
 */
const emoji = (kind: string | undefined) => REACTS.find(([key]) => key === kind)?.[1] ?? '👍';

function meta(kind: Kind, { where, privacy, game, on, reaction, text }: ActivityItem): string {
  if (kind === 'comments') return `on ${plainText(on)}`;
  if (kind === 'reactions') return `${emoji(reaction)} on ${plainText(text)}`;
  // `hasOwn` keeps inherited names such as “toString” from passing as an audience. A missing or
  // unknown value gives an empty list, which joins to no text.
  const audience = Object.hasOwn(PRIV, privacy ?? '') ? PRIV[privacy as keyof typeof PRIV] : [];
  // A post with a place names that instead of its audience: `where` “Chess” and `game` “Maze” give
  // “in Chess · 🎮 Maze”. Empty parts are dropped, so no stray dot is left.
  return [where ? `in ${where}` : audience.join(' '), game && `🎮 ${game}`]
    .filter((part) => part)
    .join(' · ');
}

function mainLine(panel: Panel, kind: Kind, { text, game, reaction }: ActivityItem): HTMLElement {
  if (kind === 'reactions') return h('b', { text: `${emoji(reaction)} Reaction` });
  // A post without words is named after its game, and without either it still gets a line to show.
  if (!text) return h('b', { text: game ? `🎮 ${game}` : '(no words)' });
  return h('b', null, richText(panel, 'span', '', text, null));
}

function row(panel: Panel, kind: Kind, item: ActivityItem): HTMLElement {
  const { title, text, label, gone, request } = TABS[kind];
  // Runs after the player confirms. The row leaves only on a good reply, so a failed removal keeps
  // it there to try again.
  const remove = async () => {
    const [path, body] = request(item);
    const reply = await panel.call(path, { method: 'POST', body });
    if (!reply.ok) return flash(panel, errText(reply), 'vs-err');
    element.remove();
    flash(panel, gone);
  };
  const line = [meta(kind, item), ago(item.at)].filter((part) => part).join(' · ');
  const button = (act: string, name: string, press: () => unknown, look = '') =>
    h('button', {
      type: 'button',
      class: `vs-sm ${look}`.trim(),
      'data-act': act,
      text: name,
      on: { click: press },
    });
  const element = h(
    'div',
    { class: 'vs-item', 'data-item': item.id },
    h('span', { class: 'vs-words' }, mainLine(panel, kind, item), h('small', { text: line })),
    h(
      'span',
      { class: 'vs-rowbtns' },
      Boolean(item.post_id) && button('openItem', 'Open', () => panel.show('post', item.post_id)),
      button(
        'deleteItem',
        kind === 'reactions' ? 'Remove' : '🗑 Delete',
        () => confirmDo(panel, title, text, label, remove),
        'vs-red',
      ),
    ),
  );
  return element;
}
