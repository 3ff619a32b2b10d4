import type { AccountReply, CreateAccountReply } from '../../common/account';
import { messageOf } from '../../common/message-of';
import type { ServerReply } from '../../common/server-reply';
import type { PublicSettings } from '../../common/settings';
import type { ServerCall, ServerCallOptions } from './server-client';
import type { Settings } from './settings';
import { balanceOf } from './wallet';

interface AccountOptions {
  settings: Settings;
  api: ServerCall;
  siteUrl: string;
  /** The player was signed out from elsewhere, and has to sign in again. */
  onSignedOut?(): void;
}

export interface AccountCallOptions extends ServerCallOptions {
  /** The account that asks, where that was settled earlier; otherwise the one that is signed in. */
  token?: string | null;
  /**
   * A refused token ends the sign-in on this computer: so it is for the AI, pictures, publishing, the
   * wallet, codes and online play. What only adds to the application reports it on its own screen, and the
   * wallet then tells whether the sign-in has really ended.
   */
  endsSignIn?: boolean;
}

interface AccountServerReply extends ServerReply {
  /** The account that asked is not signed in any more, so this must change nothing about the one that is. */
  stale: boolean;
}

const USERNAME_RE = /^[A-Za-z0-9_]{3,20}$/;
const OWNER_PROBE_MS = 6_000;
const SIGNED_OUT = {
  ok: false,
  status: 401,
  j: { error: 'Sign in first.', code: 'signed_out' },
} satisfies ServerReply;

/** The first rule that a new account breaks, as a text for the player. */
function signupProblem(
  username: string,
  password: string,
  confirm: string,
  agree: boolean,
): string | null {
  if (!USERNAME_RE.test(username)) return 'Pick a username of 3 to 20 letters, numbers or _.';
  if (password.length < 8 || password.length > 200) {
    return 'Please use a password of at least 8 characters.';
  }
  if (password !== confirm) return "The two passwords don't match.";
  if (!agree) return 'Please tick the box to agree to the privacy policy.';
  return null;
}

/** Signing in and out, new accounts, and whether the signed-in account is the owner. */
export class Account {
  private probe: { token: string; answer: Promise<boolean | null> } | null = null;

  constructor(private readonly options: AccountOptions) {}

  async signIn(username: unknown, password: unknown): Promise<AccountReply> {
    const reply = await this.login(text(username).trim(), text(password));
    if (!signedIn(reply)) {
      return { ok: false, message: reply.j.error || 'Sign-in failed. Try again.' };
    }
    return this.keep(reply);
  }

  async createAccount(form: {
    username?: unknown;
    password?: unknown;
    confirm?: unknown;
    agree?: unknown;
  }): Promise<CreateAccountReply> {
    const username = text(form.username).trim();
    const password = text(form.password);
    const problem = signupProblem(username, password, text(form.confirm), form.agree === true);
    if (problem) return { ok: false, message: problem };

    const made = await this.options.api('/api/auth/register', {
      baseUrl: this.options.siteUrl,
      method: 'POST',
      body: { username, password, agree: true, source: 'brimvale', app: 1 },
    });
    if (!made.ok) {
      return {
        ok: false,
        message: made.j.error || 'Could not create the account. Please try again.',
      };
    }
    const reply = await this.login(text(made.j.username) || username, password);
    if (!signedIn(reply)) {
      return {
        ok: false,
        created: true,
        message: 'Your account is ready! Please sign in with your new username and password.',
      };
    }
    const kept = this.keep(reply);
    return { ...kept, created: true };
  }

  /** Asks the server for an account. Signed out, nothing is asked and the answer is a 401. */
  readonly call = async (
    path: string,
    { endsSignIn = false, ...options }: AccountCallOptions = {},
  ): Promise<AccountServerReply> => {
    const { token = this.options.settings.getAccountToken() } = options;
    if (!token) return { ...SIGNED_OUT, stale: false };
    const reply = await this.options.api(path, { ...options, token });
    const stale = !this.isCurrent(token);
    if (reply.status === 401 && !stale) {
      if (endsSignIn) this.endSignIn(token);
      else void this.lookAgain();
    }
    return { ...reply, stale };
  };

  private async lookAgain(): Promise<void> {
    const { onSignedOut } = this.options;
    if (!onSignedOut) return;
    const { status, stale } = await this.call('/wallet', { endsSignIn: true });
    if (status === 401 && !stale) onSignedOut();
  }

  /**
   * This computer is signed out at once, online or not; the server is told afterwards, and after
   * `farewell`, which still needs the token.
   */
  async signOut(farewell?: Promise<void>): Promise<PublicSettings> {
    const token = this.options.settings.getAccountToken();
    this.options.settings.endAccount();
    await farewell;
    if (token) await this.options.api('/auth/logout', { method: 'POST', token });
    return this.options.settings.publicSettings();
  }

  /**
   * Whether `token`, with which a request was sent, still belongs to the signed-in account. What comes
   * back for an account that has left meanwhile must change nothing.
   */
  isCurrent(token: string | null | undefined): boolean {
    return Boolean(token) && token === this.options.settings.getAccountToken();
  }

  /** Ends the sign-in that the server refused; false when another account is signed in by now. */
  endSignIn(token: string | null | undefined): boolean {
    if (!this.isCurrent(token)) return false;
    this.options.settings.endAccount();
    return true;
  }

  /** One probe at a time, however many ask. */
  async ensureOwner(): Promise<boolean | null> {
    const { settings } = this.options;
    const known = settings.ownerStatus();
    if (known !== null) return known;
    const token = settings.getAccountToken();
    if (!token) return null;
    if (this.probe?.token !== token) {
      const answer = this.probeOwner(token).finally(() => {
        if (this.probe?.token === token) this.probe = null;
      });
      this.probe = { token, answer };
    }
    return this.probe.answer;
  }

  private async probeOwner(token: string): Promise<boolean | null> {
    const { status, stale } = await this.call('/admin/promo', { token, timeoutMs: OWNER_PROBE_MS });
    const owner = status === 200 ? true : status === 403 ? false : null;
    if (owner !== null && !stale) this.options.settings.setOwner(owner);
    return owner;
  }

  private login(username: string, password: string): Promise<ServerReply> {
    return this.options.api('/auth/login', { method: 'POST', body: { username, password } });
  }

  private keep(reply: ServerReply): AccountReply {
    const { settings } = this.options;
    const { token, username, owner, wallet, starter_credit_usd: starter } = reply.j;
    try {
      settings.setAccount(
        text(token),
        text(username),
        typeof owner === 'boolean' ? owner : undefined,
      );
    } catch (error) {
      return {
        ok: false,
        message: `Could not save the sign-in on this computer: ${messageOf(error)}`,
      };
    }
    settings.setBilling(reply.j);
    return {
      ok: true,
      username: text(username),
      balance: balanceOf(wallet),
      starterUsd: Math.max(0, Number(starter) || 0),
      settings: settings.publicSettings(),
    };
  }
}

function signedIn(reply: ServerReply): boolean {
  return reply.ok && Boolean(reply.j.token);
}

function text(value: unknown): string {
  return value === undefined || value === null ? '' : String(value);
}
