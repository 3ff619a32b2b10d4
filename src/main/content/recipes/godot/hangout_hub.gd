# @id hangout_hub
# @title Hangout Plaza: lounge, arcade portals, dance stage, music, treasure trail and friends
# @tags hangout, social, friends, plaza, arcade, dance, music, lounge, club
# @use In main.gd: var hub := preload("res://hangout_hub.gd").new(); level.add_child(hub). A whole place to be in: leave its position at zero, it takes the place of the bare baseplate and sets the spawn. Seats, a dance stage, a trail of stars, and stations that open the application's own music, avatar, pool and chess. With online play in the game, friends meet by a room code. Add your own things under Level; free ground is at x -27 to 27, z -22 to 22. From code: dance(), sit(place, turn), stand_up(), stars (found so far).
# @file hangout_hub.gd
# @needs sound_kit

extends Node3D
# A plaza to hang out on: to sit, dance, hear music, find stars and meet friends.

const SERVICES: Array[String] = ["music", "avatar", "pool", "chess"]
const SOLO := "Solo preview. Publish with multiplayer to invite friends."
const SPAWN := Vector3(0, 0.3, 13)
const SIZE := Vector2(58, 48)
const REACH := 3.5
const STARS: Array[Vector3] = [
	Vector3(8, 1, 17), Vector3(17, 1, 14), Vector3(24, 1, 6), Vector3(25, 1, -12), Vector3(12, 1, -20), Vector3(-12, 1, -20), Vector3(-25, 1, -11), Vector3(-22, 1, 14),
]
const SONGS: Array[String] = ["chill", "happy"]
const SEND_EVERY := 0.2
const MOST_FRIENDS := 7
## No player comes further than that, whatever a message says.
const FAR := 1000.0
const LIGHTS: Array[Color] = [Color(1, 0.3, 0.5), Color(0.3, 0.7, 1), Color(1, 0.8, 0.25), Color(0.5, 1, 0.5), Color(0.75, 0.45, 1)]

## Each has a name, a place, and what USE does there.
var spots: Array[Dictionary] = []
var stars := 0
var star_items: Array[Node3D] = []
var seat: Variant
var dancing := false
var dance_time := 0.0
var song := -1
var friends := {}
var send_wait := 0.0
var tiles: Array[StandardMaterial3D] = []
var water: MeshInstance3D
var paints := {}
var prompt: Button
var panel: PanelContainer
## What the player chose by a click on its title.
var wants_panel: Variant
var panel_rows := VBoxContainer.new()
var status := Label.new()
var code := LineEdit.new()
var star_box: PanelContainer
var star_label := Label.new()
var news: Label
var news_fade: Tween


func _ready() -> void:
	_build_plaza()
	_build_stage(Vector3(0, 0, -16))
	_build_lounge(Vector3(-19, 0, 0))
	_build_arcade(Vector3(21, 0, -3))
	_build_fountain(Vector3(0, 0, 0))
	_build_garden()
	_build_stars()
	_build_panel()
	# The main scene places the player when everything is there.
	_settle.call_deferred()


func _process(delta: float) -> void:
	# Where other boxes need the room, it stays folded until somebody opens it.
	panel_rows.visible = wants_panel if wants_panel != null else get_tree().get_nodes_in_group("hud_left").size() == 1
	panel.position = Vector2(14, _y_in_stack(panel, "hud_left"))
	var screen := star_box.get_viewport_rect().size
	star_box.position = Vector2((screen.x - star_box.size.x) / 2, _y_in_stack(star_box, "hud_top"))
	_offer_spot()
	for star in star_items:
		star.rotate_y(2.2 * delta)
	water.position.y = 0.62 + 0.03 * sin(Time.get_ticks_msec() * 0.003)
	_light_floor()
	_move_body(delta)
	_move_friends(delta)
	_tell_friends(delta)


func _physics_process(_delta: float) -> void:
	var player := _player()
	if seat != null and player:
		player.global_position = to_global(seat)
		player.velocity = Vector3.ZERO
	if player:
		for star: Node3D in star_items.duplicate():
			if star.global_position.distance_to(player.global_position + Vector3.UP) < 1.5:
				_take_star(star)


func dance() -> void:
	stand_up()
	dancing = not dancing
	if dancing:
		get_tree().call_group("sound_kit", "play", "coin")
		if song < 0:
			_next_song()
	else:
		_stand_straight()


## With a turn, the player looks that way from the seat.
func sit(place: Vector3, turn := 0.0) -> void:
	dancing = false
	seat = place
	var model := _player().get_node_or_null("Model") as Node3D if _player() else null
	if model:
		model.rotation.y = turn
	_hold_player(_player(), true)


func stand_up() -> void:
	if seat == null:
		return
	var player := _player()
	if player:
		player.global_position = to_global(seat + (Vector3(0, 0.1, 0) - seat * Vector3(0, 1, 0))) + Vector3.RIGHT * 1.3
	seat = null
	_hold_player(player, false)
	_stand_straight()


# The application reads this line of the game's output and opens its own panel.
func _ask(service: String) -> void:
	if service not in SERVICES:
		return
	print("BVL_HANGOUT_ACTION:" + service)
	status.text = "Opening Vellumo panel. Return to Hangout keeps this scene."
	get_tree().call_group("sound_kit", "play", "click")


func _use_spot(spot: Dictionary) -> void:
	match spot.action:
		"seat":
			sit(spot.place, spot.turn)
		"dance":
			dance()
		_:
			_ask(spot.action)


func _near_spot() -> Dictionary:
	var player := _player()
	var nearest := {}
	var distance := REACH
	for spot in spots:
		var away := to_global(spot.place).distance_to(player.global_position) if player else INF
		if away < distance:
			distance = away
			nearest = spot
	return nearest


func _offer_spot() -> void:
	var spot := _near_spot()
	prompt.text = "USE / E: %s" % spot.get("name", "")
	_offer(-1.0 if seat != null else INF if spot.is_empty() else 2.0)
	if prompt.visible and Input.is_action_just_pressed("interact") and not code.has_focus():
		_press_use()


func _press_use() -> void:
	if seat != null:
		stand_up()
	else:
		_use_spot(_near_spot())


func _take_star(star: Node3D) -> void:
	star_items.erase(star)
	star.queue_free()
	stars += 1
	star_label.text = "%d/%d" % [stars, STARS.size()]
	get_tree().call_group("sound_kit", "play", "coin", 1.0 + stars * 0.05)
	if stars == STARS.size():
		_tell("You found all %d stars!" % stars, 3.0)
		get_tree().call_group("sound_kit", "play", "win")
		# They hide again for another walk.
		var wait := create_tween()
		wait.tween_interval(20.0)
		wait.tween_callback(_build_stars)


# --- Body and light ---


func _move_body(delta: float) -> void:
	var player := _player()
	var model := player.get_node_or_null("Model") as Node3D if player else null
	if not model:
		return
	if seat != null:
		model.position.y = -0.32
		for leg: String in ["LeftLeg", "RightLeg"]:
			_turn(model, leg, 1.45)
	if not dancing:
		return
	if Vector2(player.velocity.x, player.velocity.z).length() > 1:
		dancing = false
		_stand_straight()
		return
	dance_time += delta * 7
	model.position.y = absf(sin(dance_time)) * 0.22
	model.rotation.y += delta * 2.2 * sin(dance_time * 0.25)
	model.rotation.z = sin(dance_time) * 0.12
	_turn(model, "LeftArm", 2.4 + sin(dance_time) * 0.7)
	_turn(model, "RightArm", 2.4 - sin(dance_time) * 0.7)
	_turn(model, "LeftLeg", maxf(sin(dance_time), 0) * 0.7)
	_turn(model, "RightLeg", maxf(-sin(dance_time), 0) * 0.7)


func _turn(model: Node3D, limb: String, angle: float) -> void:
	var joint := model.get_node_or_null(limb) as Node3D
	if joint:
		joint.rotation.x = angle


func _stand_straight() -> void:
	var player := _player()
	var model := player.get_node_or_null("Model") as Node3D if player else null
	if model:
		model.position.y = 0
		model.rotation.z = 0


func _light_floor() -> void:
	var beat := Time.get_ticks_msec() / (260 if dancing else 700)
	for i in tiles.size():
		var tint := LIGHTS[(i * 7 + beat * 3) % LIGHTS.size()]
		tiles[i].albedo_color = tint
		tiles[i].emission = tint


func _next_song() -> void:
	song = (song + 1) % SONGS.size()
	for kit in get_tree().get_nodes_in_group("sound_kit"):
		kit.music = SONGS[song]
	status.text = "Now playing: %s" % SONGS[song]


func _stop_song() -> void:
	song = -1
	for kit in get_tree().get_nodes_in_group("sound_kit"):
		kit.music = ""
	status.text = "Music off"


func _player() -> CharacterBody3D:
	return get_tree().get_first_node_in_group("player")


# --- Friends, where the game has online play ---


# Found while the game runs: most games have no such node, and its bare name would be an error there.
func _net() -> Node:
	var net := get_node_or_null("/root/Net")
	if not net or str(net.get("game_id")) in ["", "<null>"]:
		return null
	if not net.message.is_connected(_on_message):
		net.connected.connect(_on_connected)
		net.message.connect(_on_message)
		net.left.connect(_on_left)
		net.disconnected.connect(_on_disconnected)
		net.failed.connect(_on_failed)
	return net


func _alone_text() -> String:
	return "Create a room and tell your friends its code, or join theirs." if _net() else SOLO


func _create_room() -> void:
	var net := _net()
	if net:
		status.text = "Making a room..."
		net.create_room("", MOST_FRIENDS + 1, true)
	else:
		status.text = "Publish this game with multiplayer enabled first. No room started."


func _join_room() -> void:
	var net := _net()
	var wanted := code.text.strip_edges().to_upper()
	code.release_focus()
	if not net:
		status.text = "Publish this game with multiplayer enabled first. No room started."
	elif wanted.length() != 5:
		status.text = "A room code has five characters."
	else:
		status.text = "Joining..."
		net.join_room(wanted)


func _on_connected(_id: int, room_code: String) -> void:
	status.text = "Room %s: tell your friends this code!" % room_code


func _on_failed(_code: String, text: String) -> void:
	status.text = text


func _on_left(id: int) -> void:
	if id in friends:
		friends[id].queue_free()
		friends.erase(id)


func _on_disconnected() -> void:
	for id: int in friends.keys():
		_on_left(id)
	status.text = _alone_text()


func _tell_friends(delta: float) -> void:
	send_wait -= delta
	var net := get_node_or_null("/root/Net")
	var player := _player()
	if send_wait > 0 or not net or not net.get("in_room") or not player:
		return
	send_wait = SEND_EVERY
	var model := player.get_node_or_null("Model") as Node3D
	var place := player.global_position
	net.send({"kind": "hub_move", "x": place.x, "y": place.y, "z": place.z, "turn": model.rotation.y if model else 0.0})


# A message may say anything: only a sound place is taken from it.
func _on_message(from_id: int, data: Variant) -> void:
	if data is not Dictionary or data.get("kind") is not String or data.kind != "hub_move":
		return
	for key: String in ["x", "y", "z", "turn"]:
		var value: Variant = data.get(key)
		if (value is not float and value is not int) or not is_finite(value) or absf(value) > FAR:
			return
	if from_id not in friends:
		var player := _player()
		if friends.size() >= MOST_FRIENDS or not player or not player.has_node("Model"):
			return
		var copy := Node3D.new()
		add_child(copy)
		copy.global_position = Vector3(data.x, data.y, data.z)
		# Without scripts, groups and signals.
		var model: Node3D = player.get_node("Model").duplicate(0)
		for body in model.find_children("*", "CollisionObject3D", true, false):
			body.free()
		copy.add_child(model)
		friends[from_id] = copy
	friends[from_id].set_meta("place", Vector3(data.x, data.y, data.z))
	friends[from_id].set_meta("turn", float(data.turn))


func _move_friends(delta: float) -> void:
	for friend: Node3D in friends.values():
		friend.global_position = friend.global_position.lerp(friend.get_meta("place"), minf(8 * delta, 1.0))
		friend.rotation.y = lerp_angle(friend.rotation.y, friend.get_meta("turn"), minf(8 * delta, 1.0))


# --- The plaza ---


func _settle() -> void:
	if not get_tree().get_first_node_in_group("sound_kit") and ResourceLoader.exists("res://sound_kit.gd"):
		var kit: Node = load("res://sound_kit.gd").new()
		kit.music = ""
		add_child(kit)
	_next_song()
	status.text = _alone_text()
	var main := get_tree().current_scene
	var ground := main.get_node_or_null("Baseplate") as Node3D if main else null
	if ground and not ground.has_meta("height"):
		ground.set_meta("height", ground.position.y)
		# As low as the player can step up again.
		ground.position.y -= 0.1
		var mesh := ground.get_node_or_null("Mesh") as MeshInstance3D
		if mesh:
			mesh.material_override = _paint(Color(0.3, 0.5, 0.3))
	_show_pad(false)
	var player := _player()
	if player and player.has_method("set_spawn"):
		player.set_spawn(to_global(SPAWN))


func _show_pad(shown: bool) -> void:
	var main := get_tree().current_scene
	var pad := main.get_node_or_null("SpawnLocation") as Node3D if main else null
	if pad:
		pad.visible = shown
		var collision := pad.get_node_or_null("Collision") as CollisionShape3D
		if collision:
			collision.set_deferred("disabled", not shown)


func _exit_tree() -> void:
	_hold_player(_player(), false)
	_stand_straight()
	var main := get_tree().current_scene
	var ground := main.get_node_or_null("Baseplate") as Node3D if main else null
	if ground and ground.has_meta("height"):
		ground.position.y = ground.get_meta("height")
		ground.remove_meta("height")
		if ground.has_node("Mesh"):
			ground.get_node("Mesh").material_override = null
	if is_instance_valid(main):
		_show_pad(true)


func _build_plaza() -> void:
	var body := _add_wall(Vector3(SIZE.x, 1, SIZE.y), Color(0.6, 0.55, 0.5), Vector3(0, -0.5, 0))
	# Paving of two tones: one small picture, repeated.
	var image := Image.create(2, 2, false, Image.FORMAT_RGB8)
	for i in 4:
		image.set_pixel(i % 2, i / 2, Color(0.7, 0.56, 0.42) if i in [0, 3] else Color(0.62, 0.48, 0.36))
	var paving := StandardMaterial3D.new()
	paving.albedo_texture = ImageTexture.create_from_image(image)
	paving.texture_filter = BaseMaterial3D.TEXTURE_FILTER_NEAREST_WITH_MIPMAPS
	paving.uv1_scale = Vector3(SIZE.x / 4, SIZE.y / 4, 1)
	paving.roughness = 0.9
	var top := PlaneMesh.new()
	top.size = SIZE
	var view := _add_shape(top, Color.WHITE, Vector3(0, 0.505, 0), body)
	view.material_override = paving


func _build_stage(at: Vector3) -> void:
	var dark := Color(0.16, 0.14, 0.26)
	_add_shape(_box(Vector3(16, 0.04, 9)), dark, at + Vector3.UP * 0.02)
	for x in 7:
		for z in 4:
			var tile := _add_shape(_box(Vector3(1.8, 0.04, 1.8)), Color.WHITE, at + Vector3((x - 3) * 2, 0.04, (z - 1.5) * 2))
			var light := StandardMaterial3D.new()
			light.emission_enabled = true
			light.emission_energy_multiplier = 0.6
			tile.material_override = light
			tiles.append(light)
	_add_wall(Vector3(16, 5, 0.5), dark, at + Vector3(0, 2.5, -5))
	for side: float in [-1.0, 1.0]:
		_add_wall(Vector3(1.8, 3.2, 1.4), Color(0.1, 0.1, 0.13), at + Vector3(side * 9.2, 1.6, -4.2))
		for height: float in [0.9, 2.3]:
			var speaker := _add_shape(_pole(0.6, 0.6, 0.1), LIGHTS[0] if side < 0 else LIGHTS[1], at + Vector3(side * 9.2, height, -3.47))
			speaker.rotation.x = PI / 2
	_add_board("Dance & Music", at + Vector3(0, 3.9, -4.7), 150, LIGHTS[2])
	spots.append({"name": "Dance & Music", "place": at, "action": "dance"})
	spots.append({"name": "Dance & Music", "place": at + Vector3(5, 0, 0), "action": "dance"})
	spots.append({"name": "Dance & Music", "place": at + Vector3(-5, 0, 0), "action": "dance"})


func _build_lounge(at: Vector3) -> void:
	_add_shape(_pole(6.5, 6.5, 0.03), Color(0.62, 0.3, 0.34), at + Vector3.UP * 0.02)
	_add_shape(_pole(5.9, 5.9, 0.03), Color(0.75, 0.42, 0.42), at + Vector3.UP * 0.03)
	for i in 4:
		var turn := PI / 2 * i + PI / 4
		var tint := LIGHTS[i].lerp(Color(0.5, 0.5, 0.6), 0.35)
		var sofa := _add_wall(Vector3(3.8, 0.5, 1.3), tint, at + Vector3(0, 0.25, -4.4).rotated(Vector3.UP, turn))
		sofa.rotation.y = turn
		_add_shape(_box(Vector3(3.8, 0.9, 0.4)), tint.darkened(0.15), Vector3(0, 0.6, -0.6), sofa)
		for side: float in [-1.0, 1.0]:
			_add_shape(_box(Vector3(0.35, 0.55, 1.3)), tint.darkened(0.15), Vector3(side * 1.9, 0.35, 0), sofa)
			var place := at + Vector3(side * 0.85, 0.5, -4.3).rotated(Vector3.UP, turn)
			spots.append({"name": "Sit / stand", "place": place, "action": "seat", "turn": turn + PI})
	_add_wall(Vector3(1.8, 0.5, 1.8), Color(0.55, 0.38, 0.24), at + Vector3.UP * 0.25)
	_add_shape(_pole(0.25, 0.35, 0.5), Color(0.95, 0.95, 0.98), at + Vector3(0, 0.75, 0))
	_add_shape(_ball(0.42), Color(0.3, 0.65, 0.35), at + Vector3(0, 1.2, 0))
	_add_board("THE LOUNGE", at + Vector3(0, 3.6, -6), 110, Color(1, 0.9, 0.8))


func _build_arcade(at: Vector3) -> void:
	_add_shape(_box(Vector3(11, 0.04, 9)), Color(0.25, 0.2, 0.42), at + Vector3.UP * 0.02)
	for i in 2:
		var tint: Color = [Color(0.2, 0.75, 0.5), Color(0.95, 0.65, 0.25)][i]
		var place := at + Vector3(i * 5 - 2.5, 0, -2.6)
		var cabinet := _add_wall(Vector3(2.0, 3.2, 1.4), Color(0.14, 0.13, 0.22), place + Vector3.UP * 1.6)
		for side: float in [-1.0, 1.0]:
			_add_shape(_box(Vector3(0.14, 3.3, 1.5)), tint, Vector3(side, 0, 0), cabinet)
		var screen := _add_shape(_box(Vector3(1.6, 1.1, 0.1)), tint, Vector3(0, 0.45, 0.7), cabinet)
		screen.material_override = _paint(tint, 0.7)
		_add_shape(_box(Vector3(1.8, 0.14, 0.7)), Color(0.3, 0.3, 0.38), Vector3(0, -0.4, 0.9), cabinet)
		_add_shape(_ball(0.13), LIGHTS[0], Vector3(-0.4, -0.2, 0.95), cabinet)
		_add_shape(_ball(0.1), LIGHTS[2], Vector3(0.35, -0.28, 0.95), cabinet)
		_draw_game(cabinet, i)
		var title: String = ["Pool", "Chess"][i]
		_add_board(title, place + Vector3(0, 2.85, 0.78), 60, Color.WHITE)
		spots.append({"name": title, "place": place + Vector3(0, 0, 2), "action": SERVICES[2 + i]})
	_add_board("ARCADE  /  LIVE SERVER GAMES", at + Vector3(0, 4.3, -2.6), 80, Color(0.6, 1.0, 0.9))


# What the cabinet's screen shows: balls on a table, or a chess board.
func _draw_game(cabinet: Node3D, game: int) -> void:
	for i in 6:
		if game == 0:
			var ball := _add_shape(_ball(0.09), [Color.WHITE, LIGHTS[0], LIGHTS[2], LIGHTS[1], LIGHTS[4], Color.BLACK][i], Vector3(-0.55 + i * 0.22, 0.45 + 0.25 * sin(i * 2.1), 0.77), cabinet)
			ball.scale.z = 0.3
		else:
			for j in 4:
				if (i + j) % 2 == 0:
					_add_shape(_box(Vector3(0.22, 0.22, 0.03)), Color(0.2, 0.13, 0.1), Vector3(-0.55 + i * 0.22, 0.12 + j * 0.22, 0.76), cabinet)


func _build_fountain(at: Vector3) -> void:
	var stone := Color(0.78, 0.78, 0.82)
	var basin := StaticBody3D.new()
	basin.position = at
	add_child(basin)
	var round_shape := CylinderShape3D.new()
	round_shape.radius = 3.2
	round_shape.height = 1.4
	var collision := CollisionShape3D.new()
	collision.shape = round_shape
	collision.position.y = 0.7
	basin.add_child(collision)
	_add_shape(_pole(3.3, 3.2, 0.7), stone, Vector3(0, 0.35, 0), basin)
	water = _add_shape(_pole(2.8, 2.8, 0.2), Color(0.3, 0.7, 0.95), Vector3(0, 0.62, 0), basin)
	_add_shape(_pole(0.4, 0.3, 2.2), stone, Vector3(0, 1.1, 0), basin)
	_add_shape(_pole(0.4, 1.2, 0.4), stone, Vector3(0, 2.1, 0), basin)
	var drop := _ball(0.09)
	drop.radial_segments = 6
	drop.rings = 3
	drop.material = _paint(Color(0.75, 0.92, 1.0), 0.3)
	var spray := CPUParticles3D.new()
	spray.mesh = drop
	spray.amount = 50
	spray.lifetime = 1.1
	spray.position.y = 2.3
	spray.direction = Vector3.UP
	spray.spread = 22
	spray.initial_velocity_min = 3.6
	spray.initial_velocity_max = 4.6
	spray.cast_shadow = GeometryInstance3D.SHADOW_CASTING_SETTING_OFF
	basin.add_child(spray, false, INTERNAL_MODE_BACK)


func _build_garden() -> void:
	var green := Color(0.28, 0.52, 0.3)
	for side: float in [-1.0, 1.0]:
		_add_wall(Vector3(SIZE.x, 1.1, 0.9), green, Vector3(0, 0.55, side * (SIZE.y / 2 - 0.45)))
		_add_wall(Vector3(0.9, 1.1, SIZE.y), green, Vector3(side * (SIZE.x / 2 - 0.45), 0.55, 0))
	for x: float in [-1.0, 1.0]:
		for z: float in [-22.0, -9.0, 9.0, 22.0]:
			var spot := Vector3(x * 27, 0, z)
			_add_wall(Vector3(2.4, 0.6, 2.4), Color(0.5, 0.36, 0.26), spot + Vector3.UP * 0.3)
			_add_shape(_pole(0.28, 0.2, 2.4), Color(0.5, 0.34, 0.22), spot + Vector3.UP * 1.7)
			for crown: Array in [[_ball(1.6), Color(0.32, 0.62, 0.34), Vector3.UP * 3.7], [_ball(1.1), Color(0.4, 0.7, 0.38), Vector3(-x * 0.9, 3.2, 0.6)]]:
				_add_shape(crown[0], crown[1], spot + crown[2])
				# Thin right before the camera, so that nobody plays behind a tree.
				crown[0].material.distance_fade_mode = BaseMaterial3D.DISTANCE_FADE_PIXEL_DITHER
				crown[0].material.distance_fade_min_distance = 3.0
				crown[0].material.distance_fade_max_distance = 9.0
		# Lamps along the way from the spawn to the stage.
		for z: float in [-7.0, 6.0, 20.0]:
			var foot := Vector3(x * 6, 0, z)
			_add_shape(_pole(0.1, 0.08, 3.4), Color(0.2, 0.2, 0.26), foot + Vector3.UP * 1.7)
			_add_shape(_ball(0.35), Color(1, 0.9, 0.6), foot + Vector3.UP * 3.6).material_override = _paint(Color(1, 0.9, 0.6), 0.8)
	_add_board("STAR TRAIL  /  COLLECT ALL 8", Vector3(11, 1.3, 8), 52, Color(1, 0.85, 0.35))
	for side: float in [-3.4, 3.4]:
		_add_shape(_pole(0.08, 0.08, 1.6), Color(0.45, 0.3, 0.2), Vector3(11 + side, 0.8, 7.9))


func _build_stars() -> void:
	stars = 0
	star_label.text = "0/%d" % STARS.size()
	for place in STARS:
		var star := Node3D.new()
		star.position = place
		add_child(star)
		star_items.append(star)
		var view := MeshInstance3D.new()
		view.mesh = _star_mesh()
		view.material_override = _paint(Color(1.0, 0.8, 0.2), 0.6)
		star.add_child(view, false, INTERNAL_MODE_BACK)


func _star_mesh() -> ArrayMesh:
	var outline := _star_outline(0.6)
	var tool := SurfaceTool.new()
	tool.begin(Mesh.PRIMITIVE_TRIANGLES)
	tool.set_smooth_group(-1)
	for i in outline.size():
		var one := outline[i]
		var next := outline[(i + 1) % outline.size()]
		for side: float in [-0.2, 0.2]:
			tool.add_vertex(Vector3(0, 0, side))
			for point: Vector2 in ([one, next] if side < 0 else [next, one]):
				tool.add_vertex(Vector3(point.x, point.y, 0))
	tool.generate_normals()
	return tool.commit()


func _star_outline(radius: float) -> PackedVector2Array:
	var outline := PackedVector2Array()
	for i in 10:
		outline.append(Vector2.UP.rotated(TAU * i / 10) * radius * (1.0 if i % 2 == 0 else 0.45) * Vector2(1, -1))
	return outline


# Words that stand in the plaza and face the spawn.
func _add_board(text: String, at: Vector3, font_size: int, tint: Color) -> void:
	var board := _add_sign(text, at, self, font_size)
	board.billboard = BaseMaterial3D.BILLBOARD_DISABLED
	board.modulate = tint


# --- The panel ---


func _build_panel() -> void:
	prompt = _add_prompt()
	prompt.pressed.connect(_press_use)
	star_box = _hud_box()
	star_box.add_to_group("hud_top")
	var row := HBoxContainer.new()
	row.add_theme_constant_override("separation", 8)
	star_box.add_child(row)
	var sign := Polygon2D.new()
	sign.polygon = _star_outline(14)
	sign.scale.y = -1
	sign.position = Vector2(14, 15)
	sign.color = Color(1.0, 0.82, 0.2)
	var place := Control.new()
	place.custom_minimum_size = Vector2(28, 28)
	place.mouse_filter = Control.MOUSE_FILTER_IGNORE
	place.add_child(sign)
	row.add_child(place)
	star_label.add_theme_font_size_override("font_size", 24)
	row.add_child(star_label)

	panel = _hud_box()
	panel.add_to_group("hud_left")
	var column := VBoxContainer.new()
	column.add_theme_constant_override("separation", 6)
	panel.add_child(column)
	var title := _panel_button("  VELLUMO HANGOUT  ", func() -> void: wants_panel = not panel_rows.visible)
	title.add_theme_font_size_override("font_size", 20)
	column.add_child(title)
	column.add_child(panel_rows)
	panel_rows.add_theme_constant_override("separation", 6)
	_add_row([_panel_button("Dance", dance), _panel_button("Music", _ask.bind("music")), _panel_button("My avatar", _ask.bind("avatar"))])
	_add_row([_panel_button("Local tunes: Play / Next", _next_song), _panel_button("Stop", _stop_song)])
	_add_row([_panel_button("Pool arcade", _ask.bind("pool")), _panel_button("Chess arcade", _ask.bind("chess"))])
	code.placeholder_text = "Friend's room code"
	code.max_length = 8
	code.add_theme_font_size_override("font_size", 20)
	code.custom_minimum_size = Vector2(200, 44)
	code.text_submitted.connect(func(_text: String) -> void: _join_room())
	# Whoever types a code does not walk about meanwhile.
	code.focus_entered.connect(func() -> void: _hold_player(_player(), true))
	code.focus_exited.connect(func() -> void: if seat == null: _hold_player(_player(), false))
	_add_row([code, _panel_button("Join", _join_room), _panel_button("Create", _create_room)])
	status.text = _alone_text()
	status.custom_minimum_size.x = 330
	status.autowrap_mode = TextServer.AUTOWRAP_WORD_SMART
	status.add_theme_font_size_override("font_size", 18)
	panel_rows.add_child(status)


func _add_row(parts: Array[Control]) -> void:
	var row := HBoxContainer.new()
	row.add_theme_constant_override("separation", 6)
	for part in parts:
		part.size_flags_horizontal = Control.SIZE_EXPAND_FILL
		row.add_child(part)
	panel_rows.add_child(row)


func _panel_button(text: String, on_press: Callable) -> Button:
	var button := Button.new()
	button.text = text
	for state: String in ["normal", "hover", "pressed"]:
		var style := StyleBoxFlat.new()
		style.bg_color = Color(0.2, 0.42, 0.85) if state == "normal" else Color(0.3, 0.55, 1.0)
		style.set_corner_radius_all(10)
		style.set_content_margin_all(9)
		button.add_theme_stylebox_override(state, style)
	button.add_theme_font_size_override("font_size", 20)
	button.focus_mode = Control.FOCUS_NONE
	button.pressed.connect(on_press)
	return button


#+ shapes


#+ wall


#+ prompt


#+ tell


#+ hold_player


#+ hud_box


#+ y_in_stack
