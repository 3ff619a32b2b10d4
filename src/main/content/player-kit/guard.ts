import { shownPath, type ToolArgs, type ToolConnection, textResult } from '../../engines';
import type { ProjectFiles } from '../project-files';
import { putUserFolder, userFolderLines } from '../starters/user-folder';
import { type KitFolder, readKitFiles } from './folder';
import {
  append,
  gamePath,
  kitOf,
  kitSpec,
  markSection,
  textOf,
  withoutMarkSection,
} from './game-project';
import { type KitSpec, LOCK_DIR } from './kits';

const CHANGES_FILES = new Set([
  'write_file',
  'delete_file',
  'edit_file',
  'replace_in_file',
  'move_file',
  'rename_file',
]);

const CUSTOMISE = {
  '3d': `set speed_multiplier / jump_multiplier / can_move on the Player, add hats or tools under $Player/Model, call respawn() or set_spawn(pos); for a USE button add an "interact" input action (the touch controls show it), rename it with get_tree().get_first_node_in_group("touch_controls").use_label = "COOK".`,
  '2d': `set speed, side_view, jump_velocity, gravity or can_move on the Player, add children under $Player/Body, call respawn(); add an "interact" input action for a USE button.`,
};

/** Why a tool call may not run: it would change the locked player. Null when it may. */
export function lockedWrite(
  files: ProjectFiles,
  tool: string,
  args: ToolArgs | undefined,
): string | null {
  const kit = CHANGES_FILES.has(tool) ? kitSpec(files) : null;
  const path =
    kit && gamePath(shownPath(args?.path ?? args?.from ?? args?.file).replace(/^\//, ''));
  if (!kit || !path) return null;
  // On Windows and macOS another case names the same file.
  const same = (other: string) => other.toLowerCase() === path.toLowerCase();
  if (path.toLowerCase().startsWith(LOCK_DIR)) {
    return `ERROR: ${LOCK_DIR} holds the safe copies of the locked player files. Leave it alone.`;
  }
  const locked = kit.locked.find(same);
  if (locked) return lockedText(kit, locked);
  if (tool === 'delete_file' && kit.scene && same(kit.scene)) {
    return `ERROR: ${kit.scene} is the built-in Player scene. It must stay in the game.`;
  }
  return null;
}

function lockedText({ kind }: KitSpec, path: string): string {
  return kind === 'custom'
    ? `ERROR: ${path} is this game’s player controller and is LOCKED (it is restored after every Build), so the player always walks with the joystick. Do not change it. Build new things in other scripts and scenes (they can read the player with get_tree().get_first_node_in_group("player")).`
    : `ERROR: ${path} is the built-in Vellumo player and is LOCKED (it is restored after every Build). Do not change it. Customise the player from your own scripts instead: ${CUSTOMISE[kind]}`;
}

/**
 * Keeps the AI off the built-in player of the game in this folder. The check after a Build reads the
 * player's movement test from the connection.
 */
export function guardPlayer<C extends ToolConnection>(conn: C, folder: KitFolder): C {
  return guardConn(conn, () => readKitFiles(folder));
}

const guarded = new WeakSet<ToolConnection>();

/**
 * Keeps the AI's tool calls off the locked player, and puts back what a rewrite of `project.godot`
 * drops of the application's own settings. Changes the connection itself and answers it.
 */
export function guardConn<C extends ToolConnection | null | undefined>(
  conn: C,
  getFiles: () => ProjectFiles,
): C {
  if (!conn || guarded.has(conn)) return conn;
  guarded.add(conn);
  const callTool = conn.callTool.bind(conn);
  const files = () => {
    try {
      return getFiles();
    } catch {
      return {};
    }
  };

  conn.callTool = async (name, args) => {
    const before = files();
    const refusal = lockedWrite(before, name, args);
    if (refusal) return textResult(refusal, true);
    try {
      return await callTool(name, args);
    } finally {
      const restored = withOwnSettings(before, files());
      if (restored !== null) {
        await callTool('write_file', { path: 'project.godot', content: restored }).catch(() => {});
      }
    }
  };
  conn.kitKind = () => kitOf(files());
  conn.kitSpec = () => kitSpec(files());
  return conn;
}

/** The project with the settings that it had before; null when it still has them, or is gone. */
function withOwnSettings(before: ProjectFiles, after: ProjectFiles): string | null {
  const old = textOf(before, 'project.godot');
  const now = textOf(after, 'project.godot');
  if (!old || !now || old === now) return null;
  const section = markSection(old);
  const lostMark = kitOf(before) && !kitOf(after) && section;
  const marked = lostMark ? append(withoutMarkSection(now), section) : now;
  const whole = putUserFolder(marked, userFolderLines(old));
  return whole === now ? null : whole;
}
