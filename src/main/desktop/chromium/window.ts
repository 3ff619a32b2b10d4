import { pathToFileURL } from 'node:url';
import type { EventChannel, Handlers, MessageChannel } from '../../../common/bridge';
import { afterCrash } from '../after-crash';
import { answer } from '../answer';
import type { AppWindow, PageGuard, WindowOptions } from '../desktop';
import type { Browser } from './browser';
import type { DevTools, Session } from './devtools';
import { Frames } from './frames';
import {
  type HostMessage,
  type PackedArgs,
  type PageMessage,
  TO_HOST,
  TO_PAGE,
} from './page-messages';
import { packJpeg } from './picture';
import { guardRequests } from './request-guard';

export interface PageServices {
  handlers: Handlers;
  messages: Record<MessageChannel, () => void>;
  guard: PageGuard | null;
  /** The bridge script, as text. */
  bridge: string;
}

/** The empty page that a window shows until its own page has come. */
export function startPage({
  title,
  backgroundColor,
}: Pick<WindowOptions, 'title' | 'backgroundColor'>): string {
  const text = title.replaceAll('&', '&amp;').replaceAll('<', '&lt;');
  const html = `<title>${text}</title><body style="background:${backgroundColor}">`;
  return `data:text/html,${encodeURIComponent(html)}`;
}

/** The application's window: the first page of a browser that was started for it. */
export class ChromiumWindow implements AppWindow {
  usable = true;
  focused = false;
  private readonly frames: Frames;
  private address = '';
  /** The script world of the page that may call; every other sender is ignored. */
  private world: number | null = null;
  private flashing = false;

  private constructor(
    private readonly devTools: DevTools,
    private readonly page: Session,
    private readonly pageId: string,
    private readonly options: WindowOptions,
    private readonly services: PageServices,
  ) {
    this.frames = new Frames((id, url) => this.showsDocument(id, url));
  }

  static async open(
    { devTools, ended }: Browser,
    options: WindowOptions,
    services: PageServices,
    onClosed: () => void,
  ): Promise<ChromiumWindow> {
    const { browser } = devTools;
    const window = await new Promise<ChromiumWindow>((resolve, reject) => {
      let first: ChromiumWindow | null = null;
      browser.on('Target.attachedToTarget', ({ sessionId, targetInfo }) => {
        const { type, targetId, url } = targetInfo;
        if (type !== 'page') return;
        const page = devTools.session(sessionId);
        if (!first) {
          first = new ChromiumWindow(devTools, page, targetId, options, services);
          resolve(first);
          return;
        }
        if (!url.startsWith('devtools:')) {
          browser.send('Target.closeTarget', { targetId }).catch(() => {});
        }
        // The page that opened it stands still for as long as it waits.
        page.send('Runtime.runIfWaitingForDebugger').catch(() => {});
      });
      // New windows wait, so that a refused one never loads anything.
      const attach = { autoAttach: true, waitForDebuggerOnStart: true, flatten: true };
      browser.send('Target.setAutoAttach', attach).catch(reject);
    });
    const closed = () => {
      window.usable = false;
      onClosed();
    };
    browser.on('Target.detachedFromTarget', ({ targetId }) => {
      if (targetId === window.pageId) closed();
    });
    ended.then(closed);
    await window.load();
    return window;
  }

  bringToFront(): void {
    this.quietly(() => this.page.send('Page.bringToFront'));
  }

  focusPage(): void {
    if (this.focused) this.run('window.focus()');
  }

  /** A browser's taskbar button cannot flash, so the title carries a mark. */
  flash(on: boolean): void {
    if (on === this.flashing) return;
    this.flashing = on;
    this.run(
      on
        ? `document.title = '● ' + document.title`
        : `document.title = document.title.replace(/^● /, '')`,
    );
  }

  send(channel: EventChannel, value: unknown): void {
    this.post({ event: channel, value });
  }

  copyText(text: string): void {
    this.quietly(() =>
      this.page.send('Runtime.evaluate', {
        expression: `navigator.clipboard.writeText(${JSON.stringify(text)})`,
        userGesture: true,
      }),
    );
  }

  async toJpeg(
    picture: Buffer,
    box: { width: number; height: number },
    quality: number,
  ): Promise<Buffer | null> {
    return packJpeg(this.page, this.pageId, picture, box, quality);
  }

  private async load(): Promise<void> {
    const { page } = this;
    page.on('Runtime.executionContextCreated', ({ context: { id, auxData } }) => {
      if (auxData?.isDefault && auxData.frameId === this.pageId) this.world = id;
    });
    page.on('Runtime.bindingCalled', ({ name, payload, executionContextId }) => {
      if (name === TO_HOST && executionContextId === this.world) this.receive(JSON.parse(payload));
    });
    page.on('Inspector.targetCrashed', () => afterCrash(() => this.show(this.address)));
    await Promise.all([
      this.follow(page),
      page.send('Inspector.enable'),
      page.send('Runtime.enable'),
      page.send('Runtime.addBinding', { name: TO_HOST }),
      page.send('Page.addScriptToEvaluateOnNewDocument', { source: this.services.bridge }),
      guardRequests(this.devTools.browser, this.frames, this.services.guard, (frame, url) =>
        this.mayOpen(frame, url),
      ),
      this.centre(),
      // On a busy computer it comes after the order that pages are to wait.
      page.send('Runtime.runIfWaitingForDebugger'),
    ]);
    // Not awaited: the page asks its first questions when its opener has the window in hand.
    this.show(pathToFileURL(this.options.page).href);
  }

  private show(url: string): void {
    this.quietly(async () => {
      const { errorText } = await this.page.send('Page.navigate', { url });
      if (errorText) console.error(`The page could not be opened: ${url} (${errorText})`);
    });
  }

  /** A page or frame with a process of its own, and the frames below it. */
  private async follow(session: Session): Promise<void> {
    this.frames.follow(session);
    session.on('Page.windowOpen', ({ url }) => this.options.onNewWindow(url));
    session.on('Target.attachedToTarget', ({ sessionId, targetInfo }) => {
      const inner = this.devTools.session(sessionId);
      if (targetInfo.type === 'iframe') this.quietly(() => this.follow(inner));
      this.quietly(() => inner.send('Runtime.runIfWaitingForDebugger'));
    });
    await Promise.all([
      session.send('Page.enable'),
      session.send('Target.setAutoAttach', {
        autoAttach: true,
        waitForDebuggerOnStart: true,
        flatten: true,
      }),
    ]);
  }

  private mayOpen(frameId: string, url: string): boolean {
    if (frameId !== this.pageId) return true;
    // The first address is the one that was asked for above, spelled as the browser spells it.
    this.address ||= url;
    return url === this.address;
  }

  private showsDocument(frameId: string, url: string): void {
    // Addresses without a request, such as about:blank, reach no guard.
    if (frameId !== this.pageId || !this.address || url === this.address) return;
    // The empty page of the start can come late; no page can go to such an address by itself.
    if (!/^(?:chrome-error|data):/.test(url)) {
      this.show(this.address);
    }
  }

  private async centre(): Promise<void> {
    const { page, options } = this;
    const { result } = await page.send('Runtime.evaluate', {
      expression:
        '({ x: screen.availLeft, y: screen.availTop, w: screen.availWidth, h: screen.availHeight })',
      returnByValue: true,
    });
    const screen = result.value as { x: number; y: number; w: number; h: number };
    const { windowId } = await page.send('Browser.getWindowForTarget');
    await page.send('Browser.setWindowBounds', {
      windowId,
      bounds: {
        left: screen.x + Math.max(0, Math.round((screen.w - options.width) / 2)),
        top: screen.y + Math.max(0, Math.round((screen.h - options.height) / 2)),
        width: options.width,
        height: options.height,
      },
    });
  }

  private receive(message: PageMessage): void {
    if ('request' in message) void this.answer(message.request, message.channel, message.args);
    else if ('message' in message) this.services.messages[message.message as MessageChannel]?.();
    else this.focusChanged(message.focused);
  }

  private async answer(request: number, channel: string, args: PackedArgs): Promise<void> {
    const reply = await answer(this.services.handlers, channel, Array.from(args));
    this.post({ answer: request, reply });
  }

  private focusChanged(focused: boolean): void {
    this.focused = focused;
    if (focused) this.options.onFocus();
  }

  private post(message: HostMessage): void {
    const text = JSON.stringify(JSON.stringify(message));
    this.run(`${TO_PAGE}(${text})`);
  }

  private run(expression: string): void {
    this.quietly(() => this.page.send('Runtime.evaluate', { expression }));
  }

  /** The window may close at any moment, and then there is nothing left to do. */
  private quietly(work: () => Promise<unknown>): void {
    if (this.usable) work().catch(() => {});
  }
}
