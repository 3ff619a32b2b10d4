# @id elevator
# @title Elevator / lift: stand on it and press GO (or E) to ride to the next floor
# @tags elevator, lift, floors, go up, tower, building, platform up, ride up, escalator
# @use In main.gd: var elevator := preload("res://elevator.gd").new(); elevator.position = Vector3(8, 0, -8); level.add_child(elevator). Position = the ground below it. Options: floors [0.0, 6.0] (heights above its position; give each floor of your building one), speed 3, size Vector3(3, 0.5, 3), auto false (true rides by itself), wait 2 (seconds at each floor when auto), color. An empty lift comes to the floor where the player waits. From code: go_to(floor_index), next_floor(). Signal: arrived(floor_index).
# @file elevator.gd

extends Node3D
# A platform that rides from floor to floor.

signal arrived(floor_index: int)

## How close to the lift somebody waits for it.
const CALL_RANGE := 2.5

@export var floors: Array = [0.0, 6.0]
@export var speed := 3.0
@export var size := Vector3(3, 0.5, 3)
@export var auto := false
@export var wait := 2.0
@export var color := Color(0.95, 0.65, 0.2)

var current := 0
var target := 0
var direction := 1
var waited := 0.0
var platform := AnimatableBody3D.new()
var prompt: Button


func _ready() -> void:
	_build_platform()
	platform.position.y = _height(0)
	add_child(platform)
	prompt = _add_prompt()
	prompt.pressed.connect(next_floor)


func _process(_delta: float) -> void:
	var player: CharacterBody3D = get_tree().get_first_node_in_group("player")
	var offers: bool = player != null and not auto and not is_riding() and player.get("can_move") != false and _is_on(player)
	prompt.text = "GO up (E)" if _next() > current else "GO down (E)"
	_offer(0.5 if offers else INF)
	if prompt.visible and Input.is_action_just_pressed("interact"):
		next_floor()


func _physics_process(delta: float) -> void:
	var player: CharacterBody3D = get_tree().get_first_node_in_group("player")
	if not is_riding():
		waited += delta
		if auto and waited >= wait:
			next_floor()
		elif not auto and player:
			_come_to(player)
		return
	# Nobody is squashed: it waits until the place below is free.
	if target < current and player and _is_under(player):
		return
	platform.position.y = move_toward(platform.position.y, _height(target), speed * delta)
	if is_equal_approx(platform.position.y, _height(target)):
		current = target
		waited = 0.0
		print("Elevator arrived at floor ", current)
		arrived.emit(current)


func is_riding() -> bool:
	return target != current


func go_to(floor_index: int) -> void:
	if not is_riding():
		target = clampi(floor_index, 0, floors.size() - 1)


func next_floor() -> void:
	go_to(_next())


# Up to the top, then down again.
func _next() -> int:
	if current + direction < 0 or current + direction >= floors.size():
		direction = -direction
	return clampi(current + direction, 0, floors.size() - 1)


# Its top is as good as flush with the floor: the player walks onto it.
func _height(floor_index: int) -> float:
	return floors[floor_index] + 0.06 - size.y / 2


func _come_to(player: Node3D) -> void:
	var place := to_local(player.global_position)
	var beside := maxf(absf(place.x) - size.x / 2, absf(place.z) - size.z / 2)
	if beside < 0.3 or beside > CALL_RANGE:
		return
	for i in floors.size():
		if absf(floors[i] - place.y) < 1.0:
			go_to(i)
			return


# The place of a player is at the feet or, in an older game from Roblox, at the middle.
func _is_on(player: Node3D) -> bool:
	var place := platform.to_local(player.global_position)
	return absf(place.x) < size.x / 2 and absf(place.z) < size.z / 2 and absf(place.y - size.y / 2) < 1.0


func _is_under(player: Node3D) -> bool:
	var place := platform.to_local(player.global_position)
	return absf(place.x) < size.x / 2 + 0.5 and absf(place.z) < size.z / 2 + 0.5 and place.y < -0.2 and place.y > -3.0


func _build_platform() -> void:
	var shape := BoxShape3D.new()
	shape.size = size
	var collision := CollisionShape3D.new()
	collision.shape = shape
	platform.add_child(collision)
	_add_box(size, Color(0.25, 0.27, 0.35), Vector3.ZERO)
	_add_box(Vector3(size.x - 0.4, 0.04, size.z - 0.4), color, Vector3(0, size.y / 2, 0))
	for x: float in [-0.5, 0.5]:
		for z: float in [-0.5, 0.5]:
			_add_box(Vector3(0.14, 1.1, 0.14), color.darkened(0.2), Vector3(x * (size.x - 0.14), size.y / 2 + 0.55, z * (size.z - 0.14)))


func _add_box(extent: Vector3, tint: Color, at: Vector3) -> void:
	var material := StandardMaterial3D.new()
	material.albedo_color = tint
	var box := BoxMesh.new()
	box.size = extent
	box.material = material
	var mesh := MeshInstance3D.new()
	mesh.mesh = box
	mesh.position = at
	platform.add_child(mesh, false, INTERNAL_MODE_BACK)


#+ prompt
