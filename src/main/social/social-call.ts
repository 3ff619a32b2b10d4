import type { ServerReply } from '../../common/server-reply';
import type { SocialOptions } from '../../common/social-call';
import type { Account } from '../app';
import { isAllowedMethod, isMediaUpload, isSocialPath } from './allowed-paths';

/** In characters of its JSON text. */
const LONGEST_BODY = 12_288;
const LONGEST_UPLOAD = 2_200_000;
const WAIT_MS = 15_000;
const UPLOAD_WAIT_MS = 90_000;

export const SIGNED_OUT: ServerReply = {
  ok: false,
  status: 401,
  j: { error: 'Sign in (top right) to see your friends and chats.', code: 'signed_out' },
};

function refusal(status: number, error: string): ServerReply {
  return { ok: false, status, j: { error } };
}

/** A call of a social screen. The account's token is added here, and never reaches the page. */
export async function socialCall(
  { call, token }: { call: Account['call']; token: string | null },
  path: unknown,
  options: SocialOptions = {},
): Promise<ServerReply> {
  const method = String(options.method ?? 'GET').toUpperCase();
  if (!isSocialPath(path) || !isAllowedMethod(method, path)) return refusal(400, 'Not allowed.');
  if (!token) return SIGNED_OUT;
  const [longest, timeoutMs] = isMediaUpload(path)
    ? [LONGEST_UPLOAD, UPLOAD_WAIT_MS]
    : [LONGEST_BODY, WAIT_MS];
  const text = method === 'GET' ? undefined : JSON.stringify(options.body);
  if (text && text.length > longest) return refusal(413, 'That is too long.');
  const body: unknown = text && JSON.parse(text);
  const { ok, status, j } = await call(path, { token, method, body, timeoutMs });
  return { ok, status, j };
}
