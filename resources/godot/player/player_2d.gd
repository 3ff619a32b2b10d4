extends CharacterBody2D
# The built-in 2D player. LOCKED: every Build restores this file, so do not edit it.
#
# Customise the player from your own scripts instead:
#   var player = get_tree().get_first_node_in_group("player")
#   player.side_view = true            # gravity and jumping; false is top-down
#   player.speed = 400.0               # also jump_velocity, gravity and can_move
#   player.get_node("Body").add_child(hat)    # hats and tools go under Body
#   player.set_spawn(Vector2(100, 300))    # new spawn point, and go there
#   player.respawn()                   # back to the spawn point
#   player.facing                      # ahead: the way it last walked, 1 long
#   second.keys = "_2"                 # another instance of player_2d.tscn: listens to jump_2, move_left_2 …

@export var side_view := false
@export var speed := 320.0
@export var jump_velocity := 620.0
@export var gravity := 1500.0
@export var can_move := true
@export var keys := ""

var spawn_point := Vector2.ZERO
var facing := Vector2.RIGHT

@onready var body: Node2D = $Body


func _ready() -> void:
	spawn_point = global_position


func set_spawn(pos: Vector2) -> void:
	spawn_point = pos
	respawn()


func respawn() -> void:
	global_position = spawn_point
	velocity = Vector2.ZERO


func _physics_process(delta: float) -> void:
	# From above there is no floor: the player slides along every wall alike.
	motion_mode = MOTION_MODE_GROUNDED if side_view else MOTION_MODE_FLOATING
	var input := Vector2.ZERO
	if can_move:
		input = Input.get_vector("move_left" + keys, "move_right" + keys, "move_up" + keys, "move_down" + keys)

	if side_view:
		if not is_on_floor():
			velocity.y += gravity * delta
		elif can_move and Input.is_action_pressed("jump" + keys):
			velocity.y = -jump_velocity
		velocity.x = move_toward(velocity.x, input.x * speed, speed * 8.0 * delta)
	else:
		velocity = velocity.move_toward(input * speed, speed * 8.0 * delta)
	move_and_slide()

	if side_view:
		input.y = 0.0
	if input != Vector2.ZERO:
		facing = input.normalized()
	if absf(velocity.x) > 5.0:
		body.scale.x = signf(velocity.x)
	if global_position.y > 5000.0:
		respawn()
