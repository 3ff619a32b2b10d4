# @id boost_pad
# @title Boost pads: speed pads (zoom forward, works for cars too) and jump pads (launch up high)
# @tags boost pad, boost, speed pad, speed boost, dash pad, turbo, jump pad, launch pad, launcher, spring, super jump, nitro
# @use In main.gd: var boost_pad := preload("res://boost_pad.gd").new(); boost_pad.position = Vector3(0, 0, -10); level.add_child(boost_pad). Position = bottom center; a speed pad sends you along its arrows, its -Z: turn it with rotation.y. Options: kind "speed" or "jump", size Vector2(3, 4), push 24, boost 2 (times the speed), duration 1.5, jump_power 24 (about 10 high). Works for karts, too. Signal: boosted(body).
# @file boost_pad.gd

extends Area3D
# A pad that sends whoever touches it forward or up.

signal boosted(body: Node3D)

const COLORS := {"speed": Color(0.1, 0.75, 1.0), "jump": Color(0.35, 0.95, 0.3)}

@export_enum("speed", "jump") var kind := "speed"
@export var size := Vector2(3, 4)
@export var push := 24.0
@export var boost := 2.0
@export var duration := 1.5
@export var jump_power := 24.0

var runner: CharacterBody3D
var time_left := 0.0
var launched: CharacterBody3D
var launch_steps := 0
var clock := 0.0
var lamps: Array[StandardMaterial3D] = []


func _ready() -> void:
	add_to_group("boost_pad")
	collision_mask = 3
	_build_plate()
	for i in 3:
		if kind == "jump":
			_add_ring(i)
		else:
			_add_arrow(i)
	body_entered.connect(_on_body_entered)


func _process(delta: float) -> void:
	clock += delta
	for i in lamps.size():
		# The light runs along the arrows.
		var glow := 0.5 + 0.5 * sin(clock * 7.0 - i * 1.6)
		lamps[i].emission_energy_multiplier = 0.3 + glow * 1.2


func _physics_process(delta: float) -> void:
	if launch_steps > 0:
		# A held jump key makes an ordinary jump of the first step.
		launch_steps -= 1
		launched.velocity.y = jump_power
	if runner:
		time_left -= delta
		if time_left <= 0:
			end_boost()


func end_boost() -> void:
	if is_instance_valid(runner):
		runner.speed_multiplier /= boost
	runner = null


func _on_body_entered(body: Node3D) -> void:
	var is_kart := body.is_in_group("vehicle")
	# Whoever cannot move sits in a kart, or is out of the game for a moment.
	if not is_kart and not (body.is_in_group("player") and body.get("can_move") != false):
		return
	if kind == "jump":
		launched = body
		launch_steps = 2
	elif is_kart:
		if body.has_method("boost"):
			body.boost(push * signf(body.global_basis.z.dot(global_basis.z)), boost, duration)
	else:
		body.velocity = -global_basis.z * push
		_speed_up(body)
	boosted.emit(body)
	var squash := create_tween()
	squash.tween_property(self, "scale:y", 0.4, 0.06)
	squash.tween_property(self, "scale:y", 1.0, 0.25).set_trans(Tween.TRANS_BACK).set_ease(Tween.EASE_OUT)


# The newest pad counts: a row of them must not add up.
func _speed_up(player: CharacterBody3D) -> void:
	if "speed_multiplier" not in player:
		return
	get_tree().call_group("boost_pad", "end_boost")
	player.speed_multiplier *= boost
	runner = player
	time_left = duration


func _exit_tree() -> void:
	end_boost()


func _build_plate() -> void:
	var box := BoxShape3D.new()
	box.size = Vector3(size.x, 1.0, size.y)
	var collision := CollisionShape3D.new()
	collision.shape = box
	collision.position.y = 0.5
	add_child(collision)
	# It does not collide, so nobody stumbles over its edge.
	var plate := BoxMesh.new()
	plate.size = Vector3(size.x, 0.08, size.y)
	_add_mesh(plate, _material(Color(0.13, 0.15, 0.22)), Vector3(0, 0.04, 0))
	var rim := _material(COLORS[kind], 0.9)
	for side: float in [-0.5, 0.5]:
		var bar := BoxMesh.new()
		bar.size = Vector3(0.14, 0.12, size.y)
		_add_mesh(bar, rim, Vector3(side * (size.x - 0.14), 0.06, 0))


func _add_arrow(index: int) -> void:
	var lamp := _material(COLORS[kind], 1.0)
	lamps.append(lamp)
	var half := size.x * 0.3
	for side: float in [-1.0, 1.0]:
		var bar := BoxMesh.new()
		bar.size = Vector3(half * 1.5, 0.05, 0.28)
		var mesh := _add_mesh(bar, lamp, Vector3(side * half * 0.5, 0.09, size.y * (0.3 - index * 0.27)))
		mesh.rotation.y = -side * PI / 4


func _add_ring(index: int) -> void:
	var lamp := _material(COLORS[kind], 1.0)
	lamps.push_front(lamp)
	var radius := minf(size.x, size.y) * (0.14 + index * 0.13)
	var ring := TorusMesh.new()
	ring.outer_radius = radius
	ring.inner_radius = radius - 0.14
	ring.ring_segments = 6
	_add_mesh(ring, lamp, Vector3(0, 0.09, 0))


func _add_mesh(mesh: PrimitiveMesh, material: Material, at: Vector3) -> MeshInstance3D:
	mesh.material = material
	var part := MeshInstance3D.new()
	part.mesh = mesh
	part.position = at
	add_child(part, false, INTERNAL_MODE_BACK)
	return part


#+ glow
