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
	_give_owned.call_deferred()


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
			words.text = "You need %d %s for that." % [offer.get("price", 0), _coin_word()]
			return false
		words.text = "Here is your %s!" % offer.get("name", id)
		_upgrade(id)
		if _has_upgrade(id):
			_owned().append(id)
		traded.emit(id)
		return true
	return false


# Once everything is there, for the coins may come after the trader.
func _give_owned() -> void:
	for offer in offers:
		if offer.get("id") in _owned():
			_upgrade(offer.id)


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
		var button := _hud_button("%s   %d %s" % [offer.get("name", offer.get("id", "")), offer.get("price", 0), _coin_word()])
		button.reparent(column)
		button.pressed.connect(trade.bind(str(offer.get("id", ""))))


#+ coin_word


#+ upgrade


#+ look_at


#+ person


#+ name_tag


#+ hud_button


#+ hud_box


#+ prompt
