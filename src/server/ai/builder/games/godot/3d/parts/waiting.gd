@tool
extends Node3D
# Somebody or something that waits for the hero: above it one sees what it needs. Pale and sad before, it
# is bright and hops for joy afterwards.

const Looks := preload("res://parts/looks.gd")
const Things := preload("res://parts/things.gd")
const Built := preload("res://parts/built.gd")
const Shapes := preload("res://parts/shapes.gd")
const Moods := preload("res://parts/moods.gd")
const Effects := preload("res://parts/effects.gd")
# Whoever walks stops here, but the camera looks past it.
const LAYER := 1 << 4

var look: Dictionary = {}
# How often it still needs something.
var times := 1
# What it needs now.
var wish: Dictionary = {}
# How far that is done, from 0 to 1.
var done := 0.0
var reach := 2.3
var model: Node3D
var bubble: Node3D
var home := Vector3.ZERO


func _ready() -> void:
	times = int(look.deed.get("times", 1)) if int(look.count) == 1 else 1
	home = position
	rotation.y = randf() * TAU
	if look.shape == "friend" or (not _stands() and look.deed.get("way") not in ["grows", "falls"]):
		var body := StaticBody3D.new()
		body.add_child(CollisionShape3D.new())
		body.get_child(0).shape = CapsuleShape3D.new()
		body.position.y = 1.0
		add_child(body)
	ask()


# Shows the next thing that it needs.
func ask() -> void:
	done = 0.0
	wish = look.deed.signs[(get_index() + times) % look.deed.signs.size()]
	_show(true)
	bubble = Node3D.new()
	bubble.position.y = 3.3 if _stands() else 2.9
	Shapes.add(bubble, Shapes.egg(1.5, 1.35, 0.16), Color.WHITE)
	for i in 2:
		Shapes.add(bubble, Shapes.ball(0.3 - i * 0.1), Color.WHITE, Vector3(0.2 + i * 0.12, -0.78 - i * 0.24, 0))
	var sign := picture_of(wish)
	sign.scale *= 0.72
	sign.position += Vector3(0, 0, 0.3)
	bubble.add_child(sign)
	add_child(bubble)


# Something, or a small somebody, with the middle at the origin.
static func picture_of(sign: Dictionary) -> Node3D:
	if sign.shape != "friend":
		return Things.item(str(sign.shape), Color(str(sign.color)))
	var small := Looks.make(sign)
	small.scale = Vector3.ONE * 0.5
	small.rotation.y = PI
	small.position.y = -0.5
	return small


func waits() -> bool:
	return bubble != null


# Turns to whoever comes, and its bubble to whoever looks on.
func watch(hero: Vector3, delta: float) -> void:
	var way := hero - global_position
	if waits() and way.length() < 7.0 and not look.deed.get("still", false) and look.shape == "friend":
		rotation.y = lerp_angle(rotation.y, atan2(-way.x, -way.z), minf(6.0 * delta, 1.0))
	if waits():
		bubble.global_rotation = get_viewport().get_camera_3d().global_rotation
		bubble.scale = Vector3.ONE * (1.0 - 0.6 * done + 0.05 * sin(Time.get_ticks_msec() * 0.005))


# It has what it needs.
func thank() -> void:
	times -= 1
	bubble.queue_free()
	bubble = null
	_show(false)
	if look.deed.get("way") == "falls":
		Effects.sparkle(self, Vector3(0, 1.2, 0), Moods.PALE)
		create_tween().tween_property(model, "scale:y", 0.12, 0.25).set_trans(Tween.TRANS_BOUNCE)
		return
	Effects.hearts(self, Vector3(0, 2.0, 0))
	var joy := create_tween().set_loops(3 if times > 0 else 0)
	joy.tween_property(model, "position:y", 0.6, 0.18).set_ease(Tween.EASE_OUT).set_trans(Tween.TRANS_QUAD)
	joy.tween_property(model, "position:y", 0.0, 0.18).set_ease(Tween.EASE_IN).set_trans(Tween.TRANS_QUAD)
	joy.tween_interval(0.1 if times > 0 else randf_range(0.5, 2.5))


# Walks to another place, and needs something there.
func move_on(to: Vector3) -> void:
	var way := to - position
	var seconds := way.length() / 5.0
	var walk := create_tween()
	walk.tween_interval(1.4)
	walk.tween_property(self, "rotation:y", atan2(-way.x, -way.z), 0.2)
	walk.tween_property(self, "position", to, seconds)
	if look.shape == "friend":
		walk.parallel().tween_method(func(walked: float) -> void: Looks.step(model, walked), 0.0, seconds * 10.0, seconds)
	walk.tween_callback(ask)


func _stands() -> bool:
	return look.shape == "tree" or width(look) > 3.0


static func width(of: Dictionary) -> float:
	return 3.6 if of.shape in ["house", "castle", "tent", "igloo"] else 1.0


func _show(before: bool) -> void:
	if model:
		model.free()
	var own := Moods.look_now(look, before, get_index())
	if look.shape == "friend":
		model = Looks.make(own)
		model.scale = Vector3.ONE * 0.8
	else:
		model = _thing(Color(str(own.color)))
	if before and look.deed.get("way") == "burns":
		for i in 6:
			var at := Vector3(1.5, 0.6 + i % 2 * 1.6, 0).rotated(Vector3.UP, i * TAU / 6.0)
			Shapes.add(model, Shapes.cone(0.5, 1.6), Color(1.0, 0.45, 0.1), at)
			Shapes.add(model, Shapes.cone(0.28, 0.9), Color(1.0, 0.85, 0.3), at * Vector3(1.25, 1, 1.25))
	model.scale *= float(look.get("size", 1.0))
	add_child(model)
	for body: StaticBody3D in find_children("*", "StaticBody3D", true, false):
		body.collision_layer = LAYER
	if look.deed.get("way") == "grows":
		var whole := model.scale
		model.scale = whole * 0.3
		if not before:
			create_tween().tween_property(model, "scale", whole, 0.7).set_trans(Tween.TRANS_BACK).set_ease(Tween.EASE_OUT)


func _thing(color: Color) -> Node3D:
	var thing := Node3D.new()
	if look.shape == "tree":
		thing.add_child(Things.scenery("meadow", 1, color))
	elif _stands():
		reach = 3.6
		var house := Built.new()
		house.build(str(look.shape))
		house.scale = Vector3.ONE * 0.62
		thing.add_child(house)
	else:
		var item := Things.item(str(look.shape), color)
		item.position.y = 0.9
		item.scale = Vector3.ONE * 1.6
		thing.add_child(item)
	Shapes.join(thing)
	return thing
