@tool
extends Node3D
# What stands in the way, and one jumps over it: a fence, a log, or a row of whatever else DANGER in settings.gd
# tells. One comes to it from +Z.

const Looks := preload("res://parts/looks.gd")
const Things := preload("res://parts/things.gd")
const Shapes := preload("res://parts/shapes.gd")
const WOOD := Color(0.5, 0.33, 0.2)

var wide := 8.0
var high := 1.0
# Where each of those who play was a moment ago.
var before: Dictionary = {}


func build(look: Dictionary) -> void:
	set_meta("moves", true)
	var color := Color(str(look.color))
	match str(look.shape):
		"fence":
			for side in [-0.5, 0.5]:
				Shapes.add(self, Shapes.box(0.24, 1.9, 0.5), Color.WHITE, Vector3(side * wide, 0.95, 0))
				Shapes.add(self, Shapes.ball(0.42), color, Vector3(side * wide, 2.0, 0))
			for i in 3:
				for k in 8:
					var at := Vector3((k - 3.5) * wide / 8.0, 0.3 + i * 0.33, 0)
					Shapes.add(self, Shapes.cone(0.09, wide / 8.0, 0.09, 8), Color.WHITE if (i + k) % 2 else color, at, Vector3(0, 0, 90))
		"log":
			for log in [[0.42, 0.0, 0.42], [0.32, 0.66, 0.3], [0.3, -0.66, 0.3]]:
				Shapes.add(self, Shapes.cone(log[0], wide, log[0]), color, Vector3(0, log[2], log[1]), Vector3(0, 0, 90))
				Shapes.add(self, Shapes.cone(log[0] * 0.75, wide + 0.04, log[0] * 0.75), color.lightened(0.5), Vector3(0, log[2], log[1]), Vector3(0, 0, 90))
		"wall":
			for row in 3:
				for k in 8 - row % 2:
					var at := Vector3((k - 3.5 + row % 2 * 0.5) * wide / 8.0, 0.17 + row * 0.34, 0)
					Shapes.add(self, Shapes.box(wide / 8.0 - 0.06, 0.3, 0.5), color.darkened((k + row) % 3 * 0.09), at)
		"bush":
			for k in 7:
				Shapes.add(self, Shapes.egg(1.5, 1.15 + k % 2 * 0.2, 1.0), color.darkened(k % 3 * 0.06), Vector3((k - 3) * wide / 7.0, 0.45, 0))
		"puddle":
			high = 0.3
			for k in 4:
				Shapes.add(self, Shapes.cone(1.35, 0.06, 1.3, 20), color, Vector3((k - 1.5) * wide / 4.3, 0.04, k % 2 * 0.35))
		"cactus":
			for k in 5:
				var foot := Vector3((k - 2) * wide / 5.0, 0, 0)
				Shapes.add(self, Shapes.egg(0.42, 1.5, 0.42), color, foot + Vector3(0, 0.55, 0))
				for side in [-1.0, 1.0]:
					Shapes.add(self, Shapes.egg(0.5, 0.22, 0.22), color, foot + Vector3(side * 0.3, 0.5 + side * 0.1, 0))
					Shapes.add(self, Shapes.egg(0.22, 0.55, 0.22), color, foot + Vector3(side * 0.5, 0.7 + side * 0.1, 0))
		"bin":
			for k in 5:
				var foot := Vector3((k - 2) * wide / 5.0, 0, 0)
				Shapes.add(self, Shapes.cone(0.36, 0.85, 0.46), color, foot + Vector3(0, 0.43, 0))
				Shapes.add(self, Shapes.cone(0.52, 0.12, 0.46), color.lightened(0.3), foot + Vector3(0, 0.92, 0))
		_:
			_line_up(look, color)
	Shapes.join(self)
	var size := float(look.get("size", 1.0))
	high *= size
	for part: Node3D in get_children():
		part.scale.y = size


# Side by side: suitcases, cakes, penguins.
func _line_up(look: Dictionary, color: Color) -> void:
	var is_somebody: bool = look.shape == "friend"
	for k in 5:
		var thing := Looks.make(look) if is_somebody else Things.item(look.shape, color)
		thing.scale = Vector3.ONE * (0.55 if is_somebody else 1.35)
		thing.position = Vector3((k - 2) * wide / 5.0, 0.0 if is_somebody else 0.6, 0)
		thing.rotation.y = PI if is_somebody else 0.0
		add_child(thing)


# 1 when somebody has just got over it, -1 when he has run into it.
func watch(hero: Node3D) -> int:
	var here := to_local(hero.global_position)
	var was: float = before.get(hero, 0.0)
	before[hero] = here.z
	if was <= 0.0 or here.z > 0.0 or absf(here.x) > wide * 0.6:
		return 0
	return 1 if here.y > high * 0.7 else -1


# Tips over, and stands again after so many seconds.
func tip(seconds: float) -> void:
	var fall := create_tween()
	fall.tween_property(self, "rotation:x", -1.2 if seconds > 1.0 else -0.4, 0.15)
	fall.tween_interval(seconds)
	fall.tween_property(self, "rotation:x", 0.0, 0.3)
