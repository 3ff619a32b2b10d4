# A person as large as the player, and solid.
func _add_person(shirt: Color) -> Node3D:
	var capsule := CapsuleShape3D.new()
	capsule.radius = 0.45
	capsule.height = 2.1
	var collision := CollisionShape3D.new()
	collision.shape = capsule
	collision.position.y = 1.05
	var body := StaticBody3D.new()
	body.add_child(collision)
	add_child(body)

	var person := Node3D.new()
	add_child(person, false, INTERNAL_MODE_BACK)
	var skin := Color(0.95, 0.76, 0.58)
	var hair := Color(0.32, 0.2, 0.12)
	var parts := [
		[Vector3(0.84, 0.8, 0.42), shirt, Vector3(0, 1.2, 0)],
		[Vector3(0.5, 0.48, 0.5), skin, Vector3(0, 1.85, 0)],
		[Vector3(0.56, 0.16, 0.56), hair, Vector3(0, 2.13, 0)],
		[Vector3(0.56, 0.36, 0.12), hair, Vector3(0, 1.98, 0.24)],
		[Vector3(0.08, 0.1, 0.02), Color.BLACK, Vector3(-0.11, 1.9, -0.255)],
		[Vector3(0.08, 0.1, 0.02), Color.BLACK, Vector3(0.11, 1.9, -0.255)],
		[Vector3(0.18, 0.04, 0.02), Color(0.6, 0.25, 0.22), Vector3(0, 1.72, -0.255)],
	]
	for side: float in [-1.0, 1.0]:
		parts.append([Vector3(0.3, 0.42, 0.36), shirt, Vector3(0.58 * side, 1.39, 0)])
		parts.append([Vector3(0.26, 0.38, 0.3), skin, Vector3(0.58 * side, 1.0, 0)])
		parts.append([Vector3(0.38, 0.8, 0.4), Color(0.25, 0.28, 0.42), Vector3(0.21 * side, 0.4, 0)])
	for part: Array in parts:
		var material := StandardMaterial3D.new()
		material.albedo_color = part[1]
		var box := BoxMesh.new()
		box.size = part[0]
		box.material = material
		var mesh := MeshInstance3D.new()
		mesh.mesh = box
		mesh.position = part[2]
		person.add_child(mesh)
	# Breathes.
	var breath := create_tween().set_loops().set_trans(Tween.TRANS_SINE)
	breath.tween_property(person, "scale:y", 1.02, 1.1)
	breath.tween_property(person, "scale:y", 1.0, 1.1)
	return person
