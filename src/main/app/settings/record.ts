import { type Engine, type LastConnection, toEngine } from '../../../common/settings';
import { clampSteps } from '../../../common/steps';

export type BuildKind = 'normal' | 'fast' | 'quick';
export type BuildCosts = Record<BuildKind, number[]>;

/** `settings.json`. Every key may be absent; what stands there may have been written by anyone. */
export interface StoredSettings {
  maxSteps?: unknown;
  model?: string;
  keyEnc?: string;
  useOwnKey?: boolean;
  setupSeen?: boolean;
  tokenEnc?: string;
  username?: string;
  owner?: { username: string; owner: boolean };
  billing?: { username: string; ownerFree: boolean; costRate: boolean };
  celebrate?: boolean;
  remotePcEnc?: string;
  phoneRemote?: boolean;
  autoCheck?: boolean;
  buildShots?: boolean;
  godotScreenshots?: boolean;
  engine?: string;
  godotFolder?: string;
  godotGame?: string;
  lastConnection?: LastConnection;
  godotExe?: string;
  blenderExe?: string;
  buildCosts?: Partial<Record<BuildKind, unknown>>;
}

/** The stored record with the three values that are never absent. */
export type LoadedSettings = StoredSettings & {
  maxSteps: number;
  engine: Engine;
  godotFolder: string;
};

export function withDefaults(stored: StoredSettings, gamesFolder: string): LoadedSettings {
  return {
    ...stored,
    maxSteps: clampSteps(stored.maxSteps),
    engine: toEngine(stored.engine),
    godotFolder: stored.godotFolder || gamesFolder,
  };
}
