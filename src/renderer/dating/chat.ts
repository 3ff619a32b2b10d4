/*
 * Draws the talk with one match and keeps it up to date by polling. Messages reach the list by two
 * ways, the answer to a send and the answer to a poll, and both go through `add`, which drops
 * repeats and keeps the order by id. `state.after` marks how far polling has read, and the timer
 * lives in `state.chatTimer` so that the overlay can stop it. Replies that come after the view was
 * replaced are dropped by looking at `main.isConnected`.
 */
import type { DatingCaller, DatingMessage } from '../../common/social/dating';
import { h } from '../elements';
import { BvlSocial, keepTyping, stayAtEnd, writtenIn } from '../social';
import { chatMenu } from './match-menu';
import { type DrawView, errText, note, say } from './overlay';
import { tick, who } from './person';

interface CallService {
  startDating(match: string, video: boolean, who: DatingCaller): unknown;
}

const POLL_MS = 4000;
/**
 * How long a failed send's error stays readable before the view goes back to the matches.
 */
const READ_MS = 1500;
const GONE = 404;

/** The conversation with one match. */
export const chat: DrawView = (dating, state, match) => {
  // `show` passes null when no match is given, so this view cannot be redrawn by name alone.
  if (!match) return dating.show('matches');
  const { id, other } = match;
  const { name, area, avatar } = other;
  state.match = match;
  // The mark belongs to one chat. Left over from another, it would make the first load skip
  // messages here.
  state.after = 0;
  const path = `matches/${encodeURIComponent(id)}/messages` as const;
  const toMatches = () => dating.show('matches');

  // From message id to its bubble. The keys tell what is already drawn, and the values are the
  // places to insert before.
  const seen = new Map<number, HTMLElement>();
  const list = h('div', { class: 'vd-list', 'aria-live': 'polite' });
  const scroller = h('div', { class: 'vd-scroll' }, list);
  const { toEnd, hear } = stayAtEnd(scroller, list);
  const status = note();
  const hello = h('p', { class: 'vd-hint', text: `Say hi to ${name} 👋` });
  const field = h('input', {
    type: 'text',
    maxlength: state.limits.msg ?? 500,
    placeholder: `Message ${name}`,
    'aria-label': `Message ${name}`,
    autocomplete: 'off',
    enterkeyhint: 'send',
  });
  const button = h('button', { type: 'submit', class: 'vd-gold', 'aria-label': 'Send', text: '➤' });
  keepTyping(button);

  function add(messages: DatingMessage[]): void {
    const fresh = messages.filter((message) => !seen.has(message.id));
    // Stands before the empty check, so it also runs for a poll that brought nothing new.
    if (words.heard(fresh)) say(status, '');
    if (fresh.length === 0) return;
    hello.remove();
    for (const { id, mine, text, at } of fresh) {
      const age = h('small', { text: BvlSocial.ago(at) });
      const look = mine ? 'vd-msg vd-mine' : 'vd-msg';
      const bubble = h('div', { class: look }, h('p', { text }), age);
      // Finds the nearest bubble with a higher id. With 10 and 12 drawn, 11 gives [12] and goes
      // before 12. For 13 nothing is later, `Math.min()` of nothing is Infinity, no bubble is
      // found, and null appends at the end.
      const later = [...seen.keys()].filter((each) => each > id);
      list.insertBefore(bubble, seen.get(Math.min(...later)) ?? null);
      seen.set(id, bubble);
    }
    if (fresh.some(({ mine }) => !mine)) hear();
  }

  // Wrapped, so that no argument can arrive as `isFirst`.
  const words = writtenIn(field, () => load());
  field.oninput = words.typed;
  async function send(): Promise<void> {
    // The disabled button is also the lock that keeps a second submit out while one is under way.
    if (!field.value.trim() || button.disabled) return;
    button.disabled = true;
    const reply = await words.send((text) => dating.ask(path, 'POST', { text }));
    // Freed before the checks below, so that an empty reply leaves the form usable.
    button.disabled = false;
    if (!main.isConnected || !reply) return;
    if (!reply.ok) {
      say(status, errText(reply), true);
      // Looks again after the wait: the player may have gone elsewhere in those 1.5 seconds and
      // must not be pulled back.
      if (reply.status === GONE) setTimeout(() => main.isConnected && toMatches(), READ_MS);
      return;
    }
    say(status, '');
    add([reply.j.message]);
    toEnd();
  }

  async function load(isFirst = false): Promise<void> {
    // Skips the request but leaves the timer running, so polling goes on by itself once the page
    // is visible.
    if (document.hidden) return;
    const reply = await dating.ask(state.after > 0 ? `${path}?after=${state.after}` : path);
    if (!main.isConnected) return;
    if (reply.status === GONE) {
      clearInterval(state.chatTimer);
      say(status, 'This match has ended.', true);
    }
    // Other failures stay silent. `state.after` has not moved, so the next poll asks for the same
    // messages.
    if (!reply.ok) return;
    const messages = reply.j.messages ?? [];
    // An own message that was just sent does not count: they may have written right before it.
    for (const { id } of messages) state.after = Math.max(state.after, id);
    // `seen` can already hold something here, when a message was sent before the first load was
    // answered.
    if (isFirst && messages.length === 0 && seen.size === 0) list.append(hello);
    add(messages);
  }

  const call = (video: boolean) => () => {
    const calls = (window as { BvlCall?: CallService }).BvlCall;
    if (calls) calls.startDating(id, video, { name, avatar, id: other.id });
    else say(status, 'Calls need the newest app.', true);
  };
  const tool = (text: string, label: string, title: string, click: () => void) =>
    h('button', {
      type: 'button',
      class: 'vd-sign',
      'aria-label': label,
      title,
      text,
      on: { click },
    });
  const submit = (event: Event) => {
    event.preventDefault();
    void send();
  };

  const main = dating.frame(
    [
      h('p', {
        class: 'vd-hint',
        text: `You matched with ${name}${area ? ` in ${area}` : ''}. Keep personal details private until you trust someone.`,
      }),
      scroller,
      status,
      h('form', { class: 'vd-write', on: { submit } }, field, button),
    ],
    {
      back: toMatches,
      noNav: true,
      look: 'vd-chat',
      title: h(
        'span',
        { class: 'vd-who' },
        who(dating, other, 'small'),
        h('b', { text: name }),
        tick(),
      ),
      tools: [
        tool('📞', `Voice call ${name}`, 'Voice call', call(false)),
        tool('🎥', `Video date with ${name}`, 'Video date', call(true)),
        tool('⋯', 'More', 'More', () => chatMenu(dating, match)),
      ],
    },
  );
  // Must come after `frame`, which clears `state.chatTimer`. The first tick is 4 seconds away,
  // hence the load right below.
  state.chatTimer = setInterval(load, POLL_MS);
  void load(true);
};
