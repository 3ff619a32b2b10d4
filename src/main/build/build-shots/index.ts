export {
  BuildShots,
  type BuildShotsServices,
  hasRobloxShot,
  type ShotPlace,
} from './build-shots';
export { imageDataUrl } from './data-url';
