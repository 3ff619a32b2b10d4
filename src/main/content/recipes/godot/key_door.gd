# @id key_door
# @title Key and locked door: find the key, then the door opens for you
# @tags key, keys, locked door, lock, unlock, door key, gate, vault, escape room, obby door, find the key
# @use In main.gd: var key_door := preload("res://key_door.gd").new(); key_door.position = Vector3(0, 0, -14); key_door.key_position = Vector3(8, 1, 6); level.add_child(key_door). Position = bottom center of the door; key_position = center of the key, seen from the door. Options: key_name "Gold Key", key_color, door_size Vector3(4, 6, 0.5), door_color, keep_key true (false uses the key up). From code: has_key. Signals: key_taken, unlocked.
# @file key_door.gd
# @needs door

extends Node3D
# A locked door, and somewhere else the key to it.

signal key_taken
signal unlocked

@export var key_position := Vector3(6, 1, 5)
@export var key_name := "Gold Key"
@export var key_color := Color(1.0, 0.8, 0.2)
@export var door_size := Vector3(4, 6, 0.5)
@export var door_color := Color(0.45, 0.35, 0.6)
@export var keep_key := true

var has_key := false
var door: Node3D
var key := Area3D.new()
var lock_plate: Node3D
var badge: PanelContainer


func _ready() -> void:
	door = load("res://door.gd").new()
	door.size = door_size
	door.open_offset = Vector3(0, door_size.y - 0.2, 0)
	door.color = door_color
	door.locked = true
	add_child(door)
	lock_plate = _build_lock()
	door.panel.add_child(lock_plate, false, INTERNAL_MODE_BACK)
	_build_key()
	_build_badge()


func _process(delta: float) -> void:
	if is_instance_valid(key):
		key.rotate_y(2.5 * delta)
	if badge.visible:
		badge.position = Vector2(14, _y_in_stack(badge, "hud_left"))
	var player: Node3D = get_tree().get_first_node_in_group("player")
	if has_key and door.locked and player and global_position.distance_to(player.global_position) < door.sensor_radius:
		_unlock()


func _unlock() -> void:
	door.locked = false
	lock_plate.hide()
	if not keep_key:
		has_key = false
		badge.hide()
	unlocked.emit()


func _on_key_touched(body: Node3D) -> void:
	if has_key or not body.is_in_group("player"):
		return
	has_key = true
	badge.show()
	get_tree().call_group("sound_kit", "play", "buy")
	key_taken.emit()
	var leave := create_tween()
	leave.tween_property(key, "position:y", key.position.y + 1.5, 0.3).set_ease(Tween.EASE_OUT)
	leave.parallel().tween_property(key, "scale", Vector3.ONE * 0.05, 0.3)
	leave.tween_callback(key.queue_free)


func _build_key() -> void:
	key.position = key_position
	add_child(key)
	var ball := SphereShape3D.new()
	ball.radius = 0.9
	var collision := CollisionShape3D.new()
	collision.shape = ball
	key.add_child(collision)
	key.body_entered.connect(_on_key_touched)
	var material := _material(key_color, 0.4)
	var ring := TorusMesh.new()
	ring.outer_radius = 0.32
	ring.inner_radius = 0.18
	_add_mesh(key, ring, material, Vector3(0, 0.35, 0)).rotation.x = PI / 2
	_add_mesh(key, _box(Vector3(0.12, 0.8, 0.12)), material, Vector3(0, -0.3, 0))
	_add_mesh(key, _box(Vector3(0.28, 0.12, 0.12)), material, Vector3(0.18, -0.62, 0))
	_add_mesh(key, _box(Vector3(0.2, 0.12, 0.12)), material, Vector3(0.14, -0.4, 0))


func _build_lock() -> Node3D:
	var lock := Node3D.new()
	lock.position.y = minf(1.7, door_size.y * 0.45)
	var depth := door_size.z + 0.35
	_add_mesh(lock, _box(Vector3(0.9, 0.75, depth)), _material(key_color), Vector3.ZERO)
	_add_mesh(lock, _box(Vector3(0.14, 0.34, depth + 0.04)), _material(Color(0.15, 0.12, 0.1)), Vector3.ZERO)
	var bow := TorusMesh.new()
	bow.outer_radius = 0.36
	bow.inner_radius = 0.24
	_add_mesh(lock, bow, _material(Color(0.75, 0.77, 0.82)), Vector3(0, 0.4, 0)).rotation.x = PI / 2
	return lock


func _add_mesh(to: Node3D, mesh: PrimitiveMesh, material: Material, at: Vector3) -> MeshInstance3D:
	mesh.material = material
	var part := MeshInstance3D.new()
	part.mesh = mesh
	part.position = at
	to.add_child(part)
	return part


func _box(extent: Vector3) -> BoxMesh:
	var mesh := BoxMesh.new()
	mesh.size = extent
	return mesh


#+ glow


func _build_badge() -> void:
	badge = _hud_box()
	badge.add_to_group("hud_left")
	badge.hide()
	var label := Label.new()
	label.text = "KEY: " + key_name
	label.add_theme_font_size_override("font_size", 20)
	label.add_theme_color_override("font_color", key_color.lightened(0.3))
	badge.add_child(label)


#+ hud_box


#+ y_in_stack
