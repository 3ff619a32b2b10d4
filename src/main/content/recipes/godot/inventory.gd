# @id inventory
# @title Inventory / backpack: count items (seeds, crops, keys, food), saved, with a BAG button
# @tags inventory, backpack, bag, items, seeds, crops, collect, pockets, storage, save
# @use In main.gd: var inventory := preload("res://inventory.gd").new(); inventory.names = {"carrot": "Carrot", "seed": "Carrot Seeds"}; add_child(inventory). A BAG button at the top left (or the I key) opens the list. Items are ids of your own; names tells how they read. Options: save_key "game" (one for each game), show_button true. From code: add(id, n), remove(id, n) (true when there were enough), count(id), items. Signal: changed(id, count).
# @file inventory.gd

extends CanvasLayer
# What the player carries. It stays from play to play.

signal changed(id: String, count: int)

@export var names := {}
@export var save_key := "game"
@export var show_button := true

## How many there are, by id; what is used up is not in it.
var items := {}
var button: Button
var panel: PanelContainer
var list := Label.new()


func _ready() -> void:
	add_to_group("inventory")
	_load()
	button = _hud_button("BAG")
	button.add_to_group("hud_left")
	button.pressed.connect(_toggle)
	panel = _hud_box()
	panel.hide()
	list.add_theme_font_size_override("font_size", 24)
	list.custom_minimum_size.x = 260
	panel.add_child(list)


func _process(_delta: float) -> void:
	button.visible = show_button
	button.position = Vector2(14, _y_in_stack(button, "hud_left"))
	if panel.visible:
		panel.reset_size()
		panel.position = (panel.get_viewport_rect().size - panel.size) * Vector2(0.5, 0.4)


func _unhandled_key_input(event: InputEvent) -> void:
	if event.is_pressed() and not event.is_echo() and event.keycode == KEY_I:
		_toggle()


func add(id: String, n := 1) -> void:
	if n > 0:
		_set_count(id, count(id) + n)


## Answers whether there were enough; when not, nothing is taken.
func remove(id: String, n := 1) -> bool:
	if n < 0 or n > count(id):
		return false
	_set_count(id, count(id) - n)
	return true


func count(id: String) -> int:
	return items.get(id, 0)


func _set_count(id: String, n: int) -> void:
	items[id] = n
	if n == 0:
		items.erase(id)
	var save := ConfigFile.new()
	save.set_value("inv", "items", items)
	save.save(_path())
	_show_items()
	changed.emit(id, n)


func _load() -> void:
	var saved := ConfigFile.new()
	var value: Variant = saved.get_value("inv", "items", {}) if saved.load(_path()) == OK else {}
	if value is not Dictionary:
		return
	for id: Variant in value:
		if value[id] is int and value[id] > 0:
			items[str(id)] = value[id]


func _path() -> String:
	return "user://bvl_inventory_%s.cfg" % save_key.validate_filename()


func _toggle() -> void:
	panel.visible = not panel.visible
	_show_items()
	get_tree().call_group("sound_kit", "play", "click")


func _show_items() -> void:
	var lines: PackedStringArray = ["Bag"]
	for id: String in items:
		lines.append("%s x%d" % [names.get(id, id.capitalize()), items[id]])
	if items.is_empty():
		lines.append("(empty)")
	list.text = "\n".join(lines)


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
