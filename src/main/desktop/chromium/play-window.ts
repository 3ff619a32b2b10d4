import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { PlayWindow, PlayWindowOptions } from '../desktop';
import { isInMemory } from '../in-memory';
import { askedFor, documentUrl, NOWHERE, PEER_TRAFFIC } from '../sealed';
import { type Browser, startBrowser } from './browser';
import type { Session } from './devtools';
import { startPage } from './window';

/** Only a browser of its own can be cut off as a whole; its profile goes with it. */
const SEALED = [
  `--proxy-server=${NOWHERE.proxy}`,
  `--proxy-bypass-list=${NOWHERE.bypass}`,
  `--webrtc-ip-handling-policy=${PEER_TRAFFIC}`,
  '--host-resolver-rules=MAP * ~NOTFOUND',
];

export interface BrowserPlayWindow extends PlayWindow {
  readonly browser: Browser;
  bringToFront(): void;
}

export async function openPlayWindow(
  options: PlayWindowOptions,
  headless: boolean,
): Promise<BrowserPlayWindow> {
  const profile = mkdtempSync(join(tmpdir(), 'brimvale-play-'));
  const browser = startBrowser({
    profile,
    // Not the game's name: it may hold markup.
    start: startPage({ ...options, title: '' }),
    width: options.width,
    height: options.height,
    headless,
    switches: SEALED,
  });
  browser.ended.then(() => removeProfile(profile));
  let page: Session;
  try {
    page = await show(browser, options, headless);
  } catch (error) {
    await browser.close();
    throw error;
  }
  return {
    browser,
    close: () => void browser.close(),
    bringToFront: () => quietly(page.send('Page.bringToFront')),
  };
}

/** At once: the application may be about to end. Helper processes may write to it a moment longer. */
function removeProfile(profile: string): void {
  try {
    rmSync(profile, { recursive: true, force: true, maxRetries: 10 });
  } catch (error) {
    console.error(error);
  }
}

async function show(
  browser: Browser,
  options: PlayWindowOptions,
  headless: boolean,
): Promise<Session> {
  const root = browser.devTools.browser;
  const url = documentUrl(options.html);
  root.on('Fetch.requestPaused', ({ requestId, request, resourceType }) => {
    const own = resourceType === 'Document' ? request.url === url : isInMemory(request.url);
    const decided = own
      ? root.send('Fetch.continueRequest', { requestId })
      : root.send('Fetch.failRequest', { requestId, errorReason: 'Aborted' });
    decided.catch(() => {});
  });
  await root.send('Fetch.enable', { patterns: [{ urlPattern: '*' }] });
  // A page can save files without a click of the player.
  await root.send('Browser.setDownloadBehavior', { behavior: 'deny' });

  const { page, pageId } = await firstPage(browser);
  const load = (to = url) => quietly(page.send('Page.navigate', { url: to }));
  page.on('Page.frameNavigated', ({ frame }) => {
    // Addresses without a request, such as about:blank, can only be left again.
    if (frame.id === pageId && frame.url !== url) load();
  });
  // A page must not keep its window from closing, nor wait for an answer that nobody can give.
  page.on('Page.javascriptDialogOpening', ({ type, defaultPrompt }) => {
    if (type !== 'beforeunload' && !headless) return;
    quietly(
      page.send('Page.handleJavaScriptDialog', { accept: true, promptText: defaultPrompt ?? '' }),
    );
  });
  reportErrors(page, (message) => {
    const asked = askedFor(message, url);
    // What the game saves just before is on its way.
    if (asked) quietly(page.send('Runtime.evaluate', { expression: '0' }).then(() => load(asked)));
    else options.onError(message);
  });
  await Promise.all([
    page.send('Page.enable'),
    page.send('Runtime.enable'),
    page.send('Log.enable'),
    page.send('Page.addScriptToEvaluateOnNewDocument', {
      source: `addEventListener('DOMContentLoaded', () => { document.title = ${JSON.stringify(options.title)}; })`,
      worldName: 'title',
    }),
    // On a busy computer it comes after the order that pages are to wait.
    page.send('Runtime.runIfWaitingForDebugger'),
  ]);
  load();
  return page;
}

/** The page that the browser started with. Every further one is closed before it loads anything. */
function firstPage({ devTools, close }: Browser): Promise<{ page: Session; pageId: string }> {
  const root = devTools.browser;
  return new Promise((resolve, reject) => {
    let pageId = '';
    root.on('Target.attachedToTarget', ({ sessionId, targetInfo: { type, targetId } }) => {
      const session = devTools.session(sessionId);
      if (type !== 'page' || pageId) {
        if (pageId) quietly(root.send('Target.closeTarget', { targetId }));
        quietly(session.send('Runtime.runIfWaitingForDebugger'));
      } else {
        pageId = targetId;
        resolve({ page: session, pageId });
      }
    });
    root.on('Target.detachedFromTarget', ({ targetId }) => {
      if (targetId === pageId) void close();
    });
    const attach = { autoAttach: true, waitForDebuggerOnStart: true, flatten: true };
    root.send('Target.setAutoAttach', attach).catch(reject);
  });
}

/** All that Electron calls a console message of the error level. */
function reportErrors(page: Session, report: (message: string) => void): void {
  page.on('Runtime.exceptionThrown', ({ exceptionDetails: { text, exception } }) => {
    const [first] = String(exception?.description ?? exception?.value ?? '').split('\n');
    report(`${text} ${first}`.trim());
  });
  page.on('Runtime.consoleAPICalled', ({ type, args }) => {
    if (type === 'error') report(args.map((arg) => arg.value ?? arg.description).join(' '));
  });
  page.on('Log.entryAdded', ({ entry }) => {
    if (entry.level === 'error') report(entry.text);
  });
}

/** The window may close at any moment, and then there is nothing left to do. */
function quietly(work: Promise<unknown>): void {
  work.catch(() => {});
}
