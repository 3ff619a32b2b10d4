import { bvl } from '../bridge';
import { button, h, note } from '../elements';
import { orFailure } from '../jobs';
import { type SettingsSection, section } from '../settings';

/** The catalog of models, and the player's own Blender that refines them. */
export function kitSettings(browse: () => Promise<void>): SettingsSection {
  const status = h('p', {
    class: 'note',
    role: 'status',
    text: 'Check the catalog without spending Build Credits.',
  });
  const check = async () => {
    status.textContent = 'Retrieving a real catalog model and checking Godot/Blender…';
    try {
      const { text, blender } = await bvl.kitStatus();
      status.textContent = `${text} ${
        blender
          ? 'Blender is configured on this PC.'
          : 'Choose your installed Blender to enable model generation.'
      }`;
    } catch {
      status.textContent = 'Could not check KIT. Try again when connected.';
    }
  };
  const chooseBlender = async () => {
    status.textContent = (await orFailure(bvl.kitChooseBlender())).text;
  };
  return {
    element: section(
      'Vellumo KIT',
      note(
        'Find models, materials and reference resources. On this PC, Blender can refine supported KIT models and create textured props for Godot.',
      ),
      h(
        'div',
        { class: 'row' },
        button('Search KIT library', browse, 'small'),
        button('Check model + Blender', check, 'small'),
        button('Choose Blender…', chooseBlender, 'small'),
      ),
      status,
    ),
  };
}
