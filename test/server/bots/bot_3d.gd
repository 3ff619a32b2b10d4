extends "res://bot.gd"

var player: CharacterBody3D:
	get:
		return me()


func jump_on() -> void:
	var here := player.global_position
	var next: Vector3 = game.island
	if game.climbs:
		_climb(here)
		return
	for spot: Node3D in game.platforms:
		if spot.position.z < here.z - 1.6:
			next = spot.position
			break
	for body: Node3D in game.moving:
		if absf(body.position.z - next.z) < 0.5:
			next.x = body.position.x
	if game.crosses and game.enemies.any(func(car: Node3D) -> bool: return _comes(car, here)):
		return
	go(next)
	var ahead := Vector3(0, 0, -0.75) if player.is_on_floor() else Vector3.ZERO
	if (player.is_on_floor() or game.flies) and not _floor_at(here + ahead):
		press("jump", 1.0)


# Round the tower, from each step to the one above it.
func _climb(here: Vector3) -> void:
	var higher: Array = game.platforms.filter(func(spot: Node3D) -> bool: return spot.position.y > here.y + 0.3)
	var next: Vector3 = higher[0].position if higher else game.island
	go(next)
	if player.is_on_floor() and Vector2(next.x - here.x, next.z - here.z).length() < 3.3 + (1.5 if higher.is_empty() else 0.0):
		press("jump", 1.0)


# A car that would be there when one steps into its lane.
func _comes(car: Node3D, here: Vector3) -> bool:
	var far := car.position.x - here.x
	var is_next := car.position.z < here.z - 0.9 and car.position.z > here.z - 4.0
	return is_next and absf(far) < (8.0 if signf(far) != signf(car.goal.x) else 2.5)


func drive() -> void:
	press("move_up", 1.0)
	var way: Vector3 = game.track.place(game.last_along + game.way_of(player) - game.my_way + 11.0) - player.global_position
	var off := wrapf(atan2(-way.x, -way.z) - player.yaw, -PI, PI)
	press("move_left", off * 2.5)
	press("move_right", -off * 2.5)
	_jump_ahead()


func leap() -> void:
	go(game.on_path(player.position.z - 3.0))
	_jump_ahead()


# Just before what stands in the way.
func _jump_ahead() -> void:
	for hurdle: Node3D in game.hurdles:
		var far := hurdle.to_local(player.global_position)
		if far.z > 0.0 and far.z < player.velocity.length() * 0.25:
			press("jump", 1.0)


func fight() -> void:
	press("interact", 1.0)
	# With a sword one waits for them.
	if game.Settings.WEAPON.reach:
		return
	var away := Vector3(sin(time * 0.6), 0, cos(time * 0.6)) * 9.0
	for enemy: Node3D in game.enemies:
		var off := player.global_position - enemy.position
		# Who is too far to be hit is not to be feared.
		away += off.normalized() * (40.0 / maxf(off.length(), 1.0) if off.length() < 9.0 else -14.0)
	go(player.global_position + away)


func gather() -> void:
	var nearest: Node3D = null
	var eaters: Array = game.enemies.filter(func(enemy: Node3D) -> bool: return not game.is_prey(enemy))
	# Who has grown eats the others, too.
	for item: Node3D in game.items.filter(is_right) if game.items else game.enemies:
		if nearest == null or _far(item) < _far(nearest):
			nearest = item
	if nearest:
		var goal: Vector3 = way_to(nearest)
		var way := (goal - player.global_position).limit_length(6.0)
		# Now and then it dares to run past them, or they would chase each other for ever.
		var fear := 15.0 + 15.0 * sin(time * 0.7)
		for enemy: Node3D in eaters:
			var off := player.global_position - enemy.position
			way += off.normalized() * (fear / off.length_squared())
		go(player.global_position + way)
		if player.is_on_wall() or goal.y > player.global_position.y + 1.5:
			press("jump", 1.0)


# As a player sees it from the camera.
func go(to: Variant) -> void:
	var way: Vector3 = (to - player.global_position).rotated(Vector3.UP, -player.yaw)
	var keys := Vector2(way.x, way.z).limit_length(1.0)
	press("move_left", -keys.x)
	press("move_right", keys.x)
	press("move_up", -keys.y)
	press("move_down", keys.y)


func cell_at(place: Variant) -> Vector2i:
	return game.start_cell + Vector2i(roundi(place.x / game.CELL), roundi(place.z / game.CELL))


# What lies beside an enemy can wait: the two would only run round it.
func _far(item: Node3D) -> float:
	var far := item.position.distance_to(player.global_position) + (1000.0 if lacks(item) else 0.0)
	for enemy: Node3D in game.enemies:
		far += 40.0 / maxf(item.position.distance_to(enemy.position), 1.0)
	return far


func _floor_at(at: Vector3) -> bool:
	var ray := PhysicsRayQueryParameters3D.create(at + Vector3.UP, at + Vector3(0, -1.2, 0), 1, [player.get_rid()])
	return not player.get_world_3d().direct_space_state.intersect_ray(ray).is_empty()
