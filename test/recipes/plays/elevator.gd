extends "res://play.gd"


func play() -> void:
	var lift := add("elevator", {}, Vector3(0, 0, -7))
	main.add_part("Upstairs", Vector3(4, 1, 4), Vector3(0, 5.5, -10.6), Color.GRAY)
	check("walked onto it", await walk_to(lift.position))
	await seconds(0.2)
	await picture()
	check("offers a ride", button("GO up (E)") != null)
	await hold("interact")
	await seconds(1)
	check("no button on the way", button("GO up (E)"), null)
	await seconds(1.5)
	check("is up", player.global_position.y > 5.9)
	check("goes down from the top", button("GO down (E)") != null)
	check("walked off it", await walk_to(Vector3(0, 0, -10)) and player.global_position.y > 5.9)
	player.global_position = Vector3(0, 0, -4)
	await seconds(2.5)
	check("comes to who waits", lift.current, 0)
