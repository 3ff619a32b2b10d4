import { h } from '../../elements';
import type { Panel, Place, ViewName } from '../panel';
import { soundPrefs } from './sounds';

/** The head of a screen behind another: a way back, and its title. */
export function subHead(panel: Panel, title: string, ...back: Place | []): HTMLElement {
  const [view = 'me', ...more] = back;
  return h(
    'div',
    { class: 'vs-sub' },
    h('button', {
      type: 'button',
      class: 'vs-icon vs-ghost',
      'aria-label': 'Back',
      text: '←',
      on: { click: () => panel.show(view, ...more) },
    }),
    h('b', { text: title }),
  );
}

/** Leads to the sounds, and shows when they are all off. */
export function soundBtn(panel: Panel): HTMLElement {
  return h('button', {
    type: 'button',
    text: soundPrefs().mute ? '🔇 Sounds' : '🔊 Sounds',
    on: { click: () => panel.show('sounds') },
  });
}

/** Opens the search, which leads back to this screen. */
export function findBtn(panel: Panel, back: ViewName): HTMLElement {
  return h('button', {
    type: 'button',
    class: 'vs-sm',
    text: '🔍 Search',
    on: {
      click: () => {
        panel.state.findBack = back;
        void panel.show('search');
      },
    },
  });
}

/** What a person says about themselves; nothing for an empty list. */
export function aboutChips(
  list: readonly { key: string; label: string; value: string }[] | null | undefined,
): HTMLElement | null {
  if (!list?.length) return null;
  return h(
    'div',
    { class: 'vs-chips' },
    list.map(({ label, value }) =>
      h('span', { class: 'vs-chip' }, h('small', { text: label }), h('b', { text: value })),
    ),
  );
}

/** How many are new; nothing for none. */
export function nBadge(count: number): HTMLElement | null {
  return count ? h('span', { class: 'vs-badge', text: count > 9 ? '9+' : count }) : null;
}

/** The colours behind a profile's head, one of 12. */
export function coverEl(index: number, kind = ''): HTMLElement {
  return h('div', { class: `vs-cover1b vs-cv${index % 12} ${kind}`.trim(), 'aria-hidden': 'true' });
}
