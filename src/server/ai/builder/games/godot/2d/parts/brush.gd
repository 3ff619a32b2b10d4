@tool
extends RefCounted
# Paints many shapes as one: they are soft at their edges, and together no more work than a single one.

## How wide the edges fade; 0 for tiny things, where nobody sees it.
var soft := 1.1
## What one looks at is round with more corners than what only stands around.
var fine := 1.0
## Where it is more than 0, all gets so much bigger and has the colour of ink: what is painted over it has an outline.
var edge := 0.0
var ink := Color.BLACK
## Where, how big and how turned all is that is painted next.
var frame := Transform2D.IDENTITY
var points := PackedVector2Array()
var colors := PackedColorArray()
var corners := PackedInt32Array()


# Its colour may be another one at its foot.
func fill(outline: PackedVector2Array, color: Color, foot := color) -> void:
	_fill(outline, Geometry2D.triangulate_polygon(outline), color, foot)


# One without a dent.
func _fill_round(outline: PackedVector2Array, color: Color, foot: Color) -> void:
	var inner := PackedInt32Array()
	for i in range(2, outline.size()):
		inner.append_array([0, i - 1, i])
	_fill(outline, inner, color, foot)


func _fill(outline: PackedVector2Array, inner: PackedInt32Array, color: Color, foot: Color) -> void:
	var count := outline.size()
	var first := points.size()
	if edge:
		color = ink
		foot = ink
	var top := INF
	var end := -INF
	for point in outline:
		top = minf(top, point.y)
		end = maxf(end, point.y)
	for point in outline:
		colors.append(color.lerp(foot, (point.y - top) / maxf(end - top, 0.1)))
	for i in count if soft > 0.0 else 0:
		colors.append(Color(colors[first + i], 0.0))
	for corner in inner:
		corners.append(first + corner)
	outline = frame * outline
	var outward := -1.0 if Geometry2D.is_polygon_clockwise(outline) else 1.0
	var ways := PackedVector2Array()
	for i in count:
		ways.append((outline[(i + 1) % count] - outline[i - 1]).orthogonal().normalized() * outward)
	for i in count:
		points.append(outline[i] + ways[i] * edge)
	for i in count if soft > 0.0 else 0:
		var next := (i + 1) % count
		points.append(outline[i] + ways[i] * (edge + soft))
		corners.append_array([first + i, first + next, first + count + i, first + next, first + count + next, first + count + i])


func egg(at: Vector2, size: Vector2, color: Color, foot := color) -> void:
	var outline := PackedVector2Array()
	var sides := clampi(int(sqrt(maxf(size.x, size.y) * frame.x.length()) * 2.9 * fine), 7, 40)
	for i in sides:
		outline.append(at + Vector2.from_angle(i * TAU / sides) * size)
	_fill_round(outline, color, foot)


func box(place: Rect2, round: float, color: Color, foot := color) -> void:
	var outline := PackedVector2Array()
	for i in 20:
		var corner := Vector2(1.0 if i / 5 in [0, 3] else 0.0, 1.0 if i < 10 else 0.0)
		var middle := place.position + Vector2(round, round) + (place.size - Vector2(round, round) * 2.0) * corner
		outline.append(middle + Vector2.from_angle((i / 5 + (i % 5 + 0.5) / 5.0) * PI / 2.0) * round)
	_fill_round(outline, color, foot)


func area(place: Rect2, color: Color) -> void:
	fill(PackedVector2Array([place.position, Vector2(place.end.x, place.position.y), place.end, Vector2(place.position.x, place.end.y)]), color)


# From point to point, getting as wide as `end`.
func line(way: PackedVector2Array, wide: float, color: Color, end := wide) -> void:
	var first := points.size()
	if edge:
		color = ink
		way[0] -= way[0].direction_to(way[1]) * edge
		way[-1] += way[-2].direction_to(way[-1]) * edge
	for i in way.size():
		var across := (way[mini(i + 1, way.size() - 1)] - way[maxi(i - 1, 0)]).orthogonal().normalized()
		var half := lerpf(wide, end, i / (way.size() - 1.0)) / 2.0 + edge
		for off: float in [-half - soft, -half, half, half + soft]:
			points.append(frame * (way[i] + across * off))
			colors.append(color if absf(off) <= half else Color(color, 0.0))
		for k in 3 if i else 0:
			var at := first + i * 4 + k
			corners.append_array([at, at + 1, at - 4, at + 1, at - 3, at - 4])


func arc(at: Vector2, radius: float, from: float, to: float, wide: float, color: Color) -> void:
	var way := PackedVector2Array()
	for i in 21:
		way.append(at + Vector2.from_angle(lerpf(from, to, i / 20.0)) * radius)
	line(way, wide, color)


# Bright in its middle, and nothing at its edge.
func glow(at: Vector2, size: Vector2, color: Color) -> void:
	var first := points.size()
	var sides := clampi(int(maxf(size.x, size.y) * 0.25) + 6, 10, 32)
	points.append(frame * at)
	colors.append(color)
	for i in sides + 1:
		points.append(frame * (at + Vector2.from_angle(i * TAU / sides) * size))
		colors.append(Color(color, 0.0))
		if i:
			corners.append_array([first, first + i, first + i + 1])


# For what one sees in many places.
func mesh() -> ArrayMesh:
	var all := []
	all.resize(Mesh.ARRAY_MAX)
	all[Mesh.ARRAY_VERTEX] = points
	all[Mesh.ARRAY_COLOR] = colors
	all[Mesh.ARRAY_INDEX] = corners
	var made := ArrayMesh.new()
	made.add_surface_from_arrays(Mesh.PRIMITIVE_TRIANGLES, all, [], {}, Mesh.ARRAY_FLAG_USE_2D_VERTICES)
	return made


# `around` is where one sees it: the engine does not look for itself.
func show_on(item: CanvasItem, around: Rect2) -> void:
	# Nothing has a texture, and so the cheapest way to look one up is best.
	RenderingServer.canvas_item_set_default_texture_filter(item.get_canvas_item(), RenderingServer.CANVAS_ITEM_TEXTURE_FILTER_NEAREST)
	RenderingServer.canvas_item_set_custom_rect(item.get_canvas_item(), true, around)
	if points:
		RenderingServer.canvas_item_add_triangle_array(item.get_canvas_item(), corners, points, colors)
