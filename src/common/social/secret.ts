import type { PersonSummary } from './people';

/** When the messages of a secret chat disappear. */
export type SecretTime = 'seen' | '1h' | '24h' | '7d';

type Other = Pick<PersonSummary, 'username' | 'display_name' | 'avatar'>;

export interface SecretChatRow {
  id: string;
  with: Other;
  ttl: SecretTime;
  /** How many messages are there now. */
  messages: number;
  last_at: number;
  unread: number;
}

export interface SecretList {
  allowed: boolean;
  /** Why not. */
  text?: string;
  unread: number;
  chats: SecretChatRow[];
}

export interface SecretMessage {
  id: number;
  mine: boolean;
  text: string;
  at: number;
  expires_at: number;
  /** By the one it was sent to. */
  seen: boolean;
}

export interface SecretChat {
  with: Other;
  ttl: SecretTime;
  /** The server's clock, by which the page says how long a message stays. */
  now: number;
  messages: SecretMessage[];
}

export const SECRET_CHARS = 1000;
