import { createServer, type RequestListener } from 'node:http';
import type { AddressInfo } from 'node:net';

export type WebServer = Awaited<ReturnType<typeof startWebServer>>;

/** A server on this computer that answers as the test says. */
export async function startWebServer(answer: RequestListener) {
  const server = createServer(answer);
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  return {
    url: `http://127.0.0.1:${(server.address() as AddressInfo).port}`,
    close: () =>
      new Promise<void>((resolve) => {
        server.close(() => resolve());
        server.closeAllConnections();
      }),
  };
}
