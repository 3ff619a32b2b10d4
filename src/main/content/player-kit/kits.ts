import { type ProjectFiles, resourceText } from '../project-files';
import { action, BASEPLATE_ACTIONS, BASIC_ACTIONS } from '../starters/project-godot';
import { KIT_3D } from '../starters/starters';

export type KitKind = '3d' | '2d' | 'custom';

/** What the checks and the restorer know about the player that a game carries. */
export interface KitSpec {
  kind: KitKind;
  /** The game's own player controller, hand-made and locked. */
  custom?: true;
  /** The player's scene; a custom player has none that we know. */
  scene: string | null;
  /** The texts that the kit's files must have, under the files' paths. */
  files: ProjectFiles;
  locked: readonly string[];
  /** The input action that the movement test holds. */
  test: string;
  /** How far the player must get while it is held. */
  minMove: number;
  unit: 'm' | 'px';
  /** What the player's scene must contain to count as whole. */
  need: readonly string[];
  /** Where the Player stands when it is put into the main scene. */
  spawn?: string;
  /** Entries that the project's `[input]` section must have. */
  actions: readonly string[];
}

export type BuiltInKit = KitSpec & { kind: '3d' | '2d'; scene: string; spawn: string };

export const PLAYER_2D_TSCN = resourceText('player', 'player_2d.tscn');
export const PLAYER_2D_GD = resourceText('player', 'player_2d.gd');
/** The same controls serve both players: where there is no view to turn, that finger does nothing. */
export const TOUCH_2D_GD = KIT_3D['touch_controls.gd']!;

export const KITS: Readonly<Record<'3d' | '2d', BuiltInKit>> = {
  '3d': {
    kind: '3d',
    scene: 'player.tscn',
    files: KIT_3D,
    locked: ['player.gd', 'touch_controls.gd'],
    test: 'move_up',
    minMove: 0.5,
    unit: 'm',
    need: [
      'path="res://player.gd"',
      'path="res://touch_controls.gd"',
      'name="Player" type="CharacterBody3D"',
      'groups=["player"]',
      'name="Model"',
      'name="CameraPivot"',
      'name="SpringArm"',
      'name="Camera"',
      'name="TouchControls"',
    ],
    spawn: 'transform = Transform3D(1, 0, 0, 0, 1, 0, 0, 0, 1, 0, 0.45, 0)',
    actions: BASEPLATE_ACTIONS,
  },
  '2d': {
    kind: '2d',
    scene: 'player_2d.tscn',
    files: {
      'player_2d.tscn': PLAYER_2D_TSCN,
      'player_2d.gd': PLAYER_2D_GD,
      'touch_controls_2d.gd': TOUCH_2D_GD,
    },
    locked: ['player_2d.gd', 'touch_controls_2d.gd'],
    test: 'move_right',
    minMove: 16,
    unit: 'px',
    need: [
      'path="res://player_2d.gd"',
      'path="res://touch_controls_2d.gd"',
      'name="Player" type="CharacterBody2D"',
      'groups=["player"]',
      'name="TouchControls"',
    ],
    spawn: 'position = Vector2(640, 360)',
    actions: [...BASIC_ACTIONS, action('interact', ['E'])],
  },
};

export const KIT_PATHS: ReadonlySet<string> = new Set(
  Object.values(KITS).flatMap((kit) => Object.keys(kit.files)),
);

/** Holds a copy of each locked file of a custom player, under a name that Godot does not load. */
export const LOCK_DIR = 'bvl_locked/';

export function copyOf(lockedPath: string): string {
  return `${LOCK_DIR}${lockedPath}.txt`;
}

/** What a Player scene lacks of its kit. */
export function missingParts(kit: KitSpec, scene: string): string[] {
  return kit.need.filter((part) => !scene.includes(part));
}
