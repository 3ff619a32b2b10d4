import { FLAIRS } from '../../../common/social/feed';
import { h } from '../../elements';
import type { Panel } from '../panel';
import type { PanelState } from '../state';

const SORTS = [
  ['new', '🆕 New'],
  ['best', '⭐ Best'],
] as const;

/** Whether the feeds show numbered pages, by sort or tag, in place of all posts by their time. */
export function sorted(panel: Panel): boolean {
  return panel.state.fsort === 'best' || panel.state.fflair !== '';
}

/** The server's path of a page: by its number, or else by the last post before it. */
export function feedPath(panel: Panel, group?: number | null, page = 0, before?: number) {
  const { fsort, fflair } = panel.state;
  const pairs = [
    group && `group=${group}`,
    fsort === 'best' && 'sort=best',
    fflair && `flair=${fflair}`,
    page > 0 && (sorted(panel) ? `page=${page}` : `before=${before}`),
  ].filter(Boolean);
  const query = pairs.join('&');
  return query ? (`/social/feed?${query}` as const) : '/social/feed';
}

/** Chooses how the home feed or a group's is sorted, and one tag to see. */
export function sortBar(panel: Panel, group?: number | null): HTMLElement {
  const { state } = panel;
  const current = state.fsort || 'new';
  const choose = (choice: Partial<Pick<PanelState, 'fsort' | 'fflair'>>) => {
    Object.assign(state, choice, { feedPages: 1 });
    return panel.render();
  };
  const tabs = SORTS.map(([key, text]) => {
    const selected = key === current ? 'true' : 'false';
    return h('button', {
      type: 'button',
      role: 'tab',
      'aria-selected': selected,
      text,
      on: { click: () => choose({ fsort: key }) },
    });
  });
  const tags = h(
    'select',
    { 'aria-label': 'Show posts tagged' },
    h('option', { value: '', text: 'All posts' }),
    FLAIRS.map(([key, label]) => h('option', { value: key, text: label })),
    group ? h('option', { value: 'weekly', text: '📌 Weekly threads' }) : null,
  );
  tags.value = state.fflair;
  tags.onchange = () => choose({ fflair: tags.value });
  return h(
    'div',
    { class: 'vs-sort' },
    h('div', { role: 'tablist', 'aria-label': 'Sort posts' }, tabs),
    tags,
    current === 'best' &&
      h('p', {
        class: 'vs-hint',
        text: 'Best = most played and most reactions in the last 30 days.',
      }),
  );
}
