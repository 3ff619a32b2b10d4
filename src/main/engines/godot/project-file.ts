import { existsSync, readdirSync, readFileSync, statSync } from 'node:fs';
import { join } from 'node:path';
import { holdsGame } from '../holds-game';
import { FileSandbox } from '../sandbox/file-sandbox';

/** How deep below the project a scene may lie to be taken for the main one. */
const SCENE_DEPTH = 3;
const byName = new Intl.Collator('en').compare;

export function hasProject(root: string): boolean {
  return existsSync(join(root, 'project.godot'));
}

/** What the project calls its game; null while it has the name of every new one. */
export function projectTitle(root: string): string | null {
  const title = /^[ \t]*config\/name[ \t]*=[ \t]*"([^"\\]+)"/m.exec(readProject(root) ?? '')?.[1];
  return title && !/^My (?:\w+ )?Game$/i.test(title) ? title : null;
}

/** The window size that the project asks for, as "WxH". */
export function windowSize(root: string): string {
  const project = readProject(root) ?? '';
  const side = (name: string, otherwise: number, most: number) => {
    const value = new RegExp(`${name}\\s*=\\s*(\\d+)`).exec(project)?.[1];
    return Math.min(Math.max(Number(value ?? otherwise), 64), most);
  };
  return `${side('viewport_width', 1152, 3840)}x${side('viewport_height', 648, 2160)}`;
}

/** The scene that Play names; null when Godot finds it by itself, or when there is none. */
export function mainScene(root: string): string | null {
  const project = readProject(root);
  if (project === null) return null;
  const set = /^[ \t]*run\/main_scene[ \t]*=[ \t]*"([^"]*)"/m.exec(project)?.[1] ?? '';
  if (set.startsWith('uid://')) return null;
  if (set.startsWith('res://') && isFileOf(root, set)) return set;

  const depth = (path: string) => path.split('/').length;
  const notMain = (path: string) => Number(!/(^|\/)main\.tscn$/i.test(path));
  const [first] = scenes(root).sort(
    (a, b) => depth(a) - depth(b) || notMain(a) - notMain(b) || byName(a, b),
  );
  return first ? `res://${first}` : null;
}

function readProject(root: string): string | null {
  try {
    return readFileSync(join(root, 'project.godot'), 'utf8');
  } catch {
    return null;
  }
}

/** The setting came with the game, so it is held to the same rules as any path from outside. */
function isFileOf(root: string, path: string): boolean {
  try {
    return statSync(new FileSandbox(root).resolve(path)).isFile();
  } catch {
    return false;
  }
}

function scenes(root: string, folder = '', depth = 0): string[] {
  return readdirSync(join(root, folder), { withFileTypes: true })
    .filter((entry) => !entry.name.startsWith('.') && entry.name !== 'addons')
    .flatMap((entry) => {
      const path = folder + entry.name;
      if (entry.isDirectory()) {
        const isOfGame = depth < SCENE_DEPTH && !holdsGame(join(root, path));
        return isOfGame ? scenes(root, `${path}/`, depth + 1) : [];
      }
      return entry.isFile() && /\.tscn$/i.test(path) ? [path] : [];
    });
}
