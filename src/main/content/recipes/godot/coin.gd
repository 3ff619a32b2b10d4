# @id coin
# @title Spinning coin pickup that adds to the score
# @tags coin, coins, collect, pickup, gem, money, score, treasure
# @use In main.gd: var coin := preload("res://coin.gd").new(); coin.position = Vector3(0, 1, -8); level.add_child(coin). Position = center, 1 above the floor. Options: value 1, radius 0.5, color (gold), look "coin" (or "cookie", "egg"), respawn_time 0 (0 = gone for good, else it comes back after so many seconds). Touching it gives the coins to score_hud or cash, whichever is in the game, and it works without one. Signal: collected(value).
# @file coin.gd

@tool
extends Area3D
# A coin that spins until the player touches it.

signal collected(value: int)

const SPIN := 3.0

@export var value := 1
@export var radius := 0.5
@export var color := Color(1.0, 0.78, 0.15)
@export_enum("coin", "cookie", "egg") var look := "coin"
## Seconds until it comes back; 0 means gone for good.
@export var respawn_time := 0.0

var disc := Node3D.new()


func _ready() -> void:
	add_child(disc, false, INTERNAL_MODE_BACK)
	match look:
		"cookie":
			_add_plate(1.0, 0.14, color)
			for i in 6:
				var place := Vector3.RIGHT.rotated(Vector3.BACK, i * 2.4) * radius * (0.2 + 0.1 * i)
				_add_ball(0.2, 0.4, Color(0.25, 0.13, 0.07)).position = place
		"egg":
			_add_ball(0.8, 2.1, color)
		_:
			_add_plate(1.0, 0.14, color.darkened(0.15))
			_add_plate(0.78, 0.18, color)
			_add_plate(0.3, 0.21, color.lightened(0.45))
	if Engine.is_editor_hint():
		return
	var ball := SphereShape3D.new()
	ball.radius = radius * 1.6
	var collision := CollisionShape3D.new()
	collision.shape = ball
	add_child(collision)
	body_entered.connect(_on_body_entered)


func _process(delta: float) -> void:
	disc.rotate_y(SPIN * delta)


func _add_plate(share: float, thickness: float, tint: Color) -> void:
	var plate := CylinderMesh.new()
	plate.top_radius = radius * share
	plate.bottom_radius = radius * share
	plate.height = radius * thickness * 2.0
	plate.rings = 1
	plate.radial_segments = 32
	_add_part(plate, tint).rotation.x = PI / 2


func _add_ball(share: float, height: float, tint: Color) -> MeshInstance3D:
	var ball := SphereMesh.new()
	ball.radius = radius * share
	ball.height = radius * height
	return _add_part(ball, tint)


func _add_part(shape: PrimitiveMesh, tint: Color) -> MeshInstance3D:
	var material := StandardMaterial3D.new()
	material.albedo_color = tint
	material.roughness = 0.35
	material.emission_enabled = true
	material.emission = tint * 0.35
	shape.material = material
	var mesh := MeshInstance3D.new()
	mesh.mesh = shape
	disc.add_child(mesh)
	return mesh


func _on_body_entered(body: Node3D) -> void:
	if not body.is_in_group("player"):
		return
	set_deferred("monitoring", false)
	get_tree().call_group("score_hud", "add_coins", value)
	collected.emit(value)
	var leave := create_tween()
	leave.tween_property(disc, "position:y", 1.4, 0.25).set_ease(Tween.EASE_OUT).set_trans(Tween.TRANS_CUBIC)
	leave.parallel().tween_property(disc, "scale", Vector3.ONE * 0.05, 0.25)
	leave.tween_callback(disc.hide)
	if respawn_time > 0:
		leave.tween_interval(respawn_time)
		leave.tween_callback(_come_back)
	else:
		leave.tween_callback(queue_free)


func _come_back() -> void:
	disc.position.y = 0
	disc.show()
	monitoring = true
	create_tween().tween_property(disc, "scale", Vector3.ONE, 0.3).set_trans(Tween.TRANS_BACK).set_ease(Tween.EASE_OUT)
