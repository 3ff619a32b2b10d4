@tool
extends "res://parts/game_base.gd"
# Find everything in the maze, then the golden gate opens.

const CELL := 6.0
const WALL := 2.4
const WAYS: Array[Vector2i] = [Vector2i.UP, Vector2i.RIGHT, Vector2i.DOWN, Vector2i.LEFT]

var size := 0
var open: Dictionary = {}  # cell -> the cells that one can walk to from there
var start_cell := Vector2i.ZERO
var gate: Node3D


func build() -> void:
	size = clampi(Settings.LENGTH + level - 1, 4, 14)
	start_cell = Vector2i(size / 2, size - 1)
	_dig()
	_build_walls()
	var cells: Array = open.keys()
	cells.erase(start_cell)
	cells.shuffle()
	for i in mini(Settings.ITEMS, cells.size()):
		add_item(place(cells[i]) + Vector3(0, 1.1, 0))
	cells.sort_custom(func(a: Vector2i, b: Vector2i) -> bool: return _far(a) > _far(b))
	for i in mini(Settings.ENEMIES, cells.size()):
		add_enemy(place(cells[i * 2 % cells.size()]))
	_build_gate(Vector2i(size / 2, 0))


func start() -> void:
	set_camera(1.0, 17.0)
	hud.show_help("Find %d %s, then run to the golden gate%s!" % [items.size(), Settings.ITEM.plural,
			"" if Settings.ENEMIES == 0 else ". Watch out for the %s" % Settings.ENEMY.plural],
			"WASD or arrows: walk   Shift: run   Mouse wheel: look closer")


func play(delta: float) -> void:
	hud.points.text = "%s: %d of %d" % [Settings.ITEM.plural.capitalize(), score, score + items.size()]
	for enemy in enemies:
		if enemy.position.distance_to(enemy.goal) < 0.2:
			enemy.goal = place(_next_cell(enemy))
	if not items.is_empty():
		return
	if not gate.visible:
		gate.visible = true
		sounds.play("ready")
		hud.say("The golden gate is open!")
	gate.rotation.y += delta
	if player.global_position.distance_to(gate.position) < 2.4:
		win("You found the way out with all %d %s." % [score, Settings.ITEM.plural])


# Where a cell lies: the hero starts in the middle of `start_cell`.
func place(cell: Vector2i) -> Vector3:
	return Vector3(cell.x - start_cell.x, 0, cell.y - start_cell.y) * CELL


# Mostly straight on or somewhere new, seldom back.
func _next_cell(enemy: Enemy) -> Vector2i:
	var here := start_cell + Vector2i(roundi(enemy.position.x / CELL), roundi(enemy.position.z / CELL))
	var choices: Array = open.get(here, [start_cell]).duplicate()
	if choices.size() > 1:
		choices.erase(enemy.get_meta("came_from", here))
	enemy.set_meta("came_from", here)
	return choices.pick_random()


func _far(cell: Vector2i) -> float:
	return Vector2(cell - start_cell).length()


# Digs from cell to cell and turns back where everything is dug, then opens some more walls, so that
# there is always a way around an enemy.
func _dig() -> void:
	var path: Array[Vector2i] = [start_cell]
	open = {start_cell: []}
	while not path.is_empty():
		var here: Vector2i = path.back()
		var fresh: Array[Vector2i] = []
		for way in WAYS:
			if _inside(here + way) and not open.has(here + way):
				fresh.append(here + way)
		if fresh.is_empty():
			path.pop_back()
			continue
		var next: Vector2i = here + Vector2i.UP if here == start_cell and open.size() == 1 else fresh.pick_random()
		open[next] = []
		_join(here, next)
		path.append(next)
	for i in size * 2:
		var cell := Vector2i(randi() % size, randi() % size)
		var other: Vector2i = cell + WAYS.pick_random()
		if _inside(other) and not open[cell].has(other):
			_join(cell, other)


func _join(a: Vector2i, b: Vector2i) -> void:
	open[a].append(b)
	open[b].append(a)


func _inside(cell: Vector2i) -> bool:
	return cell.x >= 0 and cell.y >= 0 and cell.x < size and cell.y < size


func _build_walls() -> void:
	var color := Settings.PAINT
	for cell: Vector2i in open:
		for way in WAYS:
			var shared := _inside(cell + way)
			if open[cell].has(cell + way) or (shared and (way == Vector2i.UP or way == Vector2i.LEFT)):
				continue
			var at := place(cell) + Vector3(way.x, 0, way.y) * CELL / 2.0
			var length := CELL + 0.8
			add_block(Vector3(length if way.x == 0 else 0.8, WALL, 0.8 if way.x == 0 else length), at, color)
	for i in size * 2:
		var side := -1.0 if i % 2 == 0 else 1.0
		add_scenery(Vector3(side * (size * CELL / 2.0 + 4), 0, 3 - i * CELL / 2.0), i)


func _build_gate(cell: Vector2i) -> void:
	gate = Node3D.new()
	gate.position = place(cell)
	Shapes.add(gate, Shapes.ring(1.5, 1.9), Color.GOLD, Vector3(0, 1.9, 0), Vector3(90, 0, 0))
	var star := Things.item("star", Color.GOLD)
	star.position.y = 1.9
	gate.add_child(star)
	gate.visible = Engine.is_editor_hint()
	add_child(gate)
