export { Account } from './account';
export { RemoteConfig } from './app-config';
export { appConfigHandlers } from './app-config-handlers';
export { type AppServices, appHandlers } from './app-handlers';
export { FirstRun } from './first-run';
export { isAllowedCheckout, isAllowedLink } from './links';
export { pagePermitted } from './permissions';
export {
  createServerClient,
  type ServerAddresses,
  type ServerCall,
  type ServerCallOptions,
  serverAddresses,
} from './server-client';
export * from './settings';
export { createUpdater, type Updater } from './updater';
export { walletHandlers } from './wallet-handlers';
export { pageFilter } from './yt-net';
