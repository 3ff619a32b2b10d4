# @id shop_ui
# @title Shop: a SHOP button that opens a list of things to buy with coins
# @tags shop, store, buy, upgrade, gui, ui, menu, items, coins
# @use In main.gd: var shop_ui := preload("res://shop_ui.gd").new(); shop_ui.items = [{"id": "speed", "name": "Speed Boost", "price": 10}, {"id": "hat", "name": "Party Hat", "price": 25}]; add_child(shop_ui). A SHOP button at the top right opens the list. Add score_hud or cash first, which pays. The item "speed" makes the player 1.5 times as fast; for others connect bought(id) and do what they are for. An item with "once": true is sold once; with cash it stays bought, and bought(id) comes again at the next play. From code: buy(id). Signal: bought(id).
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
	_give_owned.call_deferred()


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
		_tell("You need %d %s." % [price, _coin_word()])
		return false
	_tell("You got: " + str(item.get("name", item.id)))
	_give(item)
	_show_items()
	return true


# Once everything is there, for the coins may come after the shop.
func _give_owned() -> void:
	owned = _owned()
	for item in items:
		if item.get("id") in owned:
			_give(item)


func _give(item: Dictionary) -> void:
	_upgrade(item.id)
	if item.id not in owned and (item.get("once") or _has_upgrade(item.id)):
		owned.append(item.id)
	bought.emit(item.id)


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
		var buy_button := _hud_button("Yours" if is_owned else "%d %s" % [item.get("price", 0), _coin_word()])
		buy_button.disabled = is_owned
		buy_button.reparent(row)
		buy_button.pressed.connect(_buy.bind(item))


#+ coin_word


#+ upgrade


#+ hud_button


#+ layer_box


#+ y_in_stack
