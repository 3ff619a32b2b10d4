extends "res://play.gd"


func play() -> void:
	var cash := add("cash", {"save_key": "plot"})
	var plot := add("plot_claim", {}, Vector3(0, 0, -13))
	var other := add("plot_claim", {"plot_id": "plot2"}, Vector3(18, 0, -13))
	await walk_to(Vector3(0, 0, -5))
	await hold("interact")
	check("claimed", plot.claimed)
	cash.set_coins(55)
	await walk_to(plot.pad.global_position)
	await seconds(3)
	await picture()
	check("three buildings", plot.owned, ["dropper", "conveyor", "factory"] as Array[String])
	check("earns", cash.coins > 5)
	other.claim()
	check("one for each player", other.claimed, false)
	plot.free()
	plot = add("plot_claim", {}, Vector3(0, 0, -13))
	check("kept", [plot.claimed, plot.owned.size(), plot.models.size()], [true, 3, 3])
	plot.reset_plot()
	check("anew", plot.owned.size(), 0)
