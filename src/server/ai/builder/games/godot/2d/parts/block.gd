@tool
extends RefCounted
# How a block looks from the side: round corners, a bright top that hangs over its edge, and stones below it.

const Settings := preload("res://settings.gd")
const Brush := preload("res://parts/brush.gd")


# A long one is made of pieces that overlap, and only those are drawn that one sees.
static func cover(face: Node, size: Vector2, color: Color) -> void:
	var count := ceili(size.x / 1300.0)
	for i in count:
		var piece := Node2D.new()
		var start := maxf(size.x / count * i - 16.0, 0.0)
		piece.position.x = start
		piece.draw.connect(func() -> void: _paint(piece, Vector2(size.x / count * (i + 1) - start, size.y), color))
		face.add_child(piece)


static func _paint(item: Node2D, size: Vector2, color: Color) -> void:
	var chance := RandomNumberGenerator.new()
	chance.seed = int(size.x * 7.0 + size.y + item.position.x)
	var brush := Brush.new()
	var is_ground := color == Settings.GROUND
	var body := color.lerp(Color(0.5, 0.31, 0.2), 0.2 if Settings.WORLD in ["snow", "water"] else 0.7) if is_ground else color
	var top := color.lightened(0.12 if is_ground else 0.32)
	if Settings.WORLD == "snow":
		top = Color(0.95, 0.97, 1.0)
	var deep := minf(size.y, 260.0)
	var cap := PackedVector2Array([Vector2(size.x - 7, 0), Vector2(7, 0), Vector2(1, 3), Vector2(-2, 9)])
	var drops := maxi(int(size.x / 26.0), 3)
	for i in drops * 4 + 1:
		var low := absf(sin(i * PI / 4.0)) * (5.0 + 4.0 * absf(sin(i / 4 * 2.4)))
		cap.append(Vector2(lerpf(-2, size.x + 2, i / (drops * 4.0)), 10 + low))
	cap.append_array([Vector2(size.x + 2, 9), Vector2(size.x - 1, 3)])
	if size.y > 55.0 and size.y < 130.0:
		# It floats in the air, with a root of stone below it.
		var root := PackedVector2Array([Vector2(7, size.y - 8)])
		for i in 6:
			root.append(Vector2(lerpf(0.12, 0.88, i / 5.0) * size.x, size.y + [10, 20, 34, 40, 22, 9][i]))
		root.append(Vector2(size.x - 7, size.y - 8))
		brush.fill(root, body.darkened(0.3), body.darkened(0.45))
	# What one can touch has an outline, but the ground itself.
	brush.edge = 0.0 if is_ground else 1.6
	brush.ink = color.lerp(Color(0.12, 0.1, 0.22), 0.6)
	for i in 2:
		brush.box(Rect2(0, 2, size.x, size.y - 2), minf(13.0, size.y / 2.2), body, body.darkened(0.12 + deep * 0.0012))
		if i == 0:
			brush.fill(cap, top)
			brush.edge = 0.0
	# Only here and there one sees a stone. Pale ones need no soft edges.
	brush.soft = 0.0
	for i in int(size.x * deep / 3600.0) + 1:
		var stone := Vector2(chance.randf_range(22, 46), chance.randf_range(9, 15))
		var at := Vector2(chance.randf_range(10, size.x - stone.x - 10), chance.randf_range(20, maxf(deep - 24, 20)))
		if at.x > 6 and at.y + stone.y < size.y - 3:
			brush.box(Rect2(at, stone), 4.5, Color(body.lightened(0.2), 0.5) if i % 3 else Color(body.darkened(0.25), 0.4))
	brush.soft = 1.1
	# Its shadow, and its light.
	brush.frame = Transform2D(0.0, Vector2(0, 4))
	brush.fill(cap, Color(body.darkened(0.45), 0.35))
	brush.frame = Transform2D.IDENTITY
	brush.fill(cap, top, top.lerp(color, 0.35))
	brush.box(Rect2(9, 2, size.x - 18, 3), 1.5, Color(1, 1, 1, 0.4))
	for i in int(size.x / 34.0):
		var at := Vector2(chance.randf_range(10, size.x - 10), 2)
		match Settings.WORLD:
			"meadow", "water":
				for lean: float in [-5.0, 0.0, 5.0]:
					brush.line(PackedVector2Array([at + Vector2(lean * 0.4, 0), at + Vector2(lean, chance.randf_range(-11, -6))]), 4, top, 1)
			"candy":
				# Sprinkles.
				at.y = chance.randf_range(5, 10)
				brush.line(PackedVector2Array([at, at + Vector2.from_angle(i * 1.3) * 7]), 3, Color.from_hsv(i * 0.23, 0.5, 1.0))
			"snow":
				if size.y < 50.0:
					at.y = size.y
					brush.fill(PackedVector2Array([at + Vector2(-4, 0), at + Vector2(0, chance.randf_range(10, 20)), at + Vector2(4, 0)]), Color(0.95, 0.98, 1.0), Color(0.7, 0.88, 1.0))
			"lava":
				at.y = chance.randf_range(20, maxf(minf(size.y, 90) - 16, 20))
				brush.line(PackedVector2Array([at, at + Vector2(7, 5), at + Vector2(11, 1), at + Vector2(19, 8)]), 2.5, Color(1.0, 0.7, 0.3, 0.9), 1)
			"space":
				if i % 3 == 0:
					brush.egg(Vector2(at.x, minf(size.y - 9, 26)), Vector2(3, 3), Color(0.75, 1.0, 1.0))
	brush.show_on(item, Rect2(Vector2.ZERO, size).grow(45))


# What a platform over the water stands on, as far down as `deep`. Pale, as nobody can touch it.
static func prop(item: Node2D, wide: float, deep: float, color: Color, haze: Color) -> void:
	var brush := Brush.new()
	var pale := color.lerp(haze, 0.45)
	if Settings.WORLD == "candy":
		pale = Color.WHITE.lerp(haze, 0.2)
	for x in [-0.3, 0.3] if wide > 130.0 else [0.0]:
		brush.fill(PackedVector2Array([Vector2(wide * x - 13, 0), Vector2(wide * x + 13, 0), Vector2(wide * x + 17, deep), Vector2(wide * x - 17, deep)]), pale.darkened(0.22), pale)
		for i in int(deep / 24.0):
			var y := i * 24.0 + 14
			if Settings.WORLD == "candy":
				brush.line(PackedVector2Array([Vector2(wide * x - 14, y + 8), Vector2(wide * x + 14, y - 8)]), 9, Color(0.95, 0.35, 0.5).lerp(haze, 0.3))
			else:
				brush.line(PackedVector2Array([Vector2(wide * x - 14, y), Vector2(wide * x + 14, y)]), 2.5, Color(pale.darkened(0.25), 0.6))
	brush.show_on(item, Rect2(-wide, 0, wide * 2, deep))
