import {
  type ChatKind,
  type ChatMessage,
  MESSAGE_CHARS,
  type TalkReply,
} from '../../../common/social/messages';
import type { Account } from '../../accounts/accounts';
import { type Answer, type ApiRequest, ok, type Refusal, refuse, text } from '../../http';
import type { Social } from '../core';
import type { DirectChats } from './direct-chats';
import type { GroupChats } from './group-chats';
import type { MessageLog, MessageRow, NewMessage } from './message-log';
import type { Room } from './room';
import { createShownMessages, isLive, isSeen } from './shown-messages';

/** Typing shows for a little longer than the page's polls are apart. */
const TYPING_MS = 7000;

export const keyOfGroup = (id: number): string => `group ${id}`;

export const NO_MESSAGE = refuse(404, 'That message is not there any more.');

/** What conversations of every kind have in common: reading, writing, who is typing. */
export type Conversations = ReturnType<typeof createConversations>;

export function createConversations(
  social: Social,
  log: MessageLog,
  chats: { direct: DirectChats; groupChats: GroupChats },
) {
  const { desk, people, texts, alerts, may, now } = social;
  const shown = createShownMessages(social, log);
  /** When each account was last typing, by conversation. A restart forgets it. */
  const typing = new Map<string, Map<number, number>>();

  const finders: Record<ChatKind, (viewer: Account, id: number, key: string) => Room | undefined> =
    {
      dm(viewer, _id, key) {
        const other = chats.direct.otherIn(key, viewer);
        return other && may.seePerson(viewer, other) ? chats.direct.room(viewer, other) : undefined;
      },
      chat(viewer, id) {
        const chat = chats.groupChats.find(viewer, id);
        return chat && chats.groupChats.room(viewer, chat);
      },
      group(viewer, id) {
        const found = desk.groups.groupRoom(viewer, id);
        const key = keyOfGroup(id);
        return (
          found && { ...found, kind: 'group', key, scope: id, place: log.placeOf(key, viewer) }
        );
      },
    };

  /** The conversation by its key, when the viewer is in it. */
  function roomOf(viewer: Account, key: string): Room | undefined {
    if (!may.useMessages(viewer)) return;
    const [kind, id] = key.split(' ');
    return finders[kind as ChatKind]?.(viewer, Number(id), key);
  }

  /** Marks a conversation as read by whoever is looking at it. */
  function read({ key, place }: Room, viewer: Account): void {
    const newest = log.newestId(key);
    if (newest > place.read_id) log.setPlace(key, viewer, { read_id: newest });
  }

  function tellThread(room: Room, author: Account, root: MessageRow): void {
    const before = [root, ...log.replies(root.id)].map((row) => row.author);
    for (const member of room.members.filter(({ id }) => before.includes(id))) {
      const whose = member.id === root.author ? 'your message' : 'a thread you are in';
      alerts.add(member, {
        kind: 'thread',
        icon: '🧵',
        actor: author,
        text: `${people.nameFor(member, author)} replied to ${whose}`,
        target: { kind: 'thread', id: `${room.kind}:${root.id}:${room.scope}` },
      });
    }
  }

  return {
    ...shown,
    roomOf,
    read,

    /** The chat with somebody, or the group chat, that a request names. */
    roomWith(viewer: Account, username: unknown, chat: unknown): Room | undefined {
      const other = people.find(viewer, username);
      return (
        roomOf(viewer, `chat ${chat}`) ??
        (other && roomOf(viewer, chats.direct.keyOf(viewer, other)))
      );
    },

    /** A message by its id, when the viewer is in its conversation and may see it. */
    find(viewer: Account, kind: unknown, id: unknown): { room: Room; row: MessageRow } | undefined {
      const row = log.find(Number(id));
      const room = row && roomOf(viewer, row.room);
      return row && room && room.kind === kind && isSeen(room, row) ? { room, row } : undefined;
    },

    /** Its messages: whole, or what is new after one and has changed since then. */
    list(viewer: Account, room: Room, { query }: ApiRequest, seenId?: number): TalkReply {
      const { key, place, hidden } = room;
      const after = Number(query.get('after')) || 0;
      const since = Number(query.get('since')) || 0;
      const rows = log.list(key, Math.max(after, place.from_id));
      const changed =
        after && since
          ? [
              ...log.changedSince(key, since, place.from_id, after),
              // Somebody may have been blocked since these were shown.
              ...(hidden.length > 0 ? log.by(key, hidden, place.from_id, after) : []),
            ]
          : [];
      return {
        messages: shown.show(viewer, room, rows, seenId),
        updates: shown.updates(viewer, room, changed),
        can_send: !room.closed,
        now: now(),
      };
    },

    /** What is wrong with the words of a message. Whoever may write is asked before. */
    problem(author: Account, { members }: Pick<Room, 'members'>, words: string): Refusal | null {
      if (!words) return refuse(400, 'Write something first.');
      if (words.length > MESSAGE_CHARS) return refuse(400, 'That message is too long.');
      const problem = texts.problem(author, words, { to: members });
      return problem ? refuse(400, problem, { code: 'filtered' }) : null;
    },

    /** Writes a message that a request brings, with what it answers, and answers the request. */
    write(author: Account, room: Room, { body }: ApiRequest): Answer<{ message: ChatMessage }> {
      const words = text(body.text).trim();
      const problem = this.problem(author, room, words);
      if (problem) return problem;
      const inRoom = (id: unknown) => {
        const row = log.find(Number(id));
        return row?.room === room.key && isSeen(room, row) && isLive(row) ? row : undefined;
      };
      const answered = inRoom(body.reply_to);
      if (body.reply_to && !answered) return NO_MESSAGE;
      const root = answered?.root ? log.find(answered.root) : answered;
      const row = this.add(author, room, {
        text: words,
        quote: inRoom(body.quote_id)?.id,
        root: root?.id,
      });
      if (root) tellThread(room, author, root);
      const [message] = shown.show(author, room, [row]);
      return ok({ message: message! });
    },

    add(author: Account, room: Room, message: NewMessage): MessageRow {
      typing.get(room.key)?.delete(author.id);
      const row = log.add(room.key, author, message);
      for (const member of room.members) log.join(room.key, member, row.id - 1);
      return row;
    },

    noteTyping({ key }: Room, { id }: Account): void {
      const times = typing.get(key) ?? new Map<number, number>();
      typing.set(key, times.set(id, now()));
    },

    /** Who else is typing there. */
    typing: ({ key, members, hidden }: Room, viewer: Account): Account[] =>
      members.filter(
        ({ id }) =>
          id !== viewer.id &&
          !hidden.includes(id) &&
          (typing.get(key)?.get(id) ?? 0) > now() - TYPING_MS,
      ),
  };
}
