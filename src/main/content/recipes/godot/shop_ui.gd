# @id shop_ui
# @title Shop: a SHOP button that opens a list of things to buy with coins
# @tags shop, store, buy, upgrade, gui, ui, menu, items, coins
# @use In main.gd: var shop_ui := preload("res://shop_ui.gd").new(); shop_ui.items = [{"id": "speed", "name": "Speed Boost", "price": 10}, {"id": "hat", "name": "Party Hat", "price": 25}]; add_child(shop_ui). A SHOP button at the top right opens the list. Add score_hud or cash first, which pays. The item "speed" makes the player 1.5 times as fast; for others connect bought(id) and do what they are for. An item with "once": true is sold once. From code: buy(id). Signal: bought(id).
# @file shop_ui.gd

extends CanvasLayer
# A list of things to buy, behind a button.

signal bought(id: String)

@export var items: Array = [{"id": "speed", "name": "Speed Boost", "price": 10}]

var owned: Array[String] = []
var button: Button
var panel: PanelContainer
var rows := VBoxContainer.new()
var news := Label.new()


func _ready() -> void:
	button = _hud_button("SHOP")
	button.add_to_group("hud_right")
	button.pressed.connect(_toggle)
	panel = _hud_box()
	panel.hide()
	var column := VBoxContainer.new()
	column.add_theme_constant_override("separation", 10)
	panel.add_child(column)
	rows.add_theme_constant_override("separation", 8)
	column.add_child(rows)
	news.add_theme_font_size_override("font_size", 19)
	column.add_child(news)


func _process(_delta: float) -> void:
	var screen := button.get_viewport_rect().size
	button.position = Vector2(screen.x - button.size.x - 14, _y_in_stack(button, "hud_right"))
	if panel.visible:
		panel.reset_size()
		panel.position = (screen - panel.size) * Vector2(0.5, 0.4)


## Answers whether it was bought.
func buy(id: String) -> bool:
	for item in items:
		if item.get("id") == id and id not in owned:
			return _buy(item)
	return false


func _buy(item: Dictionary) -> bool:
	var purse := get_tree().get_first_node_in_group("score_hud")
	var price := int(item.get("price", 0))
	if _has_upgrade(item.id):
		_tell("You have that already.")
		return false
	if not purse or not purse.spend(price):
		_tell("You need %d coins." % price)
		return false
	if item.get("once"):
		owned.append(item.id)
	_tell("You got: " + str(item.get("name", item.id)))
	_upgrade(item.id)
	bought.emit(item.id)
	_show_items()
	return true


func _toggle() -> void:
	panel.visible = not panel.visible
	_tell("")
	_show_items()
	get_tree().call_group("sound_kit", "play", "click")


func _tell(text: String) -> void:
	news.text = text
	news.visible = text != ""


func _show_items() -> void:
	for row in rows.get_children():
		row.queue_free()
	for item in items:
		var row := HBoxContainer.new()
		row.add_theme_constant_override("separation", 24)
		rows.add_child(row)
		var label := Label.new()
		label.text = str(item.get("name", item.get("id", "")))
		label.add_theme_font_size_override("font_size", 24)
		label.custom_minimum_size.x = 260
		row.add_child(label)
		var is_owned: bool = item.get("id") in owned or _has_upgrade(str(item.get("id")))
		var buy_button := _hud_button("Yours" if is_owned else "%d coins" % item.get("price", 0))
		buy_button.disabled = is_owned
		buy_button.reparent(row)
		buy_button.pressed.connect(_buy.bind(item))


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
	add_child(new_box)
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
