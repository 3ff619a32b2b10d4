export { Account } from './account';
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
export { pageFilter } from './yt-net';
