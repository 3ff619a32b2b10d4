@tool
extends RefCounted
# Coins, stars and other things to collect, and what grows and stands in each world.

const Shapes := preload("res://parts/shapes.gd")
const GREEN := Color(0.3, 0.7, 0.32)


# A thing to collect, about 1 m wide, its middle at the origin.
static func item(shape: String, color: Color) -> Node3D:
	var thing := Node3D.new()
	match shape:
		"coin":
			Shapes.add(thing, Shapes.cone(0.48, 0.13, 0.48, 24), color, Vector3.ZERO, Vector3(90, 0, 0))
			Shapes.add(thing, Shapes.cone(0.34, 0.17, 0.34, 24), color.lightened(0.45), Vector3.ZERO, Vector3(90, 0, 0))
		"star":
			Shapes.add(thing, Shapes.cut_out(Shapes.star_outline(1.25), 0.24), color)
		"heart":
			Shapes.add(thing, Shapes.cut_out(Shapes.heart_outline(1.05), 0.3), color)
		"gem":
			Shapes.add(thing, Shapes.cone(0.42, 0.26, 0.28, 6), color.lightened(0.35), Vector3(0, 0.3, 0))
			Shapes.add(thing, Shapes.cone(0.0, 0.55, 0.42, 6), color, Vector3(0, -0.1, 0))
		"fruit":
			Shapes.add(thing, Shapes.egg(0.84, 0.78, 0.84), color)
			Shapes.add(thing, Shapes.cone(0.04, 0.28, 0.04), Color(0.4, 0.25, 0.12), Vector3(0, 0.46, 0))
			Shapes.add(thing, Shapes.egg(0.36, 0.08, 0.2), GREEN, Vector3(0.18, 0.5, 0), Vector3(0, 0, 25))
		"long":
			Shapes.add(thing, Shapes.cone(0.0, 0.95, 0.24), color, Vector3(0, -0.06, 0))
			for i in 3:
				Shapes.add(thing, Shapes.egg(0.12, 0.42, 0.12), GREEN, Vector3((i - 1) * 0.1, 0.56, 0), Vector3(0, 0, (1 - i) * 28))
		"banana":
			for i in 7:
				var at := Vector3(0, -0.5, 0).rotated(Vector3.BACK, (i - 3) * 0.36) + Vector3(0, 0.3, 0)
				Shapes.add(thing, Shapes.ball(0.3 - absf(i - 3.0) * 0.045), color, at)
		"fish":
			Shapes.add(thing, Shapes.egg(0.9, 0.5, 0.26), color)
			Shapes.add(thing, Shapes.cone(0.3, 0.4, 0.02, 3), color.darkened(0.15), Vector3(0.55, 0, 0), Vector3(0, 0, 90))
			for side in [-1.0, 1.0]:
				Shapes.add(thing, Shapes.ball(0.1), Color(0.1, 0.1, 0.15), Vector3(-0.25, 0.06, side * 0.11))
		"bone":
			Shapes.add(thing, Shapes.cone(0.12, 0.7, 0.12), color, Vector3.ZERO, Vector3(0, 0, 60))
			for end in [-1.0, 1.0]:
				for side in [-0.13, 0.13]:
					Shapes.add(thing, Shapes.ball(0.28), color, Vector3(end * 0.38, side, 0).rotated(Vector3.BACK, -PI / 6.0))
		"flower":
			for i in 6:
				Shapes.add(thing, Shapes.egg(0.4, 0.4, 0.14), color, Vector3(0, 0.3, 0).rotated(Vector3.BACK, i * TAU / 6.0))
			Shapes.add(thing, Shapes.egg(0.36, 0.36, 0.24), Color(1.0, 0.85, 0.25))
		"mushroom":
			Shapes.add(thing, Shapes.cone(0.2, 0.5, 0.16), Color(0.98, 0.94, 0.86), Vector3(0, -0.25, 0))
			Shapes.add(thing, Shapes.egg(0.95, 0.6, 0.95), color, Vector3(0, 0.12, 0))
			for i in 5:
				Shapes.add(thing, Shapes.ball(0.17), Color.WHITE, Vector3(0.34, 0.26, 0).rotated(Vector3.UP, i * TAU / 5.0))
		"key":
			Shapes.add(thing, Shapes.ring(0.13, 0.3), color, Vector3(0, 0.3, 0), Vector3(90, 0, 0))
			Shapes.add(thing, Shapes.box(0.13, 0.7, 0.13), color, Vector3(0, -0.25, 0))
			for y in [-0.5, -0.3]:
				Shapes.add(thing, Shapes.box(0.26, 0.1, 0.12), color, Vector3(0.15, y, 0))
		"donut":
			Shapes.add(thing, Shapes.ring(0.15, 0.5), Color(0.86, 0.62, 0.35), Vector3.ZERO, Vector3(90, 0, 0))
			Shapes.add(thing, Shapes.ring(0.17, 0.47), color, Vector3(0, 0, -0.07), Vector3(90, 0, 0))
		"cake":
			Shapes.add(thing, Shapes.cone(0.42, 0.4, 0.46), Color(0.8, 0.55, 0.35), Vector3(0, -0.25, 0))
			Shapes.add(thing, Shapes.egg(1.0, 0.55, 1.0), color, Vector3(0, 0.06, 0))
			Shapes.add(thing, Shapes.ball(0.2), Color(0.9, 0.12, 0.2), Vector3(0, 0.4, 0))
		"box":
			Shapes.add(thing, Shapes.box(0.8, 0.62, 0.62), color)
			Shapes.add(thing, Shapes.box(0.14, 0.64, 0.64), color.lightened(0.5))
		"pot":
			Shapes.add(thing, Shapes.egg(0.86, 0.8, 0.86), Color(0.72, 0.42, 0.24), Vector3(0, -0.1, 0))
			Shapes.add(thing, Shapes.cone(0.34, 0.12, 0.34), Color(0.85, 0.55, 0.32), Vector3(0, 0.28, 0))
			Shapes.add(thing, Shapes.egg(0.62, 0.3, 0.62), color, Vector3(0, 0.34, 0))
			Shapes.add(thing, Shapes.egg(0.2, 0.5, 0.12), color, Vector3(0.16, 0.1, -0.4))
		"cup":
			Shapes.add(thing, Shapes.cone(0.28, 0.8, 0.38), color)
			Shapes.add(thing, Shapes.cone(0.42, 0.1, 0.42), Color.WHITE, Vector3(0, 0.42, 0))
			Shapes.add(thing, Shapes.cone(0.04, 0.6, 0.04), Color(0.95, 0.3, 0.35), Vector3(0.1, 0.65, 0), Vector3(0, 0, -12))
		"burger":
			Shapes.add(thing, Shapes.egg(0.98, 0.64, 0.98), Color(0.91, 0.62, 0.3), Vector3(0, 0.14, 0))
			Shapes.add(thing, Shapes.cone(0.54, 0.08, 0.54), GREEN, Vector3(0, 0.03, 0))
			Shapes.add(thing, Shapes.cone(0.5, 0.18, 0.5), color, Vector3(0, -0.1, 0))
			Shapes.add(thing, Shapes.cone(0.42, 0.18, 0.48), Color(0.91, 0.62, 0.3), Vector3(0, -0.28, 0))
		"hotdog":
			for side in [-1.0, 1.0]:
				Shapes.add(thing, Shapes.egg(1.0, 0.42, 0.4), Color(0.91, 0.62, 0.3), Vector3(0, -0.08, side * 0.18))
			Shapes.add(thing, Shapes.egg(1.25, 0.32, 0.3), color, Vector3(0, 0.1, 0))
			for i in 5:
				Shapes.add(thing, Shapes.egg(0.2, 0.08, 0.1), Color.GOLD, Vector3((i - 2) * 0.17, 0.26 - absf(i - 2.0) * 0.02, 0), Vector3(0, 45 if i % 2 == 0 else -45, 0))
		"drop":
			Shapes.add(thing, Shapes.ball(0.8), color, Vector3(0, -0.16, 0))
			Shapes.add(thing, Shapes.cone(0.37, 0.7), color, Vector3(0, 0.32, 0))
			Shapes.add(thing, Shapes.ball(0.2), Color.WHITE, Vector3(-0.18, -0.05, 0.32))
		"note":
			Shapes.add(thing, Shapes.egg(0.42, 0.32, 0.3), color, Vector3(-0.14, -0.36, 0))
			Shapes.add(thing, Shapes.cone(0.05, 0.95, 0.05), color, Vector3(0.04, 0.1, 0))
			Shapes.add(thing, Shapes.box(0.36, 0.16, 0.1), color, Vector3(0.2, 0.48, 0), Vector3(0, 0, -25))
		"plus":
			for turn in [0, 90]:
				Shapes.add(thing, Shapes.box(0.95, 0.32, 0.2), color, Vector3.ZERO, Vector3(0, 0, turn))
		"brush":
			Shapes.add(thing, Shapes.egg(1.0, 0.34, 0.3), color, Vector3(0, 0.16, 0))
			for i in 6:
				Shapes.add(thing, Shapes.cone(0.05, 0.4, 0.05), Color(0.95, 0.92, 0.8), Vector3(i * 0.14 - 0.35, -0.12, 0))
		"tool":
			Shapes.add(thing, Shapes.cone(0.08, 0.95, 0.08), Color(0.62, 0.4, 0.22), Vector3(-0.08, -0.1, 0), Vector3(0, 0, 30))
			Shapes.add(thing, Shapes.box(0.75, 0.32, 0.3), color, Vector3(-0.32, 0.3, 0), Vector3(0, 0, 30))
		"mark":
			Shapes.add(thing, Shapes.cone(0.1, 0.65, 0.17), color, Vector3(0, 0.2, 0))
			Shapes.add(thing, Shapes.ball(0.24), color, Vector3(0, -0.36, 0))
		"plant":
			Shapes.add(thing, Shapes.cone(0.06, 1.0, 0.05), GREEN, Vector3(0, -0.1, 0))
			for side in [-1.0, 1.0]:
				Shapes.add(thing, Shapes.egg(0.5, 0.12, 0.26), GREEN, Vector3(side * 0.24, -0.2, 0), Vector3(0, 0, side * 28))
			for i in 6:
				Shapes.add(thing, Shapes.ball(0.3), color, Vector3(0, 0.24, 0).rotated(Vector3.BACK, i * TAU / 6.0) + Vector3(0, 0.5, 0))
			Shapes.add(thing, Shapes.ball(0.3), Color(1.0, 0.85, 0.25), Vector3(0, 0.5, 0.06))
		"car":
			Shapes.add(thing, Shapes.box(1.5, 0.36, 0.8), color, Vector3(0, -0.12, 0))
			Shapes.add(thing, Shapes.egg(0.95, 0.75, 0.7), color.lightened(0.55), Vector3(-0.06, 0.14, 0))
			Shapes.add(thing, Shapes.box(0.8, 0.08, 0.62), color, Vector3(-0.06, 0.48, 0))
			for x in [-0.45, 0.45]:
				Shapes.add(thing, Shapes.cone(0.22, 0.9, 0.22), Color(0.14, 0.13, 0.18), Vector3(x, -0.32, 0), Vector3(90, 0, 0))
		"pin":
			Shapes.add(thing, Shapes.egg(0.42, 0.9, 0.42), color, Vector3(0, 0.0, 0))
			Shapes.add(thing, Shapes.cone(0.13, 0.5, 0.1), color, Vector3(0, 0.5, 0))
			Shapes.add(thing, Shapes.cone(0.14, 0.1, 0.13), Color(0.9, 0.15, 0.2), Vector3(0, 0.52, 0))
			Shapes.add(thing, Shapes.ball(0.28), color, Vector3(0, 0.8, 0))
		"rainbow":
			for i in 4:
				var arc := PackedVector2Array()
				for k in 26:
					var turn := PI * (k if k < 13 else 25 - k) / 12.0
					arc.append(Vector2.RIGHT.rotated(turn) * ((0.62 if k < 13 else 0.5) - i * 0.12) - Vector2(0, 0.25))
				Shapes.add(thing, Shapes.cut_out(arc, 0.2), [Color.CRIMSON, Color.GOLD, Color.LIME_GREEN, Color.DODGER_BLUE][i])
		"puck":
			Shapes.add(thing, Shapes.cone(0.42, 0.24, 0.42, 24), color)
		# What one fights with: its upper end is the one that hits.
		"flame":
			Shapes.add(thing, Shapes.egg(0.9, 1.3, 0.9), color, Vector3(0, -0.1, 0))
			for i in 5:
				var at := Vector3(0.3, -0.45, 0).rotated(Vector3.UP, i * TAU / 5.0)
				Shapes.add(thing, Shapes.egg(0.4, 0.9, 0.4), color.lerp(Color.YELLOW, 0.12 * i), at)
			Shapes.add(thing, Shapes.egg(0.6, 0.6, 0.6), color.lerp(Color.YELLOW, 0.7), Vector3(0, 0.5, 0))
		"beam":
			Shapes.add(thing, Shapes.cone(0.16, 2.6, 0.16), color)
		"web":
			for i in 4:
				Shapes.add(thing, Shapes.cone(0.04, 1.5, 0.04), color, Vector3.ZERO, Vector3(90, i * 45, 0))
			for size in [0.25, 0.5, 0.75]:
				Shapes.add(thing, Shapes.ring(size - 0.06, size), color)
			Shapes.add(thing, Shapes.cone(0.05, 2.0, 0.05), color, Vector3(0, -1.0, 0))
		"arrow":
			Shapes.add(thing, Shapes.cone(0.07, 1.7, 0.07), color)
			Shapes.add(thing, Shapes.cone(0.2, 0.4), Color(0.8, 0.85, 0.9), Vector3(0, 1.0, 0))
			for turn in [0, 90]:
				Shapes.add(thing, Shapes.box(0.45, 0.4, 0.04), Color(0.95, 0.3, 0.35), Vector3(0, -0.7, 0), Vector3(0, turn, 0))
		"bow":
			for i in 9:
				var at := Vector3(0, 0.5, 0).rotated(Vector3.RIGHT, (i - 4) * 0.33)
				Shapes.add(thing, Shapes.ball(0.17 - absf(i - 4.0) * 0.015), color, at * Vector3(0, 1, 1.6) - Vector3(0, 0.2, 0))
			Shapes.add(thing, Shapes.box(0.03, 0.03, 1.55), Color.WHITE, Vector3(0, -0.1, 0))
		"gun", "cannon":
			var wide := 1.0 if shape == "gun" else 1.9
			Shapes.add(thing, Shapes.box(0.2 * wide, 0.55, 0.24 * wide), color, Vector3(0, 0.1, 0))
			Shapes.add(thing, Shapes.cone(0.1 * wide, 0.7, 0.13 * wide), color.lightened(0.4), Vector3(0, 0.6, 0.04))
			Shapes.add(thing, Shapes.ring(0.08 * wide, 0.17 * wide), Color(0.2, 0.75, 0.95), Vector3(0, 0.92, 0.04))
			Shapes.add(thing, Shapes.box(0.15, 0.2, 0.4), Color(0.2, 0.75, 0.95), Vector3(0, -0.05, -0.25))
		"wand":
			Shapes.add(thing, Shapes.cone(0.06, 1.1, 0.05), Color(0.35, 0.22, 0.5), Vector3(0, 0.2, 0))
			Shapes.add(thing, Shapes.cut_out(Shapes.star_outline(0.7), 0.14), color.lerp(Color.GOLD, 0.85), Vector3(0, 0.9, 0))
		"sword", "saber":
			Shapes.add(thing, Shapes.cone(0.12, 1.5, 0.09, 14 if shape == "saber" else 4), color, Vector3(0, 0.85, 0))
			if shape == "saber":
				thing.get_child(0).material_override = Shapes.paint(color, 1.2)
			else:
				Shapes.add(thing, Shapes.cone(0.09, 0.2, 0.0, 4), color, Vector3(0, 1.7, 0))
				Shapes.add(thing, Shapes.box(0.55, 0.12, 0.16), Color.GOLD, Vector3(0, 0.1, 0))
			Shapes.add(thing, Shapes.cone(0.07, 0.4, 0.07), Color(0.4, 0.25, 0.15), Vector3(0, -0.12, 0))
		"hammer", "axe":
			Shapes.add(thing, Shapes.cone(0.07, 1.5, 0.07), Color(0.62, 0.4, 0.22), Vector3(0, 0.5, 0))
			if shape == "hammer":
				Shapes.add(thing, Shapes.box(0.9, 0.42, 0.42), color, Vector3(0, 1.25, 0))
			else:
				Shapes.add(thing, Shapes.cone(0.42, 0.1, 0.42), color, Vector3(0.25, 1.05, 0), Vector3(90, 0, 0))
		"pillow":
			Shapes.add(thing, Shapes.egg(0.95, 1.3, 0.5), color, Vector3(0, 0.7, 0))
			for at: Vector2 in [Vector2(-1, -1), Vector2(1, -1), Vector2(-1, 1), Vector2(1, 1)]:
				Shapes.add(thing, Shapes.ball(0.24), color.darkened(0.08), Vector3(at.x * 0.36, 0.7 + at.y * 0.5, 0))
		"glove":
			Shapes.add(thing, Shapes.egg(0.66, 0.75, 0.6), color, Vector3(0, 0.2, 0))
			Shapes.add(thing, Shapes.egg(0.25, 0.4, 0.28), color, Vector3(0.32, 0.05, 0))
			Shapes.add(thing, Shapes.cone(0.2, 0.25, 0.24), Color.WHITE, Vector3(0, -0.25, 0))
		"foot":
			Shapes.add(thing, Shapes.egg(0.4, 0.34, 0.75), color, Vector3(0, 0, 0.15))
		"football", "basketball":
			var mark := Color(0.14, 0.13, 0.18) if color.get_luminance() > 0.3 else Color.WHITE
			Shapes.add(thing, Shapes.ball(0.8), color)
			for i in 3 if shape == "basketball" else 12:
				if shape == "basketball":
					Shapes.add(thing, Shapes.ring(0.385, 0.41), mark, Vector3.ZERO, Vector3(90 * (i % 2), 0, 45 * i))
				else:
					var y := (i - 5.5) / 6.0
					var at := Vector3(sqrt(1.0 - y * y), y, 0).rotated(Vector3.UP, i * 2.4)
					Shapes.add(thing, Shapes.ball(0.24), mark, at * 0.31)
		_:
			Shapes.add(thing, Shapes.ball(0.8), color)
	return thing


# Something that stands around in the world: trees, snowmen, cacti, sweets, rocks, corals.
static func scenery(world: String, seed_number: int, leaves: Color) -> Node3D:
	var thing := Node3D.new()
	var size := 0.8 + (seed_number * 37 % 50) / 70.0
	thing.scale = Vector3.ONE * size
	thing.rotation.y = seed_number
	match world:
		"snow":
			for i in 3:
				Shapes.add(thing, Shapes.cone(1.5 - i * 0.35, 1.6), Color(0.2, 0.5, 0.42), Vector3(0, 1.7 + i * 1.0, 0))
				Shapes.add(thing, Shapes.cone(1.1 - i * 0.3, 0.9), Color.WHITE, Vector3(0, 2.12 + i * 1.0, 0))
			Shapes.add(thing, Shapes.cone(0.25, 1.0, 0.25), Color(0.42, 0.28, 0.18), Vector3(0, 0.5, 0))
		"desert":
			Shapes.add(thing, Shapes.egg(0.8, 3.4, 0.8), leaves, Vector3(0, 1.6, 0))
			for side in [-1.0, 1.0]:
				Shapes.add(thing, Shapes.egg(1.0, 0.42, 0.42), leaves, Vector3(side * 0.6, 1.4 + side * 0.2, 0))
				Shapes.add(thing, Shapes.egg(0.42, 1.2, 0.42), leaves, Vector3(side * 1.0, 1.9 + side * 0.2, 0))
		"candy":
			var color: Color = [Color.HOT_PINK, Color.TURQUOISE, Color.GOLD, Color.MEDIUM_PURPLE][seed_number % 4]
			Shapes.add(thing, Shapes.cone(0.12, 3.0, 0.12), Color.WHITE, Vector3(0, 1.5, 0))
			Shapes.add(thing, Shapes.egg(2.0, 2.0, 0.5), color, Vector3(0, 3.4, 0))
			Shapes.add(thing, Shapes.ring(0.5, 0.72), Color.WHITE, Vector3(0, 3.4, 0), Vector3(90, 0, 0))
		"space", "lava":
			var rock := Color(0.42, 0.4, 0.55) if world == "space" else Color(0.27, 0.2, 0.22)
			Shapes.add(thing, Shapes.cone(1.2, 2.6, 0.35, 6), rock, Vector3(0, 1.2, 0), Vector3(6, 0, 8))
			Shapes.add(thing, Shapes.cone(0.8, 1.4, 0.25, 5), rock.lightened(0.12), Vector3(1.1, 0.6, 0.3), Vector3(0, 0, -12))
		"water":
			var color: Color = [Color.CORAL, Color.HOT_PINK, Color.ORANGE, Color.MEDIUM_PURPLE][seed_number % 4]
			for i in 5:
				Shapes.add(thing, Shapes.egg(0.36, 2.4, 0.36), color, Vector3((i - 2) * 0.42, 1.0, 0), Vector3(0, i * 50, (2 - i) * 16))
		_:
			Shapes.add(thing, Shapes.cone(0.3, 1.8, 0.22), Color(0.48, 0.32, 0.2), Vector3(0, 0.9, 0))
			Shapes.add(thing, Shapes.ball(2.4), leaves, Vector3(0, 2.6, 0))
			Shapes.add(thing, Shapes.ball(1.7), leaves.lightened(0.12), Vector3(0.7, 3.3, 0.2))
			Shapes.add(thing, Shapes.ball(1.6), leaves.darkened(0.08), Vector3(-0.8, 2.9, -0.3))
	return thing
