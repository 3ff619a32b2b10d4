import type { ServerReply } from '../../common/server-reply';
import type { SocialOptions } from '../../common/social-call';
import type { Account } from '../app';

const REQUEST = '[0-9a-f]{16}';
const BUY = '[0-9a-f]{24}';

/** The page reaches these routes and no others. Each rule covers the whole path. */
const ALLOWED = [
  /^\/earn\/summary(?:\?peek=1)?$/,
  /^\/earn\/test-buy$/,
  new RegExp(`^/earn/buy/${BUY}(?:/pay|/ask)?$`),
  new RegExp(`^/earn/requests/${REQUEST}/(?:pay|decline)$`),
  /^\/payouts\/(?:onboard|dashboard|link-kid|unlink-kid)$/,
  /^\/mp\/mine$/,
  new RegExp(`^/mp/passes(?:/${REQUEST})?$`),
];
const METHODS = ['GET', 'POST', 'PUT'];
const LONGEST_BODY = 12_288;
const WAIT_MS = 15_000;

export const SIGNED_OUT: ServerReply = {
  ok: false,
  status: 401,
  j: { error: 'Sign in (top right) to see your friends and chats.', code: 'signed_out' },
};

function refusal(status: number, error: string): ServerReply {
  return { ok: false, status, j: { error } };
}

export function isSocialPath(path: unknown): path is string {
  return typeof path === 'string' && ALLOWED.some((rule) => rule.test(path));
}

/** A call of a social screen. The account's token is added here, and never reaches the page. */
export async function socialCall(
  { call, token }: { call: Account['call']; token: string | null },
  path: unknown,
  options: SocialOptions = {},
): Promise<ServerReply> {
  const method = String(options.method ?? 'GET').toUpperCase();
  if (!isSocialPath(path) || !METHODS.includes(method)) return refusal(400, 'Not allowed.');
  if (!token) return SIGNED_OUT;
  const text = method === 'GET' ? undefined : JSON.stringify(options.body);
  if (text && text.length > LONGEST_BODY) return refusal(413, 'That is too long.');
  const body: unknown = text && JSON.parse(text);
  const { ok, status, j } = await call(path, { token, method, body, timeoutMs: WAIT_MS });
  return { ok, status, j };
}
