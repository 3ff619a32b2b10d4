# @id boss
# @title Boss fight: a big enemy with a health bar that jumps and slams the ground
# @tags boss, boss fight, giant, final boss, big enemy, dragon, king, monster boss, opponent
# @use In main.gd: var boss := preload("res://boss.gd").new(); boss.position = Vector3(0, 0, -30); level.add_child(boss). Position = feet, at least 20 from the spawn. Add health and player_attack first. Every few seconds it jumps at the player: get out of the red ring, or jump when it lands. Options: enemy_name "King Blob", hp 150, size 2.6, slam_every 4, slam_damage 25, slam_radius 5, stomp_damage 25 (a jump on its head), and all of enemy_chase: speed, damage, detect_range, color. Signals: defeated, phase_two (below half its health it gets angry).
# @file boss.gd
# @needs enemy_chase

extends "res://enemy_chase.gd"
# A giant that jumps. The one to beat at the end.

signal phase_two

const JUMP := 13.0

@export var slam_every := 4.0
@export var slam_damage := 25
@export var slam_radius := 5.0
@export var stomp_damage := 25

var full_hp := 1
var angry := false
var slam_wait := 2.0
var jumping := false
var leap := Vector3.ZERO
var ring := MeshInstance3D.new()
var box: PanelContainer
var bar := ProgressBar.new()


func _init() -> void:
	enemy_name = "King Blob"
	hp = 150
	size = 2.6
	speed = 3.0
	detect_range = 22.0
	color = Color(0.8, 0.2, 0.35)


func _ready() -> void:
	super()
	full_hp = hp
	_build_ring()
	_build_bar()


func _physics_process(delta: float) -> void:
	slam_wait -= delta
	if jumping and is_on_floor() and velocity.y <= 0:
		_slam()
	elif chasing and slam_wait <= 0 and not jumping and is_on_floor():
		_jump()
	super(delta)


func _process(_delta: float) -> void:
	box.visible = chasing and hp > 0
	bar.value = lerpf(bar.value, hp, 0.2)
	box.position = Vector2((box.get_viewport_rect().size.x - box.size.x) / 2, _y_in_stack(box, "hud_top"))


func take_hit(amount: int) -> void:
	super(amount)
	if not angry and hp > 0 and hp <= full_hp / 2.0:
		angry = true
		speed *= 1.5
		slam_every *= 0.6
		skin.albedo_color = Color(0.95, 0.1, 0.1)
		phase_two.emit()


func _on_stomped() -> void:
	take_hit(stomp_damage)


func _wish(player: Node3D) -> Vector3:
	return leap if jumping else super(player)


func _jump() -> void:
	var player: Node3D = get_tree().get_first_node_in_group("player")
	var way := player.global_position - global_position
	way.y = 0
	jumping = true
	slam_wait = slam_every
	velocity.y = JUMP
	# It lands where the player was when it jumped.
	leap = way.limit_length(12) / (2 * JUMP / GRAVITY)
	ring.global_position = global_position + way.limit_length(12) + Vector3.UP * 0.1
	ring.show()
	move_and_slide()


func _slam() -> void:
	jumping = false
	ring.global_position = global_position + Vector3.UP * 0.1
	var wave := create_tween()
	wave.tween_property(ring, "scale", Vector3(1.25, 1, 1.25), 0.2)
	wave.tween_callback(ring.hide)
	wave.tween_property(ring, "scale", Vector3.ONE, 0.01)
	get_tree().call_group("sound_kit", "play", "hurt", 0.5)
	var player: CharacterBody3D = get_tree().get_first_node_in_group("player")
	# Who jumps at the right moment feels nothing.
	if player and player.is_on_floor() and not player.is_in_group("talking") and global_position.distance_to(player.global_position) < slam_radius:
		var health := get_tree().get_first_node_in_group("health")
		if health:
			health.take_damage(slam_damage, global_position)
		elif player.has_method("respawn"):
			player.respawn()


func _build_model() -> void:
	super()
	var gold := _paint(Color(1.0, 0.78, 0.2))
	_add_ball(gold, Vector3(0, 1.32, 0), Vector3(0.62, 0.16, 0.62))
	for i in 5:
		var around := Vector3.FORWARD.rotated(Vector3.UP, i * TAU / 5) * 0.26
		_add_ball(gold, around + Vector3.UP * 1.45, Vector3(0.13, 0.34, 0.13))


func _build_ring() -> void:
	var material := StandardMaterial3D.new()
	material.albedo_color = Color(1.0, 0.25, 0.2)
	material.shading_mode = BaseMaterial3D.SHADING_MODE_UNSHADED
	var torus := TorusMesh.new()
	torus.outer_radius = slam_radius
	torus.inner_radius = slam_radius - 0.25
	torus.material = material
	ring.mesh = torus
	ring.top_level = true
	ring.hide()
	add_child(ring, false, INTERNAL_MODE_BACK)


func _build_bar() -> void:
	box = _hud_box()
	box.add_to_group("hud_top")
	var column := VBoxContainer.new()
	box.add_child(column)
	var title := Label.new()
	title.text = "BOSS   " + enemy_name
	title.horizontal_alignment = HORIZONTAL_ALIGNMENT_CENTER
	title.add_theme_font_size_override("font_size", 20)
	column.add_child(title)
	for state: String in ["background", "fill"]:
		var style := StyleBoxFlat.new()
		style.bg_color = Color(0.95, 0.25, 0.3) if state == "fill" else Color(1, 1, 1, 0.15)
		style.set_corner_radius_all(8)
		bar.add_theme_stylebox_override(state, style)
	bar.max_value = full_hp
	bar.value = full_hp
	bar.show_percentage = false
	bar.custom_minimum_size = Vector2(380, 16)
	bar.mouse_filter = Control.MOUSE_FILTER_IGNORE
	column.add_child(bar)


#+ hud_box


#+ y_in_stack
