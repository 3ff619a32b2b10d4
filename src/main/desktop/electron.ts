import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import {
  app,
  BrowserWindow,
  clipboard,
  dialog,
  type IpcMainEvent,
  type IpcMainInvokeEvent,
  ipcMain,
  Menu,
  nativeImage,
  type OpenDialogOptions,
  safeStorage,
  session,
  shell,
} from 'electron';
import { builtFile } from '../app-files';
import { afterCrash } from './after-crash';
import { answer } from './answer';
import type {
  AppWindow,
  Desktop,
  PageGuard,
  PictureTools,
  SecretStore,
  WindowOptions,
} from './desktop';
import { openPlayWindow } from './electron-play-window';
import { removeForeignLock } from './foreign-lock';
import { isInMemory } from './in-memory';
import { callRecorder, recordedShows } from './recorder';
import { ShutDown } from './shut-down';
import { SLOW_TIMERS } from './slow-timers';
import { userDataFolder } from './user-data';

/**
 * The menu that Electron brings along is hidden, but its keys would load the page anew or close the
 * window in the middle of a Build. On a Mac, copy and paste need one.
 */
function replaceMenu(): void {
  const isMac = process.platform === 'darwin';
  const menu = isMac ? Menu.buildFromTemplate([{ role: 'appMenu' }, { role: 'editMenu' }]) : null;
  Menu.setApplicationMenu(menu);
}

/** The desktop that players get. Called before Electron is ready, while its switches still count. */
export function openElectron(): Desktop {
  replaceMenu();
  const { BVL_USER_DATA, BVL_DEBUG_PORT, BVL_HEADLESS } = process.env;
  if (BVL_USER_DATA) {
    mkdirSync(userDataFolder(), { recursive: true });
    app.setPath('userData', userDataFolder());
  }
  // Electron opens this port on this computer only.
  if (BVL_DEBUG_PORT) app.commandLine.appendSwitch('remote-debugging-port', BVL_DEBUG_PORT);

  app.commandLine.appendSwitch('disable-features', SLOW_TIMERS);

  const headless = BVL_HEADLESS === '1';
  const userData = app.getPath('userData');
  const record = callRecorder(userData);
  let window: BrowserWindow | null = null;

  let mayQuit = false;
  let sessionEnds = false;
  const shutDown = new ShutDown(() => {
    mayQuit = true;
    // Only the ordinary quit installs a downloaded update. While Windows shuts down the installer would
    // be cut off half-way and leave no application behind; after a failed start nothing may follow.
    if (process.exitCode || sessionEnds) app.exit(1);
    else app.quit();
  });
  app.on('window-all-closed', () => shutDown.begin());
  app.on('before-quit', (event) => {
    if (mayQuit) return;
    event.preventDefault();
    void shutDown.begin();
  });

  const ask = async (options: OpenDialogOptions) => {
    const over = usable(window);
    const { canceled, filePaths } = await (over
      ? dialog.showOpenDialog(over, options)
      : dialog.showOpenDialog(options));
    usable(window)?.focus();
    usable(window)?.webContents.focus();
    return canceled ? null : (filePaths[0] ?? null);
  };

  return {
    name: 'electron',
    folders: {
      userData,
      home: app.getPath('home'),
      documents: personalFolder('Documents'),
      pictures: personalFolder('Pictures'),
    },
    installed: app.isPackaged,

    async lock(onSecondStart) {
      app.on('second-instance', () => {
        if (!window || usable(window)) return onSecondStart();
        // The player closed the application's window and still plays a web game.
        const [play] = BrowserWindow.getAllWindows();
        if (play?.isMinimized()) play.restore();
        play?.focus();
      });
      removeForeignLock(userData);
      return app.requestSingleInstanceLock();
    },
    setAppId(id) {
      if (process.platform === 'win32') app.setAppUserModelId(id);
    },
    whenReady: (run) => void app.whenReady().then(() => shutDown.start(run)),
    onShutDown: (run) => shutDown.before(run),
    quit: () => app.quit(),

    serve(handlers, messages) {
      const fromPage = ({ sender, senderFrame }: IpcMainInvokeEvent | IpcMainEvent) =>
        sender === usable(window)?.webContents && senderFrame?.parent === null;
      for (const channel of Object.keys(handlers)) {
        ipcMain.handle(channel, (event, ...args) => {
          if (!fromPage(event)) throw new Error('Only the application’s own page may ask.');
          return answer(handlers, channel, args);
        });
      }
      for (const [channel, receive] of Object.entries(messages)) {
        ipcMain.on(channel, (event) => {
          if (fromPage(event)) receive();
        });
      }
    },
    guardPage: (guard) => guardSession(guard, () => usable(window)),
    async openWindow(options) {
      window = createWindow(options, headless);
      // Windows ends a session without asking the application to quit.
      window.on('session-end', () => {
        sessionEnds = true;
        void shutDown.begin();
      });
      return appWindow(window, headless);
    },
    async openPlayWindow(options) {
      if (headless) record('openPlayWindow', { title: options.title });
      return openPlayWindow(options, headless);
    },

    ...(headless
      ? recordedShows(record)
      : {
          dialogs: {
            openFile: ({ title, filters, startIn }) =>
              ask({ title, filters, defaultPath: startIn, properties: ['openFile'] }),
            chooseFolder: ({ title, startIn }) =>
              ask({
                title,
                defaultPath: startIn,
                properties: ['openDirectory', 'createDirectory'],
              }),
          },
          openLink: (url) => shell.openExternal(url).catch(console.error),
          openFolder: (path) => shell.openPath(path),
          showFile: (path) => shell.showItemInFolder(path),
          copyText: (text) => clipboard.writeText(text),
        }),
    secrets,
    pictures,
  };
}

const secrets: SecretStore = {
  available: () =>
    app.isReady() &&
    safeStorage.isEncryptionAvailable() &&
    // Linux without a key ring: a fixed key, which anyone can read with.
    (process.platform !== 'linux' || safeStorage.getSelectedStorageBackend() !== 'basic_text'),
  encrypt: (text) => safeStorage.encryptString(text),
  decrypt: (bytes) => safeStorage.decryptString(bytes),
};

const pictures: PictureTools = {
  async toJpeg(picture, box, quality) {
    const image = nativeImage.createFromBuffer(picture);
    if (image.isEmpty()) return null;
    const { width, height } = image.getSize();
    const scale = Math.min(1, box.width / width, box.height / height);
    const fitted = image.resize({
      width: Math.max(1, Math.round(width * scale)),
      height: Math.max(1, Math.round(height * scale)),
    });
    return fitted.toJPEG(quality);
  },
};

function createWindow(options: WindowOptions, headless: boolean): BrowserWindow {
  const { width, height, title, backgroundColor, icon, page } = options;
  const window = new BrowserWindow({
    width,
    height,
    title,
    backgroundColor,
    icon,
    center: true,
    show: false,
    webPreferences: {
      preload: builtFile('preload', 'electron.cjs'),
      contextIsolation: true,
      nodeIntegration: false,
      sandbox: true,
    },
  });
  window.setMenuBarVisibility(false);
  window.once('ready-to-show', () => {
    if (headless || window.isDestroyed()) return;
    // A window that an installer opens would otherwise come up behind the browser.
    window.show();
    window.focus();
  });
  window.on('focus', () => options.onFocus());

  const { webContents } = window;
  webContents.setWindowOpenHandler(({ url }) => {
    options.onNewWindow(url);
    return { action: 'deny' };
  });
  webContents.on('will-navigate', (event) => {
    // A reload stays on the page.
    if (event.url !== webContents.getURL()) event.preventDefault();
  });
  const load = () => void window.loadURL(pathToFileURL(page).href).catch(console.error);
  // Nobody is asked before a page goes to such an address, so it can only be left again.
  webContents.on('did-navigate', (_event, url) => {
    if (url.startsWith('about:')) load();
  });
  webContents.on('render-process-gone', (_event, { reason }) => {
    if (reason === 'clean-exit') return;
    afterCrash(() => {
      if (!window.isDestroyed()) load();
    });
  });
  load();
  return window;
}

function appWindow(window: BrowserWindow, headless: boolean): AppWindow {
  return {
    get usable() {
      return !window.isDestroyed();
    },
    get focused() {
      return window.isFocused();
    },
    bringToFront() {
      if (headless) return;
      if (window.isMinimized()) window.restore();
      window.show();
      window.focus();
    },
    focusPage: () => window.webContents.focus(),
    flash: (on) => window.flashFrame(on),
    send: (channel, value) => window.webContents.send(channel, value),
  };
}

function guardSession(guard: PageGuard, window: () => BrowserWindow | null): void {
  const page = session.defaultSession;
  page.webRequest.onBeforeRequest((request, decide) =>
    decide({ cancel: !isInMemory(request.url) && !guard.allowed(request) }),
  );
  page.webRequest.onBeforeSendHeaders((request, decide) =>
    decide({ requestHeaders: guard.headers(request) }),
  );
  page.setPermissionRequestHandler((asking, permission, decide, { requestingUrl, isMainFrame }) => {
    const ownPage = isMainFrame && asking === window()?.webContents;
    decide(guard.permitted({ permission, url: requestingUrl, ownPage }));
  });
  page.setPermissionCheckHandler((asking, permission, origin, { requestingUrl, isMainFrame }) => {
    // A check for notices names no window, only an origin; that of a file is the application's own.
    const ownPage = asking
      ? isMainFrame && asking === window()?.webContents
      : origin.startsWith('file:');
    return guard.permitted({ permission, url: requestingUrl ?? origin, ownPage });
  });
}

/** Windows has no path for a folder that was moved to a place that is gone, such as a removed OneDrive. */
function personalFolder(name: 'Documents' | 'Pictures'): string {
  try {
    return app.getPath(name.toLowerCase() as 'documents' | 'pictures');
  } catch {
    return join(app.getPath('home'), name);
  }
}

function usable(window: BrowserWindow | null): BrowserWindow | null {
  return window?.isDestroyed() ? null : window;
}
