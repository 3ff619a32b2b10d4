import type { AccessRights } from './people';

/** What "/social/poll" answers: the counters of the account, and what is newest. */
export interface PollReply {
  /** Unread one-to-one messages. */
  unread: number;
  /** Unread messages of group chats. */
  chat_unread?: number;
  /** Incoming friend requests. */
  requests: number;
  /** Unread messages of groups. */
  group_unread?: number;
  group_invites?: number;
  /** Unread alerts. */
  notif_unread?: number;
  pokes?: number;
  /** New reactions to the account's posts and games since `rsince`. */
  reactions?: number;
  access: AccessRights;
  /** Pictures and videos are switched on. */
  media?: boolean;
  /** The server's time. */
  now: number;
  /** The newest message from somebody else. */
  newest?: { key: string; from: string; username?: string; chat?: number; chat_name?: string };
  poke_newest?: { key: string; from: string };
}

/** What is only counted, each by the area that knows it. */
export type Counters = Required<
  Pick<
    PollReply,
    | 'unread'
    | 'chat_unread'
    | 'requests'
    | 'group_unread'
    | 'group_invites'
    | 'notif_unread'
    | 'pokes'
    | 'reactions'
  >
>;
export type NewestMessage = NonNullable<PollReply['newest']>;
