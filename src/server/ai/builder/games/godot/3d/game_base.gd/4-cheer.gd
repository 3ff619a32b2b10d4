func _cheer() -> void:
	if heroes.size() > 1:
		_stand_together()
	var closer := create_tween().set_trans(Tween.TRANS_SINE).set_parallel()
	closer.tween_property(player.spring_arm, "spring_length", 6.5 * maxf(big, 1.0), 1.0)
	closer.tween_property(player.spring_arm, "rotation:x", -_low(0.25), 1.0)
	closer.tween_property(player.camera, "v_offset", 1.3 * maxf(big, 1.0), 1.0)
	closer.tween_property(player.camera, "h_offset", 0.0, 1.0)
	for enemy in enemies:
		enemy.keep_off(player.global_position, 4.0)
		enemy.goal = enemy.position + (enemy.position - player.global_position) * 2.0
	Effects.party(player)
	_dance_round(each(finds).slice(0, 9))
	for hero in heroes:
		var model := model_of(hero)
		model.rotation.y = player.yaw + PI
		var dance := create_tween().set_loops(40)
		dance.tween_property(model, "position:y", 0.7, 0.22).set_ease(Tween.EASE_OUT).set_trans(Tween.TRANS_QUAD)
		dance.tween_property(model, "position:y", 0.0, 0.22).set_ease(Tween.EASE_IN).set_trans(Tween.TRANS_QUAD)


# Side by side, where the first of the two has come, so that one sees both.
func _stand_together() -> void:
	var at: Vector3 = (second.body if is_ahead(second.body) else player).global_position
	var aside := Vector3.RIGHT.rotated(Vector3.UP, player.yaw) * (1.5 if Settings.KIND == "race" else 0.85 * maxf(big, 1.0))
	player.global_position = at + aside
	second.body.global_position = at - aside
	player.camera_pivot.position = Vector3.UP * 1.6 - aside
	player.camera_pivot.create_tween().tween_property(player.camera_pivot, "scale", Vector3.ONE, 1.0)


# From so low one looks at the hero from close by. In a maze the walls would be in the way.
func _low(height: float) -> float:
	return 0.95 if Settings.KIND == "maze" else height


# What one has found dances round the hero.
func _dance_round(things: Array[Dictionary]) -> void:
	var ring := Node3D.new()
	player.add_child(ring)
	for i in things.size():
		if things.size() < 3 or things[i].has("deed"):
			continue
		var thing := Waiting.picture_of(things[i])
		thing.position += Vector3(0, 1.0, 2.3).rotated(Vector3.UP, i * TAU / things.size())
		ring.add_child(thing)
	ring.create_tween().set_trans(Tween.TRANS_BACK).set_ease(Tween.EASE_OUT).tween_property(ring, "scale", Vector3.ONE * maxf(big, 1.0), 0.8).from(Vector3.ONE * 0.01)
	ring.create_tween().set_loops().tween_property(ring, "rotation:y", TAU, 7.0).from(0.0)
