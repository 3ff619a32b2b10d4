# @id score_hud
# @title Coin counter + saved best score (leaderboard for one player)
# @tags score, hud, coins, counter, leaderboard, high score, best, points, save
# @use In main.gd: var score_hud := preload("res://score_hud.gd").new(); add_child(score_hud). Shows "Coins: 3   Best: 12" at the top of the screen. Coins start at 0 on every play, the best is saved; for coins that are saved take cash instead. coin.gd finds it by itself. Options: label_prefix "Coins". From code: add_coins(n), spend(n) (true when there were enough), reset_coins(), coins, best. Signal: coins_changed(coins).
# @file score_hud.gd

extends CanvasLayer
# Counts the coins of this play and remembers the most that there ever were.

signal coins_changed(coins: int)

const SAVE := "user://bvl_best_score.cfg"

@export var label_prefix := "Coins"

var coins := 0
var best := 0
var box: PanelContainer
var label := Label.new()


func _ready() -> void:
	add_to_group("score_hud")
	var saved := ConfigFile.new()
	if saved.load(SAVE) == OK:
		best = int(saved.get_value("score", "best", 0))

	box = _hud_box()
	box.add_to_group("hud_top")
	var row := HBoxContainer.new()
	row.add_theme_constant_override("separation", 10)
	box.add_child(row)
	row.add_child(_coin_sign())
	label.add_theme_font_size_override("font_size", 24)
	row.add_child(label)
	_show_coins()


func _process(_delta: float) -> void:
	var y := _y_in_stack(box, "hud_top")
	box.position = Vector2((box.get_viewport_rect().size.x - box.size.x) / 2, y)


func add_coins(count: int) -> void:
	_set_coins(maxi(coins + count, 0))


## Answers whether there were enough.
func spend(price: int) -> bool:
	if price < 0 or price > coins:
		return false
	_set_coins(coins - price)
	return true


func reset_coins() -> void:
	_set_coins(0)


func _set_coins(count: int) -> void:
	var grew := count > coins
	coins = count
	if coins > best:
		best = coins
		var save := ConfigFile.new()
		save.set_value("score", "best", best)
		save.save(SAVE)
	_show_coins()
	if grew:
		label.modulate = Color(1.0, 0.85, 0.3)
		create_tween().tween_property(label, "modulate", Color.WHITE, 0.4)
	coins_changed.emit(coins)


func _show_coins() -> void:
	label.text = "%s: %d   Best: %d" % [label_prefix, coins, best]


#+ coin_sign


#+ layer_box


#+ y_in_stack
