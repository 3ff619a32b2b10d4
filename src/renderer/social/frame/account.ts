import { isLost, type ReplyOf } from '../../../common/server-reply';
import type { SocialConfig } from '../../../common/social/config';
import { REACTS } from '../../../common/social/people';
import { BvlMini } from '../../player';
import type { Panel } from '../panel';
import { fetchPhotosWith } from './avatar';

const NO_CONFIG: SocialConfig = { media: false, reactions: REACTS.map(([kind]) => kind) };

/**
 * Loads the account's own record, and at first what the server has switched on. The reply is that of the
 * record; when another account answers than the one before, or none, the panel forgets everything.
 */
export async function loadMe(panel: Panel): Promise<ReplyOf> {
  const { state } = panel;
  const [reply, config] = await Promise.all([
    panel.call('/social/me'),
    state.cfg ? null : panel.call('/social/config'),
  ]);
  const name = reply.ok ? (reply.j.username ?? state.meId) : null;
  if (state.meId && name !== state.meId && (reply.ok || reply.status === 401)) {
    panel.forget();
    return reply;
  }
  if (!reply.ok) return reply;
  const me = reply.j;
  state.me = me;
  state.meId = name;
  state.access = me.access;
  if (config && !isLost(config)) state.cfg = config.ok ? config.j : NO_CONFIG;
  fetchPhotosWith(panel.call);
  return reply;
}

/**
 * A parent may switch "Pictures and videos" at any time. What is off does not play on, and the songs that were
 * found before do not begin anew.
 */
export function takeMedia({ state }: Panel, isOn: boolean | undefined): void {
  const { access, cfg, me, closeFull } = state;
  if (typeof isOn !== 'boolean') return;
  if (cfg) cfg.media = isOn;
  if (me) me.can_photo = isOn;
  if (isOn) return;
  closeFull?.();
  // Whoever is 13 has that of other sites without it.
  const hasMusic = access?.friends && access.age !== 'kid';
  if (!hasMusic) Object.assign(state, { musicHome: null, musicRes: null });
  const { on, source } = BvlMini.state;
  if (on && !(hasMusic && source === 'youtube')) BvlMini.close();
}
