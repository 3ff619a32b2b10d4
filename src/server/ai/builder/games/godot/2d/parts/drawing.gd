@tool
extends RefCounted
# Gathers shapes in one mesh, which is drawn at once: a whole hedge costs no more than a bare rectangle.

## Where the light comes from.
const LIGHT := Vector2(-0.4, -0.9)

var points := PackedVector2Array()
var colors := PackedColorArray()
var corners := PackedInt32Array()
# Where all that is added next lies, and how big it is.
var place := Transform2D.IDENTITY


func egg(at: Vector2, size: Vector2, color: Color, shade := 0.0, soft := 1.2) -> void:
	var inner := PackedVector2Array()
	var outer := PackedVector2Array()
	var count := clampi(int(maxf(size.x, size.y) * 0.3) + 6, 7, 40)
	for i in count:
		var way := Vector2.from_angle(i * TAU / count)
		inner.append(at + way * size)
		outer.append(at + way * (size + Vector2.ONE * soft))
	_add(at, inner, outer, color, shade)


# With round corners.
func box(area: Rect2, color: Color, radius := 6.0, shade := 0.0, soft := 1.2) -> void:
	var inner := PackedVector2Array()
	var outer := PackedVector2Array()
	radius = minf(radius, minf(area.size.x, area.size.y) / 2.0)
	for i in 20:
		var way := Vector2.from_angle((i % 5 / 4.0 + i / 5) * PI / 2.0)
		var side := Vector2(1 if i / 5 in [0, 3] else -1, 1 if i < 10 else -1)
		var corner := area.get_center() + (area.size / 2.0 - Vector2.ONE * radius) * side
		inner.append(corner + way * radius)
		outer.append(corner + way * (radius + soft))
	_add(area.get_center(), inner, outer, color, shade)


# Any outline that one sees whole from its middle.
func shape(outline: Array, color: Color, shade := 0.0, soft := 1.2) -> void:
	var middle := Vector2.ZERO
	for point: Vector2 in outline:
		middle += point / outline.size()
	var outer := PackedVector2Array()
	for point: Vector2 in outline:
		outer.append(point + middle.direction_to(point) * soft)
	_add(middle, PackedVector2Array(outline), outer, color, shade)


# From point to point. It gets thinner towards its ends where it `tapers`.
func stroke(way: Array, width: float, color: Color, tapers := false) -> void:
	var first := points.size()
	for i in way.size():
		var side: Vector2 = way[maxi(i - 1, 0)].direction_to(way[mini(i + 1, way.size() - 1)]).orthogonal()
		var half := width / 2.0 * (sin(PI * (i + 0.15) / (way.size() - 0.7)) if tapers else 1.0)
		for off: float in [-half - 1.2, -half, half, half + 1.2]:
			points.append(place * (way[i] + side * off))
			colors.append(color if absf(off) <= half else Color(color, 0.0))
		for k in 3 if i > 0 else 0:
			var a := first + i * 4 + k
			corners.append_array(PackedInt32Array([a, a + 1, a - 4, a + 1, a - 3, a - 4]))


# Lighter where the light comes from. The edge fades, so that it looks smooth, unless it is not `soft` at all.
func _add(middle: Vector2, inner: PackedVector2Array, outer: PackedVector2Array, color: Color, shade: float) -> void:
	var first := points.size()
	var count := inner.size()
	var reach := 1.0
	for point in inner:
		reach = maxf(reach, middle.distance_to(point))
	points.append(place * middle)
	colors.append(color)
	for i in count:
		var light := 1.0 + shade * (inner[i] - middle).dot(LIGHT) / reach
		var tone := Color(color.r * light, color.g * light, color.b * light, color.a)
		points.append(place * inner[i])
		points.append(place * outer[i])
		colors.append(tone)
		colors.append(Color(tone, 0.0))
		var a := first + 1 + i * 2
		var b := first + 1 + (i + 1) % count * 2
		corners.append_array(PackedInt32Array([first, a, b]))
		if outer[i] != inner[i]:
			corners.append_array(PackedInt32Array([a, a + 1, b, b, a + 1, b + 1]))


func mesh() -> ArrayMesh:
	var all := []
	all.resize(Mesh.ARRAY_MAX)
	all[Mesh.ARRAY_VERTEX] = points
	all[Mesh.ARRAY_COLOR] = colors
	all[Mesh.ARRAY_INDEX] = corners
	var made := ArrayMesh.new()
	made.add_surface_from_arrays(Mesh.PRIMITIVE_TRIANGLES, all, [], {}, Mesh.ARRAY_FLAG_USE_2D_VERTICES)
	return made
