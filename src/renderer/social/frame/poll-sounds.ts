import type { PollReply } from '../../../common/social/poll';
import type { Panel } from '../panel';
import { playSound, soundOn } from './sounds';

/** The friends are looked through once a minute at most. */
const ONLINE_MS = 60_000;

/** More alerts and requests than at the last poll are heard. */
export function alertSound({ state }: Panel, reply: PollReply): void {
  const sum = (reply.notif_unread ?? 0) + reply.requests;
  if (state.notifSum !== null && sum > state.notifSum) playSound('notif');
  state.notifSum = sum;
}

/** A friend who was not there at the last look is heard. The first look only counts who is. */
export async function onlineSounds(panel: Panel): Promise<void> {
  const { state } = panel;
  if (!soundOn('online') || state.onlineBusy || Date.now() - state.onlineAt < ONLINE_MS) return;
  state.onlineAt = Date.now();
  state.onlineBusy = true;
  const { ok, j } = await panel.call('/social/active');
  state.onlineBusy = false;
  if (!ok || !Array.isArray(j.friends)) return;
  const before = state.onlineSet;
  const friends = j.friends;
  state.onlineSet = new Set(friends.filter(({ online }) => online).map(({ username }) => username));
  if (before && [...state.onlineSet].some((name) => !before.has(name))) playSound('online');
}
