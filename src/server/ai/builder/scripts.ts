import { createHash } from 'node:crypto';
import { EARLIER } from './earlier-scripts.json';
import { call, type Part } from './work';

// A game tells with which scripts it was written, and how each of them was. So a later builder knows which ones are
// out of date, and which somebody has changed since.

export type Files = Record<string, string>;

/** How a script was written, in short. Editors on Windows may have ended its lines anew. */
export const digestOf = (text: string) =>
  createHash('sha1').update(text.replaceAll('\r\n', '\n')).digest('hex').slice(0, 8);

/** Whether a builder wrote it so, by the record of the game; there are games that have none yet. */
export function isAsWritten(text: string, record: string): boolean {
  const digest = digestOf(text);
  return record.includes(digest) || EARLIER.some((row) => row.includes(digest));
}

const RECORD = /^# Scripts: .*$/m;
export const recordIn = (settings: string) => RECORD.exec(settings)?.[0] ?? '';
const entry = (path: string, text: string) => `${path} ${digestOf(text)}`;

/** The settings of a Godot game, with the record of its scripts. */
export function withRecord(settings: string, scripts: Files): string {
  // Some belong to the kind of game that it was before.
  const others = recordIn(settings)
    .replace('# Scripts: ', '')
    .split(', ')
    .filter((each) => each && !(each.split(' ').at(-2)! in scripts));
  const all = Object.entries(scripts).map(([path, text]) => entry(path, text));
  const record = `# Scripts: ${[...all, ...others].join(', ')}`;
  return recordIn(settings)
    ? settings.replace(RECORD, record)
    : `${settings.trimEnd()}\n\n# How each script was when your game was written\n${record}\n`;
}

/** Of a game that becomes another one: until it has the rules for that, it still has its old ones. */
export const withOldRules = (settings: string) =>
  settings.replace(RECORD, (record) => record.replace(/(?<=[:,] )game\.gd /, `${OLD_RULES} `));
export const hasOldRules = (settings: string) => recordIn(settings).includes(OLD_RULES);
const OLD_RULES = 'old game.gd';

/** Those scripts that this builder writes otherwise than the one that wrote the game. */
export function outdated(settings: string, scripts: Files): Files {
  const record = recordIn(settings);
  return pick(scripts, (path, text) => !record.includes(entry(path, text)));
}

export function pick(files: Files, isMeant: (path: string, text: string) => boolean): Files {
  return Object.fromEntries(Object.entries(files).filter(([path, text]) => isMeant(path, text)));
}

/** Whether `read_file` has found one. */
export const isFile = (text = 'ERROR: ') => !text.startsWith('ERROR: ');

/** Of more texts at once the application cuts the first ones. */
const AT_ONCE = 10;

/** The scripts that are there. */
export function* readScripts(paths: string[]): Part<Files> {
  const found: Files = {};
  for (let at = 0; at < paths.length; at += AT_ONCE) {
    const some = paths.slice(at, at + AT_ONCE);
    const texts = yield {
      isFree: true,
      say: 'I look which scripts of your game I can renew.',
      calls: some.map((path) => call('read_file', { path })),
    };
    for (const [i, path] of some.entries()) if (isFile(texts[i])) found[path] = texts[i]!;
  }
  return found;
}
