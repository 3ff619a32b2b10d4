import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { checkState } from './sign-in';

export interface RedirectCatcher {
  /** The code that Roblox sent with the browser. */
  result: Promise<{ code: string }>;
  /** The port, once it listens. */
  ready: Promise<number>;
  redirectUri: string;
  /** Ends a sign-in that still waits. */
  close(): void;
}

interface CatchOptions {
  port?: number;
  path?: string;
  state: string;
  timeoutMs?: number;
  hosts?: string[];
}

const PORT = 53682;
const PATH = '/roblox/callback';
const PATIENCE_MS = 300_000;
/** A browser may take "localhost" for either. */
const HOSTS = ['127.0.0.1', '::1'];
const GOOD = 'Signed in. You can close this tab and go back to Vellumo.';
const BAD = 'Sign-in was not completed. Go back to Vellumo and try again.';

/** Waits on this computer for the browser to come back from Roblox, once. */
export function catchRedirect(options: CatchOptions): RedirectCatcher {
  const { port = PORT, path = PATH, state, timeoutMs = PATIENCE_MS, hosts = HOSTS } = options;
  let settle: (outcome: { code: string } | Promise<never>) => void;
  const result = new Promise<{ code: string }>((resolve) => {
    settle = resolve;
  });
  const servers = hosts.map(() => createServer(answer));
  let done = false;

  function finish(outcome: { code: string } | Error): void {
    if (done) return;
    done = true;
    clearTimeout(timer);
    for (const server of servers) server.close();
    settle(outcome instanceof Error ? Promise.reject(outcome) : outcome);
  }

  function answer(request: IncomingMessage, response: ServerResponse): void {
    // Any program of this computer can ask here, also for what is no address.
    const [pathname, query] = (request.url ?? '').split('?', 2);
    const searchParams = new URLSearchParams(query);
    if (pathname !== path || done) {
      response.writeHead(404, { connection: 'close' }).end();
      return;
    }
    const error = searchParams.get('error');
    const code = searchParams.get('code');
    const isOurs = checkState(state, searchParams.get('state') ?? '');
    const isGood = !error && isOurs && code;
    response
      .writeHead(isGood ? 200 : 400, {
        'content-type': 'text/html; charset=utf-8',
        'cache-control': 'no-store',
        connection: 'close',
      })
      .end(`<!doctype html><p>${isGood ? GOOD : BAD}</p>`);
    finish(isGood ? { code } : new Error(`roblox sign-in: ${error || 'state mismatch'}`));
  }

  const timer = setTimeout(() => finish(new Error('roblox sign-in timed out')), timeoutMs);
  const listening = listenOnAny(servers, hosts, port).catch((error) => {
    finish(error);
    throw error;
  });
  // A server that is closed before it listens never tells of either.
  const ready = Promise.race([listening, result.then(() => listening)]);
  // Whoever waits for them hears of it; nobody else has to.
  ready.catch(() => {});
  result.catch(() => {});
  return {
    result,
    ready,
    redirectUri: `http://localhost:${port}${path}`,
    close: () => finish(new Error('Roblox sign-in was cancelled.')),
  };
}

async function listenOnAny(servers: Server[], hosts: string[], port: number): Promise<number> {
  const tries = await Promise.allSettled(
    servers.map(
      (server, i) =>
        new Promise<number>((resolve, reject) => {
          server.on('error', reject);
          server.listen(port, hosts[i], () => resolve((server.address() as AddressInfo).port));
        }),
    ),
  );
  const working = tries.find((each) => each.status === 'fulfilled');
  if (working) return working.value;
  throw (tries[0] as PromiseRejectedResult).reason;
}
