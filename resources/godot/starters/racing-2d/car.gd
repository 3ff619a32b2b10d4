extends CharacterBody2D

const ACCEL := 700.0
const BRAKE := 900.0
const MAX_SPEED := 650.0
const MAX_REVERSE := 200.0
const FRICTION := 300.0
const STEER := 2.8
const GRIP := 6.0 # lower drifts more
const LOOK_AHEAD := 0.45 # seconds of road that the camera shows beyond the car

var speed := 0.0 # along the car's own facing; negative in reverse
var track: Node = null # the main scene, which knows where the road is

@onready var camera: Camera2D = $Camera2D


func _physics_process(delta: float) -> void:
	var top_speed := MAX_SPEED * 0.45 if _on_grass() else MAX_SPEED
	if Input.is_action_pressed("accelerate"):
		speed = minf(speed + ACCEL * delta, top_speed)
	elif Input.is_action_pressed("brake"):
		speed = maxf(speed - BRAKE * delta, -MAX_REVERSE)
	else:
		speed = move_toward(speed, 0.0, FRICTION * delta)
	if speed > top_speed:
		speed = move_toward(speed, top_speed, BRAKE * delta)

	var turn := Input.get_axis("steer_left", "steer_right")
	rotation += turn * STEER * clampf(absf(speed) / 250.0, 0.0, 1.0) * delta * signf(speed)
	velocity = velocity.lerp(transform.x * speed, clampf(GRIP * delta, 0.0, 1.0))
	if move_and_slide():
		speed *= 0.5
	camera.position.x = speed * LOOK_AHEAD


func _on_grass() -> bool:
	return track != null and track.has_method("is_on_road") and not track.is_on_road(position)
