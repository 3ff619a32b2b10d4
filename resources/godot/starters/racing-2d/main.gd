@tool
extends Node2D
# Mini Racer. The level is built here by code: grass, a closed road with a white edge, the start
# line, the outer walls and the Car. It also shows inside the Godot editor; nothing moves there.
#
# Change the points of TRACK to make a new track. The car is slower where is_on_road() is false.

const CAR := preload("res://car.tscn")
const ROAD_WIDTH := 180.0
const TRACK: Array[Vector2] = [
	Vector2(400, 300),
	Vector2(1800, 300),
	Vector2(2200, 700),
	Vector2(1800, 1200),
	Vector2(1100, 950),
	Vector2(400, 1200),
	Vector2(150, 700),
]


func _ready() -> void:
	_add_rect(self, "Grass", Rect2(-600, -600, 3600, 2600), Color(0.3, 0.65, 0.3))
	_add_loop("RoadEdge", ROAD_WIDTH + 16.0, Color.WHITE)
	_add_loop("Road", ROAD_WIDTH, Color(0.35, 0.35, 0.38))
	_add_start_line()
	_add_walls()

	var car := CAR.instantiate()
	car.name = "Car"
	car.position = TRACK[0] + Vector2(120, 0)
	if not Engine.is_editor_hint():
		car.track = self
	var camera: Camera2D = car.get_node("Camera2D")
	camera.limit_left = -460
	camera.limit_top = -460
	camera.limit_right = 2860
	camera.limit_bottom = 1860
	add_child(car)


func is_on_road(p: Vector2) -> bool:
	return distance_to_road(p) <= ROAD_WIDTH / 2.0


# How far a point is from the middle of the road.
func distance_to_road(p: Vector2) -> float:
	var nearest := INF
	for i in TRACK.size():
		var on_road := Geometry2D.get_closest_point_to_segment(p, TRACK[i], TRACK[(i + 1) % TRACK.size()])
		nearest = minf(nearest, p.distance_to(on_road))
	return nearest


func _add_loop(lname: String, width: float, color: Color) -> void:
	var line := Line2D.new()
	line.name = lname
	line.points = PackedVector2Array(TRACK)
	line.closed = true
	line.width = width
	line.default_color = color
	line.joint_mode = Line2D.LINE_JOINT_ROUND
	line.round_precision = 24
	line.antialiased = true
	add_child(line)


func _add_start_line() -> void:
	var start := Node2D.new()
	start.name = "StartLine"
	start.position = TRACK[0] + Vector2(60, 0)
	add_child(start)
	for column in 2:
		for row in int(ROAD_WIDTH / 18.0):
			var color := Color.WHITE if (column + row) % 2 == 0 else Color.BLACK
			_add_rect(start, "Square", Rect2(column * 18 - 18, row * 18 - 90, 18, 18), color)


func _add_walls() -> void:
	var walls := StaticBody2D.new()
	walls.name = "Walls"
	add_child(walls)
	for rect: Rect2 in [
		Rect2(-400, -460, 3200, 60),
		Rect2(-400, 1800, 3200, 60),
		Rect2(-460, -400, 60, 2200),
		Rect2(2800, -400, 60, 2200),
	]:
		var shape := RectangleShape2D.new()
		shape.size = rect.size
		var collision := CollisionShape2D.new()
		collision.shape = shape
		collision.position = rect.get_center()
		walls.add_child(collision)
		_add_rect(walls, "Wall", rect, Color(0.55, 0.3, 0.2))


func _add_rect(parent: Node, rname: String, rect: Rect2, color: Color) -> void:
	var node := ColorRect.new()
	node.mouse_filter = Control.MOUSE_FILTER_IGNORE
	node.name = rname
	node.position = rect.position
	node.size = rect.size
	node.color = color
	parent.add_child(node)
