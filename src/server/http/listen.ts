import { createReadStream, statfsSync, statSync } from 'node:fs';
import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { type Duplex, pipeline } from 'node:stream';
import { type WebSocket, WebSocketServer } from 'ws';
import {
  type Answer,
  type ApiRequest,
  type BrokenAnswer,
  type Route,
  type Routes,
  refuse,
} from './answers';
import { BadBody, bodyIn, TOO_BIG } from './body';
import { type Find, routeFinder } from './routes';

const BODY_LIMIT = 32 * 1024 * 1024;
/** Of a body that `mayBeLong` does not allow more, or to no route. */
const SMALL_BODY = 1024 * 1024;
const SOCKET_MESSAGE_LIMIT = 64 * 1024;
const BLANK_MS = 5000;
/** How long a line to the application stays open between two requests. */
const IDLE_LINE_MS = 60_000;
const GATEWAY_PAGE = '<!doctype html><html><body><h1>502 Bad Gateway</h1></body></html>';
/** A store that cannot write with less than this has no other trouble. */
const LEAST_ROOM = 1024 * 1024;

export interface Listening {
  url: string;
  close(): Promise<void>;
}

/** Sees each request before its route does, may wait, and may answer in the route's place. */
export type Intercept = (request: ApiRequest) => Answer | undefined | Promise<Answer | undefined>;

/** Takes a connection that stays open, and answers what becomes of it; keyed like the other routes. */
export type SocketRoute = (
  request: Pick<ApiRequest, 'params' | 'query'>,
  socket: WebSocket,
) => SocketEvents | undefined;

interface SocketEvents {
  text(text: Buffer): void;
  closed(): void;
}

export interface ListenOptions {
  /** A table for each subject. */
  routes: Routes[];
  sockets?: Record<string, SocketRoute>;
  /**
   * The routes that a published game finds under its own name, `http://<id>.localhost`. A game is a
   * stranger's program: to the browser it is a site apart, and all else is refused to it.
   */
  forGames?: string[];
  /** Asked where a body has more than a million bytes; `route` is its key in the tables. */
  mayBeLong?: (route: string, request: Pick<ApiRequest, 'headers'>) => boolean;
  /** 0 takes a free one. */
  port: number;
  log: (line: string) => void;
  /** Where the routes keep what they are told. */
  folder?: string;
  intercept?: Intercept;
}

/** Answers the routes, to this computer only. */
export async function listen(options: ListenOptions): Promise<Listening> {
  const { routes, sockets = {}, forGames = [], port, log, folder } = options;
  const find = finderByName(routes, forGames);
  const server = createServer(async (message, response) => {
    const asked = nameOf(message);
    if (!asked) {
      send(response, refuse(403, 'This server answers only the application on its own computer.'));
      return;
    }
    try {
      send(response, await answer(message, asked, find, options));
    } catch (error) {
      if (error instanceof BadBody) {
        send(response, error.refusal);
        return;
      }
      log(`Server: ${message.method} ${pathOf(message)} failed: ${(error as Error).stack}`);
      const text = isFull(folder)
        ? 'The disk of this computer is full. Make some room, then try again.'
        : 'The server had a problem. Try again in a minute.';
      send(response, refuse(500, text));
    }
  });
  // The page asks every few seconds, and a new line each time costs more than the answer.
  server.keepAliveTimeout = IDLE_LINE_MS;
  const connections = takeSockets(server, finderByName([sockets], forGames), log);
  await started(server, port);
  const { port: taken } = server.address() as AddressInfo;
  return {
    url: `http://127.0.0.1:${taken}`,
    close: () =>
      new Promise((done) => {
        server.close(() => done());
        server.closeAllConnections();
        // The server no longer counts these among its own.
        for (const socket of connections.clients) socket.terminate();
      }),
  };
}

/** The store says of a full disk only that it cannot write. */
function isFull(folder: string | undefined): boolean {
  try {
    const { bavail, bsize } = statfsSync(folder!);
    return bavail * bsize < LEAST_ROOM;
  } catch {
    return false;
  }
}

function takeSockets(
  server: Server,
  find: FindByName<SocketRoute>,
  log: ListenOptions['log'],
): WebSocketServer {
  const connections = new WebSocketServer({ noServer: true, maxPayload: SOCKET_MESSAGE_LIMIT });
  server.on('upgrade', (message: IncomingMessage, stream: Duplex, head: Buffer) => {
    const { pathname, searchParams } = addressOf(message);
    const asked = nameOf(message);
    const found = asked && find(asked, 'GET', pathname);
    if (found) {
      connections.handleUpgrade(message, stream, head, (socket) => {
        // A broken message ends the connection, which is told by its closing.
        socket.on('error', () => {});
        // What goes wrong with one connection ends this one, and not the server.
        const attempt = (act: () => void) => {
          try {
            act();
          } catch (error) {
            log(`Server: the connection ${pathOf(message)} failed: ${(error as Error).stack}`);
            socket.terminate();
          }
        };
        attempt(() => {
          const events = found.target({ params: found.params, query: searchParams }, socket);
          if (!events) return;
          socket.on('message', (data, isBinary) => {
            if (!isBinary) attempt(() => events.text(data as Buffer));
          });
          socket.on('close', () => attempt(events.closed));
        });
      });
    } else {
      stream.on('error', () => {});
      const status = asked ? '404 Not Found' : '403 Forbidden';
      stream.end(`HTTP/1.1 ${status}\r\nConnection: close\r\n\r\n`);
    }
  });
  return connections;
}

/** Under which of its names the server was asked: the plain one, or that of a published game. */
interface Asked {
  game?: string;
}

const NAME = /^(?:127\.0\.0\.1|(?:([a-z0-9]{1,63})\.)?localhost):(\d+)$/;

/**
 * Null for whatever has no business here. A web page can let a name of its own point to this computer;
 * the browser then sends that name. Or it asks under our name, and the browser tells where it is from.
 */
function nameOf({ headers: { host = '', origin }, socket }: IncomingMessage): Asked | null {
  const [, game, port] = NAME.exec(host) ?? [];
  const isOwn = origin === undefined || origin === `http://${host}`;
  return isOwn && Number(port) === socket.localPort ? { game } : null;
}

type FindByName<Target> = (
  asked: Asked,
  ...what: Parameters<Find<Target>>
) => ReturnType<Find<Target>>;

/** Under its own name a game finds only the routes `forGames`, and in them only itself. */
function finderByName<Target>(
  tables: Record<string, Target>[],
  forGames: string[],
): FindByName<Target> {
  const find = routeFinder(tables);
  const findForGame = routeFinder(
    tables.map((table) =>
      Object.fromEntries(Object.entries(table).filter(([route]) => forGames.includes(route))),
    ),
  );
  return ({ game }, method, path) => {
    if (!game) return find(method, path);
    const found = findForGame(method, path);
    return (found?.params.id ?? game) === game ? found : undefined;
  };
}

function started(server: Server, port: number): Promise<void> {
  return new Promise((done, fail) => {
    server.once('error', fail);
    server.listen(port, '127.0.0.1', () => {
      server.off('error', fail);
      done();
    });
  });
}

async function answer(
  message: IncomingMessage,
  asked: Asked,
  find: FindByName<Route>,
  { intercept, mayBeLong = () => true }: ListenOptions,
): Promise<Answer> {
  const method = message.method ?? 'GET';
  const { pathname, searchParams } = addressOf(message);
  const found = find(asked, method, pathname);
  const headers = message.headers as ApiRequest['headers'];
  const bytes = await readBody(
    message,
    () => found !== undefined && mayBeLong(found.route, { headers }),
  );
  if (bytes === null) return TOO_BIG;
  let body: ApiRequest['body'] | undefined;
  const request: ApiRequest = {
    method,
    path: pathname,
    game: asked.game,
    params: found?.params ?? {},
    query: searchParams,
    headers,
    bytes,
    get body() {
      body ??= bodyIn(bytes);
      return body;
    },
  };
  const noRoute = () => refuse(404, "This computer's own server cannot do that.");
  return (await intercept?.(request)) ?? (found?.target ?? noRoute)(request);
}

/** For whatever was asked: `//` alone is no address to `new URL`, which would end the server. */
function addressOf({ url = '' }: IncomingMessage): URL {
  return new URL(`http://localhost${url.startsWith('/') ? url : '/'}`);
}

/** Without the query, which may hold a player's key. */
function pathOf(message: IncomingMessage): string | undefined {
  return message.url?.split('?', 1)[0];
}

/** Null when it is too long: what comes is then taken, but not kept. */
async function readBody(
  message: IncomingMessage,
  mayBeLong: () => boolean,
): Promise<Buffer | null> {
  let chunks: Buffer[] | null = [];
  let limit = SMALL_BODY;
  let size = 0;
  for await (const chunk of message as AsyncIterable<Buffer>) {
    size += chunk.length;
    if (size > limit && limit === SMALL_BODY && mayBeLong()) limit = BODY_LIMIT;
    if (size > limit) chunks = null;
    chunks?.push(chunk);
  }
  return chunks && Buffer.concat(chunks);
}

function send(response: ServerResponse, answer: Answer): void {
  if ('broken' in answer) {
    sendBroken(response, answer.broken);
    return;
  }
  if ('later' in answer) {
    void sendLate(response, answer.later);
    return;
  }
  if ('file' in answer) {
    const { status, type, file } = answer;
    response.writeHead(status, { 'Content-Type': type, 'Content-Length': statSync(file).size });
    // Whoever asked may go before the end.
    pipeline(createReadStream(file), response, () => {});
    return;
  }
  const [type, content] =
    'json' in answer
      ? ['application/json', JSON.stringify(answer.json)]
      : [answer.type, answer.content];
  response.writeHead(answer.status, {
    ...answer.headers,
    'Content-Type': type,
    'Content-Length': Buffer.byteLength(content),
  });
  response.end(content);
}

async function sendLate(response: ServerResponse, later: Promise<Answer>): Promise<void> {
  response.writeHead(200, { 'Content-Type': 'application/json' }).write(' ');
  const blanks = setInterval(() => response.write(' '), BLANK_MS);
  try {
    const answer = await later;
    if ('json' in answer) response.end(JSON.stringify(answer.json));
    else response.destroy();
  } catch {
    response.destroy();
  } finally {
    clearInterval(blanks);
  }
}

function sendBroken(response: ServerResponse, how: BrokenAnswer['broken']): void {
  if (how === 'silence') return;
  if (how === 'html') {
    response.writeHead(502, { 'Content-Type': 'text/html' }).end(GATEWAY_PAGE);
    return;
  }
  response.writeHead(200, { 'Content-Type': 'application/json', 'Content-Length': 4096 });
  response.write('{"choices":[{"message":{"role":"assist', () => {
    if (how === 'cut-off') response.destroy();
  });
}
