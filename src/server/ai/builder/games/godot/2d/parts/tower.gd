@tool
extends RefCounted
# What one climbs, behind the platforms: a tower, a tree, a beanstalk or a mountain. Its foot is wider, and it is a
# little pale, so that one tells the platforms from it.

const Settings := preload("res://settings.gd")
const Brush := preload("res://parts/brush.gd")

var brush := Brush.new()
var chance := RandomNumberGenerator.new()
var size := Vector2.ZERO
var haze := Color.WHITE


# `size` is its own, its top left corner the origin.
static func paint(item: Node2D, how_big: Vector2, air: Color) -> void:
	var tower: RefCounted = new()
	tower.size = how_big
	tower.haze = air
	tower.chance.seed = hash(Settings.TITLE)
	match Settings.CLIMB:
		"tree":
			tower._paint_tree()
		"beanstalk":
			tower._paint_beanstalk()
		"mountain":
			tower._paint_mountain()
		_:
			tower._paint_tower()
	tower.brush.show_on(item, Rect2(-400, -500, how_big.x + 800, how_big.y + 600))


func tone(color: Color, pale := 0.3) -> Color:
	return color.lerp(haze, pale)


# Round, with light from the left. It bulges out at its foot.
func _paint_pillar(from: float, to: float, color: Color, foot := 0.0) -> void:
	var bright := from + (to - from) * 0.32
	for part: Array in [[from, bright, color.darkened(0.16), color.lightened(0.06)], [bright, to, color.lightened(0.06), color.darkened(0.26)]]:
		# Painted lying on its side: its colour changes from left to right.
		brush.frame = Transform2D(-PI / 2.0, Vector2(0, size.y))
		var outline := PackedVector2Array([Vector2(size.y, part[0]), Vector2(size.y, part[1])])
		for i in 5:
			outline.append(Vector2(160 - i * 40, part[1] + (foot * i * i / 16.0 if part[1] == to else 0.0)))
		for i in 5:
			outline.append(Vector2(i * 40, part[0] - (foot * (4 - i) * (4 - i) / 16.0 if part[0] == from else 0.0)))
		brush.fill(outline, part[2], part[3])
	brush.frame = Transform2D.IDENTITY


func _paint_tower() -> void:
	var stone := tone(Color(0.68, 0.62, 0.64) if Settings.WORLD != "lava" else Color(0.45, 0.38, 0.46))
	_paint_pillar(0, size.x, stone, 34)
	# Pale ones need no soft edges.
	brush.soft = 0.0
	for i in int(size.y / 11.0):
		var at := Vector2(chance.randf_range(16, size.x - 70), chance.randf() * size.y)
		brush.box(Rect2(at, Vector2(chance.randf_range(28, 50), 15)), 4, Color(stone.darkened(0.2), 0.45) if i % 3 else Color(stone.lightened(0.25), 0.5))
	brush.soft = 1.1
	for y in range(190, int(size.y) - 150, 276):
		brush.box(Rect2(-5, y, size.x + 10, 11), 4, stone.darkened(0.08), stone.darkened(0.26))
	for i in int((size.y - 120) / 138.0):
		_paint_window(Vector2([0.2, 0.74, 0.46][i % 3] * size.x, 120 + i * 138), stone)
	# Battlements behind the goal, and a turret at each side.
	for i in 7:
		brush.box(Rect2(i * 74 - 2, -30, 40, 44), 4, stone.lightened(0.1), stone)
	for x: float in [-34, size.x - 26]:
		brush.box(Rect2(x, -86, 60, 150), 5, stone.lightened(0.12), stone.darkened(0.16))
		brush.fill(PackedVector2Array([Vector2(x - 14, -84), Vector2(x + 30, -164), Vector2(x + 74, -84)]), tone(Color(0.86, 0.34, 0.36)), tone(Color(0.66, 0.22, 0.32)))
		_paint_window(Vector2(x + 30, -48), stone, 0.6)


func _paint_window(at: Vector2, stone: Color, scale := 1.0) -> void:
	for edge: Array in [[6.0, stone.lightened(0.18), stone.lightened(0.1)], [0.0, Color(1.0, 0.86, 0.5), Color(0.98, 0.62, 0.32)]]:
		var outline := PackedVector2Array()
		for i in 9:
			outline.append(at + Vector2.from_angle(PI + i * PI / 8.0) * (17 + edge[0]) * scale)
		outline.append_array([at + Vector2(17 + edge[0], 28 + edge[0]) * scale, at + Vector2(-17 - edge[0], 28 + edge[0]) * scale])
		brush.fill(outline, edge[1], edge[2])
	brush.line(PackedVector2Array([at - Vector2(0, 16) * scale, at + Vector2(0, 28) * scale]), 3, stone.darkened(0.2))
	brush.line(PackedVector2Array([at + Vector2(-17, 6) * scale, at + Vector2(17, 6) * scale]), 3, stone.darkened(0.2))


func _paint_leaves(at: Vector2, wide: float, green: Color) -> void:
	for puff: Vector3 in [Vector3(-0.62, 0.1, 0.5), Vector3(0.62, 0.12, 0.48), Vector3(-0.25, -0.3, 0.55), Vector3(0.3, -0.26, 0.52), Vector3(0.02, 0.16, 0.56)]:
		brush.egg(at + Vector2(puff.x, puff.y) * wide, Vector2(puff.z, puff.z * 0.82) * wide, green.lightened(0.16), green.darkened(0.14))


func _paint_tree() -> void:
	var bark := tone(Color(0.56, 0.38, 0.26), 0.22)
	var green := tone(Settings.LEAVES, 0.2)
	for i in int(size.y / 150.0):
		var side := -1.0 if i % 2 else 1.0
		var root := Vector2(size.x / 2.0 + side * size.x * 0.36, 90 + i * 150)
		brush.line(PackedVector2Array([root, root + Vector2(side * 90, -26), root + Vector2(side * 160, -66)]), 34, bark.darkened(0.16), 12)
		_paint_leaves(root + Vector2(side * 170, -80), 74 + i % 3 * 12, green)
	# The crown, behind the goal.
	for at: Vector2 in [Vector2(0.0, -40), Vector2(1.0, -40), Vector2(0.2, -150), Vector2(0.8, -150), Vector2(0.5, -210)]:
		_paint_leaves(Vector2(at.x * size.x, at.y), 190, green.lerp(haze, 0.12))
	_paint_pillar(40, size.x - 40, bark, 90)
	for i in int(size.y / 26.0):
		var at := Vector2(chance.randf_range(60, size.x - 60), chance.randf_range(10, size.y - 130))
		var way := PackedVector2Array()
		for k in 5:
			way.append(at + Vector2(sin(k * 1.4 + i) * 5, k * 26))
		brush.line(way, 6, Color(bark.darkened(0.3) if i % 3 else bark.lightened(0.2), 0.55), 1)
	for i in int(size.y / 330.0):
		var at := Vector2([0.34, 0.66][i % 2] * size.x, 240 + i * 330)
		brush.egg(at, Vector2(34, 42), bark.darkened(0.25))
		brush.egg(at + Vector2(2, 3), Vector2(25, 33), bark.darkened(0.62))
		# Somebody lives there.
		for x: float in [-8, 10]:
			brush.egg(at + Vector2(x, 4), Vector2(7, 8), tone(Color(1.0, 0.93, 0.6), 0.1))
			brush.egg(at + Vector2(x + 1, 5), Vector2(3, 4), bark.darkened(0.8))


func _paint_beanstalk() -> void:
	var green := tone(Color(0.42, 0.72, 0.3), 0.15)
	var stalks: Array[PackedVector2Array] = []
	for k in 3:
		var way := PackedVector2Array()
		for i in int(size.y / 30.0) + 2:
			way.append(Vector2(size.x / 2.0 + sin(i * 0.16 + k * TAU / 3.0) * 120, i * 30 - 20))
		stalks.append(way)
	for i in int(size.y / 62.0):
		var side := -1.0 if i % 2 else 1.0
		var root: Vector2 = stalks[i % 3][i * 2 + 1]
		var tip := root + Vector2(side * chance.randf_range(110, 170), chance.randf_range(-60, 0))
		brush.line(PackedVector2Array([root, root.lerp(tip, 0.5) + Vector2(0, 16), tip]), 9, green.darkened(0.15), 5)
		brush.frame = Transform2D((tip - root).angle(), tip)
		brush.fill(PackedVector2Array([Vector2(-34, 0), Vector2(-14, -24), Vector2(16, -22), Vector2(52, 0), Vector2(16, 22), Vector2(-14, 24)]), green.lightened(0.2), green.darkened(0.08))
		brush.line(PackedVector2Array([Vector2(-30, 0), Vector2(44, 0)]), 3, green.darkened(0.12), 1)
		brush.frame = Transform2D.IDENTITY
	for k in 3:
		brush.line(stalks[k], 64, green.darkened(0.2 - k * 0.08), 92)
		brush.line(Transform2D(0.0, Vector2(-13, 0)) * stalks[k], 12, Color(green.lightened(0.3), 0.5), 20)
	# It ends in the clouds.
	for i in 9:
		brush.egg(Vector2(i * 84 - 96, 24 + i % 3 * 14), Vector2(82, 46 + i % 2 * 12), Color(1, 1, 1, 0.95), Color(haze.lerp(Color.WHITE, 0.4), 0.95))


# Of big facets: the left ones lie in the light, and the higher up, the more snow there is.
func _paint_mountain() -> void:
	var rock := tone(Color(0.45, 0.52, 0.74), 0.15)
	var snow := tone(Color(0.93, 0.96, 1.0), 0.15)
	var rows := int(size.y / 95.0) + 2
	var net: Array[PackedVector2Array] = []
	for i in rows + 1:
		var row := PackedVector2Array()
		for k in 6:
			var out := (k - 2.5) * minf(i, 12) * 4.0
			row.append(Vector2(k * size.x / 5.0 + out + chance.randf_range(-30, 30), i * 95 + chance.randf_range(-26, 26) * float(i > 0)))
		net.append(row)
	brush.soft = 0.0
	for i in rows:
		for k in 5:
			for half in 2:
				var light: float = [0.28, 0.16, 0.02, -0.1, -0.2][k] + chance.randf_range(-0.05, 0.05) - half * 0.05
				var color := rock.lerp(snow, clampf(0.75 - i * 0.09, 0.0, 1.0) if chance.randf() < 0.93 else 0.5)
				color = color.lightened(light) if light > 0.0 else color.darkened(-light)
				brush.fill(PackedVector2Array([net[i][k], net[i][k + 1], net[i + 1][k]] if half == 0 else [net[i][k + 1], net[i + 1][k + 1], net[i + 1][k]]), color)
	var peak := Vector2(size.x * 0.47, -260)
	for k in 5:
		brush.fill(PackedVector2Array([peak, net[0][k + 1], net[0][k]]), snow.darkened([0.0, 0.02, 0.07, 0.14, 0.2][k]))
	brush.soft = 1.1
	for i in range(2, rows, 2):
		for x: float in [net[i][0].x + 6, net[i][5].x - 6]:
			for k in 3:
				var foot := Vector2(x, net[i][0 if x < 200 else 5].y + 8 - k * 22)
				brush.fill(PackedVector2Array([foot + Vector2(-26 + k * 5, 0), foot + Vector2(0, -40), foot + Vector2(26 - k * 5, 0)]), tone(Color(0.24, 0.52, 0.46), 0.1), tone(Color(0.16, 0.4, 0.4), 0.1))
