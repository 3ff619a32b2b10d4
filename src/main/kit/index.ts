export { kitBlenderExe } from './blender/blender-program';
export { createKitConnection } from './kit-connection';
