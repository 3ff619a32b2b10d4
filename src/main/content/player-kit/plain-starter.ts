import type { ProjectFiles } from '../project-files';
import { isLocalStarter } from '../starters/local-starter';
import { BASE_3D, EMPTY_2D, getStarter } from '../starters/starters';
import { ensureKit } from './ensure-kit';

/** What a Build writes into an empty folder before the AI gets it. */
const WRITTEN = [
  { id: BASE_3D, kind: '3d' },
  { id: EMPTY_2D, kind: '2d' },
  { id: EMPTY_2D, kind: null },
] as const;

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
  const now = withoutSettings(project);
  if (!Object.hasOwn(project, 'project.godot')) return null;
  const starter = WRITTEN.find(({ id, kind }) => {
    const written = withoutSettings(ensureKit(getStarter(id)!, kind).files);
    return written.length === now.length && written.every((file, i) => file === now[i]);
  });
  if (!starter) return null;
  const { id } = starter;
  return { id, files: Object.keys(project), isPicked: isLocalStarter(project, id) };
}

function withoutSettings({ 'project.godot': _, ...files }: ProjectFiles): string[] {
  return Object.entries(files)
    .map((file) => file.join('\n'))
    .sort();
}
