# ---- What the heroes fight with ----

func attacks(hero: CharacterBody3D) -> bool:
	return Input.is_action_pressed("interact" + hero.keys)


func middle_of(thing: Node3D) -> Vector3:
	return thing.position + Vector3(0, thing.scale.y, 0)


# Turns a hero to whoever is nearest.
func aim(hero: CharacterBody3D, target: Variant) -> Vector3:
	var model := model_of(hero)
	if not target:
		return -model.global_basis.z.normalized()
	var way := (middle_of(target) - hero.position - Vector3(0, 1.1, 0)).normalized()
	model.rotation.y = atan2(-way.x, -way.z)
	return way


func turned(way: Vector3, by: float) -> Vector3:
	return way.rotated(Vector3.UP, by)


func push(enemy: Enemy, by: Vector3) -> void:
	enemy.position += Vector3(by.x, 0, by.z)


func sparkle(at: Vector3, color: Color) -> void:
	Effects.sparkle(self, at, color)


# In the hand, or in the mouth of whoever has none.
func _hold_weapon(model: Node3D, look: Dictionary, weapon: Dictionary) -> Node3D:
	if not weapon.held or weapon.held in THRUST:
		return null
	var held := _pointing(weapon, weapon.held, 0.5 if weapon.held == weapon.shape else 1.0)
	var stands := Shapes.body_of(look) == ""
	model.get_node("RightArm" if stands else ".").add_child(held)
	held.position = Vector3(0, -0.75, -0.1) if stands else Vector3(0, 1.15, -1.9)
	held.rotation = _rest(weapon)
	return held


func _rest(weapon: Dictionary) -> Vector3:
	return Vector3(1.0, -1.0, 0) if weapon.reach else Vector3(0.1, 0, 0)


# A thing whose upper end looks ahead.
func _pointing(weapon: Dictionary, shape: String, size: float) -> Node3D:
	var thing := Things.item(shape, Color(str(weapon.color)))
	thing.rotation.x = -PI / 2.0
	thing.scale = Vector3.ONE * size * (0.6 + 0.4 * weapon.size)
	var pivot := Node3D.new()
	pivot.add_child(thing)
	return pivot


# Of a sword the blade itself thrusts ahead.
func add_shot(who: Node3D, weapon: Dictionary, way: Vector3) -> Node3D:
	var shape: String = weapon.shape if weapon.shape else weapon.held
	var shot := _pointing(weapon, shape, 0.55 if streams and who is CharacterBody3D else 0.8)
	if weapon.held != shape:
		for part in shot.get_child(0).get_children():
			part.material_override = Shapes.paint(part.material_override.albedo_color, 0.5)
	shot.position = middle_of(who) + way * who.scale.y
	shot.basis = Basis.looking_at(way)
	shot.set_meta("way", way)
	add_child(shot)
	return shot


# Whoever is about to shoot stands still and looks at the hero.
func hold(enemy: Enemy, hero: Node3D, seconds: float) -> void:
	var way := hero.position - enemy.position
	enemy.rotation.y = atan2(-way.x, -way.z)
	enemy.chase = -seconds


func is_seen(enemy: Enemy) -> bool:
	return player.camera.is_position_in_frustum(middle_of(enemy))


func swing(hero: CharacterBody3D, way: Vector3) -> void:
	var weapon: Dictionary = Settings.WEAPON
	if hero.has_meta("held"):
		var held: Node3D = hero.get_meta("held")
		var sweep := held.create_tween()
		held.rotation = Vector3(1.2, -0.6, 0) if weapon.reach else Vector3(0.5, 0, 0)
		if weapon.reach:
			sweep.tween_property(held, "rotation", Vector3(-0.5, 1.3, 0), 0.13)
		sweep.tween_property(held, "rotation", _rest(weapon), 0.15)
	if not weapon.reach:
		return
	var reach := weapon_reach()
	var trace := Node3D.new()
	trace.position = hero.position + Vector3(0, 1.1, 0)
	trace.basis = Basis.looking_at(way)
	add_child(trace)
	var move := trace.create_tween()
	if weapon.held in THRUST:
		var thing := _pointing(weapon, weapon.held, 1.0)
		thing.position.z = -reach
		trace.add_child(thing)
		Shapes.add(trace, Shapes.cone(0.12, reach, 0.12), Color(str(weapon.color)).darkened(0.1), Vector3(0, 0, reach / -2.0), Vector3(90, 0, 0))
		trace.scale.z = 0.2
		move.tween_property(trace, "scale:z", 1.0, 0.1)
		move.tween_property(trace, "scale:z", 0.2, 0.1)
	else:
		var arc := PackedVector2Array()
		for i in 18:
			var turn := PI * (0.15 + 0.7 * (i if i < 9 else 17 - i) / 8.0)
			arc.append(Vector2.from_angle(turn) * reach * (0.8 if i < 9 else 0.5 + 0.3 * absf(turn / PI - 0.5)))
		var swoosh := Shapes.add(trace, Shapes.cut_out(arc, 0.04), Color(Color(str(weapon.color)), 0.7), Vector3.ZERO, Vector3(-90, 0, 0))
		trace.scale = Vector3.ONE * 0.6
		move.tween_property(trace, "scale", Vector3.ONE, 0.12)
		move.tween_property(swoosh.material_override, "albedo_color:a", 0.0, 0.1)
	move.tween_callback(trace.queue_free)
