import { truncateSync } from 'node:fs';
import { join } from 'node:path';
import { ENGINE, TEMPLATE } from '../../src/common/games/web-engine';
import { writeFiles } from './folder';

/** Godot's engine for the browser, where `npm test` puts it. */
export const webEngineFile = join(import.meta.dirname, '../../.cache/web-engine', TEMPLATE.name);

/** What an earlier publish has downloaded, for tests in which no Godot reads it. */
export function pretendTemplate(templateDir: string): void {
  const marker = JSON.stringify({ sha256: TEMPLATE.sha256 });
  writeFiles(join(templateDir, ENGINE), { [TEMPLATE.name]: '', 'ok.json': marker });
  truncateSync(join(templateDir, ENGINE, TEMPLATE.name), TEMPLATE.bytes);
}
