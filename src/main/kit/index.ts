export { createKitConnection } from './kit-connection';
