/*
 * Sends one signed-in query to a catalog route and returns the reply's body, turning a refusal
 * into a KitError for the tools that call it.
 */
import { cut } from '../../../common/cut';
import type { ServerRecord } from '../../../common/server-reply';
import type { KitOptions } from '../kit-build';
import { KitError } from '../kit-error';

const TIMEOUT_MS = 30_000;

/** Asks the product server's catalog; raises what it refuses. */
export async function request(
  { api, token }: Pick<KitOptions, 'api' | 'token'>,
  route: 'search' | 'info' | 'asset',
  query: Record<string, string>,
): Promise<ServerRecord> {
  if (!token) throw new KitError('Sign in to Vellumo to access KIT.');
  const { ok, status, j } = await api(`/kit/${route}?${new URLSearchParams(query)}`, {
    token,
    timeoutMs: TIMEOUT_MS,
  });
  if (ok) return j;
  // The server's own words come first, cut to 500; the status only decides the message when it
  // gave none.
  if (j.error) throw new KitError(cut(j.error, 500));
  throw new KitError(
    status === 404 ? 'KIT endpoint or asset is unavailable.' : `KIT request failed (${status}).`,
  );
}
