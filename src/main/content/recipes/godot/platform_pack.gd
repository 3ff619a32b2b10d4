# @id platform_pack
# @title Platform pack: sliding, spinning, falling, bouncy, blinking and conveyor platforms for obbies
# @tags platform pack, platforms, falling platform, spinning platform, spinner platform, bouncy, trampoline, bounce pad, blinking platform, disappearing platform, conveyor, conveyor belt, sliding platform, obby platforms
# @use In main.gd: var platform := preload("res://platform_pack.gd").new(); platform.kind = "fall"; platform.position = Vector3(0, 1, -10); level.add_child(platform). Position = center. kind is one of: "slide" (offset Vector3(8, 0, 0), travel_time 3), "spin" (spin_speed 1.2), "fall" (fall_delay 0.6, then it comes back), "bounce" (bounce_power 22), "blink" (period 2), "conveyor" (direction Vector3(0, 0, -1), conveyor_speed 5). Options for all: size Vector3(4, 0.6, 4), color (each kind has its own). Signal: stepped_on.
# @file platform_pack.gd

extends AnimatableBody3D
# One platform of an obstacle course. Its colour tells what it does.

signal stepped_on

const COLORS := {
	"slide": Color(0.25, 0.6, 0.95),
	"spin": Color(0.75, 0.45, 0.95),
	"fall": Color(0.95, 0.55, 0.2),
	"bounce": Color(0.3, 0.85, 0.4),
	"blink": Color(0.95, 0.85, 0.3),
	"conveyor": Color(0.4, 0.45, 0.55),
}
## How long a fallen platform stays away.
const AWAY := 2.0

@export_enum("slide", "spin", "fall", "bounce", "blink", "conveyor") var kind := "slide"
@export var size := Vector3(4, 0.6, 4)
## Fully transparent means the colour of its kind.
@export var color := Color(0, 0, 0, 0)
@export var offset := Vector3(8, 0, 0)
@export var travel_time := 3.0
@export var spin_speed := 1.2
@export var fall_delay := 0.6
@export var bounce_power := 22.0
@export var period := 2.0
@export var direction := Vector3(0, 0, -1)
@export var conveyor_speed := 5.0

var start := Vector3.ZERO
var falling := false
var model := Node3D.new()
var stripes: Array[Node3D] = []
var collision := CollisionShape3D.new()


func _ready() -> void:
	start = position
	var shape := BoxShape3D.new()
	shape.size = size
	collision.shape = shape
	add_child(collision)
	add_child(model, false, INTERNAL_MODE_BACK)
	_build_model()
	_add_sensor()
	match kind:
		"slide":
			_slide()
		"blink":
			_blink()
		"conveyor":
			constant_linear_velocity = global_basis * direction.normalized() * conveyor_speed


func _physics_process(delta: float) -> void:
	if kind == "spin":
		rotate_y(spin_speed * delta)
	for stripe in stripes:
		stripe.position.z = wrapf(stripe.position.z - conveyor_speed * delta, -0.5, 0.5)


func _on_stepped_on(body: Node3D) -> void:
	if not body.is_in_group("player"):
		return
	stepped_on.emit()
	if kind == "bounce":
		_bounce(body)
	elif kind == "fall" and not falling:
		_fall()


func _slide() -> void:
	var travel := _movement().set_loops()
	travel.tween_property(self, "position", start + offset, maxf(travel_time, 0.1))
	travel.tween_property(self, "position", start, maxf(travel_time, 0.1))


func _blink() -> void:
	var turn := create_tween().set_loops()
	turn.tween_interval(maxf(period - 0.5, 0.1))
	# It flickers first, so that a jump can be planned.
	turn.tween_property(model, "scale", Vector3(0.9, 1, 0.9), 0.5).set_trans(Tween.TRANS_BOUNCE)
	turn.tween_callback(_set_solid.bind(false))
	turn.tween_interval(maxf(period, 0.1))
	turn.tween_callback(_set_solid.bind(true))
	turn.tween_property(model, "scale", Vector3.ONE, 0.1)


func _fall() -> void:
	falling = true
	var drop := _movement()
	for i in 6:
		drop.tween_property(model, "position:x", 0.1 if i % 2 == 0 else -0.1, maxf(fall_delay, 0.06) / 6)
	drop.tween_property(self, "position", start + Vector3.DOWN * 25, 1.2).set_trans(Tween.TRANS_QUAD).set_ease(Tween.EASE_IN)
	drop.tween_callback(_set_solid.bind(false))
	drop.tween_interval(AWAY)
	drop.tween_callback(_come_back)


func _come_back() -> void:
	position = start
	model.position.x = 0
	falling = false
	_set_solid(true)
	model.scale = Vector3.ONE * 0.1
	create_tween().tween_property(model, "scale", Vector3.ONE, 0.3).set_trans(Tween.TRANS_BACK).set_ease(Tween.EASE_OUT)


func _bounce(player: CharacterBody3D) -> void:
	# Twice: a held jump key makes an ordinary jump of the first step.
	var up := _movement()
	for i in 2:
		up.tween_callback(player.set.bind("velocity", Vector3(player.velocity.x, bounce_power, player.velocity.z)))
		up.tween_interval(0.01)
	var squash := create_tween()
	squash.tween_property(model, "scale", Vector3(1.1, 0.5, 1.1), 0.08)
	squash.tween_property(model, "scale", Vector3.ONE, 0.4).set_trans(Tween.TRANS_ELASTIC).set_ease(Tween.EASE_OUT)


func _set_solid(solid: bool) -> void:
	model.visible = solid
	collision.set_deferred("disabled", not solid)


# In step with the physics, so that it carries whoever stands on it.
func _movement() -> Tween:
	return create_tween().set_process_mode(Tween.TWEEN_PROCESS_PHYSICS).set_trans(Tween.TRANS_SINE).set_ease(Tween.EASE_IN_OUT)


func _add_sensor() -> void:
	var shape := BoxShape3D.new()
	shape.size = Vector3(size.x, 0.3, size.z)
	var field := CollisionShape3D.new()
	field.shape = shape
	field.position.y = size.y / 2 + 0.15
	var sensor := Area3D.new()
	sensor.add_child(field)
	sensor.body_entered.connect(_on_stepped_on)
	add_child(sensor)


func _build_model() -> void:
	var tint: Color = color if color.a > 0 else COLORS.get(kind, COLORS.slide)
	_add_box(model, size, tint, Vector3.ZERO)
	_add_box(model, Vector3(size.x * 0.94, size.y * 0.5, size.z * 0.94), tint.darkened(0.45), Vector3(0, -size.y * 0.3, 0))
	var top := size.y / 2
	match kind:
		"conveyor":
			_add_stripes(top)
		"bounce":
			_add_box(model, Vector3(size.x - 0.8, 0.06, size.z - 0.8), tint.lightened(0.5), Vector3(0, top, 0))
		"spin":
			for turn: float in [0.0, PI / 2]:
				_add_box(model, Vector3(size.x - 0.5, 0.05, 0.3), tint.lightened(0.5), Vector3(0, top, 0)).rotation.y = turn
		"fall":
			for side: float in [-0.25, 0.25]:
				_add_box(model, Vector3(0.12, 0.04, size.z * 0.8), tint.darkened(0.5), Vector3(side * size.x, top, 0)).rotation.y = side * 2
		_:
			_add_box(model, Vector3(size.x - 0.5, 0.05, size.z - 0.5), tint.lightened(0.3), Vector3(0, top, 0))


# Bars that run the way it pushes, as many as fit.
func _add_stripes(top: float) -> void:
	var belt := Node3D.new()
	model.add_child(belt)
	var way := direction.normalized()
	belt.rotation.y = atan2(-way.x, -way.z)
	var along := absf(way.z) * size.z + absf(way.x) * size.x
	var across := absf(way.x) * size.z + absf(way.z) * size.x
	for i in int(along) - 1:
		var stripe := Node3D.new()
		belt.add_child(stripe)
		_add_box(stripe, Vector3(across - 0.5, 0.05, 0.3), Color(1.0, 0.85, 0.3), Vector3(0, top, i + 1 - int(along) / 2.0))
		stripes.append(stripe)


func _add_box(to: Node3D, extent: Vector3, tint: Color, at: Vector3) -> MeshInstance3D:
	var material := StandardMaterial3D.new()
	material.albedo_color = tint
	var box := BoxMesh.new()
	box.size = extent
	box.material = material
	var mesh := MeshInstance3D.new()
	mesh.mesh = box
	mesh.position = at
	to.add_child(mesh)
	return mesh
