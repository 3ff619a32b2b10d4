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
  isImporting(root: string | null): boolean;
}

/** The requests about games: the engines that they run in, and all that is built in them. */
export function gameHandlers(services: GameHandlerServices) {
  const { desktop, frame, settings, session, library, siteUrl } = services;
  const { manager: engines, studio, runner, runtime, web, leaveWeb } = services.engines;
  const {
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
  } = services.builds;
  const isBuilding = () => state.building;
  const isImporting = () => services.isImporting(engines.sandbox?.root ?? null);
  const newConversation = () => session.reset();
  const { connInfo } = studio;
  const pictures = {
    account: ai.account,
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
  });

  return {
    engine: engineHandlers({
      engines,
      desktop,
      isBuilding,
      connInfo,
      settings: () => settings.publicSettings(),
      leaveWeb,
      newConversation,
    }),
    newGame: newGameHandlers({
      engines,
      studio: studio.conn,
      newPlace,
      isBuilding,
      holdBuilds: () => state.hold(),
      connInfo,
      leaveWeb,
      newConversation,
      blankStudioMemory: async () => {
        const place = await game.engineCtx();
        if (place) game.clearMemory(place);
      },
      undoInfo: () => undo.undoInfo(),
      keepGame: () => keeper.keepNewGame(),
      testPart: () => buildTestPart(studio.conn),
    }),
    props: propHandlers({
      engines,
      studio: studio.conn,
      newPlace,
      isBuilding,
      holdBuilds: () => state.hold(),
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
      leaveWeb,
      keepGame: () => keeper.keepImportedPage(),
    }),
    library: libraryHandlers({
      library,
      keeper,
      game,
      engines,
      web,
      leaveWeb,
      newConversation,
      connInfo,
      isBuilding,
      noteForAi: (text) => game.conversation().addNote(text),
      playGodot: () => godotPlay['godot-play'](),
      openEditor: () => godotPlay['godot-editor'](),
      playWeb: () => web.play(),
      canImport: isSetUp(),
      isImporting: services.isImporting,
      userData: desktop.folders.userData,
      send: frame.send,
    }),

    publish: publishHandlers({
      game,
      state,
      runner,
      runtime,
      settings,
      library,
      keeper,
      isImporting,
      account: ai.account,
      serverUrl: services.serverUrl,
      userData: desktop.folders.userData,
      copyText: (text) => desktop.copyText(text),
      openLink: (url) => desktop.openLink(url),
      send: frame.send,
      log: frame.log,
    }),
    online: onlineHandlers({
      call: (path, options) => ai.account.call(path, options),
      token: () => settings.getAccountToken(),
      serverUrl: services.serverUrl,
      openLink: (url) => desktop.openLink(url),
      addNet: () => {
        if (isBuilding()) return BUSY;
        if (isImporting()) return IMPORTING;
        return addNet({ game, serverUrl: services.serverUrl, log: frame.log });
      },
    }),
    social: socialHandlers({
      call: (path, options) => ai.account.call(path, options),
      token: () => settings.getAccountToken(),
      serverUrl: services.serverUrl,
      siteUrl,
      openLink: (url) => desktop.openLink(url),
      copyText: (text) => desktop.copyText(text),
    }),
    starterGames: starterHandlers({
      library,
      keeper,
      engines,
      leaveWeb,
      newConversation,
      connInfo,
      account: ai.account,
      holdBuilds: () => state.hold(),
      send: frame.send,
    }),

    kit: kitHandlers({
      api: (path, options) => ai.account.call(path, options),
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

    build: buildHandlers({ state, buildStep, finished, list }),
    templates: templateHandlers({
      refreshCheckBaseline: (studio) => fix.refreshCheckBaseline(studio),
      ...ai,
      engines,
      gate,
      undo,
      newPlace,
      connInfo,
      leaveWeb,
      newConversation,
      isImporting,
      keep,
      registerOpenGame: () => keeper.registerOpenGame(),
      openEditor: async () => godotPlay['godot-editor'](),
    }),
    session: sessionHandlers({
      ...ai,
      session,
      undo,
      isImporting: services.builds.isImporting,
      siteUrl,
      copyText: (text) => desktop.copyText(text),
    }),
    memory: gameMemoryHandlers({ game, isBuilding }),
    fix: fixMyGameHandlers(fix),
    phone: phone.handlers(),
    vision: visionHandlers(pictures),
    images: imageHandlers({
      ...pictures,
      game,
      isBuilding,
      folders: desktop.folders,
      showFile: (path) => desktop.showFile(path),
    }),
  };
}
