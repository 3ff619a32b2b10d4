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


#+ stop_player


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


#+ person


#+ name_tag


#+ hud_box


#+ prompt


#+ hold_player
