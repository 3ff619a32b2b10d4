import { randomUUID } from 'node:crypto';

const LINE = /^[ \t]*config\/(?:use_custom_user_dir|custom_user_dir_name)[ \t]*=.*$/gm;
const APPLICATION = /^\[application\][ \t]*\r?\n(?:[ \t]*\r?\n)*/m;

/**
 * Gives a new game's `project.godot` a `user://` folder of its own; one that has its own keeps it.
 * Godot names that folder after the project, and games made from one starter share its name: without
 * this, coins and best times turn up in the next game.
 */
export function withOwnUserFolder(projectGodot: string): string {
  return putUserFolder(projectGodot, [
    'config/use_custom_user_dir=true',
    `config/custom_user_dir_name="Vellumo/games/${randomUUID()}"`,
  ]);
}

/** Gives a copy of somebody's game a `user://` folder of its own, or both would share their coins. */
export function withNewUserFolder(projectGodot: string): string {
  return withOwnUserFolder(projectGodot.replace(LINE, ''));
}

/** The settings that name the game's own `user://` folder; none in a game without one. */
export function userFolderLines(projectGodot: string): string[] {
  return projectGodot.match(LINE) ?? [];
}

/** Puts these settings into a project that has none of them. */
export function putUserFolder(projectGodot: string, lines: string[]): string {
  if (lines.length === 0 || userFolderLines(projectGodot).length > 0) return projectGodot;
  return projectGodot.replace(APPLICATION, (header) => `${header}${lines.join('\n')}\n`);
}
