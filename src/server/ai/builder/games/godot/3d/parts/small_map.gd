extends CanvasLayer
# A map in the corner, with the hero in its middle: what there is to find is gold, and enemies are red.

const SIZE := 74.0

var paper := Control.new()


func _ready() -> void:
	paper.set_anchors_preset(Control.PRESET_TOP_RIGHT)
	paper.position = Vector2(-SIZE - 24.0, SIZE + 92.0)
	paper.draw.connect(_draw_map)
	add_child(paper)


func _process(_delta: float) -> void:
	paper.queue_redraw()


func _draw_map() -> void:
	var game := get_parent()
	paper.draw_circle(Vector2.ZERO, SIZE + 4.0, Color(0.12, 0.13, 0.24))
	paper.draw_circle(Vector2.ZERO, SIZE, Color(0.62, 0.82, 0.58))
	for item: Node3D in game.items:
		_mark(item.global_position, Color(1.0, 0.8, 0.1))
	for enemy: Node3D in game.karts if "karts" in game else game.enemies:
		_mark(enemy.global_position, Color(0.9, 0.2, 0.25))
	var ahead := Vector2.UP * 9.0
	paper.draw_colored_polygon([ahead, ahead.rotated(2.4), ahead.rotated(-2.4)], Color.WHITE)


# As one looks: what is ahead is above the middle.
func _mark(place: Vector3, color: Color) -> void:
	var player: CharacterBody3D = get_tree().get_first_node_in_group("player")
	var way := (place - player.global_position).rotated(Vector3.UP, -player.yaw)
	var metres := 70.0 if "karts" in get_parent() else 26.0
	paper.draw_circle((Vector2(way.x, way.z) * SIZE / metres).limit_length(SIZE - 5.0), 5.0, color)
