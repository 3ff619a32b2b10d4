# @id cash
# @title Coins / cash that are SAVED (money system for shops, tycoons and farms)
# @tags cash, money, coins, coin system, currency, bank, wallet, save, saved coins, gold, economy
# @use In main.gd: var cash := preload("res://cash.gd").new(); add_child(cash). Shows "Coins: 30" at the top of the screen; the coins are still there at the next play. coin.gd and all other recipes that give or take coins find it by themselves. Options: start_coins 0 (at the very first play), save_key "game" (one for each game), label_prefix "Coins", show_counter true. From code: add_coins(n), spend(n) (true when there were enough), set_coins(n), coins, reset_save(). owned holds the names of what was bought for good (a gate, a machine): add yours right after spend(n), they are saved with the coins, and build at the start what is in it. Signal: coins_changed(coins).
# @file cash.gd

extends CanvasLayer
# Coins that stay from play to play.

signal coins_changed(coins: int)

## Many coins at once are written once.
const SAVE_DELAY := 0.5

@export var start_coins := 0
@export var save_key := "game"
@export var label_prefix := "Coins"
@export var show_counter := true

var coins := 0
## What was bought for good. Shops write it, too.
var owned: Array[String] = []
var save_wait := 0.0
var box: PanelContainer
var label := Label.new()


func _ready() -> void:
	add_to_group("cash")
	add_to_group("score_hud")
	coins = start_coins
	var saved := ConfigFile.new()
	if saved.load(_path()) == OK:
		coins = maxi(int(saved.get_value("cash", "coins", start_coins)), 0)
		var names: Variant = saved.get_value("cash", "owned", [])
		if names is Array:
			owned.assign(names.filter(func(id: Variant) -> bool: return id is String))

	box = _hud_box()
	box.add_to_group("hud_top")
	var row := HBoxContainer.new()
	row.add_theme_constant_override("separation", 10)
	box.add_child(row)
	row.add_child(_coin_sign())
	label.add_theme_font_size_override("font_size", 24)
	row.add_child(label)
	_show_coins()


func _process(delta: float) -> void:
	if save_wait > 0:
		save_wait -= delta
		if save_wait <= 0:
			_save()
	box.visible = show_counter
	var y := _y_in_stack(box, "hud_top")
	box.position = Vector2((box.get_viewport_rect().size.x - box.size.x) / 2, y)


func add_coins(count: int) -> void:
	set_coins(coins + count)


## Answers whether there were enough.
func spend(price: int) -> bool:
	if price < 0 or price > coins:
		return false
	set_coins(coins - price)
	return true


func set_coins(count: int) -> void:
	var grew := count > coins
	coins = maxi(count, 0)
	save_wait = SAVE_DELAY
	_show_coins()
	if grew:
		label.modulate = Color(1.0, 0.85, 0.3)
		create_tween().tween_property(label, "modulate", Color.WHITE, 0.4)
	coins_changed.emit(coins)


## Begins again with start_coins and nothing bought.
func reset_save() -> void:
	owned.clear()
	set_coins(start_coins)
	_save()


func _save() -> void:
	save_wait = 0.0
	var save := ConfigFile.new()
	save.set_value("cash", "coins", coins)
	save.set_value("cash", "owned", owned)
	save.save(_path())


func _path() -> String:
	return "user://bvl_cash_%s.cfg" % save_key.validate_filename()


# The player may leave right after a purchase.
func _exit_tree() -> void:
	if save_wait > 0:
		_save()


func _show_coins() -> void:
	label.text = "%s: %d" % [label_prefix, coins]


#+ coin_sign


#+ layer_box


#+ y_in_stack
