/** What the server tells every player; safe to show. */
export interface AppConfig {
  /** At most three short texts. */
  messages: string[];
  [field: string]: unknown;
}

export interface AutoUpdateState {
  state: 'idle' | 'checking' | 'downloading' | 'ready';
  version: string | null;
  percent: number;
  error?: string | null;
}

export interface VersionStatus {
  current: string;
  latest: string;
  min: string;
  update: boolean;
  belowMin: boolean;
  updateUrl: string;
}

export interface ConfigInfo {
  config: AppConfig;
  source: 'defaults' | 'cache' | 'server';
  error?: string | null;
  /** Null when the application does not update itself. */
  autoUpdate: AutoUpdateState | null;
  version: string;
  status: VersionStatus;
  /** For the owner only. */
  model?: string;
}
