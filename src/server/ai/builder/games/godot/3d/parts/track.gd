@tool
extends Node3D
# A closed race track on the ground: the road, its kerbs and the finish line.

const Shapes := preload("res://parts/shapes.gd")
const WIDTH := 13.0 * preload("res://settings.gd").ROOM
# So high that it never hides the road from the camera that drives behind.
const BANNER := 9.5

var curve := Curve3D.new()


# The road begins at the origin and leads to -Z. It bends another way in each game.
func build(road_color: Color) -> void:
	var corners := [Vector2(0, 0), Vector2(0, -46), Vector2(26, -74), Vector2(62, -58), Vector2(52, -22),
			Vector2(78, 12), Vector2(58, 46), Vector2(22, 38), Vector2(0, 34)]
	for i in range(2, corners.size() - 2):
		corners[i] += Vector2(8, 0).rotated(randf() * TAU)
	if randi() % 2:
		for i in corners.size():
			corners[i].x *= -1.0
	for i in corners.size() + 1:
		var here: Vector2 = corners[i % corners.size()]
		var before: Vector2 = corners[(i - 1 + corners.size()) % corners.size()]
		var after: Vector2 = corners[(i + 1) % corners.size()]
		var bend := (after - before) / 5.5
		curve.add_point(Vector3(here.x, 0, here.y), -Vector3(bend.x, 0, bend.y), Vector3(bend.x, 0, bend.y))
	_pave(WIDTH + 1.4, 0.03, Color.WHITE)
	_pave(WIDTH, 0.05, road_color)
	_build_kerbs()
	_build_finish()


func length() -> float:
	return curve.get_baked_length()


# A place on the road, `along` metres from the start and `aside` metres right of its middle.
func place(along: float, aside := 0.0) -> Vector3:
	var here := curve.sample_baked(fposmod(along, length()))
	return here + way(along).cross(Vector3.UP) * aside


func way(along: float) -> Vector3:
	var here := curve.sample_baked(fposmod(along, length()))
	return (curve.sample_baked(fposmod(along + 1.5, length())) - here).normalized()


func _pave(width: float, height: float, color: Color) -> void:
	var edges := PackedVector3Array()
	var steps := 160
	for i in steps + 1:
		for side in [-0.5, 0.5]:
			edges.append(place(length() * i / steps, width * side) + Vector3(0, height, 0))
	var road := Shapes.add(self, Shapes.ribbon(edges), color)
	road.material_override.cull_mode = BaseMaterial3D.CULL_DISABLED


func _build_kerbs() -> void:
	var stones := MultiMesh.new()
	stones.transform_format = MultiMesh.TRANSFORM_3D
	stones.use_colors = true
	stones.mesh = Shapes.box(0.7, 0.3, 2.1)
	var count := int(length() / 2.2)
	stones.instance_count = count * 2
	for i in count * 2:
		var along := (i / 2) * 2.2
		var at := place(along, (WIDTH + 1.0) * (0.5 if i % 2 == 0 else -0.5))
		stones.set_instance_transform(i, Transform3D(Basis.looking_at(way(along)), at))
		stones.set_instance_color(i, Color(0.92, 0.2, 0.24) if (i / 2) % 2 == 0 else Color.WHITE)
	var kerbs := MultiMeshInstance3D.new()
	kerbs.multimesh = stones
	kerbs.material_override = Shapes.paint(Color.WHITE)
	kerbs.material_override.vertex_color_use_as_albedo = true
	add_child(kerbs)


func _build_finish() -> void:
	var at := place(8.0)
	for i in 24:
		var square := Vector3((i % 12 - 5.5) * WIDTH / 12.0, 0.07, (i / 12) * 1.1)
		Shapes.add(self, Shapes.box(WIDTH / 12.0, 0.02, 1.1), Color.BLACK if (i + i / 12) % 2 else Color.WHITE, at + square)
	for side in [-1.0, 1.0]:
		Shapes.add(self, Shapes.cone(0.25, BANNER, 0.25), Color.WHITE, at + Vector3(side * (WIDTH / 2.0 + 1.2), BANNER / 2.0, 0))
	Shapes.add(self, Shapes.box(WIDTH + 2.8, 1.5, 0.3), Color(0.92, 0.2, 0.24), at + Vector3(0, BANNER, 0))
	for i in 9:
		Shapes.add(self, Shapes.cut_out(Shapes.star_outline(1.0), 0.1), Color.GOLD, at + Vector3((i - 4) * 1.6, BANNER, 0.22))
