extends "res://play.gd"


# The add-on of a game that was published for friends.
class Net:
	extends Node
	signal connected
	signal message
	signal left
	signal disconnected
	signal failed
	var game_id := "lava12"


func play() -> void:
	var hub := add("hangout_hub", {}, Vector3.ZERO)
	await seconds(0.5)
	check("the spawn", player.global_position.distance_to(Vector3(0, 0, 13)) < 0.4)
	await picture("start")
	await picture("above", Vector3(0, 0, -3), 42.0)
	player.global_position = Vector3(0, 0.1, -14)
	await seconds(0.2)
	check("the stage", button("USE / E: Dance & Music") != null)
	await hold("interact")
	await seconds(0.7)
	await picture("dance")
	check("dances", hub.dancing)
	await hold("move_left", 0.3)
	check("moving stops it", hub.dancing, false)

	player.global_position = hub.spots[3].place + Vector3(0.4, 0.1, 0.4)
	await seconds(0.2)
	await hold("interact")
	await hold("move_up", 0.4)
	check("sits", player.global_position.distance_to(hub.spots[3].place) < 0.2)
	await picture("sofa")
	await hold("interact")
	check("walks again", player.can_move)
	await picture("arcade", Vector3(21, 2, -5), 9.0)
	for star in hub.star_items.duplicate():
		player.global_position = star.global_position - Vector3.UP
		await frames(3)
	check("all stars", screen_text().contains("You found all 8 stars!"))
	await click(button("Create"))
	check("no room without online play", screen_text().contains("Publish this game with multiplayer enabled first. No room started."))

	check("says that one is alone", hub._alone_text().contains("Solo preview"))
	var net := Net.new()
	net.name = "Net"
	get_tree().root.add_child(net)
	hub._on_disconnected()
	check("published for friends, it is no solo preview", screen_text().contains("Solo preview"), false)
	check("but asks for a room", screen_text().contains("Create a room"))
	net.free()

	var far := {"kind": "hub_move", "x": 2000.0, "y": 0, "z": 0, "turn": 0}
	hub._on_message(2, far)
	hub._on_message(3, {"kind": "hub_move", "x": NAN, "y": 0, "z": 0, "turn": 0})
	hub._on_message(4, {"kind": "chat", "text": "hello"})
	check("odd messages show nobody", hub.friends.size(), 0)
	for id in 9:
		hub._on_message(id, {"kind": "hub_move", "x": id * 1.5 - 5, "y": 0, "z": 9, "turn": 0.5})
	check("seven friends at most", hub.friends.size(), 7)
	player.global_position = Vector3(0, 0.1, 13)
	await seconds(0.3)
	await picture("friends")
