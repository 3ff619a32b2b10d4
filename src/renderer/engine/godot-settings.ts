import type { GodotStatus } from '../../common/godot-status';
import { bvl } from '../bridge';
import { button, h, note } from '../elements';
import { orFailure } from '../jobs';
import { type SettingsSection, section, tellInSettings, tick, tickBox } from '../settings';
import { change, state, watch } from '../state';
import { applyConn } from './connection';
import { chooseGodot, refreshGodot, useDownloadedGodot } from './godot-card';

/** Where the Godot games lie, and which program tests and plays them. */
export function godotSettings(): SettingsSection {
  const folder = h('p', { id: 'godotFolder', class: 'path' });
  const program = h('p', { id: 'godotExe', class: 'path' });
  const screenshots = tickBox();
  watch(() => {
    program.textContent = programText(state.godot);
  }, 'godot');

  const changeFolder = async () => {
    const before = state.conn.folder;
    const reply = await orFailure(bvl.chooseFolder());
    if (!reply.ok) return tellInSettings(reply.text);
    folder.textContent = reply.settings.godotFolder;
    // Another game, and the AI knows nothing of it yet.
    if (reply.state.folder !== before) change({ canContinue: false });
    applyConn(reply.state);
  };
  const chooseProgram = async () => {
    const reply = await chooseGodot();
    if (!reply.ok) tellInSettings(reply.text);
  };

  return {
    element: section(
      'Godot',
      note('Vellumo Mobile Roblox-Friendly Builder project folder (powered by Godot 4):'),
      h('div', { class: 'setting' }, folder, button('Change folder…', changeFolder, 'small')),
      note('Godot program (used to test and play your game):'),
      h(
        'div',
        { class: 'setting' },
        program,
        button('Use my own Godot…', chooseProgram, 'small'),
        button('Use downloaded Godot', useDownloadedGodot, 'small'),
      ),
      tick(
        screenshots,
        'Let the AI take screenshots of the game (experimental: a game window pops up for a moment)',
      ),
      note('Godot is free and open source under the MIT licence: godotengine.org/license'),
    ),
    fill(settings) {
      folder.textContent = settings.godotFolder;
      screenshots.checked = settings.godotScreenshots;
      void refreshGodot();
    },
    take: () => ({ godotScreenshots: screenshots.checked }),
  };
}

function programText(godot: GodotStatus | null): string {
  if (!godot) return '';
  if (!godot.installed) return 'Not downloaded yet';
  return godot.custom ? (godot.exe ?? '') : `Downloaded Godot ${godot.version}`;
}
