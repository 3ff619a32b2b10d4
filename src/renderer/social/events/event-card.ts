/*
 * Builds the card of a play night or game jam and keeps it current in place. eventCard makes one
 * element and one Card object, and draw hands that object to head, words, game, answers and
 * entries, whose parts become the card's children in that order. Their buttons post through send;
 * replies to an RSVP or a jam entry go to take, which rewrites the shared event and draws again. A
 * deletion goes to deleted instead, because no event is left to draw.
 */
import type { ReplyOf } from '../../../common/server-reply';
import type { EventNow, JamEntry, Rsvp, SocialEvent } from '../../../common/social/events';
import { button, h } from '../../elements';
import { playGame } from '../feed/play-game';
import { type OwnGame, pickGame } from '../feed/share-game';
import { closeLayer, confirmDo } from '../frame/dialogs';
import { redraw } from '../frame/keep-place';
import { errText, flash } from '../frame/notes';
import type { Panel } from '../panel';
import { remindEvent } from './remind';

/**
 * The buttons stand in this order. The first of each pair is sent as the status and compared with
 * the player's own answer.
 */
const ANSWERS: readonly [Rsvp, string][] = [
  ['going', '✔ Going'],
  ['maybe', '🤔 Maybe'],
  ['no', 'Can’t go'],
];

/** Draws the card anew after each change of its event. */
interface Card {
  panel: Panel;
  event: SocialEvent;
  send(
    what: 'rsvp' | 'enter' | 'leave-entry' | 'delete',
    body: object,
  ): Promise<ReplyOf<Partial<EventNow>>>;
  /** Takes over the event of a reply; false when that was a refusal. */
  take(reply: ReplyOf<Partial<EventNow>>): boolean;
  /**
   * Awaited after a successful delete. It renders the panel unless eventCard was given an
   * onChange.
   */
  deleted(): unknown;
}

/** A play night or game jam; `onChange` runs when it was deleted. */
export function eventCard(panel: Panel, event: SocialEvent, onChange?: () => unknown): HTMLElement {
  const element = h('article', { 'data-event': event.id });
  // The parts pull send and take out of this object and call them bare, which works because
  // neither uses `this`.
  const card: Card = {
    panel,
    event,
    send: (what, body) =>
      panel.call(`/social/events/${event.id}/${what}`, { method: 'POST', body }),
    // Changes the event in place instead of swapping it, because the card, its button handlers and
    // the caller of eventCard all hold this same object.
    take(reply) {
      if (reply.ok) {
        // What is absent now was there before.
        for (const name of Object.keys(event)) Reflect.deleteProperty(event, name);
        Object.assign(event, reply.j.event);
        draw();
      }
      return reply.ok;
    },
    deleted: onChange ?? (() => panel.render()),
  };
  // The class is set anew too, so the card gains or loses vs-live along with the event.
  function draw(): void {
    element.className = event.live ? 'vs-card vs-event vs-live' : 'vs-card vs-event';
    const parts = [head, words, game, answers, entries].flatMap((part) => part(card));
    // Pieces that do not apply arrive as false, null or undefined and are dropped before they
    // reach redraw.
    redraw(element, ...parts.filter((part) => part instanceof Node));
  }
  draw();
  return element;
}

type Parts = (HTMLElement | false | null | undefined)[];

/** A time as this device writes it: Fri, Mar 13, 7:00 PM. */
export function when8(time: number): string {
  // The empty list leaves language and format to the device's default locale, and with no zone
  // named the device's own time zone counts.
  return new Date(time).toLocaleString([], {
    weekday: 'short',
    month: 'short',
    day: 'numeric',
    hour: 'numeric',
    minute: '2-digit',
  });
}

function head({ panel, event, send, deleted }: Card): Parts {
  const { kind, kind_label, title, live } = event;
  const remove = async () => {
    const reply = await send('delete', {});
    if (reply.ok) await deleted();
    else flash(panel, errText(reply), 'vs-err');
  };
  const ask = () =>
    confirmDo(panel, `Delete ${title}?`, 'It goes away for everyone.', 'Delete', remove);
  const bin = event.can_delete && button('🗑', ask, 'vs-icon vs-ghost');
  if (bin) bin.title = bin.ariaLabel = 'Delete event';
  return [
    h(
      'div',
      { class: 'vs-eventhead' },
      h('span', { class: 'vs-pill', text: `${kind === 'jam' ? '🏁' : '🎮'} ${kind_label}` }),
      live && h('span', { class: 'vs-pill vs-onnow', text: '● On now' }),
      bin,
    ),
    h('h3', { text: title }),
  ];
}

function words({ event }: Card): Parts {
  const { starts_at, ends_at, where, by, about } = event;
  const when = `${when8(starts_at)} – ${when8(ends_at)}`;
  return [
    h('p', { class: 'vs-hint', text: `📅 ${when} · 🌐 Online · ${where}` }),
    by && h('p', { class: 'vs-hint', text: `by ${by.display_name}` }),
    !!about && h('p', { class: 'vs-text', text: about }),
  ];
}

/**
 * A game without a play_url gets no button. Serves both the event's own game and the entries of a
 * jam.
 */
const play = (panel: Panel, game: { id: string; play_url?: string }) =>
  game.play_url && button('▶ Play', () => playGame(panel, game, game.play_url), 'vs-sm vs-gold');

function game({ panel, event }: Card): Parts {
  const { game } = event;
  return [
    game &&
      h(
        'div',
        { class: 'vs-game vs-eventgame' },
        h('b', { text: `🎮 ${game.title}` }),
        play(panel, game),
      ),
  ];
}

function answers(card: Card): Parts {
  const { panel, event, send, take } = card;
  // Without an answer from the player, mine is 'no': the third button is lit and no reminder is
  // offered.
  const { going, maybe, friends_going: friends, over, live, my_rsvp: mine = 'no' } = event;
  // Zero going is still written, zero maybe is not. With 3 going, 1 maybe and an empty list of
  // friends, the empty join is filtered out and the line reads "3 going · 1 maybe".
  const count = [
    `${going} going`,
    maybe > 0 && `${maybe} maybe`,
    friends?.map((friend) => friend.display_name).join(', '),
  ];
  const remind = button('⏰ Remind me', () => remindEvent(panel, event), 'vs-sm');
  // The 15 here has to match BEFORE_MIN in remind.ts, which is the lead time really sent.
  remind.title = 'An alarm 15 minutes before it starts';
  return [
    h('p', { class: 'vs-hint', text: count.filter(Boolean).join(' · ') }),
    over
      ? h('p', { class: 'vs-note', text: 'This event is over.' })
      : h(
          'div',
          { class: 'vs-inrow', role: 'group', 'aria-label': 'RSVP' },
          ANSWERS.map(([status, label]) => {
            const answer = async () => {
              const reply = await send('rsvp', { status });
              if (!take(reply)) flash(panel, errText(reply), 'vs-err');
            };
            const made = button(label, answer, 'vs-sm');
            made.ariaPressed = String(status === mine);
            return made;
          }),
        ),
    !over && !live && mine !== 'no' && remind,
  ];
}

function entries(card: Card): Parts {
  const { panel, event, send, take } = card;
  // An empty list adds nothing to the card, since draw flattens what the parts return.
  if (event.kind !== 'jam') return [];
  const list = event.entries ?? [];
  const enter = async (picked: OwnGame) => {
    const reply = await send('enter', { game_id: picked.id });
    // The picker goes whether the game was taken or refused; the message after it tells which.
    closeLayer(panel);
    if (take(reply)) flash(panel, reply.j.text);
    else flash(panel, errText(reply), 'vs-err');
  };
  return [
    h(
      'section',
      { class: 'vs-entries' },
      h('h4', { text: `🏁 Entries (${list.length})` }),
      list.map((entry) => entryRow(card, entry)),
      event.can_enter &&
        button('➕ Enter a game', () => pickGame(panel, 'Enter one of your games', enter)),
    ),
  ];
}

function entryRow({ panel, send, take }: Card, entry: JamEntry): HTMLElement {
  const { id, title, by, mine } = entry;
  // The row is not removed by hand: take redraws the whole card from the event in the reply.
  const takeOut = async () => void take(await send('leave-entry', { game_id: id }));
  return h(
    'div',
    { class: 'vs-entry' },
    h(
      'span',
      { class: 'vs-words' },
      h('b', { text: title }),
      h('small', { text: by ? `by ${by.display_name}` : '' }),
    ),
    play(panel, entry),
    mine && button('Take out', takeOut, 'vs-sm'),
  );
}
