/*
 * Draws a group chat and keeps it up to date. As with a conversation of two, opening it puts a
 * talk into the panel's state, renderGChat loads it into the store, and drawTalk draws from
 * callbacks. The newest reply is held in one variable that the header, the info dialog, the name
 * and the seen line all read, and news() replaces it with each poll that still fits. Each message
 * goes through cbubble, which also gets the one before it, so that an author's name is not
 * repeated.
 */
import type { ChatMember, ChatMessage, GroupChatReply } from '../../../common/social/messages';
import { h } from '../../elements';
import { errText, note } from '../frame/notes';
import type { Panel, View } from '../panel';
import { bodyParts, bubbleBox, mutedBubble } from './bubble-parts';
import { chatFind } from './chat-find';
import { chatInfo } from './chat-info';
import { gface } from './group-face';
import { quoteEl } from './message-actions';
import { openTalk } from './talk';
import { headButton, renewHead, talkHead } from './talk-head';
import { drawTalk, pollTalk } from './talk-screen';

/** A group chat between friends. */
export const groupChatView: View = {
  tab: 'chats',
  conversation: true,
  keep(state, id) {
    state.chat = Number(id);
    openTalk(state, 'chat', state.chat);
  },
  draw: renderGChat,
  refresh: pollTalk,
};

/**
 * The type asks for a text for each kind of problem, so a newly added kind does not compile until
 * it has one.
 */
const PAUSED: Record<NonNullable<GroupChatReply['problem']>, string> = {
  kid_friends: 'This chat is paused: everyone in a chat with a younger kid must be their friend.',
  blocked: 'This chat is paused because someone here is blocked.',
};

async function renderGChat(panel: Panel): Promise<void> {
  const { talk, chat } = panel.state;
  // Nothing is drawn unless keep() has opened a group talk and stored its id.
  if (talk?.kind !== 'chat' || !chat) return;
  const question = talk.store.askAll();
  const answer = await panel.call(talk.path);
  // The player may have opened another chat or view during the request; its screen must not get
  // this one's content.
  if (panel.state.talk !== talk || !panel.shows('gchat')) return;
  if (!answer.ok) {
    panel.body.append(talkHead(panel, { title: 'Chat' }), note(errText(answer), 'vs-err'));
    return;
  }
  const reply = answer.j;
  const { can_send: canSend, problem } = reply;
  question.take(reply);
  const { store } = talk;
  /** Others come, go and rename it while somebody chats. */
  let now = reply;
  // Reads the variable at the moment of the click, so the dialog opens with the members of the
  // latest poll.
  const info = () => chatInfo(panel, chat, now);
  // The viewer's own picture is left out, so the two faces shown are those of others.
  const headNow = () =>
    talkHead(panel, {
      picture: gface(now.members.filter(({ me }) => !me).map(({ avatar }) => avatar)),
      title: now.title,
      line: `${now.members.length} people · tap for info`,
      open: info,
      buttons: [
        headButton(
          '🔍',
          () => chatFind(panel, { chat }, now.title),
          'Search in this chat',
          'Search in this chat',
        ),
        headButton('ℹ️', info, 'Group info'),
      ],
    });
  const head = headNow();
  drawTalk<GroupChatReply>(panel, talk, {
    head,
    bubble: (message, previous) => cbubble(panel, message, previous),
    hello:
      'Say hi to the group! Be kind, and never share where you live, your phone number or other apps.',
    // Service lines do not count: a group in which nobody has written a text yet still shows the
    // greeting.
    isEmpty: () => !store.messages.some(({ kind }) => kind === 'text'),
    seen: () => seenBy(store.messages.at(-1), now.members),
    get name() {
      return now.title;
    },
    canSend,
    closed: problem && PAUSED[problem],
    typing: reply.typing,
    typingTo: { chat },
    // A change in who may write, or in why not, gives null, since the foot was drawn for the old
    // state. Otherwise the new reply is stored first, because the header and the seen line in the
    // foot are both drawn from it.
    news(poll, list) {
      if (poll.can_send !== canSend || poll.problem !== problem) return null;
      now = poll;
      renewHead(head, headNow());
      list.redrawFoot();
      return poll.typing;
    },
  });
  // The chat counts as read now.
  void panel.badges();
}

const MOST_NAMES = 3;

/** Who has seen the newest message, when that is the viewer's own. */
export function seenBy(
  last: Pick<ChatMessage, 'id' | 'kind' | 'mine'> | undefined,
  members: readonly Pick<ChatMember, 'me' | 'read_id' | 'display_name'>[],
): string | null {
  // With six others of whom five have read it, the line is “Seen by” with three names and “ +2”.
  // If all six have, it is “Seen by everyone”. In a group with a single other member that one is
  // named instead, and with no others at all it stays “Sent”.
  if (!last?.mine || last.kind !== 'text') return null;
  const others = members.filter(({ me }) => !me);
  const names = others.filter(({ read_id }) => read_id >= last.id).map((one) => one.display_name);
  if (names.length === 0) return 'Sent';
  if (names.length === others.length && others.length > 1) return 'Seen by everyone';
  const more = names.length > MOST_NAMES ? ` +${names.length - MOST_NAMES}` : '';
  return `Seen by ${names.slice(0, MOST_NAMES).join(', ')}${more}`;
}

function cbubble(panel: Panel, message: ChatMessage, previous?: ChatMessage): HTMLElement {
  const { kind, mine, author, text, quote, card, edited_at } = message;
  // These kinds return early as plain lines without time, actions or reactions. All others go on
  // to a full bubble.
  switch (kind) {
    case 'system':
      return h('div', { class: 'vs-service', text });
    case 'hidden':
      return mutedBubble('Hidden message');
    case 'removed':
      return mutedBubble('Message removed', mine);
    case 'unsent':
      return mutedBubble(
        mine ? 'You unsent a message' : `${author?.display_name ?? 'Someone'} unsent a message`,
        mine,
      );
  }
  // A second text in a row by the same person goes without the name. A service line, a hidden
  // message or one of the viewer's own in between brings the name back.
  const goesOn =
    previous?.kind === 'text' && !previous.mine && previous.author?.username === author?.username;
  // The mark for an edit is left out where the message has a card.
  return bubbleBox(panel, 'chat', message, {
    contents: [
      !mine && !goesOn && author && h('b', { class: 'vs-from', text: author.display_name }),
      quote && quoteEl(panel, quote),
      ...bodyParts(panel, message),
    ],
    more: edited_at && !card ? ' · Edited' : '',
  });
}
