import type { ChatKind } from '../../../common/social/messages';
import type { Account } from '../../accounts/accounts';
import type { Area, AreaNews } from '../area';
import type { Social } from '../core';
import type { Desk } from '../desk';
import type { Reported } from '../reports';
import { type Conversations, createConversations, keyOfGroup } from './conversations';
import { createDirectChats, type DirectChats } from './direct-chats';
import { directRoutes } from './direct-routes';
import { groupChatRoutes } from './group-chat-routes';
import { createGroupChats, type GroupChats } from './group-chats';
import { groupMessageRoutes } from './group-message-routes';
import { inboxRoutes } from './inbox-routes';
import { createMessageLog, type MessageLog, type MessageRow } from './message-log';
import { messageRoutes } from './message-routes';
import type { Room } from './room';

export interface MessageServices {
  social: Social;
  log: MessageLog;
  direct: DirectChats;
  groupChats: GroupChats;
  talks: Conversations;
}

/** How much of a conversation before and after a message goes along with a report. */
const EVIDENCE = 20;

/** Messages: chats of two, group chats between friends, and what is done with single messages. */
export function messagesArea(social: Social): Area & Desk['messages'] {
  const log = createMessageLog(social.store, social.now);
  const direct = createDirectChats(social, log);
  const groupChats = createGroupChats(social, log);
  const talks = createConversations(social, log, { direct, groupChats });
  const services: MessageServices = { social, log, direct, groupChats, talks };
  const { people } = social;

  /**
   * By account, the newest message that a poll has named. Once that is read, an older one that is still
   * unread is the newest; it must not be taken for one that has just come.
   */
  const named = new Map<number, number>();

  function poll(account: Account): AreaNews {
    direct.settle(account);
    const news: AreaNews = { unread: 0, chat_unread: 0, group_unread: 0 };
    let newest: { row: MessageRow; room: Room } | undefined;
    for (const [kind, counter] of [
      ['dm', 'unread'],
      ['chat', 'chat_unread'],
      ['group', 'group_unread'],
    ] as const) {
      for (const { room: key, last, read_id, archived_id } of log.roomsOf(account, kind)) {
        // What was put away unread counts again with the next message, which brings the chat back.
        if (last <= Math.max(read_id, archived_id)) continue;
        const room = talks.roomOf(account, key);
        if (!room || direct.isAsked(account, room)) continue;
        const rows = log.unread(key, account, room.place, room.hidden);
        news[counter]! += rows.length;
        // Of groups the page only counts.
        if (kind !== 'group' && rows[0] && rows[0].id > (newest?.row.id ?? 0))
          newest = { row: rows[0], room };
      }
    }
    const author = newest && people.byId(newest.row.author);
    if (!newest || !author) return news;
    const { row, room } = newest;
    const key = Math.max(row.id, named.get(account.id) ?? 0);
    named.set(account.id, key);
    const chat = room.kind === 'chat' ? groupChats.find(account, Number(room.scope)) : undefined;
    return {
      ...news,
      newest: {
        key: String(key),
        at: row.at,
        from: people.nameFor(account, author),
        ...(chat
          ? { chat: chat.id, chat_name: groupChats.title(chat, account, room.members) }
          : { username: author.username }),
      },
    };
  }

  /** The words as they are now, for they may be taken back a moment later. */
  const evidenceOf =
    (kind: ChatKind) =>
    (reporter: Account, id: string): Reported | undefined => {
      const found = talks.find(reporter, kind, id);
      if (!found) return;
      const { room, row } = found;
      const copy = ({ id, author, kind, text, at, edited_at }: MessageRow) => ({
        id,
        kind,
        text,
        at,
        edited_at,
        author: people.byId(author)?.username,
      });
      const rows = log.list(room.key, room.place.from_id);
      const at = rows.findIndex((each) => each.id === row.id);
      const conversation = rows.slice(Math.max(0, at - EVIDENCE), at + EVIDENCE);
      return {
        about: people.byId(row.author),
        evidence: { message: copy(row), conversation: conversation.map(copy) },
      };
    };

  return {
    routes: {
      ...inboxRoutes(services),
      ...directRoutes(services),
      ...groupChatRoutes(services),
      ...messageRoutes(services),
      ...groupMessageRoutes(services),
    },
    poll,
    groupUnread(account, id) {
      const room = talks.roomOf(account, keyOfGroup(id));
      // Nobody has written since they came, and what was said before is not news.
      return room && log.isIn(room.key, account)
        ? log.unread(room.key, account, room.place, room.hidden).length
        : 0;
    },
    endGroup: (id) => log.removeRoom(keyOfGroup(id)),
    inviteToPlay(from, friend, gameId) {
      const text = social.published.find(gameId)?.title ?? '';
      const room = direct.room(from, friend);
      if (!room.closed) talks.add(from, room, { kind: 'invite', text, card: gameId });
    },
    finds: {
      thread(viewer, target) {
        const [kind, id] = target.split(':');
        return talks.find(viewer, kind, id) !== undefined;
      },
    },
    reportable: {
      message: evidenceOf('dm'),
      chat_message: evidenceOf('chat'),
      group_message: evidenceOf('group'),
    },
    takeOut: (account) => ({
      messages: log.writtenBy(account).map(({ text, at }) => ({ text, at })),
    }),
    removeAccount(account) {
      // What is left of a chat of two has nobody to be read by.
      for (const { room } of log.roomsOf(account, 'dm')) log.removeRoom(room);
      for (const { room } of log.roomsOf(account, 'chat')) {
        groupChats.remove(Number(room.split(' ')[1]), account);
      }
    },
  };
}
