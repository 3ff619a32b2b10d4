import type { Settings } from '../settings';
import { template, templateNames } from '../templates';
import { type Call, call } from '../work';
import { SETTINGS_FILE, writeSettings } from './settings-file';

/** The files of a game that this builder made, beside those of the starter. */
export function gameFiles(settings: Settings): Record<string, string> {
  const parts = templateNames('godot', 'parts').filter(
    (name) => settings.KIND === 'race' || name !== 'track.gd',
  );
  return {
    [SETTINGS_FILE]: writeSettings(settings),
    'game.gd': template('godot', `${settings.KIND}.gd`),
    ...Object.fromEntries(parts.map((name) => [`parts/${name}`, template('godot', 'parts', name)])),
  };
}

export function writeCalls(files: Record<string, string>): Call[] {
  return Object.entries(files).map(([path, content]) => call('write_file', { path, content }));
}

const GAME_RESOURCE = '[ext_resource type="Script" path="res://game.gd" id="game"]';
const LEVEL_NODE = '[node name="Level" type="Node3D" parent="."]';
const GAME_NODE = `[node name="Game" type="Node3D" parent="Level"]
script = ExtResource("game")`;

/** The starter's main scene with its Level still empty: a new game goes in there. */
export function isEmptyStarter(scene: string): boolean {
  return scene.includes(LEVEL_NODE) && !scene.includes('parent="Level');
}

/** Puts the game under the Level node. */
export function sceneCalls(scene: string): Call[] {
  const edit = (find: string, added: string) =>
    call('edit_file', { path: 'main.tscn', find, replace: `${find}\n${added}` });
  const lastResource = scene.match(/^\[ext_resource .*\]$/gm)?.at(-1) ?? '';
  return [edit(lastResource, GAME_RESOURCE), edit(LEVEL_NODE, `\n${GAME_NODE}`)];
}
