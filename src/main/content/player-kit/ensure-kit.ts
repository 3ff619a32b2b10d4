import type { ProjectFiles } from '../project-files';
import {
  addToSection,
  append,
  hasAction,
  kitOf,
  kitSpec,
  mainScene,
  setMark,
  textOf,
  withoutMarkSection,
} from './game-project';
import { type BuiltInKit, copyOf, KITS, type KitKind, missingParts } from './kits';

interface EnsuredKit {
  files: ProjectFiles;
  /** The kit that the game now has whole; null when it has none. */
  kind: KitKind | null;
  /** The paths that the call changed, in order. */
  changed: string[];
}

/**
 * Puts the built-in player into a project, or makes it whole again: its locked files, its scene when
 * that is broken, the project's mark and input actions, the Player in the main scene. Without a kind,
 * the game's own mark says which player it is.
 */
export function ensureKit(files: ProjectFiles, kind: KitKind | null = kitOf(files)): EnsuredKit {
  const project = textOf(files, 'project.godot');
  if (project === undefined || !kind) return { files, kind: null, changed: [] };
  const result: Record<string, string> = { ...files };
  const changed: string[] = [];
  const put = (path: string, text: string) => {
    if (textOf(result, path) === text) return;
    result[path] = text;
    changed.push(path);
  };

  if (kind === 'custom') {
    for (const [path, text] of Object.entries(kitSpec(files)?.files ?? {})) put(path, text);
    return { files: result, kind, changed };
  }
  if (!Object.hasOwn(KITS, kind)) return { files, kind: null, changed };
  const kit = KITS[kind];
  for (const path of kit.locked) put(path, kit.files[path]!);
  const scene = textOf(files, kit.scene);
  if (scene === undefined || missingParts(kit, scene).length > 0) {
    put(kit.scene, kit.files[kit.scene]!);
  }
  put('project.godot', withActions(setMark(project, kind), kit));
  const main = mainScene(result);
  const mainText = main && textOf(result, main);
  if (mainText) put(main, withPlayer(mainText, kit));
  return { files: result, kind, changed };
}

function withActions(project: string, kit: BuiltInKit): string {
  const missing = kit.actions.filter((action) => !hasAction(project, action));
  return missing.length ? addToSection(project, 'input', missing.join('\n')) : project;
}

function withPlayer(scene: string, kit: BuiltInKit): string {
  if (scene.includes(`path="res://${kit.scene}"`)) return scene;
  const resource = `[ext_resource type="PackedScene" path="res://${kit.scene}" id="bvl_player"]\n`;
  const header = /^\[gd_scene[^\]]*\]\s*/.exec(scene)?.[0] ?? '';
  const top = header && `${header}\n`;
  // Godot loses one of two siblings with the same name: a game's own Player keeps its name.
  const name = /^\[node name="Player"[^\]]* parent="\."/m.test(scene) ? 'BuiltInPlayer' : 'Player';
  return append(
    top + resource + scene.slice(header.length),
    `[node name="${name}" parent="." instance=ExtResource("bvl_player")]\n${kit.spawn}`,
  );
}

/** Marks a game's own player controller as locked, with a safe copy of each of its files. */
export function lockCustom(
  files: ProjectFiles,
  locked: readonly string[],
  test = 'move_up',
): ProjectFiles {
  const copies = locked.map((path) => {
    const text = textOf(files, path);
    if (text === undefined) throw new Error(`lockCustom: missing ${path}`);
    return [copyOf(path), text] as const;
  });
  const section = [
    '[brimvale]\n',
    'avatar_kit="custom"',
    `locked_files="${locked.join(',')}"`,
    `move_test="${test}"`,
  ].join('\n');
  const project = withoutMarkSection(textOf(files, 'project.godot') ?? '');
  return {
    ...files,
    ...Object.fromEntries(copies),
    'project.godot': append(project, section),
  };
}
