extends CharacterBody3D
# The built-in player. LOCKED: every Build restores this file, so do not edit it.
#
# Customise the player from your own scripts instead:
#   var player = get_tree().get_first_node_in_group("player")
#   player.speed_multiplier = 1.5      # faster or slower
#   player.jump_multiplier = 1.5       # higher or lower jumps
#   player.can_move = false            # stop walking, for a menu or a cutscene
#   player.get_node("Model").add_child(hat)    # hats and tools go under Model
#   player.set_spawn(Vector3(0, 5, 0)) # new spawn point, and go there
#   player.respawn()                   # back to the spawn point
#   -player.get_node("Model").global_basis.z    # ahead: only the Model turns, never the Player
#   second.keys = "_2"                 # another instance of player.tscn: listens to jump_2, move_left_2 …
#
# Controls: WASD or arrows walk, relative to the camera; Shift runs; Space jumps, hold it to keep
# hopping. The player falls with gravity, turns to where it walks and swings its arms and legs.
# Camera: hold the right mouse button and move the mouse to look around; the wheel zooms.
# On phones the touch controls press the same actions and call rotate_camera().
# Falling below FALL_LIMIT brings the player back to the SpawnLocation.

const WALK_SPEED := 7.0
const RUN_SPEED := 11.0
const JUMP_VELOCITY := 10.5
const GRAVITY := 28.0
const GROUND_ACCEL := 60.0
const AIR_ACCEL := 20.0
const TURN_SPEED := 12.0
const FALL_LIMIT := -50.0
const LOOK_SENSITIVITY := 0.006
const MIN_ZOOM := 2.0
const MAX_ZOOM := 25.0
const CAMERA_ROOM := 0.3
const PITCH_MIN := -1.3
const PITCH_MAX := 0.5

@export var speed_multiplier := 1.0
@export var jump_multiplier := 1.0
@export var can_move := true
@export var keys := ""

var spawn_point := Vector3.ZERO
var yaw := 0.0
var pitch := -0.35
var rotating := false
var walk_time := 0.0
# Things under Level are ready before the player, and may turn its view at once.
var camera_pivot: Node3D:
	get:
		return $CameraPivot
var spring_arm: SpringArm3D:
	get:
		return $CameraPivot/SpringArm

@onready var model: Node3D = $Model
@onready var camera: Camera3D = $CameraPivot/SpringArm/Camera
@onready var left_arm: Node3D = $Model/LeftArm
@onready var right_arm: Node3D = $Model/RightArm
@onready var left_leg: Node3D = $Model/LeftLeg
@onready var right_leg: Node3D = $Model/RightLeg


func _ready() -> void:
	spawn_point = global_position
	for body in get_tree().root.find_children("*", "CharacterBody3D", true, false):
		_keep_off_camera(body)
	get_tree().node_added.connect(_keep_off_camera)
	# Keeps the camera itself, not only its middle, out of floors and walls.
	var room := SphereShape3D.new()
	room.radius = CAMERA_ROOM
	spring_arm.shape = room
	_apply_camera()


# A wall behind the player pushes the camera nearer; whoever walks there does not.
func _keep_off_camera(node: Node) -> void:
	var body := node as CharacterBody3D
	if body:
		spring_arm.add_excluded_object(body.get_rid())
		var forget := spring_arm.remove_excluded_object.bind(body.get_rid())
		body.tree_exiting.connect(forget, CONNECT_ONE_SHOT)


func set_spawn(pos: Vector3) -> void:
	spawn_point = pos
	respawn()


func respawn() -> void:
	global_position = spawn_point
	velocity = Vector3.ZERO


func rotate_camera(relative: Vector2) -> void:
	yaw -= relative.x * LOOK_SENSITIVITY
	pitch = clampf(pitch - relative.y * LOOK_SENSITIVITY, PITCH_MIN, PITCH_MAX)
	_apply_camera()


func zoom_by(steps: float) -> void:
	spring_arm.spring_length = clampf(spring_arm.spring_length + steps * 1.5, MIN_ZOOM, MAX_ZOOM)


func _apply_camera() -> void:
	camera_pivot.rotation = Vector3(0, yaw, 0)
	spring_arm.rotation = Vector3(pitch, 0, 0)


func _unhandled_input(event: InputEvent) -> void:
	if event is InputEventMouseButton:
		if event.button_index == MOUSE_BUTTON_RIGHT:
			rotating = event.pressed
		elif event.pressed and event.button_index == MOUSE_BUTTON_WHEEL_UP:
			zoom_by(-1)
		elif event.pressed and event.button_index == MOUSE_BUTTON_WHEEL_DOWN:
			zoom_by(1)
	elif event is InputEventMouseMotion and rotating:
		rotate_camera(event.relative)


func _physics_process(delta: float) -> void:
	if not is_on_floor():
		velocity.y -= GRAVITY * delta
	elif Input.is_action_pressed("jump" + keys):
		velocity.y = JUMP_VELOCITY * jump_multiplier

	var input := Vector2.ZERO
	if can_move:
		input = Input.get_vector("move_left" + keys, "move_right" + keys, "move_up" + keys, "move_down" + keys)
	var direction := Vector3(input.x, 0, input.y).rotated(Vector3.UP, yaw)
	var speed := (RUN_SPEED if Input.is_action_pressed("sprint") else WALK_SPEED) * speed_multiplier
	var accel := GROUND_ACCEL if is_on_floor() else AIR_ACCEL
	var ground := Vector2(velocity.x, velocity.z)
	ground = ground.move_toward(Vector2(direction.x, direction.z) * speed, accel * delta)
	velocity.x = ground.x
	velocity.z = ground.y
	move_and_slide()

	if direction.length() > 0.1:
		var facing := atan2(-direction.x, -direction.z)
		model.rotation.y = lerp_angle(model.rotation.y, facing, minf(TURN_SPEED * delta, 1.0))
	_animate(delta, Vector2(velocity.x, velocity.z).length())

	if global_position.y < FALL_LIMIT:
		respawn()


func _animate(delta: float, speed: float) -> void:
	var swing := 0.0
	if is_on_floor() and speed > 0.5:
		walk_time += delta * (6.0 + speed)
		swing = sin(walk_time) * clampf(speed / WALK_SPEED, 0.0, 1.2) * 0.7
	var lift := 0.0 if is_on_floor() else 0.6
	var blend := minf(15.0 * delta, 1.0)
	left_arm.rotation.x = lerpf(left_arm.rotation.x, swing + lift, blend)
	right_arm.rotation.x = lerpf(right_arm.rotation.x, -swing + lift, blend)
	left_leg.rotation.x = lerpf(left_leg.rotation.x, -swing, blend)
	right_leg.rotation.x = lerpf(right_leg.rotation.x, swing, blend)
