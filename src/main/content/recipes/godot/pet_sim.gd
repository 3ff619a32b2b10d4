# @id pet_sim
# @title Pet collecting simulator (whole game): buy eggs, watch them hatch, rarities, pets follow you and help you dig coins (saved)
# @tags pet sim, pet collecting, collect pets, eggs, egg, hatch, hatching, rarity, rarities, legendary, rare pets, pets follow, equip pets, coin piles, simulator, pets
# @use In main.gd: var game := preload("res://pet_sim.gd").new(); level.add_child(game). A whole game on a meadow around its position (leave it at zero, around the spawn): stand beside coin piles to dig them, hatch eggs with E, P lists the pets. Options: eggs [{"name": "Basic Egg", "price": 10, "odds": [60, 30, 9, 1, 0], "color": Color.WHITE}, ...] (odds for Common, Uncommon, Rare, Epic, Legendary; the first egg is free), max_equipped 3, piles 14, area_radius 26, save_key "petsim", seed_value 0, legendary_wins true (with win_lose, goal "manual" and seconds 0). It brings its own coin counter when there is no cash. Add sound_kit for sounds. From code: hatch(egg_index), pets, power(). Signals: hatched(pet), pile_broken(coins), pets_changed.
# @file pet_sim.gd
# @needs cash, pet_pack

extends Node3D
# Dig coins, hatch eggs, and let better and better pets help.

signal hatched(pet: Dictionary)
signal pile_broken(coins: int)
signal pets_changed

const RARITIES: Array[Dictionary] = [
	{"name": "Common", "power": 1, "size": 0.8, "kinds": ["dog", "cat", "bunny"], "prefix": "", "color": Color(0.9, 0.92, 0.95)},
	{"name": "Uncommon", "power": 2, "size": 0.9, "kinds": ["chick", "dog", "cat", "bunny"], "prefix": "", "color": Color(0.5, 0.95, 0.5)},
	{"name": "Rare", "power": 4, "size": 1.0, "kinds": ["bunny", "slime", "chick"], "prefix": "Sky ", "color": Color(0.4, 0.75, 1.0)},
	{"name": "Epic", "power": 9, "size": 1.15, "kinds": ["slime", "dragon", "cat"], "prefix": "Starry ", "color": Color(0.8, 0.5, 1.0)},
	{"name": "Legendary", "power": 20, "size": 1.35, "kinds": ["dragon", "slime"], "prefix": "Golden ", "color": Color(1.0, 0.8, 0.25)},
]
const LEGENDARY := 4
const HATCH_REACH := 3.2
const DIG_REACH := 3.0
const PILE_PAUSE := 8.0
## How many points a pile takes, and the coins in it.
const SMALL := {"points": 10.0, "coins": 5, "size": 1.0}
const BIG := {"points": 40.0, "coins": 25, "size": 1.7}

@export var eggs: Array = [
	{"name": "Basic Egg", "price": 10, "odds": [60, 30, 9, 1, 0], "color": Color(0.95, 0.93, 0.86)},
	{"name": "Spotted Egg", "price": 60, "odds": [25, 42, 24, 8, 1], "color": Color(0.45, 0.8, 0.95)},
	{"name": "Golden Egg", "price": 250, "odds": [0, 20, 46, 27, 7], "color": Color(1.0, 0.8, 0.25)},
]
## Pets that come along.
@export_range(1, 8) var max_equipped := 3
## Piles of coins and gold.
@export var piles := 14
## How far the land reaches.
@export var area_radius := 26.0
@export var save_key := "petsim"
@export var seed_value := 0
@export var legendary_wins := true

## Each has name, kind, rarity (0 to 4) and equipped.
var pets: Array[Dictionary] = []
var free_used := false
var followers: Array[Node] = []
var stands: Array[Node3D] = []
var heaps: Array[Node3D] = []
var is_hatching := false
var dice := RandomNumberGenerator.new()
var paints := {}
var prompt: Button
var pets_button: Button
var list_box: PanelContainer
var list := VBoxContainer.new()
var thumb_buttons: Array[Button] = []
var news: Label
var news_fade: Tween


func _ready() -> void:
	if seed_value != 0:
		dice.seed = seed_value
	_load()
	_build_meadow()
	for i in eggs.size():
		_add_stand(i)
	for i in piles:
		_add_heap(BIG if i % 4 == 3 else SMALL)
	_build_hud()
	# The main scene may bring coins of its own when everything is there.
	_settle.call_deferred()


func _process(delta: float) -> void:
	list_box.position = (list_box.get_viewport_rect().size - list_box.size) * Vector2(0.45, 0.35)
	for stand in stands:
		stand.get_node("Egg").rotate_y(0.8 * delta)
	var player := _player()
	if player:
		_dig(player, delta)
	var egg := _near_egg()
	if egg >= 0:
		prompt.text = "HATCH: %s (E)" % ("FREE" if not free_used else "%d %s" % [int(eggs[egg].get("price", 0)), _coin_word()])
	_offer(INF if egg < 0 or is_hatching else stands[egg].global_position.distance_to(player.global_position))
	if prompt.visible and Input.is_action_just_pressed("interact"):
		hatch(_near_egg())
	if Input.is_action_just_pressed("pet_list"):
		_toggle_list()
	if Input.is_action_just_pressed("pet_best"):
		equip_best()


## What all equipped pets dig together.
func power() -> int:
	var sum := 0
	for pet in pets:
		sum += RARITIES[pet.rarity].power if pet.equipped else 0
	return sum


func hatch(egg: int) -> void:
	if egg < 0 or egg >= eggs.size() or is_hatching:
		return
	var price := int(eggs[egg].get("price", 0))
	if free_used:
		var purse := get_tree().get_first_node_in_group("score_hud")
		if not purse or not purse.spend(price):
			_tell("Need %d %s: dig the coin piles!" % [price, _coin_word()])
			return
	free_used = true
	var pet := _roll(eggs[egg].get("odds", []))
	# The pet counts at once, whatever happens to the picture of it.
	_keep(pet)
	_show_hatching(egg, pet)


func _roll(odds: Array) -> Dictionary:
	var sum := 0.0
	for chance: float in odds:
		sum += maxf(chance, 0.0)
	var rarity := 0
	var left := dice.randf() * sum
	for i in mini(odds.size(), RARITIES.size()):
		if odds[i] > 0:
			rarity = i
			left -= odds[i]
			if left < 0:
				break
	var look := RARITIES[rarity]
	var kind: String = look.kinds[dice.randi_range(0, look.kinds.size() - 1)]
	return {"name": look.prefix + kind.capitalize(), "kind": kind, "rarity": rarity, "equipped": false}


func _keep(pet: Dictionary) -> void:
	var equipped := pets.filter(func(other: Dictionary) -> bool: return other.equipped)
	equipped.sort_custom(func(one: Dictionary, other: Dictionary) -> bool: return one.rarity < other.rarity)
	if equipped.size() < max_equipped:
		pet.equipped = true
	elif equipped and equipped[0].rarity < pet.rarity:
		equipped[0].equipped = false
		pet.equipped = true
	pets.append(pet)
	_save()


# The egg shakes, and the pet jumps out of it.
func _show_hatching(egg: int, pet: Dictionary) -> void:
	is_hatching = true
	var shell: Node3D = stands[egg].get_node("Egg")
	get_tree().call_group("sound_kit", "play", "click", 0.8)
	var show := create_tween()
	for i in 6:
		show.tween_property(shell, "rotation:z", 0.3 if i % 2 else -0.3, 0.1)
	show.tween_property(shell, "scale", Vector3.ONE * 1.5, 0.12)
	show.tween_property(shell, "scale", Vector3.ONE * 0.05, 0.1)
	show.tween_callback(_finish_hatching.bind(pet))
	show.tween_interval(0.8)
	show.tween_property(shell, "scale", Vector3.ONE, 0.3)
	show.parallel().tween_property(shell, "rotation:z", 0.0, 0.1)


func _finish_hatching(pet: Dictionary) -> void:
	is_hatching = false
	var look := RARITIES[pet.rarity]
	_tell("%s!\n%s" % [pet.name, look.name], 2.5)
	news.add_theme_color_override("font_color", look.color)
	get_tree().call_group("sound_kit", "play", "win" if pet.rarity >= 2 else "buy")
	print("Hatched ", look.name, " ", pet.name)
	_refresh()
	hatched.emit(pet)
	if pet.rarity == LEGENDARY and legendary_wins:
		get_tree().call_group("win_lose", "win", "You hatched a Legendary!")


func equip_best() -> void:
	var best := pets.duplicate()
	best.sort_custom(func(one: Dictionary, other: Dictionary) -> bool: return one.rarity > other.rarity)
	for i in best.size():
		best[i].equipped = i < max_equipped
	_tell("Best pets equipped: power %d" % power())
	news.add_theme_color_override("font_color", Color.WHITE)
	get_tree().call_group("sound_kit", "play", "click")
	_save()
	_refresh()


func _toggle_pet(pet: Dictionary) -> void:
	var count := pets.filter(func(other: Dictionary) -> bool: return other.equipped).size()
	if not pet.equipped and count >= max_equipped:
		_tell("Only %d pets at a time" % max_equipped)
		return
	pet.equipped = not pet.equipped
	get_tree().call_group("sound_kit", "play", "click")
	_save()
	_refresh()


# The equipped pets run behind the player.
func _refresh() -> void:
	for follower in followers:
		follower.queue_free()
	followers.clear()
	for pet: Dictionary in pets.filter(func(pet: Dictionary) -> bool: return pet.equipped):
		if not ResourceLoader.exists("res://pet_pack.gd"):
			break
		var follower: Node3D = load("res://pet_pack.gd").new()
		follower.kind = pet.kind
		follower.pet_name = pet.name
		follower.size = RARITIES[pet.rarity].size
		follower.color = RARITIES[pet.rarity].color if pet.rarity >= 2 else Color(-1, 0, 0)
		add_child(follower)
		followers.append(follower)
		if follower.has_method("teleport_to_player"):
			follower.teleport_to_player()
	pets_button.text = "PETS (P)  %d" % pets.size()
	_show_list()
	pets_changed.emit()


# --- Coin piles ---


func _dig(player: Node3D, delta: float) -> void:
	var nearest: Node3D
	for heap in heaps:
		var distance := heap.global_position.distance_to(player.global_position)
		if heap.visible and distance < DIG_REACH and (not nearest or distance < nearest.global_position.distance_to(player.global_position)):
			nearest = heap
	for heap in heaps:
		var bar: Node3D = heap.get_node("Bar")
		bar.visible = heap == nearest
	if not nearest:
		return
	var kind: Dictionary = nearest.get_meta("kind")
	var left: float = nearest.get_meta("left") - (1 + power()) * 2 * delta
	nearest.set_meta("left", left)
	var share := clampf(left / kind.points, 0.02, 1.0)
	nearest.get_node("Bar").scale.x = share
	nearest.get_node("Coins").scale = Vector3.ONE * (0.5 + 0.5 * share) * (1 + 0.05 * sin(Time.get_ticks_msec() * 0.03))
	if left <= 0:
		_break_heap(nearest)


func _break_heap(heap: Node3D) -> void:
	var coins: int = heap.get_meta("kind").coins
	heap.hide()
	get_tree().call_group("score_hud", "add_coins", coins)
	get_tree().call_group("sound_kit", "play", "coin", randf_range(0.9, 1.15))
	_show_gain(heap.position, coins)
	pile_broken.emit(coins)
	var wait := create_tween()
	wait.tween_interval(PILE_PAUSE)
	wait.tween_callback(_place_heap.bind(heap))


func _show_gain(at: Vector3, coins: int) -> void:
	var sign := _add_sign("+%d" % coins, at + Vector3.UP, self, 110)
	sign.modulate = Color(1.0, 0.85, 0.3)
	var fly := create_tween()
	fly.tween_property(sign, "position:y", 3.5, 0.8).set_ease(Tween.EASE_OUT).set_trans(Tween.TRANS_QUAD)
	fly.tween_callback(sign.queue_free)


func _add_heap(kind: Dictionary) -> void:
	var heap := Node3D.new()
	heap.set_meta("kind", kind)
	add_child(heap)
	heaps.append(heap)
	var coins := Node3D.new()
	coins.name = "Coins"
	heap.add_child(coins)
	var size: float = kind.size
	for i in 9:
		var ring := 0.0 if i == 8 else 0.55 if i % 2 else 0.3
		var coin := _pole(0.34 * size, 0.34 * size, 0.12 * size)
		coin.radial_segments = 12
		var spot := Vector3(ring * size, (0.1 + (0.75 - ring) * 0.6) * size, 0).rotated(Vector3.UP, i * 0.8)
		var part := _add_shape(coin, Color(1.0, 0.78, 0.18), spot, coins)
		part.rotation = Vector3(0.35 * sin(i * 2.0), 0, 0.35 * cos(i * 2.0))
	_add_shape(_ball(0.5 * size), Color(0.85, 0.6, 0.12), Vector3.ZERO, coins)
	var bar := _add_shape(_box(Vector3(1.4, 0.16, 0.06)), Color(0.4, 0.95, 0.45), Vector3(0, 1.5 * size, 0), heap)
	bar.name = "Bar"
	_place_heap(heap)


# Somewhere on the meadow, but not at an egg, at the spawn or in another pile.
func _place_heap(heap: Node3D) -> void:
	for attempt in 30:
		var spot := Vector3.FORWARD.rotated(Vector3.UP, dice.randf() * TAU) * sqrt(dice.randf()) * area_radius
		var is_free := spot.length() > 5 and stands.all(func(stand: Node3D) -> bool: return stand.position.distance_to(spot) > 5)
		if is_free and heaps.all(func(other: Node3D) -> bool: return other == heap or other.position.distance_to(spot) > 3.5):
			heap.position = spot
			break
	heap.set_meta("left", heap.get_meta("kind").points)
	heap.get_node("Coins").scale = Vector3.ONE
	heap.get_node("Bar").scale = Vector3.ONE
	heap.show()


# --- The meadow ---


func _player() -> CharacterBody3D:
	return get_tree().get_first_node_in_group("player")


func _near_egg() -> int:
	var player := _player()
	for i in stands.size():
		if player and stands[i].global_position.distance_to(player.global_position) < HATCH_REACH:
			return i
	return -1


func _add_stand(index: int) -> void:
	var egg: Dictionary = eggs[index]
	var tint: Color = egg.get("color", Color.WHITE)
	var stand := Node3D.new()
	stand.position = Vector3((index - (eggs.size() - 1) / 2.0) * 7.0, 0, -11)
	add_child(stand)
	stands.append(stand)
	_add_wall(Vector3(1.5, 0.9, 1.5), Color(0.5, 0.38, 0.6), Vector3.UP * 0.45, stand)
	_add_shape(_pole(2.4, 2.4, 0.05), tint.lerp(Color(0.4, 0.5, 0.4), 0.5), Vector3.UP * 0.03, stand)
	var shell := Node3D.new()
	shell.name = "Egg"
	shell.position.y = 1.65
	stand.add_child(shell)
	_add_shape(_ball(0.6), tint, Vector3.ZERO, shell).scale = Vector3(1, 1.3, 1)
	for i in 6:
		var spot := Vector3(0.5, 0.15 * sin(i * 2.4) + 0.05, 0).rotated(Vector3.UP, i * TAU / 6)
		_add_shape(_ball(0.14), tint.darkened(0.3), spot, shell)
	_add_sign("%s\n%d %s" % [egg.get("name", "Egg"), int(egg.get("price", 0)), _coin_word()], Vector3(0, 3.3, 0), stand, 60)


func _build_meadow() -> void:
	var grass := _pole(area_radius + 4, area_radius + 4, 0.03)
	grass.radial_segments = 48
	_add_shape(grass, Color(0.33, 0.52, 0.27), Vector3.UP * 0.015)
	var look := RandomNumberGenerator.new()
	look.seed = 9
	for i in 26:
		var far := area_radius + look.randf_range(3, 8)
		var spot := Vector3.FORWARD.rotated(Vector3.UP, TAU * i / 26) * far
		var size := look.randf_range(0.8, 1.3)
		_add_shape(_pole(0.3 * size, 0.2 * size, 2.0 * size), Color(0.52, 0.35, 0.22), spot + Vector3.UP * size)
		var crown := _ball(1.5 * size)
		_add_shape(crown, Color(0.28, 0.58, 0.32).lerp(Color(0.95, 0.6, 0.7), 0.7 if i % 5 == 0 else 0.0), spot + Vector3.UP * 2.9 * size)
		# Thin right before the camera, so that nobody plays behind a tree.
		crown.material.distance_fade_mode = BaseMaterial3D.DISTANCE_FADE_PIXEL_DITHER
		crown.material.distance_fade_min_distance = 3.0
		crown.material.distance_fade_max_distance = 9.0
	for i in 40:
		var spot := Vector3.FORWARD.rotated(Vector3.UP, look.randf() * TAU) * sqrt(look.randf()) * area_radius
		if spot.length() > 5:
			_add_shape(_ball(0.16), RARITIES[i % 5].color, spot + Vector3.UP * 0.14)


func _settle() -> void:
	if not get_tree().get_first_node_in_group("score_hud") and ResourceLoader.exists("res://cash.gd"):
		var cash: Node = load("res://cash.gd").new()
		cash.save_key = save_key
		add_child(cash)
	_refresh()
	if pets.is_empty():
		_tell("Your first egg is FREE: hatch it!", 4.0)


func _build_hud() -> void:
	_add_key("pet_list", KEY_P)
	_add_key("pet_best", KEY_Q)
	prompt = _add_prompt()
	prompt.pressed.connect(func() -> void: hatch(_near_egg()))
	pets_button = _thumb_button("PETS (P)", 0)
	pets_button.pressed.connect(_toggle_list)
	_thumb_button("EQUIP BEST (Q)", 1).pressed.connect(equip_best)
	for controls in get_tree().get_nodes_in_group("touch_controls"):
		controls.use_label = "HATCH"
	list_box = _hud_box()
	list_box.hide()
	var scroll := ScrollContainer.new()
	scroll.custom_minimum_size = Vector2(460, 400)
	scroll.horizontal_scroll_mode = ScrollContainer.SCROLL_MODE_DISABLED
	list.size_flags_horizontal = Control.SIZE_EXPAND_FILL
	list.add_theme_constant_override("separation", 8)
	scroll.add_child(list)
	list_box.add_child(scroll)


func _toggle_list() -> void:
	list_box.visible = not list_box.visible
	if list_box.visible:
		# Words in the middle would lie over it.
		_tell("")
	get_tree().call_group("sound_kit", "play", "click")
	_show_list()


func _show_list() -> void:
	if not list_box.visible:
		return
	for row in list.get_children():
		row.queue_free()
	var headline := Label.new()
	headline.text = "Your pets   Power %d" % power()
	headline.add_theme_font_size_override("font_size", 26)
	list.add_child(headline)
	if pets.is_empty():
		headline.text = "No pets yet: hatch an egg!"
	var order := pets.duplicate()
	order.sort_custom(func(one: Dictionary, other: Dictionary) -> bool: return [one.equipped, one.rarity] > [other.equipped, other.rarity])
	for pet: Dictionary in order.slice(0, 60):
		var button := _big_button("%s   +%d%s" % [pet.name, RARITIES[pet.rarity].power, "   EQUIPPED" if pet.equipped else ""])
		button.add_theme_font_size_override("font_size", 20)
		button.size_flags_horizontal = Control.SIZE_FILL
		var style: StyleBoxFlat = button.get_theme_stylebox("normal")
		style.bg_color = RARITIES[pet.rarity].color
		style.border_color = RARITIES[pet.rarity].color.darkened(0.35)
		button.pressed.connect(_toggle_pet.bind(pet))
		list.add_child(button)


# --- Saving ---


func _path() -> String:
	return "user://petsim_%s.json" % save_key.validate_filename()


func _save() -> void:
	var file := FileAccess.open(_path(), FileAccess.WRITE)
	if file:
		file.store_string(JSON.stringify({"pets": pets, "free_used": free_used}))


func _load() -> void:
	var file := FileAccess.open(_path(), FileAccess.READ)
	var saved: Variant = JSON.parse_string(file.get_as_text()) if file else null
	if saved is not Dictionary or saved.get("pets") is not Array:
		return
	free_used = saved.get("free_used") is bool and saved.free_used
	var equipped := 0
	for pet: Variant in saved.pets:
		if pet is Dictionary and pet.get("name") is String and pet.get("kind") is String and pet.get("rarity") is float:
			var runs: bool = pet.get("equipped") is bool and pet.equipped and equipped < max_equipped
			equipped += 1 if runs else 0
			pets.append({"name": pet.name, "kind": pet.kind, "rarity": clampi(int(pet.rarity), 0, LEGENDARY), "equipped": runs})


#+ coin_word


#+ add_key


#+ shapes


#+ wall


#+ thumb_button


#+ prompt


#+ tell


#+ big_button


#+ hud_box


#+ y_in_stack
