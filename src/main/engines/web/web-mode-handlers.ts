import type { Handlers } from '../../../common/bridge';
import { BUSY } from '../../../common/build';
import type { WebMode, WebSession } from './web-mode';

export interface WebModeServices {
  web: Pick<WebMode<WebSession>, 'state' | 'importHtml' | 'play'>;
  isBuilding(): boolean;
  /** Closes the web game and gives the game before it a new conversation. */
  leaveWeb(): void;
}

export function webModeHandlers({ web, isBuilding, leaveWeb }: WebModeServices) {
  return {
    'web-state': () => web.state(),

    'web-import': async (html, name) => (isBuilding() ? BUSY : web.importHtml(html, name)),

    'web-play': () => web.play(),

    'web-close': () => {
      if (isBuilding()) return BUSY;
      leaveWeb();
      return { ok: true };
    },
  } satisfies Partial<Handlers>;
}
