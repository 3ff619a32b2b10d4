@tool
extends RefCounted
# What one sits in or stands on: {"name": "fire truck", "shape": "truck", "color": "e8423c"}. Whoever drives it
# is in the middle and looks out at the top.

const Shapes := preload("res://parts/shapes.gd")
const DARK := Color(0.13, 0.13, 0.17)
const GLASS := Color(0.75, 0.92, 1.0, 0.4)
const LAMP := Color(1.0, 0.95, 0.6)
# On these one stands.
const FLAT: Array[String] = ["skateboard", "ski", "carpet"]


# Answers what turns by itself, such as a rotor.
static func build(model: Node3D, ride: Dictionary) -> Array[Node]:
	var color := Color(str(ride.color))
	var light := color.lerp(Color.WHITE, 0.45)
	var dark := color.darkened(0.3)
	var car := Node3D.new()
	model.add_child(car)
	if ride.shape not in FLAT:
		for leg in ["LeftLeg", "RightLeg"]:
			model.get_node(leg).visible = false
	match "monster" if str(ride.get("name", "")).begins_with("monster") else str(ride.shape):
		"monster":
			Shapes.add(car, Shapes.box(2.0, 0.6, 3.9), color, Vector3(0, 1.05, 0.3))
			Shapes.add(car, Shapes.egg(1.9, 0.7, 1.5), color, Vector3(0, 1.25, -1.2))
			for side in [-1.0, 1.0]:
				Shapes.add(car, Shapes.box(0.16, 0.5, 1.6), color, Vector3(side * 0.95, 1.5, 1.45))
				Shapes.add(car, Shapes.box(0.06, 0.3, 2.6), Color(1.0, 0.78, 0.2), Vector3(side * 1.0, 1.05, 0.3))
				Shapes.add(car, Shapes.cone(0.09, 1.6, 0.09), Color(0.85, 0.88, 0.92), Vector3(side * 0.8, 2.0, 0.75))
			_wheels(car, 0.95, [-1.35, 1.75], 1.3)
			_lamps(car, 1.3, -1.85)
		"truck":
			Shapes.add(car, Shapes.box(1.9, 0.75, 2.0), color, Vector3(0, 0.75, -0.3))
			Shapes.add(car, Shapes.egg(1.7, 0.7, 0.9), color, Vector3(0, 0.75, -1.35))
			Shapes.add(car, Shapes.box(2.1, 1.6, 2.3), light, Vector3(0, 1.3, 1.9))
			Shapes.add(car, Shapes.box(2.16, 0.3, 2.36), dark, Vector3(0, 1.1, 1.9))
			_wheels(car, 0.46, [-1.0, 1.2, 2.4])
			_lamps(car, 0.8, -1.72)
		"bus":
			Shapes.add(car, Shapes.box(2.0, 0.95, 4.6), color, Vector3(0, 0.85, 0.5))
			Shapes.add(car, Shapes.box(1.98, 1.0, 2.2), color, Vector3(0, 1.8, 1.68))
			Shapes.add(car, Shapes.box(2.06, 0.1, 4.66), dark, Vector3(0, 0.62, 0.5))
			for i in 3:
				Shapes.add(car, Shapes.box(2.04, 0.5, 0.52), Color(0.8, 0.94, 1.0), Vector3(0, 1.85, 1.0 + i * 0.68))
			_wheels(car, 0.42, [-1.1, 2.0])
			_lamps(car, 0.7, -1.82)
		"train":
			Shapes.add(car, Shapes.cone(0.62, 2.1, 0.62), color, Vector3(0, 0.9, -1.3), Vector3(90, 0, 0))
			Shapes.add(car, Shapes.cone(0.66, 0.2, 0.66), Color.GOLD, Vector3(0, 0.9, -2.2), Vector3(90, 0, 0))
			Shapes.add(car, Shapes.cone(0.2, 0.8, 0.34), DARK, Vector3(0, 1.8, -1.8))
			Shapes.add(car, Shapes.ball(0.5), Color.GOLD, Vector3(0, 1.5, -1.0))
			Shapes.add(car, Shapes.cone(0.95, 0.7, 0.3, 4), dark, Vector3(0, 0.35, -2.3))
			Shapes.add(car, Shapes.box(1.9, 0.8, 1.5), dark, Vector3(0, 0.8, 0.4))
			wagon(car, light, 2.5)
			wagon(car, color, 4.7)
			_wheels(car, 0.36, [-1.8, -0.9, 0.5])
		"tractor":
			Shapes.add(car, Shapes.box(0.95, 0.7, 1.6), color, Vector3(0, 0.95, -1.2))
			Shapes.add(car, Shapes.box(1.4, 0.5, 1.2), color, Vector3(0, 0.7, 0.3))
			Shapes.add(car, Shapes.cone(0.08, 1.0, 0.08), DARK, Vector3(0.3, 1.7, -1.4))
			_wheels(car, 0.42, [-1.6], 0.65)
			_wheels(car, 0.8, [0.7], 0.88)
			_lamps(car, 1.05, -2.02, 0.3)
		"bike":
			Shapes.add(car, Shapes.egg(0.6, 0.55, 1.7), color, Vector3(0, 0.75, 0))
			Shapes.add(car, Shapes.box(1.2, 0.09, 0.09), DARK, Vector3(0, 1.25, -0.75))
			Shapes.add(car, Shapes.cone(0.06, 0.9, 0.06), DARK, Vector3(0, 0.9, -0.85), Vector3(18, 0, 0))
			for z in [-1.05, 1.05]:
				Shapes.add(car, Shapes.ring(0.32, 0.52), DARK, Vector3(0, 0.5, z), Vector3(0, 0, 90))
				Shapes.add(car, Shapes.cone(0.14, 0.2, 0.14), light, Vector3(0, 0.5, z), Vector3(0, 0, 90))
			Shapes.add(car, Shapes.ball(0.26), LAMP, Vector3(0, 1.05, -1.05))
		"tank":
			Shapes.add(car, Shapes.box(1.7, 0.6, 2.9), color, Vector3(0, 0.8, 0))
			Shapes.add(car, Shapes.cone(0.85, 0.5, 0.7), light, Vector3(0, 1.2, 0))
			Shapes.add(car, Shapes.cone(0.13, 2.0, 0.13), dark, Vector3(0, 1.2, -1.6), Vector3(90, 0, 0))
			for x in [-1.0, 1.0]:
				Shapes.add(car, Shapes.egg(0.55, 0.95, 3.4), DARK, Vector3(x, 0.48, 0))
			_wheels(car, 0.3, [-1.0, -0.35, 0.35, 1.0], 1.2)
		"skateboard":
			Shapes.add(car, Shapes.egg(1.15, 0.16, 3.0), color, Vector3(0, 0.14, 0))
			Shapes.add(car, Shapes.egg(0.4, 0.18, 2.5), light, Vector3(0, 0.16, 0))
		"ski":
			var long := 0.9 if ride.get("name") == "skate" else 2.8
			for x in [-0.22, 0.22]:
				Shapes.add(car, Shapes.box(0.2, 0.07, long), color, Vector3(x, 0.03, -0.1))
				Shapes.add(car, Shapes.box(0.2, 0.07, 0.3), color, Vector3(x, 0.12, -0.2 - long / 2.0), Vector3(35, 0, 0))
				if long > 1.0:
					Shapes.add(car, Shapes.cone(0.04, 1.5, 0.04), DARK, Vector3(x * 3.6, 0.75, -0.1), Vector3(20, 0, 0))
		"wheelchair":
			Shapes.add(car, Shapes.box(1.0, 0.14, 0.9), color, Vector3(0, 0.5, 0))
			Shapes.add(car, Shapes.box(1.0, 0.9, 0.12), color, Vector3(0, 0.95, 0.5))
			Shapes.add(car, Shapes.egg(0.8, 0.3, 0.8), Color(0.25, 0.35, 0.6), Vector3(0, 0.68, -0.3))
			Shapes.add(car, Shapes.box(0.8, 0.08, 0.3), DARK, Vector3(0, 0.2, -0.8))
			for x in [-0.62, 0.62]:
				Shapes.add(car, Shapes.ring(0.5, 0.62), DARK, Vector3(x, 0.62, 0.15), Vector3(0, 0, 90))
				Shapes.add(car, Shapes.cone(0.5, 0.03, 0.5), Color(0.9, 0.9, 0.95), Vector3(x, 0.62, 0.15), Vector3(0, 0, 90))
			_wheels(car, 0.16, [-0.6], 0.4)
		"carpet":
			Shapes.add(car, Shapes.box(1.9, 0.1, 2.8), color, Vector3(0, 0.1, 0))
			Shapes.add(car, Shapes.box(1.4, 0.12, 2.3), light, Vector3(0, 0.1, 0))
			for i in 7:
				for z in [-1.5, 1.5]:
					Shapes.add(car, Shapes.ball(0.16), Color.GOLD, Vector3(i * 0.3 - 0.9, 0.1, z))
		"boat":
			Shapes.add(car, Shapes.egg(2.1, 1.2, 4.0), color, Vector3(0, 0.45, 0))
			Shapes.add(car, Shapes.egg(1.75, 0.3, 3.4), Color(0.85, 0.65, 0.4), Vector3(0, 0.98, 0))
			Shapes.add(car, Shapes.cone(0.08, 3.4, 0.06), Color(0.5, 0.33, 0.2), Vector3(0, 2.4, 1.0))
			Shapes.add(car, Shapes.cone(1.3, 2.4, 0.0, 3), Color.WHITE, Vector3(0, 2.7, 1.15)).scale.z = 0.08
			Shapes.add(car, Shapes.box(0.7, 0.35, 0.05), light, Vector3(0.35, 4.0, 1.0))
		"submarine":
			Shapes.add(car, Shapes.egg(1.9, 1.4, 4.0), color, Vector3(0, 0.75, 0.2))
			Shapes.add(car, Shapes.ball(1.75), GLASS, Vector3(0, 1.65, 0))
			Shapes.add(car, Shapes.box(1.9, 0.1, 0.6), dark, Vector3(0, 0.8, 1.8))
			Shapes.add(car, Shapes.box(0.1, 1.5, 0.6), dark, Vector3(0, 0.8, 1.8))
			for side in [-1.0, 1.0]:
				for z in [-0.9, 0.1, 1.1]:
					Shapes.add(car, Shapes.ball(0.42), LAMP, Vector3(side * 0.72, 0.85, z))
		"plane":
			Shapes.add(car, Shapes.egg(1.35, 1.15, 4.2), color, Vector3(0, 0.7, 0.4))
			Shapes.add(car, Shapes.egg(5.4, 0.16, 1.1), light, Vector3(0, 0.7, -0.2))
			Shapes.add(car, Shapes.egg(2.0, 0.12, 0.7), light, Vector3(0, 0.9, 2.2))
			Shapes.add(car, Shapes.egg(0.12, 1.4, 0.8), dark, Vector3(0, 1.35, 2.2))
			_wheels(car, 0.26, [-0.5], 0.55)
			return [_rotor(car, Vector3(0, 0.7, -1.75), 1.7, Vector3(90, 0, 0))]
		"helicopter":
			Shapes.add(car, Shapes.egg(1.8, 1.3, 2.5), color, Vector3(0, 0.85, -0.1))
			Shapes.add(car, Shapes.cone(0.28, 2.6, 0.1), color, Vector3(0, 1.0, 2.0), Vector3(90, 0, 0))
			Shapes.add(car, Shapes.egg(0.12, 1.1, 0.6), light, Vector3(0, 1.3, 3.2))
			Shapes.add(car, Shapes.cone(0.07, 1.7, 0.07), DARK, Vector3(0, 1.9, 0.75))
			for x in [-0.75, 0.75]:
				Shapes.add(car, Shapes.box(0.12, 0.1, 2.4), DARK, Vector3(x, 0.08, 0))
				Shapes.add(car, Shapes.box(0.08, 0.5, 0.08), DARK, Vector3(x, 0.3, 0))
			return [_rotor(car, Vector3(0, 2.75, 0.75), 4.6, Vector3.ZERO)]
		"rocket":
			Shapes.add(car, Shapes.egg(1.7, 1.2, 3.6), light, Vector3(0, 0.75, 0.1))
			Shapes.add(car, Shapes.cone(0.5, 1.1, 0.05), color, Vector3(0, 0.75, -2.0), Vector3(-90, 0, 0))
			for turn in [0, 120, 240]:
				var fin := Vector3(0, 0.85, 0).rotated(Vector3.BACK, deg_to_rad(turn))
				Shapes.add(car, Shapes.box(0.14, 1.0, 1.0), color, fin + Vector3(0, 0.75, 1.4), Vector3(0, 0, turn))
			Shapes.add(car, Shapes.cone(0.5, 0.5, 0.35), DARK, Vector3(0, 0.75, 1.9), Vector3(-90, 0, 0))
			Shapes.add(car, Shapes.cone(0.0, 1.3, 0.4), Color.ORANGE, Vector3(0, 0.75, 2.7), Vector3(-90, 0, 0))
			Shapes.add(car, Shapes.cone(0.0, 0.8, 0.25), Color.YELLOW, Vector3(0, 0.75, 2.55), Vector3(-90, 0, 0))
		"ufo":
			Shapes.add(car, Shapes.egg(3.6, 0.8, 3.6), color, Vector3(0, 0.65, 0))
			Shapes.add(car, Shapes.ball(1.8), GLASS, Vector3(0, 1.5, 0))
			for i in 8:
				Shapes.add(car, Shapes.ball(0.3), LAMP, Vector3(1.55, 0.7, 0).rotated(Vector3.UP, i * TAU / 8.0))
		"airship":
			Shapes.add(car, Shapes.box(1.6, 0.9, 1.6), Color(0.72, 0.5, 0.28), Vector3(0, 0.5, 0))
			Shapes.add(car, Shapes.egg(4.0, 4.4, 4.0), color, Vector3(0, 5.0, 0))
			Shapes.add(car, Shapes.egg(4.05, 1.0, 4.05), light, Vector3(0, 5.0, 0))
			for x in [-0.7, 0.7]:
				for z in [-0.7, 0.7]:
					Shapes.add(car, Shapes.cone(0.03, 2.6, 0.03), DARK, Vector3(x, 2.1, z))
		"kart":
			Shapes.add(car, Shapes.egg(1.9, 0.7, 3.1), color, Vector3(0, 0.5, 0))
			Shapes.add(car, Shapes.egg(1.2, 0.4, 1.3), color.lightened(0.3), Vector3(0, 0.68, -0.95))
			Shapes.add(car, Shapes.box(1.7, 0.12, 0.4), dark, Vector3(0, 1.12, 1.4))
			for x in [-0.66, 0.66]:
				Shapes.add(car, Shapes.box(0.1, 0.5, 0.2), dark, Vector3(x, 0.85, 1.4))
			_wheels(car, 0.42, [-0.95, 0.95])
		_:
			Shapes.add(car, Shapes.box(1.9, 0.55, 3.5), color, Vector3(0, 0.62, 0))
			Shapes.add(car, Shapes.egg(1.85, 0.6, 1.5), color, Vector3(0, 0.85, -1.1))
			Shapes.add(car, Shapes.egg(1.85, 0.6, 1.3), color, Vector3(0, 0.85, 1.2))
			Shapes.add(car, Shapes.box(1.6, 0.6, 0.06), GLASS, Vector3(0, 1.3, -0.62), Vector3(-20, 0, 0))
			_wheels(car, 0.42, [-1.1, 1.1])
			_lamps(car, 0.68, -1.76)
	return []


# With its middle so far behind.
static func wagon(train: Node3D, color: Color, behind: float) -> void:
	Shapes.add(train, Shapes.box(1.8, 1.0, 1.8), color, Vector3(0, 0.95, behind))
	Shapes.add(train, Shapes.box(1.84, 0.36, 1.4), LAMP, Vector3(0, 1.1, behind))
	Shapes.add(train, Shapes.box(0.2, 0.12, 0.6), DARK, Vector3(0, 0.5, behind - 1.2))
	_wheels(train, 0.36, [behind - 0.5, behind + 0.5])


static func _wheels(car: Node3D, size: float, rows: Array, side := 0.95) -> void:
	for z: float in rows:
		for x in [-side, side]:
			Shapes.add(car, Shapes.cone(size, 0.34, size), DARK, Vector3(x, size, z), Vector3(0, 0, 90))
			Shapes.add(car, Shapes.cone(size * 0.5, 0.38, size * 0.5), Color(0.9, 0.9, 0.95), Vector3(x, size, z), Vector3(0, 0, 90))


static func _lamps(car: Node3D, height: float, ahead: float, side := 0.65) -> void:
	for x in [-side, side]:
		Shapes.add(car, Shapes.ball(0.28), LAMP, Vector3(x, height, ahead))


static func _rotor(car: Node3D, at: Vector3, length: float, lean: Vector3) -> Node3D:
	var axis := Node3D.new()
	axis.position = at
	axis.rotation_degrees = lean
	car.add_child(axis)
	var rotor := Node3D.new()
	for turn in [0, 90]:
		Shapes.add(rotor, Shapes.box(length, 0.06, 0.22), DARK, Vector3.ZERO, Vector3(0, turn, 0))
	rotor.ready.connect(func() -> void:
		if not Engine.is_editor_hint():
			rotor.create_tween().set_loops().tween_property(rotor, "rotation:y", TAU, 0.5).as_relative())
	axis.add_child(rotor)
	return rotor
