import { randomUUID } from 'node:crypto';
import { dirname, join } from 'node:path';
import { writeWhole } from '../../whole-file';

/**
 * Replaces a file of a game as a whole, making its folders. Godot passes over names that begin with a
 * dot, so an open editor never imports the half-written file.
 */
export function putFile(target: string, data: string | Uint8Array): void {
  writeWhole(target, data, join(dirname(target), `.${randomUUID()}.tmp`));
}
