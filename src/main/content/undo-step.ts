import { readFileSync } from 'node:fs';
import { appFile } from '../app-files';

/** Luau whose `beginStep()` makes one entry of Studio's own undo list of whatever follows. */
export const UNDO_STEP = readFileSync(appFile('resources', 'luau', 'undo-step.luau'), 'utf8');
