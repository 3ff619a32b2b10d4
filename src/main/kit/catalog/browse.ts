/*
 * Translates a player's catalog lookup into server calls and returns the body of the last reply. A
 * nested function turns the asked action into a route and its query, and one call at the end sends
 * them. Reading costs an extra call: the entry's info comes first, and the asset is requested only
 * if that shows a retrievable reference. Failures surface as plain errors.
 */
import { cut } from '../../../common/cut';
import type { CatalogRequest } from '../../../common/kit';
import type { ServerRecord } from '../../../common/server-reply';
import type { ServerCall } from '../../app';

const TIMEOUT_MS = 30_000;
const MAX_QUERY = 120;
const MAX_OFFSET = 100_000;
const MAX_ID = 240;

/** Answers what a player looks up in the catalog. Raises what went wrong, in words for them. */
export async function browseCatalog(
  api: ServerCall,
  token: string | null,
  asked: CatalogRequest,
): Promise<ServerRecord> {
  if (!token) throw new Error('Sign in to Vellumo first.');
  const get = (route: string, query: Record<string, string>, timeoutMs?: number) =>
    api(`/kit/${route}?${new URLSearchParams(query)}`, { token, ...(timeoutMs && { timeoutMs }) });

  const { ok, j } = await get(...(await requestOf(asked)), TIMEOUT_MS);
  if (!ok) throw new Error(j.error ? String(j.error) : 'Catalog request failed');
  return j;

  async function requestOf(given: CatalogRequest): Promise<[string, Record<string, string>]> {
    if (given?.action === 'search') {
      const { query = '', kind = 'all', offset } = given;
      // A missing or non-numeric offset becomes 0, fractions are dropped, and the rest is held
      // between the bounds: "12.9" gives 12, -5 gives 0 and 250000 gives 100000.
      const from = Math.min(Math.max(Math.trunc(Number(offset)) || 0, 0), MAX_OFFSET);
      return [
        'search',
        { q: cut(String(query), MAX_QUERY), kind: String(kind), offset: String(from) },
      ];
    }
    if (given?.action !== 'info' && given?.action !== 'read') {
      throw new Error('Unsupported catalog action');
    }
    const { id } = given;
    if (typeof id !== 'string' || id.length > MAX_ID) throw new Error('Invalid asset ID');
    if (given.action === 'info') return ['info', { id }];
    const entry = await get('info', { id });
    if (!entry.ok || entry.j.kind !== 'reference' || !entry.j.retrievable) {
      throw new Error('This entry has no connected text reader.');
    }
    return ['asset', { id }];
  }
}
