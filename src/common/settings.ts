export type Engine = 'roblox' | 'godot';

/** What a game is made for. A web game is open beside the two engines, on either of them. */
export type GameEngine = Engine | 'web';

/** The engine that a settings file or a request names; Roblox unless it is Godot. */
export function toEngine(value: unknown): Engine {
  return value === 'godot' ? 'godot' : 'roblox';
}

export interface LastConnection {
  exe: string;
  at: number;
}

/** The page's view of the settings. It never carries a token, a key or a phone link. */
export interface PublicSettings {
  model: string;
  maxSteps: number;
  hasKey: boolean;
  setupSeen: boolean;
  encryptionAvailable: boolean;
  useOwnKey: boolean;
  ownKeySetting: boolean;
  owner: boolean | null;
  ownerFree: boolean;
  costRate: boolean;
  autoCheck: boolean;
  buildShots: boolean;
  phoneRemote: boolean;
  signedIn: boolean;
  username: string;
  engine: Engine;
  godotFolder: string;
  godotGame: string | null;
  lastConnection: LastConnection | null;
  blenderExe: string | null;
  godotExe: string | null;
  godotScreenshots: boolean;
}

/** What the page may ask to change; anything else in a patch is passed over. */
export interface SettingsPatch {
  apiKey?: string;
  model?: string;
  useOwnKey?: boolean;
  clearKey?: boolean;
  maxSteps?: number | string;
  setupSeen?: boolean;
  godotScreenshots?: boolean;
  autoCheck?: boolean;
  buildShots?: boolean;
  phoneRemote?: boolean;
}

export type SaveSettingsReply =
  { ok: true; settings: PublicSettings } | { ok: false; message: string };
