import { randomInt } from 'node:crypto';
import type { WalletUpdate } from '../../common/ai-run';
import type { Send } from '../../common/bridge';
import type { BuildResult } from '../../common/build';
import { messageOf } from '../../common/message-of';
import type { Engine } from '../../common/settings';
import type { Plan } from '../../common/wallet';
import {
  AiError,
  type AiRoute,
  isHalfBuilt,
  pick,
  type RunBuildOptions,
  type RunResult,
  runBuild,
} from '../ai';
import type { Account, Settings } from '../app';
import { guardPlayer } from '../content';
import { gameTexts, type ToolConnection } from '../engines';
import type { BuildState } from './build-state';
import type { OpenGame } from './game-context';
import { is3D } from './game-digest';
import { StudioTools } from './studio-tools';

export interface AiJobServices {
  game: OpenGame;
  state: Pick<BuildState, 'stopRequested'>;
  settings: Settings;
  account: Account;
  /** The product server's address. */
  serverUrl: string;
  model(): string;
  send: Send;
  log(line: string): void;

  // What other areas add to a run of the engine's game.

  /** Puts tools of the application's own around the engine's. */
  addTools?(conn: ToolConnection, engine: Engine): ToolConnection;
  /** Rules that follow the engine's system prompt. They stay the same from Build to Build. */
  addRules?(typed: string, engine: Engine): string | Promise<string>;
  /** Puts the model kit around all other tools of a Godot game. */
  addModelKit?(conn: ToolConnection, token: string | null): ToolConnection;
}

/**
 * All that the AI does for one press of a button. One account pays for it from the first request to
 * the refund, also when another player has signed in meanwhile.
 */
export class AiJob {
  /** Ties the requests together, for refunds. */
  readonly runId = newRunId();
  /** The owner's own AI key pays. */
  readonly ownKey: boolean;
  readonly studio = new StudioTools();
  private readonly token: string | null;

  constructor(private readonly services: AiJobServices) {
    const { settings } = services;
    this.ownKey = settings.publicSettings().useOwnKey;
    this.token = settings.getAccountToken();
  }

  /** One run about the open game. `typed` is the player's own text, where `prompt` holds more. */
  async options(prompt: string, typed = prompt): Promise<RunBuildOptions> {
    const { game, state, settings, model, send, log } = this.services;
    return {
      prompt,
      kitPrompt: typed,
      model: model(),
      maxSteps: settings.load().maxSteps,
      session: game.conversation(),
      ...(game.webGame() ? { conn: game.gameConn() } : await this.engineTools(typed)),
      ...this.route(),
      shouldStop: () => state.stopRequested,
      onStatus: (text) => send('status', text),
      onProgress: (event) => send('progress', event),
      onDebug: log,
      onEnd: () => game.activeConn()?.endPlaytest?.(),
    };
  }

  /** The same for a run that mends mistakes: the sentences of a check would pick notes at random. */
  async fixOptions(prompt: string, typed: string): Promise<RunBuildOptions> {
    return { ...(await this.options(prompt, typed)), knowledge: undefined };
  }

  /** The one run that may mend what the check after a Build found. */
  readonly runFix = async (prompt: string, maxSteps: number): Promise<RunResult> => {
    try {
      return await runBuild({
        ...(await this.fixOptions(prompt, '')),
        continuation: true,
        runId: this.runId,
        maxSteps,
      });
    } catch (error) {
      this.endRefusedSignIn(error);
      throw error;
    }
  };

  /** The answer for the page when the work ended with an error. */
  failed(error: unknown): BuildResult {
    const refused = this.endRefusedSignIn(error);
    const code = error instanceof AiError ? (error.code ?? null) : null;
    return {
      ok: false,
      text: messageOf(error),
      // The page would take "signed_out" for the account that is signed in by now.
      code: code === 'signed_out' && !refused ? 'no_access' : code,
      halfBuilt: isHalfBuilt(error),
      canContinue: this.services.game.conversation().hasRun,
    };
  }

  /** Asks for the money of a Build that did not work; answers what came back, in US dollars. */
  async refund(reason: 'studio' | 'autocheck'): Promise<number> {
    if (this.ownKey || !this.token) return 0;
    const { j } = await this.services.account.call('/build/refund', {
      method: 'POST',
      token: this.token,
      body: { run_id: this.runId, reason },
    });
    const refunded = typeof j.refunded === 'number' && j.refunded > 0 ? j.refunded : 0;
    if (refunded > 0) await this.showWallet();
    return refunded;
  }

  /** What came back is in the wallet, and the page still shows it as spent. */
  private async showWallet(): Promise<void> {
    const { ok, j } = await this.services.account.call('/wallet', { token: this.token });
    if (!ok) return;
    const { balance_usd, plan } = j as WalletUpdate;
    this.takeWallet?.({ balance_usd, plan });
  }

  private async engineTools(
    typed: string,
  ): Promise<Pick<RunBuildOptions, 'conn' | 'extraSystem' | 'knowledge'>> {
    const { game, addTools, addRules, addModelKit } = this.services;
    const engine = game.curEngine();
    const extraSystem = await addRules?.(typed, engine);
    let conn = game.activeConn();
    if (conn && engine === 'roblox') conn = this.studio.around(conn);
    if (conn && addTools) conn = addTools(conn, engine);
    const sandbox = game.godotSandbox();
    if (conn && sandbox) {
      conn = guardPlayer(conn, sandbox);
      if (addModelKit) conn = addModelKit(conn, this.token);
    }
    const knowledge: RunBuildOptions['knowledge'] = (engine, text, sentIds, toolNames) =>
      pick(engine, text, sentIds, {
        toolNames,
        flat: sandbox !== null && !is3D(gameTexts(sandbox.root).files),
      });
    return { conn, extraSystem, knowledge };
  }

  private route(): AiRoute & Pick<RunBuildOptions, 'onWallet'> {
    const { settings, serverUrl } = this.services;
    if (this.ownKey) return { apiKey: settings.getApiKey() ?? '' };
    return {
      apiKey: this.token ?? '',
      baseUrl: serverUrl,
      path: '/build',
      server: true,
      onWallet: this.takeWallet,
    };
  }

  private readonly takeWallet: RunBuildOptions['onWallet'] = (update) => {
    const { account, settings, send } = this.services;
    if (!account.isCurrent(this.token)) return;
    if (update.first_game) settings.markCelebrate();
    if (typeof update.balance_usd === 'number') send('wallet', update.balance_usd);
    send('plan-info', (update.plan as Partial<Plan> | undefined) ?? null);
    const notice = update.plan_notice ?? update.ultra_notice;
    if (notice) send('ultra-notice', notice);
  };

  /** False when the refused account is not the one that is signed in now. */
  private endRefusedSignIn(error: unknown): boolean {
    if (!(error instanceof AiError) || error.code !== 'signed_out') return false;
    if (!this.services.account.endSignIn(this.token)) return false;
    this.services.send('signed-out');
    return true;
  }
}

function newRunId(): string {
  return `p${Date.now().toString(36)}${randomInt(36 ** 8).toString(36)}`;
}
