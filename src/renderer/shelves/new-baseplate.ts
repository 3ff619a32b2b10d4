import { askConfirm } from '../ask-confirm';
import { byId, h } from '../elements';
import { engine, state, watch } from '../state';
import type { TemplateStart } from './run-template';

const LABEL = 'New baseplate + editor';

/** A clean world of its own, with the Godot editor on it. */
export function startNewBaseplate(begin: (template: TemplateStart) => Promise<void>): void {
  const button = h('button', {
    id: 'godotBaseplate',
    type: 'button',
    text: LABEL,
    title: 'Create a separate free project and open its own Godot editor',
  });
  button.onclick = async () => {
    if (state.running || engine() !== 'godot') return;
    const question =
      'Create a clean baseplate in its own project folder and open that project in Godot? Your current project stays unchanged. This uses no AI credits.';
    if (!(await askConfirm(question, LABEL))) return;
    await begin({
      id: 'godot-baseplate',
      label: 'Empty 3D Baseplate',
      emoji: '📁',
      localStarter: true,
      openEditor: true,
    });
  };
  byId('godotBar').append(button);
  watch(() => {
    button.disabled = state.running;
  }, 'running');
}
