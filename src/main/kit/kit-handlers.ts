import { basename, join } from 'node:path';
import type { Handlers } from '../../common/bridge';
import type { KitStatus } from '../../common/kit';
import { messageOf } from '../../common/message-of';
import type { ServerCall } from '../app';
import type { Dialogs } from '../desktop';
import { browseCatalog } from './catalog/browse';
import { checkLibrary } from './check/check-library';

interface KitHandlerServices {
  api: ServerCall;
  /** The account's token; null when nobody is signed in. */
  token(): string | null;
  isBuilding(): boolean;
  dialogs: Pick<Dialogs, 'openFile'>;
  /** The programs that the player has; null where there is none. */
  godotExe(): string | null;
  blenderExe(): string | null;
  /** Keeps the player's choice in the settings. */
  setBlenderExe(exe: string): void;
  userData: string;
  version: string;
}

/** On Windows "blender.exe" alone: beside it lies a launcher that cannot work in the background. */
const BLENDER = process.platform === 'win32' ? /^blender\.exe$/i : /^blender(?:\.exe)?$/i;

/** What a player looks at and sets up of the model kit, outside any Build. */
export function kitHandlers(services: KitHandlerServices) {
  const { api, token, isBuilding, dialogs, version } = services;

  return {
    'kit-status': async (): Promise<KitStatus> => {
      const blenderExe = services.blenderExe();
      const blender = blenderExe !== null;
      if (isBuilding()) {
        const text = 'Wait for the current Build to finish before the KIT check.';
        return { ok: false, blender, text };
      }
      try {
        const report = await checkLibrary({
          api,
          token: token(),
          blenderExe,
          version,
          outputRoot: join(services.userData, 'kit-checks'),
          godotExe: services.godotExe(),
        });
        const godot = report.godot_runtime_import ? 'passed' : 'not checked';
        const refined = report.blender_refinement ? 'passed' : 'not configured';
        const text = `Vellumo ${version} — KIT ${report.catalog_version}: ${report.indexed_objects} indexed records. Retrieved and imported a real catalog chair. Godot runtime: ${godot}. Blender refinement: ${refined}. Your current game was unchanged. No AI credits used.`;
        return { ok: true, blender, report, text };
      } catch (error) {
        return { ok: false, blender, text: `KIT check: ${messageOf(error)}` };
      }
    },

    'kit-library': async (asked) => ({
      ...(await browseCatalog(api, token(), asked)),
      client_version: version,
    }),

    'kit-choose-blender': async () => {
      if (isBuilding()) return { ok: false, text: 'Wait for the current Build to finish.' };
      const picked = await dialogs.openFile({
        title: 'Choose Blender',
        filters:
          process.platform === 'win32'
            ? [{ name: 'Blender executable', extensions: ['exe'] }]
            : undefined,
      });
      // On a Mac a program is a folder, whatever its name, and what can be started lies in it.
      const exe = picked?.replace(/\.app\/?$/, '.app/Contents/MacOS/Blender');
      if (!exe) return { ok: false, text: 'Selection canceled.' };
      if (!BLENDER.test(basename(exe))) {
        return { ok: false, text: 'Choose blender.exe from your Blender installation.' };
      }
      services.setBlenderExe(exe);
      return { ok: true, text: 'Blender configured for KIT model generation.' };
    },
  } satisfies Partial<Handlers>;
}
