import type { Desktop } from './desktop';
export function openElectron(): Desktop {
  throw new Error('soon');
}
