export const VERSION = '4.7.2-stable';
export const RELEASE_URL = `https://github.com/godotengine/godot-builds/releases/download/${VERSION}`;
export const LICENSE_URL = 'https://godotengine.org/license/';

/** One official download of the release. */
export interface GodotPin {
  zip: string;
  exe: string;
  /** The build whose output can be read; only Windows has one of its own. */
  consoleExe: string | null;
  size: number;
  sha512: string;
}

export type GodotPins = Record<string, GodotPin>;

/** By operating system and processor. Any other computer can only use the player's own program. */
export const PINS: GodotPins = {
  'win32-x64': {
    zip: `Godot_v${VERSION}_win64.exe.zip`,
    exe: `Godot_v${VERSION}_win64.exe`,
    consoleExe: `Godot_v${VERSION}_win64_console.exe`,
    size: 86_013_866,
    sha512:
      '83decd58fdf67b9d657958a1ae6bf1929c20785315a81effe245874cdc57acb709bf868e00778a96984338c1b29dafdb453c6847747694621c6ecf5da2259993',
  },
  'linux-x64': {
    zip: `Godot_v${VERSION}_linux.x86_64.zip`,
    exe: `Godot_v${VERSION}_linux.x86_64`,
    consoleExe: null,
    size: 77_860_424,
    sha512:
      '9aa00f7a605200940bce3027a567b782f49bd8e940dd06ae9e987bd65aee1b1467edd56ed84fcdcbdd44354bf613bdbb4e5d2913e925850368e150c59ed54c65',
  },
};
