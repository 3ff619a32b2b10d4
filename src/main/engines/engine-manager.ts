import { dirname, relative, resolve } from 'node:path';
import type { ConnectionState } from '../../common/connection';
import { type Engine, toEngine } from '../../common/settings';
import { folderTrouble, noGameHere } from './folder-trouble';
import { hasLooseFiles } from './game-files';
import { FileSandbox } from './sandbox/file-sandbox';
import type { ToolConnection, ToolDescriptor } from './tool-connection';

/** The engine's part of the connection state that the page shows. */
export interface EngineState {
  engine: Engine;
  state: ConnectionState;
  message: string;
  folder?: string;
  error?: string;
  tools?: ToolDescriptor[];
}

/** Keeps Studio connected while Roblox is the engine. */
export interface StudioConnector {
  readonly state: {
    state: ConnectionState | 'off';
    message: string;
    tools?: ToolDescriptor[];
    error?: string;
  };
  /** The attempt in progress. */
  readonly inflight: Promise<unknown> | null;
  start(): unknown;
  stop(): void;
}

export interface StudioLink extends ToolConnection {
  /** Stops a connection that is still being made. */
  abort(): void;
  close(): unknown;
}

export interface EngineChanges {
  engine?: Engine;
  godotFolder?: string;
  godotGame?: string | null;
}

export interface EngineManagerOptions {
  auto: StudioConnector;
  conn: StudioLink;
  session: { setEngine(engine: Engine): void };
  persist(changes: EngineChanges): void;
  onState?(state: EngineState): void;
  makeSandbox?(folder: string): FileSandbox;
  /** The tools that an open Godot game offers; without it, the plain file tools. */
  makeConn?(sandbox: FileSandbox): ToolConnection;
  engine?: Engine;
  godotFolder: string;
  godotGame?: string | null;
}

/** Writes a starter into a game that has no project yet; answers the files it wrote. */
export type Seed = (
  sandbox: FileSandbox,
) => readonly string[] | null | undefined | Promise<readonly string[] | null | undefined>;

/**
 * Which engine is active, which game is open, and so what a Build talks to. With Godot there is no
 * Studio at all: nothing connects to it, and its helper program is gone.
 */
export class EngineManager {
  engine: Engine;
  godotFolder: string;
  /** The open game's own folder in the games folder; without one the games folder is the game. */
  godotGame: string | null;
  sandbox: FileSandbox | null = null;
  godotError: string | null = null;
  private godotConn: { sandbox: FileSandbox; conn: ToolConnection } | null = null;

  constructor(private readonly options: EngineManagerOptions) {
    this.engine = toEngine(options.engine);
    this.godotFolder = options.godotFolder;
    this.godotGame = options.godotGame ?? null;
  }

  start(): Promise<EngineState> {
    return this.setEngine(this.engine, { force: true });
  }

  async setEngine(wanted: string, { force = false } = {}): Promise<EngineState> {
    const engine = toEngine(wanted);
    const changed = engine !== this.engine;
    if (!changed && !force) return this.state();

    // A first start writes nothing: a settings file would end the first-run welcome.
    if (changed) this.options.persist({ engine });
    this.engine = engine;
    this.options.session.setEngine(engine);
    if (engine === 'godot') {
      this.leaveStudio();
      this.openGodot();
    } else {
      this.sandbox = null;
      this.pushState();
      inBackground(() => this.options.auto.start());
    }
    return this.state();
  }

  /** The folder of the open Godot game. A game outside the games folder is one of an older choice. */
  godotRoot(): string {
    const game = this.godotGame;
    return game && relative(this.godotFolder, dirname(resolve(game))) === ''
      ? game
      : this.godotFolder;
  }

  /** Opens the game that `makeFolder` makes or finds in the games folder. */
  newGodotGame(makeFolder: (gamesFolder: string) => string): EngineState {
    const godotGame = makeFolder(this.godotFolder);
    this.options.persist({ godotGame });
    this.godotGame = godotGame;
    if (this.engine === 'godot') this.openGodot();
    return this.state();
  }

  setGodotFolder(godotFolder: string): EngineState {
    this.options.persist({ godotFolder, godotGame: null });
    this.godotFolder = godotFolder;
    this.godotGame = null;
    if (this.engine === 'godot') this.openGodot();
    return this.state();
  }

  /** The open Godot game. A folder that could not be used is tried again: its drive may be back. */
  readySandbox(): FileSandbox | null {
    if (this.engine !== 'godot') return null;
    return this.sandbox ?? this.openGodot();
  }

  /** Makes sure that there is a Godot project to build in. */
  async prepareGodotBuild(
    seed: Seed,
  ): Promise<{ seeded: readonly string[] | null; error?: string }> {
    if (this.engine !== 'godot') return { seeded: null };
    const sandbox = this.readySandbox();
    if (!sandbox) return { seeded: null, error: this.godotProblem() };
    try {
      // A new game would be written over them, and between them.
      if (hasLooseFiles(sandbox.root)) return { seeded: null, error: noGameHere(sandbox.root) };
      const files = await seed(sandbox);
      return { seeded: files?.length ? files : null };
    } catch (error) {
      return {
        seeded: null,
        error: `Could not set up the Godot project: ${folderTrouble(error)}`,
      };
    }
  }

  /** What Builds use now; none while the Godot folder cannot be used. */
  activeConn(): ToolConnection | null {
    if (this.engine === 'roblox') return this.options.conn;
    const { sandbox } = this;
    if (!sandbox) return null;
    if (this.godotConn?.sandbox !== sandbox) {
      this.godotConn = { sandbox, conn: this.options.makeConn?.(sandbox) ?? sandbox };
    }
    return this.godotConn.conn;
  }

  /** The tools that Godot offers have changed: the next Build gets a new connection. */
  refreshConn(): void {
    this.godotConn = null;
  }

  state(): EngineState {
    const { engine } = this;
    if (engine === 'roblox') {
      const studio = this.options.auto.state;
      return studio.state === 'off'
        ? { ...studio, engine, state: 'connecting', message: 'Connecting to Roblox Studio…' }
        : { ...studio, engine, state: studio.state };
    }
    const folder = this.sandbox?.root;
    return folder
      ? { engine, state: 'connected', message: `Godot project: ${folder}`, folder }
      : { engine, state: 'error', message: this.godotProblem(), folder: this.godotFolder };
  }

  private openGodot(): FileSandbox | null {
    try {
      const sandbox = (this.options.makeSandbox ?? newSandbox)(this.godotRoot());
      sandbox.ensureRoot();
      this.sandbox = sandbox;
      this.godotError = null;
    } catch (error) {
      this.sandbox = null;
      this.godotError = `Could not use the project folder: ${folderTrouble(error)}`;
    }
    this.pushState();
    return this.sandbox;
  }

  /** Never waits: Studio's helper may take seconds to end. */
  private leaveStudio(): void {
    const { auto, conn } = this.options;
    const attempt = auto.inflight;
    auto.stop();
    conn.abort();
    inBackground(() => conn.close());
    // An attempt that succeeds after all must not leave a connection behind.
    const closeLate = () => {
      if (this.engine === 'godot') inBackground(() => conn.close());
    };
    attempt?.then(closeLate, closeLate);
  }

  private godotProblem(): string {
    return this.godotError ?? 'Project folder not ready';
  }

  private pushState(): void {
    this.options.onState?.(this.state());
  }
}

function newSandbox(folder: string): FileSandbox {
  return new FileSandbox(folder);
}

function inBackground(run: () => unknown): void {
  (async () => run())().catch(() => {});
}
