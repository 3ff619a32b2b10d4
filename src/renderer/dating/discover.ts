/*
 * Shows a deck of people and sends a like or a skip for the one on top. The deck lives in
 * `state.cards`: the view fills it, `drawCard` shows its first two entries, and a button or a drag
 * leads through `swipe` to `send`, which takes the first entry off, refills the deck when it runs
 * low and draws again. `state.busy` spans that whole round, so one decision is finished before the
 * next is taken.
 */
import type { DatingPerson } from '../../common/social/dating';
import { h } from '../elements';
import { comeBack, dragify, flyOut, profCard } from './card';
import { friendDlg } from './match-menu';
import {
  type Dating,
  type DatingState,
  type DrawView,
  errText,
  note,
  type OpenMatch,
  press,
} from './overlay';
import { who } from './person';

const PAUSED = 'Your profile is paused, so others can’t see you. Turn it back on in My profile.';
const TOO_MANY = 429;

/** Other people, one card at a time. */
export const discover: DrawView = async (dating, state) => {
  const main = dating.frame([note('Finding people…')], { look: 'vd-discover' });
  const reply = await dating.ask('deck');
  if (!main.isConnected) return;
  if (!reply.ok) {
    main.replaceChildren(note(errText(reply), true));
    return;
  }
  state.cards = reply.j.cards ?? [];
  // This note has none of the classes that `drawCard` or `send` clear away, so it stays while the
  // cards change.
  main.replaceChildren(...(reply.j.paused ? [note(PAUSED)] : []));
  drawCard(dating, state, main);
};

function drawCard(dating: Dating, state: DatingState, main: HTMLElement): void {
  // Removes just its own parts, so that notes in `main` outlive a redraw. This also takes out the
  // card that flew off.
  for (const old of main.querySelectorAll('.vd-stack, .vd-choice, .vd-empty')) old.remove();
  const [top, next] = state.cards;
  if (!top) {
    main.append(
      h(
        'div',
        { class: 'vd-empty' },
        h('span', { 'aria-hidden': 'true', text: '🌙' }),
        h('p', { text: 'You’ve seen everyone for now. Check back later.' }),
        press('Look again', () => dating.show('discover'), 'vd-gold'),
      ),
    );
    return;
  }
  // The callback drops this person without a swipe. It compares objects, not positions, so it
  // still hits the right one if the deck has changed since.
  const card = profCard(dating, top, () => {
    state.cards = state.cards.filter((each) => each !== top);
    if (main.isConnected) drawCard(dating, state, main);
  });
  // Undefined when only one person is left, and the stack is then drawn with a single card.
  const below = next && profCard(dating, next);
  if (below) {
    // The lower card can be seen but neither pressed nor reached with the keyboard until it is
    // drawn again as the top one.
    below.inert = true;
    below.classList.add('vd-below');
  }
  const decide = (likes: boolean) => void swipe(dating, state, main, card, likes);
  const choice = (name: string, sign: string, likes: boolean) =>
    h('button', {
      type: 'button',
      'aria-label': name,
      title: name,
      text: sign,
      class: likes ? 'vd-yes' : 'vd-no',
      on: { click: () => decide(likes) },
    });
  dragify(card, decide);
  main.append(
    h('div', { class: 'vd-stack' }, below, card),
    h('div', { class: 'vd-choice' }, choice('Skip', '✖', false), choice('Like', '♥', true)),
  );
}

async function swipe(
  dating: Dating,
  state: DatingState,
  main: HTMLElement,
  card: HTMLElement,
  like: boolean,
): Promise<void> {
  // Read at the moment of the decision, before any waiting, and handed on so that `send` works on
  // this person throughout.
  const [top] = state.cards;
  if (!top || state.busy) return;
  // Until the next card is on top: a quick press must not decide about somebody who was not seen yet.
  state.busy = true;
  // `send` leaves early in several places and could throw. Without `finally`, the lock would stay
  // on and no further swipe would be taken.
  try {
    await send(dating, state, main, card, top, like);
  } finally {
    state.busy = false;
  }
}

async function send(
  dating: Dating,
  state: DatingState,
  main: HTMLElement,
  card: HTMLElement,
  top: DatingPerson,
  like: boolean,
): Promise<void> {
  // The card leaves before the server has answered, which is why a refusal has to bring it back.
  flyOut(card, like);
  const reply = await dating.ask('swipe', 'POST', { id: top.id, like });
  if (!main.isConnected) return;
  for (const old of main.querySelectorAll('.vd-err')) old.remove();
  // The person stays in `state.cards` and the same card returns, so the swipe can be tried again.
  // Any other failure goes on below and takes the person off the deck as a success does.
  if (reply.status === TOO_MANY) {
    comeBack(card);
    main.prepend(note(errText(reply), true));
    return;
  }
  state.cards = state.cards.filter((each) => each !== top);
  if (reply.ok && reply.j.match) matchPop(dating, state, reply.j.match);
  // Two are needed for a top card and the one below. Example: [A, B] becomes [B] after A, so the
  // deck is asked for again. If it answers B, C and D, B is already known and the result is [B, C,
  // D].
  if (state.cards.length < 2) {
    const more = await dating.ask('deck');
    if (!main.isConnected) return;
    const known = new Set(state.cards.map(({ id }) => id));
    const cards = more.ok ? (more.j.cards ?? []) : [];
    state.cards.push(...cards.filter(({ id }) => !known.has(id)));
  }
  // A match question may be open by now. The cards change inside `main` beneath it, and the
  // question stays.
  drawCard(dating, state, main);
}

function matchPop(dating: Dating, { me }: DatingState, match: OpenMatch): void {
  const { other } = match;
  // Closing comes first: done after `act`, it would remove the question that `friendDlg` has just
  // opened.
  const then = (act: () => void) => () => {
    dating.closeDlg();
    act();
  };
  dating.dlg(
    '',
    [
      h('h2', { text: 'It’s a match!' }),
      h(
        'div',
        { class: 'vd-pair' },
        who(dating, me ?? {}, 'large'),
        h('span', { 'aria-hidden': 'true', text: '❤️' }),
        who(dating, other, 'large'),
      ),
      h('p', {
        text: `You and ${other.name} liked each other. Say hi, or start a video date (cameras stay off until each of you turns yours on).`,
      }),
      h(
        'div',
        { class: 'vd-row vd-even' },
        press('Keep swiping', dating.closeDlg),
        press(
          '💬 Say hi',
          then(() => dating.show('chat', match)),
          'vd-gold',
        ),
      ),
      press(
        '👋 Add friend on Vellumo',
        then(() => friendDlg(dating, match)),
        'link',
      ),
    ],
    'vd-pop',
  );
}
