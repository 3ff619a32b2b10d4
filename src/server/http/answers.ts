/** One request as a route sees it, with its whole body. */
export interface ApiRequest {
  method: string;
  path: string;
  /** The published game under whose own name this was asked; none under the server's plain name. */
  game?: string;
  /** The `:name` pieces of the route's path, decoded. */
  params: Record<string, string>;
  query: URLSearchParams;
  headers: Record<string, string | undefined>;
  /** The body as it came, for uploads. */
  bytes: Uint8Array;
  /** The JSON body when it is a record, else an empty one. */
  body: Record<string, unknown>;
}

/** A route that says what it replies can still refuse. */
export type Answer<Reply = unknown> =
  JsonAnswer<Reply> | Refusal | FileAnswer | StoredAnswer | BrokenAnswer | LateAnswer;

export interface JsonAnswer<Reply = unknown> {
  status: number;
  json: Reply;
  headers?: Record<string, string>;
}

/** `error` is shown to the player as it stands. */
export type Refusal = JsonAnswer<{ error: string }>;

export interface FileAnswer {
  status: number;
  type: string;
  content: string | Uint8Array;
  headers?: Record<string, string>;
}

/** A large file, which is passed on as it is read. */
interface StoredAnswer {
  status: 200;
  type: string;
  file: string;
}

/**
 * Takes so long that whoever asked would give up: it begins at once, and blanks keep it going. Its
 * status is always 200, so a refusal is told by the `error` in its JSON alone.
 */
interface LateAnswer {
  later: Promise<Answer>;
}

/** How a real server or the road to it fails. Only tests ask for these. */
export interface BrokenAnswer {
  broken:
    | 'silence' // the request is taken and never answered
    | 'stalled' // headers and the first bytes arrive, then nothing more
    | 'cut-off' // the connection ends in the middle of the body
    | 'html'; // a gateway's error page stands in place of the JSON
}

export type Route<Reply = unknown> = (
  request: ApiRequest,
) => Answer<Reply> | Promise<Answer<Reply>>;

/** Routes by method and path, such as `GET /update/:file`. Their order does not matter. */
export type Routes = Record<string, Route>;

export function ok<Reply>(json: Reply): JsonAnswer<Reply> {
  return { status: 200, json };
}

/** The answer, when it comes in this time; else one that begins now and ends with it. */
export async function inTime(answer: Promise<Answer>, ms: number): Promise<Answer> {
  let timer: NodeJS.Timeout | undefined;
  const late = new Promise<LateAnswer>((begin) => {
    timer = setTimeout(begin, ms, { later: answer });
  });
  return Promise.race([answer, late]).finally(() => clearTimeout(timer));
}

export function refuse(status: number, error: string, more: Record<string, unknown> = {}) {
  return { status, json: { error, ...more } } satisfies Refusal;
}

export function text(value: unknown): string {
  return typeof value === 'string' ? value : '';
}
