import type { PublicSettings } from './settings';

export interface FirstRunReply {
  show: boolean;
  installed: boolean;
  version: string;
}

export interface SignedIn {
  ok: true;
  username: string;
  /** Build Credits in US dollars; null when the server did not say. */
  balance: number | null;
  /** What the account got on its first sign-in, in US dollars. */
  starterUsd: number;
  settings: PublicSettings;
}

export type AccountReply = SignedIn | { ok: false; message: string };

export type CreateAccountReply =
  (SignedIn & { created: true }) | { ok: false; created?: true; message: string };
