export { BuildShots, hasRobloxShot, type ShotPlace } from './build-shots';
export { imageDataUrl } from './data-url';
