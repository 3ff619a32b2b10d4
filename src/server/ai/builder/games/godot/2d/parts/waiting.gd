@tool
extends Node2D
# Somebody or something that waits for the hero: above it one sees what it needs. Pale and sad before, it
# is bright and hops for joy afterwards.

const Looks := preload("res://parts/looks.gd")
const Shapes := preload("res://parts/shapes.gd")
const Moods := preload("res://parts/moods.gd")

var look: Dictionary = {}
# How often it still needs something.
var times := 1
# What it needs now.
var wish: Dictionary = {}
# How far that is done, from 0 to 1.
var done := 0.0
var picture: Node2D
var bubble: Node2D
var home := Vector2.ZERO


func _ready() -> void:
	times = int(look.deed.get("times", 1)) if int(look.count) == 1 else 1
	home = position
	ask()


# Shows the next thing that it needs.
func ask() -> void:
	done = 0.0
	wish = look.deed.signs[(get_index() + times) % look.deed.signs.size()]
	_show(true)
	bubble = Node2D.new()
	bubble.position = Vector2(22, -74)
	bubble.z_index = 5
	bubble.draw.connect(func() -> void:
		for dot: Vector3 in [Vector3(0, 0, 27), Vector3(-12, 29, 6), Vector3(-18, 39, 4)]:
			bubble.draw_circle(Vector2(dot.x, dot.y), dot.z, Color.WHITE))
	var sign := Looks.make(wish)
	sign.scale = Vector2.ONE * 0.85
	bubble.add_child(sign)
	add_child(bubble)


func waits() -> bool:
	return bubble != null


func _process(_delta: float) -> void:
	if waits():
		bubble.scale = Vector2.ONE * (1.0 - 0.6 * done + 0.05 * sin(Time.get_ticks_msec() * 0.005))


# It has what it needs.
func thank() -> void:
	times -= 1
	bubble.queue_free()
	bubble = null
	_show(false)
	if look.deed.get("way") == "falls":
		create_tween().tween_property(picture, "scale:y", 0.2, 0.25).set_trans(Tween.TRANS_BOUNCE)
		return
	for i in 5:
		var heart := Polygon2D.new()
		heart.polygon = Shapes.heart_outline(22) * Transform2D.FLIP_Y
		heart.color = Color(1.0, 0.35, 0.5)
		heart.position = Vector2(randf_range(-26, 26), -30)
		heart.z_index = 5
		add_child(heart)
		var rise := create_tween()
		rise.tween_property(heart, "position", heart.position * Vector2(2, 1) + Vector2(0, -60), 1.0)
		rise.parallel().tween_property(heart, "modulate:a", 0.0, 1.0)
		rise.tween_callback(heart.queue_free)
	var joy := create_tween().set_loops(3 if times > 0 else 0)
	joy.tween_property(picture, "position:y", -20.0, 0.18).set_ease(Tween.EASE_OUT).set_trans(Tween.TRANS_QUAD)
	joy.tween_property(picture, "position:y", 0.0, 0.18).set_ease(Tween.EASE_IN).set_trans(Tween.TRANS_QUAD)
	joy.tween_interval(0.1 if times > 0 else randf_range(0.5, 2.5))


# Walks to another place, and needs something there.
func move_on(to: Vector2) -> void:
	var walk := create_tween()
	walk.tween_interval(1.4)
	walk.tween_property(self, "position", to, position.distance_to(to) / 170.0)
	walk.tween_callback(ask)


func _show(before: bool) -> void:
	if picture:
		picture.free()
	var own := Moods.look_now(look, before, get_index())
	picture = Looks.make(own)
	picture.scale = Vector2.ONE * float(look.get("size", 1.0)) * (0.8 if look.shape == "friend" else 1.4)
	add_child(picture)
	if before and look.deed.get("way") == "burns":
		for x in [-18, 0, 18]:
			for flame in [[26.0, Color(1.0, 0.45, 0.1)], [14.0, Color(1.0, 0.85, 0.3)]]:
				var fire := Polygon2D.new()
				fire.polygon = PackedVector2Array([Vector2(x - flame[0] * 0.4, 0), Vector2(x, -flame[0]), Vector2(x + flame[0] * 0.4, 0)])
				fire.color = flame[1]
				picture.add_child(fire)
	if look.deed.get("way") == "grows":
		var whole := picture.scale
		picture.scale = whole * 0.35
		if not before:
			create_tween().tween_property(picture, "scale", whole, 0.7).set_trans(Tween.TRANS_BACK).set_ease(Tween.EASE_OUT)
