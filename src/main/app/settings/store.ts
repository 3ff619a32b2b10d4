import { readFileSync, renameSync } from 'node:fs';
import { messageOf } from '../../../common/message-of';
import { isRecord } from '../../../common/record';
import type { PublicSettings } from '../../../common/settings';
import type { SecretStore } from '../../desktop';
import { writeWhole } from '../../whole-file';
import { applyPatch, type StorePatch } from './patch';
import {
  type BuildCosts,
  type BuildKind,
  type LoadedSettings,
  type StoredSettings,
  withDefaults,
} from './record';

export interface PhoneLink {
  id: string;
  secret: string;
}

interface Billing {
  ownerFree: boolean;
  costRate: boolean;
}

interface SettingsOptions {
  file: string;
  secrets: SecretStore;
  gamesFolder: string;
  log(line: string): void;
}

const NO_SECURE_STORAGE =
  'Secure storage is not available on this computer, so the key was not saved.';
const COSTS_KEPT = 10;
const MOST_PLAUSIBLE_COST = 5;

/**
 * Every lasting choice and the secrets of the signed-in account, in one file. Nothing is cached: each
 * operation is one uninterrupted read, change and write.
 */
export class Settings {
  /** Kept for this run only, on computers without secure storage. */
  private memoryToken: string | null = null;
  private memoryLink: PhoneLink | null = null;
  /** The stored sign-in that ended, but that a full disk kept in the file. */
  private endedToken: string | null = null;

  constructor(private readonly options: SettingsOptions) {}

  /** The whole record, encrypted secrets included. It never goes to the page. */
  load(): LoadedSettings {
    return withDefaults(this.read(), this.options.gamesFolder);
  }

  publicSettings(): PublicSettings {
    const stored = this.load();
    const signedIn = this.signedIn(stored);
    const own = this.ownKeyAllowed(stored);
    const billing = this.billingOf(stored);
    return {
      model: own ? (stored.model ?? '') : '',
      maxSteps: stored.maxSteps,
      hasKey: own && Boolean(stored.keyEnc),
      setupSeen: Boolean(stored.setupSeen),
      encryptionAvailable: this.options.secrets.available(),
      useOwnKey: own && stored.useOwnKey === true,
      ownKeySetting: own,
      owner: this.ownerOf(stored),
      ownerFree: billing.ownerFree === true,
      costRate: billing.costRate === true,
      autoCheck: stored.autoCheck !== false,
      buildShots: stored.buildShots !== false,
      phoneRemote: stored.phoneRemote === true && signedIn,
      signedIn,
      username: signedIn ? (stored.username ?? '') : '',
      engine: stored.engine,
      godotFolder: stored.godotFolder,
      godotGame: stored.godotGame ?? null,
      lastConnection: stored.lastConnection ?? null,
      blenderExe: stored.blenderExe ?? null,
      godotExe: stored.godotExe ?? null,
      godotScreenshots: Boolean(stored.godotScreenshots),
    };
  }

  update(patch: StorePatch): PublicSettings {
    this.change((record) =>
      applyPatch(record, patch, (key) => {
        if (!this.options.secrets.available()) throw new Error(NO_SECURE_STORAGE);
        return this.seal(key);
      }),
    );
    return this.publicSettings();
  }

  /** Like `update`, for what is only noted beside other work: that work never fails on a full disk. */
  note(patch: StorePatch): void {
    this.aside('a setting', (record) => applyPatch(record, patch, (key) => this.seal(key)));
  }

  // ---- The account ----

  /** Stores a sign-in, or clears it when there is no token. Nothing of the former account stays. */
  setAccount(token: string | null, username?: string, owner?: boolean): PublicSettings {
    const secure = this.options.secrets.available();
    this.change((record) => {
      for (const key of [
        'billing',
        'owner',
        'tokenEnc',
        'username',
        'celebrate',
        'remotePcEnc',
      ] as const) {
        delete record[key];
      }
      record.phoneRemote = false;
      if (!token) return;
      record.username = username;
      if (typeof owner === 'boolean') record.owner = { username: username ?? '', owner };
      if (secure) record.tokenEnc = this.seal(token);
    });
    this.endedToken = null;
    this.memoryToken = token && !secure ? token : null;
    this.memoryLink = null;
    return this.publicSettings();
  }

  /** Ends the sign-in, also when the file cannot be written. */
  endAccount(): void {
    const { tokenEnc } = this.read();
    try {
      this.setAccount(null);
    } catch (error) {
      this.endedToken = tokenEnc ?? null;
      this.memoryToken = null;
      this.memoryLink = null;
      this.options.log(`Could not save the sign-out: ${messageOf(error)}`);
    }
  }

  getAccountToken(): string | null {
    return this.tokenOf(this.read());
  }

  getApiKey(): string | null {
    return this.unseal(this.read().keyEnc);
  }

  /** True, false, or null while the server has not told yet. */
  ownerStatus(): boolean | null {
    return this.ownerOf(this.read());
  }

  setOwner(owner: boolean): void {
    if (!this.getAccountToken()) return;
    this.aside('the owner status', (record) => {
      record.owner = { username: record.username ?? '', owner: Boolean(owner) };
    });
  }

  ownerOf(record: StoredSettings): boolean | null {
    const owner = record.owner;
    if (typeof owner?.owner !== 'boolean' || !this.signedIn(record)) return null;
    return owner.username === (record.username ?? '') ? owner.owner : null;
  }

  /** An owner, or a key that was switched on earlier while the server cannot be asked. */
  ownKeyAllowed(record: StoredSettings): boolean {
    const owner = this.ownerOf(record);
    return owner ?? (record.useOwnKey === true && Boolean(record.keyEnc));
  }

  canUseOwnKey(): boolean {
    return this.ownKeyAllowed(this.read());
  }

  billingStatus(): Partial<Billing> {
    return this.billingOf(this.read());
  }

  ownerFree(): boolean {
    return this.billingStatus().ownerFree === true;
  }

  /** Takes what a sign-in or wallet reply says about how this account pays. */
  setBilling(reply: Record<string, unknown>): void {
    const ownerFree = reply.owner_free;
    if (typeof ownerFree !== 'boolean' || !this.getAccountToken()) return;
    this.aside('the billing flags', (record) => {
      record.billing = {
        username: record.username ?? '',
        ownerFree,
        costRate: reply.cost_rate === true,
      };
    });
  }

  // ---- The first game's celebration ----

  markCelebrate(): void {
    this.aside('the celebration', (record) => {
      record.celebrate = true;
    });
  }

  takeCelebrate(): boolean {
    if (this.read().celebrate !== true) return false;
    this.aside('the celebration', (record) => {
      delete record.celebrate;
    });
    return true;
  }

  // ---- The phone's link to this computer ----

  getRemotePc(): PhoneLink | null {
    if (this.memoryLink) return this.memoryLink;
    try {
      const link = JSON.parse(this.unseal(this.read().remotePcEnc) ?? 'null');
      const whole = /^[0-9a-f]{24}$/.test(link?.id) && /^[0-9a-f]{64}$/.test(link?.secret);
      return whole ? { id: link.id, secret: link.secret } : null;
    } catch {
      return null;
    }
  }

  setRemotePc(link: PhoneLink | null): void {
    const secure = this.options.secrets.available();
    this.change((record) => {
      if (link && secure) {
        record.remotePcEnc = this.seal(JSON.stringify({ id: link.id, secret: link.secret }));
      } else {
        delete record.remotePcEnc;
      }
    });
    this.memoryLink = secure ? null : link;
  }

  // ---- What Builds cost ----

  recordBuildCost(kind: string, usd: unknown): void {
    const amount = Number(usd);
    if (!(amount > 0 && amount <= MOST_PLAUSIBLE_COST)) return;
    const of: BuildKind = kind === 'fast' || kind === 'quick' ? kind : 'normal';
    this.aside('a Build cost', (record) => {
      const costs = isRecord(record.buildCosts) ? record.buildCosts : {};
      const earlier = Array.isArray(costs[of]) ? costs[of] : [];
      costs[of] = [...earlier, Math.round(amount * 1e6) / 1e6].slice(-COSTS_KEPT);
      record.buildCosts = costs;
    });
  }

  buildCosts(): BuildCosts {
    const costs = this.read().buildCosts;
    const list = (kind: BuildKind) => {
      const stored = isRecord(costs) ? costs[kind] : null;
      return Array.isArray(stored) ? stored.map(Number).filter((usd) => usd > 0) : [];
    };
    return { normal: list('normal'), fast: list('fast'), quick: list('quick') };
  }

  // ---- The file ----

  /** Never fails and changes nothing: what cannot be read counts as empty. */
  private read(): StoredSettings {
    try {
      const record = JSON.parse(readFileSync(this.options.file, 'utf8'));
      return isRecord(record) ? record : {};
    } catch {
      return {};
    }
  }

  /**
   * Only a file that is really absent, or really broken, is begun anew. One that merely cannot be read
   * now makes the change fail: it still holds the sign-in, the key and the folders.
   */
  private change(edit: (record: StoredSettings) => void): void {
    const record = this.readToChange();
    edit(record);
    writeWhole(this.options.file, `${JSON.stringify(record, null, 2)}\n`);
  }

  private readToChange(): StoredSettings {
    const { file, log } = this.options;
    let text: string;
    try {
      text = readFileSync(file, 'utf8');
    } catch (error) {
      if ((error as NodeJS.ErrnoException).code === 'ENOENT') return {};
      throw error;
    }
    try {
      const record = JSON.parse(text);
      if (isRecord(record)) return record;
    } catch {
      // Set aside below.
    }
    renameSync(file, `${file}.bad`);
    log('The settings file was damaged; it was set aside and a new one begun.');
    return {};
  }

  private aside(what: string, edit: (record: StoredSettings) => void): void {
    try {
      this.change(edit);
    } catch (error) {
      this.options.log(`Could not save ${what}: ${messageOf(error)}`);
    }
  }

  // ---- Secrets ----

  /** A token that cannot be read any more, such as one copied from another computer, is no sign-in. */
  private signedIn(record: StoredSettings): boolean {
    return this.tokenOf(record) !== null;
  }

  private tokenOf({ tokenEnc }: StoredSettings): string | null {
    return this.memoryToken ?? (tokenEnc === this.endedToken ? null : this.unseal(tokenEnc));
  }

  private billingOf(record: StoredSettings): Partial<Billing> {
    const billing = record.billing;
    const own = billing?.username === (record.username ?? '') && this.signedIn(record);
    return own && billing ? { ownerFree: billing.ownerFree, costRate: billing.costRate } : {};
  }

  private seal(text: string): string {
    return this.options.secrets.encrypt(text).toString('base64');
  }

  private unseal(sealed: unknown): string | null {
    if (typeof sealed !== 'string' || !sealed) return null;
    try {
      return this.options.secrets.decrypt(Buffer.from(sealed, 'base64')) || null;
    } catch {
      return null;
    }
  }
}
