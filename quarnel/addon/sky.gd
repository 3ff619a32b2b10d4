## The sun, the sky and the air of a Roblox place at an hour of its day.
extends RefCounted

static func light(world: Node3D, clock: float) -> void:
	var day := clampf(sin((clock - 6) / 12 * PI) * 1.6, 0, 1)
	var sun := DirectionalLight3D.new()
	sun.rotation = Vector3(deg_to_rad(-50), deg_to_rad(35), 0)
	sun.light_energy = 0.05 + 0.38 * day
	sun.shadow_enabled = true
	sun.directional_shadow_max_distance = 120
	world.add_child(sun)
	var air := Environment.new()
	air.background_mode = Environment.BG_SKY
	air.sky = Sky.new()
	var sky := ProceduralSkyMaterial.new()
	sky.sky_top_color = Color(0.02, 0.03, 0.1).lerp(Color(0.25, 0.5, 0.9), day)
	sky.sky_horizon_color = Color(0.05, 0.07, 0.16).lerp(Color(0.72, 0.84, 0.95), day)
	sky.ground_horizon_color = sky.sky_horizon_color
	sky.ground_bottom_color = sky.sky_horizon_color.darkened(0.3)
	air.sky.sky_material = sky
	air.ambient_light_source = Environment.AMBIENT_SOURCE_COLOR
	air.ambient_light_color = Color(0.35, 0.4, 0.55).lerp(Color(0.95, 0.95, 1), day)
	air.ambient_light_energy = 0.2 + 0.1 * day
	air.glow_enabled = true
	air.glow_bloom = 0.05
	var place := WorldEnvironment.new()
	place.environment = air
	world.add_child(place)
