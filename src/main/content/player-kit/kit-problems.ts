import type { ProjectFiles } from '../project-files';
import { kitSpec, mainScene, rootType, textOf } from './game-project';
import { missingParts } from './kits';

/** What is wrong with the game's built-in player, as the project check tells the AI. */
export function kitProblems(files: ProjectFiles): string[] {
  const kit = kitSpec(files);
  if (!kit) return [];
  const problems = kit.locked
    .filter((path) => {
      const text = textOf(kit.files, path);
      return text !== undefined && text !== textOf(files, path);
    })
    .map(
      (path) =>
        `${path}: the player file was changed or removed (it is locked; Vellumo restores it after this Build).`,
    );
  if (!kit.scene) return problems;

  const scene = textOf(files, kit.scene);
  const missing = missingParts(kit, scene ?? '');
  if (scene === undefined) {
    problems.push(
      `${kit.scene}: the built-in Player scene is missing. Add it back (the Player must stay in the game).`,
    );
  } else if (missing.length > 0) {
    problems.push(
      `${kit.scene}: the built-in Player scene is broken (missing ${missing.join(', ')}). Keep its nodes and scripts; add your own things as extra children.`,
    );
  }

  const main = mainScene(files);
  const mainText = main === null ? undefined : textOf(files, main);
  if (mainText === undefined) return problems;
  if (!mainText.includes(`path="res://${kit.scene}"`)) {
    problems.push(
      `${main}: the built-in Player (res://${kit.scene}) is not in the main scene. Keep the Player node in ${main}: it is the player’s character.`,
    );
  }
  const root = rootType(mainText);
  if (kit.kind === '3d' && root && !root.endsWith('3D')) {
    problems.push(
      `${main}: this is a 3D game but the main scene root is ${root}. Keep a Node3D main scene.`,
    );
  }
  return problems;
}

/** How far a test run's report says that the player got; null when it tells nothing of a player. */
export function playerMove(report: string): { none: true } | { moved: number } | null {
  if (/\bplayer=NONE\b/.test(report)) return { none: true };
  const moved = /player_moved=([\d.]+)/.exec(report)?.[1];
  return moved === undefined ? null : { moved: Number.parseFloat(moved) };
}
