extends Node3D
# Collect orbs into your bag, sell them on the green pad, and buy bigger bags.

const FIRST_BAG := 10
const BAGS := {"bigger": 25, "huge": 60, "mega": 150}
const GATE_PRICE := 100
const GATE_AT := Vector3(0, 0, -60)
## As wide as the ground: nobody walks round it.
const GATE_SIZE := Vector3(512, 8, 0.6)
const GOALS: Array[String] = ["speed", "bigger", "huge", "mega", "gate"]

var bag := 0
var bag_size := FIRST_BAG
var coins: Node
var bag_label: Label
var news: Label
var gate: StaticBody3D


func _ready() -> void:
	coins = preload("res://cash.gd").new()
	add_child(coins)
	_add_orbs(30, Vector3(0, 1, -30), 12.0, 1, Color(0.3, 0.7, 1.0))
	_add_orbs(20, Vector3(0, 1, -90), 12.0, 5, Color(0.75, 0.35, 1.0))
	_add_sell_pad(Vector3(8, 0, 0))
	if "gate" not in coins.owned:
		_add_gate()

	var shop := preload("res://shop_ui.gd").new()
	shop.items = [
		{"id": "speed", "name": "Speed Boost", "price": 25},
		{"id": "bigger", "name": "Bigger Bag (25)", "price": 40, "once": true},
		{"id": "huge", "name": "Huge Bag (60)", "price": 150, "once": true},
		{"id": "mega", "name": "Mega Bag (150)", "price": 500, "once": true},
	] as Array[Dictionary]
	shop.bought.connect(_on_bought)
	add_child(shop)

	var pet := preload("res://pet.gd").new()
	pet.pet_name = "Orby"
	pet.color = Color(0.3, 0.7, 1.0)
	add_child(pet)

	bag_label = _add_label(78, 24)
	news = _add_label(150, 34)
	_show_bag()


## Answers whether the orb fits into the bag.
func take_orb(worth: int) -> bool:
	if bag >= bag_size:
		_tell("Bag full! Go sell")
		return false
	bag = mini(bag + worth, bag_size)
	_show_bag()
	return true


func _on_sell_pad(body: Node3D) -> void:
	if not body.is_in_group("player") or bag == 0:
		return
	coins.add_coins(bag)
	_tell("+%d coins" % bag)
	bag = 0
	_show_bag()


func _on_gate(body: Node3D) -> void:
	if not body.is_in_group("player") or "gate" in coins.owned:
		return
	if not coins.spend(GATE_PRICE):
		_tell("Need %d more coins" % (GATE_PRICE - coins.coins))
		return
	coins.owned.append("gate")
	gate.queue_free()
	_tell("Area 2 is open!")
	_look_for_end()


# What was bought comes again at each play.
func _on_bought(id: String) -> void:
	bag_size = maxi(bag_size, BAGS.get(id, FIRST_BAG))
	_show_bag()
	_look_for_end()


func _look_for_end() -> void:
	var has_all := GOALS.all(func(goal: String) -> bool: return goal in coins.owned)
	if not has_all or "end" in coins.owned:
		return
	coins.owned.append("end")
	var layer := CanvasLayer.new()
	add_child(layer)
	var panel := PanelContainer.new()
	panel.set_anchors_and_offsets_preset(Control.PRESET_CENTER)
	panel.grow_horizontal = Control.GROW_DIRECTION_BOTH
	panel.grow_vertical = Control.GROW_DIRECTION_BOTH
	var back := StyleBoxFlat.new()
	back.bg_color = Color(0.12, 0.2, 0.38, 0.92)
	back.set_corner_radius_all(18)
	back.set_content_margin_all(28)
	panel.add_theme_stylebox_override("panel", back)
	layer.add_child(panel)
	var column := VBoxContainer.new()
	column.add_theme_constant_override("separation", 16)
	panel.add_child(column)
	var words := Label.new()
	words.text = "You did it! Everything is yours."
	_style(words, 48)
	column.add_child(words)
	_add_button(column, "Go on").pressed.connect(layer.queue_free)
	_add_button(column, "Start again").pressed.connect(func() -> void:
		coins.reset_save()
		get_tree().reload_current_scene())


func _add_button(column: VBoxContainer, text: String) -> Button:
	var button := Button.new()
	button.text = text
	button.focus_mode = Control.FOCUS_NONE
	button.size_flags_horizontal = Control.SIZE_SHRINK_CENTER
	button.add_theme_font_size_override("font_size", 32)
	column.add_child(button)
	return button


func _add_orbs(count: int, middle: Vector3, radius: float, worth: int, color: Color) -> void:
	for i in count:
		var orb := Orb.new()
		orb.game = self
		orb.worth = worth
		orb.value = 0
		orb.color = color
		orb.respawn_time = 5.0
		# Two rings, so that there is always another one close by.
		var reach := radius * (1.0 if i % 2 == 0 else 0.6)
		orb.position = middle + Vector3(0, 0, reach).rotated(Vector3.UP, i * TAU / count)
		add_child(orb)


func _add_sell_pad(at: Vector3) -> void:
	var area := _add_area(Vector3(5, 3, 5), at + Vector3(0, 1.5, 0))
	area.body_entered.connect(_on_sell_pad)
	_add_box(self, Vector3(5, 0.06, 5), at + Vector3(0, 0.03, 0), Color(0.2, 0.9, 0.4))
	_add_sign("SELL", at + Vector3(0, 3, 0))


func _add_gate() -> void:
	gate = StaticBody3D.new()
	gate.position = GATE_AT
	add_child(gate)
	var middle := Vector3(0, GATE_SIZE.y / 2, 0)
	gate.add_child(_shape(GATE_SIZE, middle))
	_add_box(gate, GATE_SIZE, middle, Color(0.75, 0.35, 1.0, 0.35))
	var words := _add_sign("Area 2: %d coins" % GATE_PRICE, Vector3(0, 3, 0.5))
	words.reparent(gate, false)
	_add_area(Vector3(GATE_SIZE.x, 4, 3), GATE_AT + Vector3(0, 2, 1)).body_entered.connect(_on_gate)


func _add_area(size: Vector3, at: Vector3) -> Area3D:
	var area := Area3D.new()
	area.position = at
	area.add_child(_shape(size, Vector3.ZERO))
	add_child(area)
	return area


func _shape(size: Vector3, at: Vector3) -> CollisionShape3D:
	var box := BoxShape3D.new()
	box.size = size
	var shape := CollisionShape3D.new()
	shape.shape = box
	shape.position = at
	return shape


func _add_box(parent: Node, size: Vector3, at: Vector3, color: Color) -> void:
	var material := StandardMaterial3D.new()
	material.albedo_color = color
	material.emission_enabled = true
	material.emission = color * 0.5
	if color.a < 1.0:
		material.transparency = BaseMaterial3D.TRANSPARENCY_ALPHA
	var mesh := BoxMesh.new()
	mesh.size = size
	mesh.material = material
	var node := MeshInstance3D.new()
	node.mesh = mesh
	node.position = at
	parent.add_child(node)


func _add_sign(text: String, at: Vector3) -> Label3D:
	var words := Label3D.new()
	words.text = text
	words.font_size = 160
	words.outline_size = 40
	words.billboard = BaseMaterial3D.BILLBOARD_ENABLED
	words.position = at
	add_child(words)
	return words


func _add_label(y: float, font_size: int) -> Label:
	var layer := CanvasLayer.new()
	add_child(layer)
	var label := Label.new()
	label.set_anchors_and_offsets_preset(Control.PRESET_TOP_WIDE)
	label.offset_top = y
	_style(label, font_size)
	layer.add_child(label)
	return label


func _style(label: Label, font_size: int) -> void:
	label.horizontal_alignment = HORIZONTAL_ALIGNMENT_CENTER
	label.add_theme_font_size_override("font_size", font_size)
	label.add_theme_constant_override("outline_size", 8)
	label.add_theme_color_override("font_outline_color", Color(0.1, 0.15, 0.3))


func _show_bag() -> void:
	bag_label.text = "Bag %d/%d" % [bag, bag_size]


func _tell(text: String) -> void:
	news.text = text
	news.modulate.a = 1.0
	var fade := news.create_tween()
	fade.tween_interval(1.6)
	fade.tween_property(news, "modulate:a", 0.0, 0.4)


## A coin that goes into the bag.
class Orb:
	extends "res://coin.gd"

	var game: Node3D
	var worth := 1

	func _on_body_entered(body: Node3D) -> void:
		if body.is_in_group("player") and game.take_orb(worth):
			super(body)
