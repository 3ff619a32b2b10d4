extends RefCounted
# Things as they are in the game, on the cards that the player reads.

const Looks := preload("res://parts/looks.gd")


static func of(things: Array) -> Control:
	var frame := Control.new()
	var columns := things.size() if things.size() < 4 else ceili(things.size() / 2.0)
	var far := 90.0 if things.size() < 4 else 50.0
	frame.custom_minimum_size = Vector2(columns * far, 90)
	for i in things.size():
		var thing := Looks.make(things[i])
		thing.scale = Vector2.ONE * far / 64.0
		thing.position = Vector2(i % columns + 0.5, i / columns + 0.5) * far
		frame.add_child(thing)
	return frame
