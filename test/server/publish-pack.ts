/*
 * Signs accounts in for the tests and takes packs through a whole upload. `publisher` gives a
 * function that sends requests as one account, and `publishPack` uses it to begin, send the parts
 * and finalize.
 */
import { CHUNK } from '../../src/server/games/published';
import type { localServer } from './local-server';

type Body = object | Uint8Array<ArrayBuffer>;

/** Makes an account and answers its calls, which may also send bytes. */
export async function publisher(
  server: Awaited<ReturnType<typeof localServer>>,
  name = 'maker',
  headers: Record<string, string> = {},
) {
  await server.register(name);
  const { token } = (await server.login(name)).j;
  const ask = async (request: string, body?: Body) => {
    const [method, path] = request.split(' ');
    // Bytes go out as they are, anything else as JSON. The reply is parsed as JSON in any case, so
    // only addresses that answer with it can be asked this way.
    const reply = await fetch(server.url() + path, {
      method: method!,
      headers: { ...headers, authorization: `Bearer ${token}` },
      ...(body && { body: body instanceof Uint8Array ? (body as BodyInit) : JSON.stringify(body) }),
    });
    return { status: reply.status, j: await reply.json() };
  };
  return Object.assign(ask, { username: name });
}

export const GAME = { engine: 'godot', title: 'Lava Run', description: '', kind: 'multiplayer' };

/** A pack as far as the server looks into it. */
export function packOf(size: number, letter = 'x'): Buffer<ArrayBuffer> {
  return Buffer.from('GDPC'.padEnd(size, letter));
}

/** Publishes a game with all steps of an upload. */
export async function publishPack(
  ask: Awaited<ReturnType<typeof publisher>>,
  pack = packOf(99),
  more = {},
) {
  // `more` comes last so that a test can override any field, such as `id` for a new version.
  const begun = await ask('POST /games/publish', { ...GAME, pckBytes: pack.length, ...more });
  const { id, version } = begun.j;
  // A pack of `CHUNK + 1` bytes goes up as part 0 with `CHUNK` bytes and part 1 with a single one.
  // No status is checked here; the caller looks at `begun` and `ended`.
  for (let part = 0; part * CHUNK < pack.length; part++) {
    const bytes = pack.subarray(part * CHUNK, (part + 1) * CHUNK);
    await ask(`PUT /games/${id}/pck/${version}/${part}`, bytes);
  }
  const ended = await ask(`POST /games/${id}/finalize`, { version, pckBytes: pack.length });
  return { id: String(id), begun, ended };
}
