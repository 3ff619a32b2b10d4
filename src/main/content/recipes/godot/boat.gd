# @id boat
# @title Boat on a lake: water you wade through slowly, a boat that floats, bobs and sails
# @tags boat, boats, sailboat, speedboat, lake, water, pond, sea, ocean, river, sail, swim, swimming, wading, fishing boat
# @use In main.gd: var boat := preload("res://boat.gd").new(); boat.position = Vector3(0, 0, -34); level.add_child(boat). Position = the middle of the lake, on flat ground; leave room for the whole lake. Close to the boat the player gets a "Sail (E)" button, E again hops out at the shore side. Options: water_size Vector2(40, 40), water_level 0.4, wade_speed 0.5 (how fast one walks in the water), max_speed 10, color. From code: enter(player), exit_vehicle(), driver. Signals: entered, exited.
# @file boat.gd
# @needs vehicle

extends "res://vehicle.gd"
# A sailing boat, and the lake around it.

const BEACH := Color(0.82, 0.66, 0.4)
## How far the boat keeps from the beach.
const KEEP := 2.6
const WATER := "
shader_type spatial;
render_mode cull_disabled;
varying vec2 place;

void vertex() {
	place = (MODEL_MATRIX * vec4(VERTEX, 1.0)).xz;
	VERTEX.y += step(0.0, VERTEX.y) * sin(place.x * 0.8 + TIME) * cos(place.y * 0.7 + TIME * 0.8) * 0.04;
}

void fragment() {
	float waves = sin(place.x * 1.6 + TIME) + sin(place.y * 1.9 - TIME * 0.8) + sin((place.x + place.y) * 1.1 + TIME * 0.6);
	ALBEDO = mix(vec3(0.08, 0.4, 0.75), vec3(0.45, 0.8, 0.95), smoothstep(1.2, 2.8, waves));
	ALPHA = 0.78;
	ROUGHNESS = 0.2;
}
"

@export var water_size := Vector2(40, 40)
@export var water_level := 0.4
@export var wade_speed := 0.5

var lake := Node3D.new()
var wader: Node3D
var time := 0.0


func _init() -> void:
	max_speed = 10.0
	acceleration = 6.0
	turn_speed = 1.5
	color = Color(0.72, 0.36, 0.2)
	seat = Vector3(0, 0.35, 0.9)


func _ready() -> void:
	super()
	motion_mode = MOTION_MODE_FLOATING
	# The lake stays where it is when the boat leaves.
	lake.top_level = true
	add_child(lake, false, INTERNAL_MODE_BACK)
	lake.global_transform = global_transform
	_build_lake()


func _prompt_text() -> String:
	return "Exit (E)" if driver else "Sail (E)"


func _move(delta: float) -> void:
	time += delta
	velocity = -global_basis.z * speed
	velocity.y = 0
	move_and_slide()
	# It never leaves the water.
	var place: Vector3 = lake.to_local(global_position)
	var room := water_size / 2 - Vector2.ONE * KEEP
	var inside := Vector3(clampf(place.x, -room.x, room.x), 0, clampf(place.z, -room.y, room.y))
	global_position = lake.to_global(inside)
	if absf(place.x) > room.x or absf(place.z) > room.y:
		speed = move_toward(speed, 0, acceleration * 3 * delta)


func _animate(steer: float, _delta: float) -> void:
	model.position.y = water_level - 0.3 + sin(time * 1.7) * 0.06
	model.rotation = Vector3(sin(time * 1.1) * 0.03 + speed * 0.006, 0, sin(time * 1.4) * 0.04 + steer * speed * 0.012)


# Hops out towards the nearest shore, onto dry land when it is close.
func _free_place() -> Vector3:
	var place: Vector3 = lake.to_local(global_position)
	var left := water_size / 2 - Vector2(absf(place.x), absf(place.z))
	var shore := Vector3(signf(place.x), 0, 0) if left.x < left.y else Vector3(0, 0, signf(place.z))
	if shore == Vector3.ZERO:
		shore = Vector3.BACK
	var way := minf(left.x, left.y) + 1.2
	return lake.to_global(place + shore * (way if way < 5 else 2.5) + Vector3.UP * 0.6)


func _on_water_entered(body: Node3D) -> void:
	if not wader and body.is_in_group("player") and "speed_multiplier" in body:
		wader = body
		wader.speed_multiplier *= wade_speed


func _on_water_left(body: Node3D) -> void:
	if body == wader:
		wader.speed_multiplier /= wade_speed
		wader = null


func _exit_tree() -> void:
	super()
	if is_instance_valid(wader):
		_on_water_left(wader)


func _build_lake() -> void:
	var shader := Shader.new()
	shader.code = WATER
	var water := ShaderMaterial.new()
	water.shader = shader
	var surface := PlaneMesh.new()
	surface.size = water_size
	surface.subdivide_width = 24
	surface.subdivide_depth = 24
	_add_part(surface, water, Vector3.UP * water_level, lake)
	for side: float in [-0.5, 0.5]:
		_add_beach(Vector3(side * water_size.x, 0, 0), water_size.y, 0)
		_add_beach(Vector3(0, 0, side * water_size.y), water_size.x, PI / 2)

	var shape := BoxShape3D.new()
	shape.size = Vector3(water_size.x - 1, water_level, water_size.y - 1)
	var collision := CollisionShape3D.new()
	collision.shape = shape
	collision.position.y = water_level / 2
	var field := Area3D.new()
	field.add_child(collision)
	field.body_entered.connect(_on_water_entered)
	field.body_exited.connect(_on_water_left)
	lake.add_child(field)


# A low bank that slopes to both sides: one walks in and out.
func _add_beach(at: Vector3, length: float, turn: float) -> void:
	var bank := PrismMesh.new()
	bank.size = Vector3(4, water_level + 0.15, length + 4)
	var body := StaticBody3D.new()
	body.position = at + Vector3.UP * bank.size.y / 2
	body.rotation.y = turn
	lake.add_child(body)
	_add_part(bank, _material(BEACH), Vector3.ZERO, body)
	var collision := CollisionShape3D.new()
	collision.shape = bank.create_convex_shape()
	body.add_child(collision)


func _build_model() -> void:
	var wood := _material(color)
	var dark := _material(color.darkened(0.35))
	var white := _material(Color(0.97, 0.97, 0.94))
	_add_part(_box(Vector3(1.5, 0.16, 2.9)), dark, Vector3(0, 0.2, 0.2))
	for side: float in [-0.75, 0.75]:
		_add_part(_box(Vector3(0.16, 0.55, 2.9)), wood, Vector3(side, 0.45, 0.2))
	_add_part(_box(Vector3(1.66, 0.55, 0.16)), wood, Vector3(0, 0.45, 1.65))
	_add_part(_box(Vector3(1.4, 0.1, 0.4)), dark, Vector3(0, 0.5, 1.3))
	var bow := PrismMesh.new()
	bow.size = Vector3(1.66, 1.3, 0.55)
	_add_part(bow, wood, Vector3(0, 0.45, -1.9)).rotation.x = -PI / 2
	_add_part(_box(Vector3(0.12, 3.8, 0.12)), dark, Vector3(0, 2.2, -0.6))
	_add_part(_box(Vector3(0.09, 0.09, 1.9)), dark, Vector3(0.3, 1.95, 0.25)).rotation.y = 0.37
	var sail := PrismMesh.new()
	sail.size = Vector3(1.8, 2.0, 0.05)
	sail.left_to_right = 0.0
	_add_part(sail, white, Vector3(0.3, 3.0, 0.25)).rotation.y = -1.2
	_add_part(_box(Vector3(0.03, 0.28, 0.5)), _material(Color(0.95, 0.3, 0.25)), Vector3(0, 4.0, -0.3))
