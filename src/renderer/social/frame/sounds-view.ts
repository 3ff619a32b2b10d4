import { h } from '../../elements';
import type { Panel, View } from '../panel';
import { redraw } from './keep-place';
import { subHead } from './pieces';
import { SOUNDS, type SoundPrefs, setSound, soundPrefs } from './sounds';
import { playTone, type ToneName } from './tones';

/** Which sounds this device plays. */
export const soundsView: View = {
  tab: 'me',
  draw(panel) {
    const saved = h('p', { class: 'vs-hint', 'aria-live': 'polite' });
    const list = h('div', { class: 'vs-list' });
    panel.body.append(
      subHead(panel, '🔊 Sounds'),
      list,
      saved,
      h('p', {
        class: 'vs-hint',
        text: 'Sounds play when Vellumo is in the background, or for a chat that isn’t open.',
      }),
    );
    drawList(panel, list, saved);
  },
};

function drawList(panel: Panel, list: HTMLElement, saved: HTMLElement): void {
  const prefs = soundPrefs();
  const change = (key: keyof SoundPrefs, on: boolean, tone?: ToneName): void => {
    const { mute } = setSound(key, on);
    saved.textContent = 'Saved on this device.';
    if (on && !mute && tone) playTone(tone);
    // Who is online already makes no sound.
    if (key === 'online') Object.assign(panel.state, { onlineSet: null, onlineAt: 0 });
    drawList(panel, list, saved);
  };
  const row = (key: keyof SoundPrefs, label: string, line: string, tone?: ToneName) => {
    const off = key !== 'mute' && prefs.mute;
    const box: HTMLInputElement = h('input', {
      type: 'checkbox',
      class: 'vs-switch',
      'data-sound': key,
      'aria-label': label,
      checked: prefs[key],
      disabled: off,
      on: { change: () => change(key, box.checked, tone) },
    });
    return h(
      'div',
      { class: off ? 'vs-item vs-off' : 'vs-item' },
      h('label', { class: 'vs-tick' }, box, words(label, line)),
      tone &&
        h('button', {
          type: 'button',
          class: 'vs-icon vs-ghost',
          'aria-label': `Play ${label}`,
          'data-act': 'testSound',
          text: '▶️',
          on: { click: () => playTone(tone) },
        }),
    );
  };
  redraw(
    list,
    row('mute', '🔇 Mute all sounds', 'Turns every Vellumo sound off on this device'),
    ...SOUNDS.map(([key, label, line, tone]) => row(key, label, line, tone)),
  );
}

const words = (label: string, line: string) =>
  h('span', { class: 'vs-words' }, h('b', { text: label }), h('small', { text: line }));
