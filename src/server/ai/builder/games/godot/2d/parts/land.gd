@tool
extends Node2D
# The land as one sees it from above: what lies and grows on the ground, and what stands around the field. All of
# it is only there to look at, and has its own luck: the game finds the same places with it and without.

const Settings := preload("res://settings.gd")
const Drawing := preload("res://parts/drawing.gd")

const CELL := 700.0
const FRONT := 20.0
const SHADE := Color(0.05, 0.07, 0.2, 0.24)
const WOOD := Color(0.5, 0.35, 0.24)
const FOAM := Color(0.85, 0.95, 1.0, 0.5)
const BRIGHT: Array[Color] = [Color("ff8fb8"), Color("7fd3e4"), Color("ffd56e"), Color("b9a0f0"), Color("ff9f7a")]

# A beach is a desert of pale sand, and where boats sail the meadow is the sea.
static var world: String = "beach" if Settings.WORLD == "desert" and Settings.GROUND.get_luminance() > 0.72 else \
		"sailing" if Settings.WORLD == "meadow" and Settings.HERO.get("ride", {}).get("shape") == "boat" else Settings.WORLD

var ground := Settings.GROUND
var leaves := Settings.LEAVES
var chance := RandomNumberGenerator.new()


func _init() -> void:
	chance.seed = hash(Settings.TITLE)


func cover(area: Rect2) -> void:
	for draw: Callable in [_draw_patches, _draw_growth]:
		var kinds: Array = range(5).map(func(_i: int) -> Mesh: return _drawn(draw))
		for x in ceili(area.size.x / CELL):
			for y in ceili(area.size.y / CELL):
				add(kinds[(x * 2 + y * 3 + x * y) % 5], area.position + Vector2(x, y) * CELL)


# In groups, as trees grow. Who stands further below is nearer.
func plant(count: int, area: Rect2, is_free: Callable, draw := _draw_tall) -> void:
	var tall: Array = range(5).map(func(i: int) -> Mesh: return _drawn(draw.bind(i)))
	var low: Array = range(5).map(func(i: int) -> Mesh: return _drawn(draw_low.bind(i)))
	var spots: Array[Vector3] = []
	for i in int(count * Settings.TREES):
		var middle := area.position + area.size * Vector2(chance.randf(), chance.randf())
		for k in chance.randi_range(2, 5):
			var at := middle + Vector2(k * 48.0, 0).rotated(chance.randf() * TAU) * Vector2(1.0, 0.7)
			if is_free.call(at) and not spots.any(func(other: Vector3) -> bool: return Vector2(other.x, other.y).distance_to(at) < 56.0):
				spots.append(Vector3(at.x, at.y, k))
	spots.sort_custom(func(a: Vector3, b: Vector3) -> bool: return a.y < b.y)
	for spot in spots:
		var thing := add((low if spot.z > 2 else tall)[chance.randi() % 5], Vector2(spot.x, spot.y))
		thing.scale = Vector2.ONE * chance.randf_range(0.8, 1.25)


# An edge of the field: a hedge, or a row of what else lies about in this world.
func edge(from: Vector2, to: Vector2) -> void:
	var row := Drawing.new()
	var is_hedge := world == "meadow"
	var count := roundi(from.distance_to(to) / (25.0 if is_hedge else 37.0))
	for i in count + 1:
		var at := from.lerp(to, i / float(count)) + Vector2(0, 14)
		if is_hedge:
			at += Vector2(chance.randf_range(-7, 7), chance.randf_range(-3, 3))
		_draw_heap(row, at, 25.0 if is_hedge else 20.0 - i * 7 % 3, _edge_color(i))
		if is_hedge and i % 7 == 3:
			_draw_flower(row, at - Vector2(4, 16), Color.WHITE)
	add(row.mesh())


# A round place to fight in.
func mark_arena(size: float) -> void:
	var place := Drawing.new()
	place.egg(Vector2.ZERO, Vector2(size, size * 0.86), ground.darkened(0.1))
	place.egg(Vector2.ZERO, Vector2(size - 12, size * 0.86 - 12), ground.lightened(0.13))
	place.egg(Vector2.ZERO, Vector2(size * 0.6, size * 0.5), ground.lightened(0.18), 0.0, 3.0)
	place.egg(Vector2.ZERO, Vector2(size * 0.57, size * 0.47), ground.lightened(0.13), 0.0, 3.0)
	for i in 44:
		var color := Settings.PAINT if i % 4 == 0 else _edge_color(i).lerp(Color(0.72, 0.7, 0.68), 0.5)
		_draw_heap(place, Vector2.from_angle(i * TAU / 44.0 - PI / 2.0) * Vector2(size, size * 0.86), 15.0 - i * 3 % 4, color)
	add(place.mesh())


# A lane of a road with its pavement, a zebra crossing, and dashes to the lane below.
func pave(lane: Rect2, color: Color, goes_on: bool) -> void:
	var road := Drawing.new()
	road.box(lane.grow_individual(0, 20, 0, 0 if goes_on else 20), Color("c9c4bb"), 0.0)
	road.box(lane, color, 0.0)
	for i in 12 if goes_on else 0:
		road.box(Rect2(lane.position.x + 40 + i * 150, lane.end.y - 3, 70, 6), Color(1, 1, 1, 0.8), 3.0)
	for i in 4:
		road.box(Rect2(-55, lane.position.y + 9 + i * lane.size.y / 4.0, 110, 13), Color(1, 1, 1, 0.85), 2.0)
	add(road.mesh())


# Who looks on, row behind row.
func seat(area: Rect2) -> void:
	var stand := Drawing.new()
	var rows := maxi(1, roundi(area.size.y / 27.0))
	stand.box(area.grow(6.0), Color(0.45, 0.47, 0.58), 8.0)
	for row in rows:
		var y := area.position.y + (row + 0.75) * area.size.y / rows
		for i in int(area.size.x / 30.0):
			var at := Vector2(area.position.x + 18.0 + i * 30.0 - row % 2 * 9.0 + chance.randf_range(-3, 3), y + chance.randf_range(-2, 2))
			stand.egg(at + Vector2(0, 9), Vector2(12, 9), BRIGHT[chance.randi() % 5].lerp(Color(0.45, 0.47, 0.58), 0.4))
			stand.egg(at - Vector2(0, 5), Vector2(8.5, 8.5), [Color("f0c39c"), Color("c98e62"), Color("8d5b3c")][chance.randi() % 3].darkened(0.1), 0.08)
			stand.egg(at - Vector2(0, 10), Vector2(8.5, 4.5), WOOD.darkened(chance.randf_range(0.0, 0.5)))
	add(stand.mesh())


# Blocks and walls, with a front and a lit top. Where they meet they are one.
func raise(places: Array, color: Color) -> void:
	var all := Drawing.new()
	for part in 4:
		for place: Rect2 in places:
			match part:
				0:
					all.box(Rect2(place.position + Vector2(6, FRONT), place.size), SHADE, 10.0, 0.0, 9.0)
				1:
					all.box(place.grow_side(SIDE_BOTTOM, FRONT), color.darkened(0.32), 7.0, 0.06)
				2:
					all.box(place, color.lightened(0.22), 7.0)
				3:
					all.box(place.grow(-4.0), color.lightened(0.06), 5.0)
	add(all.mesh())


func add(mesh: Mesh, at := Vector2.ZERO) -> MeshInstance2D:
	var part := MeshInstance2D.new()
	part.mesh = mesh
	part.position = at
	add_child(part)
	return part


func _drawn(draw: Callable) -> Mesh:
	var drawing := Drawing.new()
	draw.call(drawing)
	return drawing.mesh()


# ---- What lies on the ground ----

func _draw_patches(to: Drawing) -> void:
	for i in 5:
		var at := Vector2(chance.randf(), chance.randf()) * CELL
		var wide := chance.randf_range(60.0, 190.0)
		var turn := chance.randf() * TAU
		var outline := range(28).map(func(k: int) -> Vector2:
			var way := k * TAU / 28.0
			var far := 1.0 + 0.2 * sin(way * 2.0 + turn) + 0.12 * sin(way * 3.0 - turn * 2.0)
			return at + Vector2.from_angle(way) * far * wide * Vector2(1.0, 0.62))
		to.shape(outline, ground.lightened(0.08) if i < 3 else ground.darkened(0.035), 0.0, 14.0)


func _draw_growth(to: Drawing) -> void:
	for i in 9:
		var at := Vector2(chance.randf(), chance.randf()) * CELL
		var color := BRIGHT[chance.randi() % BRIGHT.size()].lerp(Color.WHITE, 0.3)
		for k in chance.randi_range(3, 6):
			var spot := at + Vector2(chance.randf_range(-60, 60), chance.randf_range(-36, 36))
			match world:
				"meadow":
					if i % 2 and k % 2:
						_draw_flower(to, spot, color if i % 4 == 1 else Color.WHITE)
					elif leaves.h < 0.2 or leaves.h > 0.5:
						to.egg(spot, Vector2(4, 2.4), leaves.lightened(0.1 * (k % 3)))
					else:
						_draw_tuft(to, spot)
				"snow":
					if k % 3 == 0:
						_draw_heap(to, spot, chance.randf_range(5, 9), Color(0.93, 0.96, 1.0))
					else:
						to.egg(spot, Vector2(chance.randf_range(8, 22), 2.5), Color(1, 1, 1, 0.55))
				"desert", "beach", "water":
					if k == 0 and i % 2:
						_draw_find(to, spot, color)
					elif k < 3:
						var wide := chance.randf_range(24, 46)
						to.stroke(range(7).map(func(j: int) -> Vector2: return at + Vector2((j / 3.0 - 1.0) * wide, k * 11.0 - sin(j / 6.0 * PI) * 6.0)), 4.0, ground.darkened(0.1), true)
				"candy":
					var way := Vector2.from_angle(chance.randf() * PI) * 5.0
					to.stroke([spot - way, spot + way], 4.5, color)
				"space":
					if k == 0:
						_draw_crater(to, at, chance.randf_range(12, 46))
					elif k > 2:
						_draw_heap(to, spot + Vector2(0, 40), chance.randf_range(3, 7), ground.lightened(0.1))
				"lava":
					if k == 0 and i % 2:
						_draw_crack(to, at)
					elif k > 2:
						_draw_heap(to, spot, chance.randf_range(3, 8), ground.lightened(0.12))
				"sailing":
					if k < 3:
						var wide := chance.randf_range(12, 34)
						to.stroke(range(7).map(func(j: int) -> Vector2: return spot + Vector2((j / 3.0 - 1.0) * wide, sin(j / 6.0 * TAU) * 3.0)), 4.0, FOAM, true)


func _draw_tuft(to: Drawing, at: Vector2) -> void:
	var color := ground.darkened(0.17) if chance.randf() < 0.7 else ground.lightened(0.2)
	var high := chance.randf_range(10.0, 17.0)
	for lean: float in [-0.55, 0.0, 0.5]:
		var foot := at + Vector2(lean * 7.0, 0)
		to.shape([foot - Vector2(2.3, 0), foot + Vector2(lean * high, -high * (1.0 - absf(lean) * 0.4)), foot + Vector2(2.3, 0)], color, 0.0, 0.0)


func _draw_flower(to: Drawing, at: Vector2, petals: Color) -> void:
	to.shape(range(10).map(func(k: int) -> Vector2: return at + Vector2.from_angle(k * TAU / 10.0) * (7.4 if k % 2 else 3.4)), petals)
	to.egg(at, Vector2(2.6, 2.6), Color("ffc23c"), 0.0, 0.0)


# A starfish or a shell on the sand, and a pebble in the desert.
func _draw_find(to: Drawing, at: Vector2, color: Color) -> void:
	if world == "desert":
		_draw_heap(to, at, 9.0, ground.darkened(0.12))
		return
	to.shape(range(20).map(func(k: int) -> Vector2: return at + Vector2.from_angle(k * TAU / 20.0) * (7.0 + 3.5 * cos(k * TAU / 4.0))), color.darkened(0.08), 0.1)


func _draw_crater(to: Drawing, at: Vector2, size: float) -> void:
	to.egg(at, Vector2(size, size * 0.6), ground.lightened(0.13), 0.1)
	to.egg(at + Vector2(0, -size * 0.03), Vector2(size * 0.82, size * 0.46), ground.darkened(0.2), -0.16)
	to.egg(at + Vector2(0, size * 0.08), Vector2(size * 0.6, size * 0.28), ground.darkened(0.1))


func _draw_crack(to: Drawing, at: Vector2) -> void:
	for turn: float in [0.2, 2.4, 4.3]:
		var way := [at]
		for k in 5:
			way.append(way[-1] + Vector2.from_angle(turn + chance.randf_range(-0.6, 0.6)) * Vector2(26, 17))
		to.stroke(way, 13.0, Color(0.75, 0.2, 0.08, 0.45))
		to.stroke(way, 5.0, Color(1.0, 0.55, 0.16))


# Something round that lies there: a stone, snow, a part of a hedge, a sweet.
func _draw_heap(to: Drawing, at: Vector2, size: float, color: Color) -> void:
	to.egg(at + Vector2(size * 0.15, 0), Vector2(size * 1.15, size * 0.5), SHADE, 0.0, size * 0.25)
	to.egg(at - Vector2(0, size * 0.4), Vector2(size, size * 0.85), color.darkened(0.22))
	to.egg(at - Vector2(0, size * 0.58), Vector2(size * 0.94, size * 0.7), color, 0.12)
	if size > 8.0:
		to.egg(at - Vector2(size * 0.3, size * 0.85), Vector2(size * 0.32, size * 0.17), color.lightened(0.25), 0.0, 0.0)


func _edge_color(i: int) -> Color:
	match world:
		"meadow":
			return leaves.darkened(0.04 + i * 7 % 3 * 0.04)
		"snow":
			return Color(0.92, 0.95, 1.0).darkened(i % 3 * 0.02)
		"candy":
			return BRIGHT[i * 7 % BRIGHT.size()]
		"water":
			return BRIGHT[i * 7 % BRIGHT.size()].lerp(ground, 0.4)
		"sailing":
			return Color.WHITE if i % 2 else Color("e85a50")
	return ground.darkened(0.1 + i * 7 % 4 * 0.04).lerp(Color(0.5, 0.45, 0.45), 0.25)


# ---- What stands around the field ----

func _draw_tall(to: Drawing, number: int) -> void:
	match world:
		"snow":
			_draw_fir(to, number)
		"desert":
			_draw_cactus(to, number)
		"beach", "sailing":
			_draw_palm(to, number)
		"candy":
			_draw_lollipop(to, number)
		"water":
			_draw_coral(to, number)
		"space", "lava":
			_draw_rocks(to, number)
		_:
			_draw_tree(to, number)


func draw_low(to: Drawing, number: int) -> void:
	var size := 22.0 - number % 3 * 4.0
	match world:
		"meadow":
			if number < 4:
				for at: Vector2 in [Vector2(-16, -4), Vector2(16, -4), Vector2(0, 0)]:
					_draw_heap(to, at, size - absf(at.x) * 0.2, leaves.darkened(0.05 * number))
				return
		"snow":
			if number == 2:
				_draw_snowman(to)
				return
		"candy":
			_draw_heap(to, Vector2.ZERO, size, BRIGHT[number])
			return
	_draw_heap(to, Vector2(size * 0.9, -3), size * 0.6, _edge_color(number + 1))
	_draw_heap(to, Vector2.ZERO, size, _edge_color(number))


func _draw_tree(to: Drawing, number: int) -> void:
	to.egg(Vector2(6, 0), Vector2(46, 15), SHADE, 0.0, 10.0)
	to.shape([Vector2(-9, 2), Vector2(-6, -44), Vector2(6, -44), Vector2(10, 2)], WOOD, 0.2)
	var tone := Color.from_hsv(leaves.h, leaves.s, leaves.v * (0.9 + number % 3 * 0.06))
	var lobes: Array = [Vector3(-27, -52, 25), Vector3(27, -54, 26), Vector3(0, -46, 27), Vector3(-17, -78, 25), Vector3(17, -80, 24), Vector3(0, -94, 22)]
	for lobe: Vector3 in lobes:
		to.egg(Vector2(lobe.x, lobe.y + 5), Vector2(lobe.z + 2, lobe.z), tone.darkened(0.28))
	for lobe: Vector3 in lobes:
		to.egg(Vector2(lobe.x, lobe.y) + Vector2(chance.randf_range(-3, 3), chance.randf_range(-3, 3)), Vector2(lobe.z, lobe.z * 0.94), tone, 0.13)
	for at: Vector2 in [Vector2(-24, -68), Vector2(-6, -98), Vector2(14, -74), Vector2(-2, -56)]:
		to.egg(at, Vector2(9, 6), tone.lightened(0.16), 0.0, 0.0)


func _draw_fir(to: Drawing, number: int) -> void:
	var tone := Color("3a7d68").lightened(number % 3 * 0.05)
	to.egg(Vector2(5, 0), Vector2(38, 13), SHADE, 0.0, 9.0)
	to.shape([Vector2(-7, 2), Vector2(-6, -20), Vector2(6, -20), Vector2(7, 2)], WOOD)
	for i in 4:
		var wide := 42.0 - i * 8.5
		var foot := -14.0 - i * 22.0
		for part: Array in [[Vector2(0, 4), tone.darkened(0.25), 1.0], [Vector2.ZERO, tone, 1.0], [Vector2(0, -11), Color(0.95, 0.98, 1.0), 0.62]]:
			var across: float = wide * part[2]
			var outline := range(9).map(func(k: int) -> Vector2: return part[0] + Vector2((k / 4.0 - 1.0) * across, foot + (k % 2) * 6.0 - absf(k - 4.0) * 1.5))
			to.shape(outline + [part[0] + Vector2(3, foot - wide * 0.95), part[0] + Vector2(-3, foot - wide * 0.95)], part[1], 0.1)


func _draw_snowman(to: Drawing) -> void:
	_draw_heap(to, Vector2.ZERO, 22, Color(0.94, 0.97, 1.0))
	_draw_heap(to, Vector2(0, -26), 15, Color(0.96, 0.98, 1.0))
	to.stroke([Vector2(-13, -28), Vector2(0, -25), Vector2(13, -28)], 5.0, Color("e0606a"))
	for x: float in [-5, 5]:
		to.egg(Vector2(x, -38), Vector2(1.8, 1.8), Color(0.15, 0.15, 0.25))
	to.shape([Vector2(-1, -35), Vector2(12, -32), Vector2(-1, -31)], Color("f59a3c"))


func _draw_cactus(to: Drawing, number: int) -> void:
	var tone := leaves.darkened(0.08 + number % 3 * 0.05)
	to.egg(Vector2(5, 0), Vector2(30, 10), SHADE, 0.0, 8.0)
	for side: float in [-1.0, 1.0]:
		var high := -34.0 - side * 9.0 - number * 2.0
		to.stroke([Vector2(0, high), Vector2(side * 18, high), Vector2(side * 25, high - 7), Vector2(side * 26, high - 26)], 13.0, tone.darkened(0.12))
		to.egg(Vector2(side * 26, high - 26), Vector2(6.5, 7), tone.darkened(0.12))
	to.box(Rect2(-12, -92, 24, 94), tone, 12.0, 0.1)
	for x: float in [-5, 3]:
		to.stroke([Vector2(x, -82), Vector2(x, -6)], 2.0, tone.lightened(0.22))
	if number % 2:
		_draw_flower(to, Vector2(2, -93), BRIGHT[0])


func _draw_palm(to: Drawing, number: int) -> void:
	var lean := 14.0 if number % 2 else -12.0
	if world == "sailing":
		# Palms need an island.
		to.egg(Vector2(0, 4), Vector2(66, 26), FOAM, 0.0, 5.0)
		to.egg(Vector2(0, 0), Vector2(58, 21), Color("e2c88e"), 0.06)
	to.egg(Vector2(8, 0), Vector2(30, 9), SHADE, 0.0, 9.0)
	var top := Vector2(lean, -96)
	to.stroke([Vector2(0, 2), Vector2(lean * 0.2, -35), Vector2(lean * 0.55, -68), top], 11.0, Color("a9794e"))
	for i in 5:
		var at := Vector2(lean * 0.2 * i * i / 5.0, -12 - i * 17)
		to.stroke([at - Vector2(5, 0), at + Vector2(5, -1)], 2.0, Color("87593a"))
	for i in 9:
		var way := Vector2.from_angle(PI * (0.02 + i * 0.12) + PI) * Vector2(1.0, 0.55)
		var tip := 54.0 - i % 2 * 7.0
		var frond := range(6).map(func(k: int) -> Vector2: return top + way * tip * k / 5.0 + Vector2(0, k * k * 1.35 * (0.5 + absf(way.x))))
		to.stroke(frond, 15.0, leaves.darkened(0.2 if i % 2 else 0.05), true)
	for x: float in [-6, 5]:
		to.egg(top + Vector2(x, 5), Vector2(5, 5), Color("7a4f30"), 0.2)


func _draw_lollipop(to: Drawing, number: int) -> void:
	var tone := BRIGHT[number]
	to.egg(Vector2(4, 0), Vector2(26, 8), SHADE, 0.0, 8.0)
	if number % 2:
		# A candy cane.
		var way := range(12).map(func(k: int) -> Vector2: return Vector2(-14, -66) + Vector2(16, 0).rotated(-k * PI / 10.0) if k < 11 else Vector2(-30, -56))
		way = [Vector2(2, 0), Vector2(2, -20), Vector2(2, -44)] + way
		to.stroke(way, 13.0, Color(1.0, 0.97, 0.95))
		for k in range(1, way.size() - 1, 2):
			to.stroke([way[k] + Vector2(-4, 3), way[k] + Vector2(4, -4)], 6.0, Color("f0647e"))
		return
	to.stroke([Vector2(0, 2), Vector2(0, -50)], 6.0, Color(1.0, 0.97, 0.95))
	to.egg(Vector2(0, -76), Vector2(33, 33), tone.darkened(0.15))
	to.egg(Vector2(0, -78), Vector2(31, 31), tone, 0.08)
	to.stroke(range(22).map(func(k: int) -> Vector2: return Vector2(0, -78) + Vector2.from_angle(k * 0.62) * k * 1.25), 5.0, Color(1, 1, 1, 0.75), true)


func _draw_coral(to: Drawing, number: int) -> void:
	var tone := BRIGHT[number]
	to.egg(Vector2(3, 0), Vector2(32, 10), SHADE, 0.0, 8.0)
	for i in 5:
		var lean := (i - 2) * 13.0
		var high := -78.0 + absf(i - 2) * 16.0
		var part := tone.darkened(0.16 * (i % 2))
		to.stroke([Vector2(lean * 0.2, 2), Vector2(lean * 0.7, high * 0.45), Vector2(lean * 1.1, high)], 12.0, part)
		to.egg(Vector2(lean * 1.1, high), Vector2(8, 8), part.lightened(0.12))


func _draw_rocks(to: Drawing, number: int) -> void:
	var rock := ground.darkened(0.12).lerp(Color(0.4, 0.36, 0.5), 0.25)
	to.egg(Vector2(8, 0), Vector2(46, 14), SHADE, 0.0, 10.0)
	for part: Vector3 in [Vector3(-22, 46, 15), Vector3(20, 60, 17), Vector3(-2, 88 - number * 6, 22)]:
		var tip := Vector2(part.x * 0.8 + 3, -part.y)
		var foot := Vector2(part.x, 3)
		to.shape([foot - Vector2(part.z, 0), tip - Vector2(part.z * 0.4, 0), tip + Vector2(part.z * 0.4, 4), foot + Vector2(part.z, 0)], rock.darkened(0.16))
		to.shape([foot - Vector2(part.z, 0), tip - Vector2(part.z * 0.4, 0), tip + Vector2(part.z * 0.05, 3), foot + Vector2(part.z * 0.1, 0)], rock.lightened(0.14))
	if world == "lava" and number % 2 == 0:
		to.egg(Vector2(2, 10 - 94 + number * 6), Vector2(9, 4), Color(1.0, 0.55, 0.16), 0.0, 5.0)
	elif world == "space" and number % 2:
		for x: float in [-9, 4, 15]:
			to.shape([Vector2(x - 6, 6), Vector2(x - 5, -16 - x), Vector2(x, -26 - x), Vector2(x + 5, -16 - x), Vector2(x + 6, 6)], BRIGHT[number].lerp(ground, 0.25), 0.2)
