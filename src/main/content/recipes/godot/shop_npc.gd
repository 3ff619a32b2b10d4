# @id shop_npc
# @title Shop NPC with a stall: BUY items into your bag and SELL items for coins (Mia the Seed Seller)
# @tags shop npc, shopkeeper, seller, seed seller, store, market, stall, buy, sell, vendor, merchant, sell crops, sell items, mia
# @use In main.gd, after cash and inventory: var shop_npc := preload("res://shop_npc.gd").new(); shop_npc.position = Vector3(6, 0, -10); level.add_child(shop_npc). Position = the ground in the middle of the stall; its front looks along +Z, the way to the spawn; turn it with rotation.y. Options: stock (what it sells, with prices) [{"id": "carrot_seeds", "name": "Carrot Seeds", "price": 5}, …], buys (what it takes, with what it pays) [{"id": "carrot", "name": "Carrot", "price": 8}, …], npc_name "Mia the Seed Seller", greeting, color. From code: buy(id), sell(id), sell_all(id) (the coins for all of them). Signals: bought(id), sold(id, coins).
# @file shop_npc.gd
# @needs cash, inventory

extends Node3D
# A market stall: coins for things, and things for coins.

signal bought(id: String)
signal sold(id: String, coins: int)

const TALK_RANGE := 4.5

@export var npc_name := "Mia the Seed Seller"
@export var greeting := "Fresh seeds! What do you need?"
@export var stock: Array = [
	{"id": "carrot_seeds", "name": "Carrot Seeds", "price": 5},
	{"id": "pumpkin_seeds", "name": "Pumpkin Seeds", "price": 12},
]
@export var buys: Array = [
	{"id": "carrot", "name": "Carrot", "price": 8},
	{"id": "pumpkin", "name": "Pumpkin", "price": 20},
]
@export var color := Color(0.95, 0.5, 0.6)

var open := false
var model: Node3D
var prompt: Button
var panel: PanelContainer
var words := Label.new()
var rows := GridContainer.new()


func _ready() -> void:
	model = _add_person(color)
	_add_name(npc_name, 3.6)
	_build_stall()
	prompt = _add_prompt()
	prompt.pressed.connect(_toggle)
	_build_panel()


func _process(delta: float) -> void:
	var player: CharacterBody3D = get_tree().get_first_node_in_group("player")
	var distance := global_position.distance_to(player.global_position) if player else INF
	if player:
		_look_at(player.global_position, distance, delta)
	var can_shop: bool = player != null and player.get("can_move") != false and distance < TALK_RANGE
	_offer(distance if can_shop else INF)
	# Whoever walks away has bought enough.
	if open and not can_shop:
		_toggle()
	if prompt.visible and Input.is_action_just_pressed("interact"):
		_toggle()
	prompt.text = "Bye (E)" if open else "Shop (E)"


## Answers whether there were enough coins.
func buy(id: String) -> bool:
	var item := _find(stock, id)
	var purse := get_tree().get_first_node_in_group("score_hud")
	var bag := get_tree().get_first_node_in_group("inventory")
	if item.is_empty() or not purse or not bag:
		return false
	if not purse.spend(int(item.get("price", 0))):
		words.text = "You need %d %s for that." % [item.get("price", 0), _coin_word()]
		return false
	bag.add(id, 1)
	words.text = "Here you are!"
	bought.emit(id)
	_show_items()
	return true


## Answers whether there was one.
func sell(id: String) -> bool:
	return _sell(id, 1) > 0


## Answers the coins for all of them.
func sell_all(id: String) -> int:
	var bag := get_tree().get_first_node_in_group("inventory")
	return _sell(id, bag.count(id)) if bag else 0


func _sell(id: String, count: int) -> int:
	var item := _find(buys, id)
	var bag := get_tree().get_first_node_in_group("inventory")
	if item.is_empty() or count < 1 or not bag or not bag.remove(id, count):
		return 0
	var coins := int(item.get("price", 0)) * count
	get_tree().call_group("score_hud", "add_coins", coins)
	words.text = "That makes %d %s." % [coins, _coin_word()]
	sold.emit(id, coins)
	_show_items()
	return coins


func _find(list: Array, id: String) -> Dictionary:
	for item in list:
		if item.get("id") == id:
			return item
	return {}


func _toggle() -> void:
	open = not open
	panel.visible = open
	words.text = greeting
	_show_items()
	get_tree().call_group("sound_kit", "play", "click")


func _show_items() -> void:
	for row in rows.get_children():
		row.queue_free()
	var bag := get_tree().get_first_node_in_group("inventory")
	_add_row("BUY", null, Callable())
	for item in stock:
		_add_row(str(item.get("name", item.id)), "%d %s" % [item.get("price", 0), _coin_word()], buy.bind(item.id))
	_add_row("SELL", null, Callable())
	for item in buys:
		var count: int = bag.count(item.id) if bag else 0
		var text := "%s x%d" % [item.get("name", item.id), count]
		_add_row(text, "+%d %s" % [int(item.get("price", 0)) * maxi(count, 1), _coin_word()], sell_all.bind(item.id), count == 0)


func _add_row(text: String, price: Variant, action: Callable, disabled := false) -> void:
	var label := Label.new()
	label.text = text
	label.add_theme_font_size_override("font_size", 18 if price == null else 22)
	label.add_theme_color_override("font_color", Color(1.0, 0.85, 0.4) if price == null else Color.WHITE)
	label.custom_minimum_size.x = 240
	rows.add_child(label)
	if price == null:
		rows.add_child(Control.new())
		return
	var button := _hud_button(price)
	button.disabled = disabled
	button.reparent(rows)
	button.pressed.connect(action)


func _build_panel() -> void:
	panel = _hud_box()
	panel.set_anchors_and_offsets_preset(Control.PRESET_CENTER_TOP, Control.PRESET_MODE_MINSIZE, 110)
	panel.grow_horizontal = Control.GROW_DIRECTION_BOTH
	panel.hide()
	var column := VBoxContainer.new()
	column.add_theme_constant_override("separation", 10)
	panel.add_child(column)
	words.add_theme_font_size_override("font_size", 23)
	column.add_child(words)
	rows.columns = 2
	rows.add_theme_constant_override("h_separation", 20)
	rows.add_theme_constant_override("v_separation", 8)
	column.add_child(rows)


# A counter before the keeper, crates on it, and a striped roof.
func _build_stall() -> void:
	var wood := Color(0.6, 0.4, 0.24)
	var parts := [
		[Vector3(3.6, 1.0, 0.8), wood, Vector3(0, 0.5, 1.1)],
		[Vector3(3.9, 0.12, 1.1), wood.lightened(0.25), Vector3(0, 1.05, 1.1)],
	]
	for i in 3:
		var x := i * 1.1 - 1.1
		parts.append([Vector3(0.8, 0.25, 0.6), wood.darkened(0.2), Vector3(x, 1.22, 1.1)])
		parts.append([Vector3(0.65, 0.18, 0.45), [Color.ORANGE, Color.FIREBRICK, Color.YELLOW_GREEN][i], Vector3(x, 1.36, 1.1)])
	for x: float in [-1.8, 1.8]:
		for z: float in [1.4, -0.9]:
			parts.append([Vector3(0.14, 3.1, 0.14), wood.darkened(0.2), Vector3(x, 1.55, z)])
	for i in 8:
		parts.append([Vector3(0.5, 0.1, 2.9), Color.WHITE if i % 2 == 0 else color, Vector3(i * 0.5 - 1.75, 3.15, 0.3)])
	for part: Array in parts:
		var material := StandardMaterial3D.new()
		material.albedo_color = part[1]
		var box := BoxMesh.new()
		box.size = part[0]
		box.material = material
		var mesh := MeshInstance3D.new()
		mesh.mesh = box
		mesh.position = part[2]
		add_child(mesh, false, INTERNAL_MODE_BACK)
	var shape := BoxShape3D.new()
	shape.size = Vector3(3.8, 1.1, 1.0)
	var collision := CollisionShape3D.new()
	collision.shape = shape
	collision.position = Vector3(0, 0.55, 1.1)
	var counter := StaticBody3D.new()
	counter.add_child(collision)
	add_child(counter)


#+ coin_word


#+ look_at


#+ person


#+ name_tag


#+ hud_button


#+ hud_box


#+ prompt
