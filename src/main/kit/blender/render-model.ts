import type { Kit, KitModelResult } from '../kit-build';
import { KitError } from '../kit-error';
import { validate } from '../model/validate';
import { sha256, stableJson } from '../stable-json';

/** Makes a model of a description, with the player's own Blender. */
export async function renderModel(description: unknown, kit: Kit): Promise<KitModelResult> {
  const spec = validate(description);
  const { models, renders } = kit.state;
  const made = models.get(renders.get(sha256(stableJson(spec))) ?? '');
  if (made) return { ...made.result, reused: true };
  throw new KitError('Blender is not configured for this PC.');
}
