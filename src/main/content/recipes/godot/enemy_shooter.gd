# @id enemy_shooter
# @title Shooter enemy: keeps its distance, dodges sideways and fires slow shots at you
# @tags shooter, shooting, shoot, gun, turret, sniper, enemy shooter, ranged, blaster, opponent, bullets
# @use In main.gd: var shooter := preload("res://enemy_shooter.gd").new(); shooter.position = Vector3(0, 0, -20); level.add_child(shooter). Position = feet. Add health first. Its shots are slow enough to step aside, and walls stop them. Options: fire_rate 1.6 (seconds between shots), shot_speed 12, keep_distance 7, turret false (true stands still), and all of enemy_chase: enemy_name, hp, speed, damage, detect_range, size, color. Signal: defeated.
# @file enemy_shooter.gd
# @needs enemy_chase

extends "res://enemy_chase.gd"
# Throws glowing balls from a distance.

const SHOT_LIFE := 4.0

@export var keep_distance := 7.0
@export var fire_rate := 1.6
@export var shot_speed := 12.0
@export var turret := false

var reload := 1.0
var strafe := 1.0
## Each shot, and the way it flies in a second.
var shots := {}


func _init() -> void:
	enemy_name = "Blaster"
	color = Color(0.9, 0.45, 0.2)


func _physics_process(delta: float) -> void:
	super(delta)
	for shot: Area3D in shots.keys():
		shot.global_position += shots[shot] * delta
	reload -= delta
	var player: Node3D = get_tree().get_first_node_in_group("player")
	if not player or not chasing or hp <= 0:
		return
	var way := player.global_position - global_position
	model.rotation.y = lerp_angle(model.rotation.y, atan2(-way.x, -way.z), minf(12 * delta, 1.0))
	if reload <= 0:
		reload = fire_rate
		strafe = [-1.0, 1.0].pick_random()
		_fire(player.global_position + Vector3.UP)


func take_hit(amount: int) -> void:
	super(amount)
	reload = maxf(reload, attack_cooldown)


func _wish(player: Node3D) -> Vector3:
	if turret:
		return Vector3.ZERO
	if not chasing:
		return super(player)
	var way := player.global_position - global_position
	way.y = 0
	var forward := way.normalized()
	# Nearer, further away, or around the player.
	if absf(way.length() - keep_distance) > 1.0:
		return forward * speed * signf(way.length() - keep_distance)
	return forward.cross(Vector3.UP) * strafe * speed * 0.6


func _fire(target: Vector3) -> void:
	var material := StandardMaterial3D.new()
	material.albedo_color = Color(1.0, 0.6, 0.2)
	material.emission_enabled = true
	material.emission = material.albedo_color
	material.emission_energy_multiplier = 1.5
	var ball := SphereMesh.new()
	ball.radius = 0.24
	ball.height = 0.48
	ball.material = material
	var mesh := MeshInstance3D.new()
	mesh.mesh = ball
	var shape := SphereShape3D.new()
	shape.radius = 0.24
	var collision := CollisionShape3D.new()
	collision.shape = shape
	var shot := Area3D.new()
	shot.add_child(mesh)
	shot.add_child(collision)
	# It flies on its own way, whatever its shooter does.
	shot.top_level = true
	add_child(shot)
	shot.global_position = global_position + Vector3.UP * 0.9 * size
	shots[shot] = (target - shot.global_position).normalized() * shot_speed
	shot.body_entered.connect(_on_shot_hit.bind(shot))
	var life := shot.create_tween()
	life.tween_interval(SHOT_LIFE)
	life.tween_callback(_end_shot.bind(shot))


func _on_shot_hit(body: Node3D, shot: Area3D) -> void:
	if body.is_in_group("player"):
		_attack(body)
	_end_shot(shot)


func _end_shot(shot: Area3D) -> void:
	shots.erase(shot)
	shot.queue_free()


func _build_model() -> void:
	super()
	var barrel := CylinderMesh.new()
	barrel.top_radius = 0.16
	barrel.bottom_radius = 0.12
	barrel.height = 0.7
	barrel.material = _paint(Color(0.25, 0.27, 0.33))
	var mesh := MeshInstance3D.new()
	mesh.mesh = barrel
	mesh.position = Vector3(0.55, 0.7, -0.5)
	mesh.rotation.x = -PI / 2
	model.add_child(mesh)
