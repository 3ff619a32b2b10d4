import { parseRecord } from '../record';

/** Where a Godot game of the small builder keeps what makes it different from others. */
export const SETTINGS_FILE = 'settings.gd';

/** How a game's digest tells its settings. */
const START = 'Settings: ';
/** Too long to tell, and only the game itself needs it: what one learns, and the pictures of a page. */
const ONLY_FOR_GAME = /^(?:tasks|pictures|PICTURES)$/;
const LONGEST = 3000;

/** A line of `settings.gd`: its name and its value, which may go on in lines that are set in, and end in a comment. */
export const settingLine = (name = '[A-Z_]+') =>
  new RegExp(`^const (${name})\\b[^=\\n]*=[ \\t]*(.*(?:\\r?\\n[ \\t}\\])].*)*)`, 'gm');
/** JSON knows neither comments nor a comma behind the last of a list. */
const NOT_JSON = /#[^"#\n]*$|,(?=[^\S\n]*\n\s*[}\])])/gm;

/**
 * The settings that a text holds: `settings.gd`, a page, or the line of a digest. A line that somebody wrote in
 * another way tells nothing.
 */
export function readSettings(text: string): Record<string, unknown> {
  const json = /^(?=.*"KIND":)[^{\n]*(\{.*\})/m.exec(text)?.[1];
  if (json) return parseRecord(json);
  const found: Record<string, unknown> = {};
  for (const [, name, written] of text.matchAll(settingLine())) {
    const value = written!.replace(NOT_JSON, '');
    const color = /^Color\("([0-9a-f]{6})"\)\s*$/i.exec(value);
    try {
      found[name!] = color ? color[1] : JSON.parse(value);
    } catch {
      // An expression: the game goes on using it, and no wish changes it.
    }
  }
  return found;
}

/** The line that tells Chat what the open game is; empty for a game that somebody else made. */
export function settingsLine(text = ''): string {
  const settings = readSettings(text);
  const told = JSON.stringify(settings, (name, value) =>
    ONLY_FOR_GAME.test(name) ? undefined : value,
  );
  return settings.KIND && told.length < LONGEST ? START + told : '';
}
