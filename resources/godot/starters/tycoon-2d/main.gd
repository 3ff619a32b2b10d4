@tool
extends Control
# Coin Factory. The factory is built here by code: the coin counter, the Make Coin button, the
# dropper, the conveyor and the collector bin. It also shows inside the Godot editor; nothing moves
# there.
#
# Upgrades: lower drop_every for more coins, raise coin_value (each coin in the bin) and
# click_value (each press of the button). add_coins() pays the player.

const CONVEYOR_Y := 520.0
const CONVEYOR_LEFT := 140.0
const CONVEYOR_RIGHT := 1000.0
const BELT_SPEED := 160.0
const COIN_RADIUS := 12.0

var coins := 0
var drop_every := 2.0
var coin_value := 1
var click_value := 1
var drop_timer := 0.0
var stripe_offset := 0.0

var counter: Label
var button: Button
var stripes: Control
var coin_layer: Node2D


func _ready() -> void:
	var background := _add_rect(self, "Background", Rect2(), Color(0.98, 0.88, 0.6))
	background.set_anchors_and_offsets_preset(Control.PRESET_FULL_RECT)
	_add_rect(self, "FactoryWall", Rect2(0, 560, 1280, 160), Color(0.85, 0.55, 0.35))
	_add_counter()
	_add_button()
	# Behind the dropper and the bin, so that coins come out of the one and drop into the other.
	coin_layer = Node2D.new()
	coin_layer.name = "Coins"
	add_child(coin_layer)
	var dropper := _add_rect(self, "Dropper", Rect2(140, 330, 90, 120), Color(0.4, 0.45, 0.55))
	_add_rect(dropper, "Nozzle", Rect2(30, 120, 30, 24), Color(0.25, 0.28, 0.35))
	_add_conveyor()
	_add_bin()
	add_coins(0)


func _process(delta: float) -> void:
	if Engine.is_editor_hint():
		return
	stripe_offset = fposmod(stripe_offset + BELT_SPEED * delta, 40.0)
	stripes.position.x = stripe_offset - 40.0

	drop_timer += delta
	if drop_timer >= drop_every:
		drop_timer = 0.0
		_drop_coin()
	for coin: Polygon2D in coin_layer.get_children():
		_move_coin(coin, delta)


func add_coins(amount: int) -> void:
	coins += amount
	counter.text = "Coins: %d" % coins


func _drop_coin() -> void:
	var circle := PackedVector2Array()
	for i in 16:
		circle.append(Vector2.from_angle(TAU * i / 16.0) * COIN_RADIUS)
	var coin := Polygon2D.new()
	coin.name = "Coin"
	coin.polygon = circle
	coin.color = Color(1.0, 0.8, 0.1)
	coin.position = Vector2(185, 460)
	coin.set_meta("fall_speed", 0.0)
	coin_layer.add_child(coin)


func _move_coin(coin: Polygon2D, delta: float) -> void:
	var belt := CONVEYOR_Y - COIN_RADIUS
	if coin.position.y < belt:
		var fall_speed: float = coin.get_meta("fall_speed") + 900.0 * delta
		coin.set_meta("fall_speed", fall_speed)
		coin.position.y = minf(coin.position.y + fall_speed * delta, belt)
	else:
		coin.position.x += BELT_SPEED * delta
		if coin.position.x >= CONVEYOR_RIGHT + 40.0:
			coin.queue_free()
			add_coins(coin_value)


func _on_make_coin() -> void:
	add_coins(click_value)
	var pop := create_tween()
	pop.tween_property(button, "scale", Vector2(1.12, 1.12), 0.07)
	pop.tween_property(button, "scale", Vector2.ONE, 0.1)


func _add_counter() -> void:
	counter = Label.new()
	counter.name = "CoinCounter"
	counter.position = Vector2(0, 20)
	counter.size = Vector2(1280, 80)
	counter.horizontal_alignment = HORIZONTAL_ALIGNMENT_CENTER
	counter.add_theme_font_size_override("font_size", 56)
	counter.add_theme_color_override("font_color", Color(0.45, 0.3, 0.0))
	add_child(counter)


func _add_button() -> void:
	button = Button.new()
	button.name = "MakeCoin"
	button.text = "Make Coin"
	button.position = Vector2(490, 200)
	button.size = Vector2(300, 110)
	button.pivot_offset = button.size / 2.0
	button.add_theme_font_size_override("font_size", 40)
	button.add_theme_stylebox_override("normal", _button_look(Color(0.2, 0.65, 0.35)))
	button.add_theme_stylebox_override("hover", _button_look(Color(0.25, 0.75, 0.42)))
	button.add_theme_stylebox_override("pressed", _button_look(Color(0.16, 0.55, 0.3)))
	button.pressed.connect(_on_make_coin)
	add_child(button)


func _button_look(color: Color) -> StyleBoxFlat:
	var look := StyleBoxFlat.new()
	look.bg_color = color
	look.border_color = color.darkened(0.3)
	look.border_width_bottom = 10
	look.set_corner_radius_all(22)
	return look


func _add_conveyor() -> void:
	var belt := Rect2(CONVEYOR_LEFT, CONVEYOR_Y, CONVEYOR_RIGHT - CONVEYOR_LEFT, 24)
	var conveyor := _add_rect(self, "Conveyor", belt, Color(0.2, 0.2, 0.22))
	conveyor.clip_contents = true
	stripes = Control.new()
	stripes.name = "Stripes"
	conveyor.add_child(stripes)
	for i in 24:
		_add_rect(stripes, "Stripe", Rect2(i * 40, 4, 16, 16), Color(0.4, 0.4, 0.42))


func _add_bin() -> void:
	var bin := _add_rect(self, "CollectorBin", Rect2(1000, 490, 140, 110), Color(0.3, 0.6, 0.9))
	var label := Label.new()
	label.text = "BIN"
	label.position = Vector2(40, 30)
	label.add_theme_font_size_override("font_size", 28)
	bin.add_child(label)


func _add_rect(parent: Node, rname: String, rect: Rect2, color: Color) -> ColorRect:
	var node := ColorRect.new()
	node.mouse_filter = Control.MOUSE_FILTER_IGNORE
	node.name = rname
	node.position = rect.position
	node.size = rect.size
	node.color = color
	parent.add_child(node)
	return node
