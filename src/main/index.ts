import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { aiHandlers, BuildSession } from './ai';
import {
  Account,
  appConfigHandlers,
  appHandlers,
  createServerClient,
  FirstRun,
  isAllowedLink,
  pageFilter,
  pagePermitted,
  Settings,
  serverAddresses,
  walletHandlers,
} from './app';
import { APP_ROOT, appFile, builtFile } from './app-files';
import { folderGame } from './build';
import { makeBuilds } from './build-services';
import { makeConfig } from './config-services';
import { type Desktop, openDesktop } from './desktop';
import { makeEngines } from './engine-services';
import { DEFAULT_FOLDER } from './engines';
import { Frame, frameHandlers } from './frame';
import { gameHandlers } from './game-handlers';
import { completeNet, finishWork, openLibrary } from './games';
import { joinHandlers } from './handlers';
import { makeRobloxImport } from './import-services';
import { importHandlers } from './roblox-import';
import { startPlayClock } from './social';

const CATCH_UP_AGAIN_MS = 60_000;

/** Shared with the installer's shortcuts, so that the taskbar button and the notices belong to them. */
const APP_ID = 'com.corvanta.brimvale';

// Whoever started the application may have closed the pipe that it writes its log to.
for (const output of [process.stdout, process.stderr]) output.on('error', () => {});

// Awaited: Electron's switches count only until it is ready, and what nobody awaits may come later.
const desktop = await openDesktop();
// Not awaited: Electron is ready only after this module has finished loading.
start(desktop).catch((error) => {
  // Electron would only warn, and go on without a window.
  console.error(error);
  process.exit(1);
});

async function start(desktop: Desktop): Promise<void> {
  const frame = new Frame();
  // Returned from as well: Electron may take a moment to end the process.
  if (!(await desktop.lock(() => frame.bringToFront()))) return process.exit(0);
  desktop.setAppId(APP_ID);

  const version: string = JSON.parse(readFileSync(appFile('package.json'), 'utf8')).version;
  const { userData } = desktop.folders;
  const { server: serverUrl, site: siteUrl } = serverAddresses(process.env);
  const firstRun = new FirstRun(userData, version);
  const settings = new Settings({
    file: join(userData, 'settings.json'),
    secrets: desktop.secrets,
    gamesFolder: DEFAULT_FOLDER,
    log: frame.log,
  });
  const api = createServerClient(serverUrl, version);
  const account = new Account({
    settings,
    api,
    siteUrl,
    onSignedOut: () => frame.send('signed-out'),
  });
  const config = makeConfig({ desktop, frame, settings, serverUrl, version });

  const isBuilding = () => builds.state.building;
  const library = openLibrary({
    userData,
    call: account.call,
    player: () => {
      const token = settings.getAccountToken();
      return token ? { token, username: settings.load().username ?? '' } : null;
    },
    isBuilding,
    completeCopy: (root) => completeNet(root, serverUrl),
    tell: (text) => frame.send('status', text),
    log: frame.log,
  });

  const shared = { desktop, frame, settings, session: new BuildSession(settings.load().engine) };
  const engines = makeEngines({ ...shared, serverUrl, isBuilding });
  const robloxImport = makeRobloxImport({ desktop, frame, engines, library });
  const builds = makeBuilds({
    ...shared,
    engines,
    account,
    serverUrl,
    model: config.remote.model,
    version,
    library,
    isImportingTo: robloxImport.isWriting,
  });

  let caughtUpAt = Date.now();
  const catchUp = () => {
    caughtUpAt = Date.now();
    builds.meetAccount().catch(frame.log);
  };

  // Every handler is there before the window is, so the page's first request finds it.
  const openLink = (url: string) => desktop.openLink(url);
  desktop.serve(
    joinHandlers({
      frame: frameHandlers(frame, firstRun, { installed: desktop.installed, version }),
      app: appHandlers({
        settings,
        account,
        siteUrl,
        openLink,
        refreshGodotTools: () => engines.manager.refreshConn(),
        signedIn: catchUp,
        phone: builds.phone,
      }),
      wallet: walletHandlers({ settings, account, openLink }),
      config: appConfigHandlers({
        ...config,
        isBuilding,
        openLink,
      }),
      robloxImport: importHandlers({
        robloxImport,
        desktop,
        isBuilding,
        folderOf: (id) => library.games.folderOf(id),
      }),
      ai: aiHandlers({ canUseOwnKey: () => settings.canUseOwnKey() }),
      ...gameHandlers({
        ...shared,
        engines,
        builds,
        library,
        serverUrl,
        siteUrl,
        version,
        isImportingTo: robloxImport.isWriting,
      }),
    }),
    { 'flash-frame': frame.flash },
  );

  startPlayClock({
    isPlaying: () => engines.runner.procKind === 'play',
    call: account.call,
  });
  desktop.onShutDown(() => engines.close());

  desktop.whenReady(async () => {
    config.start();
    const rememberUndo = (root: string, label: string) =>
      void builds.game.rememberUndo(folderGame('godot', root), label);
    const gamesFolder = engines.manager.godotFolder;
    library.leftUndone.push(...finishWork({ ...library, gamesFolder, rememberUndo }));
    await openWindow(desktop, frame, { serverUrl, siteUrl }, () => {
      config.updater()?.checkOnFocus();
      // The window may stay open for days, while its player goes on elsewhere.
      if (Math.abs(Date.now() - caughtUpAt) > CATCH_UP_AGAIN_MS) catchUp();
    });
    // Nothing from here on is waited for: the window never depends on Studio, Godot or the network.
    engines.manager.start().catch((error) => frame.log(error));
    account.ensureOwner().catch(() => null);
    builds.phone.sync();
    catchUp();
  });
}

async function openWindow(
  desktop: Desktop,
  frame: Frame,
  { serverUrl, siteUrl }: { serverUrl: string; siteUrl: string },
  onFocus: () => void,
): Promise<void> {
  desktop.guardPage({ ...pageFilter(APP_ROOT, siteUrl), permitted: pagePermitted });
  frame.opened(
    await desktop.openWindow({
      width: 980,
      height: 720,
      title: 'Vellumo',
      backgroundColor: '#0d1017',
      icon: appFile('resources', 'icons', 'icon.png'),
      page: builtFile('renderer', 'index.html'),
      onFocus: () => {
        frame.gainedFocus();
        onFocus();
      },
      onNewWindow: (url) => {
        if (isAllowedLink(url, serverUrl)) void desktop.openLink(url);
      },
    }),
  );
}
