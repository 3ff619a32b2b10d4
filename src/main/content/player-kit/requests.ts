import type { ProjectFiles } from '../project-files';
import { BASE_3D } from '../starters/starters';
import { kitOf, mainScene, rootType, textOf } from './game-project';

/** Games that are played on a board, with cards or with clicks: nobody walks in them. */
const NO_AVATAR_2D =
  /\b(?:chess|checkers|draughts|board game|card game|cards|solitaire|sudoku|tic[- ]?tac[- ]?toe|match[- ]?3|connect 4|connect four|word game|word search|crossword|memory game|quiz|tetris|puzzle|clicker|idle game|visual novel)\b/i;

/** The player that a new game gets. */
export function kindFor(starterId: string, prompt: string): '3d' | '2d' | null {
  if (starterId === BASE_3D) return '3d';
  return NO_AVATAR_2D.test(prompt ?? '') ? null : '2d';
}

/** Follows the starter's note in the prompt of a new game with the 2D player. */
export const KIT_NOTE_2D = [
  'The game has the built-in 2D player in player_2d.tscn: a CharacterBody2D "Player" in group "player", with a Camera2D and touch controls (joystick, JUMP, and USE for "interact").',
  'In a still view JUMP and USE cover the bottom right 380 x 220 pixels: keep that free.',
  'player_2d.gd and touch_controls_2d.gd are LOCKED and restored after every Build.',
  'Set side_view = true on the Player for a side view (gravity and jump); false is top-down.',
  'The Player is a circle of radius 22 round its position; ahead is player.facing. It walks 320 pixels a second, jumps 128 high and 260 far: keep required steps below 100.',
  'Customise it from your own scripts (speed, can_move, children under its Body). Another figure: Body.color = Color.TRANSPARENT, hide Body/Face and add yours under Body, looking to the right.',
  'Keep the Player in the main scene, without a copy or a second joystick.',
  "If the view follows the Player, delete main.tscn's own Camera2D.",
  'Only these recipes work in 2D: cash, day_night_2d, health, inventory, leaderboard, pet_2d, quest_log, round_timer, score_combo, score_hud, shop_ui, sound_kit, ui_kit and win_lose.',
  'The Build is only done when holding move_right for 2 s moves the Player.',
].join(' ');

const REMAKE_3D = new RegExp(
  [
    String.raw`\b(?:re-?make|re-?build|redo|start (?:it )?over|convert|turn|change|make)\b[^.!?\r\n]{0,40}\b(?:3|three)[- ]?d\b`,
    String.raw`\b(?:3|three)[- ]?d (?:version|remake)\b`,
    String.raw`\bin 3[- ]?d\b`,
  ].join('|'),
  'i',
);

/** Whether the player asks to have a flat game made again in 3D. */
export function wantsRemake3D(prompt: string, files: ProjectFiles): boolean {
  return REMAKE_3D.test(prompt ?? '') && !is3D(files);
}

function is3D(files: ProjectFiles): boolean {
  const kind = kitOf(files);
  if (kind) return kind !== '2d';
  const main = mainScene(files);
  return rootType((main && textOf(files, main)) ?? '')?.endsWith('3D') ?? false;
}
