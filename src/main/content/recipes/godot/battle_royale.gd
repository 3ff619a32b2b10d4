# @id battle_royale
# @title Battle royale (whole game): a shrinking zone, loot pickups, foam-blaster bots, last one standing wins
# @tags battle royale, br, last one standing, last man standing, shrinking zone, shrinking circle, loot, drop in, free for all, ffa, foam blaster, battle bots, everyone vs everyone
# @use In main.gd: var game := preload("res://battle_royale.gd").new(); level.add_child(game). A whole game in a round arena around its position (leave it at zero, around the spawn). The player fires foam darts with left click, F, E or the FIRE button, which aims by itself. Options: bots 9, arena_radius 55, zone_wait 20, shrink_time 120, zone_min 6, loot 24, crates 22, bot_skill 0.5 (0 to 1), blaster_damage 20, seed_value 3 (another arena), win_coins 25. It has a health of its own. Add sound_kit for sounds; for another end screen add win_lose with goal "manual" and seconds 0. Signals: zone_shrinking, bot_out(bot_name, left), player_out(place), victory.
# @file battle_royale.gd

extends Node3D
# Everyone against everyone with foam darts, in a zone that gets smaller.

signal zone_shrinking
signal bot_out(bot_name: String, left: int)
signal player_out(place: int)
signal victory

const NAMES: Array[String] = [
	"Bolt", "Pip", "Zuzu", "Nova", "Momo", "Rio", "Kit", "Luna", "Taz", "Bibi", "Fox", "Juno", "Ace", "Dot", "Max",
]
const SHIRTS: Array[Color] = [
	Color(0.25, 0.75, 0.4), Color(1.0, 0.75, 0.2), Color(0.7, 0.4, 0.95), Color(0.2, 0.8, 0.9), Color(1.0, 0.5, 0.75), Color(0.95, 0.4, 0.3),
]
const LOOT: Array[Dictionary] = [
	{"name": "Super Blaster", "color": Color(1.0, 0.45, 0.2)},
	{"name": "Shield", "color": Color(0.3, 0.65, 1.0)},
	{"name": "Snack", "color": Color(0.4, 0.9, 0.4)},
	{"name": "Speed shoes", "color": Color(1.0, 0.85, 0.25)},
]
enum { BLASTER, SHIELD, SNACK, SHOES }
const FULL := 100.0
const RELOAD := 0.35
const DART_SPEED := 34.0
const DART_REACH := 26.0
const SIGHT := 20.0
const BOT_SPEED := 4.2
const BOT_DAMAGE := 10.0
## Bots hold out longer against each other: the player should meet most of them.
const AMONG_BOTS := 0.35
## So long nobody fires: time to find loot.
const PEACE := 8.0
const ZONE_DAMAGE := 8.0
const FAST := 1.35

@export var bots := 9
@export var arena_radius := 55.0
@export var zone_wait := 20.0
@export var shrink_time := 120.0
@export var zone_min := 6.0
@export var loot := 24
@export var crates := 22
@export_range(0, 1) var bot_skill := 0.5
@export var blaster_damage := 20.0
@export var seed_value := 3
@export var win_coins := 25


class Fighter:
	var name := ""
	var body: CharacterBody3D
	var is_player := false
	var health := FULL
	var shield := 0.0
	var power := 1.0
	var reload := 0.0
	var think := 0.0
	var wish := Vector3.ZERO
	var goal := Vector3.ZERO
	var last_place := Vector3.ZERO
	var stuck := 0.0
	var target: Fighter


class Dart:
	extends MeshInstance3D
	var way := Vector3.ZERO
	var left := DART_REACH
	var damage := 0.0
	var owner_fighter: Fighter


var fighters: Array[Fighter] = []
var you: Fighter
var zone := 55.0
var zone_time := 0.0
var over := false
var firing := false
var darts: Array[Dart] = []
var pickups: Array[Node3D] = []
var wall: MeshInstance3D
var blaster: Node3D
var dice := RandomNumberGenerator.new()
var paints := {}
var box: PanelContainer
var left_label := Label.new()
var health_label := Label.new()
var zone_label := Label.new()
var flash := ColorRect.new()
var news: Label
var news_fade: Tween


func _ready() -> void:
	dice.seed = seed_value
	zone = arena_radius
	_build_arena()
	_build_hud()
	# The main scene places the player when everything is there.
	_gather.call_deferred()


func _process(delta: float) -> void:
	var screen := box.get_viewport_rect().size
	box.position = Vector2((screen.x - box.size.x) / 2, _y_in_stack(box, "hud_top"))
	for pickup in pickups:
		pickup.rotate_y(2 * delta)
	if not you or over:
		return
	firing = firing and Input.is_mouse_button_pressed(MOUSE_BUTTON_LEFT)
	you.reload -= delta
	if firing or Input.is_action_pressed("br_fire") or (Input.is_action_pressed("interact") and not _is_asked_elsewhere()):
		fire()
	_shrink(delta)
	_pick_up()
	_show_numbers()


func _physics_process(delta: float) -> void:
	for dart: Dart in darts.duplicate():
		_fly(dart, delta)
	for fighter: Fighter in fighters.duplicate():
		if not fighter.is_player:
			_move_bot(fighter, delta)


func _unhandled_input(event: InputEvent) -> void:
	# A finger on the stick or on the view counts as a click, too.
	if event is InputEventMouseButton and event.button_index == MOUSE_BUTTON_LEFT and event.device != InputEvent.DEVICE_ID_EMULATION:
		firing = event.pressed


## The player's shot: at the nearest opponent in front or on the screen, or straight ahead.
func fire() -> void:
	if over or not you or you.reload > 0:
		return
	you.reload = RELOAD
	var model := you.body.get_node_or_null("Model") as Node3D
	var ahead := -(model if model else you.body).global_basis.z
	var view := Vector3.FORWARD.rotated(Vector3.UP, you.body.get("yaw") if "yaw" in you.body else 0.0)
	var way := ahead
	var nearest := DART_REACH
	for other in fighters:
		var to := other.body.global_position - you.body.global_position
		var is_before := maxf(ahead.dot(to.normalized()), view.dot(to.normalized())) > 0.5
		if other != you and to.length() < nearest and is_before and _can_see(you, other):
			nearest = to.length()
			way = to.normalized()
	if model:
		model.rotation.y = atan2(-way.x, -way.z)
	_shoot(you, way, blaster_damage * you.power)
	get_tree().call_group("sound_kit", "play", "click", 0.7)


func _shoot(from: Fighter, way: Vector3, damage: float) -> void:
	var dart := Dart.new()
	dart.mesh = _pole(0.09, 0.09, 0.6)
	dart.material_override = _paint(Color(1.0, 0.5, 0.15) if from.is_player else Color(0.5, 1.0, 0.9), 0.9)
	dart.cast_shadow = GeometryInstance3D.SHADOW_CASTING_SETTING_OFF
	dart.way = way
	dart.damage = damage
	dart.owner_fighter = from
	add_child(dart)
	dart.global_position = from.body.global_position + Vector3.UP * 1.3 + way * 0.6
	dart.rotation = Vector3(PI / 2, atan2(way.x, way.z), 0)
	darts.append(dart)


func _fly(dart: Dart, delta: float) -> void:
	var step := dart.way * DART_SPEED * delta
	var from := dart.global_position
	dart.left -= step.length()
	var ray := PhysicsRayQueryParameters3D.create(from, from + step, 1)
	ray.exclude = [you.body.get_rid()] if you else []
	var is_stopped := not get_world_3d().direct_space_state.intersect_ray(ray).is_empty()
	for other: Fighter in fighters.duplicate():
		var middle := other.body.global_position + Vector3.UP * 1.1
		var beside := Geometry3D.get_closest_point_to_segment(middle, from, from + step) - middle
		if other != dart.owner_fighter and not is_stopped and Vector2(beside.x, beside.z).length() < 0.65 and absf(beside.y) < 1.2:
			var among_bots := not other.is_player and not dart.owner_fighter.is_player
			_hurt(other, dart.damage * (AMONG_BOTS if among_bots else 1.0))
			is_stopped = true
	dart.global_position += step
	if is_stopped or dart.left <= 0:
		_puff(from, 0.5, Color(1, 0.9, 0.6, 0.7))
		darts.erase(dart)
		dart.queue_free()


func _hurt(fighter: Fighter, damage: float) -> void:
	if over:
		return
	# The shield goes first.
	var taken := minf(fighter.shield, damage)
	fighter.shield -= taken
	fighter.health = maxf(fighter.health - damage + taken, 0.0)
	if fighter.is_player:
		flash.color.a = 0.3
		create_tween().tween_property(flash, "color:a", 0.0, 0.3)
		get_tree().call_group("sound_kit", "play", "hurt")
	else:
		var model: Node3D = fighter.body.get_node("Model")
		model.scale = Vector3(1.2, 0.85, 1.2)
		fighter.body.create_tween().tween_property(model, "scale", Vector3.ONE, 0.15)
	if fighter.health <= 0:
		_knock_out(fighter)


func _knock_out(fighter: Fighter) -> void:
	var place := fighters.size()
	fighters.erase(fighter)
	fighter.target = null
	_puff(fighter.body.global_position + Vector3.UP, 3.0, Color(1, 1, 1, 0.8))
	for other in fighters:
		if other.target == fighter:
			other.target = null
	if fighter.is_player:
		_show_numbers()
		print("Knocked out, place ", place)
		player_out.emit(place)
		_end(false, "Knocked out - #%d" % place, "Knocked out! You placed #%d" % place)
		return
	_drop_loot(to_local(fighter.body.global_position), dice.randi_range(0, LOOT.size() - 1))
	fighter.body.queue_free()
	print(fighter.name, " is out, ", fighters.size(), " left")
	bot_out.emit(fighter.name, fighters.size())
	_tell("%s is out!  %d left" % [fighter.name, fighters.size()])
	get_tree().call_group("sound_kit", "play", "coin")
	if fighters.size() == 1 and you in fighters:
		_show_numbers()
		victory.emit()
		_end(true, "Last one standing!", "VICTORY! Last one standing!")


func _shrink(delta: float) -> void:
	var before := zone_time
	zone_time += delta
	if before < zone_wait and zone_time >= zone_wait:
		_tell("The zone is shrinking!")
		zone_shrinking.emit()
	zone = lerpf(arena_radius, zone_min, clampf((zone_time - zone_wait) / maxf(shrink_time, 1.0), 0.0, 1.0))
	wall.scale = Vector3(zone, 1, zone)
	# Nobody can wait outside for the end.
	for bot: Fighter in fighters.duplicate():
		if not bot.is_player and _is_outside(bot):
			bot.health -= ZONE_DAMAGE * delta
			if bot.health <= 0 and not over:
				_knock_out(bot)
	if over:
		return
	if _is_outside(you):
		var before_health := you.health
		you.health = maxf(you.health - ZONE_DAMAGE * delta, 0.0)
		flash.color.a = 0.2 + 0.1 * sin(zone_time * 8)
		if ceili(before_health / ZONE_DAMAGE) != ceili(you.health / ZONE_DAMAGE):
			_tell("Back into the zone!")
			get_tree().call_group("sound_kit", "play", "hurt")
		if you.health <= 0:
			_knock_out(you)
	elif flash.color.a == 0.0 or flash.color.a < 0.3:
		flash.color.a = move_toward(flash.color.a, 0.0, delta)


func _is_outside(fighter: Fighter) -> bool:
	var place := to_local(fighter.body.global_position)
	return Vector2(place.x, place.z).length() > zone


func _pick_up() -> void:
	for pickup: Node3D in pickups.duplicate():
		for fighter in fighters:
			var kind: int = pickup.get_meta("kind")
			# Bots leave blasters and shoes to the player.
			var is_wanted := fighter.is_player or kind in [SHIELD, SNACK]
			if is_wanted and pickup.global_position.distance_to(fighter.body.global_position) < 1.8:
				pickups.erase(pickup)
				pickup.queue_free()
				_take(fighter, kind)
				break


func _take(fighter: Fighter, kind: int) -> void:
	match kind:
		BLASTER:
			fighter.power = minf(fighter.power + 0.5, 3.0)
		SHIELD:
			fighter.shield = minf(fighter.shield + 50, FULL)
		SNACK:
			fighter.health = minf(fighter.health + 40, FULL)
		SHOES:
			if not fighter.body.has_meta("speed_shoes"):
				fighter.body.set_meta("speed_shoes", true)
				fighter.body.speed_multiplier *= FAST
	if not fighter.is_player:
		return
	_tell(["Super Blaster: stronger darts!", "Shield +50", "Snack +40", "Speed shoes: run faster!"][kind])
	get_tree().call_group("sound_kit", "play", "buy")


func _move_bot(bot: Fighter, delta: float) -> void:
	bot.think -= delta
	bot.reload -= delta
	if bot.think <= 0:
		bot.think = 0.3
		_think(bot)
		_get_unstuck(bot)
	_walk(bot.body, bot.wish, delta)
	if bot.target and bot.wish == Vector3.ZERO:
		var to := bot.target.body.global_position - bot.body.global_position
		bot.body.get_node("Model").rotation.y = atan2(-to.x, -to.z)


# Whoever walks and gets nowhere, as between two crates, strolls off.
func _get_unstuck(bot: Fighter) -> void:
	if bot.wish == Vector3.ZERO or bot.body.position.distance_to(bot.last_place) > 1.5:
		bot.last_place = bot.body.position
		bot.stuck = 0.0
		return
	bot.stuck += 0.3
	if bot.stuck > 2:
		bot.stuck = 0.0
		bot.goal = Vector3.ZERO
		bot.wish = _way_round(bot.body, Vector3.FORWARD.rotated(Vector3.UP, dice.randf() * TAU) * BOT_SPEED)
		bot.think = 0.8


func _think(bot: Fighter) -> void:
	var place := bot.body.position
	bot.target = null
	if over:
		bot.wish = Vector3.ZERO
		return
	var nearest := SIGHT
	for other in fighters:
		var distance := other.body.global_position.distance_to(bot.body.global_position)
		if other != bot and distance < nearest:
			nearest = distance
			bot.target = other
	if place.length() > zone * 0.8:
		bot.goal = place * 0.3
	elif bot.target and nearest > 9:
		bot.goal = to_local(bot.target.body.global_position)
	elif bot.target:
		bot.goal = place + Vector3(dice.randf_range(-3, 3), 0, dice.randf_range(-3, 3))
	elif bot.goal == Vector3.ZERO or place.distance_to(bot.goal) < 2 or bot.goal.length() > zone * 0.7:
		bot.goal = Vector3.FORWARD.rotated(Vector3.UP, dice.randf() * TAU) * sqrt(dice.randf()) * zone * 0.7
	var way := bot.goal - place
	way.y = 0
	bot.wish = _way_round(bot.body, way.normalized() * BOT_SPEED) if way.length() > 0.5 else Vector3.ZERO
	if bot.target and bot.reload <= 0 and zone_time > PEACE and _can_see(bot, bot.target):
		bot.reload = dice.randf_range(0.8, 1.6)
		var aim := (bot.target.body.global_position - bot.body.global_position).normalized()
		if dice.randf() > bot_skill:
			aim = aim.rotated(Vector3.UP, dice.randf_range(-0.35, 0.35))
		_shoot(bot, aim, BOT_DAMAGE)


func _can_see(one: Fighter, other: Fighter) -> bool:
	var from := one.body.global_position + Vector3.UP * 1.3
	var ray := PhysicsRayQueryParameters3D.create(from, other.body.global_position + Vector3.UP * 1.3, 1)
	ray.exclude = [you.body.get_rid()] if you else []
	return get_world_3d().direct_space_state.intersect_ray(ray).is_empty()


func _gather() -> void:
	var player: CharacterBody3D = get_tree().get_first_node_in_group("player")
	if not player:
		return
	you = Fighter.new()
	you.name = "You"
	you.is_player = true
	you.body = player
	fighters.append(you)
	_give_blaster(player)
	blaster = player.find_child("Blaster", true, false)
	for i in bots:
		var bot := Fighter.new()
		bot.name = NAMES[i % NAMES.size()]
		bot.body = _make_kid(SHIRTS[i % SHIRTS.size()])
		var far := arena_radius * dice.randf_range(0.45, 0.8)
		bot.body.position = Vector3(0, 0.2, -far).rotated(Vector3.UP, TAU * i / maxi(bots, 1) + 0.3)
		add_child(bot.body)
		_add_sign(bot.name, Vector3(0, 2.6, 0), bot.body, 44)
		_give_blaster(bot.body)
		fighters.append(bot)
	_tell("Find loot, and be the last one standing!", 3.0)


func _give_blaster(body: Node3D) -> void:
	var model := body.get_node_or_null("Model")
	if not model:
		return
	var toy := Node3D.new()
	toy.name = "Blaster"
	toy.position = Vector3(0.62, 1.15, -0.45)
	model.add_child(toy)
	_add_shape(_box(Vector3(0.2, 0.24, 0.8)), Color(0.2, 0.6, 1.0), Vector3.ZERO, toy)
	_add_shape(_box(Vector3(0.14, 0.14, 0.3)), Color(1.0, 0.5, 0.15), Vector3(0, 0.02, -0.5), toy)


func _build_arena() -> void:
	var floor_mesh := _pole(arena_radius, arena_radius, 0.04)
	floor_mesh.radial_segments = 64
	_add_shape(floor_mesh, Color(0.36, 0.52, 0.31), Vector3(0, 0.02, 0))
	var tube := _pole(1.0, 1.0, 14.0)
	tube.radial_segments = 64
	tube.cap_top = false
	tube.cap_bottom = false
	wall = _add_shape(tube, Color(0.6, 0.35, 1.0, 0.3), Vector3(0, 7, 0))
	wall.cast_shadow = GeometryInstance3D.SHADOW_CASTING_SETTING_OFF
	var glow: StandardMaterial3D = tube.material
	glow.shading_mode = BaseMaterial3D.SHADING_MODE_UNSHADED
	glow.cull_mode = BaseMaterial3D.CULL_DISABLED
	wall.scale = Vector3(zone, 1, zone)
	var woods: Array[Color] = [Color(0.72, 0.5, 0.3), Color(0.35, 0.55, 0.8), Color(0.8, 0.4, 0.35)]
	for i in crates:
		var spot := _spot(0.9)
		if spot.length() < 7:
			spot = spot.normalized() * 8
		var size := Vector3(dice.randf_range(2, 4.5), dice.randf_range(1.7, 2.8), dice.randf_range(1.6, 2.6))
		var crate := _add_wall(size, woods[i % woods.size()], spot + Vector3.UP * size.y / 2)
		crate.rotation.y = dice.randf() * PI
		_add_shape(_box(Vector3(size.x + 0.1, 0.22, size.z + 0.1)), woods[i % woods.size()].darkened(0.35), Vector3(0, size.y * 0.3, 0), crate)
	for i in loot:
		_drop_loot(_spot(0.85), i % LOOT.size())


# Somewhere inside this share of the arena.
func _spot(share: float) -> Vector3:
	return Vector3.FORWARD.rotated(Vector3.UP, dice.randf() * TAU) * sqrt(dice.randf_range(0.01, 1.0)) * arena_radius * share


func _drop_loot(spot: Vector3, kind: int) -> void:
	var pickup := Node3D.new()
	pickup.position = Vector3(spot.x, 0.9, spot.z)
	pickup.set_meta("kind", kind)
	add_child(pickup)
	pickups.append(pickup)
	var tint := LOOT[kind].color as Color
	_add_shape(_box(Vector3(0.8, 0.8, 0.8)), tint, Vector3.ZERO, pickup).material_override = _paint(tint, 0.5)
	_add_shape(_box(Vector3(0.84, 0.2, 0.84)), Color.WHITE, Vector3.ZERO, pickup)
	var sign := _add_sign(LOOT[kind].name, Vector3(0, 1.0, 0), pickup, 48)
	sign.visibility_range_end = 18.0


func _puff(at: Vector3, size: float, tint: Color) -> void:
	var puff := _add_shape(_ball(0.4), tint, to_local(at))
	puff.cast_shadow = GeometryInstance3D.SHADOW_CASTING_SETTING_OFF
	var grow := create_tween()
	grow.tween_property(puff, "scale", Vector3.ONE * size, 0.15)
	grow.tween_callback(puff.queue_free)


func _build_hud() -> void:
	_add_key("br_fire", KEY_F)
	_add_key("interact", KEY_E)
	for controls in get_tree().get_nodes_in_group("touch_controls"):
		controls.use_label = "FIRE"
	flash.color = Color(1, 0.1, 0.1, 0)
	flash.set_anchors_and_offsets_preset(Control.PRESET_FULL_RECT)
	flash.mouse_filter = Control.MOUSE_FILTER_IGNORE
	box = _hud_box()
	box.add_sibling(flash)
	box.add_to_group("hud_top")
	var row := HBoxContainer.new()
	row.add_theme_constant_override("separation", 10)
	box.add_child(row)
	for part: Control in [left_label, _heart(), health_label, zone_label]:
		row.add_child(part)
	for label: Label in [left_label, health_label, zone_label]:
		label.add_theme_font_size_override("font_size", 24)


func _show_numbers() -> void:
	left_label.text = "Players left %d  " % fighters.size()
	health_label.text = "%d   Shield %d  " % [ceili(you.health), ceili(you.shield)]
	zone_label.text = "Zone in %ds" % ceili(zone_wait - zone_time) if zone_time < zone_wait else "Zone shrinking"


func _exit_tree() -> void:
	# Two that aim at each other would keep each other alive.
	for fighter in fighters:
		fighter.target = null
	if is_instance_valid(blaster):
		blaster.queue_free()


#+ asked_elsewhere


#+ kid


#+ shapes


#+ wall


#+ heart


#+ add_key


#+ tell


#+ end


#+ big_button


#+ hud_box


#+ y_in_stack
