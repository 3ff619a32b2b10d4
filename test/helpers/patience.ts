/** How long a test waits for anything. Only what will never come takes this long, however busy the machine is. */
export const PATIENCE_MS = 60_000;
