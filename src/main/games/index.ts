export { GameKeeper } from './game-keeper';
export { type GameLibrary, openLibrary } from './library';
export { libraryHandlers } from './library-handlers';
export { catchUpOpenGame, type OpenServices } from './open-my-game';
