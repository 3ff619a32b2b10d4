import { randomBytes } from 'node:crypto';
import { once } from 'node:events';
import { writeFileSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { join } from 'node:path';
import { WebSocket, WebSocketServer } from 'ws';
import { upload } from '../../src/main/games/publish/upload';
import { newFolder } from '../helpers/folder';
import { localServer } from '../server/local-server';
import { grownUp } from '../server/people';
import { publishPack } from '../server/publish-pack';
import { medianMs, type Report } from './report';

const PACK_BYTES = 20 * 1024 * 1024;
const PLAYERS = 8;

/** Publishing and online play beside the bare roads under them. */
export default async function onlinePlay(report: Report): Promise<void> {
  const server = await localServer();
  const maker = await grownUp(server, 'maker');
  const token = String((await server.login('maker')).j.token);

  const pack = randomBytes(PACK_BYTES);
  pack.write('GDPC');
  const pckFile = join(newFolder(), 'index.pck');
  writeFileSync(pckFile, pack);
  const bare = createServer((request, response) => {
    request.resume().on('end', () => response.end());
  }).listen(0, '127.0.0.1');
  await once(bare, 'listening');
  const address = `http://127.0.0.1:${(bare.address() as AddressInfo).port}`;
  const copy = await medianMs(5, async () => {
    await (await fetch(address, { method: 'PUT', body: pack })).text();
  });
  report('Publishing, a bare copy of 20 MB over HTTP', copy, 'ms');
  const meta = {
    title: 'Big',
    description: '',
    kind: 'single',
    asNew: true,
    robloxUrl: '',
  } as const;
  const publish = await medianMs(5, async () => {
    await upload({
      serverUrl: server.url(),
      token,
      pckFile,
      onProgress() {},
      meta: { ...meta, engine: 'godot' },
    });
  });
  report('Publishing, a pack of 20 MB to the local server', publish, 'ms');

  const echo = new WebSocketServer({ server: bare });
  echo.on('connection', (socket) => socket.on('message', (data) => socket.send(String(data))));
  const alone = await opened(address);
  const move = { k: 'pos', c: [12.5, 7.25], id: 0 };
  const trip = await medianMs(50, async () => {
    alone.send(JSON.stringify(move));
    await once(alone, 'message');
  });
  report('Online play, a bare WebSocket echo', trip, 'ms');

  const { id } = await publishPack(maker);
  // The free plan has room for fewer players.
  const { j } = await maker('POST /mp/plan', { gameId: id, plan: 'paid', maxPlayers: PLAYERS });
  await fetch(j.url, { method: 'POST' });
  const players = [];
  for (let n = 0; n < PLAYERS; n++) {
    const socket = await opened(`${server.url()}/mp/${id}/ws?mode=quick&name=P${n}`);
    players.push(socket);
  }
  const [first, ...others] = players;
  const relayed = await medianMs(15, async () => {
    const all = others.map((socket) => once(socket, 'message'));
    first!.send(JSON.stringify({ t: 'msg', d: move }));
    await Promise.all(all);
  });
  report('Online play, a message to all in a room of eight', relayed, 'ms');

  for (const socket of [alone, ...players]) socket.terminate();
  bare.close();
  bare.closeAllConnections();
  await server.close();
}

async function opened(url: string): Promise<WebSocket> {
  const socket = new WebSocket(url.replace('http', 'ws'));
  await once(socket, 'open');
  // What a room says first is not measured.
  await new Promise((settle) => setTimeout(settle, 50));
  return socket;
}
