export { refreshAvatar } from './look';
export * from './player-kit';
export * from './starters';
