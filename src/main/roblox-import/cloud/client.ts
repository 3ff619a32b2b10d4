import { promisify } from 'node:util';
import { gunzip } from 'node:zlib';
import { messageOf } from '../../../common/message-of';
import type { AssetMeta } from '../assets';
import { API } from './address';
import type { RequestQueue } from './queue';
import type { Fetch } from './sign-in';

export interface Universe {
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

  async function json<T extends object>(path: string, id: string, label: string) {
    const result = await queue.run(async () => {
      const authorization = `Bearer ${await getToken()}`;
      return fetch(`${API}/${path}/${encodeURIComponent(id)}`, { headers: { authorization } });
    }, `${label} ${id}`);
    if (!result.ok) return { error: result.error };
    if (!result.value.ok) return { error: `http ${result.value.status}` };
    const reply: unknown = await result.value.json().catch(() => null);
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
      const result = await queue.run(() => fetch(location, { headers }), `cdn ${id}`);
      if (!result.ok) return { error: result.error };
      if (!result.value.ok) return { error: `http ${result.value.status}` };
      let bytes: Buffer;
      try {
        bytes = Buffer.from(await result.value.arrayBuffer());
      } catch (error) {
        return { error: `network: ${messageOf(error)}` };
      }
      const isPacked = bytes[0] === 0x1f && bytes[1] === 0x8b;
      return { bytes: isPacked ? await unpack(bytes) : bytes };
    },
    get ended() {
      return queue.ended;
    },
  };
}
