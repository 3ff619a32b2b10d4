import { BrowserWindow, type Event, session } from 'electron';
import type { PlayWindow, PlayWindowOptions } from './desktop';
import { isInMemory } from './in-memory';
import { askedFor, documentUrl, NOWHERE, PEER_TRAFFIC } from './sealed';

let windows = 0;

export async function openPlayWindow(
  options: PlayWindowOptions,
  headless: boolean,
): Promise<PlayWindow> {
  const { html, title, width, height, backgroundColor, onError } = options;
  const window = new BrowserWindow({
    width,
    height,
    title,
    backgroundColor,
    show: !headless,
    webPreferences: {
      session: await sealedSession(),
      sandbox: true,
      contextIsolation: true,
      nodeIntegration: false,
      webviewTag: false,
      spellcheck: false,
      devTools: false,
      navigateOnDragDrop: false,
    },
  });
  window.setMenuBarVisibility(false);
  window.on('page-title-updated', (event) => event.preventDefault());

  const { webContents } = window;
  const url = documentUrl(html);
  // A page that is closed while it loads has nothing left to report.
  const show = (to = url) => void window.loadURL(to).catch(() => {});
  const stay = (event: Event<{ url: string }>) => {
    event.preventDefault();
    if (event.url === url) show();
  };
  webContents.setWebRTCIPHandlingPolicy(PEER_TRAFFIC);
  webContents.setWindowOpenHandler(() => ({ action: 'deny' }));
  webContents.on('will-navigate', stay);
  webContents.on('will-redirect', stay);
  // Nobody is asked before a page goes to such an address, so it can only be left again.
  webContents.on('did-navigate', (_event, to) => {
    if (to.startsWith('about:')) show();
  });
  webContents.on('will-attach-webview', (event) => event.preventDefault());
  // Otherwise a page could keep its window from closing.
  webContents.on('will-prevent-unload', (event) => event.preventDefault());
  webContents.on('console-message', ({ level, message }) => {
    const asked = askedFor(message, url);
    if (asked) show(asked);
    else if (level === 'error') onError(message);
  });
  show();
  return {
    close: () => {
      if (!window.isDestroyed()) window.destroy();
    },
  };
}

/** Held in memory and gone with the window, so no game sees another's data or the application's. */
async function sealedSession() {
  const partition = `bvl-webgame-${Date.now().toString(36)}-${windows++}`;
  const sealed = session.fromPartition(partition, { cache: false });
  await sealed.setProxy({ proxyRules: NOWHERE.proxy, proxyBypassRules: NOWHERE.bypass });
  sealed.webRequest.onBeforeRequest(({ url }, decide) => decide({ cancel: !isInMemory(url) }));
  // A page can save files without a click of the player.
  sealed.on('will-download', (event) => event.preventDefault());
  sealed.setPermissionRequestHandler((_page, _permission, decide) => decide(false));
  sealed.setPermissionCheckHandler(() => false);
  sealed.setDevicePermissionHandler(() => false);
  return sealed;
}
