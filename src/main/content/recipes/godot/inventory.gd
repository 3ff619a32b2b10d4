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


#+ hud_button


#+ layer_box


#+ y_in_stack
