extends RefCounted
# Things as they are in the game, on the cards that the player reads.

const Waiting := preload("res://parts/waiting.gd")


static func of(things: Array) -> Control:
	var frame := SubViewportContainer.new()
	var view := SubViewport.new()
	view.size = Vector2i(96 * ceili(things.size() / 2.0) if things.size() > 3 else 96 * things.size(), 96)
	view.own_world_3d = true
	view.transparent_bg = true
	frame.add_child(view)
	var rows := 2 if things.size() > 3 else 1
	var columns := ceili(float(things.size()) / rows)
	for i in things.size():
		var thing := Waiting.picture_of(things[i])
		if things[i].shape == "friend":
			thing.scale *= 1.35
			thing.position *= 1.35
		thing.position += Vector3(i % columns - (columns - 1) / 2.0, (rows - 1) / 2.0 - i / columns, 0) * 1.3
		view.add_child(thing)
	var camera := Camera3D.new()
	camera.projection = Camera3D.PROJECTION_ORTHOGONAL
	camera.size = 1.4 * rows
	camera.position.z = 5.0
	view.add_child(camera)
	var light := DirectionalLight3D.new()
	light.rotation_degrees = Vector3(-35, 25, 0)
	view.add_child(light)
	return frame
