@tool
extends RefCounted
# The ways through a maze of square cells.

const WAYS: Array[Vector2i] = [Vector2i.UP, Vector2i.RIGHT, Vector2i.DOWN, Vector2i.LEFT]

var size: int
var open: Dictionary = {}  # cell -> the cells that one can walk to from there


# Digs from cell to cell, first in the direction `first`, and turns back where everything is dug. Then
# it opens some more walls, so that there is always a way around an enemy.
func _init(cells: int, start: Vector2i, first: Vector2i) -> void:
	size = cells
	open[start] = []
	var path: Array[Vector2i] = [start]
	while not path.is_empty():
		var here: Vector2i = path.back()
		var fresh: Array[Vector2i] = []
		for way in WAYS:
			if is_inside(here + way) and not open.has(here + way):
				fresh.append(here + way)
		if fresh.is_empty():
			path.pop_back()
			continue
		var next: Vector2i = here + first if open.size() == 1 else fresh.pick_random()
		open[next] = []
		_join(here, next)
		path.append(next)
	for i in size * 2:
		var cell := Vector2i(randi() % size, randi() % size)
		var other: Vector2i = cell + WAYS.pick_random()
		if is_inside(other) and not open[cell].has(other):
			_join(cell, other)


func is_inside(cell: Vector2i) -> bool:
	return cell.x >= 0 and cell.y >= 0 and cell.x < size and cell.y < size


# Where one is after a few steps.
func near(cell: Vector2i) -> Vector2i:
	for i in 3:
		cell = open[cell].pick_random()
	return cell


# Each wall once, as its cell and the side where it stands.
func walls() -> Array[Array]:
	var found: Array[Array] = []
	for cell: Vector2i in open:
		for way in WAYS:
			var shared := is_inside(cell + way) and (way == Vector2i.UP or way == Vector2i.LEFT)
			if not shared and not open[cell].has(cell + way):
				found.append([cell, way])
	return found


# So many cells that no way from here to one of them leads through another.
func cells_near(here: Vector2i, count: int) -> Array:
	var seen: Array = [here]
	var ends: Array = [here]
	while ends.size() < count:
		var ways := ends.filter(func(cell: Vector2i) -> bool: return open[cell].any(func(next: Vector2i) -> bool: return next not in seen))
		if ways.is_empty():
			break
		ends.erase(ways[0])
		for next: Vector2i in open[ways[0]]:
			if next not in seen:
				seen.append(next)
				ends.append(next)
	return (ends + open.keys()).slice(0, count)


func _join(a: Vector2i, b: Vector2i) -> void:
	open[a].append(b)
	open[b].append(a)
