import type { ServerReply } from '../../../common/server-reply';
import { REACTS } from '../../../common/social/people';
import type { Panel } from '../panel';
import { fetchPhotosWith } from './avatar';
import type { Me, SocialConfig } from './frame-state';

const NO_CONFIG: SocialConfig = { media: false, reactions: REACTS.map(([kind]) => kind) };

/**
 * Loads the account's own record, and at first what the server has switched on. The reply is that of the
 * record; when another account answers than the one before, or none, the panel forgets everything.
 */
export async function loadMe(panel: Panel): Promise<ServerReply> {
  const { state } = panel;
  const [reply, config] = await Promise.all([
    panel.call('/social/me'),
    state.cfg ? null : panel.call('/social/config'),
  ]);
  const me = reply.j as Me;
  const name = reply.ok ? (me.username ?? state.meId) : null;
  if (state.meId && name !== state.meId && (reply.ok || reply.status === 401)) {
    panel.forget();
    return reply;
  }
  if (!reply.ok) return reply;
  state.me = me;
  state.meId = name;
  state.access = me.access;
  if (config) state.cfg = config.ok ? (config.j as SocialConfig) : NO_CONFIG;
  fetchPhotosWith(panel.call);
  return reply;
}
