import type { Handlers } from '../../common/bridge';
import { BUSY } from '../../common/build';
import type { Desktop } from '../desktop';
import { folderTrouble } from '../engines';
import { isImported, type RobloxImport } from './service';

interface ImportHandlerServices {
  robloxImport: RobloxImport;
  desktop: Pick<Desktop, 'dialogs' | 'openFolder'>;
  isBuilding(): boolean;
  /** The folder of a game in My games. */
  folderOf(id: string): string | null;
}

const MOST_GAMES = 50;

export function importHandlers(services: ImportHandlerServices) {
  const { robloxImport, desktop, isBuilding, folderOf } = services;
  return {
    'rbximport-status': async () => robloxImport.status(),
    'rbximport-signin': () => robloxImport.signIn(),
    'rbximport-cancel-signin': async () => robloxImport.cancelSignIn(),
    'rbximport-games': () => robloxImport.refreshGames(),
    'rbximport-run': async (ids) => {
      if (isBuilding()) return BUSY;
      const wanted = Array.isArray(ids) ? ids.slice(0, MOST_GAMES).map(String) : [];
      return robloxImport.run(wanted);
    },
    'rbximport-stop': async () => robloxImport.stop(),
    'rbximport-signout': () => robloxImport.signOut(),
    'rbximport-export': async (id) => {
      const root = folderOf(String(id));
      if (!root || !isImported(root)) {
        return { ok: false, text: 'Only games imported from Roblox can be exported here.' };
      }
      const title = 'Choose where to put the exported game';
      const target = await desktop.dialogs.chooseFolder({ title });
      if (!target) return { ok: false, cancelled: true };
      try {
        const { dir } = await robloxImport.exportTo(root, target);
        await desktop.openFolder(dir);
        return { ok: true, text: `Exported to ${dir} (the .rbxl opens in Roblox Studio).` };
      } catch (error) {
        return { ok: false, text: `Could not export: ${folderTrouble(error)}` };
      }
    },
  } satisfies Partial<Handlers>;
}
