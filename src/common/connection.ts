import type { Engine, PublicSettings } from './settings';

export type ConnectionState =
  'connecting' | 'connected' | 'reconnecting' | 'waiting' | 'not-found' | 'error';

/** What a Build would talk to now, as the page shows it. */
export interface ConnInfo {
  engine: Engine;
  state: ConnectionState;
  message: string;
  /** Godot: the folder of the open game. */
  folder?: string;
  /** Roblox: why the last attempt to connect failed. */
  error?: string;
  /** The names of Studio's tools while it is connected. */
  tools: string[];
  luauTool: string | null;
  /** Studio's last answer to whether it can take a Build; null when it was not asked. */
  ready: boolean | null;
  readyReason: string | null;
}

export type SetEngineReply =
  { ok: true; state: ConnInfo } | { ok: false; text: string; state: ConnInfo };

/** No text: the player closed the dialog without a choice. */
export type ChooseFolderReply =
  { ok: true; state: ConnInfo; settings: PublicSettings } | { ok: false; text?: string };

/** The text is the folder's path, or why it could not be opened. */
export interface OpenFolderReply {
  ok: boolean;
  text: string;
}
