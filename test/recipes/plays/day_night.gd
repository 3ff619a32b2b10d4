extends "res://play.gd"


func play() -> void:
	var lamp := OmniLight3D.new()
	lamp.position = Vector3(2, 2, -4)
	lamp.add_to_group("night_light")
	level.add_child(lamp)
	var cycle := add("day_night", {"start_hour": 17.5, "day_length": 48.0})
	await seconds(0.5)
	await picture("evening")
	check("lamp by day", lamp.visible, false)
	var sun: DirectionalLight3D = main.get_node("Sun")
	check("sun by day", sun.light_energy > 0.6)
	await seconds(1)
	check("night", cycle.is_night() and lamp.visible)
	cycle.hour = 0.0
	await seconds(0.3)
	await picture("night")
	check("moon", sun.light_energy < 0.3)
	cycle.hour = 8.0
	await seconds(0.3)
	await picture("morning")
	cycle.hour = 12.0
	await seconds(0.3)
	await picture("noon")
	cycle.free()

	# A game that is dark already, such as one by moonlight.
	var air: Environment = main.get_node("WorldEnvironment").environment
	air.sky.sky_material.sky_top_color = Color(0.01, 0.02, 0.08)
	air.ambient_light_color = Color(0.4, 0.45, 0.8)
	air.ambient_light_sky_contribution = 0.0
	await picture("dark game")
	add("day_night", {"start_hour": 0.0})
	await seconds(0.3)
	await picture("dark game by night")
	var sky_now: Color = air.sky.sky_material.sky_top_color * air.background_energy_multiplier
	check("night makes no dark game brighter", [air.ambient_light_color.v <= 0.81, sky_now.v <= 0.081], [true, true])
