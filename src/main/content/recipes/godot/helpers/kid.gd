# A child made of blocks, like the player, in a body that walks and falls.
func _make_kid(shirt: Color) -> CharacterBody3D:
	var kid := CharacterBody3D.new()
	# On a layer of its own: the player's way and camera are never blocked.
	kid.collision_layer = 2
	var capsule := CapsuleShape3D.new()
	capsule.radius = 0.42
	capsule.height = 2.0
	var collision := CollisionShape3D.new()
	collision.shape = capsule
	collision.position.y = 1.0
	kid.add_child(collision)
	var model := Node3D.new()
	model.name = "Model"
	kid.add_child(model, false, INTERNAL_MODE_BACK)
	var skin := Color(1.0, 0.84, 0.6)
	_add_shape(_box(Vector3(0.84, 0.8, 0.42)), shirt, Vector3(0, 1.2, 0), model)
	_add_shape(_box(Vector3(0.5, 0.46, 0.5)), skin, Vector3(0, 1.84, 0), model)
	_add_shape(_box(Vector3(0.54, 0.14, 0.54)), shirt.darkened(0.3), Vector3(0, 2.1, 0), model)
	for side: float in [-1.0, 1.0]:
		_add_shape(_box(Vector3(0.08, 0.12, 0.02)), Color(0.1, 0.1, 0.12), Vector3(0.11 * side, 1.88, -0.26), model)
		_add_limb(model, Vector3(0.62 * side, 1.6, 0), skin, side)
		_add_limb(model, Vector3(0.21 * side, 0.8, 0), shirt.darkened(0.45), -side)
	return kid


func _add_limb(model: Node3D, at: Vector3, tint: Color, side: float) -> void:
	var joint := Node3D.new()
	joint.position = at
	joint.set_meta("side", side)
	model.add_child(joint)
	_add_shape(_box(Vector3(0.36, 0.8, 0.38)), tint, Vector3(0, -0.4, 0), joint)


# Walks with this speed and direction, and swings arms and legs.
func _walk(kid: CharacterBody3D, wish: Vector3, delta: float) -> void:
	kid.velocity = Vector3(wish.x, kid.velocity.y - 28 * delta, wish.z)
	kid.move_and_slide()
	var model: Node3D = kid.get_node("Model")
	if wish != Vector3.ZERO:
		model.rotation.y = lerp_angle(model.rotation.y, atan2(-wish.x, -wish.z), minf(10 * delta, 1.0))
	var swing := sin(Time.get_ticks_msec() * 0.013 + kid.get_index()) * minf(wish.length() / 6.0, 1.0) * 0.7
	for joint in model.get_children():
		if joint.has_meta("side"):
			joint.rotation.x = swing * joint.get_meta("side")


# The direction nearest to the wished one in which nothing stands close ahead.
func _way_round(kid: CharacterBody3D, wish: Vector3) -> Vector3:
	wish.y = 0
	var from := kid.global_position + Vector3.UP * 0.6
	var ray := PhysicsRayQueryParameters3D.create(from, from, 1)
	for player: CharacterBody3D in get_tree().get_nodes_in_group("player"):
		ray.exclude = [player.get_rid()]
	for turn: float in [0.0, 0.5, -0.5, 1.0, -1.0, 1.6, -1.6, 2.3, -2.3]:
		var way := wish.rotated(Vector3.UP, turn)
		ray.to = from + way.normalized() * 1.8
		if get_world_3d().direct_space_state.intersect_ray(ray).is_empty():
			return way
	return -wish
