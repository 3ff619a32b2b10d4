import { EventEmitter } from 'node:events';
import { beforeEach, expect, test, vi } from 'vitest';
import type { Handlers } from '../../common/bridge';
import { pagePermitted } from '../app/permissions';
import type { Desktop } from './desktop';
import { openElectron } from './electron';

/** As much of Electron as decides whether our own logic holds, as its documentation tells it. */
const { app, ipcMain, page, windows, BrowserWindow, ended } = await vi.hoisted(async () => {
  const { EventEmitter } = await import('node:events');
  const ended: string[] = [];
  const windows: EventEmitter[] = [];
  const app = Object.assign(new EventEmitter(), {
    isPackaged: true,
    commandLine: { appendSwitch: vi.fn() },
    getPath(name: string) {
      if (name === 'documents') throw new Error("Failed to get 'documents' path");
      return `/${name}`;
    },
    quit() {
      let goes = true;
      app.emit('before-quit', { preventDefault: () => (goes = false) });
      if (goes) ended.push('quit');
    },
    exit: (code: number) => ended.push(`exit ${code}`),
  });
  const page = {
    webRequest: { onBeforeRequest: vi.fn(), onBeforeSendHeaders: vi.fn() },
    setPermissionRequestHandler: vi.fn(),
    setPermissionCheckHandler: vi.fn(),
  };
  class BrowserWindow extends EventEmitter {
    webContents = Object.assign(new EventEmitter(), { setWindowOpenHandler() {} });
    loadURL = vi.fn(async () => {});
    setMenuBarVisibility() {}
    isDestroyed = () => false;
    constructor() {
      super();
      windows.push(this);
    }
  }
  const ipcMain = { handle: vi.fn(), on: vi.fn() };
  return { app, ipcMain, page, windows, BrowserWindow, ended };
});
vi.mock('electron', () => ({
  app,
  BrowserWindow,
  ipcMain,
  Menu: { setApplicationMenu: () => {}, buildFromTemplate: () => ({}) },
  session: { defaultSession: page },
  clipboard: {},
  dialog: {},
  nativeImage: {},
  safeStorage: {},
  shell: {},
}));

let desktop: Desktop;
let window: InstanceType<typeof BrowserWindow>;

beforeEach(async () => {
  app.removeAllListeners();
  ended.length = 0;
  desktop = openElectron();
  desktop.guardPage({ allowed: () => true, headers: () => ({}), permitted: pagePermitted });
  await desktop.openWindow({
    width: 980,
    height: 720,
    title: '',
    backgroundColor: '',
    icon: '',
    page: '/app/index.html',
    onFocus() {},
    onNewWindow() {},
  });
  window = windows.at(-1) as typeof window;
});

test.each<[string, () => void, string]>([
  ['the last window closes', () => app.emit('window-all-closed'), 'quit'],
  ['an update restarts the application', () => app.quit(), 'quit'],
  // An ordinary quit would start the installer of an update, and Windows would cut it off.
  ['Windows shuts down', () => window.emit('session-end'), 'exit 1'],
])('when %s, the last steps run once before the end', async (_way, begin, end) => {
  const steps = vi.fn(async () => expect(ended).toEqual([]));
  desktop.onShutDown(steps);
  begin();
  app.emit('window-all-closed');
  await expect.poll(() => ended).toEqual([end]);
  expect(steps).toHaveBeenCalledTimes(1);
});

test('permissions go by the asking frame, or by its origin where Electron names no window', () => {
  const [check] = page.setPermissionCheckHandler.mock.lastCall!;
  const own = { requestingUrl: 'file:///app/index.html', isMainFrame: true };
  const inside = { requestingUrl: 'https://tv.example/', isMainFrame: false };
  const { webContents } = window;
  expect(check(webContents, 'media', 'file:///', own)).toBe(true);
  expect(check(webContents, 'media', 'https://tv.example/', inside)).toBe(false);
  expect(check(null, 'notifications', 'file:///', { isMainFrame: false })).toBe(true);
  expect(check(null, 'notifications', 'https://tv.example/', { isMainFrame: false })).toBe(false);
});

test('only the top page of the window may ask', async () => {
  const handlers = { refocus: () => true } as Partial<Handlers> as Handlers;
  desktop.serve(handlers, { 'flash-frame': () => {} });
  const [, ask] = ipcMain.handle.mock.lastCall!;
  const sender = window.webContents;
  expect(await ask({ sender, senderFrame: { parent: null } })).toEqual({ value: true });
  expect(() => ask({ sender, senderFrame: { parent: {} } })).toThrow();
  expect(() => ask({ sender, senderFrame: null })).toThrow();
  expect(() => ask({ sender: new EventEmitter(), senderFrame: { parent: null } })).toThrow();
});

test('a window that was sent to an empty page comes back', () => {
  window.webContents.emit('did-navigate', {}, 'about:blank');
  expect(window.loadURL.mock.calls).toEqual([
    ['file:///app/index.html'],
    ['file:///app/index.html'],
  ]);
});

test('a page that has crashed is loaded anew', async () => {
  window.webContents.emit('render-process-gone', {}, { reason: 'clean-exit' });
  window.webContents.emit('render-process-gone', {}, { reason: 'oom' });
  await expect.poll(() => window.loadURL.mock.calls.length).toBe(2);
});
