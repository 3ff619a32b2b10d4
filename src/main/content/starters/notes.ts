import { BASE_3D, EMPTY_2D } from './starters';

/** Follows the player's request when a starter was just written for it. */
export function SEED_NOTE(files: readonly string[], id: string = EMPTY_2D): string {
  const [starter, rest] =
    id === BASE_3D
      ? ["3D Baseplate starter (like Roblox's Baseplate)", BASEPLATE]
      : ['Empty starter', EMPTY];
  return `(Vellumo note: the project folder had no Godot project, so it just wrote the tested ${starter}: ${files.join(', ')}. ${rest})`;
}

const EMPTY = [
  'project.godot already has the Compatibility renderer, run/main_scene="res://main.tscn" and the input actions move_left, move_right, move_up, move_down and jump.',
  'Build the request above on top of it: replace the welcome screen in main.gd and main.tscn with the real game, and add scenes and scripts as needed.',
  'Then check_project -> run_game -> fix until clean.',
].join(' ');

const BASEPLATE = [
  'It already has the sky, the Sun, a 512x512 Baseplate, a SpawnLocation, the Player (walk, run, jump, third-person camera, phone touch controls: joystick, JUMP, a USE button for the "interact" action, drag to look) and the input actions move_left, move_right, move_up, move_down, jump, sprint and interact.',
  'This is a 3D game: build the request above ON TOP of this starter, in 3D. Never replace main.tscn with a 2D scene.',
  "The Player is the player's character (the chef, the driver, the hero...) and stays in main.tscn.",
  'player.gd and touch_controls.gd are LOCKED (every Build restores them): customise the player from your own scripts with speed_multiplier, jump_multiplier, can_move, hats or tools under $Player/Model, and respawn().',
  'Do not make a copy of the built-in Player, a second joystick or a second current camera.',
  "Put the game's things under the Level node, or in new scenes that you add there.",
  'Then check_project -> run_game (e.g. hold ["move_up"]) -> fix until clean.',
  'The Build is only done when holding move_up for 2 s moves the Player.',
].join(' ');

/** Follows the prompt of a template's first stage. */
export function STARTER_NOTE(files: readonly string[]): string {
  return `Vellumo already wrote tested starter files for this stage: ${files.join(', ')}. They import and run cleanly in Godot 4. Read them first, keep what works, and finish or improve this stage instead of rewriting from scratch. Then run check_project and run_game.\n`;
}
