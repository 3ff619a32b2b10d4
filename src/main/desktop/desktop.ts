import type { EventChannel, Handlers, MessageChannel } from '../../common/bridge';

/**
 * The desktop as the application sees it: one window with its page, and what the system around it
 * offers. The hosts behind it hold no rule of the application; every decision comes from outside.
 */
export interface Desktop {
  readonly name: 'electron' | 'chromium';
  readonly folders: DesktopFolders;
  /** The installed application, not a development copy. */
  readonly installed: boolean;

  /** False when another copy already runs on this user-data folder; that copy is told. */
  lock(onSecondStart: () => void): Promise<boolean>;
  setAppId(id: string): void;
  whenReady(run: () => void | Promise<void>): void;
  /**
   * Runs once, whichever comes first: the last window closed, a signal, an update's restart, the end
   * of the session. The process ends when it has settled.
   */
  onShutDown(run: () => Promise<void>): void;
  quit(): void;

  /** The page's requests and messages. Accepted from the application's own top page only. */
  serve(handlers: Handlers, messages: Record<MessageChannel, () => void>): void;
  /** Judges every request and permission of the page and its frames. Installed before the window. */
  guardPage(guard: PageGuard): void;
  openWindow(options: WindowOptions): Promise<AppWindow>;
  /**
   * Opens a document in a window of its own that is sealed from everything else: it has no network,
   * no lasting storage, no permission and no bridge, and it can never leave its document.
   */
  openPlayWindow(options: PlayWindowOptions): Promise<PlayWindow>;

  readonly dialogs: Dialogs;
  /** Opens an address in the system's own browser. The caller has judged it; a failure is only logged. */
  openLink(url: string): Promise<void>;
  /** Opens a folder in the system's file manager; answers an error text, or an empty one. */
  openFolder(path: string): Promise<string>;
  /** Opens the system's file manager with this file selected, or at least with its folder. */
  showFile(path: string): void;
  copyText(text: string): void;
  readonly secrets: SecretStore;
  readonly pictures: PictureTools;
}

export interface DesktopFolders {
  readonly userData: string;
  readonly home: string;
  readonly documents: string;
  readonly pictures: string;
}

export interface WindowOptions {
  width: number;
  height: number;
  title: string;
  backgroundColor: string;
  icon: string;
  /** The document of the page, an absolute path. */
  page: string;
  onFocus(): void;
  /** The page asked to open a new window; none ever opens. */
  onNewWindow(url: string): void;
}

export interface AppWindow {
  /** It exists and has not been destroyed. On any other window nothing may be done. */
  readonly usable: boolean;
  readonly focused: boolean;
  /** Restores it if minimised, shows it and gives it the focus. */
  bringToFront(): void;
  /** Gives the page keyboard focus, without raising the window. */
  focusPage(): void;
  flash(on: boolean): void;
  send(channel: EventChannel, value: unknown): void;
}

export interface PlayWindowOptions {
  width: number;
  height: number;
  title: string;
  backgroundColor: string;
  /** The whole document. */
  html: string;
  /** Each error that the document leaves in its console. */
  onError(message: string): void;
}

export interface PlayWindow {
  /** Does nothing when the player has closed it. */
  close(): void;
}

/** A frame of the page. Reading it may throw when the frame has gone. */
export interface PageFrame {
  readonly url: string;
  readonly parent: PageFrame | null;
}

export interface PageRequest {
  url: string;
  frame?: PageFrame | null;
  requestHeaders?: Record<string, string>;
}

export interface PermissionRequest {
  /** The name that the web platform gives it, such as "media", "fullscreen" or "geolocation". */
  permission: string;
  /** The asking frame's address. */
  url: string;
  /** The asking frame is the window's own top page. */
  ownPage: boolean;
}

/** Not asked about what the page holds in memory (`data:` and `blob:` addresses). */
export interface PageGuard {
  allowed(request: PageRequest): boolean;
  /** The headers to send in place of the request's own. */
  headers(request: PageRequest): Record<string, string>;
  permitted(request: PermissionRequest): boolean;
}

export interface FileFilter {
  name: string;
  extensions: string[];
}

/** Each opens over the window and gives the keyboard back to the page when it closes. Null: cancelled. */
export interface Dialogs {
  openFile(options: {
    title: string;
    filters?: FileFilter[];
    startIn?: string;
  }): Promise<string | null>;
  chooseFolder(options: { title: string; startIn?: string }): Promise<string | null>;
}

/** The operating system's secure string storage. */
export interface SecretStore {
  available(): boolean;
  encrypt(text: string): Buffer;
  /** Throws when the bytes were not made by this user on this computer. */
  decrypt(bytes: Buffer): string;
}

export interface PictureTools {
  /**
   * Shrinks a PNG or JPEG picture to fit the box (it never grows) and packs it as JPEG, with a quality
   * of up to 100; null when it is no such picture.
   */
  toJpeg(
    picture: Buffer,
    box: { width: number; height: number },
    quality: number,
  ): Promise<Buffer | null>;
}
