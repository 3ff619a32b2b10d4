import type { Handlers } from '../../../common/bridge';
import { BUSY } from '../../../common/build';
import type { WebMode, WebSession } from './web-mode';

interface WebModeServices {
  web: Pick<WebMode<WebSession>, 'state' | 'importHtml' | 'play'>;
  isBuilding(): boolean;
  /** Closes the web game and gives the game before it a new conversation. */
  leaveWeb(): void;
  /** Puts the game that was just imported into My games. */
  keepGame(): Promise<unknown>;
}

export function webModeHandlers({ web, isBuilding, leaveWeb, keepGame }: WebModeServices) {
  return {
    'web-state': () => web.state(),

    'web-import': async (html, name) => {
      if (isBuilding()) return BUSY;
      const reply = await web.importHtml(html, name);
      // The page has its answer first.
      if (reply.ok) setImmediate(() => keepGame().catch(() => {}));
      return reply;
    },

    'web-play': () => web.play(),

    'web-close': () => {
      if (isBuilding()) return BUSY;
      leaveWeb();
      return { ok: true };
    },
  } satisfies Partial<Handlers>;
}
