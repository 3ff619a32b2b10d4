# @id vehicle
# @title Drivable kart: walk up, press E (or tap Drive), drive with WASD or the joystick
# @tags vehicle, vehicles, car, cars, kart, drive, driving, racing, truck, ride
# @use In main.gd: var kart := preload("res://vehicle.gd").new(); kart.position = Vector3(4, 0.5, -4); level.add_child(kart). Position = bottom center; it faces -Z. Within 4 of it the player gets a "Drive (E)" button, E again gets out. Options: max_speed 22, acceleration 14, turn_speed 2.2, gravity 28, color. Coins, gates, checkpoints and boost pads work while driving. From code: enter(player), exit_vehicle(), driver (null when empty), speed. Signals: entered, exited.
# @file vehicle.gd

extends CharacterBody3D
# A car, such as a kart, that the player gets into and drives.

signal entered
signal exited

const REACH := 4.0
## A driver who is suddenly this far away was taken back to a checkpoint.
const LOST := 3.0
const FALL_LIMIT := -50.0

@export var max_speed := 22.0
@export var acceleration := 14.0
@export var turn_speed := 2.2
@export var gravity := 28.0
@export var color := Color(0.93, 0.22, 0.2)

var driver: CharacterBody3D
var last_driver: CharacterBody3D
var speed := 0.0
var boost_time := 0.0
var boost_factor := 1.0
var model := Node3D.new()
var front_wheels: Array[Node3D] = []
var wheels: Array[Node3D] = []
## Where the driver's feet are.
var seat := Vector3(0, 0.1, 0.25)
## Where the driver was put last: whoever moves the kart takes the driver along.
var driver_place := Vector3.ZERO
var prompt: Button


func _ready() -> void:
	add_to_group("vehicle")
	collision_mask = 3
	floor_snap_length = 0.4
	_add_collision()
	add_child(model, false, INTERNAL_MODE_BACK)
	_build_model()
	prompt = _add_prompt()
	prompt.pressed.connect(_use)


func _process(_delta: float) -> void:
	var player: CharacterBody3D = get_tree().get_first_node_in_group("player")
	var distance := INF
	if driver:
		distance = -1.0
	elif player and player.get("can_move") != false and global_position.distance_to(player.global_position) < REACH:
		distance = global_position.distance_to(player.global_position)
	prompt.text = _prompt_text()
	_offer(distance)
	if prompt.visible and Input.is_action_just_pressed("interact"):
		_use()


func _physics_process(delta: float) -> void:
	if driver and driver.global_position.distance_to(driver_place) > LOST:
		_let_go()
	_drive(delta)
	if not driver and collision_layer == 2 and _is_clear():
		collision_layer = 1
		if is_instance_valid(last_driver):
			remove_collision_exception_with(last_driver)
	if global_position.y < FALL_LIMIT:
		global_position = Vector3(0, 2, 0)
		velocity = Vector3.ZERO
		speed = 0
		if driver:
			_seat_driver()


func enter(player: CharacterBody3D) -> void:
	if driver:
		return
	driver = player
	last_driver = player
	# It may still roll, and race games put it back to the start.
	speed = 0.0
	# The player sits inside it now, and the camera looks through it, until the player is out again.
	collision_layer = 2
	add_collision_exception_with(player)
	_hold_player(player, true)
	if "yaw" in player:
		player.yaw = global_rotation.y
	_seat_driver()
	entered.emit()


func exit_vehicle() -> void:
	if not driver:
		return
	driver.global_position = _free_place()
	_let_go()


## What boost pads do: a push forward (or back, below 0), and a higher top speed for some seconds.
func boost(push: float, factor: float, seconds: float) -> void:
	if absf(push) > absf(speed) or push * speed < 0:
		speed = push
	boost_factor = factor
	boost_time = seconds


func _prompt_text() -> String:
	return "Exit (E)" if driver else "Drive (E)"


func _use() -> void:
	if driver:
		exit_vehicle()
	else:
		enter(get_tree().get_first_node_in_group("player"))


func _drive(delta: float) -> void:
	var gas := 0.0
	var steer := 0.0
	if driver:
		gas = Input.get_axis("move_down", "move_up")
		steer = Input.get_axis("move_right", "move_left")
	boost_time = maxf(boost_time - delta, 0.0)
	var top := max_speed * (boost_factor if boost_time > 0 else 1.0)
	var target := gas * top * (1.0 if gas > 0 else 0.5)
	var slowing := absf(target) < absf(speed) or target * speed < 0
	speed = move_toward(speed, target, acceleration * (1.5 if slowing else 1.0) * delta)

	var turn := 0.0
	if absf(speed) > 0.5:
		turn = steer * turn_speed * minf(1.0, absf(speed) / 6.0) * signf(speed) * delta
	rotate_y(turn)
	_move(delta)
	_animate(steer, delta)
	if driver:
		_seat_driver()
		if "yaw" in driver:
			driver.yaw += turn
			_turn_camera()


func _move(delta: float) -> void:
	var forward := -global_basis.z
	velocity = Vector3(forward.x * speed, velocity.y, forward.z * speed)
	if not is_on_floor():
		velocity.y -= gravity * delta
	move_and_slide()
	if is_on_wall():
		speed = get_real_velocity().dot(forward)


func _animate(steer: float, delta: float) -> void:
	for wheel in wheels:
		wheel.rotate_object_local(Vector3.RIGHT, -speed * delta / 0.32)
	for pivot in front_wheels:
		pivot.rotation.y = lerp_angle(pivot.rotation.y, steer * 0.45, minf(12 * delta, 1.0))
	# Lies on slopes and leans out of curves.
	var up := get_floor_normal() * global_basis if is_on_floor() else Vector3.UP
	var lean := steer * clampf(speed / 22.0, -1.0, 1.0) * 0.06
	var wanted := Vector3(asin(clampf(up.z, -1, 1)), 0, -asin(clampf(up.x, -1, 1)) - lean)
	model.rotation = model.rotation.lerp(wanted, minf(10 * delta, 1.0))


func _is_clear() -> bool:
	return not is_instance_valid(last_driver) or last_driver.global_position.distance_to(_seat()) > 1.6


func _seat() -> Vector3:
	return global_transform * seat


func _seat_driver() -> void:
	driver_place = _seat()
	driver.global_position = driver_place
	driver.velocity = Vector3.ZERO
	var body := driver.get_node_or_null("Model")
	if body:
		body.global_rotation.y = global_rotation.y


func _turn_camera() -> void:
	if driver.has_method("apply_camera"):
		driver.apply_camera()
	elif driver.has_method("rotate_camera"):
		driver.rotate_camera(Vector2.ZERO)


func _let_go() -> void:
	if is_instance_valid(driver):
		_hold_player(driver, false)
	driver = null
	exited.emit()


# Beside the kart, to its left unless something stands there.
func _free_place() -> Vector3:
	var body := CapsuleShape3D.new()
	body.radius = 0.4
	body.height = 1.8
	var query := PhysicsShapeQueryParameters3D.new()
	query.shape = body
	query.collision_mask = 1
	query.exclude = [get_rid(), driver.get_rid()]
	for place: Vector3 in [Vector3(-2.5, 0.2, 0), Vector3(2.5, 0.2, 0), Vector3(0, 0.2, 3), Vector3(0, 2, 0)]:
		query.transform.origin = global_transform * place + Vector3.UP * 1.1
		if get_world_3d().direct_space_state.intersect_shape(query, 1).is_empty():
			return global_transform * place
	return global_transform * Vector3(-2.5, 0.2, 0)


func _exit_tree() -> void:
	if driver:
		_let_go()


# A lying capsule rolls over low edges, as the player steps over them.
func _add_collision() -> void:
	var capsule := CapsuleShape3D.new()
	capsule.radius = 0.6
	capsule.height = 2.5
	var collision := CollisionShape3D.new()
	collision.shape = capsule
	collision.position.y = 0.6
	collision.rotation.x = PI / 2
	add_child(collision)


func _build_model() -> void:
	var paint := _material(color)
	var dark := _material(Color(0.12, 0.13, 0.16))
	var light := _material(Color(0.95, 0.95, 0.98))
	_add_part(_box(Vector3(1.1, 0.16, 2.3)), dark, Vector3(0, 0.3, 0))
	_add_part(_box(Vector3(0.8, 0.34, 0.8)), paint, Vector3(0, 0.5, -0.75))
	_add_part(_box(Vector3(1.25, 0.14, 0.3)), light, Vector3(0, 0.34, -1.25))
	_add_part(_box(Vector3(0.16, 0.34, 1.0)), paint, Vector3(-0.58, 0.5, 0.15))
	_add_part(_box(Vector3(0.16, 0.34, 1.0)), paint, Vector3(0.58, 0.5, 0.15))
	_add_part(_box(Vector3(0.9, 0.75, 0.16)), dark, Vector3(0, 0.75, 0.68))
	_add_part(_box(Vector3(0.9, 0.3, 0.45)), paint, Vector3(0, 0.5, 0.98))
	_add_part(_box(Vector3(1.3, 0.08, 0.34)), light, Vector3(0, 1.0, 1.15))
	for side: float in [-0.45, 0.45]:
		_add_part(_box(Vector3(0.07, 0.35, 0.12)), dark, Vector3(side, 0.82, 1.12))
		_add_wheel(Vector3(side * 1.65, 0.32, -0.8), true)
		_add_wheel(Vector3(side * 1.65, 0.32, 0.85), false)
	var steering := _add_part(_ring(0.2, 0.14), dark, Vector3(0, 0.85, -0.38))
	steering.rotation.x = -0.9


func _add_wheel(at: Vector3, steers: bool) -> void:
	var pivot := Node3D.new()
	pivot.position = at
	model.add_child(pivot)
	var wheel := Node3D.new()
	pivot.add_child(wheel)
	var tyre := _add_part(_disc(0.32, 0.26), _material(Color(0.1, 0.1, 0.12)), Vector3.ZERO, wheel)
	var hub := _add_part(_disc(0.17, 0.28), _material(Color(0.85, 0.87, 0.9)), Vector3.ZERO, wheel)
	var bar := _add_part(_box(Vector3(0.29, 0.3, 0.07)), _material(Color(0.3, 0.32, 0.36)), Vector3.ZERO, wheel)
	bar.scale = Vector3(1.0, 0.9, 1.0)
	for part in [tyre, hub]:
		part.rotation.z = PI / 2
	wheels.append(wheel)
	if steers:
		front_wheels.append(pivot)


func _add_part(mesh: PrimitiveMesh, material: Material, at: Vector3, to: Node3D = model) -> MeshInstance3D:
	var part := MeshInstance3D.new()
	part.mesh = mesh
	part.material_override = material
	part.position = at
	to.add_child(part)
	return part


func _box(extent: Vector3) -> BoxMesh:
	var mesh := BoxMesh.new()
	mesh.size = extent
	return mesh


func _disc(radius: float, width: float) -> CylinderMesh:
	var mesh := CylinderMesh.new()
	mesh.top_radius = radius
	mesh.bottom_radius = radius
	mesh.height = width
	mesh.radial_segments = 20
	mesh.rings = 1
	return mesh


func _ring(outer: float, inner: float) -> TorusMesh:
	var mesh := TorusMesh.new()
	mesh.outer_radius = outer
	mesh.inner_radius = inner
	mesh.rings = 16
	mesh.ring_segments = 8
	return mesh


func _material(tint: Color) -> StandardMaterial3D:
	var material := StandardMaterial3D.new()
	material.albedo_color = tint
	material.roughness = 0.5
	return material


#+ prompt


#+ hold_player
