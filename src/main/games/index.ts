export { GameKeeper } from './game-keeper';
export { type GameLibrary, openLibrary } from './library';
export { libraryHandlers } from './library-handlers';
export { onlineHandlers } from './online/online-handlers';
export { catchUpOpenGame, type OpenServices } from './open-my-game';
export { starterHandlers } from './starter-handlers';
