import { posix, win32 } from 'node:path';

/** A refusal: its message is a finished sentence that the AI can act on. */
export class SandboxError extends Error {
  override readonly name = 'SandboxError';
}

export const LIMITS = {
  /** The largest file that `write_file` writes, in UTF-8 bytes. */
  writeBytes: 512 * 1024,
  /** How much of a file `read_file` shows. */
  readBytes: 200 * 1024,
  listEntries: 500,
  /** The AI is shown no more characters of a list. */
  listLength: 7500,
  maxFiles: 2000,
  projectBytes: 50 * 1024 * 1024,
  /** Components in one path. */
  depth: 12,
} as const;

const PATH_LENGTH = 260;
const PROGRAM =
  /\.(exe|bat|cmd|com|ps1|psm1|vbs|vbe|js|jse|wsf|wsh|msi|msp|dll|scr|lnk|url|reg|sh|bash|app|jar|hta|cpl|pif|gadget|application)$/i;
/** Also what Godot and the computer note beside files by themselves, and what we put there for a moment. */
const NO_TEXT =
  /\.(?:png|jpe?g|webp|gif|bmp|tga|psd|exr|hdr|ogg|wav|mp3|ogv|mp4|glb|fbx|blend|ttf|otf|woff2?|pck|zip|bin|import|uid|db|ds_store|tmp|bvl-backup)$/i;
const BAD_CHARACTER = /[<>:"|?*\u0000-\u001f]/;
/** Windows opens a device under these names, whatever the folder; it reads ¹²³ as digits too. */
const DEVICE = /^(con|prn|aux|nul|com[0-9¹²³]|lpt[0-9¹²³])(\.|$)/i;
/** The game's memory and its undo steps. */
const HIDDEN_FOLDERS = new Set(['.bvl', '.bvl-undo']);

/** The path as messages show it: Godot's scheme dropped, `/` between the components. */
export function shownPath(path: unknown): string {
  return String(path ?? '')
    .trim()
    .replaceAll('\\', '/')
    .replace(/^res:\/\//, '');
}

/** The components of a path inside the project; none for the project folder itself. */
export function splitPath(path: unknown): string[] {
  const text = shownPath(path);
  if (text.length > PATH_LENGTH) throw new SandboxError('That path is too long.');
  if (/^[a-z]:/i.test(text) || posix.isAbsolute(text) || win32.isAbsolute(text)) {
    throw new SandboxError(
      'Use a path inside the project folder (like "scenes/main.tscn"), not a full path.',
    );
  }
  const parts = text.split('/').filter((part) => part !== '' && part !== '.');
  if (parts.length > LIMITS.depth) throw new SandboxError('That path has too many folders.');
  for (const part of parts) checkName(part);
  return parts;
}

function checkName(name: string): void {
  if (name === '..') {
    throw new SandboxError('Paths may not use ".." to leave the project folder.');
  }
  if (BAD_CHARACTER.test(name) || DEVICE.test(name) || /[. ]$/.test(name)) {
    throw new SandboxError(`"${name}" is not an allowed file or folder name.`);
  }
}

/** A folder that no listing shows. */
export function isHiddenFolder(name: string): boolean {
  return HIDDEN_FOLDERS.has(name.toLowerCase());
}

/** A folder at the top of the project that tools may read but never change. */
export function isOwnFolder(name: string): boolean {
  return isHiddenFolder(name) || name.toLowerCase() === '.godot';
}

export function isProgram(path: string): boolean {
  return PROGRAM.test(path);
}

/** Pictures, sounds, models and the like. */
export function isNoText(path: string): boolean {
  return NO_TEXT.test(path);
}
