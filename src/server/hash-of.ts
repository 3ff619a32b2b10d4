import { createHash } from 'node:crypto';

/** How a token or key is written in the store, which holds none that opens anything. */
export function hashOf(secret: string): string {
  return createHash('sha256').update(secret).digest('hex');
}
