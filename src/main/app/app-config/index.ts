export { RemoteConfig, type RemoteConfigOptions } from './app-config';
export { isSecure } from './sanitize';
