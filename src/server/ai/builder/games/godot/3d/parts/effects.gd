extends RefCounted
# Sky, ground, weather, sparkles and confetti.

const Shapes := preload("res://parts/shapes.gd")
const Things := preload("res://parts/things.gd")

# Lava in the cracks of a volcano, and sunlight on the bottom of the sea.
const GLOW := {"lava": Color(1.0, 0.4, 0.1), "water": Color(0.2, 0.42, 0.42)}


static func paint_world(main: Node, sky: Color, ground: Color, kind: String) -> void:
	var daylight := clampf(sky.get_luminance() * 2.2, 0.0, 1.0)
	var horizon := sky.lerp(Color.WHITE, 0.5 if sky.get_luminance() > 0.25 else 0.12)
	var world := main.get_node_or_null("WorldEnvironment") as WorldEnvironment
	if world and world.environment.sky:
		var paint := world.environment.sky.sky_material as ProceduralSkyMaterial
		paint.sky_top_color = sky
		paint.sky_horizon_color = horizon
		paint.ground_horizon_color = horizon
		paint.ground_bottom_color = ground
		world.environment.ambient_light_source = Environment.AMBIENT_SOURCE_COLOR
		world.environment.ambient_light_color = sky.lerp(Color.WHITE, lerpf(0.45, 0.8, daylight))
		world.environment.ambient_light_energy = lerpf(0.3, 0.36, daylight)
	var sun := main.get_node_or_null("Sun") as DirectionalLight3D
	if sun:
		sun.light_energy = lerpf(0.2, 0.46, daylight)
		# In the evening all is a little golden.
		sun.light_color = Color(1.0, 0.93, 0.82) if sky.r > sky.b else Color(1.0, 0.98, 0.92)
		# One shadow map that reaches as far as one looks.
		sun.directional_shadow_mode = DirectionalLight3D.SHADOW_ORTHOGONAL
		sun.directional_shadow_max_distance = 45.0
		sun.rotation_degrees = Vector3(randf_range(-65, -38), randf_range(-70, 70), 0)
	var floor_mesh := main.get_node_or_null("Baseplate/Mesh") as MeshInstance3D
	if floor_mesh:
		var paint := ShaderMaterial.new()
		paint.shader = preload("res://parts/ground.gdshader")
		paint.set_shader_parameter("color", calm(ground))
		paint.set_shader_parameter("horizon", horizon.lerp(ground, 0.35))
		paint.set_shader_parameter("glow", GLOW.get(kind, Color.BLACK))
		floor_mesh.material_override = paint
	_add_horizon(main, horizon, calm(ground), kind)


# For games that bring all but the land themselves; so far from the middle grass begins.
static func make_land(main: Node, from: float, kind := "meadow") -> void:
	var ground := Color(0.35, 0.33, 0.5) if kind == "space" else Color(0.42, 0.66, 0.32)
	paint_world(main, Color(0.1, 0.09, 0.25) if kind == "space" else Color(0.36, 0.68, 0.94), ground, kind)
	if kind == "space":
		# In the rooms it is as bright as by day.
		_add_stars((main.get_node("WorldEnvironment") as WorldEnvironment).environment.sky)
		(main.get_node("WorldEnvironment") as WorldEnvironment).environment.ambient_light_energy = 0.5
		(main.get_node("Sun") as DirectionalLight3D).light_energy = 0.5
	strew(main, ground, kind, 60.0, func(at: Vector3) -> bool: return maxf(absf(at.x), absf(at.z)) > from)
	var woods := Node3D.new()
	for i in 44:
		var tree := Things.scenery(kind, i, Color(0.3, 0.7, 0.32))
		tree.position = Vector3(0, 0, 58 + i * 7 % 5 * 5).rotated(Vector3.UP, i * TAU / 44.0)
		woods.add_child(tree)
	Shapes.join(woods)
	main.add_child(woods)
	hide_pad(main, 0.0)


# The hero starts on bare ground.
static func hide_pad(main: Node, height: float) -> void:
	var pad := main.get_node_or_null("SpawnLocation") as Node3D
	if pad:
		pad.hide()
		pad.position.y = height - 0.25


# Hills all round, clouds by day, and a planet where one is in space.
static func _add_horizon(main: Node, horizon: Color, ground: Color, kind: String) -> void:
	var land := Node3D.new()
	land.name = "Horizon"
	for i in 17:
		var at := Vector3(0, -3, 190 + i % 3 * 25).rotated(Vector3.UP, i * TAU / 17.0)
		var high := 24.0 + i * 7 % 5 * 6.0
		var color := ground.lerp(horizon, 0.4 + i % 3 * 0.12)
		match kind:
			"snow", "lava":
				Shapes.add(land, Shapes.cone(48, high * 1.5, 6, 7), color, at + Vector3(0, high * 0.75, 0), Vector3(0, i * 40, 0))
				Shapes.add(land, Shapes.cone(18, high * 0.45, 5, 7), Color.WHITE if kind == "snow" else Color(1.0, 0.45, 0.15), at + Vector3(0, high * 1.29, 0), Vector3(0, i * 40, 0))
			_:
				Shapes.add(land, Shapes.egg(110, high * 2.0, 60), color, at, Vector3(0, rad_to_deg(i * TAU / 17.0), 0))
		var puff := Vector3(0, 34 + i * 5 % 3 * 12, 150).rotated(Vector3.UP, i * TAU / 17.0 + 0.2)
		if horizon.get_luminance() > 0.45 and i % 2 == 0 and kind != "water":
			for k in 3:
				Shapes.add(land, Shapes.egg(22 - absf(k - 1.0) * 7, 9 - absf(k - 1.0) * 3, 9), Color.WHITE, puff + Vector3((k - 1) * 11, 0, 0).rotated(Vector3.UP, i * TAU / 17.0))
	if kind == "space":
		Shapes.add(land, Shapes.ball(46), Color(0.95, 0.6, 0.4), Vector3(-80, 62, -190))
		Shapes.add(land, Shapes.ring(30, 40), Color(0.95, 0.85, 0.6), Vector3(-80, 62, -190), Vector3(24, 0, 14))
	Shapes.join(land)
	(land.get_child(0) as MeshInstance3D).cast_shadow = GeometryInstance3D.SHADOW_CASTING_SETTING_OFF
	main.add_child(land)


# Grass and flowers, or what lies about there, wherever `is_bare` allows it.
static func strew(parent: Node3D, ground: Color, kind: String, reach: float, is_bare: Callable) -> void:
	var tuft := Node3D.new()
	for i in 4:
		if kind in ["snow", "space", "lava", "candy"]:
			Shapes.add(tuft, Shapes.egg(0.9 - i * 0.18, 0.4, 0.7 - i * 0.1), Color.WHITE, Vector3(i * 0.32, 0, i % 2 * 0.3))
		else:
			var blade := Shapes.cut_out(PackedVector2Array([Vector2(-0.1, 0), Vector2(0, 0.55), Vector2(0.1, 0)]), 0.04)
			Shapes.add(tuft, blade, Color.WHITE, Vector3.ZERO, Vector3(24, i * 95, 0))
	var blossom := Node3D.new()
	Shapes.add(blossom, Shapes.cone(0.06, 0.1, 0.19, 6), Color.WHITE, Vector3(0, 0.3, 0))
	Shapes.add(blossom, Shapes.cone(0.08, 0.06, 0.06, 5), Color(1.0, 0.9, 0.5), Vector3(0, 0.37, 0))
	for part: Node3D in [tuft, blossom]:
		Shapes.join(part)
		var many := MultiMesh.new()
		many.transform_format = MultiMesh.TRANSFORM_3D
		many.use_colors = true
		many.mesh = (part.get_child(0) as MeshInstance3D).mesh
		var places: Array[Vector3] = []
		for i in int(reach * (5.0 if part == tuft else 3.0)):
			var at := Vector3(randf_range(-reach, reach), 0, randf_range(-reach, reach))
			if is_bare.call(at):
				places.append(at)
		many.instance_count = places.size()
		for i in places.size():
			many.set_instance_transform(i, Transform3D(Basis(Vector3.UP, i).scaled(Vector3.ONE * (0.7 + i % 5 * 0.15)), places[i]))
			var petal := Color.from_hsv(fmod(0.83 + i % 4 * 0.11, 1.0), 0.45 if i % 3 else 0.0, 1.0)
			many.set_instance_color(i, calm(ground).darkened(0.12 + i % 3 * 0.06) if part == tuft else petal)
		var all := MultiMeshInstance3D.new()
		all.multimesh = many
		all.material_override = Shapes.paint(Color.WHITE)
		all.material_override.vertex_color_use_as_albedo = true
		all.material_override.vertex_color_is_srgb = true
		all.cast_shadow = GeometryInstance3D.SHADOW_CASTING_SETTING_OFF
		parent.add_child(all)
		part.free()


# Sunlight makes snow and sand dazzle, and what lies on them must be seen.
static func calm(ground: Color) -> Color:
	return ground.darkened(clampf((ground.get_luminance() - 0.5) * 0.8, 0.0, 0.4))


# The night is dark everywhere, and the hero carries a lamp.
static func make_night(main: Node, player: Node3D) -> void:
	var moon := main.get_node_or_null("Sun") as DirectionalLight3D
	if moon:
		moon.light_energy = 0.16
		moon.light_color = Color(0.6, 0.72, 1.0)
	var world := main.get_node_or_null("WorldEnvironment") as WorldEnvironment
	if world:
		world.environment.ambient_light_energy = 0.24
		_add_stars(world.environment.sky)
	var lamp := OmniLight3D.new()
	lamp.light_color = Color(1.0, 0.85, 0.6)
	lamp.light_energy = 1.6
	lamp.omni_range = 11.0
	lamp.position = Vector3(0, 3.2, 0)
	player.add_child(lamp)


# At the bottom of the sea there is water all round, and bubbles rise.
static func make_sea(main: Node, player: Node3D, sky: Color) -> void:
	var world := main.get_node_or_null("WorldEnvironment") as WorldEnvironment
	if world:
		world.environment.fog_enabled = true
		world.environment.fog_light_color = sky.lerp(Color(0.25, 0.75, 0.85), 0.3)
		world.environment.fog_density = 0.015
		world.environment.ambient_light_color = sky.lightened(0.6)
		world.environment.ambient_light_energy = 0.6
	var bubbles := _particles(Color(0.85, 0.97, 1.0, 0.55), 70, 6.0)
	bubbles.mesh = Shapes.ball(0.22)
	bubbles.emission_shape = CPUParticles3D.EMISSION_SHAPE_BOX
	bubbles.emission_box_extents = Vector3(18, 0.5, 16)
	bubbles.position = Vector3(0, 0, -5)
	bubbles.direction = Vector3.UP
	bubbles.gravity = Vector3.ZERO
	bubbles.initial_velocity_min = 1.0
	bubbles.initial_velocity_max = 2.2
	bubbles.scale_amount_min = 0.4
	bubbles.preprocess = 6.0
	bubbles.local_coords = false
	player.add_child(bubbles)


static func _add_stars(sky: Sky) -> void:
	var paint := sky.sky_material as ProceduralSkyMaterial if sky else null
	if not paint:
		return
	var stars := Image.create(2048, 1024, false, Image.FORMAT_RGB8)
	var chance := RandomNumberGenerator.new()
	chance.seed = 7
	for i in 700:
		# Most of them stand where one looks: not far above the horizon.
		var at := Vector2i(chance.randi() % 2046, 506 - int(420 * pow(chance.randf(), 2.0)))
		stars.fill_rect(Rect2i(at, Vector2i.ONE * (2 if i % 5 == 0 else 1)), Color.WHITE.darkened(i % 4 * 0.15))
	paint.sky_cover = ImageTexture.create_from_image(stars)


static func make_weather(player: Node3D, kind: String) -> void:
	if kind != "snow" and kind != "rain":
		return
	var flakes := _particles(Color.WHITE if kind == "snow" else Color(0.6, 0.78, 1.0), 300, 3.5)
	flakes.mesh = Shapes.ball(0.1) if kind == "snow" else Shapes.box(0.03, 0.6, 0.03)
	flakes.emission_shape = CPUParticles3D.EMISSION_SHAPE_BOX
	flakes.emission_box_extents = Vector3(20, 0.5, 20)
	flakes.position = Vector3(0, 12, -4)
	flakes.gravity = Vector3(0, -1.0 if kind == "snow" else -18.0, 0)
	flakes.initial_velocity_max = 2.0
	flakes.preprocess = 3.0
	player.add_child(flakes)


static func sparkle(parent: Node3D, at: Vector3, color: Color) -> void:
	_burst(parent, at, color, 14)


static func hearts(parent: Node3D, at: Vector3) -> void:
	var bits := _burst(parent, at, Color(1.0, 0.35, 0.5), 8)
	bits.mesh = Shapes.cut_out(Shapes.heart_outline(0.5), 0.12)
	bits.gravity = Vector3(0, -2, 0)
	bits.initial_velocity_max = 3.5


# Confetti falls as long as the card is there, and fireworks go off behind the hero.
static func party(player: Node3D) -> void:
	var rockets := player.create_tween().set_loops(20)
	for color: Color in [Color.GOLD, Color.HOT_PINK, Color.TURQUOISE, Color.LIME_GREEN]:
		var rain := _particles(color, 30, 4.0)
		rain.emission_shape = CPUParticles3D.EMISSION_SHAPE_BOX
		rain.emission_box_extents = Vector3(7, 0.5, 5)
		rain.position.y = 7.0
		rain.gravity = Vector3(0, -2.5, 0)
		rain.particle_flag_rotate_y = true
		player.add_child(rain)
		rockets.tween_callback(func() -> void:
			var turn := player.get("yaw") as float
			_burst(player, Vector3(randf_range(-6, 6), randf_range(2, 5), -4).rotated(Vector3.UP, turn), color, 30))
		rockets.tween_interval(0.45)


# A short word that rises and is gone.
static func tell(parent: Node3D, at: Vector3, text: String) -> void:
	var word := Label3D.new()
	word.text = text
	word.billboard = BaseMaterial3D.BILLBOARD_ENABLED
	word.no_depth_test = true
	word.font_size = 150
	word.outline_size = 44
	word.modulate = Color(1.0, 0.88, 0.35)
	word.position = at
	parent.add_child(word)
	var rise := word.create_tween()
	rise.tween_property(word, "position:y", at.y + 2.0, 0.8).set_ease(Tween.EASE_OUT).set_trans(Tween.TRANS_QUAD)
	rise.tween_callback(word.queue_free)


static func _burst(parent: Node3D, at: Vector3, color: Color, amount: int) -> CPUParticles3D:
	var bits := _particles(color, amount, 1.1)
	bits.one_shot = true
	bits.explosiveness = 1.0
	bits.position = at
	bits.direction = Vector3.UP
	bits.spread = 70.0
	bits.initial_velocity_min = 3.0
	bits.initial_velocity_max = 7.0
	bits.gravity = Vector3(0, -12, 0)
	bits.finished.connect(bits.queue_free)
	parent.add_child(bits)
	return bits


static func _particles(color: Color, amount: int, lifetime: float) -> CPUParticles3D:
	var bits := CPUParticles3D.new()
	bits.mesh = Shapes.box(0.16, 0.16, 0.16)
	bits.material_override = Shapes.paint(color, 0.5)
	bits.amount = amount
	bits.lifetime = lifetime
	bits.cast_shadow = GeometryInstance3D.SHADOW_CASTING_SETTING_OFF
	return bits
