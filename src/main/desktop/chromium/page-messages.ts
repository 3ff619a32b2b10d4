import type { Answer } from '../answer';

/** The function that the browser gives the page to call the main process; the bridge script takes it away. */
export const TO_HOST = 'bvlToHost';
/** The function by which the main process reaches the bridge script. */
export const TO_PAGE = 'bvlToPage';

/** What the bridge script sends, as JSON text. */
export type PageMessage =
  | { request: number; channel: string; args: PackedArgs }
  | { message: string }
  | { focused: boolean };

/** What it gets, as JSON text. */
export type HostMessage = { answer: number; reply: Answer } | { event: string; value?: unknown };

/** Arguments as a record: JSON turns an `undefined` in a list into null, and a missing field stays missing. */
export interface PackedArgs {
  length: number;
  [index: number]: unknown;
}
