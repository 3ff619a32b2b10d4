export * from './answers';
export { TOO_BIG } from './body';
export {
  type Intercept,
  type Listening,
  type ListenOptions,
  listen,
  type SocketRoute,
} from './listen';
export * from './portal-page';
