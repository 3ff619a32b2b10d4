import { execFile } from 'node:child_process';
import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { expect, test } from 'vitest';
import { localSource } from '../../src/main/content/recipes/library';
import { describeGodot } from '../helpers/godot';
import { godotPlayer } from './godot-player';

/** Gets into what can be driven, and takes it, or else the player, to one thing after another. */
const BOT = `extends Node
var frames := 0
func _physics_process(_delta: float) -> void:
	frames += 1
	var player := get_tree().get_first_node_in_group("player")
	var cars := get_tree().root.find_children("*", "CharacterBody3D", true, false).filter(func(each: Node) -> bool: return each.has_method("exit_vehicle"))
	if frames == 8 and not cars.is_empty():
		cars[0].enter(player)
	if frames < 10 or frames % 4:
		return
	var driven: Node3D = player if cars.is_empty() else cars[0]
	for hunt in get_tree().get_nodes_in_group("collectibles"):
		var left := range(hunt.spots.size()).filter(func(i: int) -> bool: return i not in hunt.found)
		if not left.is_empty():
			var spot: Vector3 = hunt.spots[left[frames / 4 % left.size()]]
			driven.global_position = Vector3(spot.x, driven.global_position.y, spot.z)
			if driven != player:
				driven._seat_driver()
		elif frames < 1000:
			frames = 1000
			print("ALL %d REACHED" % hunt.found.size())
`;

describeGodot('a place that recipes make together', () => {
  test.each([
    ['driving in the big city', 'City Drive'],
    ['sailing', 'Sailing Day'],
    ['camping', 'Camp in the Woods'],
  ])('"%s" can be played to its end', async (wish, title) => {
    const child = await godotPlayer({}, localSource());
    const { result, texts } = await child.build(wish);
    expect(result.reply).toMatch(new RegExp(`^This is my small version.*“${title}” is ready!`));
    expect(texts.at(-1)).toContain('check_project: OK, no errors.');
    const project = join(child.root, 'project.godot');
    writeFileSync(join(child.root, 'bot.gd'), BOT);
    writeFileSync(project, `${readFileSync(project, 'utf8')}\n[autoload]\n\nBot="*res://bot.gd"\n`);
    const args = ['--headless', '--path', child.root, '--fixed-fps', '60', '--quit-after', '500'];
    const { stdout } = await promisify(execFile)('godot', args);
    expect(stdout).toContain('ALL 8 REACHED');
    await child.close();
  });
});
