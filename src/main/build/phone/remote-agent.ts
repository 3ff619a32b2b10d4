import { cut } from '../../../common/cut';
import { messageOf } from '../../../common/message-of';
import type { RemoteStatus } from '../../../common/remote';
import { isLost, type ServerReply } from '../../../common/server-reply';
import type { Account, PhoneLink } from '../../app';
import { type ComputerState, jobsFrom, type RemoteJob, WAIT, waitReason } from './remote-job';

const IDLE_MS = 20_000;
const HOT_MS = 3_000;
const SLOWEST_MS = 120_000;
const ERROR_MS = 30_000;
const HEARTBEAT_MS = 60_000;
const PROGRESS_MS = 2_000;
const NAME_LENGTH = 40;
const WAITS_TOLD = 5;

type RemoteProgress = Record<string, unknown>;

/** How a phone's Build went, with its small pictures. */
export interface RemoteOutcome {
  result?: {
    ok: boolean;
    done?: boolean;
    stopped?: boolean;
    text: string;
    [more: string]: unknown;
  };
  before?: string | null;
  after?: string | null;
  /** The server has it for the phone. */
  sent?(): void;
}

export type AgentEvent =
  | { type: 'linked' | 'unlinked' | 'signed-out' }
  | { type: 'start'; job: RemoteJob }
  | { type: 'finish'; job: RemoteJob; result: RemoteOutcome['result'] }
  | { type: 'stop'; job: string };

type Timer = unknown;

export interface RemoteAgentServices {
  /** Asks the server for the account of this token. */
  api: Account['call'];
  getToken(): string | null;
  getPc(): PhoneLink | null;
  setPc(link: PhoneLink | null): void;
  pcName(): string;
  isEnabled(): boolean;
  getState(): Promise<ComputerState>;
  /** A web game is open, which a phone's Build is not for. */
  webGameOpen(): boolean;
  runJob(
    job: RemoteJob,
    watch: { onProgress(progress: RemoteProgress): void; isCancelled(): boolean },
  ): Promise<RemoteOutcome>;
  /** The running Build stops at its next check. */
  stopJob(): void;
  onEvent(event: AgentEvent): void;
  log(line: string): void;
  setTimer?(run: () => void, ms: number): Timer;
  clearTimer?(timer: Timer): void;
  now?(): number;
}

/** The end of a Build on its way to the phone. */
interface End extends Pick<RemoteOutcome, 'sent'> {
  caller: Caller;
  body: { job_id: string };
}

/** Who asks: one computer of one account. What it began, it also ends with them. */
interface Caller {
  token: string;
  pc: PhoneLink;
}

interface Running {
  id: string;
  caller: Caller;
  cancelled: boolean;
  progress: RemoteProgress;
  sentAt: number;
  /** Sends the newest progress once the pause is over. */
  trailing: Timer | null;
}

/**
 * Takes the Builds that the player sends from the phone. They wait in a queue on the server, which this
 * computer asks every few seconds while the player has it switched on.
 */
export class RemoteAgent {
  private on = false;
  private timer: Timer | null = null;
  private polling: Promise<void> | null = null;
  private running: Running | null = null;
  private lastError = '';
  private lastJobs: RemoteJob[] = [];
  /** Ends of Builds that the server has not answered yet: the phone waits for them. */
  private unanswered: End[] = [];

  constructor(private readonly services: RemoteAgentServices) {}

  start(): void {
    if (this.on) return;
    this.on = true;
    void this.tick();
  }

  /** A running job is not stopped. Unlinked, this computer is forgotten at once, online or not. */
  async stop(unlink = false): Promise<void> {
    this.on = false;
    this.clear(this.timer);
    if (!unlink) return;
    const caller = this.caller();
    this.forgetLink();
    if (caller) await this.post(caller, 'unregister', {}, 6_000);
  }

  status(): Omit<RemoteStatus, 'enabled'> {
    return {
      on: this.on,
      linked: this.services.getPc() !== null,
      running: this.running?.id ?? null,
      error: this.lastError,
    };
  }

  /** One poll; whoever asks during one waits for that. */
  tick(): Promise<void> {
    this.polling ??= this.poll()
      .catch((error) => {
        this.services.log(`remote: ${messageOf(error)}`);
        return ERROR_MS;
      })
      .then((next) => {
        this.polling = null;
        // Switched off and on again during the poll, it goes on soon.
        this.schedule(next ?? HOT_MS);
      });
    return this.polling;
  }

  private schedule(ms: number): void {
    this.clear(this.timer);
    if (this.on) this.timer = this.after(ms, () => void this.tick());
  }

  /** Answers when the next one is due; null for never. */
  private async poll(): Promise<number | null> {
    const { services } = this;
    if (!this.on) return null;
    if (!services.isEnabled()) {
      this.on = false;
      return null;
    }
    if (!services.getToken()) return this.failed(WAIT.signedOut);
    const caller = this.caller() ?? (await this.register());
    if (!caller) return this.on ? ERROR_MS : null;
    for (const end of this.unanswered.splice(0)) void this.finish(end);

    const state = await services.getState();
    state.busy ||= this.running !== null;
    const webGame = services.webGameOpen();
    const waits = this.lastJobs.slice(0, WAITS_TOLD).flatMap((job) => {
      // The one that runs may have stood in the last answer still.
      const why = job.id === this.running?.id ? null : waitReason(job, state, webGame);
      return why ? [[job.id, why]] : [];
    });
    const body = { state, waits: Object.fromEntries(waits) };
    const reply = await this.post(caller, 'poll', body, 20_000);
    // Switched off or signed out meanwhile: whatever the answer, it is for nobody any more.
    if (!this.on || !this.isCurrent(caller)) return this.on ? HOT_MS : null;
    return reply.ok ? this.takeJobs(reply, caller, state) : this.refused(reply);
  }

  private takeJobs({ j }: ServerReply, caller: Caller, state: ComputerState): number {
    this.lastError = '';
    this.lastJobs = jobsFrom(j.jobs);
    const { running } = this;
    if (running && Array.isArray(j.cancel) && j.cancel.includes(running.id)) this.cancel(running);
    // Looked at anew: a Build may have begun, or a web game been opened, during the poll.
    const webGame = this.services.webGameOpen();
    const next = this.lastJobs.find((job) => waitReason(job, state, webGame) === null);
    if (next && !running && !j.off) {
      void this.run(next, caller);
      return HOT_MS;
    }
    return Math.min(SLOWEST_MS, Math.max(HOT_MS, Number(j.interval_ms) || IDLE_MS));
  }

  private refused({ status, j }: ServerReply): number | null {
    if (status === 403 && j.code === 'pc_unlinked') {
      this.forgetLink();
      this.on = false;
      this.lastError = 'This computer was unlinked from your phone.';
      this.services.onEvent({ type: 'unlinked' });
      return null;
    }
    if (status !== 401) return this.failed(j.error || 'Could not reach the Vellumo server.');
    this.services.onEvent({ type: 'signed-out' });
    return this.failed(WAIT.signedOut);
  }

  private failed(why: string): number {
    this.lastError = why;
    return ERROR_MS;
  }

  // ---- The link to the phone ----

  private caller(): Caller | null {
    const token = this.services.getToken();
    const pc = this.services.getPc();
    return token && pc ? { token, pc } : null;
  }

  private isCurrent({ token, pc }: Caller): boolean {
    return token === this.services.getToken() && pc.id === this.services.getPc()?.id;
  }

  private async register(): Promise<Caller | null> {
    const { services } = this;
    const token = services.getToken()!;
    const name = shortName(services.pcName());
    const { ok, j } = await services.api('/remote/pc/register', {
      method: 'POST',
      token,
      body: { name },
      timeoutMs: 20_000,
    });
    if (!ok || !j.pc_id) {
      this.failed(j.error || 'Could not link this computer.');
      return null;
    }
    const caller = { token, pc: { id: String(j.pc_id), secret: String(j.pc_secret) } };
    if (!this.on || token !== services.getToken()) {
      void this.post(caller, 'unregister', {}, 6_000);
      return null;
    }
    try {
      services.setPc(caller.pc);
    } catch (error) {
      // Linked anew at each poll, it would push the player's other computers off the phone's list.
      services.log(`remote: ${messageOf(error)}`);
      void this.post(caller, 'unregister', {}, 6_000);
      this.failed('Could not link this computer.');
      return null;
    }
    services.onEvent({ type: 'linked' });
    return caller;
  }

  private forgetLink(): void {
    this.unanswered = [];
    this.lastJobs = [];
    try {
      if (this.services.getPc()) this.services.setPc(null);
    } catch (error) {
      this.services.log(`remote: ${messageOf(error)}`);
    }
  }

  // ---- One job ----

  private async run(job: RemoteJob, caller: Caller): Promise<void> {
    const { services } = this;
    const running: Running = {
      id: job.id,
      caller,
      cancelled: false,
      trailing: null,
      progress: { status: 'Starting on your computer', step: 0 },
      sentAt: Number.NEGATIVE_INFINITY,
    };
    this.running = running;
    try {
      const claim = await this.post(caller, 'claim', { job_id: job.id }, 20_000);
      // Another computer has it, or the phone has taken it back.
      if (!claim.ok) return;
      services.onEvent({ type: 'start', job });
      this.sendProgress(running);
      const { result, before, after, sent } = await this.build(job, running);
      const stopped = running.cancelled || result.stopped === true;
      const body = {
        job_id: job.id,
        cancelled: stopped && !result.done,
        result: { ...result, stopped },
        before,
        after,
      };
      await this.finish({ caller, body, sent });
      services.onEvent({ type: 'finish', job, result });
    } catch (error) {
      services.log(`remote: ${messageOf(error)}`);
    } finally {
      this.running = null;
      this.schedule(HOT_MS);
    }
  }

  private async build(job: RemoteJob, running: Running) {
    const { services } = this;
    let heartbeat: Timer;
    const beat = () => {
      heartbeat = this.after(HEARTBEAT_MS, () => {
        this.sendProgress(running);
        beat();
      });
    };
    beat();
    const outcome: RemoteOutcome = await services
      .runJob(job, {
        onProgress: (progress) => this.noteProgress(running, progress),
        isCancelled: () => running.cancelled,
      })
      .catch((error) => {
        services.log(`remote job: ${messageOf(error)}`);
        const text = 'Something went wrong on the computer. Please try again.';
        return { result: { ok: false, text } };
      });
    this.clear(heartbeat);
    this.clear(running.trailing);
    return {
      ...outcome,
      result: outcome.result ?? { ok: false, text: 'The Build did not finish.' },
    };
  }

  private async finish(end: End): Promise<void> {
    const reply = await this.post(end.caller, 'finish', end.body, 30_000);
    if (reply.ok) end.sent?.();
    else if (isLost(reply) && this.isCurrent(end.caller)) this.unanswered.push(end);
  }

  private cancel(running: Running): void {
    if (running.cancelled) return;
    running.cancelled = true;
    this.services.stopJob();
    this.services.onEvent({ type: 'stop', job: running.id });
  }

  /** Sent at once, or as soon as the pause since the last one is over: then the newest one goes. */
  private noteProgress(running: Running, progress: RemoteProgress): void {
    running.progress = progress;
    if (running.trailing !== null) return;
    const wait = running.sentAt + PROGRESS_MS - this.now();
    if (wait <= 0) this.sendProgress(running);
    else running.trailing = this.after(wait, () => this.sendProgress(running));
  }

  private sendProgress(running: Running): void {
    this.clear(running.trailing);
    running.trailing = null;
    running.sentAt = this.now();
    const body = { job_id: running.id, progress: running.progress };
    void this.post(running.caller, 'progress', body, 8_000).then(({ ok, j }) => {
      if (ok && j.cancel && this.running === running) this.cancel(running);
    });
  }

  // ---- The server and the clock ----

  private post(
    { token, pc }: Caller,
    call: 'poll' | 'claim' | 'progress' | 'finish' | 'unregister',
    body: unknown,
    timeoutMs: number,
  ): Promise<ServerReply> {
    return this.services.api(`/remote/pc/${call}`, {
      method: 'POST',
      token,
      headers: { 'X-BVL-PC': `${pc.id}.${pc.secret}` },
      body,
      timeoutMs,
    });
  }

  private after(ms: number, run: () => void): Timer {
    return this.services.setTimer?.(run, ms) ?? setTimeout(run, ms).unref();
  }

  private clear(timer: Timer): void {
    if (timer === null || timer === undefined) return;
    if (this.services.clearTimer) this.services.clearTimer(timer);
    else clearTimeout(timer as NodeJS.Timeout);
  }

  private now(): number {
    return this.services.now?.() ?? Date.now();
  }
}

function shortName(name: string): string {
  const line = name.replace(/\s+/g, ' ').trim();
  return line.length > NAME_LENGTH ? `${cut(line, NAME_LENGTH - 1)}…` : line;
}
