export * from './answers';
export { type Intercept, type Listening, listen, parseRecord } from './listen';
