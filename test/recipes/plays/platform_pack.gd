extends "res://play.gd"


func play() -> void:
	var kinds: Array[String] = ["slide", "spin", "fall", "bounce", "blink", "conveyor"]
	var platforms := {}
	for i in kinds.size():
		platforms[kinds[i]] = add("platform_pack", {"kind": kinds[i], "offset": Vector3(0, 0, -6)}, Vector3(i * 6 - 15, 1, -14))
	await frames(5)
	await picture("all", Vector3(0, 1, -14), 16)

	await stand_on(platforms.slide)
	await seconds(1.5)
	check("slides", beside(platforms.slide) < 1)

	await stand_on(platforms.spin, Vector3(1.5, 0, 0))
	var before := player.global_position
	await seconds(1)
	check("spins", player.global_position.distance_to(before) > 1 and beside(platforms.spin) < 2)

	await stand_on(platforms.fall)
	await seconds(1.8)
	check("falls", platforms.fall.position.y < -5)

	await stand_on(platforms.bounce)
	await seconds(0.6)
	check("bounces", player.global_position.y > 6)

	await stand_on(platforms.conveyor)
	await seconds(0.3)
	check("conveys", player.global_position.z < -14.7)

	await seconds(1.5)
	check("came back", platforms.fall.position.y, 1.0)


func stand_on(platform: Node3D, at := Vector3.ZERO) -> void:
	player.global_position = platform.global_position + at + Vector3.UP * 0.4
	player.velocity = Vector3.ZERO
	await frames(4)


func beside(platform: Node3D) -> float:
	var way := player.global_position - platform.global_position
	return Vector2(way.x, way.z).length()
