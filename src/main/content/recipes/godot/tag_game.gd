# @id tag_game
# @title Tag and freeze tag (whole game): an arena with bots, whoever is IT chases, tag passes on or freezes, friends unfreeze, round timer
# @tags tag, tag game, freeze tag, play tag, you're it, chase game, tagger, unfreeze, playground game, tig, tag you're it
# @use In main.gd: var game := preload("res://tag_game.gd").new(); game.mode = "freeze"; level.add_child(game). A whole game in an arena around its position (leave it at zero, around the spawn). mode "tag": whoever is IT at the end loses; "freeze": touched runners turn to ice until a friend touches them. Options: player_role "runner" or "tagger", bots 6, taggers 0 (freeze only, 0 = about a quarter), round_time 60, count_time 3, arena_size 40, crates 10, bot_speed 1, tag_reach 1.4, wall_color, ice_color, seed_value 0 (0 = another arena each time), win_coins 15. Add sound_kit for sounds; for another end screen add win_lose with goal "manual" and seconds 0. Signals: tagged(who, by), frozen(who), unfrozen(who), round_over(player_won); names are texts, the player is "You".
# @file tag_game.gd

extends Node3D
# Tag with bots: one is IT, and a touch passes it on or turns a runner to ice.

signal tagged(who: String, by: String)
signal frozen(who: String)
signal unfrozen(who: String)
signal round_over(player_won: bool)

const NAMES: Array[String] = ["Bolt", "Pip", "Zuzu", "Nova", "Momo", "Rio", "Kit", "Luna", "Taz", "Bibi", "Fox", "Juno"]
const SHIRTS: Array[Color] = [
	Color(0.25, 0.75, 0.4), Color(1.0, 0.75, 0.2), Color(0.7, 0.4, 0.95), Color(0.2, 0.8, 0.9), Color(1.0, 0.5, 0.75), Color(0.95, 0.55, 0.25),
]
const RED := Color(1.0, 0.25, 0.25)
const CHASE_SPEED := 6.4
## In freeze tag two of them chase, and a player on a phone cannot sprint.
const FREEZE_CHASE_SPEED := 5.7
const RUN_SPEED := 5.6
## So long after a touch, IT cannot pass again.
const PAUSE := 1.0
## A head start for the runners.
const HEAD_START := 2.0
## Ice holds at least so long, and whoever comes out of it is safe as long.
const ICE_TIME := 2.0

@export_enum("tag", "freeze") var mode := "tag"
@export_enum("runner", "tagger") var player_role := "runner"
## Friends who play along, who are kids, children and people.
@export_range(1, 12) var bots := 6
## Catchers, chasers and enemies in freeze tag; with 0 about a quarter of all are.
@export var taggers := 0
@export var round_time := 60.0
@export var count_time := 3.0
## The place where all run.
@export var arena_size := 40.0
## Boxes and hiding places; 0 for none.
@export_range(0, 24) var crates := 10
## How fast the others are, kids, friends and taggers, who are the opponents, catchers and chasers.
@export var bot_speed := 1.0
@export var tag_reach := 1.4
@export var wall_color := Color(0.3, 0.5, 0.9)
@export var ice_color := Color(0.6, 0.9, 1.0)
@export var seed_value := 0
@export var win_coins := 15


class Member:
	var name := ""
	var body: CharacterBody3D
	var is_player := false
	var is_it := false
	var is_frozen := false
	var marker: Node3D
	var ice: Node3D
	## No touch counts while this is above 0.
	var safe := 0.0
	var goal := Vector3.ZERO
	var wish := Vector3.ZERO
	var think := 0.0


var members: Array[Member] = []
var you: Member
var count_left := 0.0
var time_left := 0.0
var pause := 0.0
## Bots in chase leave the one alone that they got it from.
var last_it: Member
var over := false
var dice := RandomNumberGenerator.new()
var paints := {}
var box: PanelContainer
var status := Label.new()
var news: Label
var news_fade: Tween


func _ready() -> void:
	if seed_value != 0:
		dice.seed = seed_value
	_build_arena()
	box = _hud_box()
	box.add_to_group("hud_top")
	status.add_theme_font_size_override("font_size", 24)
	status.text = "Get ready!"
	box.add_child(status)
	count_left = count_time
	time_left = round_time
	# The main scene places the player when everything is there.
	_gather.call_deferred()


func _process(delta: float) -> void:
	var screen := box.get_viewport_rect().size
	box.position = Vector2((screen.x - box.size.x) / 2, _y_in_stack(box, "hud_top"))
	if not you or over:
		return
	if count_left > 0:
		_count(delta)
		return
	time_left = maxf(time_left - delta, 0.0)
	_show_status()
	if time_left == 0:
		_finish_round()


func _physics_process(delta: float) -> void:
	if not you:
		return
	for member in members:
		if not member.is_player:
			_move_bot(member, delta)
	if count_left <= 0 and not over:
		pause -= delta
		for member in members:
			member.safe -= delta
		_touch()


func _gather() -> void:
	var player: CharacterBody3D = get_tree().get_first_node_in_group("player")
	if not player:
		return
	you = Member.new()
	you.name = "You"
	you.body = player
	you.is_player = true
	members.append(you)
	player.set_spawn(global_position + Vector3(0, 0.2, arena_size * 0.3))
	for i in bots:
		var bot := Member.new()
		bot.name = NAMES[i % NAMES.size()]
		bot.body = _make_kid(SHIRTS[i % SHIRTS.size()])
		bot.body.position = Vector3(0, 0.2, arena_size * 0.3).rotated(Vector3.UP, TAU * (i + 1) / (bots + 1))
		add_child(bot.body)
		_add_sign(bot.name, Vector3(0, 2.6, 0), bot.body, 40)
		members.append(bot)
	for member in _first_taggers():
		_set_it(member, true)
	# Whoever is IT counts, and the others run.
	if you.is_it:
		_hold_player(player, true)


func _first_taggers() -> Array[Member]:
	var count := 1
	if mode == "freeze":
		count = taggers if taggers > 0 else maxi(roundi((bots + 1) / 4.0), 1)
	var order := members.slice(1)
	# The runners need somebody, too.
	count = clampi(count, 1, maxi(members.size() - 1, 1))
	for i in order.size():
		var other := dice.randi_range(i, order.size() - 1)
		var swapped: Member = order[i]
		order[i] = order[other]
		order[other] = swapped
	if player_role == "tagger" or not order:
		order.push_front(you)
	return order.slice(0, count)


func _count(delta: float) -> void:
	var before := ceili(count_left)
	count_left = maxf(count_left - delta, 0.0)
	if count_left == 0:
		pause = HEAD_START
		_hold_player(you.body, false)
		_tell("GO!")
		get_tree().call_group("sound_kit", "play", "coin")
	elif ceili(count_left) != before or not news:
		_tell("%s\n%d" % ["You are IT!" if you.is_it else "Run away from the red ones!", ceili(count_left)])
		get_tree().call_group("sound_kit", "play", "click")


func _show_status() -> void:
	var left := ceili(time_left)
	var text := "%d:%02d   " % [left / 60, left % 60]
	if mode == "freeze":
		var runners := members.filter(func(member: Member) -> bool: return not member.is_it)
		var free := runners.filter(func(member: Member) -> bool: return not member.is_frozen)
		text += "Free: %d/%d   " % [free.size(), runners.size()]
	if you.is_it:
		text += "You are IT: touch somebody!"
	elif you.is_frozen:
		text += "Frozen! A friend can free you"
	else:
		text += "Run away!"
	status.text = text
	status.modulate = Color(1.0, 0.6, 0.55) if you.is_it and mode == "tag" else Color.WHITE


# Tags happen by touch only.
func _touch() -> void:
	for it: Member in members.filter(func(member: Member) -> bool: return member.is_it):
		for other in members:
			if other.is_it or other.is_frozen or other.safe > 0 or _gap(it, other) > tag_reach:
				continue
			if mode == "freeze":
				_freeze(other, it)
			elif pause <= 0:
				_pass_on(it, other)
				return
	if mode != "freeze":
		return
	for runner: Member in members.filter(func(member: Member) -> bool: return not member.is_it and not member.is_frozen):
		for other in members:
			if other.is_frozen and other.safe <= 0 and _gap(runner, other) <= tag_reach:
				_unfreeze(other)
	if members.all(func(member: Member) -> bool: return member.is_it or member.is_frozen):
		_finish_round()


func _gap(one: Member, other: Member) -> float:
	var way := one.body.global_position - other.body.global_position
	return INF if absf(way.y) > 2.0 else Vector2(way.x, way.z).length()


func _pass_on(from: Member, to: Member) -> void:
	pause = PAUSE
	last_it = from if members.size() > 2 else null
	_set_it(from, false)
	_set_it(to, true)
	if to.is_player:
		_tell("You are IT!")
		get_tree().call_group("sound_kit", "play", "hurt")
	else:
		_tell("%s is IT!" % to.name)
		get_tree().call_group("sound_kit", "play", "coin" if from.is_player else "click")
	tagged.emit(to.name, from.name)


func _freeze(member: Member, by: Member) -> void:
	member.is_frozen = true
	member.safe = ICE_TIME
	member.ice = _add_shape(_box(Vector3(1.5, 2.4, 1.5)), Color(ice_color, 0.55), Vector3(0, 1.2, 0), member.body)
	if member.is_player:
		_hold_player(member.body, true)
		_tell("Frozen! Wait for a friend")
	get_tree().call_group("sound_kit", "play", "hurt" if member.is_player else "click")
	tagged.emit(member.name, by.name)
	frozen.emit(member.name)


func _unfreeze(member: Member) -> void:
	member.is_frozen = false
	member.safe = ICE_TIME
	member.ice.queue_free()
	if member.is_player:
		_hold_player(member.body, false)
		_tell("You are free!")
	get_tree().call_group("sound_kit", "play", "coin")
	unfrozen.emit(member.name)


func _set_it(member: Member, is_it: bool) -> void:
	member.is_it = is_it
	if member.marker:
		member.marker.queue_free()
		member.marker = null
	if is_it:
		member.marker = Node3D.new()
		member.body.add_child(member.marker)
		_add_shape(_pole(0.0, 0.4, 0.7), RED, Vector3(0, 3.2, 0), member.marker).material_override = _paint(RED, 0.8)
		_add_shape(_pole(0.9, 0.9, 0.04), RED, Vector3(0, 0.06, 0), member.marker).material_override = _paint(RED, 0.8)


func _finish_round() -> void:
	var somebody_free := members.any(func(member: Member) -> bool: return not member.is_it and not member.is_frozen)
	var won := not you.is_it
	var reason := "You got away!" if won else "You were IT when the time ran out"
	if mode == "freeze":
		won = somebody_free != you.is_it
		reason = "Somebody is still free!" if somebody_free else "Everybody is frozen!"
	_show_status()
	_hold_player(you.body, false)
	print("Tag round over: ", "won" if won else "lost")
	round_over.emit(won)
	_end(won, reason, "%s\n%s" % ["YOU WIN!" if won else "YOU LOSE", reason])


func _move_bot(bot: Member, delta: float) -> void:
	bot.think -= delta
	if bot.think <= 0:
		bot.think = 0.2
		bot.wish = Vector3.ZERO
		if (count_left <= 0 or not bot.is_it) and not over and not bot.is_frozen:
			bot.wish = _chase(bot) if bot.is_it else _run_away(bot)
	_walk(bot.body, Vector3.ZERO if bot.is_frozen else bot.wish, delta)


func _chase(bot: Member) -> Vector3:
	# No guarding: whoever comes to free the player is left alone.
	var is_helper := func(other: Member) -> bool: return you.is_frozen and _gap(other, you) < 6
	var prey := _nearest(bot, func(other: Member) -> bool: return not other.is_it and not other.is_frozen and other != last_it and not is_helper.call(other))
	# The player came to play: rather them than somebody who is as near. In the ice it would be dull.
	if prey and mode == "tag" and not you.is_it and you != last_it and _gap(bot, you) < _gap(bot, prey) * 1.6:
		prey = you
	# Whoever was just tagged gives the others a moment.
	if not prey or pause > 0:
		return Vector3.ZERO
	var speed := FREEZE_CHASE_SPEED if mode == "freeze" else CHASE_SPEED
	return _way_round(bot.body, _to(bot, prey.body.global_position) * speed * bot_speed)


func _run_away(bot: Member) -> Vector3:
	var hunter := _nearest(bot, func(other: Member) -> bool: return other.is_it)
	var speed := RUN_SPEED * bot_speed
	var friend := _nearest(bot, func(other: Member) -> bool: return other.is_frozen)
	# They dare more to free the player, who should not wait for long.
	if you.is_frozen:
		friend = you
	if hunter and _gap(bot, hunter) < (3 if friend == you else 11):
		return _way_round(bot.body, _safest_way(bot, hunter) * speed)
	if friend:
		return _way_round(bot.body, _to(bot, friend.body.global_position) * speed)
	if bot.goal == Vector3.ZERO or bot.body.position.distance_to(bot.goal) < 2:
		bot.goal = _free_spot()
	return _way_round(bot.body, _to(bot, to_global(bot.goal)) * speed * 0.6)


# Away from the hunter, but not into a corner.
func _safest_way(bot: Member, hunter: Member) -> Vector3:
	var best := Vector3.ZERO
	var best_score := -INF
	var edge := arena_size / 2 - 2
	for i in 12:
		var way := Vector3.FORWARD.rotated(Vector3.UP, TAU * i / 12)
		var there := bot.body.position + way * 4
		var outside := maxf(absf(there.x) - edge, 0) + maxf(absf(there.z) - edge, 0)
		var score := there.distance_to(to_local(hunter.body.global_position)) - outside * 3 - there.length() * 0.08
		if score > best_score:
			best_score = score
			best = way
	return best


func _nearest(from: Member, is_wanted: Callable) -> Member:
	var nearest: Member
	for other in members:
		if other != from and is_wanted.call(other) and (not nearest or _gap(from, other) < _gap(from, nearest)):
			nearest = other
	return nearest


func _to(bot: Member, place: Vector3) -> Vector3:
	var way := place - bot.body.global_position
	way.y = 0
	return way.normalized()


func _free_spot() -> Vector3:
	var edge := arena_size / 2 - 3
	return Vector3(dice.randf_range(-edge, edge), 0, dice.randf_range(-edge, edge))


func _build_arena() -> void:
	var half := arena_size / 2
	_add_shape(_box(Vector3(arena_size, 0.04, arena_size)), Color(0.7, 0.5, 0.36), Vector3(0, 0.02, 0))
	_add_shape(_pole(half * 0.55, half * 0.55, 0.05), Color(0.78, 0.6, 0.42), Vector3(0, 0.025, 0))
	for turn in 4:
		var wall := _add_wall(Vector3(arena_size + 1, 2.6, 1), wall_color, Vector3(0, 1.3, -half).rotated(Vector3.UP, turn * PI / 2))
		wall.rotation.y = turn * PI / 2
		# Higher than one sees: nobody jumps out, and the camera does not look in from behind it.
		wall.get_child(0).shape.size.y = 20.0
		_add_shape(_box(Vector3(arena_size + 1.2, 0.3, 1.2)), Color.WHITE, Vector3(0, 1.4, 0), wall)
	var spots: Array[Vector3] = []
	for i in crates * 20:
		var spot := _free_spot()
		# Everybody starts on a ring, and needs room there; the player looks inwards and wants to run.
		var start := Vector3(0, 0, arena_size * 0.3)
		var is_free := spot.length() > 6 and absf(spot.length() - start.z) > 2.5 and spot.distance_to(start) > 6
		if spots.size() < crates and is_free and spots.all(func(other: Vector3) -> bool: return other.distance_to(spot) > 5):
			spots.append(spot)
			_add_crate(spot, SHIRTS[spots.size() % SHIRTS.size()])


func _add_crate(spot: Vector3, tint: Color) -> void:
	var size := Vector3(dice.randf_range(1.8, 4.0), dice.randf_range(1.4, 2.4), dice.randf_range(1.8, 3.0))
	var crate := _add_wall(size, tint, spot + Vector3.UP * size.y / 2)
	crate.rotation.y = dice.randf_range(0, PI)
	_add_shape(_box(Vector3(size.x + 0.12, 0.2, size.z + 0.12)), Color.WHITE, Vector3(0, size.y * 0.3, 0), crate)


func _exit_tree() -> void:
	if you and is_instance_valid(you.body):
		_hold_player(you.body, false)
		for part: Variant in [you.marker, you.ice]:
			if is_instance_valid(part):
				part.queue_free()


#+ kid


#+ shapes


#+ wall


#+ tell


#+ end


#+ big_button


#+ hold_player


#+ hud_box


#+ y_in_stack
