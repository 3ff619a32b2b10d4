export * from './answers';
export {
  type Intercept,
  type Listening,
  type ListenOptions,
  listen,
  type SocketRoute,
} from './listen';
export * from './portal-page';
