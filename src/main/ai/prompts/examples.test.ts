import { execFile } from 'node:child_process';
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { parse } from 'acorn';
import { expect, test } from 'vitest';
import { newFolder } from '../../../../test/helpers/folder';
import { describeGodot } from '../../../../test/helpers/godot';
import { GRID_EXAMPLE, PROJECT_EXAMPLE } from './godot';
import { LOOP_EXAMPLE } from './web';

/** Stands on every tile in turn, as a player would who wins the game. */
const WALKER = `extends Node3D
var step := 0

func _ready() -> void:
	add_to_group("player")
	$"../Level/Board".finished.connect(func() -> void: print("WON after ", step))

func _physics_process(_delta: float) -> void:
	var board: Node3D = $"../Level/Board"
	var tile := board.get_child(step % board.get_child_count()) as Node3D
	global_position = tile.global_position
	step += 1
`;

const SCENE = `[gd_scene format=3]

[ext_resource type="Script" path="res://walker.gd" id="walker"]
${GRID_EXAMPLE.resourceLine}

[node name="Main" type="Node3D"]

[node name="Level" type="Node3D" parent="."]

${GRID_EXAMPLE.node}

[node name="Player" type="Node3D" parent="."]
script = ExtResource("walker")
`;

describeGodot('the game that the Godot prompt shows', () => {
  test('can be played to its end', async () => {
    const folder = newFolder();
    const files = {
      'project.godot': PROJECT_EXAMPLE,
      'board.gd': GRID_EXAMPLE.script,
      'walker.gd': WALKER,
      'main.tscn': SCENE,
    };
    for (const [name, text] of Object.entries(files)) writeFileSync(join(folder, name), text);
    const args = ['--headless', '--path', folder, '--fixed-fps', '60', '--quit-after', '90'];
    const { stdout, stderr } = await promisify(execFile)('godot', args);
    expect(stdout).toContain('WON after 36');
    expect(stderr).not.toMatch(/ERROR|WARNING/);
  });
});

test('the script that the web prompt shows has no mistake', () => {
  const script = /<script>([\s\S]*)<\/script>/.exec(LOOP_EXAMPLE)![1]!;
  expect(() => parse(script, { ecmaVersion: 'latest' })).not.toThrow();
});
