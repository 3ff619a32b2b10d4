/*
 * Draws a conversation between two people and keeps it up to date. Opening it puts a talk into the
 * panel's state; renderChat then loads the whole conversation, puts it into the talk's store and
 * hands drawTalk the callbacks to draw from. Later polls arrive in news(), which renews the
 * header, the name and the read marks in place, or answers null when the screen no longer fits.
 * The callbacks share the name and the last seen id as variables of renderChat, so they read the
 * current values each time.
 */
import type { ChatMessage, DirectReply } from '../../../common/social/messages';
import { h } from '../../elements';
import { avatar } from '../frame/avatar';
import { errText, note } from '../frame/notes';
import type { Panel, View } from '../panel';
import { block, report } from '../people/block-and-report';
import { bodyParts, bubbleBox, gameCard, mutedBubble } from './bubble-parts';
import { callBtns } from './call-buttons';
import { chatFind } from './chat-find';
import { quoteEl } from './message-actions';
import { answerRequest } from './requests';
import { secretBtn } from './secret/start';
import { openTalk } from './talk';
import { headButton, renewHead, talkHead } from './talk-head';
import { drawTalk, pollTalk } from './talk-screen';

/** A conversation of two. */
export const chatView: View = {
  tab: 'chats',
  conversation: true,
  // Must run before drawing, since renderChat takes the conversation from state.talk and draws
  // nothing without one of kind “dm”.
  keep(state, username) {
    state.with = String(username);
    openTalk(state, 'dm', state.with);
  },
  draw: renderChat,
  refresh: pollTalk,
};

async function renderChat(panel: Panel): Promise<void> {
  const { talk } = panel.state;
  if (talk?.kind !== 'dm') return;
  // Asked before the request and answered by take() only after the checks below, so a failed or
  // outdated reply does not reach the store.
  const question = talk.store.askAll();
  const answer = await panel.call(talk.path);
  // The player may have moved on during the request. Comparing the talk also catches a change to
  // another conversation in this same view.
  if (panel.state.talk !== talk || !panel.shows('chat')) return;
  if (!answer.ok) {
    // On the Social page a conversation takes the place of the tabs, so this is the only way back.
    panel.body.append(talkHead(panel, { title: 'Chat' }), note(errText(answer), 'vs-err'));
    return;
  }
  const reply = answer.j;
  const { with: other, request, can_send: canSend } = reply;
  question.take(reply);
  // The id of the newest message the other one has seen. Polls move it on.
  let seenId = reply.seen_id;
  const { username } = other;
  // Can change with a poll, so later readers get it through a function or a getter and not as a
  // copy.
  let name = other.display_name;
  const { store } = talk;
  // Used for the first header and again for each poll, which brings its own picture, name and
  // online state.
  const headFor = ({ avatar: face, display_name: title, online }: DirectReply['with']) =>
    talkHead(panel, {
      picture: avatar(face, null, online),
      title,
      line: online ? 'Online' : `@${username}`,
      open: () => panel.show('profile', username),
      buttons: [
        headButton(
          '🔍',
          () => chatFind(panel, { username }, name),
          'Search in this chat',
          'Search in this chat',
        ),
        ...callBtns(panel, reply, other),
        canSend && !request && secretBtn(panel, username, name, '🔒', 'vs-icon vs-ghost'),
        h('button', {
          type: 'button',
          class: 'vs-sm vs-ghost',
          text: 'Block',
          on: { click: () => block(panel, username) },
        }),
        h('button', {
          type: 'button',
          class: 'vs-sm vs-ghost',
          text: 'Report',
          on: { click: () => report(panel, username, 'user') },
        }),
      ],
    });
  const head = headFor(other);
  drawTalk<DirectReply>(panel, talk, {
    head,
    bubble: (message) => bubble(panel, message, request === 'incoming'),
    hello: 'Say hi! Be kind, and never share where you live, your phone number or other apps.',
    isEmpty: () => store.messages.length === 0,
    // Only says something when the newest message is the viewer's own. With a last id of 12, a
    // seen id of 12 or more gives “Seen” and 11 gives “Sent”.
    seen() {
      const last = store.messages.at(-1);
      if (!last?.mine) return null;
      return seenId >= last.id ? 'Seen' : 'Sent';
    },
    get name() {
      return name;
    },
    canSend,
    typing: reply.typing ? [name] : [],
    typingTo: { username },
    isRequest: request === 'start',
    hint: request && HINTS[request]?.(name),
    instead: request === 'incoming' ? reqBar(panel, username, name) : null,
    // Gives back who is typing, or null when the drawn screen no longer fits the conversation.
    news(poll, list) {
      // They have accepted, or are no friend any more: there is something else to write with now.
      if (poll.can_send !== canSend || poll.request !== request) return null;
      name = poll.with.display_name;
      renewHead(head, headFor(poll.with));
      // A poll without a seen id, or with 0, keeps the one already known.
      seenId = poll.seen_id || seenId;
      // Own messages up to the seen id that have no mark yet: at 12, the messages 10 and 12 are
      // marked and 13 is not. They are marked before list.show, because the bubble reads this flag
      // to draw ✓✓, and only these are reported as changed.
      const read = store.messages.filter(({ mine, read, id }) => mine && !read && id <= seenId);
      for (const message of read) message.read = true;
      list.show({ added: [], changed: read, gone: [] });
      return poll.typing ? [name] : [];
    },
  });
}

/**
 * An incoming request has no hint, because a bar to answer it stands in place of the text field.
 */
const HINTS: Partial<Record<NonNullable<DirectReply['request']>, (name: string) => string>> = {
  outgoing: (name) => `📨 Message request sent. You can send more if ${name} accepts.`,
  start: (name) =>
    `📨 You aren’t friends yet, so this is a message request: you can send one message. ${name} sees it in Message requests and can Accept or Delete it.`,
};

/**
 * An unsent message becomes a plain muted line without time or actions. An own message that was
 * edited and read gets “ · Edited ✓✓” behind its time. An invite that carries no game is drawn
 * like any other message.
 */
function bubble(panel: Panel, message: ChatMessage, isRequest: boolean): HTMLElement {
  const { kind, mine, quote, game, edited_at, read } = message;
  if (kind === 'unsent') {
    return mutedBubble(mine ? 'You unsent a message' : 'Message unsent', mine);
  }
  const more = (edited_at ? ' · Edited' : '') + (mine && read ? ' ✓✓' : '');
  const body = kind === 'invite' && game ? [gameCard(panel, game)] : bodyParts(panel, message);
  return bubbleBox(panel, 'dm', message, {
    contents: [quote && quoteEl(panel, quote), ...body],
    more,
    isRequest,
  });
}

/** Under the message of somebody who is no friend. */
function reqBar(panel: Panel, username: string, name: string): HTMLElement {
  return h(
    'div',
    { class: 'vs-card vs-reqbar' },
    h('p', {
      text: `${name} isn’t your friend. They won’t know you’ve seen this unless you accept.`,
    }),
    answerRequest(panel, username, () => panel.show('chats')),
  );
}
