import { EventEmitter } from 'node:events';
import { expect, test } from 'vitest';
import type { PageGuard } from '../desktop';
import type { Session } from './devtools';
import { Frames } from './frames';
import { guardRequests } from './request-guard';

test('a request that overtakes the news of its document is judged by that document', async () => {
  const sent: string[] = [];
  const session = (answers: Record<string, () => void> = {}) =>
    Object.assign(new EventEmitter(), {
      send: async (method: string) => {
        sent.push(method);
        answers[method]?.();
      },
    });
  const browser = session();
  const page = session({
    // The page's process tells of the document before it answers anything that came later.
    'Page.getFrameTree': () =>
      page.emit('Page.frameNavigated', { frame: { id: 'player', url: 'https://player/' } }),
  });

  const frames = new Frames(() => {});
  frames.follow(page as unknown as Session);
  const guard: PageGuard = {
    allowed: ({ frame }) => frame?.url === 'https://player/',
    headers: ({ requestHeaders = {} }) => requestHeaders,
    permitted: () => false,
  };
  await guardRequests(browser as unknown as Session, frames, guard, () => true);

  const ask = async (frameId: string) => {
    sent.length = 0;
    browser.emit('Fetch.requestPaused', {
      requestId: '1',
      request: { url: 'https://cdn/script.js', headers: {} },
      frameId,
      resourceType: 'Script',
    });
    await expect.poll(() => sent.at(-1)).toMatch(/^Fetch/);
    return sent.at(-1);
  };
  expect(await ask('player')).toBe('Fetch.continueRequest');
  expect(await ask('another')).toBe('Fetch.failRequest');
});
