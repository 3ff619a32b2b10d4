/*
 * Lets the viewer choose between the device's look, dark and light. Each entry of THEMES becomes a
 * radio row; a press hands the choice to setTheme, which applies it to the page, and then the rows
 * are drawn anew from themePref.
 */
import { h } from '../../elements';
import type { View } from '../panel';
import { redraw } from './keep-place';
import { subHead } from './pieces';
import { setTheme, THEMES, themePref } from './theme';

/** The dark or light look of this device. */
export const themeView: View = {
  tab: 'me',
  open: true,
  draw(panel) {
    // Stands outside the list, so redrawing the rows leaves the message in place for a screen
    // reader to announce.
    const saved = h('p', { class: 'vs-hint', role: 'status' });
    const list = h('div', { class: 'vs-list', role: 'radiogroup', 'aria-label': 'Dark mode' });
    const draw = () => {
      const now = themePref();
      redraw(
        list,
        ...THEMES.map(([pref, label, line]) => {
          const choose = () => {
            // Tells the look that came out, not the choice: "auto" on a dark device gives false,
            // so the line says "Dark now".
            const light = setTheme(pref);
            saved.textContent = `Saved on this device. ${light ? '☀️ Light' : '🌙 Dark'} now.`;
            draw();
          };
          return h(
            'button',
            {
              type: 'button',
              class: 'vs-item',
              role: 'radio',
              'aria-checked': pref === now ? 'true' : 'false',
              'data-theme': pref,
              on: { click: choose },
            },
            h('span', { class: 'vs-words' }, h('b', { text: label }), h('small', { text: line })),
            pref === now && h('span', { 'aria-hidden': 'true', text: '✔' }),
          );
        }),
      );
    };
    draw();
    panel.body.append(
      subHead(panel, '🌓 Dark mode'),
      list,
      saved,
      h('p', {
        class: 'vs-hint',
        text: 'This only changes how the app looks on this phone or computer.',
      }),
    );
  },
};
