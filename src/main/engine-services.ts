import { join } from 'node:path';
import { isDeepStrictEqual } from 'node:util';
import type { ConnInfo } from '../common/connection';
import { BuildSession } from './ai';
import type { Settings } from './app';
import { imageDataUrl, rememberWebGame } from './build';
import { guardPlayer, kitProblems, readKitFiles } from './content';
import type { Desktop } from './desktop';
import {
  EngineManager,
  type FileSandbox,
  type GameChange,
  GodotConn,
  GodotRunner,
  GodotRuntime,
  nextGodotGameFolder,
  Studio,
  WebMode,
} from './engines';
import type { Frame } from './frame';
import { ensureOwnNet } from './games';
import { kitPaths, trustedAddon } from './roblox-import';

interface EnginesOptions {
  desktop: Desktop;
  frame: Frame;
  settings: Settings;
  /** The conversation about the engine's game. */
  session: BuildSession;
  serverUrl: string;
  isBuilding(): boolean;
}

export type Engines = ReturnType<typeof makeEngines>;

/** Roblox Studio, Godot and web games. Nothing is started or connected yet. */
export function makeEngines(options: EnginesOptions) {
  const { desktop, frame, settings, session, isBuilding } = options;
  const { send, log } = frame;
  const shotDir = join(desktop.folders.userData, 'shots');
  const stored = settings.load();

  const runtime = new GodotRuntime({
    baseDir: join(desktop.folders.userData, 'godot'),
    getCustomExe: () => settings.load().godotExe,
    // Set by the start script alone: an installed copy never looks for programs by itself.
    spareExe: process.env.BVL_GODOT,
  });
  const addon = robloxAddon(desktop, log);
  const runner = new GodotRunner({
    resolveExe: () => runtime.resolve(),
    trusted: (root) => new Map([...ensureOwnNet(root, options.serverUrl), ...addon()]),
    keyFile: join(desktop.folders.userData, 'godot-folders.key'),
    onGameAction: (action) => {
      frame.bringToFront();
      send('game-service', action);
    },
    log,
  });
  const godotTools = (sandbox: FileSandbox) =>
    guardPlayer(
      new GodotConn(sandbox, {
        runner,
        shotDir,
        screenshots: settings.load().godotScreenshots === true,
        onImage: async (file) => {
          const picture = await imageDataUrl(file);
          if (picture) send('godot-image', picture);
        },
        kitProblems: (folder) => kitProblems(readKitFiles(folder)),
      }),
      sandbox,
    );

  let told: ConnInfo | null = null;
  /** While Studio is away each attempt fails like the one before: the page draws only what is new. */
  const tellConn = (info: ConnInfo) => {
    if (info.state !== 'connected' && isDeepStrictEqual(info, told)) return;
    told = info;
    send('conn-state', info);
  };
  const studio: Studio = new Studio({
    engines: () => manager,
    isBuilding,
    lastExe: () => settings.load().lastConnection?.exe,
    keepExe: (exe) => settings.note({ setupSeen: true, lastConnection: { exe, at: Date.now() } }),
    push: tellConn,
    log,
  });
  const manager: EngineManager = new EngineManager({
    auto: studio.auto,
    conn: studio.conn,
    session,
    // A full disk may keep a new game folder from being opened, never the engine from being changed.
    persist: (changes) => (changes.engine ? settings.note(changes) : settings.update(changes)),
    onState: (state) => tellConn(studio.connInfo(state)),
    makeConn: godotTools,
    engine: stored.engine,
    godotFolder: stored.godotFolder,
    godotGame: stored.godotGame,
  });
  const web = new WebMode({
    openPlayWindow: (window) => desktop.openPlayWindow(window),
    newSession: () => new BuildSession('web'),
    gamesFolder: () => manager.godotFolder,
    nextFolder: nextGodotGameFolder,
    onState: (state) => send('web-state', state),
    onStatus: (line) => send('status', line),
    onImported: rememberWebGame,
    log,
  });

  const gameChange: GameChange = {
    leaveWeb: () => {
      if (web.leave()) session.reset();
    },
    newConversation: () => session.reset(),
    connInfo: studio.connInfo,
  };

  return {
    runtime,
    runner,
    studio,
    manager,
    web,
    gameChange,
    /** Leaves no game window, no download and no helper program of Studio behind. */
    close: async () => {
      studio.auto.stop();
      runner.stopAll();
      runtime.cancel();
      await studio.close();
    },
  };
}

/**
 * The add-on of games from Roblox as this copy of the application has it. It is read for each game, since
 * its library may still be in the making when the first one starts.
 */
function robloxAddon({ installed }: Desktop, log: Frame['log']): () => ReadonlyMap<string, string> {
  return () => {
    try {
      return trustedAddon(kitPaths({ packaged: installed }).addon);
    } catch (error) {
      log(error);
      return new Map();
    }
  };
}
