import { type ServerOptions, startServer } from '../../src/server';
import { newFolder } from '../helpers/folder';

/** A server on a fresh folder, with short calls for its routes. */
export async function localServer(options: Partial<ServerOptions> = {}) {
  const stateFolder = newFolder();
  const logged: string[] = [];
  const log = (line: string) => void logged.push(line);
  const start = () => startServer({ stateFolder, port: 0, log, ...options });
  let server = await start();

  const call = async (
    method: string,
    path: string,
    body?: unknown,
    headers: Record<string, string> = {},
  ) => {
    const reply = await fetch(server.url + path, {
      method,
      headers,
      body: body === undefined ? null : JSON.stringify(body),
    });
    return { status: reply.status, j: await reply.json() };
  };
  const register = (username: string, password = 'a long secret') =>
    call('POST', '/api/auth/register', { username, password, agree: true });
  const login = (username: string, password = 'a long secret') =>
    call('POST', '/auth/login', { username, password });

  return {
    stateFolder,
    /** What the server has said to whoever runs it. */
    logged,
    call,
    register,
    login,
    url: () => server.url,
    aiRequests: () => server.aiRequests,
    /** Makes an account and answers its calls. */
    async player(username = 'Mia') {
      await register(username);
      const headers = { Authorization: `Bearer ${(await login(username)).j.token}` };
      return {
        get: (path: string) => call('GET', path, undefined, headers),
        post: (path: string, body?: unknown) => call('POST', path, body, headers),
        build: (messages: unknown[], id?: string, more = {}) =>
          call(
            'POST',
            '/build',
            { messages, ...more },
            { ...headers, ...(id && { 'X-BVL-Request-Id': id }) },
          ),
      };
    },
    async restart() {
      await server.close();
      server = await start();
    },
    async close() {
      await server.close();
    },
  };
}

export type LocalServer = Awaited<ReturnType<typeof localServer>>;
