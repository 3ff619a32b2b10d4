const KEY = 'bvl.watch.v1';

/** A playlist that an older version kept on this device. */
interface DeviceList {
  name?: string;
  vids: { id: string }[];
}

/** Those that were not moved to the account yet. */
export function deviceLists(): DeviceList[] {
  const { lists, moved } = read();
  if (!Array.isArray(lists) || moved) return [];
  return lists.filter((list) => Array.isArray(list?.vids) && list.vids.length > 0);
}

export function markMoved(): void {
  try {
    localStorage.setItem(KEY, JSON.stringify({ ...read(), moved: Date.now() }));
  } catch {
    // They are offered once more.
  }
}

function read(): { lists?: DeviceList[]; moved?: number } {
  try {
    const kept = JSON.parse(localStorage.getItem(KEY) ?? '{}');
    return kept && typeof kept === 'object' ? kept : {};
  } catch {
    return {};
  }
}
