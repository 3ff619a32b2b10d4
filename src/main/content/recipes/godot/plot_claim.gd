# @id plot_claim
# @title Tycoon plot: claim a plot, buy buildings on it, earn coins every second (saved)
# @tags plot, plots, tycoon, claim, claim plot, base, land, build, farm plot, owner, income, money maker, dropper, upgrade
# @use In main.gd, after cash: var plot_claim := preload("res://plot_claim.gd").new(); plot_claim.position = Vector3(0, 0, -16); level.add_child(plot_claim). Position = the middle of the plot on the ground; its open side looks along +Z, the way to the spawn. "Claim (E)" makes it yours; then the glowing BUY pad buys the next of builds: [{"id": "dropper", "name": "Coin Dropper", "price": 0, "income": 1}, …] (income in coins a second). Options: plot_id "plot1" (one for each plot of the game), size 14, color, show_builds true (false: make your own buildings at build_spot(index) when built tells). From code: claimed, owned (ids), buy_next(), reset_plot(). Signals: claimed_plot, built(id), refreshed (a saved plot is back, or reset).
# @file plot_claim.gd
# @needs cash

extends Node3D
# A piece of land that grows, and earns coins.

signal claimed_plot
signal built(id: String)
signal refreshed

const CLAIM_RANGE := 3.5
## Between two purchases of somebody who stays on the pad.
const BUY_PAUSE := 0.8

@export var plot_id := "plot1"
@export var size := 14.0
@export var builds: Array = [
	{"id": "dropper", "name": "Coin Dropper", "price": 0, "income": 1},
	{"id": "conveyor", "name": "Conveyor", "price": 15, "income": 2},
	{"id": "factory", "name": "Factory", "price": 40, "income": 5},
	{"id": "tower", "name": "Money Tower", "price": 120, "income": 15},
]
@export var color := Color(0.35, 0.75, 0.5)
@export var show_builds := true

var claimed := false
var owned: Array[String] = []
var earn_wait := 1.0
var buy_wait := 0.0
var models: Array[Node3D] = []
var paint: StandardMaterial3D
var pad := Area3D.new()
var pad_paint: StandardMaterial3D
var pad_label: Label3D
var title: Label3D
var prompt: Button


func _ready() -> void:
	add_to_group("plot")
	_build_ground()
	_build_pad()
	prompt = _add_prompt()
	prompt.text = "Claim (E)"
	prompt.pressed.connect(claim)
	_load()
	_refresh()


func _process(delta: float) -> void:
	var player: CharacterBody3D = get_tree().get_first_node_in_group("player")
	var distance := INF
	if player and player.get("can_move") != false:
		distance = player.global_position.distance_to(pad.global_position)
	_offer(distance if not claimed and distance < CLAIM_RANGE and not _owns_another() else INF)
	if prompt.visible and Input.is_action_just_pressed("interact"):
		claim()
	_earn(delta)
	buy_wait -= delta
	if claimed and buy_wait <= 0 and pad.get_overlapping_bodies().any(_is_player):
		buy_next()
	pad_paint.emission_energy_multiplier = 0.7 + 0.5 * sin(Time.get_ticks_msec() / 250.0)


func claim() -> void:
	if claimed or _owns_another():
		return
	claimed = true
	_save()
	_refresh()
	get_tree().call_group("sound_kit", "play", "win")
	claimed_plot.emit()


## Answers whether the coins were enough.
func buy_next() -> bool:
	if not claimed or owned.size() >= builds.size():
		return false
	var build: Dictionary = builds[owned.size()]
	var purse := get_tree().get_first_node_in_group("score_hud")
	var price := int(build.get("price", 0))
	buy_wait = BUY_PAUSE
	if price > 0 and not (purse and purse.spend(price)):
		return false
	owned.append(str(build.id))
	_save()
	_refresh()
	built.emit(str(build.id))
	return true


## Takes all buildings away. The plot stays claimed.
func reset_plot() -> void:
	owned.clear()
	_save()
	_refresh()
	refreshed.emit()


## Where the building of this number stands, seen from the plot.
func build_spot(index: int) -> Vector3:
	var columns := 3 if builds.size() > 4 else 2
	var rows := ceilf(builds.size() / float(columns))
	var room := size - 3.0
	var x := (index % columns + 0.5) / columns - 0.5
	var z := (floorf(index / float(columns)) + 0.5) / rows
	return Vector3(x * room, 0.05, (z - 0.5) * room * 0.62 - size * 0.16)


func _is_player(body: Node3D) -> bool:
	return body.is_in_group("player")


func _owns_another() -> bool:
	return get_tree().get_nodes_in_group("plot").any(func(plot: Node) -> bool: return plot != self and plot.claimed)


func _earn(delta: float) -> void:
	earn_wait -= delta
	if not claimed or earn_wait > 0:
		return
	earn_wait += 1.0
	var income := 0
	for build in builds:
		if build.id in owned:
			income += int(build.get("income", 0))
	if income > 0:
		# Nobody did anything for it: no sound every second, and no combo.
		get_tree().set_meta("idle_income", true)
		get_tree().call_group("score_hud", "add_coins", income)
		get_tree().remove_meta("idle_income")


func _load() -> void:
	var saved := ConfigFile.new()
	if saved.load(_path()) != OK:
		return
	claimed = saved.get_value("plot", "claimed", false) == true
	var count: Variant = saved.get_value("plot", "builds", 0)
	for i in clampi(count if count is int else 0, 0, builds.size()):
		owned.append(str(builds[i].id))
	if claimed:
		refreshed.emit.call_deferred()


func _save() -> void:
	var save := ConfigFile.new()
	save.set_value("plot", "claimed", claimed)
	save.set_value("plot", "builds", owned.size())
	save.save(_path())


func _path() -> String:
	return "user://bvl_plot_%s.cfg" % plot_id.validate_filename()


# Shows the plot as it is now.
func _refresh() -> void:
	title.text = "YOUR PLOT" if claimed else "FREE PLOT"
	paint.albedo_color = color if claimed else Color(0.55, 0.57, 0.6)
	var next: Dictionary = builds[owned.size()] if owned.size() < builds.size() else {}
	pad_label.text = "" if next.is_empty() or not claimed else "BUY\n%s\n%d %s" % [next.get("name", next.id), next.get("price", 0), _coin_word()]
	pad.visible = not claimed or not next.is_empty()
	while models.size() > owned.size():
		models.pop_back().queue_free()
	while show_builds and models.size() < owned.size():
		_add_building(models.size())


func _build_ground() -> void:
	paint = _material(color)
	_add_box(self, Vector3(size, 0.06, size), paint, Vector3(0, 0.03, 0))
	var post := _material(Color(0.95, 0.95, 0.97))
	var half := size / 2
	for x: float in [-half, half]:
		for z: float in [-half, half]:
			_add_box(self, Vector3(0.35, 1.6, 0.35), post, Vector3(x, 0.8, z))
		_add_box(self, Vector3(0.15, 0.15, size), post, Vector3(x, 1.1, 0))
	_add_box(self, Vector3(size, 0.15, 0.15), post, Vector3(0, 1.1, -half))
	title = _add_sign("", Vector3(0, 4.8, -half), self, 110)


func _build_pad() -> void:
	pad.position = Vector3(0, 0, size / 2 - 2)
	add_child(pad)
	pad_paint = _material(Color(0.3, 1.0, 0.45))
	pad_paint.emission_enabled = true
	pad_paint.emission = Color(0.2, 0.8, 0.3)
	_add_box(pad, Vector3(2.6, 0.08, 2.6), pad_paint, Vector3(0, 0.08, 0))
	pad_label = _add_sign("", Vector3(0, 3.7, 0), pad, 60)
	var shape := BoxShape3D.new()
	shape.size = Vector3(2.6, 1.0, 2.6)
	var collision := CollisionShape3D.new()
	collision.shape = shape
	collision.position.y = 0.5
	pad.add_child(collision)


# Each is a little higher and more golden than the one before.
func _add_building(index: int) -> void:
	var build: Dictionary = builds[index]
	var house := Node3D.new()
	house.position = build_spot(index)
	house.add_to_group("plot_build")
	add_child(house, false, INTERNAL_MODE_BACK)
	models.append(house)
	var height := 1.3 + index * 0.7
	var wall := Color(0.4, 0.6, 0.95).lerp(Color(1.0, 0.75, 0.2), index / maxf(builds.size() - 1, 1))
	_add_box(house, Vector3(2.4, height, 2.2), _material(wall), Vector3(0, height / 2, 0))
	_add_box(house, Vector3(2.7, 0.25, 2.5), _material(wall.darkened(0.4)), Vector3(0, height + 0.12, 0))
	_add_box(house, Vector3(0.9, 0.7, 0.1), _material(Color(0.15, 0.17, 0.25)), Vector3(0, 0.45, 1.12))
	_add_box(house, Vector3(0.4, 0.9, 0.4), _material(wall.darkened(0.3)), Vector3(0.7, height + 0.6, -0.5))
	var coin := CylinderMesh.new()
	coin.top_radius = 0.4
	coin.bottom_radius = 0.4
	coin.height = 0.12
	coin.material = _material(Color(1.0, 0.8, 0.2))
	var sign := MeshInstance3D.new()
	sign.mesh = coin
	sign.rotation.x = PI / 2
	sign.position = Vector3(0, height * 0.7 + 0.3, 1.15)
	house.add_child(sign)
	_add_sign(str(build.get("name", build.id)), Vector3(0, height + 1.5, 0), house, 44)
	var shape := BoxShape3D.new()
	shape.size = Vector3(2.4, height, 2.2)
	var collision := CollisionShape3D.new()
	collision.shape = shape
	collision.position.y = height / 2
	var body := StaticBody3D.new()
	body.add_child(collision)
	house.add_child(body)
	house.scale = Vector3(1, 0.05, 1)
	house.create_tween().tween_property(house, "scale", Vector3.ONE, 0.4).set_trans(Tween.TRANS_BACK).set_ease(Tween.EASE_OUT)


func _add_box(to: Node3D, extent: Vector3, material: Material, at: Vector3) -> void:
	var box := BoxMesh.new()
	box.size = extent
	box.material = material
	var mesh := MeshInstance3D.new()
	mesh.mesh = box
	mesh.position = at
	to.add_child(mesh, false, INTERNAL_MODE_BACK)


#+ sign


func _material(tint: Color) -> StandardMaterial3D:
	var material := StandardMaterial3D.new()
	material.albedo_color = tint
	material.roughness = 0.8
	return material


#+ coin_word


#+ prompt
