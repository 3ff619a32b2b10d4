extends "res://play.gd"


func play() -> void:
	var health := add("health")
	var doctor := add("healer", {}, Vector3(2, 0, -3))
	health.take_damage(30)
	await seconds(1.1)
	await picture("near", doctor.global_position + Vector3.UP, 4.0)
	await seconds(3)
	check("healed twice", health.health, 90)
