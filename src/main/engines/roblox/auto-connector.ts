import type { ConnectionState } from '../../../common/connection';
import { messageOf } from '../../../common/message-of';
import type { StudioConnector } from '../engine-manager';
import type { ToolDescriptor } from '../tool-connection';

const MESSAGES = {
  off: 'Not connected',
  connecting: 'Connecting to Roblox Studio…',
  connected: 'Connected to Roblox Studio',
  reconnecting: 'Studio disconnected, reconnecting…',
  waiting: "Open Roblox Studio and your place — I'll connect automatically.",
  'not-found':
    "Roblox Studio was not found on this computer. Install it and open it once — I'll connect automatically.",
} satisfies Partial<Record<ConnectionState | 'off', string>>;

interface ConnectorState {
  state: keyof typeof MESSAGES;
  message: string;
  /** After an attempt that succeeded. */
  tools?: ToolDescriptor[];
  /** Why the last attempt failed. */
  error?: string;
}

/** Runs the next attempt later, and takes that back. */
export interface Clock {
  schedule(run: () => void, ms: number): unknown;
  cancel(timer: unknown): void;
}

interface AutoConnectorOptions extends Partial<Clock> {
  /** Connects once. Its error's `code` tells a missing program from an attempt that we stopped. */
  connectOnce(): Promise<ToolDescriptor[]>;
  onState?(state: ConnectorState): void;
  minDelay?: number;
  maxDelay?: number;
  /** How many attempts after a lost connection may fail before the player is asked for Studio. */
  reconnectingTries?: number;
}

/** Connects to Studio by itself, again and again with a growing pause; never two attempts at once. */
export class AutoConnector implements StudioConnector {
  state: ConnectorState = { state: 'off', message: MESSAGES.off };
  inflight: Promise<ConnectorState> | null = null;
  enabled = false;
  /** The pause before the next attempt. */
  nextDelay: number;

  private readonly options: Required<AutoConnectorOptions>;
  private timer: unknown = null;
  private failures = 0;
  private dropped = false;
  /** Counts the stops: an attempt that fails after one was ended by it. */
  private stops = 0;

  constructor(options: AutoConnectorOptions) {
    this.options = {
      onState: () => {},
      minDelay: 2000,
      maxDelay: 30_000,
      schedule: setTimeout,
      cancel: (timer) => clearTimeout(timer as NodeJS.Timeout),
      reconnectingTries: 3,
      ...options,
    };
    this.nextDelay = this.options.minDelay;
  }

  start(): Promise<ConnectorState> {
    if (this.enabled) return this.inflight ?? Promise.resolve(this.state);
    return this.reconnectNow();
  }

  stop(): void {
    this.stops++;
    this.enabled = false;
    this.unschedule();
    this.dropped = false;
    this.failures = 0;
    this.setState('off');
  }

  /** The player does not want to wait for the next attempt. */
  reconnectNow(): Promise<ConnectorState> {
    this.enabled = true;
    this.unschedule();
    this.nextDelay = this.options.minDelay;
    return this.attempt();
  }

  /** The live connection was lost by itself. */
  notifyDisconnected(): void {
    // One that is lost while it is being checked makes that attempt fail, and the pause grow.
    if (!this.enabled || this.inflight) return;
    this.dropped = true;
    this.failures = 0;
    this.nextDelay = this.options.minDelay;
    this.setState('reconnecting');
    this.schedule();
  }

  attempt(): Promise<ConnectorState> {
    this.inflight ??= this.run().finally(() => {
      this.inflight = null;
    });
    return this.inflight;
  }

  private async run(): Promise<ConnectorState> {
    if (!this.enabled) return this.state;
    this.unschedule();
    if (this.state.state === 'off') this.setState('connecting');
    const { stops } = this;
    try {
      const tools = await this.options.connectOnce();
      if (this.enabled) this.succeeded(tools);
    } catch (error) {
      const cancelled = codeOf(error) === 'CANCELLED' || stops !== this.stops;
      if (cancelled) this.schedule(0);
      else this.failed(error);
    }
    return this.state;
  }

  private succeeded(tools: ToolDescriptor[]): void {
    this.failures = 0;
    this.dropped = false;
    this.nextDelay = this.options.minDelay;
    this.setState('connected', { tools });
  }

  private failed(error: unknown): void {
    this.failures++;
    const stillHopeful = this.dropped && this.failures < this.options.reconnectingTries;
    const state = stillHopeful ? 'reconnecting' : 'waiting';
    this.setState(codeOf(error) === 'not-found' ? 'not-found' : state, { error: messageOf(error) });
    this.schedule();
  }

  private schedule(delay?: number): void {
    this.unschedule();
    if (!this.enabled) return;
    this.timer = this.options.schedule(() => void this.attempt(), delay ?? this.nextDelay);
    if (delay === undefined) {
      this.nextDelay = Math.min(this.nextDelay * 2, this.options.maxDelay);
    }
  }

  private unschedule(): void {
    if (this.timer !== null) this.options.cancel(this.timer);
    this.timer = null;
  }

  private setState(
    state: ConnectorState['state'],
    more: Pick<ConnectorState, 'tools' | 'error'> = {},
  ): void {
    this.state = { state, message: MESSAGES[state], ...more };
    this.options.onState(this.state);
  }
}

function codeOf(error: unknown): unknown {
  return (error as { code?: unknown } | null)?.code;
}
