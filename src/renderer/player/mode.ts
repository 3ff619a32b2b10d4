const KEY = 'bvl.music.v1';

export type Repeat = 'off' | 'all' | 'one';

/** How queues play; kept on this device. */
export interface Mode {
  shuffle: boolean;
  repeat: Repeat;
}

export function repeatOf(value: unknown): Repeat {
  return value === 'all' || value === 'one' ? value : 'off';
}

export function readMode(): Mode {
  try {
    const { shuffle, repeat } = JSON.parse(localStorage.getItem(KEY) ?? '{}');
    return { shuffle: shuffle === true, repeat: repeatOf(repeat) };
  } catch {
    return { shuffle: false, repeat: 'off' };
  }
}

export function storeMode(mode: Mode): void {
  try {
    localStorage.setItem(KEY, JSON.stringify(mode));
  } catch {
    // It holds until the page is loaded anew.
  }
}
