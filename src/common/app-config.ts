/** What the server tells every copy of the application; safe to show. */
export interface AppConfig {
  latestVersion: string;
  minVersion: string;
  /** Where an update is fetched by hand. */
  updateUrl: string;
  /** For other hosts; nothing in this application acts on it. */
  rateLimit: { perMinute: number };
  /** The model of every AI request while the owner has not named one. */
  recommendedAI: string;
  /** At most three short texts. */
  messages: string[];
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
  /** Why the server's copy could not be had. */
  error?: string;
  /** Null when the application does not update itself. */
  autoUpdate: AutoUpdateState | null;
  version: string;
  status: VersionStatus;
  /** For the owner only. */
  model?: string;
}
