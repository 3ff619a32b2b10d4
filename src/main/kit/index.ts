export { kitBlenderExe } from './blender/blender-program';
export { askedOfKit } from './catalog/asset-files';
export { createKitConnection } from './kit-connection';
export { kitHandlers } from './kit-handlers';
