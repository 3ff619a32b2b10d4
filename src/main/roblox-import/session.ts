import { readFileSync, rmSync } from 'node:fs';
import { messageOf } from '../../common/message-of';
import { parseRecord } from '../../common/record';
import type { SecretStore } from '../desktop';
import { writeWhole } from '../whole-file';
import type { RobloxOwner } from './assets';
import {
  type Fetch,
  NoUseTrying,
  OAuthError,
  ownClientId,
  type RobloxTokenSet,
  type RobloxUser,
  refresh,
  revoke,
  withExpiry,
} from './cloud';

export interface SignedIn {
  tokens: RobloxTokenSet;
  user: RobloxUser;
  owner: RobloxOwner | null;
}

interface SessionOptions {
  /** Where the sign-in is kept, as long as this computer can keep a secret. */
  file: string;
  secrets: SecretStore;
  fetch: Fetch;
  now(): number;
  log(text: string): void;
}

/** Answers of Roblox after which a refresh token is worth nothing. */
const REFUSED = new Set([400, 401, 403]);

/** The player's sign-in with Roblox. Its tokens are told to nobody but Roblox. */
export class Session {
  private current: SignedIn | null = null;
  /** Of the sign-in it was started for; a refresh token works only once. */
  private refreshing: { of: SignedIn; done: Promise<string> } | null = null;

  constructor(private readonly options: SessionOptions) {}

  /** With a sign-in from before the last start, where there is one. */
  get signedIn(): SignedIn | null {
    this.current ??= this.restore();
    return this.current;
  }

  set signedIn(next: SignedIn | null) {
    this.current = next;
    this.persist();
  }

  stamp(tokens: RobloxTokenSet): RobloxTokenSet {
    return withExpiry({ ...tokens }, this.options.now());
  }

  persist(): void {
    const { file, secrets, log } = this.options;
    try {
      if (!this.current) rmSync(file, { force: true });
      else if (secrets.available()) {
        const { tokens, user, owner } = this.current;
        const blob = secrets.encrypt(JSON.stringify({ tokens, user, owner })).toString('base64');
        writeWhole(file, JSON.stringify({ v: 1, blob }));
      }
    } catch (error) {
      // It still lasts for this run.
      log(`roblox sign-in not kept: ${messageOf(error)}`);
    }
  }

  getToken = async (): Promise<string> => {
    const now = this.signedIn;
    if (!now) throw new NoUseTrying('not signed in to Roblox');
    if (now.tokens.expires_at > this.options.now()) return now.tokens.access_token;
    if (this.refreshing?.of !== now) {
      const done = this.refresh(now).finally(() => {
        if (this.refreshing?.done === done) this.refreshing = null;
      });
      this.refreshing = { of: now, done };
    }
    return this.refreshing.done;
  };

  /** Takes the tokens back at Roblox, as far as it can be reached. */
  async revoke({ refresh_token: token }: RobloxTokenSet): Promise<void> {
    if (token) await revoke(this.options.fetch, { clientId: ownClientId(), token });
  }

  private async refresh(signedIn: SignedIn): Promise<string> {
    const refreshToken = signedIn.tokens.refresh_token ?? '';
    const save = async (tokens: RobloxTokenSet) => {
      // The player signed out meanwhile.
      if (this.current !== signedIn) {
        await this.revoke(tokens);
        throw new NoUseTrying('not signed in to Roblox');
      }
      signedIn.tokens = { refresh_token: refreshToken, ...this.stamp(tokens) };
      this.persist();
    };
    try {
      await refresh(this.options.fetch, { clientId: ownClientId(), refreshToken, save });
    } catch (error) {
      const isOver = error instanceof OAuthError && REFUSED.has(error.status);
      throw isOver ? new NoUseTrying(error.message) : error;
    }
    return signedIn.tokens.access_token;
  }

  private restore(): SignedIn | null {
    const { file, secrets } = this.options;
    try {
      if (!secrets.available()) return null;
      const { blob } = parseRecord(readFileSync(file, 'utf8'));
      const { tokens, user, owner } = JSON.parse(
        secrets.decrypt(Buffer.from(String(blob), 'base64')),
      );
      return tokens && user ? { tokens, user, owner } : null;
    } catch {
      return null;
    }
  }
}
