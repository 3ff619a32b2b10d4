export { BuildPictures } from './build-pictures';
export { BuildShots } from './build-shots';
export { imageDataUrl } from './data-url';
