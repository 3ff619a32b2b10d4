extends "res://play.gd"


func play() -> void:
	var sun: DirectionalLight3D = main.get_node("Sun")
	var bright := sun.light_energy
	var weather := add("weather")
	for kind: String in ["rain", "snow", "fog", "storm"]:
		weather.set_weather(kind)
		await seconds(2.5)
		await picture(kind)
		check("dark in " + kind, sun.light_energy < bright * 0.9)
	var cycle := add("day_night", {"start_hour": 0.0})
	await seconds(0.5)
	await picture("stormy night")
	cycle.hour = 12.0
	weather.set_weather("clear")
	await seconds(2.5)
	check("bright again", snappedf(sun.light_energy, 0.05), bright)
	check("no fog left", main.get_node("WorldEnvironment").environment.fog_enabled, false)
	weather.free()

	var air: Environment = main.get_node("WorldEnvironment").environment
	air.fog_enabled = true
	air.fog_density = 0.03
	air.fog_light_color = Color.RED
	weather = add("weather", {"kind": "clear"})
	await seconds(2.5)
	check("the game's own fog stays", [air.fog_enabled, snappedf(air.fog_density, 0.001), air.fog_light_color], [true, 0.03, Color.RED])
	weather.set_weather("fog")
	await seconds(2.5)
	check("thicker weather comes over it", snappedf(air.fog_density, 0.001), 0.05)
	weather.free()
	check("and it comes back", [snappedf(air.fog_density, 0.001), air.fog_light_color], [0.03, Color.RED])
