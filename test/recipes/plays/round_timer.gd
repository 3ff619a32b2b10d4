extends "res://play.gd"


func play() -> void:
	var timer := add("round_timer", {"intermission_seconds": 1.0, "round_seconds": 2.0})
	var told: Array[String] = []
	timer.round_started.connect(told.append.bind("start"))
	timer.round_ended.connect(told.append.bind("end"))
	await frames(5)
	check("break", screen_text(), "Next round in 1")
	await seconds(1)
	check("round", screen_text(), "Round: 0:02")
	await picture()
	await seconds(2)
	timer.end_round()
	check("one round over", told, ["start", "end"] as Array[String])
	await seconds(1)
	timer.end_round()
	check("ended by the game", told, ["start", "end", "start", "end"] as Array[String])
