export { Account } from './account';
export { RemoteConfig } from './app-config';
export { appConfigHandlers } from './app-config-handlers';
export { appHandlers } from './app-handlers';
export { FirstRun } from './first-run';
export { isAllowedLink, isAllowedStripe, isPlayUrl } from './links';
export { pagePermitted } from './permissions';
export {
  createServerClient,
  readRecord,
  type ServerCall,
  serverAddresses,
} from './server-client';
export { type BuildKind, type PhoneLink, Settings } from './settings';
export { createUpdater, type Updater } from './updater';
export { walletHandlers } from './wallet-handlers';
export { pageFilter } from './yt-net';
