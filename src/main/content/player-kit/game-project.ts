import { isProgram, splitPath } from '../../engines';
import type { ProjectFiles } from '../project-files';
import { copyOf, KITS, type KitKind, type KitSpec } from './kits';

const MARK = /^[ \t]*avatar_kit[ \t]*=[ \t]*"(3d|2d|custom)"/m;

/** A file's text; none when the project does not hold it. */
export function textOf(files: ProjectFiles, path: string): string | undefined {
  return Object.hasOwn(files, path) ? files[path] : undefined;
}

/** A path as the sandbox will take it; null for one that it refuses. */
export function gamePath(path: unknown): string | null {
  try {
    return splitPath(path).join('/') || null;
  } catch {
    return null;
  }
}

/** Which player the game says that it carries. */
export function kitOf(files: ProjectFiles): KitKind | null {
  const kind = MARK.exec(textOf(files, 'project.godot') ?? '')?.[1];
  return (kind as KitKind | undefined) ?? null;
}

export function kitSpec(files: ProjectFiles): KitSpec | null {
  const kind = kitOf(files);
  if (kind !== 'custom') return kind && KITS[kind];
  const project = textOf(files, 'project.godot')!;
  const locked = lockedFiles(project);
  const copies = locked.flatMap((path) => {
    const copy = textOf(files, copyOf(path));
    return copy === undefined ? [] : [[path, copy] as const];
  });
  return {
    kind,
    custom: true,
    scene: null,
    files: Object.fromEntries(copies),
    locked,
    test: /^[ \t]*move_test[ \t]*=[ \t]*"(\w+)"/m.exec(project)?.[1] ?? 'move_up',
    minMove: 0.5,
    unit: 'm',
    need: [],
    actions: [],
  };
}

/** The list comes with the game, perhaps from a stranger: what may not be written is not listed. */
function lockedFiles(project: string): string[] {
  const list = /^[ \t]*locked_files[ \t]*=[ \t]*"([^"]*)"/m.exec(project)?.[1] ?? '';
  return list.split(',').flatMap((item) => {
    const path = gamePath(item);
    return path && !isProgram(path) ? [path] : [];
  });
}

/** The project with its mark set to `kind`. */
export function setMark(project: string, kind: KitKind): string {
  const mark = `avatar_kit="${kind}"`;
  if (MARK.test(project)) return project.replace(MARK, mark);
  return addToSection(project, 'brimvale', mark);
}

/** The whole `[brimvale]` section; empty when there is none. */
export function markSection(project: string): string {
  const [start, end] = sectionOf(project);
  return project.slice(start, end).trim();
}

export function withoutMarkSection(project: string): string {
  const [start, end] = sectionOf(project);
  return project.slice(0, start) + project.slice(end);
}

/** From the line break before the header to the one before the next header. */
function sectionOf(project: string): [start: number, end: number] {
  const header = /(?:^|\r?\n)\[brimvale\][ \t]*(?=\r?\n|$)/.exec(project);
  if (!header) return [project.length, project.length];
  const from = header.index + header[0].length;
  const next = project.slice(from).search(/\r?\n\[/);
  return [header.index, next < 0 ? project.length : from + next];
}

/** Puts lines at the top of a section, which is made when it is not there. */
export function addToSection(project: string, section: string, lines: string): string {
  const block = `[${section}]\n\n${lines}`;
  const header = new RegExp(String.raw`^\[${section}\]\s*$`, 'm');
  return header.test(project) ? project.replace(header, () => block) : append(project, block);
}

export function append(text: string, block: string): string {
  return `${text.trimEnd()}\n\n${block}\n`;
}

export function hasAction(project: string, action: string): boolean {
  const name = action.slice(0, action.indexOf('='));
  return new RegExp(String.raw`^[ \t]*${name}[ \t]*=`, 'm').test(project);
}

export function mainScene(files: ProjectFiles): string | null {
  const project = textOf(files, 'project.godot') ?? '';
  return gamePath(/^[ \t]*run\/main_scene[ \t]*=[ \t]*"res:\/\/([^"]*)"/m.exec(project)?.[1]);
}

/** The type of a scene's root node; null when the root is itself a scene. */
export function rootType(scene: string): string | null {
  for (const [header] of scene.matchAll(/^\[node .*$/gm)) {
    const type = / type="([^"]*)"/.exec(header)?.[1];
    if (type && !/ parent=/.test(header)) return type;
  }
  return null;
}
