## The player in a place that came from Roblox, as tall as a Roblox character. Drag with the mouse to look
## around, walk with W, A, S and D or the arrow keys, jump with Space.
##
## Game parts that are added later find it as they find the built-in player: by the group "player", with its
## place at its feet, and with spawn_point, set_spawn(), respawn(), can_move, speed_multiplier and
## jump_multiplier. They also find the input actions that they steer by. Ahead of it is -$Model.global_basis.z:
## only its Model turns.
extends CharacterBody3D

## Where the player comes back to from now on.
signal spawn_moved(point: Vector3)

const STUD := 0.28
const STEP := 2 * STUD
## With less, the round foot would only touch the edge, too steep to stand on.
const LEAST_STEP := 0.1
const STEEPEST := 0.7
const HEIGHT := 1.4
const MIDDLE := Vector3(0, HEIGHT / 2, 0)
## How the built-in player falls, for whom game parts measure their throws, and how it gives way to them.
const USUAL_FALL := 28.0
const USUAL_ACCEL := 20.0
## A throw gives this speed at once. Wind or a jet pack gives less, but in each frame.
const LEAST_THROW := 2.0
const ACCEL_IN_WIND := 60.0
const ACTIONS := {
	"move_left": [KEY_A, KEY_LEFT],
	"move_right": [KEY_D, KEY_RIGHT],
	"move_up": [KEY_W, KEY_UP],
	"move_down": [KEY_S, KEY_DOWN],
	"jump": [KEY_SPACE],
}

var walk_speed := 16 * STUD
var jump_height := 2.0
var speed_multiplier := 1.0
var jump_multiplier := 1.0
var can_move := true
var spawn_point := Vector3.ZERO:
	set(point):
		spawn_point = point
		spawn_moved.emit(point)
## What a test wants in place of keys: to the right and backwards.
var sim_dir := Vector2.ZERO
var sim_jump := false
## Without entries there is no gun; else `damage`, `rate` in shots a second, and `range` in studs.
var blaster := {}
var shots := 0
var hits := 0

var _yaw := 0.0
var _pitch := -0.3
var _cooldown := 0.0
var _last_velocity := Vector3.ZERO
var _is_thrown := false
var _is_in_wind := false
var _model := Node3D.new()
var _arm := SpringArm3D.new()
var _camera := Camera3D.new()
var _gravity: float = ProjectSettings.get_setting("physics/3d/default_gravity", 9.8)

func _ready() -> void:
	add_to_group("vl_player")
	add_to_group("player")
	_add_actions()
	var shape := CapsuleShape3D.new()
	shape.radius = 0.3
	shape.height = HEIGHT
	var collision := CollisionShape3D.new()
	collision.shape = shape
	collision.position = MIDDLE
	add_child(collision)

	var capsule := CapsuleMesh.new()
	capsule.radius = shape.radius
	capsule.height = shape.height
	var surface := StandardMaterial3D.new()
	surface.albedo_color = Color(0.25, 0.55, 1.0)
	capsule.material = surface
	var look := MeshInstance3D.new()
	look.mesh = capsule
	look.position = MIDDLE
	_model.name = "Model"
	_model.add_child(look)
	# So high that what is made for a hand hangs beside the player.
	var hand := Node3D.new()
	hand.name = "RightArm"
	hand.position = Vector3(0.35, 1.3, 0)
	_model.add_child(hand)
	add_child(_model)

	_arm.spring_length = 4.5 if blaster.is_empty() else 2.6
	_arm.position = MIDDLE + Vector3(0, 0.6, 0)
	_arm.add_excluded_object(get_rid())
	add_child(_arm)
	_arm.add_child(_camera)
	_camera.current = true
	_turn()

func _input(event: InputEvent) -> void:
	var captured := Input.mouse_mode == Input.MOUSE_MODE_CAPTURED
	if event is InputEventMouseMotion:
		if captured or event.button_mask & (MOUSE_BUTTON_MASK_LEFT | MOUSE_BUTTON_MASK_RIGHT):
			_yaw -= event.relative.x * 0.006
			_pitch = clampf(_pitch - event.relative.y * 0.004, -1.2, 0.4)
			_turn()
	elif blaster.is_empty():
		return
	elif event is InputEventMouseButton and event.pressed and event.button_index == MOUSE_BUTTON_LEFT:
		if captured:
			shoot()
		else:
			Input.mouse_mode = Input.MOUSE_MODE_CAPTURED
	elif event is InputEventKey and event.pressed and event.physical_keycode == KEY_ESCAPE:
		Input.mouse_mode = Input.MOUSE_MODE_VISIBLE

func _physics_process(delta: float) -> void:
	_cooldown = maxf(_cooldown - delta, 0)
	if not blaster.is_empty():
		_arm.position = MIDDLE + Vector3(0.6, 0, 0).rotated(Vector3.UP, _yaw) + Vector3(0, 0.65, 0)
		if Input.mouse_mode == Input.MOUSE_MODE_CAPTURED and Input.is_physical_key_pressed(KEY_F):
			shoot()

	var wish := Input.get_vector("move_left", "move_right", "move_up", "move_down")
	wish = (wish + sim_dir).limit_length(1) if can_move else Vector2.ZERO
	var wanted := Vector3(wish.x, 0, wish.y).rotated(Vector3.UP, _yaw) * walk_speed * speed_multiplier
	if wanted != Vector3.ZERO:
		_model.rotation.y = atan2(-wanted.x, -wanted.z)
	_take_throws()
	_steer(wanted, delta)
	var stood := is_on_floor()
	if not stood:
		velocity.y -= _gravity * delta
	elif sim_jump or Input.is_action_pressed("jump"):
		velocity.y = sqrt(2 * _gravity * jump_height) * jump_multiplier
	move_and_slide()
	_last_velocity = velocity
	if stood and wanted.length() > 0.1 and is_on_wall():
		_step_up(wanted * delta)

func set_spawn(point: Vector3) -> void:
	spawn_point = point
	respawn()

func respawn() -> void:
	global_position = spawn_point
	velocity = Vector3.ZERO

## Turns the camera toward a point.
func look_at_point(point: Vector3) -> void:
	var way := point - _arm.global_position
	_yaw = atan2(-way.x, -way.z)
	_pitch = clampf(atan2(way.y, Vector2(way.x, way.z).length()), -1.2, 0.6)
	_turn()

## Answers what was hit; nothing when the blaster still cools down.
func shoot() -> Dictionary:
	if blaster.is_empty() or _cooldown > 0:
		return {}
	_cooldown = 1 / maxf(blaster.get("rate", 5), 0.5)
	shots += 1
	var ahead := -_camera.global_basis.z
	var chest := global_position + MIDDLE + Vector3(0, 0.45, 0)
	# From beside the player, so that a wall behind them does not catch the shot.
	var start := _camera.global_position
	start += ahead * maxf((chest - start).dot(ahead), 0)
	var end: Vector3 = start + ahead * (blaster.get("range", 500) * STUD)
	var ray := PhysicsRayQueryParameters3D.create(start, end)
	ray.exclude = [get_rid()]
	var hit := get_world_3d().direct_space_state.intersect_ray(ray)
	var side := _camera.global_basis.x * 0.25
	_trace(global_position + MIDDLE + Vector3(0, 0.35, 0) + side, hit.get("position", end))
	var target: Variant = hit.get("collider")
	while target is Node:
		if target.has_method("take_hit"):
			target.take_hit(blaster.get("damage", 25), self)
			hits += 1
			break
		target = target.get_parent()
	return hit

# Game parts change the velocity. A throw that is slower by this much carries this player over the same way.
func _take_throws() -> void:
	_is_in_wind = false
	for axis in 3:
		var given := absf(velocity[axis] - _last_velocity[axis])
		if given > LEAST_THROW:
			velocity[axis] *= sqrt(_gravity / USUAL_FALL)
			_is_thrown = _is_thrown or axis != Vector3.AXIS_Y
		elif given > 0 and axis != Vector3.AXIS_Y:
			_is_in_wind = true

# Walks off at once, also in the wind, but neither shakes off a throw nor stands in a storm.
func _steer(wanted: Vector3, delta: float) -> void:
	var goal := Vector2(wanted.x, wanted.z)
	var accel := INF
	if _is_in_wind:
		accel = ACCEL_IN_WIND
	elif _is_thrown:
		accel = USUAL_ACCEL * _gravity / USUAL_FALL
	var ground := Vector2(velocity.x, velocity.z).move_toward(goal, accel * delta)
	_is_thrown = _is_thrown and ground != goal
	velocity.x = ground.x
	velocity.z = ground.y

func _turn() -> void:
	_arm.rotation = Vector3(_pitch, _yaw, 0)

func _add_actions() -> void:
	for action: String in ACTIONS:
		if InputMap.has_action(action):
			continue
		InputMap.add_action(action)
		for code: Key in ACTIONS[action]:
			var key := InputEventKey.new()
			key.physical_keycode = code
			InputMap.action_add_event(action, key)

func _step_up(ahead: Vector3) -> void:
	var start := global_transform
	var raised := start.translated(Vector3.UP * STEP)
	var step := ahead.normalized() * maxf(ahead.length(), LEAST_STEP)
	if test_move(start, Vector3.UP * STEP) or test_move(raised, step):
		return
	global_transform = raised.translated(step)
	var below := move_and_collide(Vector3.DOWN * STEP)
	if not below or below.get_normal().y < STEEPEST:
		global_transform = start

func _trace(from: Vector3, to: Vector3) -> void:
	var line := ImmediateMesh.new()
	var surface := StandardMaterial3D.new()
	surface.shading_mode = BaseMaterial3D.SHADING_MODE_UNSHADED
	surface.albedo_color = Color(1.0, 0.9, 0.4)
	line.surface_begin(Mesh.PRIMITIVE_LINES, surface)
	line.surface_add_vertex(from)
	line.surface_add_vertex(to)
	line.surface_end()
	var tracer := MeshInstance3D.new()
	tracer.mesh = line
	get_tree().current_scene.add_child(tracer)
	get_tree().create_timer(0.06).timeout.connect(tracer.queue_free)
