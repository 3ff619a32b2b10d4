export * from './answers';
export { type Listening, type ListenOptions, listen, parseRecord } from './listen';
