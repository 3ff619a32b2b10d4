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


#+ stop_player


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


#+ look_at


#+ person


#+ name_tag


#+ hud_box


#+ y_in_stack


#+ prompt


#+ hold_player
