# @id tower_defense
# @title Tower defense (whole game): a path, waves of blobs, towers you build and upgrade on pads, gold and lives
# @tags tower defense, td, tower defence, defend the base, protect the base, build towers, upgrade towers, place towers, enemy path, tower waves, lives, strategy
# @use In main.gd: var game := preload("res://tower_defense.gd").new(); level.add_child(game). A whole game: leave its position at zero, the path begins at -62 and ends beside the spawn. The player walks to a pad and builds with E, T changes the tower type, N starts the next wave. Options: path_points (Vector3 list), pads (Vector3 list, empty = beside the path), waves 8 (the last one brings the king), lives 20, start_gold 100, auto_waves false, wave_break 6, enemy_speed 1, tower_speed 1, tower_reach 1, tower_power 1, win_coins 25, crystal_color, path_color. Add sound_kit for sounds; for another end screen add win_lose with goal "manual" and seconds 0. From code: start_wave(), add_gold(n), gold, left (lives), wave. Signals: wave_started(n), wave_cleared(n), life_lost(left), game_won, game_lost.
# @file tower_defense.gd

extends Node3D
# Blobs follow a path to the player's crystal, and towers beside the path stop them.

signal wave_started(n: int)
signal wave_cleared(n: int)
signal life_lost(left: int)
signal game_won
signal game_lost

## cost, range, seconds between shots, damage; slow = seconds, blast = metres.
const TOWERS := {
	"Blaster": {"cost": 30, "range": 9.0, "every": 0.45, "damage": 3.0, "color": Color(0.25, 0.6, 1.0)},
	"Frost": {"cost": 40, "range": 8.0, "every": 0.8, "damage": 1.0, "slow": 1.5, "color": Color(0.55, 0.95, 1.0)},
	"Cannon": {"cost": 60, "range": 10.0, "every": 1.4, "damage": 6.0, "blast": 3.0, "color": Color(1.0, 0.5, 0.2)},
}
const TOP_LEVEL := 3
## lives = what it costs when it reaches the crystal.
const ENEMIES := {
	"blob": {"hp": 8.0, "speed": 3.0, "gold": 5, "lives": 1, "size": 1.0, "color": Color(0.45, 0.85, 0.35)},
	"runner": {"hp": 5.0, "speed": 5.5, "gold": 4, "lives": 1, "size": 0.75, "color": Color(1.0, 0.8, 0.2)},
	"tank": {"hp": 30.0, "speed": 1.8, "gold": 10, "lives": 2, "size": 1.5, "color": Color(0.6, 0.45, 0.9)},
	"king": {"hp": 160.0, "speed": 1.4, "gold": 50, "lives": 5, "size": 2.4, "color": Color(0.95, 0.3, 0.4)},
}
const BUILD_REACH := 3.2
const PATH_WIDTH := 2.8

@export var path_points: Array = [
	Vector3(-18, 0, -62), Vector3(15, 0, -57), Vector3(15, 0, -42), Vector3(-16, 0, -38), Vector3(-16, 0, -23), Vector3(-10, 0, -10),
]
@export var pads: Array = []
@export var waves := 8
@export var lives := 20
## Gold to begin with: the money, or coins, for towers.
@export var start_gold := 100
@export var auto_waves := false
@export var wave_break := 6.0
@export var win_coins := 25
@export var enemy_speed := 1.0
## How fast the towers shoot, as a blaster, frost or cannon.
@export var tower_speed := 1.0
## How far they shoot, and how hard they hit.
@export var tower_reach := 1.0
@export var tower_power := 1.0
@export var crystal_color := Color(0.3, 0.85, 1.0)
@export var path_color := Color(0.74, 0.6, 0.4)


class Enemy:
	extends Node3D
	var kind: Dictionary
	var hp := 1.0
	var full_hp := 1.0
	var walked := 0.0
	var slow_time := 0.0
	var bar: MeshInstance3D

	func _init() -> void:
		add_to_group("enemy")

	## The player's sword and teammates help the towers.
	func take_hit(amount: float) -> void:
		get_parent()._hurt(self, amount, 0.0)


class Pad:
	extends Node3D
	var type := ""
	var level := 0
	var wait := 0.0
	var tower: Node3D


var gold := 0
var left := 0
var wave := 0
var over := false
var type := "Blaster"
var way := Curve3D.new()
var queue: Array[String] = []
var queue_wait := 0.0
var next_wave_in := 0.0
var enemies: Array[Enemy] = []
var places: Array[Pad] = []
var crystal: Node3D
var ring: MeshInstance3D
var paints := {}
var box: PanelContainer
var lives_label := Label.new()
var gold_label := Label.new()
var wave_label := Label.new()
var prompt: Button
var type_button: Button
var wave_button: Button
var thumb_buttons: Array[Button] = []
var news: Label
var news_fade: Tween


func _ready() -> void:
	gold = start_gold
	left = lives
	_build_path()
	_build_pads()
	_build_trees()
	_build_hud()
	_tell("Build towers beside the path!", 3.0)
	# A test run has nobody who presses START WAVE.
	if DisplayServer.get_name() == "headless":
		next_wave_in = 1.0


func _process(delta: float) -> void:
	crystal.rotate_y(delta)
	var screen := box.get_viewport_rect().size
	box.position = Vector2((screen.x - box.size.x) / 2, _y_in_stack(box, "hud_top"))
	_offer_pad()
	if over:
		return
	if Input.is_action_just_pressed("td_type"):
		_next_type()
	if Input.is_action_just_pressed("td_wave"):
		start_wave()
	if next_wave_in > 0:
		next_wave_in -= delta
		if next_wave_in <= 0:
			start_wave()
	_show_numbers()


func _physics_process(delta: float) -> void:
	if over:
		return
	queue_wait -= delta
	if queue and queue_wait <= 0:
		queue_wait = 0.9 if wave < 5 else 0.6
		_send(queue.pop_front())
	for enemy: Enemy in enemies.duplicate():
		_move(enemy, delta)
	for pad in places:
		if pad.level > 0:
			_aim(pad, delta)
	if wave > 0 and not queue and not enemies and not over and _is_running():
		_clear_wave()


func start_wave() -> void:
	if over or _is_running():
		return
	wave += 1
	next_wave_in = 0
	for i in 4 + 2 * wave:
		queue.append("blob")
	if wave >= 2:
		for i in wave:
			queue.insert(3 + i * 2, "runner")
	if wave >= 4:
		for i in wave - 2:
			queue.insert(5 + i * 3, "tank")
	if wave >= waves:
		queue.append("king")
	set_meta("running", true)
	_tell("Wave %d" % wave if wave < waves else "Last wave: the KING comes!")
	get_tree().call_group("sound_kit", "play", "click")
	print("Wave ", wave, ": ", queue.size(), " enemies")
	wave_started.emit(wave)


func add_gold(count: int) -> void:
	gold = maxi(gold + count, 0)


func _is_running() -> bool:
	return get_meta("running", false)


func _clear_wave() -> void:
	add_gold(10 + 2 * wave)
	# The last numbers stay beside the end screen.
	_show_numbers()
	set_meta("running", false)
	wave_cleared.emit(wave)
	if wave >= waves:
		game_won.emit()
		_end(true, "The crystal is safe!", "YOU WIN!\nThe crystal is safe!")
		return
	_tell("Wave %d cleared!  +%d gold" % [wave, 10 + 2 * wave])
	get_tree().call_group("sound_kit", "play", "buy")
	if auto_waves:
		next_wave_in = maxf(wave_break, 0.1)


func _send(kind_name: String) -> void:
	var enemy := Enemy.new()
	enemy.kind = ENEMIES[kind_name]
	enemy.full_hp = enemy.kind.hp * (1.0 + 0.15 * (wave - 1))
	enemy.hp = enemy.full_hp
	enemy.position = way.sample_baked(0)
	add_child(enemy)
	enemies.append(enemy)
	var size: float = enemy.kind.size
	var dark := Color(0.1, 0.1, 0.14)
	var body := _add_shape(_ball(0.55), enemy.kind.color, Vector3(0, 0.5, 0), enemy)
	body.scale = Vector3(1, 0.95, 1)
	for side: float in [-0.2, 0.2]:
		_add_shape(_ball(0.14), Color.WHITE, Vector3(side, 0.65, -0.42), enemy)
		_add_shape(_ball(0.07), dark, Vector3(side, 0.65, -0.54), enemy)
	if kind_name == "tank":
		_add_shape(_pole(0.58, 0.35, 0.3), dark.lightened(0.3), Vector3(0, 0.95, 0), enemy)
	if kind_name == "king":
		for i in 6:
			var spot := Vector3(0.3, 1.12, 0).rotated(Vector3.UP, i * TAU / 6)
			_add_shape(_pole(0.12, 0.0, 0.35), Color(1.0, 0.82, 0.2), spot, enemy)
	enemy.bar = _add_shape(_box(Vector3(1.1, 0.12, 0.04)), Color(0.35, 0.95, 0.4), Vector3(0, 1.5, 0), enemy)
	enemy.bar.hide()
	enemy.scale = Vector3.ONE * size


func _move(enemy: Enemy, delta: float) -> void:
	enemy.slow_time -= delta
	var speed: float = enemy.kind.speed * enemy_speed * (0.5 if enemy.slow_time > 0 else 1.0)
	enemy.walked += speed * delta
	if enemy.walked >= way.get_baked_length():
		_lose_lives(enemy.kind.lives)
		_remove(enemy)
		return
	var at := way.sample_baked(enemy.walked)
	var ahead := way.sample_baked(enemy.walked + 0.4) - at
	enemy.rotation.y = lerp_angle(enemy.rotation.y, atan2(-ahead.x, -ahead.z), minf(8 * delta, 1))
	enemy.bar.rotation.y = -enemy.rotation.y
	enemy.position = at + Vector3.UP * absf(sin(enemy.walked * 2.5)) * 0.25 * enemy.kind.size


func _lose_lives(count: int) -> void:
	left = maxi(left - count, 0)
	get_tree().call_group("sound_kit", "play", "hurt")
	lives_label.modulate = Color(1, 0.35, 0.35)
	create_tween().tween_property(lives_label, "modulate", Color.WHITE, 0.6)
	life_lost.emit(left)
	if left == 0 and not over:
		_show_numbers()
		game_lost.emit()
		_end(false, "The blobs took the crystal", "The blobs took the crystal!\nYou reached wave %d" % wave)


func _remove(enemy: Enemy) -> void:
	enemies.erase(enemy)
	enemy.queue_free()


func _hurt(enemy: Enemy, damage: float, slow: float) -> void:
	enemy.hp -= damage
	enemy.slow_time = maxf(enemy.slow_time, slow)
	enemy.bar.show()
	enemy.bar.scale.x = clampf(enemy.hp / enemy.full_hp, 0.02, 1.0)
	if enemy.hp <= 0 and enemy in enemies:
		add_gold(enemy.kind.gold)
		_puff(enemy.position + Vector3.UP * 0.5, enemy.kind.color, enemy.kind.size)
		get_tree().call_group("sound_kit", "play", "coin", randf_range(0.9, 1.2))
		_remove(enemy)


# A tower shoots at the enemy in its range that has come the furthest.
func _aim(pad: Pad, delta: float) -> void:
	pad.wait -= delta
	var kind: Dictionary = TOWERS[pad.type]
	var target: Enemy
	for enemy in enemies:
		if enemy.position.distance_to(pad.position) <= _range(pad) and (not target or enemy.walked > target.walked):
			target = enemy
	if not target:
		return
	var to := target.position - pad.position
	pad.tower.rotation.y = atan2(-to.x, -to.z)
	if pad.wait > 0:
		return
	pad.wait = kind.every / tower_speed / (1.0 + 0.25 * (pad.level - 1))
	var damage: float = kind.damage * tower_power * (1.0 + 0.6 * (pad.level - 1))
	_show_shot(pad.position + Vector3.UP * 2.1, target.position + Vector3.UP * 0.5, kind.color)
	if "blast" in kind:
		_puff(target.position + Vector3.UP * 0.4, kind.color, kind.blast)
		for enemy: Enemy in enemies.duplicate():
			if enemy.position.distance_to(target.position) <= kind.blast:
				_hurt(enemy, damage, 0.0)
	else:
		_hurt(target, damage, kind.get("slow", 0.0))


func _range(pad: Pad) -> float:
	return (TOWERS[pad.type].range + 1.5 * (pad.level - 1)) * tower_reach


func _show_shot(from: Vector3, to: Vector3, tint: Color) -> void:
	var shot := _add_shape(_ball(0.2), tint, from)
	shot.material_override = _paint(tint, 1.0)
	shot.cast_shadow = GeometryInstance3D.SHADOW_CASTING_SETTING_OFF
	var fly := create_tween()
	fly.tween_property(shot, "position", to, 0.1)
	fly.tween_callback(shot.queue_free)


func _puff(at: Vector3, tint: Color, size: float) -> void:
	var puff := _add_shape(_ball(0.5), Color(tint, 0.5), at)
	puff.cast_shadow = GeometryInstance3D.SHADOW_CASTING_SETTING_OFF
	puff.scale = Vector3.ONE * 0.3
	var grow := create_tween()
	grow.tween_property(puff, "scale", Vector3.ONE * size * 1.6, 0.2)
	grow.tween_callback(puff.queue_free)


# The pad beside the player shows its range, and what can be done there.
func _offer_pad() -> void:
	var pad := _near_pad()
	ring.visible = pad != null
	if pad:
		var shown: float = _range(pad) if pad.level > 0 else TOWERS[type].range * tower_reach
		ring.position = pad.position + Vector3.UP * 0.1
		ring.scale = Vector3(shown, 1, shown)
		if pad.level == 0:
			prompt.text = "Build %s: %d gold (E)" % [type, TOWERS[type].cost]
		else:
			prompt.text = "Upgrade to level %d: %d gold (E)" % [pad.level + 1, _price(pad)]
	var can_build := pad and pad.level < TOP_LEVEL and not over
	_offer(pad.global_position.distance_to(_player_place()) if can_build else INF)
	if prompt.visible and (Input.is_action_just_pressed("interact") or Input.is_action_just_pressed("td_build")):
		_build()


func _near_pad() -> Pad:
	var nearest: Pad
	for pad in places:
		var distance := pad.global_position.distance_to(_player_place())
		if distance < BUILD_REACH and (not nearest or distance < nearest.global_position.distance_to(_player_place())):
			nearest = pad
	return nearest


func _player_place() -> Vector3:
	var player: Node3D = get_tree().get_first_node_in_group("player")
	return player.global_position if player else Vector3.INF


func _price(pad: Pad) -> int:
	return TOWERS[type].cost if pad.level == 0 else TOWERS[pad.type].cost * pad.level


func _build() -> void:
	var pad := _near_pad()
	if not pad or pad.level >= TOP_LEVEL or over:
		return
	if gold < _price(pad):
		_tell("Need %d gold: stop more blobs!" % _price(pad))
		return
	add_gold(-_price(pad))
	if pad.level == 0:
		pad.type = type
	pad.level += 1
	_build_tower(pad)
	get_tree().call_group("sound_kit", "play", "buy")


func _build_tower(pad: Pad) -> void:
	if pad.tower:
		pad.tower.queue_free()
	pad.tower = Node3D.new()
	pad.add_child(pad.tower)
	var tint: Color = TOWERS[pad.type].color
	_add_shape(_pole(0.75, 0.5, 1.4), Color(0.85, 0.86, 0.9), Vector3(0, 1.0, 0), pad.tower)
	for i in pad.level:
		_add_shape(_pole(0.78 - i * 0.1, 0.74 - i * 0.1, 0.14), tint, Vector3(0, 0.55 + i * 0.4, 0), pad.tower)
	var muzzle := {"Blaster": 0.12, "Frost": 0.2, "Cannon": 0.26}
	var barrel := _add_shape(_pole(muzzle[pad.type], muzzle[pad.type], 1.1), Color(0.2, 0.22, 0.3), Vector3(0, 2.1, -0.6), pad.tower)
	barrel.rotation.x = PI / 2
	_add_shape(_ball(0.55), tint, Vector3(0, 2.1, 0), pad.tower)
	pad.tower.scale = Vector3(1, 0.1, 1)
	create_tween().set_trans(Tween.TRANS_BACK).set_ease(Tween.EASE_OUT).tween_property(pad.tower, "scale", Vector3.ONE, 0.35)


func _next_type() -> void:
	var names := TOWERS.keys()
	type = names[(names.find(type) + 1) % names.size()]
	get_tree().call_group("sound_kit", "play", "click")


func _build_path() -> void:
	if path_points.size() < 2:
		path_points = [Vector3(0, 0, -40), Vector3(0, 0, -10)]
	for point in path_points:
		way.add_point(point)
	for i in path_points.size():
		_add_shape(_pole(PATH_WIDTH / 2, PATH_WIDTH / 2, 0.08), path_color, path_points[i])
		if i > 0:
			var step: Vector3 = path_points[i] - path_points[i - 1]
			var strip := _add_shape(_box(Vector3(PATH_WIDTH, 0.08, step.length())), path_color, path_points[i] - step / 2)
			strip.rotation.y = atan2(step.x, step.z)
	var portal := TorusMesh.new()
	portal.inner_radius = 1.3
	portal.outer_radius = 1.8
	var gate := _add_shape(portal, Color(0.6, 0.3, 1.0), path_points[0] + Vector3.UP * 1.6)
	gate.material_override = _paint(Color(0.6, 0.3, 1.0), 0.8)
	var first: Vector3 = path_points[1] - path_points[0]
	gate.rotation = Vector3(PI / 2, atan2(first.x, first.z), 0)
	crystal = Node3D.new()
	crystal.position = path_points[-1]
	add_child(crystal)
	_add_shape(_pole(1.3, 1.0, 0.5), Color(0.8, 0.82, 0.88), Vector3(0, 0.25, 0), crystal)
	for part: Array in [[0.0, 0.8, 1.2, 1.2], [0.8, 0.0, 1.6, 2.6]]:
		_add_shape(_pole(part[0], part[1], part[2]), crystal_color, Vector3(0, part[3], 0), crystal).material_override = _paint(crystal_color, 0.7)


func _build_pads() -> void:
	var spots := pads.duplicate()
	if not spots:
		var side := 1.0
		var along := 7.0
		while along < way.get_baked_length() - 4:
			var at := way.sample_baked(along)
			var ahead := (way.sample_baked(along + 0.5) - at).normalized()
			var spot := at + ahead.cross(Vector3.UP) * 3.4 * side
			if way.get_closest_point(spot).distance_to(spot) > 2.9:
				spots.append(spot)
			side = -side
			along += 9.0
	for spot in spots:
		var pad := Pad.new()
		pad.position = spot
		add_child(pad)
		places.append(pad)
		_add_shape(_pole(1.5, 1.5, 0.06), Color(0.3, 0.33, 0.42), Vector3(0, 0.03, 0), pad)
		_add_shape(_pole(1.0, 1.0, 0.1), Color(0.95, 0.85, 0.35), Vector3(0, 0.04, 0), pad)
	var circle := TorusMesh.new()
	circle.inner_radius = 0.985
	circle.outer_radius = 1.0
	circle.rings = 48
	circle.ring_segments = 4
	ring = _add_shape(circle, Color.WHITE, Vector3.ZERO)
	ring.cast_shadow = GeometryInstance3D.SHADOW_CASTING_SETTING_OFF
	ring.hide()


func _build_trees() -> void:
	var dice := RandomNumberGenerator.new()
	dice.seed = 4
	for i in 40:
		var spot := Vector3(dice.randf_range(-32, 30), 0, dice.randf_range(-72, -6))
		var is_free := way.get_closest_point(spot).distance_to(spot) > 6.5 and spot.length() > 14
		if is_free and i % 2 == 0:
			var size := dice.randf_range(0.8, 1.4)
			_add_shape(_pole(0.3, 0.2, 1.6), Color(0.5, 0.33, 0.2), spot + Vector3.UP * 0.8 * size).scale *= size
			var crown := _pole(1.5, 0.0, 3.2)
			_add_shape(crown, Color(0.2, 0.55, 0.3), spot + Vector3.UP * 2.8 * size).scale *= size
			# Thin right before the camera, so that nobody plays behind a tree.
			crown.material.distance_fade_mode = BaseMaterial3D.DISTANCE_FADE_PIXEL_DITHER
			crown.material.distance_fade_min_distance = 3.0
			crown.material.distance_fade_max_distance = 9.0


func _build_hud() -> void:
	for keys: Array in [["td_build", KEY_B], ["td_type", KEY_T], ["td_wave", KEY_N]]:
		_add_key(keys[0], keys[1])
	box = _hud_box()
	box.add_to_group("hud_top")
	var row := HBoxContainer.new()
	row.add_theme_constant_override("separation", 10)
	box.add_child(row)
	for part: Control in [_heart(), lives_label, _coin_sign(), gold_label, wave_label]:
		row.add_child(part)
	for label: Label in [lives_label, gold_label, wave_label]:
		label.add_theme_font_size_override("font_size", 24)
	prompt = _add_prompt()
	prompt.pressed.connect(_build)
	type_button = _thumb_button("", 0)
	type_button.pressed.connect(_next_type)
	wave_button = _thumb_button("START WAVE (N)", 1)
	wave_button.pressed.connect(start_wave)
	for controls in get_tree().get_nodes_in_group("touch_controls"):
		controls.use_label = "BUILD"


func _show_numbers() -> void:
	lives_label.text = "%d  " % left
	gold_label.text = "%d  " % gold
	wave_label.text = "Wave %d/%d" % [wave, waves]
	type_button.text = "%s %d (T)" % [type, TOWERS[type].cost]
	wave_button.visible = not _is_running()
	if next_wave_in > 0:
		wave_button.text = "WAVE IN %d (N)" % ceili(next_wave_in)


#+ add_key


#+ shapes


#+ heart


#+ coin_sign


#+ thumb_button


#+ prompt


#+ tell


#+ end


#+ big_button


#+ hud_box


#+ y_in_stack
