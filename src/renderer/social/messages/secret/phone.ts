import { isLost, type ReplyOf } from '../../../../common/server-reply';
import type { ReplyTo } from '../../../../common/social/replies';
import type { SocialOptions } from '../../../../common/social-call';
import type { Panel } from '../../panel';

const PHONE = /android|iphone|ipad|ipod|mobile/i;
const DESKTOP_SHELL = /electron/i;
const PHONE_ONLY = {
  ok: false as const,
  status: 403,
  j: { error: 'Secret chats are only on your phone.', code: 'phone_only' },
};

/** Secret chats are for phones alone: on a computer nothing leads there, and nothing asks for them. */
export function hasSecrets({ options: { phone, secret } }: Panel): boolean {
  const { userAgent } = navigator;
  return !!phone && !!secret && PHONE.test(userAgent) && !DESKTOP_SHELL.test(userAgent);
}

/** Tells the server once that this sign-in was made on a phone. Whoever asks meanwhile waits for that. */
function secretReady(panel: Panel): Promise<ReplyOf> {
  if (!hasSecrets(panel)) return Promise.resolve(PHONE_ONLY);
  const { state } = panel;
  if (state.secretPhone) return state.secretPhone;
  const asked = panel.call('/social/secret/phone', { method: 'POST', body: {} }).then((reply) => {
    if (!reply.ok && state.secretPhone === asked) state.secretPhone = null;
    return reply;
  });
  state.secretPhone = asked;
  return asked;
}

/** Every request about secret chats. */
export async function sCall<Path extends string, Method extends string = 'GET'>(
  panel: Panel,
  path: Path,
  options?: SocialOptions<Method>,
): Promise<ReplyOf<ReplyTo<Method, Path>>> {
  const ready = await secretReady(panel);
  // Asked all the same while the server is away, it is asked again by itself.
  if (!ready.ok && !isLost(ready)) return ready;
  const { secretPhone } = panel.state;
  const reply = await panel.call(path, options);
  if (reply.ok || reply.status !== 403 || reply.j.code !== 'phone_only') return reply;
  // A new sign-in, which the server does not know as a phone's yet. Another request may have told it.
  if (panel.state.secretPhone === secretPhone) panel.state.secretPhone = null;
  const again = await secretReady(panel);
  return again.ok ? panel.call(path, options) : again;
}
