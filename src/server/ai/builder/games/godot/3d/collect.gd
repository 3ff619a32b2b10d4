@tool
extends "res://parts/game_base.gd"
# Find everything in the garden before the time is up. Some of it lies on top of the blocks, or falls from above.

const FIELD := Settings.LENGTH / 2.0

var blocks: Array[Vector3] = []
var rock_size := float(Settings.DANGER.get("size", 1.0))


func build() -> void:
	_build_fence()
	add_stalls()
	var things := things_to_do()
	for what: String in Settings.BUILT:
		if what in ["rainbow", "clouds"]:
			add_built(what, Vector3(0, 0, -FIELD - 3))
			continue
		# Ahead: behind the hero it would stand in the picture.
		var at := _free_place(3.2)
		for attempt in 20:
			if at.z < -2.0:
				break
			at = _free_place(3.2)
		if at != Vector3.INF:
			add_built(what, at)
			blocks.append(Vector3(at.x, 3.2, at.z))
	# A small garden has room for a few blocks only.
	for i in 0 if has_falling() else mini(8 + randi() % 4, int(FIELD * FIELD / 45.0)):
		var at := _free_place(5.0)
		if at == Vector3.INF:
			break
		var high := i % 3 == 0
		var width := 4.8 if high else randf_range(2.6, 4.0)
		var color := Color.from_hsv(fmod(Settings.PAINT.h + i % 4 * 0.06, 1.0), Settings.PAINT.s * 0.8, Settings.PAINT.v)
		add_block(Vector3(width, 1.25, width), at, color)
		if high:
			add_block(Vector3(2.2, 1.25, 2.2), at + Vector3(0, 1.25, 0), color.lightened(0.3))
		blocks.append(Vector3(at.x, width * 0.75 + 0.6, at.z))
		if items.size() < things.size() and not things[items.size()].has("deed") and not runs_off(things[items.size()]):
			add_item(things[items.size()], at + Vector3(0, 3.6 if high else 2.35, 0))
	while items.size() < things.size():
		var wide: float = Waiting.width(things[items.size()]) if things[items.size()].has("deed") else 1.0
		var at := _free_place(wide)
		# People wait on the ground.
		var is_high: bool = flies and items.size() % 3 > 0 and things[items.size()].shape != "friend"
		var up := randf_range(3.0, 8.0) if is_high else 1.1
		add_item(things[items.size()], (at if at.is_finite() else Vector3(0, 0, 3)) + Vector3(0, up, 0))
		# A thread to the ground shows where in the air it is.
		if up > 2.0:
			Shapes.add(items[-1], Shapes.cone(0.05, up - 0.8, 0.05), Color(1, 1, 1, 0.45), Vector3(0, -up / 2.0 - 0.4, 0))
	for i in int(Settings.DANGER.get("count", 5)) + level if Settings.DANGER.has("falls") else 0:
		var thing := Things.item(Settings.DANGER.shape, Color(str(Settings.DANGER.color)))
		Shapes.join(thing)
		thing.scale = Vector3.ONE * 1.5 * rock_size
		thing.position = Vector3(i * 3 - 9, 14.0 + i * 4.0, -6)
		thing.set_meta("moves", true)
		add_child(thing)
		falling.append(thing)
	var foes := comers()
	for i in foes.size():
		add_enemy(foes[i], Vector3(FIELD - 3, 0, 0).rotated(Vector3.UP, i * TAU / foes.size()))
	for enemy: Enemy in enemies + runners():
		enemy.obstacles = blocks


func start() -> void:
	set_camera(0.45, 9.0)
	for i in items.size() if finds.any(func(group: Dictionary) -> bool: return group.has("falls")) else 0:
		items[i].position.y = 9.0 + i * 1.5
	if has_falling() and falling.is_empty() and Shapes.body_of(hero_look()) == "":
		Shapes.add(picture, Shapes.cone(0.45, 0.5, 0.75), Color(0.78, 0.56, 0.3), Vector3(0, 2.35, 0))
	show_help("%s%s%s!%s" % [capital(task()), dodging(), warning(), fetch()],
			keys("%s   Shift: faster   %s   Right mouse button: look around" % [walk_keys(), jump_key()]))


# Above the fence, too.
func keep_in() -> void:
	for hero in heroes:
		hero.global_position = hero.global_position.clamp(Vector3(-FIELD, -99, -FIELD), Vector3(FIELD, 99, FIELD))


func play(delta: float) -> void:
	hud.points.text = tally(items.size())
	for enemy: Enemy in enemies + runners():
		var here: Vector3 = near(enemy.position).global_position
		var off := enemy.position - here
		if is_prey(enemy):
			if off.length() < 6.0:
				enemy.goal = (enemy.position + off.normalized() * 4.0).clamp(Vector3(-FIELD, 0, -FIELD) * 0.9, Vector3(FIELD, 4, FIELD) * 0.9)
				continue
		# In a small garden they would never let go.
		elif off.length() < minf(11.0, FIELD * 0.5):
			enemy.hunt(here, delta)
			continue
		enemy.chase = minf(enemy.chase, 0.0)
		if enemy.position.distance_to(enemy.goal) < 1.0 or randf() < 0.004:
			enemy.goal = Vector3(randf_range(-FIELD, FIELD), 0, randf_range(-FIELD, FIELD)) * 0.85
	for item in items if has_falling() and falling.is_empty() else [] as Array[Node3D]:
		_let_fall(item, 3.6, 3.5, delta)
	for thing in falling:
		_let_fall(thing, 6.0 + level, 0.4, delta)
		var hero := near(thing.position)
		if safe_time <= 0.0 and thing.position.distance_to(hero.global_position + Vector3.UP) < 1.5 * rock_size:
			hurt("Ouch! Watch the shadows.", hero)
	if is_done():
		win("You %s." % task("done"))


# Down to where its shadow lies. After a moment it comes from above again, not far from who plays.
func _let_fall(thing: Node3D, speed: float, rest: float, delta: float) -> void:
	if not thing.has_meta("shade"):
		thing.set_meta("shade", Shapes.add(thing, Shapes.cone(0.8, 0.03, 0.8), Color(0, 0, 0, 0.5)))
	thing.position.y = maxf(thing.position.y - speed * Settings.ENEMY_SPEED * delta, 1.0)
	if thing.position.y < 1.2:
		thing.set_meta("lain", thing.get_meta("lain", 0.0) + delta)
	if thing.get_meta("lain", 0.0) > rest:
		thing.set_meta("lain", 0.0)
		var off := Vector3(randf_range(-7, 7), 0, randf_range(-9, 3)).rotated(Vector3.UP, player.yaw)
		var at: Vector3 = (player.global_position + off).clamp(Vector3.ONE * -FIELD * 0.9, Vector3.ONE * FIELD * 0.9)
		thing.position = Vector3(at.x, randf_range(10, 15), at.z)
	var shade: MeshInstance3D = thing.get_meta("shade")
	shade.global_position = Vector3(thing.position.x, 0.06, thing.position.z)
	shade.scale = Vector3.ONE * clampf(1.3 - thing.position.y * 0.07, 0.3, 1.2)


func another_place(home: Vector3) -> Vector3:
	var at := _free_place(1.0)
	return at if at.is_finite() else home


# Side by side before the hero, to be seen all at once. Where there is no room ahead, the view turns.
func answer_places(count: int) -> Array:
	var here := Vector3(player.global_position.x, 1.1, player.global_position.z)
	var places: Array[Vector3] = []
	for i in 24:
		var turn := (i + 1) / 2 * (PI / 12.0) * (1 if i % 2 else -1)
		places.clear()
		for k in count:
			var way := Vector3.FORWARD.rotated(Vector3.UP, player.yaw + turn + ((count - 1) / 2.0 - k) * minf(0.5, 1.7 / count))
			# One may be nearer or further than the others, beside a block.
			for far: float in [9.0, 7.0, 11.0, 13.0]:
				if _is_open(here + way * far):
					places.append(here + way * far)
					break
		if places.size() == count:
			create_tween().tween_method(_look, player.yaw, player.yaw + turn, absf(turn) * 0.4)
			return places
	while places.size() < count:
		places.append(another_place(Vector3((places.size() - count / 2.0) * 4.0, 0, -5)) + Vector3(0, 1.1, 0))
	return places


func _is_open(at: Vector3) -> bool:
	var is_free := maxf(absf(at.x), absf(at.z)) < FIELD - 1.0
	for block in blocks:
		is_free = is_free and Vector2(at.x - block.x, at.z - block.z).length() > block.y + 0.6
	return is_free


func _look(yaw: float) -> void:
	player.yaw = yaw
	player.rotate_camera(Vector2.ZERO)


# With room round it; in a crowded garden with less, but never inside a block.
func _free_place(room: float) -> Vector3:
	for attempt in 200:
		var at := Vector3(randf_range(-FIELD, FIELD), 0, randf_range(-FIELD, FIELD)) * 0.87
		var free := at.length() > minf(6.0, FIELD * 0.35)
		for i in Settings.PIECES.size():
			free = free and at.distance_to(piece_place(i)) > 2.5 + room * 0.5
		for block in blocks:
			free = free and Vector2(at.x - block.x, at.z - block.z).length() > block.y + room
		for item in items:
			free = free and Vector2(at.x - item.position.x, at.z - item.position.z).length() > (1.0 + minf(room, 3.6)) * (1.0 - attempt * 0.005)
		if free:
			return at
	return Vector3.INF


func _build_fence() -> void:
	var color := Settings.GROUND.darkened(0.12)
	for side in 4:
		var way := Vector3(0, 0, FIELD + 1).rotated(Vector3.UP, side * PI / 2.0)
		var wide := side % 2 == 0
		add_block(Vector3(FIELD * 2 + 4 if wide else 1.6, 1.7, 1.6 if wide else FIELD * 2 + 4), way, color)
		for i in 8:
			add_scenery(way * 1.3 + way.rotated(Vector3.UP, PI / 2.0) * (i - 3.5) * 0.32, i + side)
