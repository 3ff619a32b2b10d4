export { kitBlenderExe } from './blender/blender-program';
export { createKitConnection } from './kit-connection';
export { kitHandlers } from './kit-handlers';
