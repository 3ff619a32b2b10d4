# ---- What the heroes fight with ----

# Seen from above nobody jumps, and Space is free for it.
func attacks(hero: CharacterBody2D) -> bool:
	return Input.is_action_pressed("interact" + hero.keys) or (not hero.side_view and Input.is_action_pressed("jump" + hero.keys))


func middle_of(thing: Node2D) -> Vector2:
	return thing.position


# Turns a hero to whoever is nearest.
func aim(hero: CharacterBody2D, target: Variant) -> Vector2:
	var way: Vector2 = hero.position.direction_to(target.position) if target else hero.facing
	hero.set_meta("side", -1.0 if way.x < 0.0 else 1.0)
	return way


func turned(way: Vector2, by: float) -> Vector2:
	return way.rotated(by)


func push(enemy: Node2D, by: Vector2) -> void:
	enemy.position += by


func sparkle(at: Vector2, color: Color) -> void:
	_throw_bits(at, color, 10)


func _hold_weapon(model: Node2D, weapon: Dictionary) -> Node2D:
	if not weapon.held or weapon.held in THRUST:
		return null
	var held := Looks.make({"shape": weapon.held, "color": weapon.color})
	held.scale = Vector2.ONE * (0.5 if weapon.held == weapon.shape else 0.8) * (0.6 + 0.4 * weapon.size)
	held.position = Vector2(22, 10)
	held.rotation = PI / 4.0 if weapon.reach else PI / 2.0
	model.add_child(held)
	return held


# Of a sword the blade itself thrusts ahead.
func add_shot(who: Node2D, weapon: Dictionary, way: Vector2) -> Node2D:
	var shape: String = weapon.shape if weapon.shape else weapon.held
	var shot := _add_picture({"shape": shape, "color": weapon.color}, who.position + way * 30.0 * who.scale.y)
	_make_shine(shot)
	shot.scale = Vector2.ONE * 0.7 * (0.6 + 0.4 * weapon.size)
	shot.rotation = way.angle() + PI / 2.0
	shot.set_meta("way", way)
	return shot


# Whoever is about to shoot stands still.
func hold(enemy: Node2D, _hero: Node2D, seconds: float) -> void:
	enemy.set_meta("held_until", time + seconds)


func is_seen(enemy: Node2D) -> bool:
	return get_viewport_rect().grow(-25).has_point(enemy.get_global_transform_with_canvas().origin)


func swing(hero: CharacterBody2D, way: Vector2) -> void:
	var weapon: Dictionary = Settings.WEAPON
	if hero.has_meta("held"):
		var held: Node2D = hero.get_meta("held")
		held.rotation -= 1.2 if weapon.reach else 0.3
		held.create_tween().tween_property(held, "rotation", PI / 4.0 if weapon.reach else PI / 2.0, 0.2)
	if not weapon.reach:
		return
	var reach := weapon_reach()
	var trace: Node2D
	if weapon.held in THRUST:
		trace = Node2D.new()
		trace.rotation = way.angle() + PI / 2.0
		trace.scale.y = 0.2
		var thing := Looks.make({"shape": weapon.held, "color": weapon.color})
		thing.position.y = -reach
		var arm := ColorRect.new()
		arm.color = Color(str(weapon.color)).darkened(0.1)
		arm.position = Vector2(-4, -reach)
		arm.size = Vector2(8, reach)
		trace.add_child(arm)
		trace.add_child(thing)
	else:
		trace = Polygon2D.new()
		var arc := PackedVector2Array()
		for i in 18:
			var turn := way.angle() + PI * (0.7 * (i if i < 9 else 17 - i) / 8.0 - 0.35)
			arc.append(Vector2.from_angle(turn) * reach * (1.0 if i < 9 else 0.65))
		trace.polygon = arc
		trace.color = Color(Color(str(weapon.color)), 0.75)
	hero.add_child(trace)
	var move := trace.create_tween()
	if weapon.held in THRUST:
		move.tween_property(trace, "scale:y", 1.0, 0.1)
		move.tween_property(trace, "scale:y", 0.2, 0.1)
	else:
		move.tween_property(trace, "modulate:a", 0.0, 0.2)
	move.tween_callback(trace.queue_free)
