# @id enemy_patrol
# @title Guard that walks a patrol path and chases you when it sees you
# @tags patrol, guard, patrolling, path, waypoints, enemy, guard path, sentry, stealth, opponent
# @use In main.gd: var guard := preload("res://enemy_patrol.gd").new(); guard.position = Vector3(0, 0, -16); guard.points = [Vector3(0, 0, 0), Vector3(8, 0, 0), Vector3(8, 0, -8)]; level.add_child(guard). Position = feet; points are seen from there. It sees only what is in front of it: sneak past its back. Options: ping_pong false (true walks back the same way), wait_time 0.6 at each point, spot_angle 70, and all of enemy_chase: enemy_name, hp, speed, damage, detect_range, size, color. Signal: defeated.
# @file enemy_patrol.gd
# @needs enemy_chase

extends "res://enemy_chase.gd"
# A guard on its rounds.

@export var points: Array = [Vector3.ZERO, Vector3(8, 0, 0)]
@export var ping_pong := false
@export var wait_time := 0.6
## Degrees to each side of straight ahead.
@export var spot_angle := 70.0

var next := 0
var step := 1
var wait := 0.0


func _init() -> void:
	enemy_name = "Guard"
	color = Color(0.25, 0.4, 0.75)


func _physics_process(delta: float) -> void:
	wait -= delta
	super(delta)


func _notices(player: Node3D, distance: float) -> bool:
	var way := player.global_position - global_position
	way.y = 0
	var sees := (-model.global_basis.z).angle_to(way) < deg_to_rad(spot_angle)
	return sees and super(player, distance)


func _wish(player: Node3D) -> Vector3:
	if chasing or points.is_empty():
		return super(player)
	var way: Vector3 = home + points[next] - global_position
	way.y = 0
	if way.length() < 0.3:
		_turn_to_next()
	return way.normalized() * speed * 0.6 if wait <= 0 else Vector3.ZERO


func _turn_to_next() -> void:
	wait = wait_time
	if ping_pong and (next + step < 0 or next + step >= points.size()):
		step = -step
	next = posmod(next + step, points.size())


func _build_model() -> void:
	super()
	var cap := _paint(Color(0.12, 0.16, 0.35))
	_add_ball(cap, Vector3(0, 1.38, 0.04), Vector3(0.8, 0.34, 0.75))
	_add_ball(cap, Vector3(0, 1.28, -0.34), Vector3(0.56, 0.08, 0.4))
	_add_ball(_paint(Color(1.0, 0.8, 0.25)), Vector3(0, 1.4, -0.32), Vector3(0.16, 0.16, 0.1))
