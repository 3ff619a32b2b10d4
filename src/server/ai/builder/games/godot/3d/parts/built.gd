@tool
extends StaticBody3D
# A house, a castle, a pool and more: what somebody has put up in the game. About 5 m wide.

const Shapes := preload("res://parts/shapes.gd")
const STONE := Color(0.72, 0.74, 0.8)
const ROOF := Color(0.85, 0.33, 0.28)
const RAINBOW: Array[Color] = [Color(0.95, 0.3, 0.3), Color(1.0, 0.6, 0.2), Color(1.0, 0.88, 0.3), Color(0.35, 0.8, 0.4), Color(0.3, 0.6, 0.95), Color(0.6, 0.4, 0.9)]

## The colour of the building; fully transparent means its usual ones.
@export var color := Color(0, 0, 0, 0)


func build(what: String) -> void:
	name = what.capitalize()
	match what:
		"house":
			_add_solid(Vector3(4, 2.8, 3.6), Vector3.ZERO, Color(0.98, 0.9, 0.76))
			Shapes.add(self, Shapes.cone(3.5, 2.0, 0.0, 4), ROOF, Vector3(0, 3.8, 0), Vector3(0, 45, 0))
			Shapes.add(self, Shapes.box(0.9, 1.7, 0.1), Color(0.5, 0.3, 0.18), Vector3(0, 0.85, 1.82))
			for side in [-1.25, 1.25]:
				Shapes.add(self, Shapes.box(0.8, 0.8, 0.1), Color(0.55, 0.82, 0.98), Vector3(side, 1.6, 1.82))
		"castle":
			_add_solid(Vector3(4.4, 2.6, 3.6), Vector3.ZERO, STONE)
			Shapes.add(self, Shapes.box(1.2, 1.8, 0.1), Color(0.4, 0.25, 0.16), Vector3(0, 0.9, 1.82))
			for x in [-2.2, 2.2]:
				for z in [-1.8, 1.8]:
					Shapes.add(self, Shapes.cone(0.75, 4.2, 0.75), STONE.lightened(0.1), Vector3(x, 2.1, z))
					Shapes.add(self, Shapes.cone(1.0, 1.6), Color(0.42, 0.4, 0.85), Vector3(x, 5.0, z))
		"pool":
			Shapes.add(self, Shapes.cone(2.7, 0.16, 2.6, 28), Color(0.92, 0.9, 0.82), Vector3(0, 0.08, 0))
			Shapes.add(self, Shapes.cone(2.3, 0.06, 2.3, 28), Color(0.25, 0.65, 0.95), Vector3(0, 0.17, 0))
		"tent":
			_add_solid(Vector3(1.6, 1.2, 1.6), Vector3.ZERO, Color(0.3, 0.2, 0.16))
			Shapes.add(self, Shapes.cone(2.5, 2.8, 0.0, 4), Color(0.95, 0.6, 0.25), Vector3(0, 1.4, 0), Vector3(0, 45, 0))
			Shapes.add(self, Shapes.cone(0.7, 1.6, 0.0, 3), Color(0.3, 0.2, 0.16), Vector3(0, 0.8, 1.25), Vector3(-28, 30, 0))
		"rainbow":
			for i in RAINBOW.size():
				Shapes.add(self, Shapes.ring(7.4 - i * 0.5, 8.0 - i * 0.5), RAINBOW[i], Vector3.ZERO, Vector3(90, 0, 0))
		"clouds":
			for i in 3:
				for puff in 3:
					Shapes.add(self, Shapes.egg(3.2 - absf(puff - 1.0), 1.7 - absf(puff - 1.0) * 0.5, 1.8), Color.WHITE, Vector3((i - 1) * 7 + (puff - 1) * 1.5, 6.0 + i % 2 * 1.4, 0))
		"igloo":
			_add_solid(Vector3(2.6, 1.4, 2.6), Vector3.ZERO, Color(0.86, 0.94, 1.0))
			Shapes.add(self, Shapes.egg(4.4, 4.2, 4.4), Color(0.9, 0.96, 1.0), Vector3.ZERO)
			Shapes.add(self, Shapes.egg(1.5, 2.2, 2.0), Color(0.3, 0.42, 0.6), Vector3(0, 0, 1.5))
		"fountain":
			Shapes.add(self, Shapes.cone(2.1, 0.7, 2.2, 24), STONE, Vector3(0, 0.35, 0))
			Shapes.add(self, Shapes.cone(1.8, 0.1, 1.8, 24), Color(0.25, 0.65, 0.95), Vector3(0, 0.7, 0))
			_add_solid(Vector3(0.5, 1.9, 0.5), Vector3.ZERO, STONE)
			Shapes.add(self, Shapes.egg(1.5, 0.9, 1.5), Color(0.6, 0.85, 1.0), Vector3(0, 2.1, 0))
		"slide":
			_add_solid(Vector3(1.4, 2.4, 1.0), Vector3(0, 0, -1.6), Color(0.95, 0.6, 0.2))
			_add_slope(Vector3(1.4, 0.2, 4.4), Vector3(0, 1.2, 0.85), 32.0, Color(0.25, 0.55, 0.95))
		"campfire":
			for i in 5:
				Shapes.add(self, Shapes.cone(0.16, 1.5, 0.16), Color(0.45, 0.28, 0.16), Vector3(0, 0.2, 0), Vector3(80, i * 72, 0))
			Shapes.add(self, Shapes.cone(0.5, 1.5), Color(1.0, 0.5, 0.15), Vector3(0, 0.9, 0))
			Shapes.add(self, Shapes.cone(0.28, 0.9), Color(1.0, 0.85, 0.3), Vector3(0, 0.7, 0.2))
		"bridge":
			_add_slope(Vector3(2.2, 0.25, 2.6), Vector3(0, 0.5, 2.0), 25.0, Color(0.6, 0.4, 0.24))
			_add_solid(Vector3(2.2, 0.25, 1.8), Vector3(0, 0.92, 0), Color(0.6, 0.4, 0.24))
			_add_slope(Vector3(2.2, 0.25, 2.6), Vector3(0, 0.5, -2.0), -25.0, Color(0.6, 0.4, 0.24))
		"stand":
			_add_solid(Vector3(2.6, 1.1, 1.2), Vector3.ZERO, Color(0.72, 0.48, 0.28))
			for side in [-1.2, 1.2]:
				Shapes.add(self, Shapes.cone(0.07, 2.7, 0.07), Color.WHITE, Vector3(side, 1.35, -0.5))
			for i in 6:
				Shapes.add(self, Shapes.box(0.47, 0.12, 1.7), ROOF if i % 2 else Color.WHITE, Vector3(i * 0.47 - 1.175, 2.7, 0), Vector3(16, 0, 0))
		"trampoline":
			Shapes.add(self, Shapes.ring(1.5, 1.9), Color(0.25, 0.5, 0.95), Vector3(0, 0.35, 0))
			_add_solid(Vector3(2.4, 0.34, 2.4), Vector3.ZERO, Color(0.16, 0.16, 0.22))
			_make_bouncy()
	if color.a > 0.0:
		_repaint()


# What was dark stays darker, so that one still sees the door.
func _repaint() -> void:
	for part in get_children():
		if part is MeshInstance3D:
			var paint: StandardMaterial3D = part.material_override
			paint.albedo_color = color.darkened(0.6 * (1.0 - paint.albedo_color.get_luminance()))


func _add_solid(size: Vector3, at: Vector3, tint: Color) -> void:
	Shapes.add(self, Shapes.box(size.x, size.y, size.z), tint, at + Vector3(0, size.y / 2, 0))
	var shape := CollisionShape3D.new()
	shape.shape = BoxShape3D.new()
	shape.shape.size = size
	shape.position = at + Vector3(0, size.y / 2, 0)
	add_child(shape)


# A solid board that leads up towards the back.
func _add_slope(size: Vector3, at: Vector3, degrees: float, tint: Color) -> void:
	Shapes.add(self, Shapes.box(size.x, size.y, size.z), tint, at, Vector3(degrees, 0, 0))
	var shape := CollisionShape3D.new()
	shape.shape = BoxShape3D.new()
	shape.shape.size = size
	shape.position = at
	shape.rotation_degrees.x = degrees
	add_child(shape)


func _make_bouncy() -> void:
	var area := Area3D.new()
	var shape := CollisionShape3D.new()
	shape.shape = BoxShape3D.new()
	shape.shape.size = Vector3(2.2, 0.3, 2.2)
	shape.position.y = 0.55
	area.add_child(shape)
	add_child(area)
	area.body_entered.connect(func(body: Node3D) -> void:
		if body.is_in_group("player"):
			body.velocity.y = 16.0)
