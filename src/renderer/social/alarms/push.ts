/*
 * Joins the host's handling of notifications on the device with the server's record of it, and
 * offers them to users who haven't answered yet. Turning them on takes two steps in a fixed order:
 * the device first, then the server, which gets what the device returned. `pushAsk` decides
 * whether the question is due, and its card uses the same two steps. The answer is kept by the
 * host under the user's name.
 */
import type { ReplyOf } from '../../../common/server-reply';
import type { PushRecord } from '../../../common/social/alarms';
import { h } from '../../elements';
import { errText, flash } from '../frame/notes';
import type { Panel } from '../panel';

/** How a phone stands to notifications, in words for its owner. */
export const PUSH_STATE: Record<string, string> = {
  on: '✅ On for this phone',
  off: 'Off on this phone',
  blocked: '🚫 Blocked in your phone’s settings',
  'ios-home': '📱 iPhone: add Vellumo to your Home Screen first',
  unsupported: 'This browser can’t show notifications',
  error: 'Something went wrong. Try again.',
};

export const pushRecord = async (panel: Panel): Promise<{ reply: ReplyOf; push: PushRecord }> => {
  // The reply's body is passed on as the record even after a failure, so callers check `reply.ok`
  // before they use `push`.
  const reply = await panel.call('/social/push/key');
  return { reply, push: reply.j };
};

/** Turns notifications on, from a tap: some phones ask their owner only then. */
export async function pushTurnOn(panel: Panel, key: string, out?: HTMLElement): Promise<string> {
  const fail = (text: string) => {
    if (out) out.textContent = text;
  };
  // Nothing is awaited before this call, because a browser may refuse to prompt once the tap is
  // too long ago. All that comes back besides `state` goes to the server as it is.
  const { state, ...device } = await panel.options.push!.enable(key);
  if (state !== 'on') {
    fail(PUSH_STATE[state] ?? PUSH_STATE.error!);
    return state;
  }
  const reply = await panel.call('/social/push/subscribe', { method: 'POST', body: device });
  if (reply.ok) return 'on';
  fail(errText(reply));
  // The device is ready, but the server doesn't know it and couldn't reach it, so this doesn't
  // count as on.
  return 'error';
}

/** Asks once, on phones, whether to be told of new things; `slot` stays empty otherwise. */
export async function pushAsk(panel: Panel, slot: HTMLElement): Promise<void> {
  const { push } = panel.options;
  const user = panel.state.me?.username;
  if (!push || !user) return;
  try {
    if (push.asked(user)) return;
    const state = await push.state();
    // The card can help in these two states only: one needs a tap, the other the Home Screen. In
    // the rest it is on already or can't be turned on from here.
    if (state !== 'off' && state !== 'ios-home') return;
    const { reply, push: record } = await pushRecord(panel);
    if (reply.ok && record.enabled) slot.append(askCard(panel, state, record.key ?? '', user));
  } catch {
    // Nothing was asked, so nothing is missing.
  }
}

/**
 * Has two forms: for "off" it offers to turn notifications on, for "ios-home" it just explains the
 * way and closes with OK.
 */
function askCard(panel: Panel, state: string, key: string, user: string): HTMLElement {
  const { push } = panel.options;
  const isOff = state === 'off';
  const status = h('p', { class: 'vs-hint', 'aria-live': 'polite' });
  const answered = () => {
    push!.setAsked(user);
    card.remove();
  };
  const turnOn = async () => {
    const now = await pushTurnOn(panel, key, status);
    if (now === 'on') {
      answered();
      flash(panel, '🔔 Notifications are on. Change them any time in ☰ → Notifications.');
    } else if (now === 'blocked' || now === 'off') {
      // A refusal is remembered too, but the card stays so that its status line can be read. After
      // an "error" nothing is remembered, and the question may come again.
      push!.setAsked(user);
    }
  };
  const text = isOff
    ? 'Messages, pokes, friend requests and comments. You choose which ones. We never show the message itself.'
    : 'On iPhone: tap Share → Add to Home Screen, open Vellumo from there, then turn this on.';
  const button = (label: string, click: () => unknown, kind = '') =>
    h('button', { type: 'button', class: kind, text: label, on: { click } });
  const card = h(
    'div',
    { class: 'vs-card', 'data-act': 'pushAsk' },
    h('b', { text: '🔔 Get a ping when friends message you?' }),
    h('p', { text }),
    h(
      'div',
      { class: 'vs-row' },
      isOff && button('Turn on', turnOn, 'vs-gold'),
      button(isOff ? 'Not now' : 'OK', answered),
      button('Settings', () => panel.show('pushset')),
    ),
    status,
  );
  return card;
}
