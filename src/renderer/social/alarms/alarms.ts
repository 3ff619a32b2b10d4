import type { ReplyOf } from '../../../common/server-reply';
import { type Alarm, RING_MS } from '../../../common/social/alarms';
import { flash } from '../frame/notes';
import type { Panel } from '../panel';
import { deviceOffset, devTz, fixedTz, snoozeMs } from './alarm-texts';
import { ringCard } from './ring-card';

const FIRST_MS = 1500;
const CHECK_MS = 5000;
/** Between two looks while no alarm is set. */
const SELDOM_MS = 15_000;
/** How long a list is good for. */
const RELOAD_MS = 300_000;
/** Before something rings, it is asked for once more: it may be gone, or stopped elsewhere. */
const FRESH_MS = 15_000;
/** Whoever opens the notification of a ring this recent still has to answer it. */
const JUST_RANG_MS = 600_000;
/** Between two tries while there is none. */
const RETRY_MS = 60_000;

/** The alarm clock of a panel: it rings whatever shows, as long as the application is open. */
export function startAlarms(panel: Panel): void {
  const { state } = panel;
  const link = /[?&]alarm=(\d{1,12})(?:&|$)/.exec(location.search);
  if (link) state.alarms.open = Number(link[1]);
  setTimeout(() => {
    if (state.stopped) return;
    if (!state.alarms.list) void loadAlarms(panel);
    const lookAgain = () => setTimeout(look, isSet(panel) ? CHECK_MS : SELDOM_MS);
    const look = () => {
      if (state.stopped) return;
      alarmCheck(panel);
      lookAgain();
    };
    lookAgain();
  }, FIRST_MS);
  document.addEventListener('visibilitychange', () => {
    if (!document.hidden && !state.stopped && state.alarms.list) void loadAlarms(panel);
  });
}

const isSet = ({ state }: Panel): boolean => state.alarms.list?.some(({ on }) => on) ?? false;

/** By the server's clock. */
export const alarmNow = ({ state }: Panel): number => Date.now() + state.alarms.skew;

const ringKey = ({ id }: Alarm, at: number): string => `${id}:${at}`;

export async function loadAlarms(panel: Panel): Promise<ReplyOf> {
  const { alarms } = panel.state;
  const zone = devTz();
  alarms.at = Date.now();
  const reply = await panel.call(`/social/alarms?tz=${encodeURIComponent(zone)}`);
  const { alarms: list, tz_offset, max, push_devices, now } = reply.j;
  if (!reply.ok || !Array.isArray(list)) return reply;

  // One of the two has old rules for the zone; a fixed one means the same to both.
  const agrees = tz_offset === null || tz_offset === undefined || tz_offset === deviceOffset();
  alarms.tz = agrees ? zone : (fixedTz(deviceOffset()) ?? zone);
  alarms.max = max || 20;
  alarms.push = push_devices || 0;
  alarms.at = Date.now();
  alarms.skew = now ? now - Date.now() : 0;
  alarms.list = withSnoozes(panel, list);

  if (list.some(({ event_id, tz }) => !event_id && tz !== alarms.tz)) {
    const moved = await panel.call('/social/alarms/tz', {
      method: 'POST',
      body: { tz: alarms.tz },
    });
    if (moved.ok && Array.isArray(moved.j.alarms)) {
      alarms.list = withSnoozes(panel, moved.j.alarms);
    }
  }
  alarmCheck(panel);
  const { open } = alarms;
  alarms.open = null;
  if (open) await openAlarm(panel, open);
  return reply;
}

/** Whoever asked for five more minutes is woken then, though the server has not heard of it. */
function withSnoozes(panel: Panel, list: Alarm[]): Alarm[] {
  const { snoozedHere } = panel.state.alarms;
  const now = alarmNow(panel);
  return list.map((alarm) => {
    const { id, snoozed, next_at } = alarm;
    const until = snoozedHere.get(id);
    if (!until) return alarm;
    const isKnown = snoozed && next_at && next_at > now;
    // A computer that slept through it goes on to the alarm's next time.
    const isMissed = now - until >= RING_MS;
    if (!isKnown && !isMissed) return { ...alarm, on: true, snoozed: true, next_at: until };
    snoozedHere.delete(id);
    return alarm;
  });
}

function alarmCheck(panel: Panel): void {
  const { alarms, access } = panel.state;
  const age = Date.now() - alarms.at;
  // Without a list nothing rings; without an account there is none to ask for.
  if (alarms.list ? age > RELOAD_MS : access && age > RETRY_MS) {
    void loadAlarms(panel);
    return;
  }
  if (alarms.ring || !alarms.list) return;
  const now = alarmNow(panel);
  const isDue = (at: number | null | undefined) => !!at && at <= now && now - at < RING_MS;
  const due = alarms.list.find(
    (alarm) => alarm.on && isDue(alarm.next_at) && !alarms.rung.has(ringKey(alarm, alarm.next_at!)),
  );
  if (!due) return;
  if (age > FRESH_MS) void loadAlarms(panel);
  else void ringAlarm(panel, due);
}

async function ringAlarm(panel: Panel, alarm: Alarm): Promise<void> {
  const { rung, snoozedHere } = panel.state.alarms;
  const at = alarm.next_at!;
  rung.add(ringKey(alarm, at));
  snoozedHere.delete(alarm.id);
  showRing(panel, alarm, true);
  // So that no phone is told as well.
  const { ok, j } = await panel.call(`/social/alarms/${alarm.id}/rang`, {
    method: 'POST',
    body: { at },
  });
  // Snoozed meanwhile, it rings once more.
  if (ok && !snoozedHere.has(alarm.id)) updAlarm(panel, j.alarm);
}

function showRing(panel: Panel, alarm: Alarm, sound: boolean): void {
  const { alarms } = panel.state;
  alarms.ring?.stop();
  const card = ringCard(alarm, sound, (by) => void answerRing(panel, alarm, by));
  const ring = {
    alarm,
    stop() {
      card.stop();
      if (alarms.ring === ring) alarms.ring = null;
    },
  };
  alarms.ring = ring;
}

async function answerRing(panel: Panel, alarm: Alarm, by: 'snooze' | 'stop'): Promise<void> {
  const { state } = panel;
  const { alarms } = state;
  if (!alarms.ring) return;
  alarms.ring.stop();
  const { ok, j } = await panel.call(`/social/alarms/${alarm.id}/${by}`, {
    method: 'POST',
    body: {},
  });
  if (ok) updAlarm(panel, j.alarm);
  else if (by === 'snooze') {
    alarms.snoozedHere.set(alarm.id, alarmNow(panel) + snoozeMs(alarm));
    if (alarms.list) alarms.list = withSnoozes(panel, alarms.list);
  }
  if (state.view === 'alarms') await panel.render();
  if (ok && typeof j.text === 'string' && state.visible) flash(panel, j.text);
}

/** Takes a changed alarm into the list, which stays in the order of the day. */
export function updAlarm({ state }: Panel, alarm: Alarm | null | undefined): void {
  const { list, snoozedHere } = state.alarms;
  if (!list || !alarm) return;
  snoozedHere.delete(alarm.id);
  const others = list.filter(({ id }) => id !== alarm.id);
  state.alarms.list = [...others, alarm].sort((a, b) => a.hh - b.hh || a.mm - b.mm || a.id - b.id);
}

/** Opens the alarm of a tapped notification; `loud` when that made no sound. */
export async function openAlarm(panel: Panel, given: unknown, loud = false): Promise<void> {
  const { alarms } = panel.state;
  const id = Number(given);
  if (!id) return;
  if (!alarms.list) {
    alarms.open = id;
    return;
  }
  if (loud) await loadAlarms(panel);
  const alarm = alarms.list.find((each) => each.id === id);
  if (!alarm) return;
  const { last_rang } = alarm;
  if (!last_rang || alarmNow(panel) - last_rang >= JUST_RANG_MS) return panel.show('alarms');
  if (alarms.ring) return;
  alarms.rung.add(ringKey(alarm, last_rang));
  showRing(panel, alarm, loud);
}
