export { startPlayClock } from './play-clock';
export { socialHandlers } from './social-handlers';
