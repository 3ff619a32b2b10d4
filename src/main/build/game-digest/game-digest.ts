import { clip, cut } from '../../../common/cut';
import { SETTINGS_FILE, settingsLine } from '../../../common/games/game-settings';
import {
  defaultLibrary,
  type KitSpec,
  kitSpec,
  type ProjectFiles,
  recipeFile,
} from '../../content';
import type { GameMemory } from '../game-memory';

/** What the digest takes from the game memory. */
type Remembered = Pick<GameMemory, 'name' | 'summary' | 'recipes' | 'scripts' | 'history'>;

interface GodotDigestOptions {
  name?: string;
  files: ProjectFiles;
  memory?: Remembered | null;
}

export const MAX = 2200;

/**
 * Tells the AI which Godot game is open, so that its ideas change this one; empty when the files hold
 * no project. Without an empty line, for that is where the digest ends in a turn.
 */
export function godotDigest({ name, files, memory }: GodotDigestOptions): string {
  const paths = Object.keys(files)
    .filter((path) => !/^(?:\.bvl|\.godot|bvl_locked)\/|\.(?:import|uid)$/.test(path))
    .sort();
  if (!paths.includes('project.godot')) return '';
  const project = files['project.godot']!;
  const title = clip(name || /config\/name="([^"]*)"/.exec(project)?.[1] || 'My game', 60);
  const player = kitSpec(files);
  const isOwn = (path: string) => !player?.locked.includes(path) && !isRecipe(path, files[path]!);
  const scripts = paths.filter((path) => path.endsWith('.gd') && isOwn(path));
  const about = memory?.summary || readme(files['README.md']);
  const settings = settingsLine(files[SETTINGS_FILE]);

  const text = [
    `[Open game: "${title}" (Godot 4, ${is3D(files) ? '3D' : '2D'}). The user is CONTINUING this game. Every idea and every "Build prompt:" must be a change to THIS game (for example "In ${title}, add … to the existing …"), never a new game and never a rewrite.]`,
    about && `What it is: ${clip(about, 300)}`,
    settings,
    player?.locked.length && playerLine(player),
    memory?.recipes.length && `Kits used: ${memory.recipes.slice(0, 8).join(', ')}`,
    `Files (${paths.length}): ${clip(paths.join(', '), 420)}`,
    scripts.length > 0 && 'Scripts:',
    ...scripts.slice(0, 10).map((path) => `- ${clip(scriptLine(path, files[path]!), 190)}`),
    ...recentBuilds(memory, true),
  ]
    .filter(Boolean)
    .join('\n');
  const most = MAX + settings.length;
  return text.length > most ? `${cut(text, most - 1)}…` : text;
}

/** Comes from a recipe, as it was written: its name says enough. */
function isRecipe(path: string, text: string): boolean {
  const recipe = defaultLibrary()
    .list('godot')
    .find((each) => recipeFile(each) === path);
  return recipe?.code.trim() === text.trim();
}

/** The same for a Roblox place, of which this computer has the memory and what Studio told last. */
export function robloxDigest({
  name,
  memory,
  settings,
}: {
  name?: string;
  memory?: Remembered | null;
  settings?: string;
}): string {
  if (!name && !memory?.summary && !memory?.history.length) return '';
  const title = clip(name || memory?.name || 'this Roblox game', 60);
  const told = settingsLine(settings);
  return [
    `[Open game: "${title}" (Roblox). The user is CONTINUING this game. Every idea and every "Build prompt:" must be a change to THIS game, never a new game.]`,
    memory?.summary && `What it is: ${clip(memory.summary, 300)}`,
    told,
    memory?.scripts.length && `Scripts: ${clip(memory.scripts.join(', '), 300)}`,
    ...recentBuilds(memory, false),
  ]
    .filter(Boolean)
    .join('\n')
    .slice(0, MAX + told.length);
}

/** What a script is and offers, on one line. */
export function scriptLine(path: string, text: string): string {
  const names = (pattern: RegExp) => [...text.matchAll(pattern)].map((found) => found[1]!);
  const base = /^[ \t]*extends[ \t]+([\w."/:]+)/m.exec(text)?.[1];
  const className = /^[ \t]*class_name[ \t]+(\w+)/m.exec(text)?.[1];
  const functions = names(/^func[ \t]+(\w+)/gm).filter((name) => !ENGINE_CALLS.has(name));
  const signals = names(/^signal[ \t]+(\w+)/gm).slice(0, 4);
  const parts = [
    base && `extends ${base}`,
    className && `class ${className}`,
    functions.length > 0 &&
      `funcs ${functions.slice(0, 8).join(', ')}${functions.length > 8 ? ', …' : ''}`,
    signals.length > 0 && `signals ${signals.join(', ')}`,
  ].filter(Boolean);
  return parts.length > 0 ? `${path} (${parts.join('; ')})` : path;
}

const ENGINE_CALLS = new Set([
  '_process',
  '_physics_process',
  '_input',
  '_unhandled_input',
  '_init',
  '_notification',
]);

export function is3D(files: ProjectFiles): boolean {
  const kit = /avatar_kit[ \t]*=[ \t]*"(3d|2d)"/.exec(files['project.godot'] ?? '')?.[1];
  if (kit) return kit === '3d';
  const texts = Object.keys(files)
    .filter((path) => /\.(?:tscn|gd)$/.test(path))
    .map((path) => files[path]!);
  const hold = (nodes: RegExp) => texts.some((text) => nodes.test(text));
  return (
    hold(/Node3D|Camera3D|CharacterBody3D|MeshInstance3D/) ||
    !hold(/Node2D|Camera2D|CharacterBody2D|Sprite2D/)
  );
}

function playerLine({ custom, kind, locked }: KitSpec): string {
  return custom
    ? `Player: ${locked.join(' + ')} (protected, every Build keeps them; build new things around the player).`
    : `Player: the built-in ${kind.toUpperCase()} player + touch controls (protected).`;
}

function readme(text = ''): string {
  return clip(text.replace(/^#.*$/m, ''), 260);
}

function recentBuilds(memory: Remembered | null | undefined, withAnswers: boolean): string[] {
  const turns = (memory?.history ?? []).filter((turn) => turn.k !== 'chat').slice(-3);
  if (turns.length === 0) return [];
  const lines = turns.map(({ u, a }) => {
    const answer = withAnswers && a ? ` -> ${clip(a, 90)}` : '';
    return `- "${clip(u, 110)}"${answer}`;
  });
  return ['Recent Builds:', ...lines];
}
