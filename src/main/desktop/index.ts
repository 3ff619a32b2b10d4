import type { Desktop } from './desktop';

export type * from './desktop';
export { hasDisplay } from './has-display';

/**
 * The desktop shell: Electron for the players, an installed browser for those who build Brimvale.
 * It never waits for the shell to be ready, so a main module may await it while it loads.
 */
export async function openDesktop(): Promise<Desktop> {
  // Imported on demand: outside Electron its package would try to download the program.
  if (process.versions.electron) return (await import('./electron')).openElectron();
  return (await import('./chromium')).openChromium();
}
