@tool
extends RefCounted
# Paints many shapes as one: they are soft at their edges, and together no more work than a single one.

const SOFT := 1.1

## Where, how big and how turned all is that is painted next.
var frame := Transform2D.IDENTITY
var points := PackedVector2Array()
var colors := PackedColorArray()
var corners := PackedInt32Array()


# Its colour may be another one at its foot.
func fill(outline: PackedVector2Array, color: Color, foot := color) -> void:
	outline = frame * outline
	var inner := Geometry2D.triangulate_polygon(outline)
	var count := outline.size()
	var top := INF
	var end := -INF
	for point in outline:
		top = minf(top, point.y)
		end = maxf(end, point.y)
	var first := points.size()
	for corner in inner:
		corners.append(first + corner)
	points.append_array(outline)
	var out := -SOFT if Geometry2D.is_polygon_clockwise(outline) else SOFT
	for i in count:
		var along := outline[(i + 1) % count] - outline[i - 1]
		points.append(outline[i] + along.orthogonal().normalized() * out)
		colors.append(color.lerp(foot, (outline[i].y - top) / maxf(end - top, 1.0)))
		var next := (i + 1) % count
		corners.append_array([first + i, first + next, first + count + i, first + next, first + count + next, first + count + i])
	for i in count:
		colors.append(Color(colors[first + i], 0.0))


func egg(at: Vector2, size: Vector2, color: Color, foot := color) -> void:
	var outline := PackedVector2Array()
	var sides := clampi(int(sqrt(maxf(size.x, size.y)) * 3.6), 8, 40)
	for i in sides:
		outline.append(at + Vector2.from_angle(i * TAU / sides) * size)
	fill(outline, color, foot)


func box(place: Rect2, round: float, color: Color, foot := color) -> void:
	var outline := PackedVector2Array()
	for i in 20:
		var corner := Vector2(1.0 if i / 5 in [0, 3] else 0.0, 1.0 if i < 10 else 0.0)
		var middle := place.position + Vector2(round, round) + (place.size - Vector2(round, round) * 2.0) * corner
		outline.append(middle + Vector2.from_angle((i / 5 + (i % 5 + 0.5) / 5.0) * PI / 2.0) * round)
	fill(outline, color, foot)


# From point to point, getting as wide as `end`.
func line(way: PackedVector2Array, wide: float, color: Color, end := wide) -> void:
	var outline := PackedVector2Array()
	for side in [1.0, -1.0]:
		for k in way.size():
			var i := k if side > 0.0 else way.size() - 1 - k
			var along := way[mini(i + 1, way.size() - 1)] - way[maxi(i - 1, 0)]
			outline.append(way[i] + along.orthogonal().normalized() * side * lerpf(wide, end, i / (way.size() - 1.0)) / 2.0)
	fill(outline, color)


# Bright in its middle, and nothing at its edge.
func glow(at: Vector2, size: Vector2, color: Color) -> void:
	var first := points.size()
	points.append(frame * at)
	colors.append(color)
	for i in 33:
		points.append(frame * (at + Vector2.from_angle(i * TAU / 32.0) * size))
		colors.append(Color(color, 0.0))
		if i:
			corners.append_array([first, first + i, first + i + 1])


# `around` is where one sees it: the engine does not look for itself.
func show_on(item: CanvasItem, around: Rect2) -> void:
	RenderingServer.canvas_item_set_custom_rect(item.get_canvas_item(), true, around)
	if points:
		RenderingServer.canvas_item_add_triangle_array(item.get_canvas_item(), corners, points, colors)
