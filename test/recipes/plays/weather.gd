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
