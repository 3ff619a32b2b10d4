import { readFileSync } from 'node:fs';
import type { AppConfig, AutoUpdateState, ConfigInfo } from '../../../common/app-config';
import type { PublicSettings } from '../../../common/settings';
import { writeWhole } from '../../whole-file';
import { defaultConfig, sanitize } from './sanitize';
import { versionStatus } from './versions';

interface RemoteConfigOptions {
  /** The server's address of the configuration. */
  url: string;
  cacheFile: string;
  /** The application's own version. */
  version: string;
  settings: { publicSettings(): Pick<PublicSettings, 'ownKeySetting' | 'model'> };
  autoUpdate(): AutoUpdateState | null;
  log(line: string): void;
  /** Something that the page shows has changed. */
  onChange(info: ConfigInfo): void;
  timeoutMs?: number;
}

interface Copy {
  config: AppConfig;
  source: ConfigInfo['source'];
  error?: string;
}

const TIMEOUT_MS = 4_000;

/**
 * What the server tells every copy of the application: the newest version, the recommended AI, news.
 * There is always a copy to go by, so nothing waits for the server.
 */
export class RemoteConfig {
  private copy: Copy = { config: defaultConfig(), source: 'defaults' };

  constructor(private readonly options: RemoteConfigOptions) {}

  /** Takes the last run's copy at once. */
  loadCache(): void {
    this.copy = this.initial();
  }

  /** Asks the server, once in a run. A failure never takes the place of a copy that came from it. */
  async refresh(): Promise<void> {
    const fetched = await this.fetch();
    if (fetched.source === 'server' || this.copy.source === 'defaults') this.copy = fetched;
    const { source, error } = fetched;
    this.options.log(`Config: ${source}${error ? ` (${error})` : ''}`);
    this.changed();
  }

  changed(): void {
    this.options.onChange(this.info());
  }

  info(): ConfigInfo {
    const { version, settings, autoUpdate } = this.options;
    return {
      ...this.copy,
      autoUpdate: autoUpdate(),
      version,
      status: versionStatus(version, this.copy.config),
      ...(settings.publicSettings().ownKeySetting && { model: this.model() }),
    };
  }

  get updateUrl(): string {
    return this.copy.config.updateUrl;
  }

  /** The model of every AI request: the one that the owner named, or else the recommended one. */
  readonly model = (): string =>
    this.options.settings.publicSettings().model || this.copy.config.recommendedAI;

  private initial(): Copy {
    try {
      const { config } = JSON.parse(readFileSync(this.options.cacheFile, 'utf8'));
      if (config) return { config: sanitize(config), source: 'cache' };
    } catch {
      // No copy yet, or a damaged one, which the next good answer replaces.
    }
    return { config: defaultConfig(), source: 'defaults' };
  }

  /** Past the server client: the configuration is the same for everyone, so no one says who asks. */
  private async fetch(): Promise<Copy> {
    const { url, timeoutMs = TIMEOUT_MS } = this.options;
    try {
      const response = await fetch(url, {
        headers: { accept: 'application/json' },
        signal: AbortSignal.timeout(timeoutMs),
      });
      if (!response.ok) throw new Error(`HTTP ${response.status}`);
      const config = sanitize(await response.json());
      this.keep(config);
      return { config, source: 'server' };
    } catch (error) {
      const { name, message } = error as Error;
      return { ...this.initial(), error: name === 'TimeoutError' ? 'timeout' : message };
    }
  }

  private keep(config: AppConfig): void {
    try {
      writeWhole(this.options.cacheFile, JSON.stringify({ fetchedAt: Date.now(), config }));
    } catch {
      // This run has it; the next one asks again.
    }
  }
}
