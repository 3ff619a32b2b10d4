import { afterAll, afterEach, beforeAll, expect } from 'vitest';
import type { ServerRecord, ServerReply } from '../../src/common/server-reply';
import { socialCall } from '../../src/main/social/social-call';
import type { MountOptions, SocialController } from '../../src/renderer/social';
import type { ViewName } from '../../src/renderer/social/panel';
import { type Host, type PageBrowser, startPageBrowser, type TestPage } from './page';

/** Answers "GET /social/me" and its like: a person of the local server, or `replies()`. */
export type Ask = (request: string, body?: object) => Promise<{ status: number; j: unknown }>;

export interface PanelPlace {
  view?: ViewName;
  layout?: 'dock' | 'page' | 'full';
  /** The window, which the panel fills. */
  width?: number;
  height?: number;
  /** What the host passes besides. */
  options?: Pick<MountOptions, 'phone' | 'secret'>;
  device?: Partial<Host['device']>;
  clock?: boolean;
}

export interface TestPanel extends TestPage {
  /** What the panel asked for, as "POST /social/poke", with what it sent. */
  asked: [request: string, body?: unknown][];
  /** What its host was asked to do: "open", "copy", "makeGame". */
  host: [name: string, value?: unknown][];
  /** How many new things the host was told of, each time. */
  unread: number[];
  /** Does something with the panel's controller, inside the page. */
  control<T, V = undefined>(
    act: (panel: SocialController, value: V) => T | Promise<T>,
    value?: V,
  ): Promise<T>;
  close(): Promise<void>;
}

declare const window: {
  BvlSocial: { mount(host: Element, options: object): SocialController };
  askPanel(path: string, options?: object): Promise<ServerReply>;
  tellPanel(name: string, value?: unknown): Promise<boolean>;
  tellUnread(count: number): void;
  panel: SocialController;
};

type Given = object | ((body?: Record<string, unknown>) => object | Promise<object>);

const ME = {
  username: 'mia',
  display_name: 'Mia',
  avatar: { c: 3, f: 1 },
  access: { age: 'teen', friends: true, messages: true, pokes: true, groups: true },
};

/**
 * Replies that the test chooses, by request. A status other than 200 stands in `status`; what is not
 * there gets 404.
 */
export function replies(given: Record<string, Given>): Ask {
  const all: Record<string, Given> = {
    'GET /social/me': ME,
    'GET /social/config': { media: true, reactions: ['like'] },
    'GET /social/poll': () => ({ unread: 0, requests: 0, now: Date.now(), access: ME.access }),
    ...given,
  };
  return async (request, body) => {
    const answer = all[request] ?? all[request.replace(/\?.*$/, '')];
    if (!answer) return { status: 404, j: { error: `No reply to ${request}` } };
    const made = await (typeof answer === 'function' ? answer(body as never) : answer);
    const { status, ...j } = made as { status?: unknown };
    // Some records have a word of that name.
    return typeof status === 'number' ? { status, j } : { status: 200, j: made };
  };
}

/**
 * Gives the tests of one file a browser, and opens social panels on pages of their own. After a test they
 * close, and none may have had a problem.
 */
export function usePanels(): (ask: Ask, place?: PanelPlace) => Promise<TestPanel> {
  let browser: PageBrowser;
  const panels: TestPanel[] = [];
  beforeAll(async () => {
    browser = await startPageBrowser();
  });
  afterEach(async () => {
    const opened = panels.splice(0);
    for (const panel of opened) await panel.close();
    expect(opened.flatMap(({ problems }) => problems)).toEqual([]);
  });
  afterAll(() => browser?.closePages());

  return async (ask, place) => {
    const panel = await openPanel(browser, ask, place);
    panels.push(panel);
    return panel;
  };
}

async function openPanel(
  browser: PageBrowser,
  ask: Ask,
  place: PanelPlace = {},
): Promise<TestPanel> {
  const {
    view = 'feed',
    layout = 'dock',
    width = 380,
    height = 760,
    options,
    device,
    clock,
  } = place;
  const test = await browser.open(undefined, { size: { width, height }, device, clock });
  const asked: TestPanel['asked'] = [];
  const host: TestPanel['host'] = [];
  await test.page.exposeFunction(
    'askPanel',
    async (path: string, options: { method?: string; body?: object } = {}) => {
      const request = `${options.method ?? 'GET'} ${path}`;
      asked.push(options.body ? [request, options.body] : [request]);
      const call = async () => {
        const { status, j } = await ask(request, options.body);
        return { ok: status < 400, status, j: j as ServerRecord, stale: false };
      };
      // What the main process refuses gets no answer here, either.
      return socialCall({ call, token: 'token' }, path, options);
    },
  );
  await test.page.exposeFunction('tellPanel', (name: string, value?: unknown) => {
    host.push(value === undefined ? [name] : [name, value]);
    return true;
  });
  const unread: number[] = [];
  await test.page.exposeFunction('tellUnread', (count: number) => unread.push(count));
  await test.page.evaluate(
    ([startView, how, more]) => {
      const place = document.createElement('div');
      // The page has a panel of its own, too.
      place.id = 'tested';
      place.style.cssText = 'position: fixed; inset: 0; z-index: 9';
      document.body.append(place);
      return new Promise<void>((drawn) => {
        window.panel = window.BvlSocial.mount(place, {
          onRender: () => drawn(),
          layout: how,
          startView,
          visible: true,
          ...more,
          call: window.askPanel,
          open: (address: string) => window.tellPanel('open', address),
          copy: (text: string) => window.tellPanel('copy', text),
          onUnread: window.tellUnread,
          onMakeGame: () => window.tellPanel('makeGame'),
          onMyGames: () => window.tellPanel('myGames'),
        });
      });
    },
    [view, layout, options] as const,
  );
  return {
    ...test,
    asked,
    host,
    unread,
    control: async (act, value) =>
      (await test.page.evaluate(`(${act})(window.panel, ${JSON.stringify(value)})`)) as Awaited<
        ReturnType<typeof act>
      >,
    close: () => test.page.close(),
  };
}
