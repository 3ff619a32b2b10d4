export * from './answers';
export { type Intercept, type Listening, listen, parseRecord, type SocketRoute } from './listen';
