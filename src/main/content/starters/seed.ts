import { lstatSync } from 'node:fs';
import { join } from 'node:path';
import { BASE_3D, EMPTY_2D, getStarter, STARTERS } from './starters';
import { withOwnUserFolder } from './user-folder';

/** What a starter needs of the sandbox of a game's folder. */
interface SeedFolder {
  /** Makes the folder when it is missing and answers its real path. */
  ensureRoot(): string;
  write_file(args: { path: string; content: string }): unknown;
}

/** Writes a starter into a folder without a project; null when it has one. */
export type Seed = ((sandbox: SeedFolder) => string[] | null) & { readonly starterId: string };

/** Answers the paths it wrote. A file that is already there stays as it is. */
export function seedProject(sandbox: SeedFolder, id: string = EMPTY_2D): string[] | null {
  const files = getStarter(id) ?? STARTERS.get(EMPTY_2D)!;
  const root = sandbox.ensureRoot();
  const taken = (path: string) =>
    lstatSync(join(root, path), { throwIfNoEntry: false }) !== undefined;
  if (taken('project.godot')) return null;
  const written: string[] = [];
  for (const [path, text] of Object.entries(files)) {
    if (taken(path)) continue;
    const content = path === 'project.godot' ? withOwnUserFolder(text) : text;
    sandbox.write_file({ path, content });
    written.push(path);
  }
  return written;
}

export function seedEmptyProject(sandbox: SeedFolder): string[] | null {
  return seedProject(sandbox);
}

export function seedForPrompt(prompt: string): Seed {
  const starterId = pickStarterId(prompt);
  return Object.assign((sandbox: SeedFolder) => seedProject(sandbox, starterId), { starterId });
}

export function pickStarterId(prompt: string): string {
  return wants2D(prompt) ? EMPTY_2D : BASE_3D;
}

/** Whether the request plainly says "3D" or "2D": that counts more than what the player has picked before. */
export function saysView(prompt: string): boolean {
  const isDenied = /\b(?:not|no|never|without|don'?t)(?: \w+){0,3} [23][- ]?d\b/i.test(prompt);
  // "add a 2D minimap" says nothing of the game.
  const said = prompt.match(/\b[23](?=[- ]?d\b(?! (?:mini[- ]?)?map\b(?! game)))/gi);
  return new Set(said).size === 1 && !isDenied;
}

const SAYS_3D = /\b(?:3[- ]?d|three[- ]?(?:d|dimensional))\b/i;
const SAYS_NOT_2D =
  /\b(?:not|no|never|instead of|without|don'?t (?:make|want)(?: it)?)\s+(?:(?:a|in)\s+)?(?:2[- ]?d|flat|pixel)/i;
const SAYS_2D = new RegExp(
  [
    String.raw`\b2[- ]?d\b`,
    String.raw`\btwo[- ]?(?:d|dimensional)\b`,
    String.raw`\bflat[- ](?:2d|style|game|graphics|look|looking|art|design|shapes?|cartoon|view)\b`,
    String.raw`\b(?:in|make it|keep it|all) flat\b`,
    String.raw`\bpixel(?:s|ated|[- ]?art)?\b`,
    String.raw`\b8[- ]?bit\b`,
  ].join('|'),
  'i',
);

/** New games are 3D unless the request itself says flat. */
export function wants2D(prompt: string): boolean {
  const text = String(prompt ?? '');
  return !SAYS_3D.test(text) && !SAYS_NOT_2D.test(text) && SAYS_2D.test(text);
}
