import { parseRecord } from '../../common/record';
import type { ServerRecord, ServerReply } from '../../common/server-reply';
import { DEFAULT_SERVER_URL, DEFAULT_SITE_URL } from '../../common/sites';
import { noticeClosedLines } from '../closed-lines';

export interface ServerCallOptions {
  /** The account token. */
  token?: string | null;
  method?: string;
  /** Sent as its JSON text. */
  body?: unknown;
  /** Added last; one of the same name replaces the standard header. */
  headers?: Record<string, string>;
  /** In place of the product server's address. */
  baseUrl?: string;
  timeoutMs?: number;
}

export type ServerCall = (path: string, options?: ServerCallOptions) => Promise<ServerReply>;

interface ServerAddresses {
  server: string;
  site: string;
}

export const NO_ANSWER =
  "Couldn't reach the Vellumo server. Check the internet connection and try again.";
const TIMEOUT_MS = 20_000;

export function serverAddresses(env: NodeJS.ProcessEnv): ServerAddresses {
  const address = (value: string | undefined, otherwise: string) =>
    (value || otherwise).replace(/\/$/, '');
  return {
    server: address(env.BVL_SERVER_URL, DEFAULT_SERVER_URL),
    site: address(env.BVL_SITE_URL, DEFAULT_SITE_URL),
  };
}

/** The one client of the product server. Its calls never raise. */
export function createServerClient(serverUrl: string, appVersion: string): ServerCall {
  return async (path, options = {}) => {
    const { token, body } = options;
    try {
      await noticeClosedLines();
      const response = await fetch((options.baseUrl ?? serverUrl) + path, {
        method: options.method ?? 'GET',
        headers: withExtra(
          {
            'Content-Type': 'application/json',
            'X-BVL-App-Version': appVersion,
            'X-BVL-Client': 'pc',
            ...(token ? { Authorization: `Bearer ${token}` } : {}),
          },
          options.headers,
        ),
        body: body === undefined ? undefined : JSON.stringify(body),
        signal: AbortSignal.timeout(options.timeoutMs ?? TIMEOUT_MS),
      });
      const record = await readRecord(response);
      return { ok: response.ok, status: response.status, j: serverRecord(record) };
    } catch {
      return { ok: false, status: 0, j: { error: NO_ANSWER } };
    }
  };
}

/**
 * What the server has answered; an empty record when it is no JSON. Raised where that would pass for an
 * answer and is none: a body that breaks off, or the login page of the network in between.
 */
export async function readRecord(response: Response): Promise<Record<string, unknown>> {
  const text = await response.text();
  if (response.ok && text.trimStart().startsWith('<')) throw new Error('a page, no record');
  return parseRecord(text);
}

/** Some servers on the way give a record or a number as the `error`, which is no text for a player. */
function serverRecord({ error, code, ...fields }: Record<string, unknown>): ServerRecord {
  return {
    ...fields,
    ...(typeof error === 'string' && { error }),
    ...(typeof code === 'string' && { code }),
  };
}

function withExtra(standard: Record<string, string>, extra: Record<string, string> = {}): Headers {
  const headers = new Headers(standard);
  for (const [name, value] of Object.entries(extra)) headers.set(name, value);
  return headers;
}
