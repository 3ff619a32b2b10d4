@tool
extends "res://parts/game_base.gd"
# Find everything in the maze, then the golden gate opens.

const CELL := 170.0
const WAYS: Array[Vector2i] = [Vector2i.UP, Vector2i.RIGHT, Vector2i.DOWN, Vector2i.LEFT]

var size := 0
var open: Dictionary = {}  # cell -> the cells that one can walk to from there
var gate: Node2D


func build() -> void:
	size = clampi(Settings.LENGTH + level - 1, 4, 14)
	add_block(Rect2(-CELL * 4, -CELL * 4, CELL * (size + 8), CELL * (size + 8)), Settings.GROUND, false)
	_dig()
	for cell: Vector2i in open:
		for way in WAYS:
			var shared := _inside(cell + way) and (way == Vector2i.UP or way == Vector2i.LEFT)
			if not open[cell].has(cell + way) and not shared:
				var middle := place(cell) + Vector2(way) * CELL / 2.0
				var wall := Vector2(CELL + 16, 16) if way.x == 0 else Vector2(16, CELL + 16)
				add_block(Rect2(middle - wall / 2.0, wall), Settings.PAINT)
	var cells: Array = open.keys()
	cells.erase(Vector2i.ZERO)
	cells.shuffle()
	for i in mini(Settings.ITEMS, cells.size()):
		add_item(place(cells[i]))
	for i in Settings.ENEMIES:
		var enemy := add_enemy(place(cells[-1 - i]))
		enemy.set_meta("goal", cells[-1 - i])
	gate = Looks.make({"shape": "star", "color": "ffcc33"})
	gate.position = place(Vector2i(size - 1, size - 1))
	gate.scale = Vector2.ONE * 1.8
	gate.visible = false
	add_child(gate)


func start() -> void:
	player.set_spawn(place(Vector2i.ZERO))
	hud.show_help("Find %d %s, then run to the golden gate!" % [items.size(), Settings.ITEM.plural], "WASD or arrows: walk")


func play(delta: float) -> void:
	hud.points.text = "%s: %d of %d" % [Settings.ITEM.plural.capitalize(), score, score + items.size()]
	for enemy in enemies:
		var here: Vector2i = enemy.get_meta("goal")
		walk(enemy, place(here), delta)
		if enemy.position.distance_to(place(here)) < 4.0:
			enemy.set_meta("goal", open[here].pick_random())
	if items.is_empty() and not gate.visible:
		gate.visible = true
		sounds.play("ready")
		hud.say("The golden gate is open! Run to the far corner.")
	if gate.visible and player.position.distance_to(gate.position) < 60.0:
		win("You found the way out with all %d %s." % [score, Settings.ITEM.plural])


func place(cell: Vector2i) -> Vector2:
	return Vector2(cell) * CELL


# Digs from cell to cell and turns back where everything is dug, then opens some more walls. It begins
# to the right.
func _dig() -> void:
	var path: Array[Vector2i] = [Vector2i.ZERO]
	open = {Vector2i.ZERO: []}
	while not path.is_empty():
		var here: Vector2i = path.back()
		var fresh: Array[Vector2i] = []
		for way in WAYS:
			if _inside(here + way) and not open.has(here + way):
				fresh.append(here + way)
		if fresh.is_empty():
			path.pop_back()
			continue
		var next: Vector2i = Vector2i.RIGHT if open.size() == 1 else fresh.pick_random()
		open[next] = []
		_join(here, next)
		path.append(next)
	for i in size:
		var cell := Vector2i(randi() % (size - 1), randi() % size)
		if not open[cell].has(cell + Vector2i.RIGHT):
			_join(cell, cell + Vector2i.RIGHT)


func _join(a: Vector2i, b: Vector2i) -> void:
	open[a].append(b)
	open[b].append(a)


func _inside(cell: Vector2i) -> bool:
	return cell.x >= 0 and cell.y >= 0 and cell.x < size and cell.y < size
