const KEY = 'bvl.socialShare';
/** The docked panel's part of the window, in percent. */
export const SHARE = { min: 20, max: 80, first: 80 };

const LEAST_BUILD = 360;
const LEAST_SOCIAL = 320;
const ROOMY_BUILD = 700;

/** How wide the docked panel is in a window of this width, when the player wants this share of it. */
export function splitSizes(width: number, share: number) {
  const half = Math.floor(width / 2);
  const most = width - Math.min(LEAST_BUILD, half);
  const wanted = Math.min(most, (width * share) / 100);
  const panel = Math.round(Math.max(Math.min(LEAST_SOCIAL, half), wanted));
  return {
    panel,
    shown: Math.round((panel / width) * 100),
    /** Build has no room left for what it can do without. */
    compact: width - panel < ROOMY_BUILD,
  };
}

export function clampShare(share: number): number {
  return Math.min(SHARE.max, Math.max(SHARE.min, Math.round(share)));
}

export function storedShare(): number {
  try {
    const stored = localStorage.getItem(KEY);
    const share = Number(stored);
    return stored && share >= SHARE.min && share <= SHARE.max ? share : SHARE.first;
  } catch {
    return SHARE.first;
  }
}

export function storeShare(share: number): void {
  try {
    localStorage.setItem(KEY, String(share));
  } catch {
    // It holds until the window closes.
  }
}
