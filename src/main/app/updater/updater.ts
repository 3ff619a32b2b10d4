import type { AutoUpdateState } from '../../../common/app-config';
import { messageOf } from '../../../common/message-of';
import { DEFAULT_SERVER_URL } from '../../../common/sites';
import type { LoadClient, UpdateClient } from './update-client';

interface UpdaterOptions {
  loadClient: LoadClient;
  feed: string;
  log(line: string): void;
  /** Called when the page would see a difference. */
  onState(state: AutoUpdateState): void;
  firstCheckMs?: number;
  now?(): number;
}

/** Does not follow the server's other address: an installer only ever comes from the maker. */
export const FEED = `${DEFAULT_SERVER_URL}/update/brimvale`;

const FIRST_CHECK_MS = 30_000;
const CHECK_EVERY_MS = 30 * 60_000;
const FOCUS_GAP_MS = 5 * 60_000;
const ERROR_LENGTH = 200;
const LOG_LENGTH = 300;

/**
 * Fetches a newer version while the player works. It installs when the application closes, or at once
 * when the player asks for it.
 */
export class Updater {
  private current: AutoUpdateState = { state: 'idle', version: null, percent: 0, error: null };
  private client: UpdateClient | null = null;
  private broken = false;
  private checking = false;
  private checkedAt: number | null = null;
  private readonly timers: NodeJS.Timeout[];

  constructor(private readonly options: UpdaterOptions) {
    const check = () => void this.check();
    this.timers = [
      setTimeout(check, options.firstCheckMs ?? FIRST_CHECK_MS),
      setInterval(check, CHECK_EVERY_MS),
    ];
    for (const timer of this.timers) timer.unref();
  }

  /** Null when this copy cannot update itself after all. */
  state(): AutoUpdateState | null {
    return this.broken ? null : { ...this.current };
  }

  async check(): Promise<void> {
    const { state } = this.current;
    if (this.checking || this.broken || state === 'downloading' || state === 'ready') return;
    this.checking = true;
    this.checkedAt = this.now();
    try {
      this.client ??= await this.load();
      const found = await this.client?.checkForUpdates();
      // The download goes on by itself. How it fails comes as an event, and so does a failed check.
      found?.downloadPromise?.catch(() => {});
    } catch {}
    this.checking = false;
  }

  checkOnFocus(): void {
    if (this.checkedAt !== null && this.now() - this.checkedAt >= FOCUS_GAP_MS) void this.check();
  }

  /** Ends the application, installs and opens it again; false while there is nothing to install. */
  install(): boolean {
    if (this.current.state !== 'ready') return false;
    setImmediate(() => this.client?.quitAndInstall(true, true));
    return true;
  }

  stop(): void {
    for (const timer of this.timers) clearTimeout(timer);
  }

  /** Only now, long after the start: loading the client takes as long as opening the window. */
  private async load(): Promise<UpdateClient | null> {
    const { log, feed, loadClient } = this.options;
    try {
      const client = await loadClient();
      client.logger = {
        info: (text) => log(`Updater: ${text}`),
        warn: (text) => log(`Updater warn: ${text}`),
        error: (text) => log(`Updater error: ${String(text).slice(0, LOG_LENGTH)}`),
      };
      client.autoDownload = true;
      client.autoInstallOnAppQuit = true;
      client.allowDowngrade = false;
      client.allowPrerelease = false;
      // The feed has whole installers only.
      client.disableDifferentialDownload = true;
      client.disableWebInstaller = true;
      client.setFeedURL({ provider: 'generic', url: feed, useMultipleRangeRequest: false });
      this.listen(client);
      return client;
    } catch (error) {
      log(`Updater: not available (${messageOf(error)})`);
      this.broken = true;
      return null;
    }
  }

  private listen(client: UpdateClient): void {
    client.on('checking-for-update', () => this.settle('checking', null));
    client.on('update-not-available', () => this.settle('idle'));
    client.on('update-available', ({ version }) =>
      this.change({ state: 'downloading', version, percent: 0 }),
    );
    client.on('download-progress', ({ percent }) =>
      this.change({ state: 'downloading', percent: Math.round(percent) }),
    );
    client.on('update-downloaded', ({ version }) => {
      this.change({ state: 'ready', version, percent: 100 });
      this.options.log(`Updater: ${version} downloaded and checked; installs when Vellumo closes`);
    });
    client.on('error', (error) =>
      this.settle('idle', String(error?.message ?? error).slice(0, ERROR_LENGTH)),
    );
  }

  /** What is ready stays ready, whatever happens after. */
  private settle(state: 'idle' | 'checking', error = this.current.error): void {
    this.change(this.current.state === 'ready' ? { error } : { state, error });
  }

  private change(values: Partial<AutoUpdateState>): void {
    const before = shown(this.current);
    Object.assign(this.current, values);
    if (shown(this.current) !== before) this.options.onState({ ...this.current });
  }

  private now(): number {
    return this.options.now?.() ?? Date.now();
  }
}

/** As much of the progress as is worth telling the page. */
function shown({ state, version, percent, error }: AutoUpdateState): string {
  return JSON.stringify([state, version, Math.floor(percent / 5), Boolean(error)]);
}
