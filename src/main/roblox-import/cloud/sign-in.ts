import { createHash, randomBytes, timingSafeEqual } from 'node:crypto';
import { parseRecord } from '../../../common/record';
import { API } from './address';

export type Fetch = typeof fetch;

/** What Roblox answers for a code or a refresh token. It never leaves the main process. */
export interface RobloxTokenSet {
  access_token: string;
  refresh_token?: string;
  expires_in?: number;
  /** In milliseconds since 1970, a little before Roblox ends it. */
  expires_at: number;
}

export interface GrantedResources {
  userIds: string[];
  groupIds: string[];
  universeIds: string[];
}

export interface RobloxUser {
  userId: string;
  name: string;
  displayName: string;
}

interface Client {
  clientId: string;
  clientSecret?: string;
}

/** Without one the import is not set up; the installed application is given its own. */
export const ownClientId = () => process.env.ROBLOX_OAUTH_CLIENT_ID ?? '';
/** As it is registered for the client id. */
export const REDIRECT_URI = 'http://localhost:53682/roblox/callback';
export const SCOPES = ['openid', 'profile', 'universe:read', 'asset:read', 'legacy-asset:manage'];
const EARLIER_S = 30;

export function isSetUp(): boolean {
  return ownClientId() !== '';
}

/** Roblox refused a token or a code. */
export class OAuthError extends Error {
  constructor(
    readonly status: number,
    reason: unknown,
  ) {
    super(`roblox oauth ${status}${typeof reason === 'string' ? ` ${reason}` : ''}`);
  }
}

export function makePkce() {
  const verifier = randomBytes(48).toString('base64url');
  const challenge = createHash('sha256').update(verifier).digest('base64url');
  return { verifier, challenge, method: 'S256' as const };
}

export function newState(): string {
  return randomBytes(24).toString('base64url');
}

export function checkState(expected: string, got: string): boolean {
  const [a, b] = [Buffer.from(expected), Buffer.from(got)];
  return a.length > 0 && a.length === b.length && timingSafeEqual(a, b);
}

export function authorizeUrl(options: {
  clientId: string;
  redirectUri: string;
  scopes?: string[];
  state: string;
  challenge: string;
  nonce?: string;
}): string {
  const { clientId, redirectUri, scopes = SCOPES, state, challenge, nonce } = options;
  if (!clientId) throw new Error('not set up yet: no Roblox OAuth client id');
  const query = new URLSearchParams({
    client_id: clientId,
    redirect_uri: redirectUri,
    scope: scopes.join(' '),
    response_type: 'code',
    // Always asked, since the second page is where the player ticks the games to share.
    prompt: 'login consent',
    state,
    code_challenge: challenge,
    code_challenge_method: 'S256',
    ...(nonce && { nonce }),
  });
  return `${API}/oauth/v1/authorize?${query}`;
}

export async function exchangeCode(
  fetch: Fetch,
  options: Client & { code: string; verifier: string; redirectUri: string },
): Promise<RobloxTokenSet> {
  return withExpiry(
    await post(fetch, 'token', {
      grant_type: 'authorization_code',
      code: options.code,
      client_id: options.clientId,
      client_secret: options.clientSecret,
      code_verifier: options.verifier,
      redirect_uri: options.redirectUri,
    }),
  );
}

/** A refresh token works once: the new set is saved before anybody uses it. */
export async function refresh(
  fetch: Fetch,
  options: Client & { refreshToken: string; save: (tokens: RobloxTokenSet) => unknown },
): Promise<RobloxTokenSet> {
  const tokens = withExpiry(
    await post(fetch, 'token', {
      grant_type: 'refresh_token',
      refresh_token: options.refreshToken,
      client_id: options.clientId,
      client_secret: options.clientSecret,
    }),
  );
  await options.save(tokens);
  return tokens;
}

export async function grantedResources(
  fetch: Fetch,
  options: Client & { accessToken: string },
): Promise<GrantedResources> {
  const reply = await post(fetch, 'token/resources', {
    token: options.accessToken,
    client_id: options.clientId,
    client_secret: options.clientSecret,
  });
  const [users, groups, universes] = [new Set<string>(), new Set<string>(), new Set<string>()];
  for (const { owner, resources } of (reply.resource_infos ?? []) as ResourceInfo[]) {
    if (owner?.id !== undefined && owner.type === 'User') users.add(String(owner.id));
    if (owner?.id !== undefined && owner.type === 'Group') groups.add(String(owner.id));
    for (const [kind, { ids = [] }] of Object.entries(resources ?? {})) {
      if (!/universe/i.test(kind)) continue;
      // "U" stands for the right to make new ones.
      for (const id of ids) if (id !== 'U') universes.add(String(id));
    }
  }
  return { userIds: [...users], groupIds: [...groups], universeIds: [...universes] };
}

interface ResourceInfo {
  owner?: { type?: string; id?: string | number };
  resources?: Record<string, { ids?: (string | number)[] }>;
}

export async function userInfo(fetch: Fetch, accessToken: string): Promise<RobloxUser> {
  const response = await fetch(`${API}/oauth/v1/userinfo`, {
    headers: { authorization: `Bearer ${accessToken}` },
  });
  if (!response.ok) throw new Error(`roblox userinfo ${response.status}`);
  const { sub, preferred_username, nickname, name } = parseRecord(await response.text());
  const text = (...values: unknown[]) => String(values.find((value) => value) ?? '');
  return {
    userId: text(sub),
    name: text(preferred_username, name),
    displayName: text(nickname, name),
  };
}

/** Answers whether Roblox took the token back. */
export async function revoke(fetch: Fetch, options: Client & { token: string }): Promise<boolean> {
  const { token, clientId, clientSecret } = options;
  try {
    await post(fetch, 'token/revoke', { token, client_id: clientId, client_secret: clientSecret });
    return true;
  } catch {
    return false;
  }
}

/** The set with the time at which it ends, on the caller's clock. */
export function withExpiry(reply: Record<string, unknown>, now = Date.now()): RobloxTokenSet {
  const seconds = typeof reply.expires_in === 'number' ? reply.expires_in : 0;
  const expires_at = now + Math.max(0, seconds - EARLIER_S) * 1000;
  return { ...reply, expires_at } as RobloxTokenSet;
}

async function post(
  fetch: Fetch,
  path: string,
  fields: Record<string, string | undefined>,
): Promise<Record<string, unknown>> {
  const given = Object.entries(fields).filter((field): field is [string, string] => !!field[1]);
  const response = await fetch(`${API}/oauth/v1/${path}`, {
    method: 'POST',
    headers: { 'content-type': 'application/x-www-form-urlencoded' },
    body: new URLSearchParams(given).toString(),
  });
  const reply = parseRecord(await response.text());
  if (!response.ok) throw new OAuthError(response.status, reply.error);
  return reply;
}
