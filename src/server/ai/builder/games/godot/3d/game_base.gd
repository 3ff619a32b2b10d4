@tool
extends Node3D
# What every game shares. The rules of this game are in game.gd, its numbers and colours in
# settings.gd.

const Looks := preload("res://parts/looks.gd")
const Things := preload("res://parts/things.gd")
const Shapes := preload("res://parts/shapes.gd")
const Effects := preload("res://parts/effects.gd")
const Enemy := preload("res://parts/enemy.gd")
const Built := preload("res://parts/built.gd")
const Waiting := preload("res://parts/waiting.gd")

# What the start card tells of ready scripts that have a key of their own.
const PIECE_KEYS := {
	"sports_car.gd": "E beside the car: get in or out",
	"parts/double_jump.gd": "Space in the air: jump once more",
}

const STRIDE := 1.2
const METRE := 1.0
# So far away one still hits without looking.
const SIGHT := 10.0
# Such things shoot out and back like a spring, others are swung.
const THRUST: Array[String] = ["glove", "foot", "tongue"]
# So high above the ground lies what one can take.
const LYING := Vector3(0, 1.1, 0)
# So high one flies: above all that stands there, and never out of sight.
const SKY_HIGH := 11.0

var player: CharacterBody3D
var heroes: Array[CharacterBody3D] = []  # all who play
# So far apart two of them can be.
var leash := 30.0 * (1.5 if Settings.KIND == "maze" else 1.0)
var picture: Node3D  # of the player
var friends: Array[Node3D] = []  # they go in a row
var items: Array[Node3D] = []
var enemies: Array[Enemy] = []
var arrow := Node3D.new()
var load_shown: Node3D
var start_height := 0.0


# What stands still is drawn together, once all of it is there.
func settle() -> void:
	if not Engine.is_editor_hint():
		Effects.hide_pad(get_parent().get_parent(), start_height)
	var moving: Array[Node] = []
	for child in get_children():
		if child is AnimatableBody3D or child.has_meta("moves"):
			moving.append(child)
	Shapes.join(self, moving)


func _dress() -> void:
	picture = player.get_node("Model")
	# Smooth edges are the graphics card's work; without one the game would only be slow.
	var card := RenderingServer.get_video_adapter_name().to_lower()
	if not (card.contains("llvmpipe") or card.contains("swiftshader") or card.contains("basic render")):
		get_viewport().msaa_3d = Viewport.MSAA_4X
	Effects.paint_world(get_parent().get_parent(), sky, Settings.GROUND, Settings.WORLD)
	Effects.strew(self, Settings.GROUND, Settings.WORLD, meadow(), is_bare)
	# In space and on a volcano the sky is always dark.
	if sky.get_luminance() < 0.16 and Settings.WORLD not in ["space", "lava"]:
		Effects.make_night(get_parent().get_parent(), player)
	if Settings.WORLD == "water":
		Effects.make_sea(get_parent().get_parent(), player, Settings.SKY)
	Effects.make_weather(player, Settings.WEATHER)
	dress_hero(player, hero_look())
	began.connect(func() -> void: picture.rotation.y = player.yaw)
	Shapes.add(arrow, Shapes.cone(0.5, 1.1, 0.0, 3), Color.GOLD, Vector3.ZERO, Vector3(-90, 0, 0)).scale.z = 0.3
	arrow.visible = false
	add_child(arrow)
	_add_pieces()
	for look in each(Settings.FRIENDS):
		if look.get("player") == 2 and not second:
			second = SecondPlayer.new()
			add_child(second)
			second.join(look, Vector3(1.7, 0, 0))
			continue
		var friend := Looks.make(look)
		friend.scale = Vector3.ONE * 0.7 * float(look.get("size", 1.0))
		friend.position = _friend_place(friends.size())
		add_child(friend)
		friends.append(friend)


func dress_hero(hero: CharacterBody3D, look: Dictionary) -> void:
	hero.collision_mask |= Waiting.LAYER
	Looks.dress(hero, look)
	model_of(hero).scale = Vector3.ONE * big * float(look.get("size", 1.0))
	hero.speed_multiplier = Settings.HERO_SPEED
	hero.jump_multiplier = Settings.HERO_JUMP
	hero.set_meta("held", _hold_weapon(model_of(hero), look, Settings.WEAPON))
	if flies or Settings.KIND == "jump":
		hero.set_meta("shadow", Shapes.add(self, Shapes.cone(0.55, 0.03, 0.55), Color(0, 0, 0, 0.4)))


# What turns to where somebody walks.
func model_of(who: Node3D) -> Node3D:
	return who.get_node("Model") if who is CharacterBody3D else who


# One camera for all: it looks at their middle, and steps back as they part.
func hold_in_view(delta: float) -> void:
	if Settings.KIND != "race" or second.body in friends:
		second.body.yaw = player.yaw
	var apart := heroes[-1].global_position - player.global_position
	var pivot: Node3D = player.camera_pivot
	var size := maxf(1.0, (apart.length() * 0.9 + 3.0) / player.spring_arm.spring_length)
	pivot.scale = pivot.scale.lerp(Vector3.ONE * size, minf(4.0 * delta, 1.0))
	pivot.position = pivot.position.lerp(apart / 2.0 + Vector3.UP * 1.6, minf(4.0 * delta, 1.0))


# Ready scripts: what stands somewhere gets its place beside the start.
func _add_pieces() -> void:
	name_buttons("USE" if _has_piece("sports_car.gd") else "")
	for i in Settings.PIECES.size():
		var piece: Dictionary = Settings.PIECES[i]
		var path := "res://%s" % piece.script
		if not ResourceLoader.exists(path):
			continue
		var node: Node = load(path).new()
		for option: String in piece.get("options", {}):
			node.set(option, piece.options[option])
		if node is Node3D:
			node.position = player.global_position + piece_place(i)
		add_child(node)


# So far from the start that E does not get into a car there.
func piece_place(i: int) -> Vector3:
	return Vector3(-5.4 if i % 2 else 5.4, 0, -1.5)


func _has_piece(script: String) -> bool:
	return Settings.PIECES.any(func(piece: Dictionary) -> bool: return piece.script == script)


# The usual keys, and those of the ready scripts that are there.
func keys(usual: String) -> String:
	for script: String in PIECE_KEYS:
		if _has_piece(script):
			usual += "   " + PIECE_KEYS[script]
	return usual


# ---- What the heroes fight with ----

func attacks(hero: CharacterBody3D) -> bool:
	return Input.is_action_pressed("interact" + hero.keys)


func middle_of(thing: Node3D) -> Vector3:
	return thing.position + Vector3(0, thing.scale.y, 0)


# Turns a hero to whoever is nearest.
func aim(hero: CharacterBody3D, target: Variant) -> Vector3:
	var model := model_of(hero)
	if not target:
		return -model.global_basis.z.normalized()
	var way := (middle_of(target) - hero.position - Vector3(0, 1.1, 0)).normalized()
	model.rotation.y = atan2(-way.x, -way.z)
	return way


func turned(way: Vector3, by: float) -> Vector3:
	return way.rotated(Vector3.UP, by)


func push(enemy: Enemy, by: Vector3) -> void:
	enemy.position += Vector3(by.x, 0, by.z)


func sparkle(at: Vector3, color: Color) -> void:
	Effects.sparkle(self, at, color)


# In the hand, or in the mouth of whoever has none.
func _hold_weapon(model: Node3D, look: Dictionary, weapon: Dictionary) -> Node3D:
	if not weapon.held or weapon.held in THRUST:
		return null
	var held := _pointing(weapon, weapon.held, 0.5 if weapon.held == weapon.shape else 1.0)
	var stands := Shapes.body_of(look) == ""
	model.get_node("RightArm" if stands else ".").add_child(held)
	held.position = Vector3(0, -0.75, -0.1) if stands else Vector3(0, 1.15, -1.9)
	held.rotation = _rest(weapon)
	return held


func _rest(weapon: Dictionary) -> Vector3:
	return Vector3(1.0, -1.0, 0) if weapon.reach else Vector3(0.1, 0, 0)


# A thing whose upper end looks ahead.
func _pointing(weapon: Dictionary, shape: String, size: float) -> Node3D:
	var thing := Things.item(shape, Color(str(weapon.color)))
	thing.rotation.x = -PI / 2.0
	thing.scale = Vector3.ONE * size * (0.6 + 0.4 * weapon.size)
	var pivot := Node3D.new()
	pivot.add_child(thing)
	return pivot


# Of a sword the blade itself thrusts ahead.
func add_shot(who: Node3D, weapon: Dictionary, way: Vector3) -> Node3D:
	var shape: String = weapon.shape if weapon.shape else weapon.held
	var shot := _pointing(weapon, shape, 0.55 if streams and who is CharacterBody3D else 0.8)
	if weapon.held != shape:
		for part in shot.get_child(0).get_children():
			part.material_override = Shapes.paint(part.material_override.albedo_color, 0.5)
	shot.position = middle_of(who) + way * who.scale.y
	shot.basis = Basis.looking_at(way)
	shot.set_meta("way", way)
	add_child(shot)
	return shot


# Whoever is about to shoot stands still and looks at the hero.
func hold(enemy: Enemy, hero: Node3D, seconds: float) -> void:
	var way := hero.position - enemy.position
	enemy.rotation.y = atan2(-way.x, -way.z)
	enemy.chase = -seconds


func is_seen(enemy: Enemy) -> bool:
	return player.camera.is_position_in_frustum(middle_of(enemy))


func swing(hero: CharacterBody3D, way: Vector3) -> void:
	var weapon: Dictionary = Settings.WEAPON
	if hero.has_meta("held"):
		var held: Node3D = hero.get_meta("held")
		var sweep := held.create_tween()
		held.rotation = Vector3(1.2, -0.6, 0) if weapon.reach else Vector3(0.5, 0, 0)
		if weapon.reach:
			sweep.tween_property(held, "rotation", Vector3(-0.5, 1.3, 0), 0.13)
		sweep.tween_property(held, "rotation", _rest(weapon), 0.15)
	if not weapon.reach:
		return
	var reach := weapon_reach()
	var trace := Node3D.new()
	trace.position = hero.position + Vector3(0, 1.1, 0)
	trace.basis = Basis.looking_at(way)
	add_child(trace)
	var move := trace.create_tween()
	if weapon.held in THRUST:
		var thing := _pointing(weapon, weapon.held, 1.0)
		thing.position.z = -reach
		trace.add_child(thing)
		Shapes.add(trace, Shapes.cone(0.12, reach, 0.12), Color(str(weapon.color)).darkened(0.1), Vector3(0, 0, reach / -2.0), Vector3(90, 0, 0))
		trace.scale.z = 0.2
		move.tween_property(trace, "scale:z", 1.0, 0.1)
		move.tween_property(trace, "scale:z", 0.2, 0.1)
	else:
		var arc := PackedVector2Array()
		for i in 18:
			var turn := PI * (0.15 + 0.7 * (i if i < 9 else 17 - i) / 8.0)
			arc.append(Vector2.from_angle(turn) * reach * (0.8 if i < 9 else 0.5 + 0.3 * absf(turn / PI - 0.5)))
		var swoosh := Shapes.add(trace, Shapes.cut_out(arc, 0.04), Color(Color(str(weapon.color)), 0.7), Vector3.ZERO, Vector3(-90, 0, 0))
		trace.scale = Vector3.ONE * 0.6
		move.tween_property(trace, "scale", Vector3.ONE, 0.12)
		move.tween_property(swoosh.material_override, "albedo_color:a", 0.0, 0.1)
	move.tween_callback(trace.queue_free)


# Beside the place where the hero starts, and always turned to whoever looks.
func _show_picture(texture: Texture2D) -> void:
	var poster := Sprite3D.new()
	poster.texture = texture
	poster.pixel_size = 3.2 / texture.get_height()
	poster.billboard = BaseMaterial3D.BILLBOARD_FIXED_Y
	poster.alpha_cut = SpriteBase3D.ALPHA_CUT_OPAQUE_PREPASS
	var ahead := Vector3.FORWARD.rotated(Vector3.UP, player.yaw)
	poster.position = player.global_position + ahead * 4.5 + ahead.cross(Vector3.UP) * 4.0 + Vector3.UP * 2.0
	add_child(poster)


func _touch(delta: float) -> void:
	# Nobody ever comes to the hills.
	get_node("../../Horizon").position = player.global_position * Vector3(1, 0, 1)
	if Settings.KIND != "race" and not waiting:
		_look_ahead(delta)
	if Settings.KIND in ["collect", "shoot"]:
		_point_ahead()
	for hero in heroes:
		if hero.has_meta("shadow"):
			_show_landing(hero)
		if flies:
			soar(hero, delta)
		if hero.is_on_floor() and Input.is_action_just_pressed("jump" + hero.keys):
			sounds.play("jump")
		visit_stalls(hero.global_position, 2.6)
	for i in friends.size():
		_lead(friends[i], way_for(i, _friend_place(i)), delta)
	for waiting in get_tree().get_nodes_in_group("waiting"):
		waiting.watch(near(waiting.global_position).global_position, delta)
	for item: Node3D in items.duplicate():
		var here: Vector3 = near(item.global_position).global_position
		if item is Waiting:
			var off := item.position - here
			serve(item, Vector2(off.x, off.z).length() < item.reach and absf(off.y) < 3.0, delta)
			continue
		if item is not Enemy:
			item.rotation.y += delta * 2.5
			item.position.y += cos(item.rotation.y * 2.0) * delta
		var way := item.global_position - here - Vector3(0, 1.1, 0)
		# Nobody who drives gets between two answers.
		var reach := 2.8 if Settings.KIND == "race" and item.has_meta("answer") else 1.25 * maxf(big, 1.0)
		if Vector2(way.x, way.z).length() < reach and absf(way.y) < 1.7 * maxf(big, 1.0):
			if item.has_meta("answer"):
				Effects.sparkle(self, item.position, item.get_meta("color"))
				answer(item)
				break
			items.erase(item)
			count_one()
			Effects.sparkle(self, item.position, item.get_meta("color"))
			Effects.tell(self, item.position, "+1")
			item.queue_free()
	var others := enemies.duplicate()
	for i in others.size():
		var enemy: Enemy = others[i]
		var hero: CharacterBody3D = near(enemy.global_position)
		# They do not run into each other.
		if i > 0 and catches:
			enemy.keep_off(others[i - 1].position, 1.3 * enemy.scale.x)
		# Whoever sits in a car cannot walk, and cannot be caught.
		if not hero.can_move:
			enemy.keep_off(hero.global_position, 2.6)
		elif catches and is_prey(enemy) and enemy.touches(hero, big):
			eat(enemy)
		elif catches and enemy.touches(hero, big) and safe_time <= 0.0:
			# One flies back, and has time to get away.
			enemy.chase = -2.0
			if Settings.KIND not in ["jump", "hurdles", "race"]:
				var away := (hero.global_position - enemy.position) * Vector3(1, 0, 1)
				hero.velocity = away.normalized() * 9.0 + Vector3(0, 7, 0)
			hurt("Ouch! The %s got you." % enemy.look.name, hero)


# From further away one sees all of a big hero.
func show_size(bite: float) -> void:
	var swelling := create_tween().set_parallel().set_trans(Tween.TRANS_BACK).set_ease(Tween.EASE_OUT)
	for hero in players():
		swelling.tween_property(model_of(hero), "scale", Vector3.ONE * big, 0.35)
	player.zoom_by(bite * 4.0)


func make_link(color: Color) -> Node3D:
	var link := Node3D.new()
	if Settings.HERO.has("ride"):
		Looks.Rides.wagon(link, color, 0.0)
	else:
		Shapes.add(link, Shapes.ball(0.9), color, Vector3(0, 0.45, 0))
	add_child(link)
	return link


# Two wagons a train has from the start.
func behind_train(hero: Node3D) -> Vector3:
	return hero.global_position + model_of(hero).global_basis.z * 4.7


# Rises while the key is held, and sinks slowly.
func soar(hero: CharacterBody3D, delta: float) -> void:
	if lifts(hero, delta):
		hero.velocity.y = move_toward(hero.velocity.y, 5.5, 70.0 * delta)
	else:
		hero.velocity.y = maxf(hero.velocity.y, -3.0)
	var top: float = player.spawn_point.y + (3.0 if Settings.KIND == "race" else SKY_HIGH)
	if hero.global_position.y > top:
		hero.velocity.y = minf(hero.velocity.y, 0.0)


# One sees more of where the hero runs to.
func _look_ahead(delta: float) -> void:
	var way := player.velocity.rotated(Vector3.UP, -player.yaw) * (0.22 if heroes.size() == 1 else 0.0)
	player.camera.h_offset = lerpf(player.camera.h_offset, way.x, minf(2.5 * delta, 1.0))
	player.camera.v_offset = lerpf(player.camera.v_offset, -way.z * (1.2 if way.z > 0.0 else 0.4), minf(2.5 * delta, 1.0))


# Whoever finds nothing for a while sees an arrow to what is nearest.
func _point_ahead() -> void:
	var nearest: Node3D = null
	for one: Node3D in enemies if Settings.KIND == "shoot" else items:
		if nearest == null or one.position.distance_to(player.position) < nearest.position.distance_to(player.position):
			nearest = one
	var way := (nearest.position - player.position) * Vector3(1, 0, 1) if nearest else Vector3.ZERO
	arrow.visible = time - found_at > 5.0 and tasks.is_empty() and way.length() > 8.0
	arrow.position = player.position + way.normalized() * (2.0 + 0.3 * sin(time * 8.0)) + Vector3(0, 0.25, 0)
	arrow.rotation.y = atan2(-way.x, -way.z)


# A dark spot right below a hero, so that jumps are easy to aim.
func _show_landing(hero: CharacterBody3D) -> void:
	var from := hero.global_position + Vector3(0, 0.5, 0)
	var ray := PhysicsRayQueryParameters3D.create(from, from + Vector3.DOWN * 20.0, 1, [player.get_rid()])
	var hit := get_world_3d().direct_space_state.intersect_ray(ray)
	if hit:
		hero.get_meta("shadow").global_position = Vector3(hit.position) + Vector3(0, 0.03, 0)


# Until the first key nobody comes, and the hero waves at whoever plays.
func _hold_still() -> void:
	for enemy: Enemy in enemies + runners():
		enemy.goal = enemy.position
	if Settings.KIND != "race":
		for who: Node3D in [player, second.body] if second else [player]:
			model_of(who).rotation.y = player.yaw + PI
			(model_of(who).get_node("RightArm") as Node3D).rotation.x = 2.7 + 0.4 * sin(Time.get_ticks_msec() * 0.012)


# Friends go left and right of the hero, each pair a step further behind, also over a gap.
func _friend_place(i: int) -> Vector3:
	var row := i / 2 + 1.0
	var side := -1.0 if i % 2 else 1.0
	var facing := picture.global_basis.orthonormalized()
	var off := (facing.x * side * 1.7 + facing.z * 0.9) * row
	# Nobody hides the hero from whoever looks on.
	var seen := off.rotated(Vector3.UP, -player.yaw)
	if seen.z > 0.3 and absf(seen.x) < 1.6:
		seen.x = 1.6 * (side if absf(seen.x) < 0.1 else signf(seen.x))
	return player.global_position + seen.rotated(Vector3.UP, player.yaw)


func is_free(from: Vector3, to: Vector3) -> bool:
	var up := Vector3(0, 0.6, 0)
	var ray := PhysicsRayQueryParameters3D.create(from + up, to + up, 1, [player.get_rid()])
	return get_world_3d().direct_space_state.intersect_ray(ray).is_empty()


func _lead(friend: Node3D, to: Vector3, delta: float) -> void:
	var way := to - friend.global_position
	friend.global_position += way * minf(5.0 * delta, 1.0)
	if way.length() > 0.3:
		var model := model_of(friend)
		model.rotation.y = lerp_angle(model.rotation.y, atan2(-way.x, -way.z), minf(8.0 * delta, 1.0))
		Looks.step(model, time * 10.0)


func _cheer() -> void:
	if heroes.size() > 1:
		_stand_together()
	var closer := create_tween().set_trans(Tween.TRANS_SINE).set_parallel()
	closer.tween_property(player.spring_arm, "spring_length", 6.5 * maxf(big, 1.0), 1.0)
	closer.tween_property(player.spring_arm, "rotation:x", -_low(0.25), 1.0)
	closer.tween_property(player.camera, "v_offset", 1.3 * maxf(big, 1.0), 1.0)
	closer.tween_property(player.camera, "h_offset", 0.0, 1.0)
	for enemy in enemies:
		enemy.keep_off(player.global_position, 4.0)
		enemy.goal = enemy.position + (enemy.position - player.global_position) * 2.0
	Effects.party(player)
	_dance_round(each(finds).slice(0, 9))
	for hero in heroes:
		var model := model_of(hero)
		model.rotation.y = player.yaw + PI
		var dance := create_tween().set_loops(40)
		dance.tween_property(model, "position:y", 0.7, 0.22).set_ease(Tween.EASE_OUT).set_trans(Tween.TRANS_QUAD)
		dance.tween_property(model, "position:y", 0.0, 0.22).set_ease(Tween.EASE_IN).set_trans(Tween.TRANS_QUAD)


# Side by side, where the first of the two has come, so that one sees both.
func _stand_together() -> void:
	var at: Vector3 = (second.body if is_ahead(second.body) else player).global_position
	var aside := Vector3.RIGHT.rotated(Vector3.UP, player.yaw) * (1.5 if Settings.KIND == "race" else 0.85 * maxf(big, 1.0))
	player.global_position = at + aside
	second.body.global_position = at - aside
	player.camera_pivot.position = Vector3.UP * 1.6 - aside
	player.camera_pivot.create_tween().tween_property(player.camera_pivot, "scale", Vector3.ONE, 1.0)


# From so low one looks at the hero from close by. In a maze the walls would be in the way.
func _low(height: float) -> float:
	return 0.95 if Settings.KIND == "maze" else height


# What one has found dances round the hero.
func _dance_round(things: Array[Dictionary]) -> void:
	var ring := Node3D.new()
	player.add_child(ring)
	for i in things.size():
		if things.size() < 3 or things[i].has("deed"):
			continue
		var thing := Waiting.picture_of(things[i])
		thing.position += Vector3(0, 1.0, 2.3).rotated(Vector3.UP, i * TAU / things.size())
		ring.add_child(thing)
	ring.create_tween().set_trans(Tween.TRANS_BACK).set_ease(Tween.EASE_OUT).tween_property(ring, "scale", Vector3.ONE * maxf(big, 1.0), 0.8).from(Vector3.ONE * 0.01)
	ring.create_tween().set_loops().tween_property(ring, "rotation:y", TAU, 7.0).from(0.0)


# A stand for each thing that is to be brought to somebody, in a row before the start.
func add_stalls() -> void:
	var signs := brought()
	for i in signs.size():
		var at := Vector3((i - (signs.size() - 1) / 2.0) * 2.8, 0, -4.8)
		add_built("stand", at)
		for x in [-0.6, 0.0, 0.6]:
			var thing := Waiting.picture_of(signs[i])
			thing.scale *= 0.55
			thing.position += at + Vector3(x, 1.45, 0.1)
			add_child(thing)
		stalls.append({"at": at, "sign": signs[i]})


# On the hero's head, one upon the other.
func show_load() -> void:
	if load_shown:
		load_shown.queue_free()
	load_shown = Node3D.new()
	load_shown.position.y = 2.75
	for i in carried.size():
		var thing := Waiting.picture_of(carried[i])
		thing.scale *= 0.6
		thing.position.y += i * 0.55
		load_shown.add_child(thing)
	picture.add_child(load_shown)


# Where somebody goes who needs more than one thing.
func another_place(home: Vector3) -> Vector3:
	return home


func add_item(look: Dictionary, at: Vector3) -> void:
	if look.has("deed"):
		var waiting := Waiting.new()
		waiting.look = look
		# It stands where other things float.
		waiting.position = at - Vector3(0, 1.1, 0)
		waiting.set_meta("moves", true)
		waiting.add_to_group("waiting")
		add_child(waiting)
		items.append(waiting)
		return
	var item: Node3D
	if runs_off(look):
		item = Enemy.new()
		item.look = look
		item.speed = 2.4
		at.y = 0.0
	elif look.shape == "friend":
		item = Node3D.new()
		var friend := Looks.make(look)
		friend.scale = Vector3.ONE * 0.55
		friend.position.y = -0.9
		item.add_child(friend)
	else:
		item = Things.item(look.shape, Color(str(look.color)))
		Shapes.join(item)
	item.position = at
	item.rotation.y = items.size() * 0.5
	item.scale = Vector3.ONE * float(look.get("size", 1.0)) * (0.6 if item is Enemy else 1.0)
	item.set_meta("color", Color(str(look.color)))
	item.set_meta("moves", true)
	add_child(item)
	items.append(item)


# To be read from afar, also behind a block.
func write_on(item: Node3D, text: String) -> void:
	var label := Label3D.new()
	label.text = text
	label.font_size = 220
	label.outline_size = 60
	label.outline_modulate = Hud.INK
	label.pixel_size = 0.018 if Settings.KIND == "race" else 0.013
	label.billboard = BaseMaterial3D.BILLBOARD_ENABLED
	label.no_depth_test = true
	label.position.y = 1.9
	item.add_child(label)


func runners() -> Array:
	return items.filter(func(item: Node3D) -> bool: return item is Enemy)


func add_enemy(look: Dictionary, at: Vector3) -> Enemy:
	var enemy := Enemy.new()
	enemy.look = unlike_hero(look)
	# Who is after somebody that flies has wings, too.
	if flies and Settings.KIND != "jump":
		enemy.flies = true
		if not swims and not look.has("ride"):
			enemy.look = enemy.look.merged({"extra": "%s wings" % look.get("extra", "")}, true)
	enemy.scale = Vector3.ONE * size_of(look)
	enemy.speed = 3.6 * Settings.ENEMY_SPEED * (1.0 + 0.12 * (level - 1))
	enemy.position = at
	enemy.set_meta("moves", true)
	add_child(enemy)
	if look.has("weapon"):
		_hold_weapon(enemy.model, enemy.look, look.weapon)
	enemies.append(enemy)
	return enemy


func call_out(text: String, who: Node3D = player) -> void:
	Effects.tell(who, Vector3.UP * 2.8 * (big if who == player else 1.0), text)


func burst(enemy: Enemy) -> void:
	Effects.sparkle(self, enemy.position + Vector3.UP * enemy.scale.y, Color(str(enemy.look.color)))


func chase(boss: Enemy, delta: float) -> void:
	boss.goal = player.global_position if delta > 0.0 else boss.position
	boss.speed = 2.8 * Settings.ENEMY_SPEED


# A solid block with a lighter top; it stands on `at`.
func add_block(size: Vector3, at: Vector3, color: Color, body: PhysicsBody3D = StaticBody3D.new()) -> PhysicsBody3D:
	var shape := CollisionShape3D.new()
	shape.shape = BoxShape3D.new()
	shape.shape.size = size
	body.add_child(shape)
	var top := minf(0.3, size.y / 2.0)
	Shapes.add(body, Shapes.box(size.x - 0.12, size.y - top, size.z - 0.12), color.darkened(0.3), Vector3(0, -top / 2.0, 0))
	Shapes.add(body, Shapes.box(size.x, top, size.z), color, Vector3(0, (size.y - top) / 2.0, 0))
	body.position = at + Vector3(0, size.y / 2.0, 0)
	add_child(body)
	return body


# How far from the middle grass grows, and where.
func meadow() -> float:
	return 30.0


func is_bare(_at: Vector3) -> bool:
	return true


# Looks down on the hero from `height` radians and `distance` metres. It comes from close by, so that one
# sees who one is.
func set_camera(height: float, distance: float) -> void:
	player.pitch = -height
	player.rotate_camera(Vector2.ZERO)
	var arm: SpringArm3D = player.get_node("CameraPivot/SpringArm")
	arm.spring_length = 4.6
	player.camera.v_offset = -0.45
	arm.rotation.x = -_low(0.3)
	var back := arm.create_tween().set_trans(Tween.TRANS_SINE).set_parallel()
	back.tween_property(arm, "spring_length", distance * Settings.VIEW, 1.5).set_delay(1.0)
	back.tween_property(arm, "rotation:x", -height, 1.5).set_delay(1.0)


func add_built(what: String, at: Vector3) -> void:
	var thing := Built.new()
	thing.build(what)
	thing.position = at
	add_child(thing)


func add_scenery(at: Vector3, number: int) -> void:
	for i in int(Settings.TREES + fmod(number * 0.618, 0.99)):
		var thing := Things.scenery(Settings.WORLD, number + i, Settings.LEAVES)
		thing.position = at + (Vector3(1.3, 0, 0).rotated(Vector3.UP, number + i * 2.1) if i > 0 else Vector3.ZERO)
		add_child(thing)
