/*
 * Builds the request handlers that join `GodotRuntime`, the file dialog, the probe and the stored
 * setting. A failed download or probe becomes a reply with `ok: false` and a text instead of an
 * exception. Where a handler changes the setting, it does so before reading the status, so the
 * reply already shows the new choice.
 */
import type { Handlers } from '../../../../common/bridge';
import type { GodotDownloadProgress, GodotStatus } from '../../../../common/godot-status';
import { messageOf } from '../../../../common/message-of';
import type { Dialogs } from '../../../desktop';
import { DownloadError } from './download';
import type { GodotRuntime } from './godot-runtime';
import { probeExe } from './probe-exe';

interface GodotRuntimeServices {
  runtime: GodotRuntime;
  dialogs: Pick<Dialogs, 'openFile'>;
  /** Keeps the player's own program in the settings; null forgets it. */
  setCustomExe(exe: string | null): void;
  screenshots(): boolean;
  playing(): boolean;
  onProgress(progress: GodotDownloadProgress): void;
}

export function godotRuntimeHandlers(services: GodotRuntimeServices) {
  const { runtime } = services;
  // A function, so that each reply reads the state of that moment.
  const status = (): GodotStatus => ({
    ...runtime.status(),
    screenshots: services.screenshots(),
    playing: services.playing(),
  });
  return {
    'godot-status': status,

    'godot-download': async () => {
      try {
        // Lasts as long as the download; a second request meanwhile is answered with the code
        // `busy`.
        const found = await runtime.download({ onProgress: services.onProgress });
        // The player's own program has gone, and would still come before this one.
        if (!found.ok) services.setCustomExe(null);
      } catch (error) {
        // Null for errors that are not a `DownloadError`.
        const code = error instanceof DownloadError ? error.code : null;
        return { ok: false, code, text: messageOf(error), status: status() };
      }
      const text = 'Godot is ready! Now I can test your games while I build them.';
      return { ok: true, text, status: status() };
    },

    'godot-cancel': () => runtime.cancel(),

    'godot-choose-exe': async () => {
      const picked = await services.dialogs.openFile({
        title: 'Choose your Godot 4 program',
        filters:
          process.platform === 'win32' ? [{ name: 'Godot', extensions: ['exe'] }] : undefined,
      });
      // On a Mac a program is a folder, whatever its name, and what can be started lies in it.
      const exe = picked?.replace(/\.app\/?$/, '.app/Contents/MacOS/Godot');
      // The dialog was dismissed: the setting stays, and there is no text to show.
      if (!exe) return { ok: false };
      const probe = await probeExe(exe);
      if (!probe.ok) return { ok: false, text: probe.message };
      // Stored only after the probe has passed, so a wrong pick leaves the earlier program in
      // place.
      services.setCustomExe(exe);
      return { ok: true, text: `Using your Godot ${probe.version}`, status: status() };
    },

    'godot-clear-exe': () => {
      // From here the downloaded program counts again, or else the spare one.
      services.setCustomExe(null);
      return status();
    },
  } satisfies Partial<Handlers>;
}
