# @id npc_dialogue
# @title Talking NPC with a dialogue box and choices (branching story), can start quests
# @tags dialogue choices, branching dialogue, conversation, talking npc, npc chat, choices, speech, chat bubble, cutscene, story choices, guide npc
# @use In main.gd: var npc := preload("res://npc_dialogue.gd").new(); npc.position = Vector3(4, 0, -6); npc.lines = ["Hello!", "The key is behind the barn."]; level.add_child(npc). Position = feet. For a story with choices set tree instead of lines: npc.tree = {"start": {"text": "Can you help me?", "choices": [["Yes!", "yes"], ["Not now", "end"]]}, "yes": {"text": "Thank you!", "quest": "find_cat", "event": "helped", "next": "end"}, "end": {"text": "Bye!"}}. A talk begins at "start". quest starts that quest of quest_log; event is told by a signal. Options: npc_name "Villager", talk_range 3.5, color (shirt). Signals: event(name), finished.
# @file npc_dialogue.gd

extends Node3D
# A character that talks with the player.

signal event(name: String)
signal finished

@export var npc_name := "Villager"
@export var talk_range := 3.5
@export var color := Color(0.3, 0.7, 0.5)
## What it says one after the other, when there is no tree.
@export var lines: Array = ["Hello there!", "What a lovely day."]
## Node ids with "text", "next" or "choices", "quest" and "event".
@export var tree := {}

var talking := false
var node := {}
var model: Node3D
var prompt: Button
var talk: PanelContainer
var words := Label.new()
var answers := VBoxContainer.new()


func _ready() -> void:
	add_to_group("dialogue")
	model = _add_person(color)
	_add_name(npc_name)
	prompt = _add_prompt()
	prompt.text = "Talk (E)"
	prompt.pressed.connect(start)
	_build_talk()


func _process(delta: float) -> void:
	var player: CharacterBody3D = get_tree().get_first_node_in_group("player")
	var distance := INF
	if player:
		distance = global_position.distance_to(player.global_position)
		_look_at(player.global_position, distance, delta)
	if talking:
		_offer(-1)
		prompt.hide()
		if Input.is_action_just_pressed("interact") and not node.get("choices"):
			_go_on()
		return
	var can_talk: bool = player != null and player.get("can_move") != false and distance < talk_range
	_offer(distance if can_talk else INF)
	if prompt.visible and Input.is_action_just_pressed("interact"):
		start()


func _unhandled_key_input(pressed: InputEvent) -> void:
	var index: int = pressed.keycode - KEY_1
	if talking and pressed.is_pressed() and not pressed.is_echo() and index in range(answers.get_child_count()):
		answers.get_child(index).pressed.emit()


func start() -> void:
	if talking:
		return
	talking = true
	_stop_player(true)
	if tree.is_empty():
		_say(_line(0))
	else:
		_say(tree.get("start", tree.values()[0]))


# A simple list is a tree without branches.
func _line(index: int) -> Dictionary:
	var line := {"text": lines[index] if index < lines.size() else "..."}
	if index + 1 < lines.size():
		line.line = index + 1
	return line


func _say(new_node: Dictionary) -> void:
	node = new_node
	words.text = str(node.get("text", ""))
	words.visible_ratio = 0
	create_tween().tween_property(words, "visible_ratio", 1.0, words.text.length() / 60.0)
	for answer in answers.get_children():
		answers.remove_child(answer)
		answer.queue_free()
	var choices: Array = node.get("choices", [])
	for i in choices.size():
		_add_answer("%d  %s" % [i + 1, choices[i][0]]).pressed.connect(_go_to.bind(choices[i][1]))
	if choices.is_empty():
		_add_answer("Next").pressed.connect(_go_on)
	talk.show()
	get_tree().call_group("sound_kit", "play", "click")
	if node.has("quest"):
		get_tree().call_group("quest_log", "start", node.quest)
	if node.has("event"):
		event.emit(node.event)


func _go_on() -> void:
	if node.has("line"):
		_say(_line(node.line))
	else:
		_go_to(node.get("next", ""))


func _go_to(id: String) -> void:
	if tree.has(id):
		_say(tree[id])
		return
	talking = false
	talk.hide()
	_stop_player(false)
	finished.emit()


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


# Between the stick and the USE button.
func _build_talk() -> void:
	talk = _hud_box()
	talk.custom_minimum_size.x = 560
	talk.set_anchors_and_offsets_preset(Control.PRESET_CENTER_BOTTOM, Control.PRESET_MODE_MINSIZE, 24)
	talk.offset_left -= 65
	talk.offset_right -= 65
	talk.grow_horizontal = Control.GROW_DIRECTION_BOTH
	talk.grow_vertical = Control.GROW_DIRECTION_BEGIN
	talk.hide()
	var column := VBoxContainer.new()
	column.add_theme_constant_override("separation", 10)
	talk.add_child(column)
	var title := Label.new()
	title.text = npc_name
	title.add_theme_font_size_override("font_size", 20)
	title.add_theme_color_override("font_color", color.lightened(0.5))
	column.add_child(title)
	words.autowrap_mode = TextServer.AUTOWRAP_WORD_SMART
	words.add_theme_font_size_override("font_size", 24)
	column.add_child(words)
	answers.add_theme_constant_override("separation", 8)
	column.add_child(answers)


func _add_answer(text: String) -> Button:
	var answer := Button.new()
	answer.text = text
	answer.focus_mode = Control.FOCUS_NONE
	for state: String in ["normal", "hover", "pressed"]:
		var style := StyleBoxFlat.new()
		style.bg_color = Color(0.2, 0.42, 0.85) if state == "normal" else Color(0.3, 0.55, 1.0)
		style.set_corner_radius_all(12)
		style.set_content_margin_all(9)
		answer.add_theme_stylebox_override(state, style)
	answer.add_theme_font_size_override("font_size", 21)
	answers.add_child(answer)
	return answer


func _look_at(point: Vector3, distance: float, delta: float) -> void:
	var way := point - global_position
	if distance < talk_range * 2:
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
