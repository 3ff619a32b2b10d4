/** "auto" follows the device. */
type ThemePref = 'auto' | 'dark' | 'light';

const KEY = 'bvl.theme';

export const THEMES = [
  ['auto', '📱 Match my device', 'Dark or light, the same as your phone or computer'],
  ['dark', '🌙 On', 'Always dark'],
  ['light', '☀️ Off', 'Always light'],
] as const;

export const THEME_LABEL = { auto: 'Matches your device', dark: 'On', light: 'Off' } as const;

export function themePref(): ThemePref {
  try {
    const kept = localStorage.getItem(KEY);
    return kept === 'dark' || kept === 'light' ? kept : 'auto';
  } catch {
    return 'auto';
  }
}

/** Keeps the choice on this device and shows it; true when the page is light now. */
export function setTheme(pref: ThemePref): boolean {
  try {
    if (pref === 'auto') localStorage.removeItem(KEY);
    else localStorage.setItem(KEY, pref);
  } catch {
    // It holds until the page is closed.
  }
  return applyTheme(pref);
}

/** Puts the whole page in its dark or light look; true when that is light. */
export function applyTheme(pref: ThemePref = themePref()): boolean {
  if (typeof document === 'undefined') return false;
  const light = pref === 'light' || (pref === 'auto' && !!lightDevice()?.matches);
  const root = document.documentElement;
  root.classList.toggle('vs-light', light);
  root.dataset.vsTheme = light ? 'light' : 'dark';
  dispatchEvent(new CustomEvent('bvl-theme', { detail: { light, pref } }));
  return light;
}

/** Before the first paint, so that no page flashes in the other look. */
export function startTheme(): void {
  applyTheme();
  lightDevice()?.addEventListener('change', () => {
    if (themePref() === 'auto') applyTheme('auto');
  });
}

function lightDevice(): MediaQueryList | null {
  return globalThis.matchMedia?.('(prefers-color-scheme: light)') ?? null;
}
