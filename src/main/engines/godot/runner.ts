import { type ChildProcess, spawn } from 'node:child_process';
import { existsSync } from 'node:fs';
import { mkdir, mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { basename, dirname, join, resolve } from 'node:path';
import type { GameAction, GodotRunResult } from '../../../common/godot-run';
import { messageOf } from '../../../common/message-of';
import { hasDisplay } from '../../desktop';
import { holdsGame } from '../holds-game';
import { watchActions } from './game-actions';
import { GodotFolders } from './godot-folder';
import {
  GodotProcess,
  type GodotProcessResult,
  hasEnded,
  killTree,
  notStarted,
} from './godot-process';
import { isImported, markImported, projectState } from './import-mark';
import { LastCheck } from './last-check';
import { LIMITS } from './limits';
import { parseOutput } from './output-reader';
import { hasProject, mainScene, windowSize } from './project-file';
import { checkReport, runReport, shotReport } from './reports';
import type { ResolvedGodot } from './runtime/godot-runtime';
import { runsInEditor, scanProject, type TrustedFilesOf } from './safety-scan';
import { HELPER_SCENE, TestHelper } from './test-helper';

interface RunnerOptions {
  /** Which Godot program there is now, asked before every run. */
  resolveExe: () => ResolvedGodot;
  trusted?: TrustedFilesOf;
  /** Keeps the secret by which this computer knows the folders that its own Godot made. */
  keyFile?: string;
  /** A played game asked for a service of the application. */
  onGameAction?: (action: GameAction) => void;
  log?: (line: string) => void;
  start?: typeof spawn;
  platform?: NodeJS.Platform;
  env?: NodeJS.ProcessEnv;
  limits?: Partial<Record<TimeLimit, number>>;
}

type TimeLimit = 'importMs' | 'checkMs' | 'runMs' | 'shotMs';

interface RunOptions {
  cwd?: string;
  timeoutMs?: number;
  /** The run opens a window, to have its picture taken. */
  windowed?: boolean;
  /** What this run finds in its environment besides. */
  env?: NodeJS.ProcessEnv;
}

/** The one test run or game window at a time. */
interface Held {
  kind: 'test' | 'play';
  stop(): void;
}

/** For a folder that holds no game. */
export const NOTHING_YET: GodotRunResult = {
  ok: false,
  text: 'Nothing to play yet! Switch to Build, type what you want to make and press Build.',
};

const FPS = 60;
const NO_DISPLAY = 'This computer has no screen to open your game on.';
/** Frames after which Godot ends by itself when the test helper never ended it. */
const SPARE_FRAMES = 600;

/**
 * The one place that starts Godot. At most one test run or game window is open at a time: a new one
 * ends the one before. The editor belongs to the player and is never counted or ended.
 */
export class GodotRunner {
  private readonly options: Required<Omit<RunnerOptions, 'env' | 'limits' | 'keyFile'>>;
  private readonly env: NodeJS.ProcessEnv;
  private readonly folders: GodotFolders;
  private readonly limits: Record<TimeLimit, number>;
  private readonly helper = new TestHelper();
  private readonly lastCheck = new LastCheck();
  private held: Held | null = null;
  private editor: { child: ChildProcess; root: string } | null = null;
  private closing = false;

  constructor({ limits, env = process.env, keyFile, ...options }: RunnerOptions) {
    this.env = withoutOwn(env);
    this.folders = new GodotFolders(keyFile);
    this.options = {
      trusted: () => new Map(),
      onGameAction: () => {},
      log: () => {},
      start: spawn,
      platform: process.platform,
      ...options,
    };
    this.limits = { ...LIMITS, ...limits };
  }

  get procKind(): 'test' | 'play' | null {
    return this.held?.kind ?? null;
  }

  /** Ends the test run or the game window; false when there was none. */
  stop(): boolean {
    const held = this.held;
    this.held = null;
    held?.stop();
    return held !== null;
  }

  /** The application quits: a run under way must not start the next Godot behind its back. */
  stopAll(): boolean {
    this.closing = true;
    return this.stop();
  }

  /** Runs Godot to its end and answers what it wrote. Never fails. */
  async run(
    args: string[],
    { cwd, timeoutMs = 60_000, windowed = false, env }: RunOptions = {},
  ): Promise<GodotProcessResult> {
    const program = this.options.resolveExe();
    if (!program.ok) return notStarted(program.message, true);

    const closedOther = this.stop();
    const exe = windowed ? program.exe : (program.consoleExe ?? program.exe);
    let run: GodotProcess;
    try {
      // A window that Windows is told to hide would never be drawn.
      const child = this.start(exe, args, { cwd, env, windowsHide: !windowed, stderr: 'pipe' });
      run = new GodotProcess(child, (process) => this.killTree(process), timeoutMs);
    } catch (error) {
      return { ...notStarted(`Could not start Godot: ${messageOf(error)}`), closedOther };
    }
    const held = this.hold('test', () => run.stop());
    const result = await run.ended;
    this.release(held);
    return { ...result, closedOther };
  }

  /** Why the project must not run; null when it may, and then all is ready for Godot to start there. */
  async precheck(root: string): Promise<string | null> {
    if (!hasProject(root)) {
      return 'There is no project.godot yet. This is not a reason to stop: create project.godot (config_version=5, run/main_scene, GL Compatibility renderer) and a main scene with write_file now, then call this tool again.';
    }
    const program = this.options.resolveExe();
    const findings = await scanProject(root, {
      trusted: this.options.trusted(root),
      programs: program.ok ? [program.exe, program.consoleExe ?? program.exe] : [],
      isOtherGame: (name) => {
        const folder = join(root, name);
        return holdsGame(folder) && this.folders.isOwn(folder);
      },
    });
    if (findings.length === 0) {
      this.folders.claim(root);
      return null;
    }
    return [
      'Not running this project, because some code is not allowed in Vellumo games:',
      ...findings.slice(0, 10).map((finding) => `- ${finding}`),
      'Remove that code (games must not run programs, use the network or touch files outside the game) and try again.',
    ].join('\n');
  }

  /** Starts Godot on the project, so it comes only after a passed `precheck`. */
  async importProject(root: string): Promise<GodotProcessResult> {
    // Taken before: what changes meanwhile, Godot may have missed.
    const before = await projectState(root);
    const result = await this.run(['--headless', '--path', root, '--import'], {
      cwd: root,
      timeoutMs: this.limits.importMs,
    });
    if (result.code === 0 && !result.stopped) {
      await markImported(root, before, parseOutput(result.out).errors.length);
    }
    return result;
  }

  /** Imports what Godot has not seen yet as it is now; null when there was nothing to do. */
  async importChanges(root: string): Promise<GodotProcessResult | null> {
    return (await isImported(root)) ? null : this.importProject(root);
  }

  async checkProject(root: string): Promise<GodotRunResult> {
    const refusal = await this.precheck(root);
    if (refusal) return { ok: false, text: refusal };
    const program = this.options.resolveExe();
    const exe = program.ok ? program.exe : '';
    return this.lastCheck.orCheck(root, exe, () => this.checkNow(root));
  }

  private async checkNow(root: string): Promise<GodotRunResult> {
    // What an import found wrong, only another one can tell to be mended.
    const imported = (await isImported(root, { sound: true }))
      ? null
      : await this.importProject(root);
    if (imported && !imported.ok) return failure(imported);
    const checked = await this.runHelper(root, imported, this.limits.checkMs, {
      before: ['--headless', '--path', root],
      frames: 0,
      mode: ['--bvl-check'],
    });
    if (!checked.ok) return failure(checked);
    return checkReport(imported, checked);
  }

  async runGame(
    root: string,
    { seconds: wanted, hold }: { seconds?: unknown; hold?: unknown } = {},
  ): Promise<GodotRunResult> {
    const refusal = await this.precheck(root);
    if (refusal) return { ok: false, text: refusal };

    const seconds = within(wanted, 3, 1, 20);
    const held = actionNames(hold);
    const frames = Math.round(seconds * FPS);
    const imported = await this.importChanges(root);
    if (imported?.notInstalled) return failure(imported);
    const run = await this.runHelper(root, imported, this.limits.runMs, {
      before: ['--headless', '--path', root, '--resolution', windowSize(root), '--fixed-fps', '60'],
      frames,
      mode: [`--bvl-run=${frames}`, ...(held.length ? [`--bvl-hold=${held.join(',')}`] : [])],
    });
    if (!run.ok) return failure(run);
    return runReport(run, {
      seconds,
      held,
      limitMs: this.limits.runMs,
      closedOther: run.closedOther || imported?.closedOther === true,
    });
  }

  async screenshot(
    root: string,
    { seconds: wanted, outFile }: { seconds?: unknown; outFile: string },
  ): Promise<GodotRunResult> {
    const refusal = await this.precheck(root);
    if (refusal) return { ok: false, text: refusal };

    const frames = Math.round(within(wanted, 1, 0.5, 10) * FPS);
    const imported = await this.importChanges(root);
    if (imported?.notInstalled) return failure(imported);
    await mkdir(dirname(outFile), { recursive: true });
    const run = await this.runHelper(root, imported, this.limits.shotMs, {
      before: ['--path', root, '--fixed-fps', '60', '--resolution', '960x540'],
      frames,
      mode: [`--bvl-shot=${frames}`, `--bvl-shot-path=${outFile}`],
      windowed: true,
    });
    if (!run.ok) return failure(run);
    return shotReport(run, { seconds: frames / FPS, outFile });
  }

  /** Opens the game's window and answers at once. */
  async play(root: string): Promise<GodotRunResult> {
    const refusal = await this.precheck(root);
    if (refusal) return { ok: false, text: refusal };
    const program = this.options.resolveExe();
    if (!program.ok) return { ok: false, notInstalled: true, text: program.message };
    if (!hasDisplay(this.env)) return { ok: false, text: NO_DISPLAY };

    this.stop();
    const scene = mainScene(root);
    const args = ['--path', root, ...this.calm(), ...(scene ? [scene] : [])];
    const child = this.start(program.exe, args, {
      cwd: root,
      stderr: 'ignore',
    });
    const held = this.hold('play', () => this.killTree(child));
    child.once('exit', () => this.release(held));
    child.on('error', (error) => {
      this.options.log(`The game window did not open: ${error.message}`);
      this.release(held);
    });
    watchActions(child.stdout, this.options.onGameAction);
    return { ok: true, text: 'Starting your game in a Godot window…' };
  }

  async openEditor(root: string): Promise<GodotRunResult> {
    if (!hasProject(root)) return NOTHING_YET;
    const program = this.options.resolveExe();
    if (!program.ok) return { ok: false, notInstalled: true, text: program.message };
    if (!hasDisplay(this.env)) return { ok: false, text: NO_DISPLAY };
    // The editor runs tool scripts by itself, and these can call whatever else the project holds.
    const refusal = await this.precheck(root);
    if (refusal && (await runsInEditor(root))) return { ok: false, text: refusal };
    this.folders.claim(root);

    const name = basename(root);
    if (this.editor && !hasEnded(this.editor.child) && samePath(this.editor.root, root)) {
      return {
        ok: true,
        root,
        text: `Godot is already open for ${name}. That window belongs to this project: ${root}`,
      };
    }
    const child = this.options.start(program.exe, ['--editor', '--path', root], {
      cwd: root,
      env: this.env,
      detached: true,
      stdio: 'ignore',
    });
    const editor = { child, root };
    this.editor = editor;
    child.on('error', (error) => {
      this.options.log(`The editor did not open: ${error.message}`);
      if (this.editor === editor) this.editor = null;
    });
    child.unref();
    return {
      ok: true,
      editor: true,
      root,
      text: `Opening Godot for ${name} (${root}). Other editor windows keep their own projects. Press F5 to play this project.`,
    };
  }

  /**
   * Runs the test helper in the project. A run whose import was ended by a newer one, or by the
   * player, must not come back and end that one in turn: it reports what it has.
   */
  private async runHelper(
    root: string,
    imported: GodotProcessResult | null,
    timeoutMs: number,
    run: { before: string[]; frames: number; mode: string[]; windowed?: boolean },
  ): Promise<GodotProcessResult> {
    if (imported?.stopped) return { ...imported, out: '' };
    const { before, frames, mode, windowed } = run;
    const quitAfter = ['--quit-after', String(frames + SPARE_FRAMES)];
    // A test begins the game anew and takes nothing of what the player has saved. A picture shows it as it is.
    const saves = windowed ? null : await mkdtemp(join(tmpdir(), 'bvl-saves-'));
    try {
      return await this.helper.with(root, () =>
        this.run([...before, ...quitAfter, HELPER_SCENE, '--', ...mode], {
          cwd: root,
          timeoutMs,
          windowed,
          env: saves ? savesIn(saves, this.options.platform) : undefined,
        }),
      );
    } finally {
      if (saves) await rm(saves, { recursive: true, force: true, maxRetries: 5 }).catch(() => {});
    }
  }

  private start(
    exe: string,
    args: string[],
    options: {
      cwd?: string;
      env?: NodeJS.ProcessEnv;
      windowsHide?: boolean;
      stderr: 'pipe' | 'ignore';
    },
  ): ChildProcess {
    if (this.closing) throw new Error('Vellumo is closing.');
    const { stderr, env, ...rest } = options;
    return this.options.start(exe, args, {
      ...rest,
      env: { ...this.env, ...env },
      stdio: ['ignore', 'pipe', stderr],
      // A group of its own, so that all of it can be ended.
      detached: this.options.platform !== 'win32',
    });
  }

  /**
   * Without a graphics card no screen sets the pace: a game draws hundreds of pictures a second on all
   * cores, and whatever else is to open stands still meanwhile.
   */
  private calm(): string[] {
    const drawsItself = this.options.platform === 'linux' && !existsSync('/dev/dri');
    return drawsItself ? ['--max-fps', String(FPS)] : [];
  }

  private killTree(child: ChildProcess): void {
    killTree(child, this.options.platform, this.options.start);
  }

  private hold(kind: Held['kind'], stop: () => void): Held {
    this.held = { kind, stop };
    return this.held;
  }

  /** A process that ends late must not clear the place of a newer one. */
  private release(held: Held): void {
    if (this.held === held) this.held = null;
  }
}

/** Games can read their environment, and the application's own settings are none of their business. */
function withoutOwn(env: NodeJS.ProcessEnv): NodeJS.ProcessEnv {
  return Object.fromEntries(Object.entries(env).filter(([name]) => !/^BVL_/i.test(name)));
}

/** What makes Godot keep a game's `user://` in this folder. */
function savesIn(folder: string, platform: NodeJS.Platform): NodeJS.ProcessEnv {
  if (platform === 'win32') return { APPDATA: folder };
  return platform === 'darwin' ? { HOME: folder } : { XDG_DATA_HOME: folder };
}

function failure({ notInstalled, message = '' }: GodotProcessResult): GodotRunResult {
  return { ok: false, ...(notInstalled && { notInstalled }), text: message };
}

function within(value: unknown, otherwise: number, least: number, most: number): number {
  return Math.min(Math.max(Number(value) || otherwise, least), most);
}

function actionNames(hold: unknown): string[] {
  return [hold ?? []]
    .flat()
    .map(String)
    .filter((name) => /^\w{1,40}$/.test(name))
    .slice(0, 4);
}

function samePath(a: string, b: string): boolean {
  return resolve(a).toLowerCase() === resolve(b).toLowerCase();
}
