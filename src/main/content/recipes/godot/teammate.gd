# @id teammate
# @title Teammate: a friend who follows you and fights enemies (helper, sidekick, shooter buddy)
# @tags teammate, team mate, friend, helper, sidekick, ally, buddy, follower, partner, squad, companion fighter, friend who helps
# @use In main.gd: var teammate := preload("res://teammate.gd").new(); teammate.mate_name = "Sam"; level.add_child(teammate). It finds the player by itself. role is "fighter" (shoots the nearest enemy), "follower" (only comes along) or "healer" (heals you when you are hurt, with health). Options: attack_range 12, fire_rate 1, damage 10, follow_distance 2.6, side -1.4 (how far beside you; give a second mate 1.4), heal_amount 10, heal_every 3, color (shirt). Signal: attacked(enemy).
# @file teammate.gd

extends CharacterBody3D
# A friend at the player's side.

signal attacked(enemy: Node3D)

const GRAVITY := 28.0
const HOP := 8.0
const RUN := 8.0
## So far away it comes back in one jump.
const LOST := 20.0

@export var mate_name := "Sam"
@export_enum("fighter", "follower", "healer") var role := "fighter"
@export var follow_distance := 2.6
@export var side := -1.4
@export var attack_range := 12.0
@export var fire_rate := 1.0
@export var damage := 10
@export var heal_amount := 10
@export var heal_every := 3.0
@export var color := Color(0.95, 0.6, 0.2)

var model: Node3D
var legs: Array[Node3D] = []
var wait := 1.0
var walk_time := 0.0


func _ready() -> void:
	add_to_group("teammate")
	# On the layer of everything alive: the player's way and camera are never blocked by a friend.
	collision_layer = 2
	collision_mask = 1
	model = _add_person(color)
	_add_name(mate_name)


func _physics_process(delta: float) -> void:
	var player: CharacterBody3D = get_tree().get_first_node_in_group("player")
	if not player:
		return
	_follow(player, delta)
	wait -= delta
	if wait > 0:
		return
	match role:
		"fighter":
			var enemy := _nearest_enemy()
			if enemy:
				_attack(enemy)
		"healer":
			var health := get_tree().get_first_node_in_group("health")
			if health and health.health < health.max_health:
				_heal(player, health)


func _follow(player: CharacterBody3D, delta: float) -> void:
	var body: Node3D = player.get_node_or_null("Model")
	var look := (body if body else player).global_basis
	var goal := player.global_position + look.z * follow_distance + look.x * side
	var way := goal - global_position
	if way.length() > LOST:
		global_position = goal + Vector3.UP * 0.5
		velocity = Vector3.ZERO
	way.y = 0
	var pace := RUN * clampf(way.length() / 2.0, 0.0, 1.6) if way.length() > 0.6 else 0.0
	velocity.x = way.normalized().x * pace
	velocity.z = way.normalized().z * pace
	if not is_on_floor():
		velocity.y -= GRAVITY * delta
	elif pace > 0 and (is_on_wall() or player.global_position.y > global_position.y + 1.2):
		velocity.y = HOP
	move_and_slide()
	if pace > 0.5:
		_turn_to(goal, delta)
	walk_time += delta * (6 + pace) if pace > 0.5 else 0.0
	for i in legs.size():
		legs[i].rotation.x = sin(walk_time + i * PI) * minf(pace / RUN, 1.0) * 0.7


func _turn_to(point: Vector3, delta: float) -> void:
	var way := point - global_position
	model.rotation.y = lerp_angle(model.rotation.y, atan2(-way.x, -way.z), minf(12 * delta, 1.0))


func _nearest_enemy() -> Node3D:
	var nearest: Node3D
	for enemy: Node3D in get_tree().get_nodes_in_group("enemy"):
		var distance := global_position.distance_to(enemy.global_position)
		if distance < attack_range and (not nearest or distance < global_position.distance_to(nearest.global_position)):
			nearest = enemy
	return nearest


func _attack(enemy: Node3D) -> void:
	wait = fire_rate
	_turn_to(enemy.global_position, 1.0)
	_throw(enemy.global_position + Vector3.UP * 0.8, Color(0.4, 0.85, 1.0))
	if enemy.has_method("take_hit"):
		enemy.take_hit(damage)
	attacked.emit(enemy)


func _heal(player: Node3D, health: Node) -> void:
	wait = heal_every
	_turn_to(player.global_position, 1.0)
	_throw(player.global_position + Vector3.UP * 1.2, Color(0.4, 1.0, 0.5))
	health.heal(heal_amount)


# A beam of light that fades at once.
func _throw(target: Vector3, tint: Color) -> void:
	var from := global_position + Vector3.UP * 1.2
	var material := StandardMaterial3D.new()
	material.albedo_color = tint
	material.shading_mode = BaseMaterial3D.SHADING_MODE_UNSHADED
	var beam := BoxMesh.new()
	beam.size = Vector3(0.12, 0.12, from.distance_to(target))
	beam.material = material
	var mesh := MeshInstance3D.new()
	mesh.mesh = beam
	mesh.top_level = true
	add_child(mesh, false, INTERNAL_MODE_BACK)
	mesh.look_at_from_position((from + target) / 2, target, Vector3.UP if absf((target - from).normalized().y) < 0.99 else Vector3.RIGHT)
	var fade := mesh.create_tween()
	fade.tween_property(mesh, "scale", Vector3(0.1, 0.1, 1), 0.2)
	fade.tween_callback(mesh.queue_free)


func _add_person(shirt: Color) -> Node3D:
	var capsule := CapsuleShape3D.new()
	capsule.radius = 0.4
	capsule.height = 2.0
	var collision := CollisionShape3D.new()
	collision.shape = capsule
	collision.position.y = 1.0
	add_child(collision)

	var person := Node3D.new()
	add_child(person, false, INTERNAL_MODE_BACK)
	var skin := Color(0.78, 0.55, 0.4)
	var hair := Color(0.15, 0.1, 0.08)
	_add_box(person, Vector3(0.84, 0.8, 0.42), shirt, Vector3(0, 1.2, 0))
	_add_box(person, Vector3(0.5, 0.48, 0.5), skin, Vector3(0, 1.85, 0))
	_add_box(person, Vector3(0.56, 0.2, 0.56), hair, Vector3(0, 2.12, 0))
	for turn: float in [-1.0, 1.0]:
		_add_box(person, Vector3(0.08, 0.1, 0.02), Color.BLACK, Vector3(0.11 * turn, 1.9, -0.255))
		_add_box(person, Vector3(0.28, 0.8, 0.34), skin, Vector3(0.57 * turn, 1.2, 0))
		var leg := Node3D.new()
		leg.position = Vector3(0.21 * turn, 0.8, 0)
		person.add_child(leg)
		_add_box(leg, Vector3(0.38, 0.8, 0.4), Color(0.2, 0.25, 0.35), Vector3(0, -0.4, 0))
		legs.append(leg)
	return person


func _add_box(to: Node3D, extent: Vector3, tint: Color, at: Vector3) -> void:
	var material := StandardMaterial3D.new()
	material.albedo_color = tint
	var box := BoxMesh.new()
	box.size = extent
	box.material = material
	var mesh := MeshInstance3D.new()
	mesh.mesh = box
	mesh.position = at
	to.add_child(mesh)


#+ name_tag
