import { messageOf } from '../../../common/message-of';
import type { StudioLink } from '../engine-manager';
import {
  resultText,
  type StudioReadiness,
  type ToolArgs,
  type ToolDescriptor,
  type ToolResult,
} from '../tool-connection';
import { fillToolArgs, takesStudioId } from './fill-tool-args';
import { PLAY_TOOL, Playtest } from './playtest';
import { askReadiness } from './readiness';
import { StudioError } from './studio-error';
import type { StudioSession } from './studio-session';
import { parseStudios, pickStudio, type StudioWindow } from './studio-windows';

const LIST_STUDIOS = 'list_roblox_studios';

/** Studio was closed and opened again, so the window has another id now. */
const WINDOW_GONE =
  /\bstudio[_ ]?id\b|studio instance|no (roblox )?studio|studio (is )?not (found|connected)|unknown studio|invalid studio/i;
const UNKNOWN_TOOL = /unknown tool|not found|no such tool|-32601/i;
const LIST_PAUSE_MS = 3000;

/**
 * The tools of the open Roblox Studio. Callers pass a tool's own arguments; which of Studio's windows
 * is meant is known here. A late answer of an ended session never touches the next one.
 */
export class StudioConnection implements StudioLink {
  tools: ToolDescriptor[] = [];
  /** The last answer to whether Studio can take a Build; null when it was not asked in this session. */
  ready: boolean | null = null;
  readyInfo: StudioReadiness | null = null;
  /** The window that everything goes to. */
  studioId: string | null = null;
  private studioName = '';
  /** A Build runs in that window. */
  private held = false;
  /** The connection was lost by itself; not told of one that we ended. */
  onDisconnect?: (why: string) => void;
  onToolsChanged?: (tools: ToolDescriptor[]) => void;

  private session: StudioSession | null = null;
  /** The connection that is still being made. */
  private pending: AbortController | null = null;
  private listFailedAt: number | null = null;
  private captures = 0;
  private readonly playtest = new Playtest();

  constructor(private readonly log: (line: string) => void) {}

  get connected(): boolean {
    return this.session !== null;
  }

  get pid(): number | null {
    return this.session?.pid ?? null;
  }

  /** This Studio can serve several windows, and wants to be told which. */
  get wantsStudioId(): boolean {
    return this.tools.some(takesStudioId);
  }

  /** The list of windows could not be read, so nothing is known about them. */
  get listFailed(): boolean {
    return this.listFailedAt !== null;
  }

  tool(name: string): ToolDescriptor | null {
    return this.tools.find((tool) => tool.name === name) ?? null;
  }

  async connect(
    command: string,
    args: string[] = [],
    timeoutMs = 20_000,
  ): Promise<ToolDescriptor[]> {
    this.abort();
    const pending = new AbortController();
    const { signal } = pending;
    this.pending = pending;
    await this.close();
    let session: StudioSession | undefined;
    try {
      // Loading the client library takes longer than opening our window.
      const { StudioSession } = await import('./studio-session');
      signal.throwIfAborted();
      session = new StudioSession(command, args, this.log);
      signal.addEventListener('abort', () => session?.close());
      const tools = await session.start(timeoutMs);
      signal.throwIfAborted();
      this.pending = null;
      this.begin(session, tools);
      return tools;
    } catch (error) {
      await session?.close();
      if (signal.aborted) throw new StudioError('Connect cancelled', 'CANCELLED');
      this.pending = null;
      throw error;
    }
  }

  /** Stops a connection that is still being made. */
  abort(): void {
    this.pending?.abort();
    this.pending = null;
  }

  close(): Promise<void> {
    const { session } = this;
    this.forget();
    return session?.close() ?? Promise.resolve();
  }

  async refreshTools(timeoutMs = 10_000): Promise<ToolDescriptor[]> {
    const { session } = this;
    const tools = await session?.listTools(timeoutMs);
    if (!tools || session !== this.session) return this.tools;
    this.tools = tools;
    this.log(`Studio MCP tools changed: ${namesOf(tools)}`);
    this.onToolsChanged?.(tools);
    return tools;
  }

  holdWindow(): () => void {
    this.held = true;
    return () => {
      this.held = false;
    };
  }

  /** Chooses the window that everything goes to. It raises only when the connection is lost. */
  async refreshStudioId(timeoutMs = 10_000): Promise<string | null> {
    const windows = await this.listWindows(timeoutMs);
    if (!windows) return this.studioId;
    // The player may look at another place while this one is being built.
    const chosen = windows.find(({ id }) => id === this.studioId) ?? this.successor(windows);
    // The id of the closed window stays: without one, the next call would go to any other.
    if (!chosen && this.held && this.studioId) return null;
    if (this.studioId !== (chosen?.id ?? null)) {
      const others = windows.length > 1 ? ` (${windows.length} open)` : '';
      const name = chosen ? (chosen.name || chosen.id) + others : 'none connected';
      this.log(`Roblox Studio window: ${name}`);
    }
    this.choose(chosen);
    return this.studioId;
  }

  async findWindow(suits: () => Promise<boolean>): Promise<boolean> {
    await this.refreshStudioId();
    const { studioId: id, studioName: name } = this;
    if (await suits()) return true;
    for (const window of (await this.listWindows()) ?? []) {
      if (window.id === id) continue;
      this.choose(window);
      if (await suits()) {
        this.log(`Roblox Studio window: ${window.name || window.id}`);
        return true;
      }
    }
    this.choose(id === null ? undefined : { id, name });
    return false;
  }

  /** What takes the place of a window that was closed: during a Build only the same game. */
  private successor(windows: StudioWindow[]): StudioWindow | undefined {
    if (!this.held || !this.studioId) return pickStudio(windows);
    return windows.find(({ name }) => name !== '' && name === this.studioName);
  }

  private choose(window: Pick<StudioWindow, 'id' | 'name'> | undefined): void {
    this.studioId = window?.id ?? null;
    this.studioName = window?.name ?? '';
  }

  /** Null when nothing is known of them. */
  private async listWindows(timeoutMs = 10_000): Promise<StudioWindow[] | null> {
    const { session } = this;
    if (!session || !(this.wantsStudioId || this.tool(LIST_STUDIOS))) return null;
    let result: ToolResult;
    try {
      result = await session.callTool(LIST_STUDIOS, {}, timeoutMs);
    } catch (error) {
      if (session !== this.session) throw error;
      this.listFailedAt = Date.now();
      this.log(`list_roblox_studios failed: ${messageOf(error).slice(0, 160)}`);
      return null;
    }
    if (session !== this.session) return null;

    const unknown = result.isError && UNKNOWN_TOOL.test(resultText(result));
    this.listFailedAt = unknown ? Date.now() : null;
    return result.isError ? [] : parseStudios(result);
  }

  async fillArgs(name: string, args: ToolArgs = {}): Promise<ToolArgs> {
    const tool = this.tool(name);
    if (!tool) return args;
    const listMayWork = Date.now() - (this.listFailedAt ?? 0) >= LIST_PAUSE_MS;
    if (takesStudioId(tool) && !this.studioId && name !== LIST_STUDIOS && listMayWork) {
      await this.refreshStudioId().catch(() => {});
    }
    return fillToolArgs(tool, args, {
      studioId: this.studioId,
      nextCaptureId: () => `ScreenCapture_${++this.captures}`,
    });
  }

  /** Raises only what never reached Studio: a lost connection, or no answer in time. */
  async callTool(name: string, args?: ToolArgs, timeoutMs = 120_000): Promise<ToolResult> {
    if (name !== PLAY_TOOL) return this.send(name, args, timeoutMs);
    const send = (name: string, args: ToolArgs, ms = timeoutMs) => this.send(name, args, ms);
    return this.playtest.turn(args ?? {}, send);
  }

  /** Ends the playtest that was started here, if one still runs. Never raises. */
  async endPlaytest(timeoutMs = 10_000): Promise<void> {
    if (!this.playtest.running || !this.connected) return;
    try {
      const { isError } = await this.callTool(PLAY_TOOL, { is_start: false }, timeoutMs);
      this.log(isError ? 'Studio did not end the playtest.' : 'Ended the playtest in Studio.');
    } catch (error) {
      this.log(`Could not end the playtest: ${messageOf(error)}`);
    }
  }

  private async send(name: string, args: ToolArgs = {}, timeoutMs: number): Promise<ToolResult> {
    const { session } = this;
    if (!session) throw new Error('Not connected to Studio');
    const filled = await this.fillArgs(name, args);
    const result = await session.callTool(name, filled, timeoutMs);

    const windowGone =
      result.isError &&
      name !== LIST_STUDIOS &&
      takesStudioId(this.tool(name)) &&
      WINDOW_GONE.test(resultText(result));
    if (!windowGone || session !== this.session) return result;
    const window = await this.refreshStudioId().catch(() => null);
    if (!window || window === filled.studio_id) return result;
    return session.callTool(name, await this.fillArgs(name, args), timeoutMs);
  }

  /** Studio's helper answers also when there is nothing to build in. Never raises. */
  async checkReady(timeoutMs = 8000): Promise<StudioReadiness> {
    const { session } = this;
    let answer = await askReadiness(this, timeoutMs);
    if (answer.reason === 'playing' && this.playtest.running) {
      // Left over from a Build that lost Studio.
      await this.endPlaytest(timeoutMs);
      answer = await askReadiness(this, timeoutMs);
    }
    const { reason, text } = answer;
    if (reason === 'ok') this.playtest.running = false;
    const info = { ok: reason === 'ok', reason, text: text.slice(0, 300), at: Date.now() };
    if (session && session === this.session) {
      this.ready = info.ok;
      this.readyInfo = info;
    }
    return info;
  }

  private begin(session: StudioSession, tools: ToolDescriptor[]): void {
    this.forget();
    this.session = session;
    this.tools = tools;
    session.onClosed = () => this.lost(session, 'closed');
    session.onToolsChanged = () => {
      this.refreshTools().catch(() => {});
    };
    this.log(`Studio MCP tools: ${namesOf(tools)}`);
  }

  private lost(session: StudioSession, why: string): void {
    if (session !== this.session) return;
    this.forget();
    this.log(`Studio MCP connection lost (${why})`);
    void session.close();
    this.onDisconnect?.(why);
  }

  private forget(): void {
    this.session = null;
    this.tools = [];
    // A Build that lost Studio for a moment must not go on in another game.
    if (!this.held) this.choose(undefined);
    this.listFailedAt = null;
    this.ready = null;
    this.readyInfo = null;
  }
}

function namesOf(tools: ToolDescriptor[]): string {
  return tools.map(({ name }) => name).join(', ');
}
