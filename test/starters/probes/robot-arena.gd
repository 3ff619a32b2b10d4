extends "res://probe.gd"
# Robot Arena: a second of shooting into the open, then at a block.

var fired := 0


func play() -> void:
	var player: CharacterBody2D = main.get_node("Player")
	fact("starts at", player.position)
	main.child_entered_tree.connect(func(node): fired += int(node is Area2D))
	player.position = Vector2(1800, 1300)
	await hold("shoot", 60)
	fact("bolts in a second", fired)
	await frames(75)
	fact("a while later", flying())

	var ahead := player.position + player.transform.x * 150.0
	main.add_block("Near", Rect2(ahead - Vector2(40, 40), Vector2(80, 80)), Color.RED)
	await hold("shoot", 2)
	await frames(12)
	fact("bolts fired at a block", fired - 6)
	fact("past the block", flying())


func flying() -> int:
	return main.get_children().filter(func(node): return node is Area2D).size()
