import { join } from 'node:path';
import { TEMPLATE } from '../../src/common/games/web-engine';

/** Godot's engine for the browser, where `npm test` puts it. */
export const webEngineFile = join(import.meta.dirname, '../../.cache/web-engine', TEMPLATE.name);
