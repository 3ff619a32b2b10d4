import { lstatSync, readdirSync } from 'node:fs';
import { basename, dirname, resolve, sep } from 'node:path';
import { fillNewGame, nextGodotGameFolder } from '../../engines';
import { writeFlushed } from '../../whole-file';
import { ensureKit } from '../player-kit/ensure-kit';
import type { ProjectFiles } from '../project-files';
import { BASE_3D, EMPTY_2D, getStarter, is3DStarter } from './starters';
import { withOwnUserFolder } from './user-folder';

/** The starters that a player can open as they are, and what their projects are called. */
const TITLES: ReadonlyMap<string, string> = new Map([
  [EMPTY_2D, 'Empty 2D'],
  [BASE_3D, 'Baseplate'],
]);
const LOCAL_IDS: ReadonlySet<string> = new Set(TITLES.keys());

interface LocalStarterOptions {
  id: string;
  /** The player's folder of Godot games. */
  projectsRoot: string;
  /** The folder of the game that is open now. */
  currentRoot?: string | null | undefined;
}

interface LocalStarter {
  /** The game folder that now holds the starter. */
  root: string;
  files: string[];
  /** The open game was still empty, so it became this one. */
  reusedEmptyFolder: boolean;
}

/** Copies a starter into a game folder of its own. What is against it is raised in words for the player. */
export function createLocalStarter({
  id,
  projectsRoot,
  currentRoot,
}: LocalStarterOptions): LocalStarter {
  if (!LOCAL_IDS.has(id)) throw new Error('Unknown local starter.');
  if (!projectsRoot) throw new Error('Choose your Godot projects folder first.');
  const games = resolve(projectsRoot);
  const open = currentRoot ? resolve(currentRoot) : '';
  const reusedEmptyFolder = isEmptyGame(open, games);
  const root = reusedEmptyFolder ? open : nextGodotGameFolder(games);
  // The Godot editor shows this name in its title, which tells two open games apart.
  const files = filesOf(id, `${basename(root)}${endOfTitle(id)}`);
  fillNewGame(root, () => {
    const targets = Object.entries(files).map(([path, text]) => {
      const target = resolve(root, path);
      if (!target.startsWith(root + sep)) throw new Error('Invalid starter path.');
      return [target, text] as const;
    });
    // Never over a file that somebody else has put there meanwhile.
    writeFlushed(targets, 'wx');
  });
  return { root, files: Object.keys(files), reusedEmptyFolder };
}

/** Whether the project was opened as this starter. Its title tells it from one that a Build wrote. */
export function isLocalStarter(project: ProjectFiles, id: string): boolean {
  return project['project.godot']?.includes(`${endOfTitle(id)}"\n`) ?? false;
}

function endOfTitle(id: string): string {
  return ` - ${TITLES.get(id)}`;
}

/** Whether this is a folder of the games folder in which nothing lies, not even a hidden file. */
function isEmptyGame(folder: string, games: string): boolean {
  if (!folder || dirname(folder).toLowerCase() !== games.toLowerCase()) return false;
  const found = lstatSync(folder, { throwIfNoEntry: false });
  return found?.isDirectory() === true && readdirSync(folder).length === 0;
}

function filesOf(id: string, name: string): ProjectFiles {
  const starter = getStarter(id)!;
  const { files } = is3DStarter(id) ? ensureKit(starter, '3d') : { files: starter };
  const project = files['project.godot']!.replace(
    /^config\/name=.*$/m,
    () => `config/name=${JSON.stringify(name)}`,
  );
  return { ...files, 'project.godot': withOwnUserFolder(project) };
}
