extends "res://play.gd"


func play() -> void:
	var board := add("leaderboard", {"lower_is_better": true, "title": "Fastest Times", "save_name": "../times"})
	check("first", board.submit(72.34), 1)
	check("faster", board.submit(61.0, "Sam"), 1)
	for i in 3:
		board.submit(80.0 + i)
	check("too slow", board.submit(99.0), 0)
	await click(button("TOP 5"))
	await picture()
	check("list", screen_text().contains("1.  Sam\n1:01.0\n2.  You\n1:12.3"))
	board.free()
	board = add("leaderboard", {"lower_is_better": true, "save_name": "../times"})
	check("kept", board.entries.size(), 5)
