extends "res://play.gd"


func play() -> void:
	var pets: Array[Node3D] = []
	for kind: String in ["dog", "cat", "bunny", "chick", "slime", "dragon"]:
		pets.append(add("pet_pack", {"kind": kind, "pet_name": kind.capitalize()}, Vector3(0, 0, 4)))
	await walk_to(Vector3(-9, 0, -8))
	await seconds(1.2)
	await picture()
	await picture("near", player.global_position + Vector3.UP * 0.5, 5.5)
	for i in 6:
		check("pet %d is near" % i, pets[i].global_position.distance_to(player.global_position) < 5)
		for other in pets.slice(i + 1):
			check("room between them", pets[i].global_position.distance_to(other.global_position) > 0.8)
