/** The answer of every call to the product server. It never raises: without an answer `status` is 0. */
export interface ServerReply {
  ok: boolean;
  status: number;
  /** The parsed body; `error` is a text for the player, `code` a short machine code. */
  j: ServerRecord;
}

const ASK_LATER = [408, 429];

/** The server is away or busy, so the answer says nothing about what was asked for. */
export const isLost = ({ status }: Pick<ServerReply, 'status'>): boolean =>
  !status || status >= 500 || ASK_LATER.includes(status);

/** An answer whose record is known. One that is not `ok` has nothing of it but a text for the player. */
export type ReplyOf<Reply = unknown> =
  | { ok: true; status: number; j: Reply }
  | { ok: false; status: number; j: Pick<ServerRecord, 'error' | 'code'> & Partial<Reply> };

export interface ServerRecord {
  error?: string;
  code?: string;
  [field: string]: unknown;
}
