import { BUSY, IMPORTING } from '../common/build';
import type { BuildSession } from './ai';
import type { Settings } from './app';
import {
  buildHandlers,
  fixMyGameHandlers,
  gameMemoryHandlers,
  imageHandlers,
  sessionHandlers,
  templateHandlers,
  visionHandlers,
} from './build';
import type { Builds } from './build-services';
import { ensureKitOnDisk, propHandlers } from './content';
import type { Desktop } from './desktop';
import type { Engines } from './engine-services';
import {
  buildTestPart,
  engineHandlers,
  godotPlayHandlers,
  godotRuntimeHandlers,
  newGameHandlers,
  studioHandlers,
  webModeHandlers,
} from './engines';
import type { Frame } from './frame';
import {
  addNet,
  type GameLibrary,
  libraryHandlers,
  missingMedia,
  onlineHandlers,
  publishHandlers,
  starterHandlers,
} from './games';
import { kitBlenderExe, kitHandlers } from './kit';
import { isSetUp } from './roblox-import';
import { socialHandlers } from './social';

interface GameHandlerServices {
  desktop: Desktop;
  frame: Frame;
  settings: Settings;
  session: BuildSession;
  engines: Engines;
  builds: Builds;
  library: GameLibrary;
  serverUrl: string;
  siteUrl: string;
  /** The application's. */
  version: string;
  /** The import from Roblox writes into this folder, or soon will. */
  isImportingTo(root: string | null): boolean;
}

/** The requests about games: the engines that they run in, and all that is built in them. */
export function gameHandlers(services: GameHandlerServices) {
  const { desktop, frame, settings, session, library, builds, siteUrl } = services;
  const { manager: engines, studio, runner, runtime, web, gameChange } = services.engines;
  const isBuilding = () => builds.state.building;
  const isImporting = () => services.isImportingTo(engines.sandbox?.root ?? null);
  const { account } = builds.ai;
  const pictures = {
    account,
    signedIn: () => settings.getAccountToken() !== null,
    send: frame.send,
    log: frame.log,
  };
  const godotPlay = godotPlayHandlers({
    engines,
    runner,
    isBuilding,
    isImporting,
    restoreKit: (sandbox) => ensureKitOnDisk(sandbox),
    missingMedia,
  });

  return {
    engine: engineHandlers({
      engines,
      desktop,
      isBuilding,
      ...gameChange,
      settings: () => settings.publicSettings(),
    }),
    newGame: newGameHandlers({
      engines,
      studio: studio.conn,
      newPlace: builds.newPlace,
      isBuilding,
      holdBuilds: () => builds.state.hold(),
      ...gameChange,
      blankStudioMemory: async () => {
        const place = await builds.game.engineCtx();
        if (place) builds.game.clearMemory(place);
      },
      undoInfo: () => builds.undo.undoInfo(),
      keepGame: () => builds.keeper.keepNewGame(),
      testPart: () => buildTestPart(studio.conn),
    }),
    props: propHandlers({
      engines,
      studio: studio.conn,
      newPlace: builds.newPlace,
      isBuilding,
      holdBuilds: () => builds.state.hold(),
    }),
    studio: studioHandlers({ studio, engines, isBuilding }),
    godotPlay,
    godotProgram: godotRuntimeHandlers({
      runtime,
      dialogs: desktop.dialogs,
      setCustomExe: (exe) => settings.update({ godotExe: exe }),
      screenshots: () => settings.load().godotScreenshots === true,
      playing: () => runner.procKind === 'play',
      onProgress: (progress) => frame.send('godot-progress', progress),
    }),
    web: webModeHandlers({
      web,
      isBuilding,
      leaveWeb: gameChange.leaveWeb,
      keepGame: () => builds.keeper.keepImportedPage(),
    }),
    library: libraryHandlers({
      library,
      keeper: builds.keeper,
      game: builds.game,
      engines,
      web,
      ...gameChange,
      isBuilding,
      noteForAi: (text) => builds.game.conversation().addNote(text),
      playGodot: () => godotPlay['godot-play'](),
      openEditor: () => godotPlay['godot-editor'](),
      playWeb: () => web.play(),
      canImport: isSetUp(),
      isImportingTo: services.isImportingTo,
      userData: desktop.folders.userData,
      send: frame.send,
    }),

    publish: publishHandlers({
      game: builds.game,
      state: builds.state,
      runner,
      runtime,
      settings,
      library,
      keeper: builds.keeper,
      isImporting,
      account,
      serverUrl: services.serverUrl,
      userData: desktop.folders.userData,
      copyText: (text) => desktop.copyText(text),
      openLink: (url) => desktop.openLink(url),
      send: frame.send,
      log: frame.log,
    }),
    online: onlineHandlers({
      call: account.call,
      token: () => settings.getAccountToken(),
      serverUrl: services.serverUrl,
      openLink: (url) => desktop.openLink(url),
      addNet: () => {
        if (isBuilding()) return BUSY;
        if (isImporting()) return IMPORTING;
        return addNet({ game: builds.game, serverUrl: services.serverUrl, log: frame.log });
      },
    }),
    social: socialHandlers({
      call: account.call,
      token: () => settings.getAccountToken(),
      serverUrl: services.serverUrl,
      siteUrl,
      openLink: (url) => desktop.openLink(url),
      copyText: (text) => desktop.copyText(text),
    }),
    starterGames: starterHandlers({
      library,
      keeper: builds.keeper,
      engines,
      ...gameChange,
      account,
      holdBuilds: () => builds.state.hold(),
      send: frame.send,
    }),

    kit: kitHandlers({
      api: account.call,
      token: () => settings.getAccountToken(),
      isBuilding,
      dialogs: desktop.dialogs,
      godotExe: () => {
        const program = runtime.resolve();
        return program.ok ? (program.consoleExe ?? program.exe) : null;
      },
      blenderExe: () => kitBlenderExe(settings.load().blenderExe),
      setBlenderExe: (exe) => settings.update({ blenderExe: exe }),
      userData: desktop.folders.userData,
      version: services.version,
    }),

    build: buildHandlers(builds),
    templates: templateHandlers({
      refreshCheckBaseline: (studio) => builds.fix.refreshCheckBaseline(studio),
      ...builds.ai,
      engines,
      gate: builds.gate,
      undo: builds.undo,
      newPlace: builds.newPlace,
      ...gameChange,
      isImporting,
      keep: builds.keep,
      registerOpenGame: () => builds.keeper.registerOpenGame(),
      openEditor: async () => godotPlay['godot-editor'](),
    }),
    session: sessionHandlers({
      ...builds.ai,
      session,
      undo: builds.undo,
      isImporting: builds.isImporting,
      saveToAccount: (undone) => builds.keeper.saveToAccount(undone),
      siteUrl,
      copyText: (text) => desktop.copyText(text),
    }),
    memory: gameMemoryHandlers({ game: builds.game, isBuilding }),
    fix: fixMyGameHandlers(builds.fix),
    phone: builds.phone.handlers(),
    vision: visionHandlers(pictures),
    images: imageHandlers({
      ...pictures,
      game: builds.game,
      isBuilding,
      folders: desktop.folders,
      showFile: (path) => desktop.showFile(path),
    }),
  };
}
