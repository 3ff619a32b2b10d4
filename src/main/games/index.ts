export { GameKeeper } from './game-keeper';
export { type GameLibrary, openLibrary } from './library';
export { libraryHandlers } from './library-handlers';
export { addNet, onlineRules } from './online/add-net';
export { completeNet, trustedNet } from './online/net-addon';
export { onlineHandlers } from './online/online-handlers';
export { catchUpOpenGame } from './open-my-game';
export { publishHandlers } from './publish/publish-handlers';
export { starterHandlers } from './starter-handlers';
