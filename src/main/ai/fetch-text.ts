import { noticeClosedLines } from '../closed-lines';

export type Fetch = (url: string, init: RequestInit) => Promise<Response>;

interface FetchLimits {
  /** How long to wait for the reply. */
  timeoutMs: number;
  /** Each new byte starts the wait again, for replies that may take long as long as they come. */
  perByte?: boolean;
  /** Reads no more of the body of a failed reply than this many characters. */
  errorTextMax?: number;
  fetchImpl?: Fetch;
  /** Is handed a function that gives up the request. */
  onCancel?: (cancel: () => void) => void;
}

export interface TextReply {
  ok: boolean;
  status: number;
  headers: Headers;
  text: string;
}

const TOO_LONG = 'The answer took too long. Check the internet connection and try again.';
export const UNREACHABLE = "Couldn't reach our AI. Check the internet connection and try again.";

/** No whole answer came. The transport's own words are not for players, and may repeat the key. */
export class NetworkError extends Error {
  override readonly name = 'NetworkError';
}

/** Sends a request and reads the whole reply. A body that stalls ends like a reply that never comes. */
export async function fetchText(
  url: string,
  init: RequestInit,
  { timeoutMs, perByte, errorTextMax = Infinity, fetchImpl = fetch, onCancel }: FetchLimits,
): Promise<TextReply> {
  const abort = new AbortController();
  const aborted = new Promise<never>((_, reject) => {
    abort.signal.addEventListener('abort', () => reject(abort.signal.reason));
  });
  aborted.catch(() => {});
  const giveUp = () => abort.abort(new NetworkError(TOO_LONG));
  let timer = setTimeout(giveUp, timeoutMs);
  const heard = () => {
    if (!perByte) return;
    clearTimeout(timer);
    timer = setTimeout(giveUp, timeoutMs);
  };
  onCancel?.(giveUp);

  let reader: ReadableStreamDefaultReader<Uint8Array> | undefined;
  try {
    await noticeClosedLines();
    const response = await Promise.race([
      fetchImpl(url, { ...init, signal: abort.signal }),
      aborted,
    ]);
    heard();
    const { ok, status, headers } = response;
    const max = ok ? Infinity : errorTextMax;
    const decoder = new TextDecoder();
    let text = '';
    reader = response.body?.getReader();
    while (reader && text.length < max) {
      const { done, value } = await Promise.race([reader.read(), aborted]);
      text += decoder.decode(value, { stream: !done });
      if (done) break;
      heard();
    }
    return { ok, status, headers, text: text.slice(0, max) };
  } catch (error) {
    throw error instanceof NetworkError ? error : new NetworkError(UNREACHABLE);
  } finally {
    clearTimeout(timer);
    reader?.cancel().catch(() => {});
  }
}
