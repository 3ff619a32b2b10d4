extends "res://play.gd"
# Builds towers until the castle is saved, then none: the slimes get in, and a new game begins.

const PADS: Array[Vector2] = [Vector2(520, 400), Vector2(230, 300), Vector2(430, 300), Vector2(250, 505), Vector2(420, 505)]


func play() -> void:
	Engine.time_scale = 8
	var coins := get_tree().get_first_node_in_group("score_hud")
	var built := 0
	while not button("Go on") and not button("Restart"):
		# Each pad twice: the second time its tower gets better.
		if built < 10 and coins.coins >= (50 if built < 5 else 100):
			await click_at(PADS[built % 5])
			built += 1
		await frames(5)
	check("saved", screen_text().contains("You saved the castle!"))
	await click(button("Go on"))
	for tower: Node in main.towers.values():
		tower.free()
	main.towers.clear()
	while not button("Restart"):
		await frames(5)
	await click(button("Restart"))
	await frames(30)
	check("a new game", [main.hearts, button("Restart"), get_tree().get_first_node_in_group("score_hud").coins], [20, null, 150])
