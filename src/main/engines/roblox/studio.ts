import { existsSync } from 'node:fs';
import { setTimeout as pause } from 'node:timers/promises';
import type { ConnInfo } from '../../../common/connection';
import { messageOf } from '../../../common/message-of';
import type { Engine } from '../../../common/settings';
import type { EngineState } from '../engine-manager';
import type { StudioReadiness, ToolDescriptor } from '../tool-connection';
import { AutoConnector, type Clock } from './auto-connector';
import { findStudioMcp } from './find-studio';
import { pickLuauTool } from './luau-tool';
import { StudioConnection } from './studio-connection';
import { StudioError } from './studio-error';

interface StudioServices {
  engines(): { engine: Engine; state(): EngineState };
  /** A Build has Studio to itself: nothing else calls it meanwhile. */
  isBuilding(): boolean;
  /** The helper program of the last connection. */
  lastExe(): string | null | undefined;
  keepExe(exe: string): void;
  push(info: ConnInfo): void;
  log(line: string): void;
  clock?: Clock;
}

const CONNECT_MS = 15_000;
const RECHECK_MS = 5000;
const QUIT_MS = 2000;

/** Roblox Studio on this computer: connected by itself, and known to be ready for a Build or not. */
export class Studio {
  readonly conn: StudioConnection;
  readonly auto: AutoConnector;
  private checking = false;
  /** The lines that were logged since Studio is away. Each attempt to connect would log them again. */
  private written: Set<string> | null = null;
  /** Runs while Studio is connected. */
  private timer?: NodeJS.Timeout;

  constructor(private readonly services: StudioServices) {
    this.conn = new StudioConnection(this.log);
    this.auto = new AutoConnector({
      connectOnce: () => this.connectOnce(),
      onState: () => this.pushConn(),
      ...services.clock,
    });
    this.conn.onDisconnect = () => {
      clearInterval(this.timer);
      this.auto.notifyDisconnected();
    };
    this.conn.onToolsChanged = () => this.pushConn();
  }

  readonly connInfo = (engineState: EngineState): ConnInfo => {
    const { conn } = this;
    const isRoblox = engineState.engine === 'roblox';
    const tools = isRoblox ? conn.tools : [];
    const ready = isRoblox && engineState.state === 'connected' ? conn.ready : null;
    return {
      ...engineState,
      tools: tools.map(({ name }) => name),
      luauTool: pickLuauTool(tools)?.name ?? null,
      ready,
      readyReason: ready === false ? (conn.readyInfo?.reason ?? null) : null,
    };
  };

  /** Tells the page how the connection to Studio is, unless it shows another engine. */
  readonly pushConn = (): void => {
    const engines = this.services.engines();
    if (engines.engine === 'roblox') this.services.push(this.connInfo(engines.state()));
  };

  /** Asks Studio anew whether it can take a Build. */
  async check(): Promise<void> {
    if (this.conn.connected && this.free()) await this.checkReady();
  }

  /** A Studio that was found busy or closed is asked again and again, until it is ready. */
  async recheck(): Promise<void> {
    const isRoblox = this.services.engines().engine === 'roblox';
    if (!isRoblox || this.conn.ready !== false || !this.free()) return;
    const info = await this.checkReady();
    if (!info.ok) return;
    this.logReadiness(info);
    this.pushConn();
  }

  /** Ends the helper program, also one that is just being started. */
  async close(): Promise<void> {
    clearInterval(this.timer);
    this.auto.stop();
    this.conn.abort();
    const quit = pause(QUIT_MS, undefined, { ref: false });
    await Promise.race([this.conn.endPlaytest(), quit]);
    await this.conn.close();
  }

  private free(): boolean {
    return !this.checking && !this.services.isBuilding();
  }

  private async checkReady(): Promise<StudioReadiness> {
    this.checking = true;
    try {
      return await this.conn.checkReady(RECHECK_MS);
    } finally {
      this.checking = false;
    }
  }

  private readonly log = (line: string): void => {
    if (this.written?.has(line)) return;
    this.written?.add(line);
    this.services.log(line);
  };

  private async connectOnce(): Promise<ToolDescriptor[]> {
    this.written ??= new Set();
    try {
      const exe = this.studioExe();
      if (!exe) throw new StudioError('Roblox Studio was not found.', 'not-found');
      this.log(`Starting ${exe}`);
      const tools = await this.conn.connect(exe, [], CONNECT_MS);
      clearInterval(this.timer);
      this.timer = setInterval(() => this.recheck(), RECHECK_MS).unref();
      this.services.keepExe(exe);
      this.logReadiness(await this.conn.checkReady());
      if (!this.conn.connected) throw new Error('Studio closed the connection right away.');
      this.written = null;
      return tools;
    } catch (error) {
      this.log(`Connect failed: ${messageOf(error)}`);
      throw error;
    }
  }

  /** The newest one, since updates of Studio move it. */
  private studioExe(): string | null {
    const last = this.services.lastExe();
    return findStudioMcp() ?? (last && existsSync(last) ? last : null);
  }

  private logReadiness({ ok, reason }: StudioReadiness): void {
    const window = this.conn.studioId ? ` · window ${this.conn.studioId}` : '';
    this.log(`Studio check: ${ok ? 'ready' : `not ready (${reason})`}${window}`);
  }
}
