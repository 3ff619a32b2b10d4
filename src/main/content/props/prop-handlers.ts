import type { Handlers } from '../../../common/bridge';
import { BUSY } from '../../../common/build';
import type { EngineManager, NewPlaceGate, ToolConnection } from '../../engines';
import { getProp, insertProp, listProps } from './insert-prop';

interface PropServices {
  engines: Pick<EngineManager, 'engine'>;
  studio: ToolConnection;
  newPlace: Pick<NewPlaceGate, 'refusal'>;
  isBuilding(): boolean;
  /** Keeps Builds out until the answer is called; null when one runs. */
  holdBuilds(): (() => void) | null;
}

/** A prop stands in Studio's own undo list alone: neither Undo nor the game's memory knows of it. */
export function propHandlers({ engines, studio, newPlace, isBuilding, holdBuilds }: PropServices) {
  return {
    'list-props': () => listProps(),
    'insert-prop': async (id) => {
      const name = String(id ?? '');
      const refusal = newPlace.refusal(engines.engine);
      if (refusal) return refusal;
      if (isBuilding()) return BUSY;
      if (engines.engine !== 'roblox') {
        return { ok: false, text: 'Props are Roblox only for now.' };
      }
      if (!getProp(name)) return { ok: false, text: 'Unknown prop.' };
      const release = holdBuilds();
      if (!release) return BUSY;
      return insertProp(studio, name).finally(release);
    },
  } satisfies Partial<Handlers>;
}
