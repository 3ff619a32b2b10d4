# @id pet_2d
# @title 2D pet that follows the player (for the 2D Jump Course)
# @tags pet 2d, pet, pets, follow, buddy, companion, 2d, platformer
# @use For 2D games. In main.gd: var pet_2d := preload("res://pet_2d.gd").new(); add_child(pet_2d). It finds the player by itself: the node named Player, or the group "player". Options: pet_name "Buddy", color, size 28 (pixels), follow_distance 60.
# @file pet_2d.gd

extends Node2D
# A small friend that hops along behind the player of a flat game.

## So far away it comes back in one jump.
const LOST := 900.0

@export var pet_name := "Buddy"
@export var color := Color(0.95, 0.7, 0.4)
@export var size := 28.0
@export var follow_distance := 60.0

var facing := 1.0
var time := 0.0
var hop := 0.0
var label := Label.new()


func _ready() -> void:
	z_index = 1
	label.text = pet_name
	label.add_theme_font_size_override("font_size", 13)
	label.add_theme_color_override("font_outline_color", Color(0.1, 0.1, 0.15))
	label.add_theme_constant_override("outline_size", 5)
	add_child(label)


func _physics_process(delta: float) -> void:
	time += delta
	var player := _player()
	if not player:
		return
	if global_position.distance_to(player.global_position) > LOST:
		global_position = player.global_position
	var ahead := player.global_position.x - global_position.x
	# It faces the way of the player, who looks where it last went.
	if absf(ahead) > follow_distance:
		facing = signf(ahead)
		global_position.x += (ahead - facing * follow_distance) * minf(5 * delta, 1.0)
	global_position.y = lerpf(global_position.y, player.global_position.y, minf(9 * delta, 1.0))
	var runs := absf(ahead) > follow_distance + 4
	hop = absf(sin(time * (10.0 if runs else 3.0))) * size * (0.5 if runs else 0.08)
	label.position = Vector2(-label.size.x / 2, -size * 1.7 - hop - label.size.y)
	queue_redraw()


# Its feet are where the player's are, as far as a shape tells.
func _draw() -> void:
	var player := _player()
	var ground := _half_height(player) if player else 0.0
	var body := Vector2(0, ground - size * 0.5 - hop)
	var dark := color.darkened(0.4)
	draw_circle(body + Vector2(-facing * size * 0.55, -size * 0.2), size * 0.16, dark)
	draw_circle(body, size * 0.5, color)
	draw_circle(body + Vector2(facing * size * 0.35, -size * 0.42), size * 0.38, color)
	draw_circle(body + Vector2(facing * size * 0.18, -size * 0.72), size * 0.16, dark)
	draw_circle(body + Vector2(facing * size * 0.62, -size * 0.34), size * 0.16, color.lightened(0.5))
	draw_circle(body + Vector2(facing * size * 0.46, -size * 0.52), size * 0.07, Color.BLACK)
	draw_circle(body + Vector2(facing * size * 0.74, -size * 0.4), size * 0.06, Color.BLACK)
	label.position.y += ground


func _half_height(player: Node2D) -> float:
	for part in player.get_children():
		if part is CollisionShape2D and part.shape:
			return part.position.y + part.shape.get_rect().end.y
	return 0.0


func _player() -> Node2D:
	var player := get_tree().get_first_node_in_group("player") as Node2D
	if not player and get_tree().current_scene:
		player = get_tree().current_scene.find_child("Player", true, false) as Node2D
	return player
