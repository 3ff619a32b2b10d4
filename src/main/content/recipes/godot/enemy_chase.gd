# @id enemy_chase
# @title Enemy that chases the player and hurts on touch (monster, zombie, chaser)
# @tags enemy, enemies, chase, chase me, chaser, monster, zombie, bad guy, opponent, ai opponent, hunter, attacks me
# @use In main.gd: var monster := preload("res://enemy_chase.gd").new(); monster.position = Vector3(0, 0, -16); level.add_child(monster). It looks like a round monster with horns and teeth, 1.5 high. For another look (a skeleton, a robot) write a script of your own that extends "res://enemy_chase.gd" with func _build_model() -> void: that adds parts, feet at y = 0 and face at -Z: _add_ball(_paint(Color.WHITE), Vector3(0, 1.2, 0), Vector3(0.5, 0.5, 0.5)) is a ball by its centre and size, and model.add_child(mesh) takes any other. Its func _wish(player: Node3D) -> Vector3: returns where it walks, as a velocity, and func _attack(player: Node3D) -> void: is what its touch does: override them for one that steals or runs away. Position = feet, at least 10 from the spawn. Add health first: without it a touch sends the player back to the checkpoint. Options: enemy_name "Monster", hp 30, speed 4, size 1, damage 10, detect_range 14, attack_cooldown 1, color, drop_coin true (when coin.gd is in the game), show_name true. Jumping on its head defeats it. From code: take_hit(amount). Signal: defeated.
# @file enemy_chase.gd

extends CharacterBody3D
# A monster that runs after the player, and home again when it has lost sight of them.

signal defeated

const GRAVITY := 28.0
const HOP := 7.0
const BOUNCE := 9.0
## It gives up when the player is this many times detect_range away.
const GIVE_UP := 1.6
const FALL_LIMIT := -50.0
## Seconds from the first touch to the blow.
const WIND_UP := 0.35

@export var enemy_name := "Monster"
@export var hp := 30
@export var speed := 4.0
@export var size := 1.0
@export var damage := 10
@export var detect_range := 14.0
@export var attack_cooldown := 1.0
@export var color := Color(0.62, 0.25, 0.75)
@export var drop_coin := true
@export var show_name := true

var home := Vector3.ZERO
var chasing := false
var cooldown := 0.0
var walk_time := 0.0
var model := Node3D.new()
var skin := StandardMaterial3D.new()


func _ready() -> void:
	add_to_group("enemy")
	# On a layer of its own: the player's way and camera are never blocked by a monster.
	collision_layer = 2
	collision_mask = 3
	home = global_position
	var capsule := CapsuleShape3D.new()
	capsule.radius = 0.45 * size
	capsule.height = 1.4 * size
	var collision := CollisionShape3D.new()
	collision.shape = capsule
	collision.position.y = 0.7 * size
	add_child(collision)
	model.scale = Vector3.ONE * size
	add_child(model, false, INTERNAL_MODE_BACK)
	skin.albedo_color = color
	skin.roughness = 0.8
	# White light for the moment of a hit.
	skin.emission_enabled = true
	skin.emission = Color.WHITE
	skin.emission_energy_multiplier = 0.0
	_build_model()
	if show_name:
		_add_name(enemy_name, 1.75 * size)


func _physics_process(delta: float) -> void:
	var player: CharacterBody3D = get_tree().get_first_node_in_group("player")
	cooldown -= delta
	if player:
		var distance := global_position.distance_to(player.global_position)
		chasing = distance < detect_range * GIVE_UP if chasing else _notices(player, distance)
		if _is_stomped_by(player, delta):
			player.velocity.y = BOUNCE
			_on_stomped()
			if hp <= 0:
				return
		if distance > 1.4 * size + 0.4:
			cooldown = maxf(cooldown, WIND_UP)
		elif cooldown <= 0:
			_attack(player)
	_move(_wish(player), delta)
	# Whoever is lured over an edge is beaten: nobody can find it any more.
	if global_position.y < FALL_LIMIT and hp > 0:
		drop_coin = false
		_defeat()


func _notices(_player: Node3D, distance: float) -> bool:
	return distance < detect_range


func _on_stomped() -> void:
	_defeat()


## Where it wants to go: a direction on the ground, as long as its speed.
func _wish(player: Node3D) -> Vector3:
	var goal := player.global_position if chasing else home
	var way := goal - global_position
	way.y = 0
	var near := 0.9 * size if chasing else 0.3
	return way.normalized() * speed if way.length() > near else Vector3.ZERO


func _move(wish: Vector3, delta: float) -> void:
	velocity.x = wish.x
	velocity.z = wish.z
	if not is_on_floor():
		velocity.y -= GRAVITY * delta
	elif is_on_wall() and wish != Vector3.ZERO:
		velocity.y = HOP
	move_and_slide()
	if wish != Vector3.ZERO:
		model.rotation.y = lerp_angle(model.rotation.y, atan2(-wish.x, -wish.z), minf(10 * delta, 1.0))
		walk_time += delta * (4.0 + speed)
	# Waddles and bounces while it walks.
	model.rotation.z = sin(walk_time) * 0.12
	model.position.y = absf(sin(walk_time)) * 0.12 * size


func _attack(player: Node3D) -> void:
	cooldown = attack_cooldown
	# It waits until a talk is over.
	if player.is_in_group("talking"):
		return
	var health := get_tree().get_first_node_in_group("health")
	if health:
		health.take_damage(damage, global_position)
	elif player.has_method("respawn"):
		player.respawn()


# A falling player is on the head within the next moment, or falls past it.
func _is_stomped_by(player: CharacterBody3D, delta: float) -> bool:
	var above := player.global_position - global_position
	var beside := Vector2(above.x, above.z).length()
	var next_height := above.y + player.velocity.y * delta * 2
	return player.velocity.y < -0.5 and beside < 0.9 * size and above.y > 1.2 * size and next_height < 1.4 * size


func take_hit(amount: int) -> void:
	if hp <= 0:
		return
	hp -= amount
	if hp <= 0:
		_defeat()
		return
	# Whoever was just hit does not strike back at once.
	cooldown = maxf(cooldown, attack_cooldown)
	skin.emission_energy_multiplier = 1.0
	var flash := create_tween()
	flash.tween_interval(0.15)
	flash.tween_property(skin, "emission_energy_multiplier", 0.0, 0.05)


func _defeat() -> void:
	hp = 0
	remove_from_group("enemy")
	set_physics_process(false)
	collision_layer = 0
	if drop_coin and ResourceLoader.exists("res://coin.gd"):
		var coin: Node3D = load("res://coin.gd").new()
		coin.position = position + Vector3.UP
		add_sibling.call_deferred(coin)
	defeated.emit()
	var squash := create_tween()
	squash.tween_property(model, "scale", Vector3(1.4, 0.15, 1.4) * size, 0.12)
	squash.tween_interval(0.25)
	squash.tween_callback(queue_free)


func _build_model() -> void:
	var dark := _paint(color.darkened(0.45))
	var white := _paint(Color.WHITE)
	var black := _paint(Color(0.08, 0.06, 0.1))
	_add_ball(skin, Vector3(0, 0.72, 0), Vector3(1.0, 1.15, 0.9))
	_add_ball(dark, Vector3(0, 1.02, 0.16), Vector3(0.85, 0.6, 0.7))
	for side: float in [-1.0, 1.0]:
		_add_ball(white, Vector3(0.2 * side, 0.92, -0.36), Vector3(0.3, 0.34, 0.2))
		_add_ball(black, Vector3(0.17 * side, 0.9, -0.45), Vector3(0.13, 0.17, 0.08))
		_add_ball(dark, Vector3(0.24 * side, 0.12, -0.05), Vector3(0.34, 0.24, 0.46))
		_add_ball(skin, Vector3(0.52 * side, 0.62, -0.1), Vector3(0.22, 0.42, 0.26))
		_add_horn(white, side)
	for tooth: float in [-0.12, 0.0, 0.12]:
		_add_ball(white, Vector3(tooth, 0.62, -0.43), Vector3(0.09, 0.13, 0.06))


func _add_ball(material: Material, at: Vector3, stretch: Vector3) -> void:
	var ball := SphereMesh.new()
	ball.radial_segments = 20
	ball.rings = 10
	ball.material = material
	var mesh := MeshInstance3D.new()
	mesh.mesh = ball
	mesh.position = at
	mesh.scale = stretch
	model.add_child(mesh)


func _add_horn(material: Material, side: float) -> void:
	var cone := CylinderMesh.new()
	cone.top_radius = 0.0
	cone.bottom_radius = 0.09
	cone.height = 0.3
	cone.material = material
	var mesh := MeshInstance3D.new()
	mesh.mesh = cone
	mesh.position = Vector3(0.28 * side, 1.36, 0.02)
	mesh.rotation.z = -0.4 * side
	model.add_child(mesh)


func _paint(tint: Color) -> StandardMaterial3D:
	var material := StandardMaterial3D.new()
	material.albedo_color = tint
	material.roughness = 0.8
	return material


#+ name_tag
