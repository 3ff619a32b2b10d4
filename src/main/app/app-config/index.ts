export { RemoteConfig } from './app-config';
export { isSecure } from './sanitize';
