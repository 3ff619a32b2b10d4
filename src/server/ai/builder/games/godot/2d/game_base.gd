@tool
extends Node2D
# What every flat game shares. The rules of this game are in game.gd, its numbers and colours in
# settings.gd.

const Looks := preload("res://parts/looks.gd")
const Waiting := preload("res://parts/waiting.gd")

const DAY := Color("4aa3f0")
const STRIDE := 40.0
# Pixels.
const METRE := 34.0
# So far away one still hits without looking.
const SIGHT := 420.0
# Such things shoot out and back like a spring, others are swung.
const THRUST: Array[String] = ["glove", "foot", "tongue"]
const LYING := Vector2.ZERO

var player: CharacterBody2D
var heroes: Array[CharacterBody2D] = []  # all who play
# So far apart two of them can be.
var leash := 1300.0 * (1.5 if Settings.KIND == "maze" else 1.0)
var picture: Polygon2D  # of the player
var friends: Array[Node2D] = []  # they go in a row
var items: Array[Node2D] = []
var enemies: Array[Node2D] = []
var load_shown: Node2D


func settle() -> void:
	pass


func _dress() -> void:
	RenderingServer.set_default_clear_color(sky)
	picture = player.get_node("Body")
	dress_hero(player, hero_look())
	name_buttons("", "")
	_make_light()
	_make_weather()
	for look in each(Settings.FRIENDS):
		if look.get("player") == 2 and not second:
			second = SecondPlayer.new()
			add_child(second)
			second.join(look, Vector2(60, 0))
			continue
		friends.append(_add_picture(look, player.position))
		friends[-1].scale = Vector2.ONE * 0.65 * float(look.get("size", 1.0))


func dress_hero(hero: CharacterBody2D, look: Dictionary) -> void:
	var body := model_of(hero) as Polygon2D
	body.polygon = PackedVector2Array()
	body.get_node("Face").hide()
	var model := Looks.make(look)
	model.scale = Vector2.ONE * 0.85 * big * float(look.get("size", 1.0))
	if Settings.WORLD == "water":
		_make_shine(model)
	body.add_child(model)
	hero.speed *= Settings.HERO_SPEED
	hero.jump_velocity *= sqrt(Settings.HERO_JUMP)
	hero.set_meta("held", _hold_weapon(body, Settings.WEAPON))


# What looks to where somebody walks.
func model_of(who: Node2D) -> Node2D:
	return who.get_node("Body") if who is CharacterBody2D else who


# So near one looks on from when nobody is far away.
var closest := 1.0


# One camera for all: it looks at their middle, and steps back as they part.
func hold_in_view(delta: float) -> void:
	var apart := heroes[-1].position - player.position
	second.body.side_view = player.side_view
	var eye: Camera2D = player.get_node("Camera")
	var room := get_viewport_rect().size * 0.75
	var zoom := minf(closest, minf(room.x / maxf(absf(apart.x), 1.0), room.y / maxf(absf(apart.y), 1.0)))
	eye.zoom = eye.zoom.lerp(Vector2.ONE * zoom, minf(4.0 * delta, 1.0))
	eye.position = eye.position.lerp(apart / 2.0, minf(4.0 * delta, 1.0))


# Beside the place where the hero starts.
func _show_picture(texture: Texture2D) -> void:
	var poster := Sprite2D.new()
	poster.texture = texture
	poster.scale = Vector2.ONE * 170.0 / texture.get_height()
	poster.position = player.position + Vector2(170, -60)
	add_child(poster)


func _touch(delta: float) -> void:
	var leader := player.position
	for i in friends.size():
		var friend := friends[i]
		var side := signf(picture.scale.x)
		var model := model_of(friend)
		friend.position = friend.position.lerp(way_for(i, leader + Vector2(-52.0 * side, 10)), minf(5.0 * delta, 1.0))
		model.scale.x = absf(model.scale.x) * side
		leader = friend.position
	for hero in heroes:
		if flies and hero.side_view:
			soar(hero, delta)
		if hero.side_view and hero.is_on_floor() and Input.is_action_just_pressed("jump" + hero.keys):
			sounds.play("jump")
		visit_stalls(hero.position, 80.0)
		# Who walks away from somebody still looks where it shoots.
		if hero.get_meta("reload", -1.0) > 0.0:
			model_of(hero).set_deferred("scale", Vector2(hero.get_meta("side", 1.0), 1.0))
	for item: Node2D in items.duplicate():
		var far := item.position.distance_to(near(item.position).position)
		if item is Waiting:
			serve(item, far < 75.0, delta)
			continue
		if item.has_meta("answer"):
			if far < 50.0:
				answer(item)
				break
			continue
		if not runs_off(item.look):
			item.scale.x = item.scale.y * (absf(cos(time * 2.5 + item.position.x)) * 0.7 + 0.3)
		if far < 42.0 * maxf(big, 1.0):
			items.erase(item)
			item.queue_free()
			count_one()
	for enemy: Node2D in enemies.duplicate():
		var hero: CharacterBody2D = near(enemy.position)
		if catches and enemy.position.distance_to(hero.position) < 20.0 * (enemy.scale.y + big):
			if is_prey(enemy):
				eat(enemy)
			elif safe_time <= 0.0:
				hurt("Ouch! The %s got you." % enemy.look.name, hero)


# From further away one sees all of a big hero.
func show_size(_bite: float) -> void:
	var swelling := create_tween().set_parallel().set_trans(Tween.TRANS_BACK).set_ease(Tween.EASE_OUT)
	for hero in players():
		swelling.tween_property(model_of(hero).get_child(-1), "scale", Vector2.ONE * 0.85 * big, 0.35)
	swelling.tween_property(player.get_node("Camera"), "zoom", Vector2.ONE / (0.65 + 0.35 * maxf(big, 1.0)), 0.35)


func make_link(color: Color) -> Node2D:
	var link := _add_picture({"shape": "box" if Settings.HERO.has("ride") else "ball", "color": color.to_html(false)}, Vector2.ZERO)
	link.scale *= 1.25 if Settings.HERO.has("ride") else 1.0
	return link


# One wagon a train has from the start.
func behind_train(hero: Node2D) -> Vector2:
	return hero.position + Vector2(-50.0 * signf(model_of(hero).scale.x), 10)


# ---- What the heroes fight with ----

# Seen from above nobody jumps, and Space is free for it.
func attacks(hero: CharacterBody2D) -> bool:
	return Input.is_action_pressed("interact" + hero.keys) or (not hero.side_view and Input.is_action_pressed("jump" + hero.keys))


func middle_of(thing: Node2D) -> Vector2:
	return thing.position


# Turns a hero to whoever is nearest.
func aim(hero: CharacterBody2D, target: Variant) -> Vector2:
	var way: Vector2 = hero.position.direction_to(target.position) if target else hero.facing
	hero.set_meta("side", -1.0 if way.x < 0.0 else 1.0)
	return way


func turned(way: Vector2, by: float) -> Vector2:
	return way.rotated(by)


func push(enemy: Node2D, by: Vector2) -> void:
	enemy.position += by


func sparkle(at: Vector2, color: Color) -> void:
	_throw_bits(at, color, 10)


func _hold_weapon(model: Node2D, weapon: Dictionary) -> Node2D:
	if not weapon.held or weapon.held in THRUST:
		return null
	var held := Looks.make({"shape": weapon.held, "color": weapon.color})
	held.scale = Vector2.ONE * (0.5 if weapon.held == weapon.shape else 0.8) * (0.6 + 0.4 * weapon.size)
	held.position = Vector2(22, 10)
	held.rotation = PI / 4.0 if weapon.reach else PI / 2.0
	model.add_child(held)
	return held


# Of a sword the blade itself thrusts ahead.
func add_shot(who: Node2D, weapon: Dictionary, way: Vector2) -> Node2D:
	var shape: String = weapon.shape if weapon.shape else weapon.held
	var shot := _add_picture({"shape": shape, "color": weapon.color}, who.position + way * 30.0 * who.scale.y)
	_make_shine(shot)
	shot.scale = Vector2.ONE * 0.7 * (0.6 + 0.4 * weapon.size)
	shot.rotation = way.angle() + PI / 2.0
	shot.set_meta("way", way)
	return shot


# Whoever is about to shoot stands still.
func hold(enemy: Node2D, _hero: Node2D, seconds: float) -> void:
	enemy.set_meta("held_until", time + seconds)


func is_seen(enemy: Node2D) -> bool:
	return get_viewport_rect().grow(-25).has_point(enemy.get_global_transform_with_canvas().origin)


func swing(hero: CharacterBody2D, way: Vector2) -> void:
	var weapon: Dictionary = Settings.WEAPON
	if hero.has_meta("held"):
		var held: Node2D = hero.get_meta("held")
		held.rotation -= 1.2 if weapon.reach else 0.3
		held.create_tween().tween_property(held, "rotation", PI / 4.0 if weapon.reach else PI / 2.0, 0.2)
	if not weapon.reach:
		return
	var reach := weapon_reach()
	var trace: Node2D
	if weapon.held in THRUST:
		trace = Node2D.new()
		trace.rotation = way.angle() + PI / 2.0
		trace.scale.y = 0.2
		var thing := Looks.make({"shape": weapon.held, "color": weapon.color})
		thing.position.y = -reach
		var arm := ColorRect.new()
		arm.color = Color(str(weapon.color)).darkened(0.1)
		arm.position = Vector2(-4, -reach)
		arm.size = Vector2(8, reach)
		trace.add_child(arm)
		trace.add_child(thing)
	else:
		trace = Polygon2D.new()
		var arc := PackedVector2Array()
		for i in 18:
			var turn := way.angle() + PI * (0.7 * (i if i < 9 else 17 - i) / 8.0 - 0.35)
			arc.append(Vector2.from_angle(turn) * reach * (1.0 if i < 9 else 0.65))
		trace.polygon = arc
		trace.color = Color(Color(str(weapon.color)), 0.75)
	hero.add_child(trace)
	var move := trace.create_tween()
	if weapon.held in THRUST:
		move.tween_property(trace, "scale:y", 1.0, 0.1)
		move.tween_property(trace, "scale:y", 0.2, 0.1)
	else:
		move.tween_property(trace, "modulate:a", 0.0, 0.2)
	move.tween_callback(trace.queue_free)


# Rises while the key is held, and sinks slowly.
func soar(hero: CharacterBody2D, delta: float) -> void:
	if lifts(hero, delta):
		hero.velocity.y = move_toward(hero.velocity.y, -300.0, 4500.0 * delta)
	else:
		hero.velocity.y = minf(hero.velocity.y, 150.0)
	if hero.position.y < -200.0 and Settings.KIND == "jump":
		hero.velocity.y = maxf(hero.velocity.y, 0.0)


func is_free(from: Vector2, to: Vector2) -> bool:
	var ray := PhysicsRayQueryParameters2D.create(from, to, 1, [player.get_rid()])
	return get_world_2d().direct_space_state.intersect_ray(ray).is_empty()


# Below the card one sees who has won.
func _cheer() -> void:
	if heroes.size() > 1:
		# Side by side, where the first of the two has come.
		var at: Vector2 = (second.body if is_ahead(second.body) else player).position
		player.position = at + Vector2(26 * maxf(big, 1.0), 0)
		second.body.position = at - Vector2(26 * maxf(big, 1.0), 0)
	create_tween().tween_property(get_viewport().get_camera_2d(), "offset:y", -120.0, 0.6).as_relative()
	for hero in heroes:
		throw_confetti(hero.position)


func throw_confetti(at: Vector2) -> void:
	for color: Color in [Color.GOLD, Color.HOT_PINK, Color.TURQUOISE, Color.LIME_GREEN]:
		_throw_bits(at, color, 20)


func _throw_bits(at: Vector2, color: Color, amount: int) -> void:
	var bits := CPUParticles2D.new()
	bits.position = at
	bits.amount = amount
	bits.lifetime = 0.06 * amount
	bits.one_shot = true
	bits.explosiveness = 1.0
	bits.direction = Vector2.UP
	bits.spread = 80.0
	bits.gravity = Vector2(0, 500)
	bits.initial_velocity_min = 150.0
	bits.initial_velocity_max = 420.0
	bits.scale_amount_min = 5.0
	bits.scale_amount_max = 10.0
	bits.color = color
	bits.z_index = 20
	bits.finished.connect(bits.queue_free)
	add_child(bits)


# They walk as far as the time that passes.
func _hold_still() -> void:
	pass


# A stand for each thing that is to be brought to somebody, in a row above the start.
func add_stalls() -> void:
	var signs := brought()
	for i in signs.size():
		var at := Vector2((i - (signs.size() - 1) / 2.0) * 108.0, -130)
		add_block(Rect2(at - Vector2(48, 20), Vector2(96, 40)), Color(0.72, 0.48, 0.28))
		for stripe in 6:
			add_block(Rect2(at + Vector2(stripe * 18 - 54, -44), Vector2(18, 26)), Color(0.85, 0.33, 0.28) if stripe % 2 else Color.WHITE, false)
		for x in [-26, 0, 26]:
			_add_picture(signs[i], at + Vector2(x, -4)).scale *= 0.7
		stalls.append({"at": at, "sign": signs[i]})


# On the hero's head, one upon the other.
func show_load() -> void:
	if load_shown:
		load_shown.queue_free()
	load_shown = Node2D.new()
	load_shown.position.y = -52
	for i in carried.size():
		var thing := Looks.make(carried[i])
		thing.scale = Vector2.ONE * 0.8
		thing.position.y = i * -24
		load_shown.add_child(thing)
	player.add_child(load_shown)


# Where somebody goes who needs more than one thing.
func another_place(home: Vector2) -> Vector2:
	return home


func add_item(look: Dictionary, at: Vector2) -> void:
	if look.has("deed"):
		var waiting := Waiting.new()
		waiting.look = look
		waiting.position = at
		add_child(waiting)
		items.append(waiting)
		return
	var item := _add_picture(look, at)
	# It shines by night, too.
	_make_shine(item)
	item.scale = Vector2.ONE * float(look.get("size", 1.0))
	items.append(item)


func write_on(item: Node2D, text: String) -> void:
	var label := Label.new()
	label.text = text
	label.add_theme_font_size_override("font_size", 64)
	label.add_theme_constant_override("outline_size", 18)
	label.add_theme_color_override("font_outline_color", Hud.INK)
	label.set_anchors_preset(Control.PRESET_CENTER)
	label.grow_horizontal = Control.GROW_DIRECTION_BOTH
	# On a road there is no room above it.
	label.position.y = -46 if Settings.KIND == "race" else -100
	item.add_child(label)


func add_enemy(look: Dictionary, at: Vector2) -> Node2D:
	var enemy := _add_picture(unlike_hero(look), at)
	enemy.scale = Vector2.ONE * size_of(look)
	if look.has("weapon"):
		_hold_weapon(enemy, look.weapon)
	enemies.append(enemy)
	return enemy


# Walks an enemy towards a place.
func walk(enemy: Node2D, to: Vector2, delta: float, speed := 130.0) -> void:
	speed *= Settings.ENEMY_SPEED * (1.0 + 0.1 * (level - 1)) if time > enemy.get_meta("held_until", 0.0) else 0.0
	if absf(to.x - enemy.position.x) > 2.0:
		enemy.scale.x = absf(enemy.scale.x) * signf(to.x - enemy.position.x)
	enemy.position = enemy.position.move_toward(to, speed * delta)


func call_out(text: String, who: Node2D = player) -> void:
	var label: Label = hud._text(text, 30, Color.WHITE)
	label.add_theme_constant_override("outline_size", 10)
	label.add_theme_color_override("font_outline_color", Color(0.12, 0.13, 0.24))
	label.size.x = 120
	label.horizontal_alignment = HORIZONTAL_ALIGNMENT_CENTER
	label.position = Vector2(-60, -95)
	label.z_index = 20
	who.add_child(label)
	get_tree().create_timer(1.4).timeout.connect(label.queue_free)


func burst(enemy: Node2D) -> void:
	throw_confetti(enemy.position)


# Seen from the side it stays on the ground.
func chase(boss: Node2D, delta: float) -> void:
	var is_low: bool = player.side_view and not flies
	walk(boss, Vector2(player.position.x, player.spawn_point.y - 46.0 * (boss.scale.y - 1.0)) if is_low else player.position, delta, 95.0)


func add_block(place: Rect2, color: Color, solid := true) -> ColorRect:
	var face := ColorRect.new()
	face.position = place.position
	face.size = place.size
	face.color = color
	add_child(face)
	if solid:
		var edge := ColorRect.new()
		edge.size = Vector2(place.size.x, minf(10.0, place.size.y))
		edge.color = color.lightened(0.3)
		face.add_child(edge)
		var body := StaticBody2D.new()
		var shape := CollisionShape2D.new()
		shape.shape = RectangleShape2D.new()
		shape.shape.size = place.size
		body.position = place.size / 2.0
		body.add_child(shape)
		face.add_child(body)
	return face


# From above one does not see the sky, only its light: the blue of the sea, the night, a red evening.
func _make_light() -> void:
	var light := CanvasModulate.new()
	add_child(light)
	if Settings.WORLD == "water":
		light.color = Color(0.42, 0.74, 1.2)
	elif Settings.WORLD in ["space", "lava"]:
		light.color = Color(0.85, 0.85, 0.95)
	elif sky.get_luminance() < 0.16:
		light.color = Color(0.36, 0.42, 0.68)
		_add_lamp()
	elif Settings.KIND != "jump":
		_add_glow(sky)


# The hero carries it.
func _add_lamp() -> void:
	var lamp := PointLight2D.new()
	lamp.texture = _round_shine(Color.WHITE, Color.BLACK)
	lamp.texture_scale = 1.2
	lamp.color = Color(1.0, 0.85, 0.6)
	lamp.energy = 0.8
	player.add_child(lamp)


# An unusual sky shines in from all sides; the middle stays clear.
func _add_glow(sky: Color) -> void:
	var unlike_day := Vector3(sky.r - DAY.r, sky.g - DAY.g, sky.b - DAY.b).length()
	var glow := TextureRect.new()
	glow.texture = _round_shine(Color(sky, 0.0), Color(sky, minf(unlike_day * 0.45, 0.3)))
	glow.texture.gradient.set_offset(0, 0.6)
	glow.set_anchors_preset(Control.PRESET_FULL_RECT)
	glow.mouse_filter = Control.MOUSE_FILTER_IGNORE
	hud.add_child(glow)
	hud.move_child(glow, 0)


func _round_shine(middle: Color, edge: Color) -> GradientTexture2D:
	var shine := GradientTexture2D.new()
	shine.gradient = Gradient.new()
	shine.gradient.set_color(0, middle)
	shine.gradient.set_color(1, edge)
	shine.fill = GradientTexture2D.FILL_RADIAL
	shine.fill_from = Vector2(0.5, 0.5)
	shine.fill_to = Vector2(1.0, 0.5)
	shine.width = 512
	shine.height = 512
	return shine


func _make_weather() -> void:
	if Settings.WEATHER == "none":
		return
	var snow := Settings.WEATHER == "snow"
	var flakes := CPUParticles2D.new()
	flakes.amount = 160
	flakes.lifetime = 6.0 if snow else 1.2
	flakes.preprocess = flakes.lifetime
	flakes.emission_shape = CPUParticles2D.EMISSION_SHAPE_RECTANGLE
	flakes.emission_rect_extents = Vector2(900, 10)
	flakes.position = Vector2(0, -460)
	flakes.direction = Vector2(0.1, 1)
	flakes.spread = 8.0
	flakes.gravity = Vector2.ZERO
	flakes.initial_velocity_min = 110.0 if snow else 800.0
	flakes.initial_velocity_max = 190.0 if snow else 1000.0
	flakes.scale_amount_min = 4.0 if snow else 3.0
	flakes.scale_amount_max = 8.0 if snow else 4.0
	flakes.color = Color.WHITE if snow else Color(0.65, 0.82, 1.0)
	flakes.z_index = 20
	player.add_child(flakes)


func _make_shine(thing: Node2D) -> void:
	thing.material = CanvasItemMaterial.new()
	thing.material.light_mode = CanvasItemMaterial.LIGHT_MODE_UNSHADED


func _add_picture(look: Dictionary, at: Vector2) -> Node2D:
	var thing := Looks.make(look)
	# In the blue of the sea one would hardly see who is there.
	if Settings.WORLD == "water":
		_make_shine(thing)
	thing.position = at
	add_child(thing)
	return thing
