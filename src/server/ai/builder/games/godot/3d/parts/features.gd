@tool
extends RefCounted
# Ears, tails, hats and wings: what makes a cat a cat and a pirate a pirate.

const Shapes := preload("res://parts/shapes.gd")
const PINK := Color(1.0, 0.65, 0.7)
const GOLD := Color(1.0, 0.8, 0.2)
const DARK := Color(0.14, 0.13, 0.18)


static func ears(head: Node3D, kind: String, color: Color, light: Color) -> void:
	for side in [-1.0, 1.0]:
		match kind:
			"pointy":
				Shapes.add(head, Shapes.cone(0.22, 0.46), color, Vector3(side * 0.34, 0.52, 0), Vector3(0, 0, side * -18))
				Shapes.add(head, Shapes.cone(0.13, 0.3), PINK, Vector3(side * 0.33, 0.5, -0.1), Vector3(-6, 0, side * -18))
			"round":
				Shapes.add(head, Shapes.egg(0.36, 0.36, 0.18), color, Vector3(side * 0.42, 0.42, 0))
				Shapes.add(head, Shapes.egg(0.22, 0.22, 0.1), light, Vector3(side * 0.42, 0.42, -0.07))
			"long":
				Shapes.add(head, Shapes.egg(0.22, 0.86, 0.16), color, Vector3(side * 0.2, 0.8, 0), Vector3(0, 0, side * -8))
				Shapes.add(head, Shapes.egg(0.11, 0.62, 0.08), PINK, Vector3(side * 0.2, 0.8, -0.07), Vector3(0, 0, side * -8))
			"floppy":
				Shapes.add(head, Shapes.egg(0.2, 0.62, 0.34), color.darkened(0.25), Vector3(side * 0.58, 0.06, 0), Vector3(0, 0, side * 12))
			"big":
				Shapes.add(head, Shapes.egg(0.7, 0.8, 0.1), color, Vector3(side * 0.78, 0.1, 0.1), Vector3(0, side * 20, 0))
				Shapes.add(head, Shapes.egg(0.5, 0.58, 0.06), PINK, Vector3(side * 0.78, 0.1, 0.04), Vector3(0, side * 20, 0))
			"horns":
				Shapes.add(head, Shapes.cone(0.11, 0.4), Color(0.98, 0.93, 0.78), Vector3(side * 0.3, 0.56, 0), Vector3(0, 0, side * -22))
			"antennas":
				Shapes.add(head, Shapes.cone(0.03, 0.42, 0.03), DARK, Vector3(side * 0.2, 0.62, 0), Vector3(0, 0, side * -14))
				Shapes.add(head, Shapes.ball(0.15), GOLD, Vector3(side * 0.25, 0.85, 0))


static func tail(model: Node3D, kind: String, color: Color) -> void:
	match kind:
		"long":
			for i in 7:
				Shapes.add(model, Shapes.ball(0.19), color, Vector3(sin(i * 0.5) * 0.1, 0.66 + i * 0.13, 0.42 + sin(i * 0.5) * 0.26))
		"bushy":
			Shapes.add(model, Shapes.egg(0.42, 0.95, 0.46), color, Vector3(0, 1.0, 0.62), Vector3(24, 0, 0))
			Shapes.add(model, Shapes.egg(0.3, 0.4, 0.34), Color.WHITE, Vector3(0, 1.36, 0.78), Vector3(24, 0, 0))
		"ball":
			Shapes.add(model, Shapes.ball(0.32), Color.WHITE, Vector3(0, 0.7, 0.48))
		"spiky":
			for i in 5:
				Shapes.add(model, Shapes.ball(0.46 - i * 0.07), color, Vector3(0, 0.5 - i * 0.05, 0.45 + i * 0.2))
			for i in 4:
				Shapes.add(model, Shapes.cone(0.1, 0.26), color.darkened(0.3), Vector3(0, 1.35 - i * 0.26, 0.42 + i * 0.06), Vector3(50, 0, 0))
		"fan", "fin":
			for i in 5:
				Shapes.add(model, Shapes.egg(0.2, 0.6, 0.08), color.lightened(0.2), Vector3((i - 2) * 0.16, 0.95, 0.5), Vector3(20, 0, (2 - i) * 20))


static func extra(model: Node3D, head: Node3D, worn: String, color: Color) -> void:
	var kind := worn.get_slice("=", 0)
	var paint := Shapes.paint_of(worn, color.lightened(0.3))
	match kind:
		"wings":
			for side in [-1.0, 1.0]:
				Shapes.add(model, Shapes.egg(0.95, 0.62, 0.07), paint, Vector3(side * 0.68, 1.25, 0.34), Vector3(0, side * 30, side * 28))
		"horn":
			Shapes.add(head, Shapes.cone(0.1, 0.55), GOLD, Vector3(0, 0.62, -0.24), Vector3(-18, 0, 0))
			for i in 4:
				Shapes.add(head, Shapes.ball(0.34), [Color.HOT_PINK, Color.GOLD, Color.TURQUOISE, Color.MEDIUM_PURPLE][i], Vector3(0, 0.45 - i * 0.24, 0.36 + i * 0.06))
		"mane":
			for i in 11:
				var at := Vector3(0, 0.56, 0.04).rotated(Vector3.BACK, i * TAU / 11.0)
				Shapes.add(head, Shapes.ball(0.4), paint if "=" in worn else color.darkened(0.38), at)
		"stripes":
			for i in 3:
				Shapes.add(model, Shapes.egg(0.9 - absf(i - 1.0) * 0.14, 0.09, 0.84 - absf(i - 1.0) * 0.14), DARK, Vector3(0, 0.7 + i * 0.24, 0.02))
				Shapes.add(head, Shapes.box(0.07, 0.2, 0.1), DARK, Vector3((i - 1) * 0.16, 0.42, -0.3), Vector3(-40, 0, 0))
		"sparkles":
			var glitter := CPUParticles3D.new()
			glitter.mesh = Shapes.cut_out(Shapes.star_outline(0.36), 0.05)
			glitter.material_override = Shapes.paint(Color(1.0, 0.85, 0.35), 1.0)
			glitter.amount = 24
			glitter.local_coords = true
			glitter.preprocess = 1.3
			glitter.lifetime = 1.3
			glitter.emission_shape = CPUParticles3D.EMISSION_SHAPE_SPHERE
			glitter.emission_sphere_radius = 1.15
			glitter.position.y = 1.0
			glitter.gravity = Vector3(0, 0.6, 0)
			glitter.angle_max = 360.0
			glitter.scale_amount_min = 0.4
			glitter.scale_amount_max = 1.1
			model.add_child(glitter)
		"rainbow":
			for i in 6:
				var hue := Color.from_hsv(i / 6.0, 0.62, 1.0)
				var off := (i - 2.5) * 0.16
				var wide := sqrt(1.0 - off * off * 3.1)
				Shapes.add(model, Shapes.egg(1.0 * wide, 0.2, 0.9 * wide), hue, Vector3(0, 0.92 + off, 0))
				Shapes.add(head, Shapes.ball(0.36), hue, Vector3(0, 0.5 - i * 0.17, 0.3 + sin(i * 0.6) * 0.16))
		"spots":
			for at: Vector3 in [Vector3(0.3, 1.1, 0.3), Vector3(-0.32, 0.85, 0.28), Vector3(0.05, 0.75, 0.4), Vector3(-0.1, 1.25, 0.32)]:
				Shapes.add(model, Shapes.ball(0.2), DARK, at)
			for side in [-1.0, 1.0]:
				Shapes.add(head, Shapes.egg(0.36, 0.42, 0.1), DARK, Vector3(side * 0.25, 0.07, -0.43), Vector3(0, side * -20, side * -14))
		"hair", "longhair":
			Shapes.add(head, Shapes.egg(1.25, 0.8, 1.08), paint, Vector3(0, 0.22, 0.13))
			Shapes.add(head, Shapes.egg(1.1, 0.8, 0.6), paint, Vector3(0, -0.02, 0.28))
			# A parting.
			for side in [-1.0, 1.0]:
				Shapes.add(head, Shapes.egg(0.62, 0.26, 0.3), paint.lightened(0.08), Vector3(side * 0.24, 0.4, -0.34), Vector3(0, side * 14, side * -20))
			if kind == "longhair":
				Shapes.add(head, Shapes.egg(1.12, 1.5, 0.5), paint, Vector3(0, -0.4, 0.42))
				for side in [-1.0, 1.0]:
					Shapes.add(head, Shapes.egg(0.28, 0.95, 0.4), paint, Vector3(side * 0.55, -0.25, 0.08))
		"fishtail":
			for leg in ["LeftLeg", "RightLeg"]:
				if model.has_node(leg):
					model.get_node(leg).visible = false
			for i in 5:
				Shapes.add(model, Shapes.ball(0.82 - i * 0.12), paint, Vector3(0, 0.62 - i * 0.1, 0.05 + i * i * 0.06))
			for side in [-1.0, 1.0]:
				Shapes.add(model, Shapes.egg(0.75, 0.1, 0.4), paint.lightened(0.25), Vector3(side * 0.3, 0.24, 1.25), Vector3(0, side * 40, 0))
		"moustache":
			for side in [-1.0, 1.0]:
				Shapes.add(head, Shapes.egg(0.3, 0.12, 0.3), paint, Vector3(side * 0.13, -0.2, -0.57), Vector3(0, 0, side * -14))
		"beard":
			Shapes.add(head, Shapes.egg(0.72, 0.62, 0.4), paint, Vector3(0, -0.46, -0.36))
		"dress":
			Shapes.add(model, Shapes.cone(0.8, 0.8, 0.42), paint, Vector3(0, 0.62, 0))
			Shapes.add(model, Shapes.egg(1.0, 0.24, 0.96), paint.lightened(0.35), Vector3(0, 0.98, 0))
		"shirt":
			Shapes.add(model, Shapes.egg(1.02, 0.9, 0.98), paint, Vector3(0, 1.03, 0))
			for side in [-1.0, 1.0]:
				var arm := "LeftArm" if side < 0 else "RightArm"
				if model.has_node(arm):
					Shapes.add(model.get_node(arm), Shapes.egg(0.36, 0.5, 0.38), paint, Vector3(side * -0.12, -0.3, 0))
		"crown":
			Shapes.add(head, Shapes.cone(0.34, 0.2, 0.38), paint, Vector3(0, 0.54, 0))
			for i in 5:
				Shapes.add(head, Shapes.cone(0.1, 0.24), paint, Vector3(0, 0.72, -0.32).rotated(Vector3.UP, i * TAU / 5.0))
		"wizard":
			Shapes.add(head, Shapes.cone(0.68, 0.06, 0.68), paint, Vector3(0, 0.42, 0))
			Shapes.add(head, Shapes.cone(0.44, 0.95), paint, Vector3(0, 0.9, 0.04), Vector3(8, 0, 0))
			Shapes.add(head, Shapes.cut_out(Shapes.star_outline(0.32), 0.05), GOLD, Vector3(0, 0.8, -0.34), Vector3(-24, 0, 0))
		"pirate":
			Shapes.add(head, Shapes.egg(1.4, 0.42, 0.8), DARK, Vector3(0, 0.44, 0))
			Shapes.add(head, Shapes.ball(0.24), Color.WHITE, Vector3(0, 0.48, -0.34))
			Shapes.add(head, Shapes.egg(0.3, 0.3, 0.08), DARK, Vector3(0.23, 0.08, -0.55))
		"knight":
			Shapes.add(head, Shapes.egg(1.24, 1.0, 1.1), paint, Vector3(0, 0.16, 0.1))
			Shapes.add(head, Shapes.egg(0.16, 0.5, 0.7), Color(0.9, 0.2, 0.25), Vector3(0, 0.66, 0.16))
		"helmet":
			Shapes.add(head, Shapes.ball(1.46), Color(0.75, 0.92, 1.0, 0.25))
			Shapes.add(model, Shapes.box(0.62, 0.7, 0.3), Color(0.85, 0.88, 0.92), Vector3(0, 1.0, 0.5))
		"mask":
			Shapes.add(head, Shapes.egg(1.19, 0.3, 1.06), paint, Vector3(0, 0.09, 0.0))
			for side in [-1.0, 1.0]:
				Shapes.add(head, Shapes.egg(0.1, 0.44, 0.05), paint, Vector3(side * 0.1, -0.05, 0.58), Vector3(0, 0, side * 20))
		"cape":
			Shapes.add(model, Shapes.box(0.9, 1.1, 0.06), paint, Vector3(0, 0.86, 0.5), Vector3(-12, 0, 0))
			Shapes.add(model, Shapes.cut_out(Shapes.star_outline(0.5), 0.06), GOLD, Vector3(0, 1.02, -0.45))
		"glasses":
			for side in [-1.0, 1.0]:
				Shapes.add(head, Shapes.ring(0.15, 0.21), paint, Vector3(side * 0.23, 0.08, -0.6), Vector3(90, 0, 0))
			Shapes.add(head, Shapes.box(0.12, 0.05, 0.05), paint, Vector3(0, 0.08, -0.6))
		"scarf":
			Shapes.add(model, Shapes.egg(1.0, 0.3, 0.95), paint, Vector3(0, 1.32, 0))
			Shapes.add(model, Shapes.box(0.22, 0.6, 0.08), paint, Vector3(0.26, 1.02, -0.46), Vector3(8, 0, 6))
		"backpack":
			Shapes.add(model, Shapes.box(0.7, 0.75, 0.34), paint, Vector3(0, 0.98, 0.55))
			Shapes.add(model, Shapes.box(0.5, 0.3, 0.12), Color(1.0, 0.8, 0.2), Vector3(0, 0.84, 0.76))
		"ribbon":
			for side in [-1.0, 1.0]:
				Shapes.add(head, Shapes.cone(0.2, 0.34), paint, Vector3(side * 0.2, 0.62, 0), Vector3(0, 0, side * 90))
			Shapes.add(head, Shapes.ball(0.16), paint, Vector3(0, 0.62, 0))
		"shell":
			Shapes.add(model, Shapes.egg(1.1, 1.15, 0.6), paint, Vector3(0, 0.98, 0.3))
		"spikes":
			for i in 9:
				var at := Vector3(0, 0.3 + (i % 3) * 0.3, 0.42)
				Shapes.add(model, Shapes.cone(0.12, 0.36), color.darkened(0.4), Vector3((i / 3 - 1) * 0.28, at.y + 0.4, at.z), Vector3(70, 0, 0))
