export { imageHandlers } from './image-handlers';
export { visionHandlers } from './vision-handlers';
