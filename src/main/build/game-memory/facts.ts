import { readFileSync } from 'node:fs';
import { clip } from '../../../common/cut';
import { appFile } from '../../app-files';
import { type FileSandbox, type ListingEntry, runLuau, type ToolConnection } from '../../engines';

/** A Roblox place as Studio shows it now. */
export interface PlaceScan {
  /** 0 while the place was never published. */
  placeId: number;
  name: string;
  objects: string[];
  scripts: string[];
  /** The ids of the Undo steps that lie in it. */
  steps: string[];
  /** What a game of the small builder keeps there of itself; empty without one. */
  settings: string;
}

/** It takes Studio a moment; when it is silent, the last place seen will do, for a child waits. */
const SCAN_MS = 5000;
const FACTS_MAX = 25;
const ENTRIES_MAX = 2000;

/** Reads the open place with one tool call; null when Studio cannot tell. */
export async function robloxScan(conn: ToolConnection | null): Promise<PlaceScan | null> {
  const script = readFileSync(appFile('resources', 'luau', 'place-scan.luau'), 'utf8');
  const { ok, text } = await runLuau(conn, script, SCAN_MS);
  const json = ok && /BVL_SCAN (\{.*\})/s.exec(text)?.[1];
  if (!json) return null;
  try {
    const { placeId, name, objects, scripts, steps, settings } = JSON.parse(json);
    return {
      placeId: typeof placeId === 'number' ? placeId : 0,
      name: clip(name, 80) || 'Place',
      objects: Array.isArray(objects) ? objects : [],
      scripts: Array.isArray(scripts) ? scripts : [],
      steps: Array.isArray(steps) ? steps : [],
      settings: typeof settings === 'string' ? settings : '',
    };
  } catch {
    return null;
  }
}

export function godotFacts(sandbox: FileSandbox): Pick<PlaceScan, 'objects' | 'scripts'> | null {
  try {
    const entries: ListingEntry[] = [];
    sandbox.walk(sandbox.ensureRoot(), entries, ENTRIES_MAX);
    const named = (end: RegExp) =>
      entries
        .filter(({ type, path }) => type === 'file' && end.test(path))
        .map(({ path }) => path)
        .slice(0, FACTS_MAX);
    return { objects: named(/\.tscn$/i), scripts: named(/\.gd$/i) };
  } catch {
    return null;
  }
}

const INSTALLED =
  /^###\s+(\w+):\s*(?:installed\b|wrote res:|res:\/\/.+ is already in the project)/gm;

/** The ids of the recipes that a turn put into the game, by what the recipe tool said. */
export function recipesFrom(toolTexts: readonly string[]): string[] {
  const ids = toolTexts.flatMap((text) => [...text.matchAll(INSTALLED)].map((found) => found[1]!));
  return [...new Set(ids)];
}
