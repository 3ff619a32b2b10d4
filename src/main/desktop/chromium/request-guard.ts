import type { PageGuard, PageRequest } from '../desktop';
import { isInMemory } from '../in-memory';
import type { Session } from './devtools';
import type { Frames } from './frames';

/**
 * Puts every request of a browser before the guard: those of frames and workers too, and each step of
 * a redirect. The top page itself stays the one that was opened.
 */
export async function guardRequests(
  browser: Session,
  frames: Frames,
  guard: PageGuard | null,
  mayOpen: (frameId: string, url: string) => boolean,
): Promise<void> {
  browser.on('Fetch.requestPaused', async ({ requestId, request, frameId, resourceType }) => {
    const refuse = (errorReason: 'Aborted' | 'BlockedByClient') =>
      browser.send('Fetch.failRequest', { requestId, errorReason });
    try {
      // An aborted navigation leaves the page as it is; any other refusal would put an error page there.
      if (resourceType === 'Document' && !mayOpen(frameId, request.url)) {
        return await refuse('Aborted');
      }
      const asked = (): PageRequest => ({
        url: request.url,
        frame: frames.get(frameId),
        requestHeaders: request.headers,
      });
      if (guard && !isInMemory(request.url) && !guard.allowed(asked())) {
        await frames.catchUp();
        if (!guard.allowed(asked())) return await refuse('BlockedByClient');
      }
      const headers = changed(request.headers, guard?.headers(asked()));
      await browser.send('Fetch.continueRequest', { requestId, ...(headers && { headers }) });
    } catch {
      // The request has gone with its frame, or the guard failed on it: it must not pass.
      refuse('BlockedByClient').catch(() => {});
    }
  });
  await browser.send('Fetch.enable', { patterns: [{ urlPattern: '*' }] });
}

/** The headers to send as the browser wants them; undefined when they are the request's own. */
function changed(own: Record<string, string>, wanted: Record<string, string> = own) {
  if (JSON.stringify(own) === JSON.stringify(wanted)) return undefined;
  return Object.entries(wanted).map(([name, value]) => ({ name, value }));
}
