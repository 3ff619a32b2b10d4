extends RefCounted
# Sky, ground, weather, sparkles and confetti.

const Shapes := preload("res://parts/shapes.gd")


static func paint_world(main: Node, sky: Color, ground: Color) -> void:
	var daylight := clampf(sky.get_luminance() * 2.2, 0.0, 1.0)
	var world := main.get_node_or_null("WorldEnvironment") as WorldEnvironment
	if world and world.environment.sky:
		var paint := world.environment.sky.sky_material as ProceduralSkyMaterial
		paint.sky_top_color = sky
		paint.sky_horizon_color = sky.lerp(Color.WHITE, 0.5 if sky.get_luminance() > 0.25 else 0.12)
		paint.ground_horizon_color = paint.sky_horizon_color
		paint.ground_bottom_color = ground
		world.environment.ambient_light_source = Environment.AMBIENT_SOURCE_COLOR
		world.environment.ambient_light_color = sky.lerp(Color.WHITE, lerpf(0.45, 0.7, daylight))
		world.environment.ambient_light_energy = lerpf(0.16, 0.3, daylight)
	var sun := main.get_node_or_null("Sun") as DirectionalLight3D
	if sun:
		sun.light_energy = lerpf(0.06, 0.55, daylight)
		# One shadow map that reaches as far as one looks.
		sun.directional_shadow_mode = DirectionalLight3D.SHADOW_ORTHOGONAL
		sun.directional_shadow_max_distance = 45.0
		sun.rotation_degrees = Vector3(randf_range(-65, -38), randf_range(-70, 70), 0)
	var floor_mesh := main.get_node_or_null("Baseplate/Mesh") as MeshInstance3D
	if floor_mesh:
		var grid := floor_mesh.mesh.surface_get_material(0) as ShaderMaterial
		if grid:
			grid.set_shader_parameter("base_color", calm(ground))
			grid.set_shader_parameter("line_color", calm(ground).darkened(0.08))


# Sunlight makes snow and sand dazzle, and what lies on them must be seen.
static func calm(ground: Color) -> Color:
	return ground.darkened(clampf((ground.get_luminance() - 0.5) * 0.8, 0.0, 0.4))


# The night is dark everywhere, and the hero carries a lamp.
static func make_night(main: Node, player: Node3D, ground: Color) -> void:
	var moon := main.get_node_or_null("Sun") as DirectionalLight3D
	if moon:
		moon.light_energy = 0.1
		moon.light_color = Color(0.6, 0.72, 1.0)
	var world := main.get_node_or_null("WorldEnvironment") as WorldEnvironment
	if world:
		world.environment.ambient_light_energy = 0.16
		_add_stars(world.environment.sky)
	var floor_mesh := main.get_node_or_null("Baseplate/Mesh") as MeshInstance3D
	var grid := floor_mesh.mesh.surface_get_material(0) as ShaderMaterial if floor_mesh else null
	if grid:
		grid.set_shader_parameter("base_color", ground.lerp(Color(0.05, 0.08, 0.2), 0.5))
		grid.set_shader_parameter("line_color", ground.lerp(Color(0.05, 0.08, 0.2), 0.6))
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
		world.environment.fog_light_color = sky.darkened(0.15)
		world.environment.fog_density = 0.024
		world.environment.ambient_light_color = sky.lightened(0.4)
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


static func confetti(player: Node3D) -> void:
	for color: Color in [Color.GOLD, Color.HOT_PINK, Color.TURQUOISE, Color.LIME_GREEN]:
		_burst(player, Vector3(0, 2.4, 0), color, 24)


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
