extends Node
# Stands still until a newcomer has hurt the player, jumps on its head then, and tells how all of that went.

const ABOVE := Vector3(0, 3, 0)


func _ready() -> void:
	var tree := get_tree()
	await tree.create_timer(1).timeout
	var monsters := tree.get_nodes_in_group("enemy")
	var player: CharacterBody3D = tree.get_first_node_in_group("player")
	var health := tree.get_first_node_in_group("health")
	var afar := monsters.all(func(each: Node3D) -> bool: return each.global_position.distance_to(player.global_position) > 6)
	while health.health == health.max_health:
		await tree.physics_frame
	# One jump may beat two of them.
	while tree.get_first_node_in_group("enemy"):
		player.global_position = tree.get_first_node_in_group("enemy").global_position + ABOVE
		await tree.create_timer(0.6).timeout
	var bars := tree.root.find_children("*", "ProgressBar", true, false).filter(func(bar: Control) -> bool: return bar.is_visible_in_tree())
	print("BOT %s came from afar: %s, health on the screen: %s" % [monsters.size(), afar, bars.size() > 0])
	tree.quit()
