import type { AccessRights, Avatar, GameBadge, PersonSummary } from './people';

/** A chat of two, a group chat of friends, the chat tab of a group. */
export type ChatKind = 'dm' | 'chat' | 'group';

/**
 * "hidden" is not shown to the viewer, "removed" was taken away by somebody else, "unsent" was taken back
 * by its sender. "system" is a line of the service itself.
 */
export type MessageKind = 'text' | 'invite' | 'system' | 'hidden' | 'removed' | 'unsent';

/** One emoji under a message: how many reacted with it, and whether the viewer did. */
export interface MessageReaction {
  e: string;
  n: number;
  mine: boolean;
}

export interface MessageQuote {
  id: number;
  /** Its sender's display name. */
  name: string;
  text: string;
  /** That message is no longer there. */
  gone?: boolean;
}

/** A game or a post that was sent into a chat. A gone one has only a `text` that says so. */
export type MessageCard =
  | { kind: 'game' | 'post'; gone: true; text: string }
  | { kind: 'game'; gone?: false; id: string; title: string; by: string; badges: GameBadge[] }
  | {
      kind: 'post';
      gone?: false;
      id: number;
      author: { display_name: string; avatar: Avatar };
      text: string;
      game?: { title: string };
    };

/** One message of any chat. A later one has a higher id. */
export interface ChatMessage {
  id: number;
  kind: MessageKind;
  mine: boolean;
  /** Chats of two need none. */
  author?: PersonSummary;
  text: string;
  /** The server's clock, in milliseconds. */
  at: number;
  edited_at?: number;
  /** An own message of a chat of two: the other one has read it. */
  read?: boolean;
  quote?: MessageQuote;
  card?: MessageCard;
  /** What an "invite" invites to. */
  game?: { id: string; title: string; badges: GameBadge[] };
  reactions?: MessageReaction[];
  thread?: { count: number };
  /** In a group's chat tab: a block hides it from the viewer. */
  hidden?: boolean;
  can_delete?: boolean;
}

/** What has happened to an earlier message: the fields that changed. */
export type MessageUpdate = Pick<ChatMessage, 'id' | 'kind'> &
  Partial<Pick<ChatMessage, 'text' | 'reactions' | 'edited_at' | 'thread'>>;

/** What every conversation answers, whole or from `after` on. */
export interface TalkReply {
  messages: ChatMessage[];
  can_send: boolean;
  /** Goes back as `since`, so that the next answer has the `updates` from then on. */
  now?: number;
  updates?: MessageUpdate[];
}

export interface DirectReply extends TalkReply {
  with: PersonSummary;
  /** The highest message that the other one has seen. */
  seen_id: number;
  can_call: boolean;
  typing: boolean;
  /** Not friends: their request, the viewer's own, or the viewer's next message would be one. */
  request?: 'incoming' | 'outgoing' | 'start';
}

export interface ChatMember extends PersonSummary {
  me?: boolean;
  role?: 'owner';
  /** The highest message that this one has read. */
  read_id: number;
}

export interface GroupChatReply extends TalkReply {
  /** As shown; `name` is what the members called it, and may be empty. */
  title: string;
  name: string;
  members: ChatMember[];
  /** Why nobody can write. */
  problem?: 'kid_friends' | 'blocked';
  /** Display names. */
  typing: string[];
  i_own: boolean;
}

/** One chat of the inbox. */
export interface InboxRow {
  type?: 'group';
  /** A group chat's. */
  id?: number;
  username?: string;
  display_name: string;
  avatar?: Avatar;
  online?: boolean;
  /** Some members of a group chat. */
  faces?: Avatar[];
  pinned?: boolean;
  archived?: boolean;
  unread?: number;
  last: Pick<ChatMessage, 'kind' | 'mine' | 'text' | 'at'> & { from?: string };
}

export interface Inbox {
  access?: AccessRights;
  /** How many message requests wait, and how many chats were put away. */
  msg_requests?: number;
  archived?: number;
  chats: InboxRow[];
}

/** A message with those that answer it. */
export interface MessageThread {
  root: ChatMessage;
  replies: ChatMessage[];
  can_send: boolean;
  /** With a refusal: the message is an answer itself, and this begins its thread. */
  root_id?: number;
}

export interface FoundMessages {
  results: ChatMessage[];
  more?: boolean;
  note?: string;
}

export interface MessageRequest {
  username: string;
  display_name: string;
  avatar: Avatar;
  text: string;
  at: number;
}

export const MESSAGE_CHARS = 500;
export const CHAT_NAME_CHARS = 30;
export const EDIT_MS = 15 * 60_000;

/** What a message can be answered with by one tap. */
export const MREACTS = ['👍', '❤️', '😂', '😮', '😢', '🎉'] as const;
