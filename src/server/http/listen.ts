import { statfsSync } from 'node:fs';
import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import type { Duplex } from 'node:stream';
import { type WebSocket, WebSocketServer } from 'ws';
import {
  type Answer,
  type ApiRequest,
  type BrokenAnswer,
  type Route,
  type Routes,
  refuse,
} from './answers';
import { type Find, routeFinder } from './routes';

const BODY_LIMIT = 100 * 1024 * 1024;
const SOCKET_MESSAGE_LIMIT = 64 * 1024;
const BLANK_MS = 5000;
const GATEWAY_PAGE = '<!doctype html><html><body><h1>502 Bad Gateway</h1></body></html>';
/** A store that cannot write with less than this has no other trouble. */
const LEAST_ROOM = 1024 * 1024;

export interface Listening {
  url: string;
  close(): Promise<void>;
}

/** Sees each request before its route does, may wait, and may answer in the route's place. */
export type Intercept = (request: ApiRequest) => Answer | undefined | Promise<Answer | undefined>;

/** Takes a connection that stays open; keyed like the other routes. */
export type SocketRoute = (
  request: Pick<ApiRequest, 'params' | 'query'>,
  socket: WebSocket,
) => void;

export interface ListenOptions {
  /** A table for each subject. */
  routes: Routes[];
  sockets?: Record<string, SocketRoute>;
  /** 0 takes a free one. */
  port: number;
  log: (line: string) => void;
  /** Where the routes keep what they are told. */
  folder?: string;
  intercept?: Intercept;
}

/** Answers the routes, to this computer only. */
export async function listen(options: ListenOptions): Promise<Listening> {
  const { routes, sockets = {}, port, log, folder, intercept } = options;
  const find = routeFinder(routes);
  const server = createServer(async (message, response) => {
    if (!isForUs(message)) {
      send(response, refuse(403, 'This server answers only the application on its own computer.'));
      return;
    }
    try {
      send(response, await answer(message, find, intercept));
    } catch (error) {
      log(`Server: ${message.method} ${pathOf(message)} failed: ${(error as Error).stack}`);
      const text = isFull(folder)
        ? 'The disk of this computer is full. Make some room, then try again.'
        : 'The server had a problem. Try again in a minute.';
      send(response, refuse(500, text));
    }
  });
  const connections = takeSockets(server, routeFinder([sockets]));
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

function takeSockets(server: Server, find: Find<SocketRoute>): WebSocketServer {
  const connections = new WebSocketServer({ noServer: true, maxPayload: SOCKET_MESSAGE_LIMIT });
  server.on('upgrade', (message: IncomingMessage, stream: Duplex, head: Buffer) => {
    const { pathname, searchParams } = addressOf(message);
    const isOurs = isForUs(message);
    const found = isOurs && find('GET', pathname);
    if (found) {
      connections.handleUpgrade(message, stream, head, (socket) => {
        // A broken message ends the connection, which is told by its closing.
        socket.on('error', () => {});
        found.target({ params: found.params, query: searchParams }, socket);
      });
    } else {
      stream.on('error', () => {});
      const status = isOurs ? '404 Not Found' : '403 Forbidden';
      stream.end(`HTTP/1.1 ${status}\r\nConnection: close\r\n\r\n`);
    }
  });
  return connections;
}

/** A web page can let a name of its own point to this computer; the browser then sends that name. */
function isForUs({ headers, socket }: IncomingMessage): boolean {
  return ['127.0.0.1', 'localhost'].some((name) => headers.host === `${name}:${socket.localPort}`);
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
  find: Find<Route>,
  intercept: Intercept | undefined,
): Promise<Answer> {
  const method = message.method ?? 'GET';
  const { pathname, searchParams } = addressOf(message);
  const found = find(method, pathname);
  const bytes = await readBody(message);
  if (bytes === null) return refuse(413, 'That is too big to send.');
  let body: ApiRequest['body'] | undefined;
  const request: ApiRequest = {
    method,
    path: pathname,
    params: found?.params ?? {},
    query: searchParams,
    headers: message.headers as ApiRequest['headers'],
    bytes,
    get body() {
      body ??= parseRecord(bytes.toString('utf8'));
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

async function readBody(message: IncomingMessage): Promise<Buffer | null> {
  const chunks: Buffer[] = [];
  let size = 0;
  for await (const chunk of message as AsyncIterable<Buffer>) {
    size += chunk.length;
    if (size <= BODY_LIMIT) chunks.push(chunk);
  }
  return size <= BODY_LIMIT ? Buffer.concat(chunks) : null;
}

export function parseRecord(body: string): Record<string, unknown> {
  try {
    const value: unknown = JSON.parse(body);
    return value && typeof value === 'object' && !Array.isArray(value)
      ? (value as Record<string, unknown>)
      : {};
  } catch {
    return {};
  }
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
