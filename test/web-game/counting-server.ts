import { createSocket } from 'node:dgram';
import { createServer } from 'node:http';
import { type AddressInfo, createServer as createTcpServer } from 'node:net';
import { networkInterfaces } from 'node:os';

/** Notes everything that reaches it: requests by their path, other connections, single packets. */
export async function startCounting() {
  const reached: string[] = [];
  const pages = new Map<string, string>();

  const web = createServer(({ url = '' }, reply) => {
    const page = pages.get(url);
    if (page === undefined) reached.push(url);
    reply.setHeader('content-type', 'text/html').end(page);
  });
  web.on('upgrade', ({ url = '' }, socket) => {
    reached.push(url);
    socket.destroy();
  });
  const tcp = createTcpServer((socket) => {
    reached.push('tcp');
    socket.on('error', () => {}).destroy();
  });
  const udp = createSocket('udp4', () => reached.push('udp'));
  await Promise.all([
    new Promise<void>((done) => web.listen(0, done)),
    new Promise<void>((done) => tcp.listen(0, done)),
    new Promise<void>((done) => udp.bind(0, done)),
  ]);

  // Browsers look for peers on real network cards only, where there is one.
  const host = Object.values(networkInterfaces())
    .flat()
    .find((card) => card?.family === 'IPv4' && !card.internal)?.address;
  return {
    reached,
    pages,
    host: host ?? '127.0.0.1',
    web: (web.address() as AddressInfo).port,
    tcp: (tcp.address() as AddressInfo).port,
    udp: udp.address().port,
    async close() {
      web.closeAllConnections();
      await Promise.all([
        new Promise((done) => web.close(done)),
        new Promise((done) => tcp.close(done)),
        new Promise<void>((done) => udp.close(done)),
      ]);
    },
  };
}

export type Counting = Awaited<ReturnType<typeof startCounting>>;
