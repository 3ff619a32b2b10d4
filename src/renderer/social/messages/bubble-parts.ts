/*
 * Builds the message bubbles that the two-person view and the group view share. A caller first
 * makes the contents, mostly with bodyParts, and hands them to bubbleBox, which adds the time
 * line, the actions, the reactions and the hold menu. Cards go through msgCard, which tells
 * deleted things, games and posts apart. The panel is passed down all the way because the click
 * handlers act on it.
 */
import type { ChatKind, ChatMessage, MessageCard } from '../../../common/social/messages';
import { h } from '../../elements';
import { previews } from '../feed/link-previews';
import { age } from '../frame/age';
import { avatar } from '../frame/avatar';
import { badgeBtns } from '../frame/game-badges';
import type { Panel } from '../panel';
import { msgActs, reactRow } from './message-actions';
import { react } from './message-changes';
import { holdMenu, reportMsg } from './message-menu';

interface BubbleParts {
  /** What stands above the time, in its order. */
  contents: (HTMLElement | false | null | undefined)[];
  /** Stands behind the time. */
  more?: string;
  /** Nobody is told that a message request was read, so nothing can be done with it. */
  isRequest?: boolean;
}

/** A bubble, at the right for own messages, with its time and everything that can be done with it. */
export function bubbleBox(
  panel: Panel,
  kind: ChatKind,
  message: ChatMessage,
  { contents, more = '', isRequest }: BubbleParts,
): HTMLElement {
  // With isRequest set, the actions and the reaction row both come out as false and add nothing to
  // the bubble. The time line stays, and with it the flag, so a message request can still be
  // reported.
  const bubble = h(
    'div',
    { class: message.mine ? 'vs-msg vs-mine' : 'vs-msg' },
    contents,
    h(
      'div',
      { class: 'vs-under' },
      timeLine(panel, kind, message, more),
      !isRequest && msgActs(panel, kind, message),
    ),
    !isRequest && reactRow(message, (emoji) => react(panel, kind, message, emoji)),
  );
  // The menu is tied to the finished element, so this comes after the bubble is built. Requests
  // are left out here for the same reason as above.
  if (!isRequest) holdMenu(panel, bubble, kind, message);
  return bubble;
}

export const mutedBubble = (text: string, mine = false): HTMLElement =>
  h('div', { class: mine ? 'vs-msg vs-mine vs-muted' : 'vs-msg vs-muted', text });

/** What a message says. A card brings words of its own only where its sender wrote some. */
export function bodyParts(panel: Panel, { text, card }: ChatMessage): (HTMLElement | null)[] {
  const words = h('div', { class: 'vs-text', text });
  // A text that starts with “Shared ” is dropped beside a card: “Shared a post” shows the card
  // alone, “Look at this” shows the words and the card. Link previews are made only for messages
  // without a card.
  if (card) return [text.startsWith('Shared ') ? null : words, msgCard(panel, card)];
  return [words, previews(panel, text)];
}

function timeLine(panel: Panel, kind: ChatKind, message: ChatMessage, more: string): HTMLElement {
  return h(
    'small',
    { class: 'vs-time' },
    age(message.at),
    more,
    !message.mine &&
      h('button', {
        type: 'button',
        class: 'vs-flag',
        title: 'Report this message',
        'aria-label': 'Report this message',
        text: '⚑',
        on: { click: () => reportMsg(panel, kind, message) },
      }),
  );
}

export function gameCard(
  panel: Panel,
  { id, title, by, badges }: { id: string; title: string; by?: string; badges?: MessageBadges },
): HTMLElement {
  return h(
    'div',
    { class: 'vs-card vs-gamecard' },
    h('b', { text: `🎮 ${title}` }),
    by && h('small', { text: `by ${by}` }),
    h('div', { class: 'vs-pills' }, badgeBtns(panel, badges, id)),
  );
}
/**
 * Taken from the message type, so that it follows when the badges there change.
 */
type MessageBadges = NonNullable<ChatMessage['game']>['badges'];

export function msgCard(panel: Panel, card: MessageCard | null | undefined): HTMLElement | null {
  if (!card) return null;
  // Must come before the check for a game: a game that is gone would otherwise be drawn as a full
  // game card with badge buttons.
  if (card.gone) {
    const icon = card.kind === 'game' ? '🎮' : '📰';
    return h('div', { class: 'vs-card vs-muted', text: `${icon} ${card.text}` });
  }
  if (card.kind === 'game') return gameCard(panel, card);
  // What is left here is a post. The whole card is one button that opens it by its id, and its
  // text and game are optional.
  const { id, author, text, game } = card;
  return h(
    'button',
    { type: 'button', class: 'vs-card vs-postcard', on: { click: () => panel.show('post', id) } },
    h(
      'span',
      { class: 'vs-by' },
      avatar(author.avatar, 'sm'),
      h('b', { text: author.display_name }),
    ),
    text && h('span', { class: 'vs-text', text }),
    game && h('span', { text: `🎮 ${game.title}` }),
    h('small', { text: 'Open post ›' }),
  );
}
