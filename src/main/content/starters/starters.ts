import { refreshAvatar } from '../look';
import { type ProjectFiles, resourceText } from '../project-files';
import {
  action,
  BASEPLATE_ACTIONS,
  BASIC_ACTIONS,
  mainTscn,
  projectGodot,
  README,
} from './project-godot';

/** The starter of every new game that does not ask to be flat. */
export const BASE_3D = 'godot-baseplate';
export const EMPTY_2D = 'godot-empty';

/** The plain block player, before it gets its looks. */
export const LEGACY_BASEPLATE_PLAYER_TSCN = resourceText('player', 'block_player.tscn');
export const BASEPLATE_PLAYER_TSCN = refreshAvatar(LEGACY_BASEPLATE_PLAYER_TSCN);

/** The files of the built-in 3D player. */
export const KIT_3D: ProjectFiles = {
  'player.tscn': BASEPLATE_PLAYER_TSCN,
  'player.gd': resourceText('player', 'player.gd'),
  'touch_controls.gd': resourceText('player', 'touch_controls.gd'),
};

const baseplate: ProjectFiles = {
  'project.godot': project3D('My 3D Game'),
  ...shipped('baseplate', 'main.tscn', 'main.gd'),
  ...KIT_3D,
  ...shipped('baseplate', 'grid.gdshader'),
  'README.md': README('My 3D Game') + resourceText('starters', 'baseplate', 'controls.md'),
};

const empty: ProjectFiles = {
  'project.godot': projectGodot('My Web Game', BASIC_ACTIONS),
  ...shipped('empty', 'main.tscn', 'main.gd', 'README.md'),
};

const platformer = game2D('Jump Course', 'platformer', ['main.gd', 'player.tscn', 'player.gd'], {
  actions: [
    action('move_left', ['A', 'Left']),
    action('move_right', ['D', 'Right']),
    action('jump', ['Space', 'W', 'Up']),
  ],
});

const racing2D = game2D('Mini Racer', 'racing-2d', ['main.gd', 'car.tscn', 'car.gd'], {
  actions: [
    action('accelerate', ['W', 'Up']),
    action('brake', ['S', 'Down']),
    action('steer_left', ['A', 'Left']),
    action('steer_right', ['D', 'Right']),
  ],
});

const arena2D = game2D(
  'Robot Arena',
  'arena-2d',
  ['main.gd', 'player.tscn', 'player.gd', 'bolt.gd'],
  {
    actions: [
      action('move_up', ['W', 'Up']),
      action('move_down', ['S', 'Down']),
      action('move_left', ['A', 'Left']),
      action('move_right', ['D', 'Right']),
      action('shoot', ['Space'], [1]),
    ],
  },
);

const tycoon2D = game2D('Coin Factory', 'tycoon-2d', ['main.gd'], { root: 'Control' });

/** The tested projects that new Godot games start from. Shared: whoever changes one copies it first. */
export const STARTERS: ReadonlyMap<string, ProjectFiles> = new Map([
  [BASE_3D, baseplate],
  [EMPTY_2D, empty],
  ['godot-platformer', platformer],
  ['godot-racing', { ...baseplate, 'project.godot': project3D('Kart Racer 3D') }],
  ['godot-arena', { ...baseplate, 'project.godot': project3D('Robot Arena 3D') }],
  ['godot-tycoon', { ...baseplate, 'project.godot': project3D('Coin Factory Tycoon') }],
  ['godot-obby', { ...baseplate, 'project.godot': project3D('Lava Obby 3D') }],
  ['godot-simulator', { ...baseplate, 'project.godot': project3D('Orb Simulator') }],
  ['godot-td', { ...empty, 'project.godot': projectGodot('Slime Defense', BASIC_ACTIONS) }],
  ['godot-racing-2d', racing2D],
  ['godot-arena-2d', arena2D],
  ['godot-tycoon-2d', tycoon2D],
]);

export function getStarter(id: string): ProjectFiles | null {
  return STARTERS.get(id) ?? null;
}

/** Whether the starter holds the built-in 3D player. */
export function is3DStarter(id: string): boolean {
  return STARTERS.get(id)?.['player.tscn'] === BASEPLATE_PLAYER_TSCN;
}

function project3D(name: string): string {
  return projectGodot(name, BASEPLATE_ACTIONS, { aspect: 'expand' });
}

/** A 2D game whose main script builds the level. */
function game2D(
  name: string,
  folder: string,
  files: string[],
  { root, actions }: { root?: string; actions?: string[] },
): ProjectFiles {
  return {
    'project.godot': projectGodot(name, actions),
    'main.tscn': mainTscn(root),
    ...shipped(folder, ...files),
    'README.md': README(name),
  };
}

function shipped(folder: string, ...files: string[]): ProjectFiles {
  return Object.fromEntries(files.map((file) => [file, resourceText('starters', folder, file)]));
}
