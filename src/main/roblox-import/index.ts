export { isSetUp } from './cloud';
export { kitPaths, trustedAddon } from './godot-project';
export { importHandlers } from './import-handlers';
export { createRobloxImport, type RobloxImport } from './service';
