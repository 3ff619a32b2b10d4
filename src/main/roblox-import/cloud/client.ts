import { promisify } from 'node:util';
import { gunzip } from 'node:zlib';
import type { AssetMeta } from '../assets';
import { API } from './address';
import type { RequestQueue } from './queue';
import type { Fetch } from './sign-in';

interface Universe {
  displayName?: string;
  rootPlace?: string;
  visibility?: string;
  error?: string;
}

export type Download = { bytes: Buffer; error?: undefined } | { error: string; bytes?: undefined };

/** What an import asks Roblox for. Every failure but a damaged download is an answer. */
export interface OpenCloudClient {
  universe(id: string): Promise<Universe>;
  assetMeta(id: string): Promise<AssetMeta>;
  download(id: string): Promise<Download>;
  /** Why nothing more can be had: the sign-in has ended, or there is no network. */
  readonly ended: string | null;
}

const unpack = promisify(gunzip);

export function createClient(options: {
  fetch: Fetch;
  /** Asked anew for every attempt. */
  getToken: () => Promise<string>;
  queue: RequestQueue;
}): OpenCloudClient {
  const { fetch, getToken, queue } = options;

  /** With its body, since a connection can also end in the middle of that; then it is tried again. */
  function get<T>(
    label: string,
    ask: () => Promise<Response>,
    read: (response: Response) => Promise<T>,
  ) {
    return queue.run(async () => {
      const response = await ask();
      const { ok, status, headers } = response;
      return { ok, status, headers, body: ok ? await read(response) : null };
    }, label);
  }

  async function json<T extends object>(path: string, id: string, label: string) {
    const ask = async () => {
      const authorization = `Bearer ${await getToken()}`;
      return fetch(`${API}/${path}/${encodeURIComponent(id)}`, { headers: { authorization } });
    };
    const result = await get<unknown>(`${label} ${id}`, ask, (response) =>
      response.json().catch((error) => {
        if (error instanceof SyntaxError) return null;
        throw error;
      }),
    );
    if (!result.ok) return { error: result.error };
    if (!result.value.ok) return { error: `http ${result.value.status}` };
    const reply = result.value.body;
    return reply && typeof reply === 'object' ? (reply as T) : { error: 'bad json' };
  }

  return {
    universe: (id) => json<Universe>('cloud/v2/universes', id, 'universe'),
    assetMeta: (id) => json<AssetMeta>('assets/v1/assets', id, 'meta'),
    download: async (id) => {
      const path = 'asset-delivery-api/v1/assetId';
      const found = await json<{ location?: string; error?: string }>(path, id, 'locate');
      const location = 'location' in found ? found.location : undefined;
      if (!location) return { error: found.error ?? 'no location' };
      // No token: that address is not Roblox's own.
      const headers = { 'accept-encoding': 'gzip' };
      const ask = () => fetch(location, { headers });
      const result = await get(`cdn ${id}`, ask, (response) => response.arrayBuffer());
      if (!result.ok) return { error: result.error };
      const { body, status } = result.value;
      if (!body) return { error: `http ${status}` };
      const bytes = Buffer.from(body);
      const isPacked = bytes[0] === 0x1f && bytes[1] === 0x8b;
      return { bytes: isPacked ? await unpack(bytes) : bytes };
    },
    get ended() {
      return queue.ended;
    },
  };
}
