extends "res://play.gd"


func play() -> void:
	var bag := add("inventory", {"names": {"seed": "Carrot Seeds"}})
	await frames(2)
	await click(button("BAG"))
	check("nothing yet", screen_text().contains("(empty)"))
	bag.add("seed", 3)
	bag.add("old_key")
	check("takes", bag.remove("seed", 2) and not bag.remove("seed", 2))
	await frames(2)
	await picture()
	check("list", screen_text().contains("Carrot Seeds x1\nOld Key x1"))
	bag.free()
	bag = add("inventory")
	check("kept", [bag.count("seed"), bag.count("old_key"), bag.count("cat")], [1, 1, 0])
