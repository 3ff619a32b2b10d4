extends Node
# Plays a flat game to its end with the player's own keys, like bot.gd the others.

var game: Node
var player: CharacterBody2D
var time := 0.0
var began := false


func _physics_process(delta: float) -> void:
	game = get_tree().root.get_node_or_null("Main/Game")
	if game == null or (not began and not game.playing):
		return
	began = true
	time += delta
	player = game.player
	for action in ["move_left", "move_right", "move_up", "move_down", "jump", "interact"]:
		Input.action_release(action)
	if not game.playing:
		var end := "won" if game.level > 1 else "lost"
		print("BOT %s after %d s, hearts %d, score %d" % [end, time, game.hearts, game.score])
		get_tree().quit()
	elif "platforms" in game:
		jump_on()
	elif "track" in game:
		go(game.track.sample_baked(fposmod(game.last_along + 130.0, game.track.get_baked_length())))
	elif "zaps" in game:
		fight()
	elif "open" in game:
		search_maze()
	else:
		gather()


func jump_on() -> void:
	var next: Vector2 = game.goal + Vector2(40, 0)
	for place: Rect2 in game.platforms:
		# From the ground to the next platform, in the air onto the one below.
		if (place.position.x if player.is_on_floor() else place.end.x - 30.0) > player.position.x:
			next = place.get_center()
			break
	go(Vector2(next.x, player.position.y))
	if player.is_on_floor() and not _floor_at(player.position + Vector2(26, 0)):
		Input.action_press("jump")


func fight() -> void:
	Input.action_press("interact")
	var away := Vector2.from_angle(time * 0.6) * 9.0
	for enemy: Node2D in game.enemies:
		var off := player.position - enemy.position
		away += off.normalized() * 900.0 / maxf(off.length(), 40.0)
	go(player.position + away)


func search_maze() -> void:
	var here := _cell(player.position)
	var goals: Array = game.items.map(func(item: Node2D) -> Vector2i: return _cell(item.position))
	if goals.is_empty():
		goals = [_cell(game.gate.position)]
	if goals.has(here):
		go(game.place(here))
		return
	var from := {here: here}
	var line := [here]
	while not line.is_empty():
		var cell: Vector2i = line.pop_front()
		if goals.has(cell):
			while from[cell] != here:
				cell = from[cell]
			go(game.place(cell))
			return
		for next: Vector2i in game.open[cell]:
			if not from.has(next):
				from[next] = cell
				line.append(next)


func gather() -> void:
	var nearest: Node2D = null
	for item: Node2D in game.items:
		if nearest == null or item.position.distance_to(player.position) < nearest.position.distance_to(player.position):
			nearest = item
	if nearest:
		# Slides along what is in the way.
		var way := player.position.direction_to(nearest.position) * 100.0
		go(player.position + way.rotated(sin(time * 1.3) * (1.3 if player.get_slide_collision_count() else 0.0)))


func go(to: Vector2) -> void:
	var keys := (to - player.position).limit_length(1.0)
	for pair in [["move_left", -keys.x], ["move_right", keys.x], ["move_up", -keys.y], ["move_down", keys.y]]:
		if pair[1] > 0.05:
			Input.action_press(pair[0], pair[1])


func _cell(at: Vector2) -> Vector2i:
	return Vector2i((at / game.CELL).round())


func _floor_at(at: Vector2) -> bool:
	var ray := PhysicsRayQueryParameters2D.create(at, at + Vector2(0, 60), 1, [player.get_rid()])
	return not player.get_world_2d().direct_space_state.intersect_ray(ray).is_empty()
