import { isDeepStrictEqual } from 'node:util';
import { isAlwaysKept } from '../../engines';
import type { ProjectFiles } from '../project-files';
import { isLocalStarter } from '../starters/local-starter';
import { EMPTY_2D, getStarter, is3DStarter, STARTERS } from '../starters/starters';
import { ensureKit } from './ensure-kit';
import type { KitKind } from './kits';

/** What a Build or a template writes into an empty folder before the AI gets it. */
const WRITTEN: Written[] = [
  { id: EMPTY_2D, kind: '2d' },
  ...[...STARTERS.keys()].map((id): Written => ({ id, kind: is3DStarter(id) ? '3d' : null })),
];

interface Written {
  id: string;
  kind: KitKind | null;
}

interface PlainStarter {
  id: string;
  files: string[];
  /** The player opened it as it is, from the templates. */
  isPicked: boolean;
}

/**
 * The starter that this project still is; null when anything was made of it. Its settings may differ:
 * each game has a user folder of its own, and Godot's editor writes into them.
 */
export function plainStarter(project: ProjectFiles): PlainStarter | null {
  const starter = WRITTEN.find((written) => isStill(project, written));
  if (!starter) return null;
  const { id } = starter;
  return { id, files: starterFiles(project), isPicked: isLocalStarter(project, id) };
}

/** Without what the player has put there, such as a drawing: that begins no game, and stays. */
function starterFiles(project: ProjectFiles): string[] {
  return Object.keys(project).filter(isAlwaysKept);
}

function isStill(project: ProjectFiles, { id, kind }: Written): boolean {
  const written = ensureKit(getStarter(id)!, kind).files;
  return (
    Object.hasOwn(project, 'project.godot') &&
    isDeepStrictEqual(withoutSettings(project), withoutSettings(written))
  );
}

function withoutSettings(project: ProjectFiles): ProjectFiles {
  const paths = starterFiles(project).filter((path) => path !== 'project.godot');
  return Object.fromEntries(paths.map((path) => [path, project[path]!]));
}
