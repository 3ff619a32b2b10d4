export * from './answers';
export {
  type Intercept,
  type Listening,
  type ListenOptions,
  listen,
  parseRecord,
  type SocketRoute,
} from './listen';
