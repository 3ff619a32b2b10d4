import { execFile } from 'node:child_process';
import { existsSync, readdirSync, statSync } from 'node:fs';
import { homedir } from 'node:os';
import { join } from 'node:path';

const MAC_PATH = '/Applications/RobloxStudio.app/Contents/MacOS/StudioMCP';
const WINDOWS_PROGRAM = 'RobloxStudioBeta.exe';

interface StudioSearch {
  platform?: NodeJS.Platform;
  localAppData?: string;
}

/** The helper program of the newest Studio on this computer; updates leave older ones behind. */
export function findStudioMcp({
  platform = process.platform,
  localAppData = process.env.LOCALAPPDATA || join(homedir(), 'AppData', 'Local'),
}: StudioSearch = {}): string | null {
  if (platform === 'darwin') return existsSync(MAC_PATH) ? MAC_PATH : null;
  if (platform !== 'win32') return null;
  let newest: { path: string; changed: number } | null = null;
  for (const path of programsIn(join(localAppData, 'Roblox', 'Versions'))) {
    const changed = statSync(path, { throwIfNoEntry: false })?.mtimeMs;
    if (changed !== undefined && (!newest || changed > newest.changed)) newest = { path, changed };
  }
  return newest?.path ?? null;
}

function programsIn(versions: string): string[] {
  try {
    return readdirSync(versions).map((name) => join(versions, name, 'StudioMCP.exe'));
  } catch {
    return [];
  }
}

/** Whether Roblox Studio is open; null where that cannot be told. */
export function studioRunning(platform = process.platform): Promise<boolean | null> {
  if (platform !== 'win32') return Promise.resolve(null);
  return new Promise((resolve) => {
    execFile(
      'tasklist',
      ['/FI', `IMAGENAME eq ${WINDOWS_PROGRAM}`, '/NH'],
      { windowsHide: true, timeout: 4000 },
      (error, out) =>
        resolve(error ? null : out.toLowerCase().includes(WINDOWS_PROGRAM.toLowerCase())),
    );
  });
}
