# @id zombie_spawner
# @title Zombie horde: waves of zombies that spawn around an area and chase you
# @tags zombie, zombies, horde, waves, wave, spawner, survival, undead, swarm, enemies, spawn enemies
# @use In main.gd: var zombie_spawner := preload("res://zombie_spawner.gd").new(); zombie_spawner.position = Vector3(0, 0, -14); level.add_child(zombie_spawner). Position = the middle of the ring on which they rise. Add health and player_attack first. Options: first_wave 3 (zombies), per_wave 2 (more each wave), max_alive 8, wave_pause 4, max_waves 0 (endless), spawn_radius 12, zombie_speed 2.6, zombie_hp 20, zombie_size 1, zombie_color, damage 10, auto_start true (false: call start()). Signals: wave_started(n), wave_cleared(n), all_waves_cleared.
# @file zombie_spawner.gd
# @needs enemy_chase

extends Node3D
# Sends one wave of zombies after the other.

signal wave_started(n: int)
signal wave_cleared(n: int)
signal all_waves_cleared

## Zombies in the first wave.
@export var first_wave := 3
@export var per_wave := 2
@export var max_alive := 8
@export var wave_pause := 4.0
## 0 means that they never end.
@export var max_waves := 0
@export var spawn_radius := 12.0
@export var zombie_speed := 2.6
@export var zombie_hp := 20
@export var zombie_size := 1.0
@export var zombie_color := Color(0.5, 0.78, 0.36)
@export var damage := 10
@export var auto_start := true

var wave := 0
## Zombies of this wave that are still to rise, and those that walk.
var waiting := 0
var alive := 0
var running := false
var pause := 0.0
var rise_wait := 0.0
var box: PanelContainer
var label := Label.new()


func _ready() -> void:
	box = _hud_box()
	box.add_to_group("hud_left")
	label.add_theme_font_size_override("font_size", 22)
	box.add_child(label)
	if auto_start:
		start()


func _process(delta: float) -> void:
	box.visible = running
	box.position = Vector2(14, _y_in_stack(box, "hud_left"))
	if not running:
		return
	pause -= delta
	rise_wait -= delta
	if waiting == 0 and alive == 0 and pause <= 0:
		_start_wave()
	elif waiting > 0 and alive < max_alive and rise_wait <= 0:
		_add_zombie()
	var count := "%d/%d" % [wave, max_waves] if max_waves > 0 else str(wave)
	label.text = "Wave %s   Zombies: %d" % [count, waiting + alive] if waiting + alive > 0 else "Next wave in %d" % ceili(pause)


func start() -> void:
	if running:
		return
	running = true
	wave = 0
	pause = 1.0
	# As long as some are still to come, nobody has defeated them all.
	add_to_group("more_enemies")


func _start_wave() -> void:
	wave += 1
	waiting = first_wave + per_wave * (wave - 1)
	print("Wave ", wave, "! Zombies: ", waiting)
	wave_started.emit(wave)


func _add_zombie() -> void:
	waiting -= 1
	alive += 1
	rise_wait = 0.3
	var zombie := Zombie.new()
	zombie.enemy_name = "Zombie"
	zombie.show_name = false
	zombie.hp = zombie_hp
	zombie.speed = zombie_speed * randf_range(0.85, 1.15)
	zombie.damage = damage
	zombie.size = zombie_size
	zombie.color = zombie_color.darkened(randf() * 0.25)
	# They know where you are.
	zombie.detect_range = 1000.0
	zombie.position = Vector3.FORWARD.rotated(Vector3.UP, randf() * TAU) * spawn_radius + Vector3.UP * 0.1
	zombie.defeated.connect(_on_defeated)
	add_child(zombie)


func _on_defeated() -> void:
	alive -= 1
	if waiting + alive > 0:
		return
	pause = wave_pause
	wave_cleared.emit(wave)
	if max_waves > 0 and wave >= max_waves:
		running = false
		box.hide()
		remove_from_group("more_enemies")
		all_waves_cleared.emit()


# In a torn shirt, with its arms stretched out.
class Zombie:
	extends "res://enemy_chase.gd"

	func _build_model() -> void:
		var shirt := _paint(Color.from_hsv(randf(), 0.35, 0.5))
		var trousers := _paint(Color(0.22, 0.22, 0.32))
		var dark := _paint(Color(0.12, 0.1, 0.12))
		var yellow := _paint(Color(1.0, 0.95, 0.5))
		_add_box(skin, Vector3(0, 1.2, 0), Vector3(0.56, 0.52, 0.5))
		_add_box(dark, Vector3(0.05, 1.49, 0.06), Vector3(0.48, 0.1, 0.42))
		_add_box(dark, Vector3(0.02, 1.06, -0.26), Vector3(0.32, 0.12, 0.02))
		_add_box(yellow, Vector3(-0.06, 1.09, -0.27), Vector3(0.07, 0.06, 0.02))
		_add_box(shirt, Vector3(0, 0.7, 0), Vector3(0.58, 0.48, 0.34))
		_add_box(skin, Vector3(0.14, 0.56, -0.01), Vector3(0.18, 0.14, 0.34))
		for side: float in [-1.0, 1.0]:
			_add_box(yellow, Vector3(0.13 * side, 1.26, -0.26), Vector3(0.16, 0.15 + 0.03 * side, 0.02))
			_add_box(dark, Vector3(0.11 * side, 1.25, -0.27), Vector3(0.06, 0.07, 0.02))
			_add_box(shirt, Vector3(0.38 * side, 0.84, -0.1), Vector3(0.19, 0.19, 0.36))
			_add_box(skin, Vector3(0.38 * side, 0.84 + 0.03 * side, -0.42), Vector3(0.16, 0.16, 0.36))
			_add_box(trousers, Vector3(0.15 * side, 0.23, 0), Vector3(0.24, 0.46, 0.28))

	func _add_box(material: Material, at: Vector3, extent: Vector3) -> void:
		var box := BoxMesh.new()
		box.size = extent
		box.material = material
		var mesh := MeshInstance3D.new()
		mesh.mesh = box
		mesh.position = at
		model.add_child(mesh)


#+ hud_box


#+ y_in_stack
