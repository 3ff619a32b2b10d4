/*
 * Answers the page's requests about the connection to Studio. Requests that act first wait for
 * `studio` or `engines` to finish and then read the state anew through `info`, so their answer
 * already shows the outcome.
 */
import type { Handlers } from '../../../common/bridge';
import type { ConnInfo } from '../../../common/connection';
import type { EngineManager } from '../engine-manager';
import { studioRunning } from './find-studio';
import type { Studio } from './studio';

interface StudioHandlerServices {
  studio: Studio;
  engines: EngineManager;
  isBuilding(): boolean;
}

export function studioHandlers({ studio, engines, isBuilding }: StudioHandlerServices) {
  const info = (): ConnInfo => studio.connInfo(engines.state());
  return {
    'conn-state': info,

    connect: async () => {
      // A new connection ends the live one, and with it the Build that the player paid for.
      const inUse = isBuilding() && studio.conn.connected;
      // A Build whose connection is already lost does not block this, since there is nothing left
      // to end.
      if (engines.engine === 'roblox' && !inUse) await studio.auto.reconnectNow();
      engines.readySandbox();
      return info();
    },

    'studio-check': async () => {
      if (engines.engine === 'roblox') {
        await studio.check();
        studio.pushConn();
      }
      return info();
    },

    'studio-running': () => studioRunning(),
  } satisfies Partial<Handlers>;
}
