extends CharacterBody2D

const SPEED := 300.0
const GRAVITY := 1200.0
const MAX_FALL_SPEED := 1400.0
const JUMP_VELOCITY := -520.0
const COYOTE_TIME := 0.1 # a jump still counts this long after running off a ledge
const JUMP_BUFFER := 0.1 # and this long before landing
const FALL_LIMIT := 1500.0

var coyote_left := 0.0
var buffer_left := 0.0
var spawn_point := Vector2.ZERO

@onready var eyes: Polygon2D = $Eyes


func _ready() -> void:
	spawn_point = position


func _physics_process(delta: float) -> void:
	if is_on_floor():
		coyote_left = COYOTE_TIME
	else:
		coyote_left -= delta
		velocity.y = minf(velocity.y + GRAVITY * delta, MAX_FALL_SPEED)

	if Input.is_action_just_pressed("jump"):
		buffer_left = JUMP_BUFFER
	else:
		buffer_left -= delta
	if buffer_left > 0.0 and coyote_left > 0.0:
		velocity.y = JUMP_VELOCITY
		buffer_left = 0.0
		coyote_left = 0.0

	var direction := Input.get_axis("move_left", "move_right")
	velocity.x = move_toward(velocity.x, direction * SPEED, 3000.0 * delta)
	move_and_slide()
	if direction != 0.0:
		eyes.scale.x = signf(direction)

	if position.y > FALL_LIMIT:
		position = spawn_point
		velocity = Vector2.ZERO
