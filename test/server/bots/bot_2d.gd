extends "res://bot.gd"

var player: CharacterBody2D:
	get:
		return me()


var step := Vector2.ZERO


func jump_on() -> void:
	if game.crosses:
		if not game.enemies.any(_comes):
			go(player.position + Vector2.UP * 50.0)
		return
	if game.climbs:
		_climb()
		return
	var next: Vector2 = game.goal + Vector2(40, 0)
	for place: Rect2 in game.platforms:
		# From the ground to the next platform, in the air onto the one below.
		if (place.position.x if player.is_on_floor() else place.end.x - 30.0) > player.position.x:
			next = place.get_center()
			break
	go(Vector2(next.x, player.position.y))
	if player.is_on_floor() and not _floor_at(player.position + Vector2(26, 0)):
		press("jump", 1.0)


# To the next platform above, and in the air still to the same one.
func _climb() -> void:
	if player.is_on_floor():
		var higher: Array = game.platforms.filter(func(place: Rect2) -> bool: return place.position.y < player.position.y - 45.0)
		step = higher[0].get_center() if higher else game.goal
		press("jump", float(absf(step.x - player.position.x) < 170.0))
	if absf(step.x - player.position.x) > 12.0:
		go(Vector2(step.x, player.position.y))


# A car that would be there when one steps into its lane.
func _comes(car: Node2D) -> bool:
	var off := car.position - player.position
	var is_next := off.y < -30.0 and off.y > -120.0
	return is_next and absf(off.x) < (260.0 if signf(off.x) != signf(car.get_meta("end")) else 60.0)


func drive() -> void:
	go(game.track.sample_baked(fposmod(game.last_along + game.way_of(player) - game.my_way + 130.0, game.track.get_baked_length())))


func leap() -> void:
	go(player.position + Vector2(50, 0))
	for hurdle: Node2D in game.hurdles:
		var far := hurdle.position.x - player.position.x
		if far > 0.0 and far < 100.0:
			press("jump", 1.0)


func fight() -> void:
	press("interact", 1.0)
	# With a sword one waits for them.
	if game.Settings.WEAPON.reach:
		return
	var away := Vector2.from_angle(time * 0.6) * 9.0
	for enemy: Node2D in game.enemies:
		var off := player.position - enemy.position
		away += off.normalized() * 900.0 / maxf(off.length(), 40.0)
	go(player.position + away)


func gather() -> void:
	var nearest: Node2D = null
	# Who has grown eats the others, too.
	for item: Node2D in game.items.filter(is_right) if game.items else game.enemies:
		if nearest == null or _far(item) < _far(nearest):
			nearest = item
	if nearest:
		# Slides along what is in the way.
		var way := player.position.direction_to(way_to(nearest)) * 100.0
		if player.get_slide_collision_count():
			way = way.rotated(1.6 if fmod(time, 8.0) < 4.0 else -1.6)
		go(player.position + way)
		if player.side_view and way.y < 0.0:
			press("jump", 1.0)


func _far(item: Node2D) -> float:
	return item.position.distance_to(player.position) + (10000.0 if lacks(item) else 0.0)


func go(to: Variant) -> void:
	var keys: Vector2 = (to - player.position).limit_length(1.0)
	press("move_left", -keys.x)
	press("move_right", keys.x)
	press("move_up", -keys.y)
	press("move_down", keys.y)


func cell_at(place: Variant) -> Vector2i:
	return Vector2i((place / game.CELL).round())


func _floor_at(at: Vector2) -> bool:
	var ray := PhysicsRayQueryParameters2D.create(at, at + Vector2(0, 60), 1, [player.get_rid()])
	return not player.get_world_2d().direct_space_state.intersect_ray(ray).is_empty()
