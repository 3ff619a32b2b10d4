extends Node2D
# A 2D game with every recipe that says it works there, used as a game would.

var player: CharacterBody2D


func _ready() -> void:
	player = get_tree().get_first_node_in_group("player")
	_play.call_deferred()


func _play() -> void:
	var quests := _add("quest_log", {"quests": [{"id": "tree", "title": "Go to the tree", "kind": "reach", "position": Vector2(900, 360)}]})
	for id in ["cash", "score_hud", "day_night_2d", "inventory", "leaderboard", "pet_2d", "round_timer", "score_combo", "sound_kit", "ui_kit"]:
		_add(id, {})
	var health := _add("health", {"max_health": 3})
	var shop := _add("shop_ui", {})
	var end := _add("win_lose", {"seconds": 0.0})

	health.take_damage(1, player.global_position + Vector2(10, 0))
	await _seconds(0.1)
	_check("a touch costs a heart", health.health, 2)
	_check("it pushes away", player.velocity.x < -50, true)
	get_tree().call_group("score_hud", "add_coins", 10)
	var speed: float = player.speed
	_check("the shop sells", shop.buy("speed"), true)
	_check("what it sells works", player.speed, speed * 1.5)
	_check("once", shop.buy("speed"), false)
	player.global_position = Vector2(880, 360)
	await _seconds(0.1)
	_check("a place is reached", quests.done, ["tree"])
	end.lose_on_death = false
	health.kill()
	await _seconds(0.1)
	_check("stopped", player.can_move, false)
	await _seconds(1.2)
	_check("free again", [player.can_move, health.health], [true, 3])
	print("PLAYED")


func _add(id: String, options: Dictionary) -> Node:
	var node: Node = load("res://%s.gd" % id).new()
	for option: String in options:
		node.set(option, options[option])
	add_child(node)
	return node


func _check(what: String, got: Variant, wanted: Variant) -> void:
	if got != wanted:
		print("FAILED: %s: %s, not %s" % [what, got, wanted])


func _seconds(time: float) -> void:
	await get_tree().create_timer(time).timeout
