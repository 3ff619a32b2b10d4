import type { ToolResult } from '../tool-connection';

/** An open window of Roblox Studio, with a place in it. */
export interface StudioWindow {
  id: string;
  name: string;
  /** The one that the player used last. */
  active: boolean;
}

type Fields = Record<string, unknown>;

const LIST_IDS = ['id', 'studio_id', 'studioId', 'instance_id', 'instanceId'];
/** An object outside a list may have an instance's id without being a window. */
const OWN_IDS = LIST_IDS.slice(0, 3);
const NAMES = ['name', 'title', 'place', 'placeName'];
const ACTIVE = ['active', 'focused', 'selected', 'isActive', 'current'];
const DEEPEST = 4;
const TEXT_ENTRY =
  /(?<![a-z_])["']?(?:studio_)?id["']?\s*[:=]\s*["']?([\w.:{}-]+)(?:.*?(?<![a-z_])["']?name["']?\s*[:=]\s*["']?([^"',}\n]*))?/gi;

/** Reads Studio's list of windows, which comes as JSON of several shapes or as plain lines. */
export function parseStudios(result: ToolResult): StudioWindow[] {
  const found = new Map<string, StudioWindow>();
  const add = (entry: Fields) => {
    const id = String(firstOf(entry, LIST_IDS));
    if (found.has(id)) return;
    const name = String(firstOf(entry, NAMES) ?? '');
    found.set(id, { id, name, active: ACTIVE.some((key) => entry[key] === true) });
  };
  const walk = (value: unknown, depth: number, ids: string[]) => {
    if (typeof value !== 'object' || value === null || depth > DEEPEST) return;
    if (Array.isArray(value)) {
      for (const item of value) walk(item, depth + 1, LIST_IDS);
    } else if (firstOf(value as Fields, ids) !== undefined) {
      add(value as Fields);
    } else {
      for (const item of Object.values(value)) walk(item, depth + 1, OWN_IDS);
    }
  };

  walk(result.structuredContent, 0, OWN_IDS);
  for (const item of result.content ?? []) {
    if (item.type !== 'text') continue;
    const text = String(item.text).trim();
    try {
      walk(JSON.parse(text), 0, OWN_IDS);
    } catch {
      for (const [, id, name] of text.matchAll(TEXT_ENTRY)) add({ id, name: name?.trim() });
    }
  }
  return [...found.values()];
}

export function pickStudio(windows: StudioWindow[]): StudioWindow | undefined {
  return windows.find(({ active }) => active) ?? windows[0];
}

function firstOf(entry: Fields, keys: string[]): unknown {
  return keys.map((key) => entry[key]).find((value) => (value ?? '') !== '');
}
