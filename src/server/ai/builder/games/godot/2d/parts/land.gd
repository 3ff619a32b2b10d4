@tool
extends Node2D
# The land as one sees it from above: what lies and grows on the ground, and what stands around the field. All of
# it is only there to look at, and has its own luck: the game finds the same places with it and without.

const Settings := preload("res://settings.gd")
const Brush := preload("res://parts/brush.gd")

const CELL := 700.0
const FRONT := 20.0
const SHADE := Color(0.05, 0.07, 0.2, 0.24)
const WOOD := Color(0.5, 0.35, 0.24)
const SNOW := Color(0.93, 0.96, 1.0)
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
	# Nothing here has a texture, and so the cheapest way to look one up is best.
	texture_filter = TEXTURE_FILTER_NEAREST


func cover(area: Rect2) -> void:
	for paint: Callable in [_paint_patches, _paint_growth]:
		var kinds: Array = range(5).map(func(_i: int) -> Mesh: return _painted(paint))
		for x in ceili(area.size.x / CELL):
			for y in ceili(area.size.y / CELL):
				add(kinds[(x * 2 + y * 3 + x * y) % 5], area.position + Vector2(x, y) * CELL)


# In groups, as trees grow. Who stands further below is nearer.
func plant(count: int, area: Rect2, is_free: Callable, paint := _paint_tall) -> void:
	var tall: Array = range(5).map(func(i: int) -> Mesh: return _painted(paint.bind(i)))
	var low: Array = range(5).map(func(i: int) -> Mesh: return _painted(paint_low.bind(i)))
	var spots: Dictionary = {}  # where there is room for one -> where it stands
	for i in int(count * Settings.TREES):
		var middle := area.position + area.size * Vector2(chance.randf(), chance.randf())
		for k in chance.randi_range(2, 5):
			var at := middle + Vector2(k * 48.0, 0).rotated(chance.randf() * TAU) * Vector2(1.0, 0.7)
			if is_free.call(at):
				spots[Vector2i(at / 64.0)] = Vector3(at.x, at.y, k)
	var all := spots.values()
	all.sort_custom(func(a: Vector3, b: Vector3) -> bool: return a.y < b.y)
	for spot: Vector3 in all:
		var thing := add((low if spot.z > 2 else tall)[chance.randi() % 5], Vector2(spot.x, spot.y))
		thing.scale = Vector2.ONE * chance.randf_range(0.8, 1.25)


# An edge of the field: a hedge, or a row of what else lies about in this world.
func edge(from: Vector2, to: Vector2) -> void:
	if from.distance_to(to) > CELL * 1.5:
		# What one does not see of a long one needs not be drawn.
		edge(from, from.lerp(to, 0.5))
		edge(from.lerp(to, 0.5), to)
		return
	var row := Brush.new()
	var is_hedge := world == "meadow"
	var count := roundi(from.distance_to(to) / (25.0 if is_hedge else 37.0))
	for i in count + 1:
		var at := from.lerp(to, i / float(count)) + Vector2(0, 14)
		if is_hedge:
			at += Vector2(chance.randf_range(-7, 7), chance.randf_range(-3, 3))
		_heap(row, at, 25.0 if is_hedge else 20.0 - i * 7 % 3, _edge_color(i))
		if is_hedge and i % 7 == 3:
			_flower(row, at - Vector2(4, 16), Color.WHITE)
	add(row.mesh())


# Trodden paths from side to side of a field.
func lead(field: Rect2) -> void:
	if world in ["sailing", "lava"]:
		return
	var paths := Brush.new()
	var turn := chance.randf() * TAU
	var sand := ground.lerp(Color("e2c493"), 0.4) if world == "meadow" else ground.lightened(0.16)
	paths.soft = 5.0
	for layer: Array in [[68.0, sand.darkened(0.09)], [52.0, sand]]:
		for end: Vector2 in [Vector2(field.size.x / 2.0, 0), Vector2(0, field.size.y / 2.0)]:
			paths.line(PackedVector2Array(range(31).map(func(k: int) -> Vector2:
				return end * (k / 15.0 - 1.0) * 1.02 + end.orthogonal().normalized() * (70.0 * sin(k * 0.35 + turn) + 60.0))), layer[0], layer[1])
	add(paths.mesh())


# What one only sees on a block: something that grows there, or a second step.
func adorn(block: Rect2, color: Color) -> void:
	if int(block.size.x) % 2 and Settings.TREES > 0:
		# In the sea the block itself is the island.
		var paint := _palm if world == "sailing" else _paint_tall
		add(_painted(paint.bind(int(block.size.y) % 5)), block.get_center() + Vector2(0, 12)).scale *= 0.8
	else:
		raise([Rect2(block.position + Vector2(0.2 * block.size.x, -4), block.size * Vector2(0.6, 0.7))], color.lightened(0.12))


# A round place to fight in.
func mark_arena(size: float) -> void:
	var place := Brush.new()
	var round := Vector2(1.0, 0.86)
	place.egg(Vector2.ZERO, round * size, Color(ground.lightened(0.35), 0.4))
	place.frame = Transform2D(0.0, round, 0.0, Vector2.ZERO)
	for half: float in [0.0, PI]:
		place.arc(Vector2.ZERO, size * 0.6, half, half + PI, 9.0, ground.lightened(0.2))
	place.frame = Transform2D.IDENTITY
	for i in 44:
		var color := Settings.PAINT if i % 4 == 0 else _edge_color(i).lerp(Color(0.72, 0.7, 0.68), 0.5)
		_heap(place, Vector2.from_angle(i * TAU / 44.0 - PI / 2.0) * round * size, 15.0 - i * 3 % 4, color)
	add(place.mesh())


# A lane of a road with its pavement, a zebra crossing, and dashes to the lane below.
func pave(lane: Rect2, color: Color, goes_on: bool) -> void:
	var road := Brush.new()
	road.area(lane.grow_individual(0, 1, 0, 1), color)
	for y: float in [lane.position.y - 20] if goes_on else [lane.position.y - 20, lane.end.y]:
		road.area(Rect2(lane.position.x, y, lane.size.x, 20), Color("cfcac0"))
	for i in 12 if goes_on else 0:
		road.area(Rect2(lane.position.x + 40 + i * 150, lane.end.y - 3, 70, 6), Color(1, 1, 1, 0.8))
	for i in 4:
		road.area(Rect2(-55, lane.position.y + 9 + i * lane.size.y / 4.0, 110, 13), Color(1, 1, 1, 0.85))
	add(road.mesh())


# The golden field, where one wants to get: ripe corn, in beds 300 pixels wide.
func ripen(area: Rect2) -> void:
	var bed := Brush.new()
	var gold := Color("ffcf4a")
	bed.box(Rect2(0, 0, 300, area.size.y), 0.0, gold.lightened(0.15), gold)
	for y in range(34, int(area.size.y), 30):
		for x in range(8, 300, 19):
			var tip := Vector2(x + chance.randf_range(-4, 4), y - 24 + chance.randf_range(-4, 4))
			bed.line(PackedVector2Array([Vector2(x, y), tip]), 2.5, gold.darkened(0.22))
			bed.egg(tip, Vector2(3.6, 8), gold.lightened(0.45), gold.darkened(0.1))
	var mesh := bed.mesh()
	for i in int(area.size.x / 300.0):
		add(mesh, area.position + Vector2(i * 300.0, 0))


# Who looks on, row behind row.
func seat(area: Rect2) -> void:
	var stand := Brush.new()
	var grey := Color(0.45, 0.47, 0.58)
	var rows := maxi(1, roundi(area.size.y / 27.0))
	stand.box(area.grow(6.0), 8.0, grey)
	for row in rows:
		for i in int(area.size.x / 30.0):
			var at := area.position + Vector2(18.0 + i * 30.0 - row % 2 * 9.0, (row + 0.75) * area.size.y / rows)
			at += Vector2(chance.randf_range(-3, 3), chance.randf_range(-2, 2))
			stand.egg(at + Vector2(0, 9), Vector2(12, 9), BRIGHT[chance.randi() % 5].lerp(grey, 0.4))
			stand.egg(at - Vector2(0, 5), Vector2(8.5, 8.5), [Color("d9b08c"), Color("b6815a"), Color("805336")][chance.randi() % 3])
			stand.soft = 0.0
			stand.egg(at - Vector2(0, 10), Vector2(8, 4.5), WOOD.darkened(chance.randf_range(0.0, 0.5)))
			stand.soft = 1.1
	add(stand.mesh())


# Blocks and walls, with a front and a lit top. Where they meet they are one.
func raise(places: Array, color: Color) -> void:
	# What is far from the others needs not be drawn with them.
	var near: Dictionary = {}
	for place: Rect2 in places:
		near.get_or_add(Vector2i(place.get_center() / CELL), []).append(place)
	# Many shadows side by side are one, and nowhere darker.
	var shade := SHADE if places.size() == 1 else ground.lerp(Color(SHADE, 1.0), SHADE.a)
	for part in 4:
		for group: Array in near.values():
			var all := Brush.new()
			all.soft = 9.0 if part == 0 else 1.1
			for place: Rect2 in group:
				match part:
					0:
						all.box(Rect2(place.position + Vector2(6, FRONT), place.size), 7.0, shade)
					1:
						all.box(place.grow_side(SIDE_BOTTOM, FRONT), 7.0, color.darkened(0.26), color.darkened(0.36))
					2:
						all.box(place, 7.0, color.lightened(0.24))
					3:
						all.box(place.grow(-4.0), 5.0, color.lightened(0.06))
			add(all.mesh())


func add(mesh: Mesh, at := Vector2.ZERO) -> MeshInstance2D:
	var part := MeshInstance2D.new()
	part.mesh = mesh
	part.position = at
	add_child(part)
	return part


func _painted(paint: Callable) -> Mesh:
	var brush := Brush.new()
	paint.call(brush)
	return brush.mesh()


# ---- What lies on the ground ----

func _paint_patches(to: Brush) -> void:
	to.soft = 14.0
	for i in 4:
		var wide := chance.randf_range(60.0, 180.0)
		var turn := chance.randf() * TAU
		var at := Vector2(chance.randf(), chance.randf()) * CELL
		to.fill(PackedVector2Array(range(28).map(func(k: int) -> Vector2:
			var way := k * TAU / 28.0
			var far := 1.0 + 0.2 * sin(way * 2.0 + turn) + 0.12 * sin(way * 3.0 - turn * 2.0)
			return at + Vector2.from_angle(way) * far * wide * Vector2(1.0, 0.62))), ground.lightened(0.08) if i < 3 else ground.darkened(0.035))


func _paint_growth(to: Brush) -> void:
	for i in 3 if Settings.WEATHER == "rain" else 0:
		var puddle := Vector2(chance.randf(), chance.randf()) * CELL
		var wide := chance.randf_range(24.0, 60.0)
		to.egg(puddle, Vector2(wide, wide * 0.42), ground.lerp(Color("7fb2d8"), 0.45), ground.lerp(Color("a9d3ee"), 0.6))
		to.egg(puddle + Vector2(-wide * 0.3, -wide * 0.12), Vector2(wide * 0.3, wide * 0.07), Color(1, 1, 1, 0.35))
	for i in 10:
		var at := Vector2(chance.randf(), chance.randf()) * CELL
		var color := BRIGHT[chance.randi() % BRIGHT.size()].lerp(Color.WHITE, 0.3)
		for k in chance.randi_range(3, 6):
			var spot := at + Vector2(chance.randf_range(-60, 60), chance.randf_range(-36, 36))
			match world:
				"meadow":
					if i % 2 and k % 2:
						_flower(to, spot, color if i % 4 == 1 else Color.WHITE)
					elif absf(leaves.h - 0.33) > 0.12:
						# What has fallen from the trees.
						to.egg(spot, Vector2(5, 3), leaves.lightened(0.1 * (k % 3)))
					else:
						_tuft(to, spot)
				"snow":
					if k % 3 == 0:
						_heap(to, spot, chance.randf_range(5, 9), SNOW)
					else:
						to.egg(spot, Vector2(chance.randf_range(8, 22), 2.5), Color(1, 1, 1, 0.55))
				"desert", "beach", "water":
					if k == 0 and i % 2:
						_found(to, spot, color)
					elif k < 3:
						_ripple(to, at + Vector2(0, k * 11.0), chance.randf_range(24, 46), -6.0, ground.darkened(0.1))
				"candy":
					var way := Vector2.from_angle(chance.randf() * PI) * 5.0
					to.line(PackedVector2Array([spot - way, spot + way]), 4.5, color)
				"space":
					if k == 0:
						_crater(to, at, chance.randf_range(12, 46))
					elif k > 2:
						_heap(to, spot + Vector2(0, 40), chance.randf_range(3, 7), ground.lightened(0.1))
				"lava":
					if k == 0 and i % 2:
						_crack(to, at)
					elif k > 2:
						_heap(to, spot, chance.randf_range(3, 8), ground.lightened(0.12))
				"sailing":
					if k < 3:
						_ripple(to, spot, chance.randf_range(12, 34), 4.0, FOAM)


func _tuft(to: Brush, at: Vector2) -> void:
	var color := ground.darkened(0.17) if chance.randf() < 0.7 else ground.lightened(0.2)
	var high := chance.randf_range(10.0, 17.0)
	to.soft = 0.0
	for lean: float in [-0.55, 0.0, 0.5]:
		var foot := at + Vector2(lean * 7.0, 0)
		to.fill(PackedVector2Array([foot - Vector2(2.3, 0), foot + Vector2(lean * high, -high * (1.0 - absf(lean) * 0.4)), foot + Vector2(2.3, 0)]), color)
	to.soft = 1.1


func _flower(to: Brush, at: Vector2, petals: Color) -> void:
	to.fill(PackedVector2Array(range(10).map(func(k: int) -> Vector2: return at + Vector2.from_angle(k * TAU / 10.0) * (7.4 if k % 2 else 3.4))), petals)
	to.egg(at, Vector2(2.6, 2.6), Color("ffc23c"))


# In the sand, or a wave.
func _ripple(to: Brush, at: Vector2, wide: float, high: float, color: Color) -> void:
	for side: float in [-1.0, 1.0]:
		to.line(PackedVector2Array(range(4).map(func(k: int) -> Vector2: return at + Vector2(side * k * wide / 3.0, high * cos(k / 3.0 * PI / 2.0)))), 4.0, color, 0.6)


# A starfish on the beach, and a pebble in the desert.
func _found(to: Brush, at: Vector2, color: Color) -> void:
	if world == "desert":
		_heap(to, at, 9.0, ground.darkened(0.12))
		return
	to.fill(PackedVector2Array(range(10).map(func(k: int) -> Vector2: return at + Vector2.from_angle(k * TAU / 10.0) * (11.0 if k % 2 else 5.0))), color, color.darkened(0.12))


func _crater(to: Brush, at: Vector2, size: float) -> void:
	to.egg(at, Vector2(size, size * 0.6), ground.lightened(0.17), ground.lightened(0.1))
	to.egg(at + Vector2(0, -size * 0.03), Vector2(size * 0.82, size * 0.46), ground.darkened(0.28), ground.darkened(0.06))


func _crack(to: Brush, at: Vector2) -> void:
	for turn: float in [0.2, 2.4, 4.3]:
		var way := PackedVector2Array([at])
		for k in 5:
			way.append(way[-1] + Vector2.from_angle(turn + chance.randf_range(-0.6, 0.6)) * Vector2(26, 17))
		to.line(way, 15.0, Color(0.75, 0.2, 0.08, 0.45), 4.0)
		to.line(way, 6.0, Color(0.95, 0.5, 0.2, 0.85), 1.0)


# Something round that lies there: a stone, snow, a part of a hedge, a sweet.
func _heap(to: Brush, at: Vector2, size: float, color: Color) -> void:
	to.glow(at + Vector2(size * 0.15, 0), Vector2(size * 1.6, size * 0.75), Color(SHADE, 0.45))
	to.egg(at - Vector2(0, size * 0.4), Vector2(size, size * 0.85), color.darkened(0.22))
	to.egg(at - Vector2(0, size * 0.58), Vector2(size * 0.94, size * 0.7), color.lightened(0.12), color.darkened(0.08))
	if size > 8.0:
		to.soft = 0.0
		to.egg(at - Vector2(size * 0.3, size * 0.85), Vector2(size * 0.32, size * 0.17), color.lightened(0.28))
		to.soft = 1.1


func _edge_color(i: int) -> Color:
	match world:
		"meadow":
			return leaves.darkened(0.04 + i * 7 % 3 * 0.04)
		"snow":
			return SNOW.darkened(i % 3 * 0.02)
		"candy":
			return BRIGHT[i * 7 % BRIGHT.size()]
		"water":
			return BRIGHT[i * 7 % BRIGHT.size()].lerp(ground, 0.4)
		"sailing":
			return Color.WHITE if i % 2 else Color("e85a50")
	return ground.darkened(0.1 + i * 7 % 4 * 0.04).lerp(Color(0.5, 0.45, 0.45), 0.25)


# ---- What stands around the field ----

func _paint_tall(to: Brush, number: int) -> void:
	to.glow(Vector2(6, 0), Vector2(62, 22), Color(SHADE, 0.42))
	match world:
		"snow":
			_fir(to, number)
		"desert":
			_cactus(to, number)
		"beach":
			_palm(to, number)
		"sailing":
			to.egg(Vector2(0, 4), Vector2(70, 29), FOAM)
			to.egg(Vector2.ZERO, Vector2(58, 21), Color("ecd49c"), Color("d4b478"))
			_palm(to, number)
		"candy":
			_sweet(to, number)
		"water":
			_coral(to, number)
		"space", "lava":
			_rocks(to, number)
		_:
			_tree(to, number)


func paint_low(to: Brush, number: int) -> void:
	var size := 22.0 - number % 3 * 4.0
	if world == "meadow" and number < 4:
		for at: Vector2 in [Vector2(-16, -4), Vector2(16, -4), Vector2(0, 0)]:
			_heap(to, at, size - absf(at.x) * 0.2, leaves.darkened(0.05 * number))
	elif world == "snow" and number == 2:
		_snowman(to)
	elif world == "candy":
		_heap(to, Vector2.ZERO, size, BRIGHT[number])
	elif world == "space" and number % 2:
		_crystals(to, BRIGHT[number])
	else:
		_heap(to, Vector2(size * 0.9, -3), size * 0.6, _edge_color(number + 1))
		_heap(to, Vector2.ZERO, size, _edge_color(number))


func _tree(to: Brush, number: int) -> void:
	to.fill(PackedVector2Array([Vector2(-11, 3), Vector2(-6, -44), Vector2(6, -44), Vector2(12, 3)]), WOOD.darkened(0.2), WOOD)
	var tone := Color.from_hsv(leaves.h, leaves.s, leaves.v * (0.9 + number % 3 * 0.06))
	var lobes: Array = [Vector3(-27, -52, 25), Vector3(27, -54, 26), Vector3(0, -46, 27), Vector3(-17, -78, 25), Vector3(17, -80, 24), Vector3(0, -94, 22)]
	for lobe: Vector3 in lobes.slice(0, 5):
		to.egg(Vector2(lobe.x, lobe.y + 5), Vector2(lobe.z + 2, lobe.z), tone.darkened(0.28))
	for lobe: Vector3 in lobes:
		to.egg(Vector2(lobe.x, lobe.y) + Vector2(chance.randf_range(-3, 3), chance.randf_range(-3, 3)), Vector2(lobe.z, lobe.z * 0.94), tone.lightened(0.12), tone.darkened(0.12))
	to.soft = 0.0
	for at: Vector2 in [Vector2(-24, -68), Vector2(-6, -100), Vector2(14, -76), Vector2(-2, -56)]:
		to.egg(at, Vector2(9, 5), tone.lightened(0.22))


func _fir(to: Brush, number: int) -> void:
	var tone := Color("3a7d68").lightened(number % 3 * 0.05)
	to.box(Rect2(-7, -24, 14, 27), 3.0, WOOD.darkened(0.2), WOOD)
	for i in 4:
		var wide := 42.0 - i * 8.5
		var foot := -14.0 - i * 22.0
		for part: Array in [[4.0, tone.darkened(0.25), 1.0], [0.0, tone, 1.0], [-11.0, SNOW, 0.62]]:
			var outline := PackedVector2Array([Vector2(-3, part[0] + foot - wide * 0.95), Vector2(3, part[0] + foot - wide * 0.95)])
			for k in 9:
				outline.append(Vector2((1.0 - k / 4.0) * wide * part[2], part[0] + foot + k % 2 * 6.0 - absf(k - 4.0) * 1.5))
			to.fill(outline, part[1].lightened(0.06), part[1])


func _snowman(to: Brush) -> void:
	_heap(to, Vector2.ZERO, 22, SNOW)
	_heap(to, Vector2(0, -26), 15, SNOW)
	to.line(PackedVector2Array([Vector2(-13, -28), Vector2(0, -25), Vector2(13, -28)]), 5.0, Color("e0606a"))
	for x: float in [-5, 5]:
		to.egg(Vector2(x, -38), Vector2(1.8, 1.8), Color(0.15, 0.15, 0.25))
	to.fill(PackedVector2Array([Vector2(-1, -35), Vector2(12, -32), Vector2(-1, -31)]), Color("f59a3c"))


func _cactus(to: Brush, number: int) -> void:
	var tone := leaves.darkened(0.08 + number % 3 * 0.05)
	for side: float in [-1.0, 1.0]:
		var high := -34.0 - side * 9.0 - number * 2.0
		to.line(PackedVector2Array([Vector2(0, high), Vector2(side * 18, high), Vector2(side * 25, high - 7), Vector2(side * 26, high - 26)]), 13.0, tone.darkened(0.12))
		to.egg(Vector2(side * 26, high - 26), Vector2(6.5, 7), tone.darkened(0.12))
	to.box(Rect2(-12, -92, 24, 94), 12.0, tone.lightened(0.1), tone.darkened(0.1))
	for x: float in [-5, 3]:
		to.line(PackedVector2Array([Vector2(x, -82), Vector2(x, -6)]), 2.0, tone.lightened(0.22))
	if number % 2:
		_flower(to, Vector2(2, -93), BRIGHT[0])


func _palm(to: Brush, number: int) -> void:
	var lean := 14.0 if number % 2 else -12.0
	var top := Vector2(lean, -96)
	to.line(PackedVector2Array([Vector2(0, 2), Vector2(lean * 0.2, -35), Vector2(lean * 0.55, -68), top]), 13.0, Color("a9794e"), 9.0)
	for i in 5:
		var at := Vector2(lean * 0.2 * i * i / 5.0, -12 - i * 17)
		to.line(PackedVector2Array([at - Vector2(5, 0), at + Vector2(5, -1)]), 2.0, Color("87593a"))
	for i in 9:
		var way := Vector2.from_angle(PI * (0.02 + i * 0.12) + PI) * Vector2(1.0, 0.55) * (54.0 - i % 2 * 7.0)
		var frond := PackedVector2Array(range(6).map(func(k: int) -> Vector2: return top + way * k / 5.0 + Vector2(0, k * k * 1.35 * (0.5 + absf(way.x) / 54.0))))
		to.line(frond, 15.0, leaves.darkened(0.2 if i % 2 else 0.05), 2.0)
	for x: float in [-6, 5]:
		to.egg(top + Vector2(x, 5), Vector2(5, 5), Color("7a4f30"))


# A lollipop or a candy cane.
func _sweet(to: Brush, number: int) -> void:
	if number % 2:
		var way := PackedVector2Array([Vector2(2, 0), Vector2(2, -20), Vector2(2, -44)])
		for k in 11:
			way.append(Vector2(-14, -66) + Vector2(16, 0).rotated(-k * PI / 10.0))
		way.append(Vector2(-30, -56))
		to.line(way, 13.0, Color(1.0, 0.97, 0.95))
		for k in range(1, way.size() - 1, 2):
			to.line(PackedVector2Array([way[k] + Vector2(-4, 3), way[k] + Vector2(4, -4)]), 6.0, Color("f0647e"))
		return
	to.line(PackedVector2Array([Vector2(0, 2), Vector2(0, -50)]), 6.0, Color(1.0, 0.97, 0.95))
	to.egg(Vector2(0, -76), Vector2(33, 33), BRIGHT[number].darkened(0.15))
	to.egg(Vector2(0, -78), Vector2(31, 31), BRIGHT[number].lightened(0.1), BRIGHT[number])
	to.line(PackedVector2Array(range(22).map(func(k: int) -> Vector2: return Vector2(0, -78) + Vector2.from_angle(k * 0.62) * k * 1.25)), 3.0, Color(1, 1, 1, 0.75), 6.0)


func _coral(to: Brush, number: int) -> void:
	for i in 5:
		var lean := (i - 2) * 13.0
		var high := -78.0 + absf(i - 2) * 16.0
		var part := BRIGHT[number].darkened(0.16 * (i % 2))
		to.line(PackedVector2Array([Vector2(lean * 0.2, 2), Vector2(lean * 0.7, high * 0.45), Vector2(lean * 1.1, high)]), 13.0, part, 10.0)
		to.egg(Vector2(lean * 1.1, high), Vector2(8, 8), part.lightened(0.12))


func _rocks(to: Brush, number: int) -> void:
	var rock := ground.darkened(0.12).lerp(Color(0.4, 0.36, 0.5), 0.25)
	for part: Vector3 in [Vector3(-22, 46, 15), Vector3(20, 60, 17), Vector3(-2, 88 - number * 6, 22)]:
		var tip := Vector2(part.x * 0.8 + 3, -part.y)
		var foot := Vector2(part.x, 3)
		to.fill(PackedVector2Array([foot - Vector2(part.z, 0), tip - Vector2(part.z * 0.4, 0), tip + Vector2(part.z * 0.4, 4), foot + Vector2(part.z, 0)]), rock.darkened(0.1), rock.darkened(0.25))
		to.fill(PackedVector2Array([foot - Vector2(part.z, 0), tip - Vector2(part.z * 0.4, 0), tip + Vector2(part.z * 0.05, 3), foot + Vector2(part.z * 0.1, 0)]), rock.lightened(0.22), rock.lightened(0.05))
	if world == "lava" and number % 2 == 0:
		to.glow(Vector2(2, 10 - 94 + number * 6), Vector2(22, 14), Color(1.0, 0.55, 0.16))
	elif world == "space" and number % 2:
		_crystals(to, BRIGHT[number])


func _crystals(to: Brush, color: Color) -> void:
	color = color.lerp(ground, 0.4)
	to.glow(Vector2(3, -8), Vector2(34, 26), Color(color, 0.35))
	for x: float in [-9, 4, 15]:
		to.fill(PackedVector2Array([Vector2(x - 6, 6), Vector2(x - 5, -16 - x), Vector2(x, -26 - x), Vector2(x + 5, -16 - x), Vector2(x + 6, 6)]), color.lightened(0.25), color.darkened(0.1))
