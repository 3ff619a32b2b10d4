import type { Handlers } from '../../common/bridge';
import { testKey } from './key-check';

interface AiServices {
  /** Only the product's owner may build with a key of their own. */
  canUseOwnKey(): boolean;
}

export function aiHandlers({ canUseOwnKey }: AiServices) {
  return {
    'test-key': async (key) =>
      canUseOwnKey() ? testKey(key) : { ok: false, message: 'This setting is not available.' },
  } satisfies Partial<Handlers>;
}
