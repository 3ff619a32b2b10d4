@tool
extends Node2D
# Robot Arena. The level is built here by code: a tiled floor, four walls, four cover blocks and
# the Player in the middle. It also shows inside the Godot editor; nothing moves there.
#
# Add more cover with add_block("Cover5", Rect2(900, 250, 60, 160), Color.ORANGE).

const PLAYER := preload("res://player.tscn")
const ARENA := Rect2(0, 0, 2000, 1400)
const TILE := 200
const WALL_COLOR := Color(0.45, 0.5, 0.75)


func _ready() -> void:
	_add_floor()
	add_block("WallTop", Rect2(-40, -40, 2080, 40), WALL_COLOR)
	add_block("WallBottom", Rect2(-40, 1400, 2080, 40), WALL_COLOR)
	add_block("WallLeft", Rect2(-40, 0, 40, 1400), WALL_COLOR)
	add_block("WallRight", Rect2(2000, 0, 40, 1400), WALL_COLOR)
	add_block("Cover1", Rect2(450, 350, 160, 60), Color(0.95, 0.6, 0.2))
	add_block("Cover2", Rect2(1400, 300, 60, 200), Color(0.3, 0.8, 0.6))
	add_block("Cover3", Rect2(500, 950, 60, 200), Color(0.9, 0.4, 0.7))
	add_block("Cover4", Rect2(1350, 1000, 200, 60), Color(0.95, 0.85, 0.3))

	var player := PLAYER.instantiate()
	player.name = "Player"
	player.position = ARENA.get_center()
	var camera: Camera2D = player.get_node("Camera2D")
	camera.limit_left = -40
	camera.limit_top = -40
	camera.limit_right = 2040
	camera.limit_bottom = 1440
	add_child(player)


func add_block(bname: String, rect: Rect2, color: Color) -> void:
	var block := StaticBody2D.new()
	block.name = bname
	block.position = rect.get_center()

	var look := ColorRect.new()
	look.mouse_filter = Control.MOUSE_FILTER_IGNORE
	look.color = color
	look.size = rect.size
	look.position = -rect.size / 2.0
	block.add_child(look)

	var shape := RectangleShape2D.new()
	shape.size = rect.size
	var collision := CollisionShape2D.new()
	collision.shape = shape
	block.add_child(collision)

	add_child(block)


func _add_floor() -> void:
	var ground := ColorRect.new()
	ground.mouse_filter = Control.MOUSE_FILTER_IGNORE
	ground.name = "Floor"
	ground.position = ARENA.position
	ground.size = ARENA.size
	ground.color = Color(0.22, 0.25, 0.38)
	add_child(ground)
	for column in int(ARENA.size.x / TILE):
		for row in int(ARENA.size.y / TILE):
			if (column + row) % 2 == 0:
				var tile := ColorRect.new()
				tile.mouse_filter = Control.MOUSE_FILTER_IGNORE
				tile.position = Vector2(column, row) * TILE
				tile.size = Vector2(TILE, TILE)
				tile.color = Color(0.26, 0.3, 0.45)
				ground.add_child(tile)
