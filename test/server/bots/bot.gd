extends Node
# Plays a game to its end with the player's own keys, so that a test can tell whether it can be won.
# It prints "BOT won" or "BOT lost" with the time, the hearts that are left and the points.

var game: Node
var player: CharacterBody3D
var time := 0.0
var began := false


func _physics_process(delta: float) -> void:
	game = get_tree().root.get_node_or_null("Main/Level/Game")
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
		drive()
	elif "zaps" in game:
		fight()
	elif "open" in game:
		search_maze()
	else:
		gather()


func jump_on() -> void:
	var here := player.global_position
	var next: Vector3 = game.island
	for spot: Node3D in game.platforms:
		if spot.position.z < here.z - 1.6:
			next = spot.position
			break
	for body: Node3D in game.moving:
		if absf(body.position.z - next.z) < 0.5:
			next.x = body.position.x
	go(next)
	if player.is_on_floor() and not _floor_at(here + Vector3(0, 0, -0.75)):
		Input.action_press("jump")


func drive() -> void:
	Input.action_press("move_up")
	var way: Vector3 = game.track.place(game.last_along + 11.0) - player.global_position
	var off := wrapf(atan2(-way.x, -way.z) - player.yaw, -PI, PI)
	_press("move_left", off * 2.5)
	_press("move_right", -off * 2.5)


func fight() -> void:
	Input.action_press("interact")
	var away := Vector3(sin(time * 0.6), 0, cos(time * 0.6)) * 9.0
	for enemy: Node3D in game.enemies:
		var off := player.global_position - enemy.position
		away += off.normalized() * 60.0 / maxf(off.length(), 1.0)
	go(player.global_position + away)


func search_maze() -> void:
	var here := _cell(player.global_position)
	var goals: Array = game.items.map(func(item: Node3D) -> Vector2i: return _cell(item.position))
	if goals.is_empty():
		goals = [_cell(game.gate.position)]
	if goals.has(here):
		go(game.items[goals.find(here)].position if game.items else game.gate.position)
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
	var nearest: Node3D = null
	for item: Node3D in game.items:
		if nearest == null or _far(item) < _far(nearest):
			nearest = item
	if nearest:
		var way := (nearest.position - player.global_position).limit_length(6.0)
		for enemy: Node3D in game.enemies:
			var off := player.global_position - enemy.position
			way += off.normalized() * (30.0 / off.length_squared())
		go(player.global_position + way)
		if player.is_on_wall() or nearest.position.y > player.global_position.y + 1.5:
			Input.action_press("jump")


# Presses the keys that lead to a place, as a player sees it from the camera.
func go(to: Vector3) -> void:
	var way := (to - player.global_position).rotated(Vector3.UP, -player.yaw)
	var keys := Vector2(way.x, way.z).limit_length(1.0)
	_press("move_left", -keys.x)
	_press("move_right", keys.x)
	_press("move_up", -keys.y)
	_press("move_down", keys.y)


func _press(action: String, strength: float) -> void:
	if strength > 0.05:
		Input.action_press(action, minf(strength, 1.0))


func _cell(at: Vector3) -> Vector2i:
	return game.start_cell + Vector2i(roundi(at.x / game.CELL), roundi(at.z / game.CELL))


func _far(item: Node3D) -> float:
	return item.position.distance_to(player.global_position)


func _floor_at(at: Vector3) -> bool:
	var ray := PhysicsRayQueryParameters3D.create(at + Vector3.UP, at + Vector3(0, -1.2, 0), 1, [player.get_rid()])
	return not player.get_world_3d().direct_space_state.intersect_ray(ray).is_empty()
