import { realpathSync } from 'node:fs';
import { dirname, isAbsolute, join, relative } from 'node:path';
import type { Handlers } from '../../common/bridge';
import { BUSY } from '../../common/build';
import { messageOf } from '../../common/message-of';
import type { PublicSettings } from '../../common/settings';
import type { Desktop } from '../desktop';
import type { EngineManager } from './engine-manager';
import { onlyPartOf } from './folder-trouble';
import type { GameChange } from './game-change';
import { gameAround } from './holds-game';
import { DEFAULT_FOLDER } from './sandbox/games-folder';

interface EngineServices extends GameChange {
  engines: EngineManager;
  desktop: Pick<Desktop, 'dialogs' | 'folders' | 'openFolder'>;
  isBuilding(): boolean;
  settings(): PublicSettings;
}

export function engineHandlers(services: EngineServices) {
  const { engines, desktop } = services;
  return {
    'set-engine': async (engine) => {
      if (services.isBuilding()) {
        return { ...BUSY, state: services.connInfo(engines.state()) };
      }
      services.leaveWeb();
      return { ok: true, state: services.connInfo(await engines.setEngine(engine)) };
    },

    'choose-folder': async () => {
      if (services.isBuilding()) return BUSY;
      const folder = await desktop.dialogs.chooseFolder({
        title: 'Choose your Godot project folder',
        startIn: engines.godotFolder,
      });
      if (!folder) return { ok: false };
      // A Build sent from the phone may have begun while the dialog was open.
      if (services.isBuilding()) return BUSY;
      const personal = personalFolders(desktop.folders);
      if (holdsPersonalFiles(folder, personal)) {
        return { ok: false, text: 'Make or pick a folder just for your games.' };
      }
      const game = gameAround(realPath(folder));
      if (game && !holdsPersonalFiles(game, personal)) {
        return { ok: false, text: onlyPartOf(game) };
      }
      const before = engines.godotRoot();
      const state = engines.setGodotFolder(folder);
      if (state.engine === 'godot' && engines.godotRoot() !== before) services.newConversation();
      return { ok: true, state: services.connInfo(state), settings: services.settings() };
    },

    'open-folder': async () => {
      const { sandbox } = engines;
      if (!sandbox) return { ok: false, text: 'The project folder is not ready.' };
      try {
        sandbox.ensureRoot();
      } catch (error) {
        return { ok: false, text: messageOf(error) };
      }
      const problem = await desktop.openFolder(sandbox.root);
      return problem ? { ok: false, text: problem } : { ok: true, text: sandbox.root };
    },
  } satisfies Partial<Handlers>;
}

/**
 * The AI reads and deletes files in the games folder, and saves and remixes pass them on. So it may
 * not be a personal folder, nor one that holds such folders.
 */
function holdsPersonalFiles(folder: string, personal: string[]): boolean {
  const chosen = realPath(folder);
  return personal.some((path) => {
    const inside = relative(chosen, realPath(path));
    return !inside.startsWith('..') && !isAbsolute(inside);
  });
}

function personalFolders({ home, documents, pictures }: Desktop['folders']): string[] {
  const usual = ['Desktop', 'Documents', 'Downloads', 'Pictures'].map((name) => join(home, name));
  return [home, documents, pictures, dirname(DEFAULT_FOLDER), ...usual];
}

function realPath(path: string): string {
  try {
    return realpathSync.native(path);
  } catch {
    return path;
  }
}
