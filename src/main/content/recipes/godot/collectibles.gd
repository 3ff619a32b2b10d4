# @id collectibles
# @title Collectibles: stars, gems or hearts to find, a counter like ★ 3/10, sparkle and a reward when all are found
# @tags collectibles, collectible, stars, star, collect stars, gems, crystals, hearts, heart pickup, find all, hidden items, treasure hunt, eggs hunt, shards, power stars
# @use In main.gd: var collectibles := preload("res://collectibles.gd").new(); collectibles.kind = "star"; collectibles.spots = [Vector3(5, 1, -8), Vector3(-6, 1, -12), Vector3(0, 3, -20)]; level.add_child(collectibles). spots = centers, about 1 above the floor. kind is "star", "gem" or "heart" (hearts also heal 25 when health is in the game). For anything else (a carrot, a key) take a kind and a color of your own, and a script that extends "res://collectibles.gd" with func _outline(radius: float) -> PackedVector2Array: that returns the shape as seen on the screen, round Vector2.ZERO with y downwards. Options: reward 25 (coins when all are found), save true (what was found stays found; false when every play begins anew). From code: found, reset(). Signals: collected(kind, index), all_collected.
# @file collectibles.gd

extends Node3D
# Things to find, and a counter that tells how many are left.

signal collected(kind: String, index: int)
signal all_collected

const COLORS := {"star": Color(1.0, 0.82, 0.2), "gem": Color(0.25, 0.85, 0.95), "heart": Color(1.0, 0.35, 0.5)}
const HEALS := 25

@export var kind := "star"
## Black takes the one of its kind.
@export var color := Color.BLACK
@export var spots: Array = [Vector3(0, 1, -8), Vector3(6, 1, -12), Vector3(-6, 1, -12)]
@export var reward := 25
@export var save := true

## The places in spots that are done.
var found: Array[int] = []
var items := {}
var box: PanelContainer
var count := Label.new()
var news := Label.new()
var news_fade: Tween


func _ready() -> void:
	add_to_group("collectibles")
	if color == Color.BLACK:
		color = COLORS.get(kind, COLORS.star)
	_load()
	for i in spots.size():
		if i not in found:
			_add_item(i)
	_build_hud()


func _process(delta: float) -> void:
	for item: Node3D in items.values():
		item.get_child(0).rotate_y(2.2 * delta)
	count.text = "%d/%d" % [found.size(), spots.size()]
	var screen := box.get_viewport_rect().size
	# Below the coins, whichever came first.
	var y := _y_in_stack(box, "hud_top") + _y_in_stack(box, "hud_under_top") - 14
	box.position = Vector2((screen.x - box.size.x) / 2, y)
	news.position = Vector2((screen.x - news.size.x) / 2, screen.y * 0.3)


## Hides everything again, and forgets what was found.
func reset() -> void:
	for item: Node3D in items.values():
		item.queue_free()
	items.clear()
	found.clear()
	_save()
	for i in spots.size():
		_add_item(i)


func _on_touched(body: Node3D, index: int) -> void:
	if index in found or not body.is_in_group("player"):
		return
	found.append(index)
	_save()
	var item: Area3D = items[index]
	items.erase(index)
	item.set_deferred("monitoring", false)
	var leave := item.create_tween()
	leave.tween_property(item, "position:y", item.position.y + 1.6, 0.35).set_ease(Tween.EASE_OUT)
	leave.parallel().tween_property(item, "scale", Vector3.ONE * 0.05, 0.35)
	leave.tween_callback(item.queue_free)
	if kind == "heart":
		get_tree().call_group("health", "heal", HEALS)
	print("COLLECTED ", kind, " ", found.size())
	collected.emit(kind, index)
	if found.size() == spots.size():
		_end_hunt()
	else:
		get_tree().call_group("sound_kit", "play", "coin", 1.0 + 0.08 * found.size())


func _end_hunt() -> void:
	get_tree().call_group("score_hud", "add_coins", reward)
	get_tree().call_group("sound_kit", "play", "win")
	_tell("ALL %d FOUND!" % spots.size())
	all_collected.emit()


func _load() -> void:
	var file := FileAccess.open(_path(), FileAccess.READ) if save else null
	var saved: Variant = JSON.parse_string(file.get_as_text()) if file else null
	if saved is not Array:
		return
	for index: Variant in saved:
		if index is float and index >= 0 and index < spots.size() and int(index) not in found:
			found.append(int(index))


func _save() -> void:
	var file := FileAccess.open(_path(), FileAccess.WRITE) if save else null
	if file:
		file.store_string(JSON.stringify(found))


func _path() -> String:
	return "user://bvl_collect_%s.save" % kind.validate_filename()


func _add_item(index: int) -> void:
	var item := Area3D.new()
	item.position = spots[index]
	var material := StandardMaterial3D.new()
	material.albedo_color = color
	material.emission_enabled = true
	material.emission = color * 0.5
	var model := CSGPolygon3D.new()
	var outline := _outline(0.6)
	# The screen counts downwards, the world upwards.
	for i in outline.size():
		outline[i].y = -outline[i].y
	model.polygon = outline
	model.depth = 0.24
	model.material = material
	item.add_child(model)
	item.add_child(_sparkles())
	var ball := SphereShape3D.new()
	ball.radius = 0.9
	var collision := CollisionShape3D.new()
	collision.shape = ball
	item.add_child(collision)
	item.body_entered.connect(_on_touched.bind(index))
	add_child(item)
	items[index] = item


# The shape of its kind around the middle, for the world and for the screen.
func _outline(radius: float) -> PackedVector2Array:
	var points := PackedVector2Array()
	match kind:
		"gem":
			for point: Vector2 in [Vector2(-0.55, -0.75), Vector2(0.55, -0.75), Vector2(0.95, -0.2), Vector2(0, 1), Vector2(-0.95, -0.2)]:
				points.append(point * radius)
		"heart":
			for i in 24:
				var t := i * TAU / 24
				var x := pow(sin(t), 3)
				var y := (13 * cos(t) - 5 * cos(2 * t) - 2 * cos(3 * t) - cos(4 * t)) / 16
				points.append(Vector2(x, -y) * radius)
		_:
			for i in 10:
				points.append(Vector2.UP.rotated(i * TAU / 10) * radius * (1.0 if i % 2 == 0 else 0.45))
	return points


func _sparkles() -> CPUParticles3D:
	var material := StandardMaterial3D.new()
	material.albedo_color = color.lightened(0.5)
	material.shading_mode = BaseMaterial3D.SHADING_MODE_UNSHADED
	var spark := BoxMesh.new()
	spark.size = Vector3.ONE * 0.07
	spark.material = material
	var sparks := CPUParticles3D.new()
	sparks.mesh = spark
	sparks.amount = 8
	sparks.cast_shadow = GeometryInstance3D.SHADOW_CASTING_SETTING_OFF
	sparks.emission_shape = CPUParticles3D.EMISSION_SHAPE_SPHERE
	sparks.emission_sphere_radius = 0.7
	sparks.gravity = Vector3.UP * 0.8
	return sparks


func _build_hud() -> void:
	box = _hud_box()
	box.add_to_group("hud_under_top")
	var row := HBoxContainer.new()
	row.add_theme_constant_override("separation", 8)
	box.add_child(row)
	# Godot's font has no stars and hearts.
	var sign := Control.new()
	sign.custom_minimum_size = Vector2(26, 26)
	sign.mouse_filter = Control.MOUSE_FILTER_IGNORE
	sign.draw.connect(func() -> void: sign.draw_set_transform(Vector2(13, 14)); sign.draw_colored_polygon(_outline(13), color))
	row.add_child(sign)
	count.add_theme_font_size_override("font_size", 22)
	row.add_child(count)
	_add_news()


func _add_news() -> void:
	news.add_theme_font_size_override("font_size", 56)
	news.add_theme_constant_override("outline_size", 16)
	news.add_theme_color_override("font_outline_color", Color(0.07, 0.09, 0.16))
	news.mouse_filter = Control.MOUSE_FILTER_IGNORE
	news.hide()
	box.get_parent().add_child(news)


#+ news


#+ hud_box


#+ y_in_stack
