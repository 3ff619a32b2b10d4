@tool
extends Node2D
# Jump Course. The level is built here by code: a sky, the ground and the Player.
# It also shows inside the Godot editor; nothing moves there.
#
# Add more platforms with add_platform("Step", Rect2(500, 480, 160, 24), Color.HOT_PINK).

const PLAYER := preload("res://player.tscn")


func _ready() -> void:
	_add_sky()
	add_platform("Ground", Rect2(-200, 600, 1800, 60), Color(0.35, 0.75, 0.3))
	var player := PLAYER.instantiate()
	player.name = "Player"
	player.position = Vector2(150, 540)
	# The ground is the bottom of the screen. Raise this when the course goes further down.
	player.get_node("Camera2D").limit_bottom = 660
	add_child(player)


func add_platform(pname: String, rect: Rect2, color: Color) -> StaticBody2D:
	var platform := StaticBody2D.new()
	platform.name = pname
	platform.position = rect.get_center()

	var look := ColorRect.new()
	look.mouse_filter = Control.MOUSE_FILTER_IGNORE
	look.color = color
	look.size = rect.size
	look.position = -rect.size / 2.0
	platform.add_child(look)

	var shape := RectangleShape2D.new()
	shape.size = rect.size
	var collision := CollisionShape2D.new()
	collision.shape = shape
	platform.add_child(collision)

	add_child(platform)
	return platform


func _add_sky() -> void:
	var gradient := Gradient.new()
	gradient.colors = PackedColorArray([Color(0.45, 0.75, 1.0), Color(0.85, 0.95, 1.0)])
	var texture := GradientTexture2D.new()
	texture.gradient = gradient
	texture.fill_from = Vector2(0, 0)
	texture.fill_to = Vector2(0, 1)

	var picture := TextureRect.new()
	picture.texture = texture
	picture.expand_mode = TextureRect.EXPAND_IGNORE_SIZE
	picture.stretch_mode = TextureRect.STRETCH_SCALE
	picture.set_anchors_preset(Control.PRESET_FULL_RECT)
	var sky := CanvasLayer.new()
	sky.name = "Sky"
	sky.layer = -10
	sky.add_child(picture)
	add_child(sky)
