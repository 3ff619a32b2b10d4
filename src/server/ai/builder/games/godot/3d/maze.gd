@tool
extends "res://parts/game_base.gd"
# Find everything in the maze, then the golden gate opens.

const Labyrinth := preload("res://parts/labyrinth.gd")
const CELL := 6.0
const WALL := 2.4

var maze: Labyrinth
var start_cell := Vector2i.ZERO
var gate: Node3D


func build() -> void:
	var size := clampi(Settings.LENGTH + level - 1, 4, 14)
	start_cell = Vector2i(size / 2, size - 1)
	maze = Labyrinth.new(size, start_cell, Vector2i.UP)
	_build_walls()
	var cells: Array = maze.open.keys()
	cells.erase(start_cell)
	cells.shuffle()
	var things := things_to_do()
	for i in mini(things.size(), cells.size()):
		add_item(things[i], place(cells[i]) + Vector3(0, 1.1, 0))
	cells.sort_custom(func(a: Vector2i, b: Vector2i) -> bool: return _far(a) > _far(b))
	var foes := comers()
	for i in mini(foes.size(), cells.size()):
		add_enemy(foes[i], place(cells[i * 2 % cells.size()]))
	_build_gate(Vector2i(size / 2, 0))


func start() -> void:
	set_camera(1.0, 17.0)
	show_help("%s, then run to the golden gate%s!" % [capital(task()),
			"" if enemies.is_empty() else ". Watch out for the %s" % names(hunters)],
			keys(walk_keys() + "   Shift: run   Mouse wheel: look closer"))


func play(delta: float) -> void:
	hud.points.text = tally(items.size())
	for enemy in enemies:
		if enemy.position.distance_to(enemy.goal) < 0.2:
			enemy.goal = place(_next_cell(enemy))
	if items or tasks:
		return
	if not gate.visible:
		gate.visible = true
		sounds.play("ready")
		hud.say("The golden gate is open!")
	gate.rotation.y += delta
	if near(gate.position).global_position.distance_to(gate.position) < 2.4:
		win("You %s, and found the way out." % task("done"))


# In the cells nearby.
func answer_places(count: int) -> Array:
	return maze.cells_near(cell_at(player.position), count).map(func(cell: Vector2i) -> Vector3: return place(cell) + Vector3(0, 1.1, 0))


func cell_at(at: Vector3) -> Vector2i:
	return start_cell + Vector2i(roundi(at.x / CELL), roundi(at.z / CELL))


# Where a cell lies: the hero starts in the middle of `start_cell`.
func place(cell: Vector2i) -> Vector3:
	return Vector3(cell.x - start_cell.x, 0, cell.y - start_cell.y) * CELL


# One star is enough to look at.
func keep_in() -> void:
	gate.visible = gate.visible and not fights


# A few steps further.
func another_place(home: Vector3) -> Vector3:
	var cell := start_cell + Vector2i(roundi(home.x / CELL), roundi(home.z / CELL))
	return place(maze.near(cell))


# Mostly straight on or somewhere new, seldom back.
func _next_cell(enemy: Enemy) -> Vector2i:
	var here := cell_at(enemy.position)
	var choices: Array = maze.open.get(here, [start_cell]).duplicate()
	if choices.size() > 1:
		choices.erase(enemy.get_meta("came_from", here))
	enemy.set_meta("came_from", here)
	return choices.pick_random()


func _far(cell: Vector2i) -> float:
	return Vector2(cell - start_cell).length()


func _build_walls() -> void:
	for wall in maze.walls():
		var way: Vector2i = wall[1]
		var at := place(wall[0]) + Vector3(way.x, 0, way.y) * CELL / 2.0
		var length := CELL + 0.8
		add_block(Vector3(length if way.x == 0 else 0.8, WALL, 0.8 if way.x == 0 else length), at, Settings.PAINT)
	for i in maze.size * 2:
		var side := -1.0 if i % 2 == 0 else 1.0
		add_scenery(Vector3(side * (maze.size * CELL / 2.0 + 4), 0, 3 - i * CELL / 2.0), i)


func _build_gate(cell: Vector2i) -> void:
	gate = Node3D.new()
	gate.position = place(cell)
	Shapes.add(gate, Shapes.ring(1.5, 1.9), Color.GOLD, Vector3(0, 1.9, 0), Vector3(90, 0, 0))
	var star := Things.item("star", Color.GOLD)
	star.position.y = 1.9
	gate.add_child(star)
	gate.visible = Engine.is_editor_hint()
	gate.set_meta("moves", true)
	add_child(gate)
