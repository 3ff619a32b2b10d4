export { SEED_NOTE, STARTER_NOTE } from './notes';
export type { ProjectFiles } from './project-files';
export {
  action,
  BASEPLATE_ACTIONS,
  BASIC_ACTIONS,
  KEY,
  mainTscn,
  projectGodot,
  README,
} from './project-godot';
export {
  pickStarterId,
  type Seed,
  type SeedFolder,
  seedEmptyProject,
  seedForPrompt,
  seedProject,
  wants2D,
} from './seed';
export {
  BASE_3D,
  BASEPLATE_PLAYER_TSCN,
  getStarter,
  is3DStarter,
  KIT_3D,
  LEGACY_BASEPLATE_PLAYER_TSCN,
  STARTERS,
} from './starters';
export { withOwnUserFolder } from './user-folder';
