import { suggestFast } from '../../common/build-list';
import { add } from '../chat';
import { byId, h } from '../elements';
import { refocusPrompt } from '../prompt-focus';
import { change, state, watch } from '../state';
import { onPromptChange, promptBox } from './prompt-box';

/** Fast mode: a switch beside the modes, and a hint when the typed change looks small. */
export function startFast(): void {
  const button = h('button', { id: 'fastBtn', type: 'button', class: 'small' });
  button.onclick = () => {
    change({ fastOn: !state.fastOn });
    add(
      state.fastOn
        ? '⚡ Fast mode is on: quick small edits (recolor, move, rename, change a number). Turn it off for bigger builds.'
        : 'Fast mode is off. Builds use the full builder again.',
      'st',
    );
    refocusPrompt();
  };
  byId('modeTools').prepend(button);

  const use = h('button', { type: 'button', class: 'small', text: 'Use Fast mode' });
  use.onclick = () => {
    change({ fastOn: true });
    refocusPrompt();
  };
  const hint = byId('fastHint');
  hint.append('⚡ This looks like a small change. Fast mode is quicker and uses less. ', use);

  const drawHint = () => {
    const { mode, fastOn, running } = state;
    hint.hidden = mode !== 'build' || fastOn || running || !suggestFast(promptBox.value);
  };
  onPromptChange(drawHint);
  watch(
    () => {
      button.hidden = state.mode !== 'build';
      button.ariaPressed = String(state.fastOn);
      button.textContent = state.fastOn ? '⚡ Fast: on' : '⚡ Fast';
      drawHint();
    },
    'mode',
    'fastOn',
    'running',
  );
}
