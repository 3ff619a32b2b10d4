extends CharacterBody2D

const Bolt := preload("res://bolt.gd")
const SPEED := 340.0
const FIRE_DELAY := 0.18

var cooldown := 0.0


func _physics_process(delta: float) -> void:
	var direction := Input.get_vector("move_left", "move_right", "move_up", "move_down")
	velocity = velocity.lerp(direction * SPEED, clampf(12.0 * delta, 0.0, 1.0))
	move_and_slide()
	look_at(get_global_mouse_position())

	cooldown -= delta
	if cooldown <= 0.0 and Input.is_action_pressed("shoot"):
		cooldown = FIRE_DELAY
		_fire()


func _fire() -> void:
	var bolt := Bolt.new()
	bolt.direction = transform.x
	bolt.position = position + transform.x * 32.0
	get_parent().add_child(bolt)
