import { readFileSync } from 'node:fs';
import { appFile } from '../../app-files';
import { MAX_LEVELS } from './step';

/** Above this many objects a copy would hold up Studio for too long; its own Ctrl+Z still works. */
const ROBLOX_MAX_INSTANCES = 40_000;

const LITERAL_LENGTH = 120;

export function snapshotLuau(
  id: string,
  label: string,
  max = MAX_LEVELS,
  limit = ROBLOX_MAX_INSTANCES,
): string {
  return undoScript('undo-snapshot', {
    ID: luauText(id),
    LABEL: luauText(label),
    MAX: Math.trunc(max),
    LIMIT: Math.trunc(limit),
  });
}

export function restoreLuau(id: string): string {
  return undoScript('undo-restore', { ID: luauText(id) });
}

export function dropLuau(id: string): string {
  return undoScript('undo-drop', { ID: luauText(id) });
}

/** A text as a Luau string, whatever the player typed. */
export function luauText(text: string): string {
  const plain = text.replace(/[\r\n]+/g, ' ').replace(/[^\x20-\x7e]/gu, '?');
  const escaped = plain.replace(/[\\"]/g, '\\$&').slice(0, LITERAL_LENGTH);
  const slashes = /\\*$/.exec(escaped)![0].length;
  return `"${slashes % 2 === 0 ? escaped : escaped.slice(0, -1)}"`;
}

function undoScript(name: string, values: Record<string, string | number>): string {
  const head = Object.entries(values).map(([key, value]) => `local ${key} = ${value}\n`);
  return head.join('') + luauFile('undo-common') + luauFile(name);
}

function luauFile(name: string): string {
  return readFileSync(appFile('resources', 'luau', `${name}.luau`), 'utf8');
}
