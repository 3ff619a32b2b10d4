export { type EnsuredKit, ensureKit, lockCustom } from './ensure-kit';
export { ensureKitOnDisk, type KitFolder, readKitFiles } from './folder';
export { kitOf, kitSpec, mainScene, markSection, rootType } from './game-project';
export { guardConn, lockedWrite } from './guard';
export { kitProblems } from './kit-problems';
export {
  KIT_PATHS,
  KITS,
  type KitKind,
  type KitSpec,
  LOCK_DIR,
  PLAYER_2D_GD,
  PLAYER_2D_TSCN,
  TOUCH_2D_GD,
} from './kits';
export { KIT_NOTE_2D, kindFor, playerMove, wantsRemake3D } from './requests';
