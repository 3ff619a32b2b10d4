# @id quest_npc
# @title Quest NPC: talk (press E or tap), read the story, collect coins, get a reward
# @tags quest, quests, npc, dialogue, dialog, talk, story, mission, task, villager
# @use In main.gd: var quest_npc := preload("res://quest_npc.gd").new(); quest_npc.position = Vector3(-4, 0, -8); quest_npc.lines = ["My ship needs new sails.", "Bring me 5 coins!"]; level.add_child(quest_npc). Position = feet. After the lines it counts the coins that the player picks up; talking again then pays the reward. Options: npc_name "Captain Kit", goal 5, reward_coins 20, count_coins true (false: call add_progress(n) for whatever the quest is about), thanks "Thank you!", color (shirt). From code: state ("new", "active", "ready" or "done"), add_progress(n). Signals: quest_started, quest_completed.
# @file quest_npc.gd

extends Node3D
# A character with one wish, and a reward for it.

signal quest_started
signal quest_completed

const TALK_RANGE := 3.5

@export var npc_name := "Captain Kit"
@export var lines: Array = ["Ahoy! My ship needs new sails.", "Bring me 5 coins, and you get a reward!"]
@export var goal := 5
@export var count_coins := true
@export var reward_coins := 20
@export var thanks := "Thank you!"
@export var color := Color(0.85, 0.4, 0.3)

var state := "new"
var progress := 0
var said: Array = []
var talking := false
var counter: Node
var last_coins := 0
var model: Node3D
var sign := Label3D.new()
var prompt: Button
var talk: PanelContainer
var words := Label.new()
var tracker: PanelContainer
var tracker_text := Label.new()


func _ready() -> void:
	model = _add_person(color)
	_add_name(npc_name)
	_build_sign()
	prompt = _add_prompt()
	prompt.pressed.connect(_next)
	_build_talk()
	tracker = _hud_box()
	tracker.add_to_group("hud_left")
	tracker_text.add_theme_font_size_override("font_size", 19)
	tracker.add_child(tracker_text)


func _process(delta: float) -> void:
	_watch_coins()
	var player: CharacterBody3D = get_tree().get_first_node_in_group("player")
	var distance := global_position.distance_to(player.global_position) if player else INF
	if player:
		_look_at(player.global_position, distance, delta)
	var can_talk: bool = talking or (player != null and player.get("can_move") != false and distance < TALK_RANGE)
	prompt.text = "Next (E)" if talking else "Talk (E)"
	_offer(-1.0 if talking else distance if can_talk else INF)
	if prompt.visible and Input.is_action_just_pressed("interact"):
		_next()
	sign.text = {"new": "!", "ready": "?"}.get(state, "")
	tracker.visible = state in ["active", "ready"]
	tracker_text.text = "%s   %d/%d" % [npc_name, progress, goal]
	if state == "ready":
		tracker_text.text = "Go back to " + npc_name
	tracker.position = Vector2(14, _y_in_stack(tracker, "hud_left"))


func add_progress(amount := 1) -> void:
	if state != "active":
		return
	progress = mini(progress + amount, goal)
	if progress == goal:
		state = "ready"
		get_tree().call_group("sound_kit", "play", "buy")


func _watch_coins() -> void:
	var now := get_tree().get_first_node_in_group("score_hud")
	if now and now != counter:
		last_coins = now.coins
		now.coins_changed.connect(_on_coins_changed)
	counter = now


func _on_coins_changed(coins: int) -> void:
	if count_coins and coins > last_coins:
		add_progress(coins - last_coins)
	last_coins = coins


# Begins the talk, goes on in it, and ends it.
func _next() -> void:
	if not talking:
		talking = true
		_stop_player(true)
		said = _lines_now()
	if said.is_empty():
		talking = false
		talk.hide()
		_stop_player(false)
		_end_talk()
		return
	words.text = said.pop_front()
	talk.show()
	get_tree().call_group("sound_kit", "play", "click")


func _lines_now() -> Array:
	match state:
		"new":
			return lines.duplicate()
		"active":
			return ["You have %d of %d. Keep going!" % [progress, goal]]
	return [thanks]


func _end_talk() -> void:
	if state == "new":
		state = "active"
		quest_started.emit()
	elif state == "ready":
		state = "done"
		get_tree().call_group("score_hud", "add_coins", reward_coins)
		get_tree().call_group("sound_kit", "play", "win")
		quest_completed.emit()


# Monsters leave whoever talks alone.
func _stop_player(talks: bool) -> void:
	var player := get_tree().get_first_node_in_group("player")
	_hold_player(player, talks)
	if player and talks:
		player.add_to_group("talking")
	elif player and player.is_in_group("talking"):
		player.remove_from_group("talking")


func _exit_tree() -> void:
	if talking:
		_stop_player(false)


# Says from far away that there is something to do here.
func _build_sign() -> void:
	sign.position.y = 3.2
	sign.billboard = BaseMaterial3D.BILLBOARD_ENABLED
	sign.font_size = 130
	sign.outline_size = 26
	sign.pixel_size = 0.007
	sign.modulate = Color(1.0, 0.82, 0.25)
	add_child(sign)


func _build_talk() -> void:
	talk = _hud_box()
	talk.custom_minimum_size.x = 560
	talk.set_anchors_and_offsets_preset(Control.PRESET_CENTER_BOTTOM, Control.PRESET_MODE_MINSIZE, 125)
	talk.offset_left -= 65
	talk.offset_right -= 65
	talk.grow_horizontal = Control.GROW_DIRECTION_BOTH
	talk.grow_vertical = Control.GROW_DIRECTION_BEGIN
	talk.hide()
	var column := VBoxContainer.new()
	talk.add_child(column)
	var title := Label.new()
	title.text = npc_name
	title.add_theme_font_size_override("font_size", 20)
	title.add_theme_color_override("font_color", color.lightened(0.5))
	column.add_child(title)
	words.autowrap_mode = TextServer.AUTOWRAP_WORD_SMART
	words.add_theme_font_size_override("font_size", 24)
	column.add_child(words)


func _look_at(point: Vector3, distance: float, delta: float) -> void:
	var way := point - global_position
	if distance < TALK_RANGE * 2:
		var facing := atan2(-way.x, -way.z) - global_rotation.y
		model.rotation.y = lerp_angle(model.rotation.y, facing, minf(6 * delta, 1.0))


# A person as large as the player, and solid.
func _add_person(shirt: Color) -> Node3D:
	var capsule := CapsuleShape3D.new()
	capsule.radius = 0.45
	capsule.height = 2.1
	var collision := CollisionShape3D.new()
	collision.shape = capsule
	collision.position.y = 1.05
	var body := StaticBody3D.new()
	body.add_child(collision)
	add_child(body)

	var person := Node3D.new()
	add_child(person, false, INTERNAL_MODE_BACK)
	var skin := Color(0.95, 0.76, 0.58)
	var hair := Color(0.32, 0.2, 0.12)
	var parts := [
		[Vector3(0.84, 0.8, 0.42), shirt, Vector3(0, 1.2, 0)],
		[Vector3(0.5, 0.48, 0.5), skin, Vector3(0, 1.85, 0)],
		[Vector3(0.56, 0.16, 0.56), hair, Vector3(0, 2.13, 0)],
		[Vector3(0.56, 0.36, 0.12), hair, Vector3(0, 1.98, 0.24)],
		[Vector3(0.08, 0.1, 0.02), Color.BLACK, Vector3(-0.11, 1.9, -0.255)],
		[Vector3(0.08, 0.1, 0.02), Color.BLACK, Vector3(0.11, 1.9, -0.255)],
		[Vector3(0.18, 0.04, 0.02), Color(0.6, 0.25, 0.22), Vector3(0, 1.72, -0.255)],
	]
	for side: float in [-1.0, 1.0]:
		parts.append([Vector3(0.3, 0.42, 0.36), shirt, Vector3(0.58 * side, 1.39, 0)])
		parts.append([Vector3(0.26, 0.38, 0.3), skin, Vector3(0.58 * side, 1.0, 0)])
		parts.append([Vector3(0.38, 0.8, 0.4), Color(0.25, 0.28, 0.42), Vector3(0.21 * side, 0.4, 0)])
	for part: Array in parts:
		var material := StandardMaterial3D.new()
		material.albedo_color = part[1]
		var box := BoxMesh.new()
		box.size = part[0]
		box.material = material
		var mesh := MeshInstance3D.new()
		mesh.mesh = box
		mesh.position = part[2]
		person.add_child(mesh)
	# Breathes.
	var breath := create_tween().set_loops().set_trans(Tween.TRANS_SINE)
	breath.tween_property(person, "scale:y", 1.02, 1.1)
	breath.tween_property(person, "scale:y", 1.0, 1.1)
	return person


func _add_name(text: String) -> void:
	var label := Label3D.new()
	label.text = text
	label.position.y = 2.55
	label.billboard = BaseMaterial3D.BILLBOARD_ENABLED
	label.font_size = 48
	label.outline_size = 14
	label.pixel_size = 0.007
	add_child(label)


func _hud_box() -> PanelContainer:
	var style := StyleBoxFlat.new()
	style.bg_color = Color(0.07, 0.09, 0.16, 0.75)
	style.set_corner_radius_all(16)
	style.content_margin_left = 18
	style.content_margin_right = 18
	style.content_margin_top = 7
	style.content_margin_bottom = 7
	var new_box := PanelContainer.new()
	new_box.add_theme_stylebox_override("panel", style)
	new_box.mouse_filter = Control.MOUSE_FILTER_IGNORE
	var layer := CanvasLayer.new()
	add_child(layer)
	layer.add_child(new_box)
	return new_box


# Other recipes show boxes at this edge, too: each goes below the ones that came before it.
func _y_in_stack(own: Control, edge: String) -> float:
	own.reset_size()
	var y := 14.0
	for other: Control in get_tree().get_nodes_in_group(edge):
		if other == own:
			break
		if other.is_visible_in_tree():
			y += other.size.y + 8.0
	return y


# The big button at the bottom of the screen, which does the same as the E key.
func _add_prompt() -> Button:
	if not InputMap.has_action("interact"):
		InputMap.add_action("interact")
		var key := InputEventKey.new()
		key.physical_keycode = KEY_E
		InputMap.action_add_event("interact", key)
	var style := StyleBoxFlat.new()
	style.bg_color = Color(1.0, 0.78, 0.2)
	style.border_color = Color(0.75, 0.5, 0.05)
	style.border_width_bottom = 5
	style.set_corner_radius_all(20)
	style.set_content_margin_all(14)
	var button := Button.new()
	for state: String in ["normal", "hover", "pressed"]:
		button.add_theme_stylebox_override(state, style)
	for state: String in ["font_color", "font_hover_color", "font_pressed_color"]:
		button.add_theme_color_override(state, Color(0.2, 0.13, 0.02))
	button.add_theme_font_size_override("font_size", 28)
	button.custom_minimum_size.x = 220
	# A key that the game uses must never press it.
	button.focus_mode = Control.FOCUS_NONE
	button.set_anchors_and_offsets_preset(Control.PRESET_CENTER_BOTTOM, Control.PRESET_MODE_MINSIZE, 40)
	button.grow_horizontal = Control.GROW_DIRECTION_BOTH
	button.grow_vertical = Control.GROW_DIRECTION_BEGIN
	button.add_to_group("prompt")
	button.hide()
	var layer := CanvasLayer.new()
	add_child(layer)
	layer.add_child(button)
	return button


# One prompt at a time, whatever stands close together: the nearest one shows, and has the E key.
func _offer(distance: float) -> void:
	prompt.set_meta("distance", distance)
	prompt.visible = distance < INF
	for other in get_tree().get_nodes_in_group("prompt"):
		if other.get_meta("distance", INF) < distance:
			prompt.hide()


# Others may hold the player, too (a seat, a talk, a lost life): only the last one to let go frees it.
func _hold_player(player: Node, held: bool) -> void:
	if not player:
		return
	var holders: Dictionary = player.get_meta("holders", {})
	if held and holders.is_empty():
		player.set_meta("free", [player.get("can_move"), player.get("jump_multiplier")])
	if held:
		holders[get_instance_id()] = true
	elif not holders.erase(get_instance_id()):
		return
	player.set_meta("holders", holders)
	var free: Array = player.get_meta("free")
	player.set("can_move", free[0] if holders.is_empty() else false)
	player.set("jump_multiplier", free[1] if holders.is_empty() else 0.0)
