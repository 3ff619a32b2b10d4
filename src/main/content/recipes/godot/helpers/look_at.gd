func _look_at(point: Vector3, distance: float, delta: float) -> void:
	var way := point - global_position
	if distance < TALK_RANGE * 2:
		var facing := atan2(-way.x, -way.z) - global_rotation.y
		model.rotation.y = lerp_angle(model.rotation.y, facing, minf(6 * delta, 1.0))
