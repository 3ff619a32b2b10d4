const PAUSE_MS = 1000;

/** Loads a page anew that has crashed. One that crashes each time must not keep the computer busy. */
export function afterCrash(load: () => void): void {
  console.error('The page has crashed and is loaded anew.');
  setTimeout(load, PAUSE_MS);
}
