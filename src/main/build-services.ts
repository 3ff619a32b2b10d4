import { basename, join } from 'node:path';
import type { BuildSession } from './ai';
import type { Account, Settings } from './app';
import {
  AiJob,
  type AiJobServices,
  afterBuild,
  BuildList,
  BuildShots,
  BuildState,
  BuildTap,
  BuildUndo,
  buildRoad,
  FixMyGame,
  keepBuilt,
  OpenGame,
  PhoneRemote,
  StudioGate,
} from './build';
import { addedRules, withAddedTools } from './content';
import type { Desktop } from './desktop';
import type { Engines } from './engine-services';
import { NewPlaceGate, RobloxUndo } from './engines';
import type { Frame } from './frame';
import { catchUpOpenGame, GameKeeper, type GameLibrary, onlineRules, sendUnsent } from './games';
import { modelKit } from './kit-services';

interface BuildsOptions {
  desktop: Desktop;
  frame: Frame;
  settings: Settings;
  account: Account;
  serverUrl: string;
  model(): string;
  session: BuildSession;
  engines: Engines;
  version: string;
  library: GameLibrary;
  /** The import from Roblox writes into this folder, or soon will. */
  isImportingTo(root: string): boolean;
}

/** Everything around the AI: the open game, its memory and way back, Builds, lists, Chat and checks. */
export function makeBuilds(options: BuildsOptions) {
  const { desktop, frame, settings, account, serverUrl, model, session, library } = options;
  const { manager: engines, studio, runner, runtime, web } = options.engines;
  const { log } = frame;
  const tap = new BuildTap(frame.send);
  const { send } = tap;
  const { userData } = desktop.folders;
  const status = (text: string) => send('status', text);

  const game = new OpenGame({
    engines,
    session,
    userData,
    log,
    webGame: () => web.cur,
  });
  const state = new BuildState(
    () => game.conversation(),
    () => {
      void game.activeConn()?.endPlaytest?.();
      if (runner.procKind === 'test') runner.stop();
    },
  );
  const isBuilding = () => state.building;
  const keeper = new GameKeeper({ library, game, isBuilding, send, log });
  /** The open game may have been changed on the phone, or on another computer, since. */
  const catchUp = (isHeld = false) =>
    catchUpOpenGame({
      library,
      keeper,
      engines,
      web,
      noteForAi: (text) => game.conversation().addNote(text),
      send: frame.send,
      isHeld,
    }).catch(log);
  const undo = new BuildUndo({
    game,
    roblox: new RobloxUndo(() => game.activeConn()),
    note: (kind, root, step) => {
      const name = library.games.nameOf(`godot:${root}`) ?? basename(root);
      return library.underWay.begin({ kind, name, root, step });
    },
    saveVersion: async (label) => {
      await catchUp(true);
      return keeper.versionSnap(label);
    },
    status,
    log,
  });
  const newPlace = new NewPlaceGate();
  const gate = new StudioGate({ game, newPlace, studio, status, log });
  const ai = {
    game,
    state,
    settings,
    account,
    serverUrl,
    model,
    send,
    log,
    addTools: (conn, engine) => withAddedTools(conn, engine, () => game.godotSandbox()),
    addModelKit: modelKit({ account, settings, game, session, userData, send, log }),
    addRules: (prompt, engine) =>
      [onlineRules({ game, serverUrl, log }, prompt), addedRules(engine)]
        .filter(Boolean)
        .join('\n'),
  } satisfies AiJobServices;
  const isImporting = () => {
    const sandbox = game.webGame() ? null : game.godotSandbox();
    return sandbox !== null && options.isImportingTo(sandbox.root);
  };
  const newJob = () => new AiJob(ai);
  const keep = keepBuilt({
    state,
    game,
    saveVersion: (label) => keeper.versionSnap(label, true),
    saveToAccount: (built) => keeper.saveToAccount(built),
  });
  const fix = new FixMyGame({ game, undo, state, gate, isImporting, newJob, keep, status });
  const buildStep = buildRoad({
    ...ai,
    engines,
    gate,
    undo,
    shots: new BuildShots({
      runner,
      pictures: desktop.pictures,
      shotDir: join(userData, 'shots'),
    }),
    godotInstalled: () => runtime.resolve().ok,
    refreshCheckBaseline: (studio) => fix.refreshCheckBaseline(studio),
    web,
    isImporting,
  });
  const finished = afterBuild(keep, send);
  const list = new BuildList({ state, buildStep, finished, game, undo, send });

  const phone = new PhoneRemote({
    ...ai,
    buildStep,
    finished,
    tap,
    userData,
    studioConnected: () => engines.state().state === 'connected',
    version: options.version,
  });

  return {
    ai,
    game,
    state,
    undo,
    newPlace,
    gate,
    fix,
    buildStep,
    keep,
    finished,
    list,
    phone,
    keeper,
    /** The player is here: at the start, after a sign-in, and back at the window. */
    meetAccount: async () => {
      await library.account.takeIdsBack();
      await catchUp();
      await sendUnsent({ library, keeper });
    },
    isImporting,
  };
}

export type Builds = ReturnType<typeof makeBuilds>;
