# @id trader_npc
# @title Trader NPC: walk up, press E (or tap Trade) and swap coins for upgrades
# @tags trader, trade, trading, npc, merchant, shopkeeper, shop npc, vendor, sell, buy
# @use In main.gd: var trader_npc := preload("res://trader_npc.gd").new(); trader_npc.position = Vector3(-5, 0, -8); trader_npc.offers = [{"id": "speed", "name": "Speed Boost", "price": 10}, {"id": "key", "name": "Gate Key", "price": 30}]; level.add_child(trader_npc). Position = feet. Add score_hud or cash first, which pays. The offer "speed" makes the player 1.5 times as fast; for others connect traded(id) and do what they are for. Options: npc_name "Trader Tom", greeting, color (shirt). From code: trade(id). Signal: traded(id).
# @file trader_npc.gd

extends Node3D
# Somebody who has things to give for coins.

signal traded(id: String)

const TALK_RANGE := 3.5

@export var npc_name := "Trader Tom"
@export var greeting := "Hello! Want to trade?"
@export var offers: Array = [{"id": "speed", "name": "Speed Boost", "price": 10}]
@export var color := Color(0.85, 0.6, 0.2)

var trading := false
var model: Node3D
var prompt: Button
var panel: PanelContainer
var words := Label.new()


func _ready() -> void:
	model = _add_person(color)
	_add_name(npc_name)
	prompt = _add_prompt()
	prompt.text = "Trade (E)"
	prompt.pressed.connect(_toggle)
	_build_panel()


func _process(delta: float) -> void:
	var player: CharacterBody3D = get_tree().get_first_node_in_group("player")
	var distance := global_position.distance_to(player.global_position) if player else INF
	if player:
		_look_at(player.global_position, distance, delta)
	var can_trade: bool = player != null and player.get("can_move") != false and distance < TALK_RANGE
	_offer(distance if can_trade else INF)
	# Whoever walks away has traded enough.
	if trading and not can_trade:
		_toggle()
	if prompt.visible and Input.is_action_just_pressed("interact"):
		_toggle()
	prompt.text = "Bye (E)" if trading else "Trade (E)"


## Answers whether the coins were enough.
func trade(id: String) -> bool:
	for offer in offers:
		if offer.get("id") != id:
			continue
		if _has_upgrade(id):
			words.text = "You have that already."
			return false
		var purse := get_tree().get_first_node_in_group("score_hud")
		if not purse or not purse.spend(int(offer.get("price", 0))):
			words.text = "You need %d coins for that." % offer.get("price", 0)
			return false
		words.text = "Here is your %s!" % offer.get("name", id)
		_upgrade(id)
		traded.emit(id)
		return true
	return false


func _toggle() -> void:
	trading = not trading
	panel.visible = trading
	words.text = greeting
	get_tree().call_group("sound_kit", "play", "click")


func _build_panel() -> void:
	panel = _hud_box()
	panel.custom_minimum_size.x = 440
	panel.set_anchors_and_offsets_preset(Control.PRESET_CENTER_TOP, Control.PRESET_MODE_MINSIZE, 130)
	panel.grow_horizontal = Control.GROW_DIRECTION_BOTH
	panel.hide()
	var column := VBoxContainer.new()
	column.add_theme_constant_override("separation", 10)
	panel.add_child(column)
	words.add_theme_font_size_override("font_size", 23)
	column.add_child(words)
	for offer in offers:
		var button := _hud_button("%s   %d coins" % [offer.get("name", offer.get("id", "")), offer.get("price", 0)])
		button.reparent(column)
		button.pressed.connect(trade.bind(str(offer.get("id", ""))))


# Nobody pays twice for what does not add up.
func _has_upgrade(id: String) -> bool:
	var player := get_tree().get_first_node_in_group("player")
	return id == "speed" and player != null and player.has_meta("bought_speed")


# A player who knows upgrades takes this one itself; the built-in one only gets faster.
func _upgrade(id: String) -> void:
	var player := get_tree().get_first_node_in_group("player")
	if player and player.has_method("apply_upgrade"):
		player.apply_upgrade(id)
	elif player and id == "speed" and "speed_multiplier" in player:
		player.speed_multiplier *= 1.5 / player.get_meta("bought_speed", 1.0)
		player.set_meta("bought_speed", 1.5)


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


func _hud_button(text: String) -> Button:
	var new_button := Button.new()
	new_button.text = text
	for state: String in ["normal", "hover", "pressed"]:
		var style := StyleBoxFlat.new()
		style.bg_color = Color(0.2, 0.42, 0.85) if state == "normal" else Color(0.3, 0.55, 1.0)
		style.set_corner_radius_all(16)
		style.content_margin_left = 18
		style.content_margin_right = 18
		style.content_margin_top = 8
		style.content_margin_bottom = 8
		new_button.add_theme_stylebox_override(state, style)
	new_button.add_theme_font_size_override("font_size", 20)
	# A key that the game uses must never press it.
	new_button.focus_mode = Control.FOCUS_NONE
	add_child(new_button)
	return new_button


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
