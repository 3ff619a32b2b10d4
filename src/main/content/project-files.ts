import { readFileSync } from 'node:fs';
import { appFile } from '../app-files';

/**
 * A Godot project in memory: each file's whole text under its path in the project, `/` between
 * folders. The order is the order in which the files are written.
 */
export type ProjectFiles = Readonly<Record<string, string>>;

/** A text that ships with the application under `resources/godot`. */
export function resourceText(...path: string[]): string {
  return readFileSync(appFile('resources', 'godot', ...path), 'utf8');
}
