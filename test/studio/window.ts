import { createServer } from 'node:net';
import { json } from 'node:stream/consumers';
import { FIRST_WINDOW, readControl } from './control';
import { openPlace } from './place';
import { type Question, type Reply, socketOf } from './place-client';

/**
 * Studio itself: the process that keeps the open places. The program that the application starts may
 * come and go; it finds the same place again.
 */
const [folder, modules] = process.argv.slice(2) as [string, string];
const places = new Map([[FIRST_WINDOW.id, openPlace(modules)]]);
await places.get(FIRST_WINDOW.id);
// The interpreter runs one script at a time.
let last: Promise<unknown> = Promise.resolve();

async function answer({ window, ask, args }: Question): Promise<Reply> {
  try {
    if (!places.has(window)) places.set(window, openPlace(modules));
    const place = await places.get(window)!;
    await place.playing(readControl(folder).playing === true);
    return { answer: await (place[ask] as (...args: unknown[]) => unknown)(...args) };
  } catch (error) {
    return { failure: (error as Error).message };
  }
}

createServer({ allowHalfOpen: true }, async (socket) => {
  socket.on('error', () => {});
  // Read to its end, the socket still has to carry the answer.
  const asked = socket.iterator({ destroyOnReturn: false });
  const question = (await json(asked).catch(() => null)) as Question | null;
  if (!question) return;
  last = last.then(async () => socket.end(JSON.stringify(await answer(question))));
}).listen(socketOf(folder), () => console.log('open'));

// Whoever opened Studio holds its input, so it never outlives them.
process.stdin.resume().on('end', () => process.exit());
