extends "res://play.gd"
# Nobody gets round the gate. Whoever has everything has won, and can start again; until then what was
# bought is there at each play.

var cash: Node:
	get:
		return get_tree().get_first_node_in_group("cash")


func play() -> void:
	check("the first visit", state(), [0, "Bag 0/10", 1.0])
	await walk_to(Vector3(70, 0, -40), 1, 15)
	check("no way round the gate", await walk_to(Vector3(70, 0, -70), 1, 8), false)
	await walk_to(Vector3(0, 0, -40), 1, 15)
	cash.add_coins(815)
	buy(["speed", "bigger", "huge", "mega"])
	check("through the gate", await walk_to(Vector3(0, 0, -70), 1, 15))
	check("won", screen_text().contains("You did it!"))
	await click(button("Start again"))
	await frames(10)
	check("started again", state(), [0, "Bag 0/10", 1.0])

	cash.add_coins(70)
	buy(["speed", "bigger"])
	get_tree().reload_current_scene()
	await frames(10)
	check("the next visit", state(), [5, "Bag 0/25", 1.5])


func buy(things: Array[String]) -> void:
	for layer in main.find_children("*", "CanvasLayer", true, false):
		if layer.has_method("buy"):
			for thing in things:
				check("buys " + thing, layer.buy(thing))


func state() -> Array:
	var bag := RegEx.create_from_string("Bag .*").search(screen_text())
	return [cash.coins, bag.get_string(), player.speed_multiplier]
