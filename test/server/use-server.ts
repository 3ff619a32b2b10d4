import { afterEach, beforeEach } from 'vitest';
import type { ServerOptions } from '../../src/server';
import { type LocalServer, localServer } from './local-server';

/** A new server for each test of one file. Its clock stands still until the test moves it. */
export function useServer(
  start = '2026-03-10T12:00:00Z',
  options: Partial<ServerOptions> = {},
): { server: LocalServer; clock: { time: number } } {
  const clock = { time: 0 };
  const server = {} as LocalServer;
  beforeEach(async () => {
    clock.time = Date.parse(start);
    Object.assign(server, await localServer({ now: () => clock.time, ...options }));
  });
  afterEach(() => server.close());
  return { server, clock };
}
