/** The answer of every call to the product server. It never raises: without an answer `status` is 0. */
export interface ServerReply {
  ok: boolean;
  status: number;
  /** The parsed body; `error` is a text for the player, `code` a short machine code. */
  j: ServerRecord;
}

/** An answer whose record is known as soon as `ok` has been asked. */
export type ReplyOf<Reply> =
  { ok: true; status: number; j: Reply } | { ok: false; status: number; j: ServerRecord };

export interface ServerRecord {
  error?: string;
  code?: string;
  [field: string]: unknown;
}
