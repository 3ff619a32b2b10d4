/*
 * Sends pokes, lists the ones received and announces new ones. A sent poke refreshes the badges,
 * and the cards offer the same button to poke back. The poll handler is separate from the cards:
 * it remembers the key of the last poke in `panel.state.lastPoke` and raises a toast only when
 * that key changes.
 */
import type { ReplyOf } from '../../../common/server-reply';
import type { Poker } from '../../../common/social/friends';
import type { PollReply } from '../../../common/social/poll';
import { h } from '../../elements';
import { age } from '../frame/age';
import { avatar } from '../frame/avatar';
import { errText, flash } from '../frame/notes';
import type { Panel } from '../panel';
import { toastNote } from './toast';

const MOST_CARDS = 5;

/** A friendly nudge. The button that sent it stays off until the screen is drawn again. */
export async function poke(
  panel: Panel,
  username: string,
  button?: HTMLButtonElement,
): Promise<ReplyOf> {
  // Off during the call, so that a second press cannot send a second poke.
  if (button) button.disabled = true;
  const reply = await panel.call('/social/poke', { method: 'POST', body: { username } });
  if (button) {
    // `reply.ok` doubles as the new state: a success keeps the button off, a failure turns it on
    // for another try.
    button.disabled = reply.ok;
    if (reply.ok) button.textContent = '✔ Poked';
  }
  if (reply.ok) flash(panel, reply.j.text);
  else flash(panel, errText(reply), 'vs-err');
  if (reply.ok) await panel.badges();
  return reply;
}

/** Without a label, a small one shows the finger alone. */
export function pokeBtn(panel: Panel, username: string, small = false, label = ''): HTMLElement {
  const button = h('button', {
    type: 'button',
    class: small && 'vs-sm',
    'data-act': 'poke',
    'data-user': username,
    title: 'Poke',
    'aria-label': `Poke ${username}`,
    text: small && !label ? '👉' : `👉 ${label || 'Poke'}`,
  });
  button.onclick = () => poke(panel, username, button);
  return button;
}

/** Who poked the player, on top of the friends. */
export async function pokeCards(panel: Panel): Promise<void> {
  const reply = await panel.call('/social/pokes');
  const { incoming = [] } = reply.j;
  // The viewer may have left the friends screen during the wait, and the cards would then be added
  // to another one.
  if (!reply.ok || incoming.length === 0 || !panel.shows('friends')) return;
  panel.body.append(
    h(
      'div',
      { class: 'vs-list', 'data-act': 'pokes' },
      incoming.slice(0, MOST_CARDS).map((each) => pokeCard(panel, each)),
    ),
  );
}

function pokeCard(
  panel: Panel,
  { username, display_name, avatar: face, count, at }: Poker,
): HTMLElement {
  const dismiss = h('button', {
    type: 'button',
    class: 'vs-sm',
    'data-act': 'dismissPoke',
    text: 'Dismiss',
  });
  dismiss.onclick = async () => {
    dismiss.disabled = true;
    const path = `/social/pokes/${encodeURIComponent(username)}/dismiss`;
    await panel.call(path, { method: 'POST', body: {} });
    await panel.badges();
    await panel.render();
  };
  return h(
    'div',
    { class: 'vs-item vs-poked', 'data-user': username },
    avatar(face),
    h(
      'span',
      { class: 'vs-words' },
      h('b', { text: `${display_name} poked you! 👉` }),
      h('small', null, count > 1 && `${count} pokes · `, age(at)),
    ),
    pokeBtn(panel, username, true, 'Poke back'),
    dismiss,
  );
}

/** Tells of a new poke; called with the answer of every poll. */
export function pokeNote(panel: Panel, { poke_newest: newest }: PollReply): void {
  const { state } = panel;
  // Null means that no poke waits, while an undefined `lastPoke` means that no poll has come yet.
  // If the first poll brings key A, it is stored in silence; A again stays silent, and B makes a
  // note. A poll without a poke leaves the stored key alone, so A coming back later is not news.
  const key = newest?.key ?? null;
  const before = state.lastPoke;
  if (before === undefined) state.lastPoke = key;
  // Those that waited when the panel started make no note.
  if (before === undefined || !newest || key === before) return;
  // Stored before the screen is checked, so a poke that arrives while the notifications are open
  // does not pop up after they are left.
  state.lastPoke = key;
  if (state.visible && panel.shows('notifs')) return;
  toastNote(panel, `${newest.from} poked you!`, () => panel.show('notifs'), '👉');
}
