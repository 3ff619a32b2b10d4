import type { PollReply } from '../../../common/social/poll';
import type { Panel } from '../panel';
import type { PanelState } from '../state';

const SEEN_KEY = 'bvl.social.rseen';

/** The server's time when the account last saw the reactions to its things; 0 when it never did. */
export function reactsSeenAt(): number {
  try {
    return Number(localStorage.getItem(SEEN_KEY)) || 0;
  } catch {
    return 0;
  }
}

/** The reactions are on screen now. */
export function seenReacts(panel: Panel): void {
  keepSeen(panel.state.srvNow || Date.now());
  panel.state.react = 0;
}

function keepSeen(at: number): void {
  try {
    localStorage.setItem(SEEN_KEY, String(at));
  } catch {
    // They count as new once more.
  }
}

/** Everything that waits for the player. Alerts are not part of it: most tell of what is counted here. */
export function total(state: PanelState): number {
  const { unread, cunread, requests, gunread, ginv, react, pokes } = state;
  return unread + cunread + requests + gunread + ginv + react + pokes;
}

/** Tells the host what its buttons show. */
export function tellHost({ options, state }: Panel): void {
  options.onUnread?.(total(state));
  options.onMessages?.(state.unread + state.cunread);
}

/** Takes the counters of a reply; true when one has changed. */
export function takeCounters(panel: Panel, reply: PollReply): boolean {
  const { state } = panel;
  const now = {
    unread: reply.unread,
    cunread: reply.chat_unread ?? 0,
    requests: reply.requests,
    gunread: reply.group_unread ?? 0,
    ginv: reply.group_invites ?? 0,
    nunread: reply.notif_unread ?? 0,
    pokes: reply.pokes ?? 0,
    react: reply.reactions ?? 0,
  };
  // What was there before the first look is not new.
  if (!reactsSeenAt()) {
    now.react = 0;
    keepSeen(reply.now || Date.now());
  }
  const changed = Object.entries(now).some(
    ([name, count]) => state[name as keyof typeof now] !== count,
  );
  Object.assign(state, now);
  if (reply.now) {
    state.srvNow = reply.now;
    state.skew = reply.now - Date.now();
  }
  if (state.react && seesReacts(state)) seenReacts(panel);
  return changed;
}

/** The screens that show the reactions to the account's things. */
export const seesReacts = ({ visible, view }: PanelState) =>
  visible && (view === 'feed' || view === 'me');
