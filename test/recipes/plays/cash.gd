extends "res://play.gd"


func play() -> void:
	var cash := add("cash", {"start_coins": 10, "save_key": "a/b"})
	check("first coins", cash.coins, 10)
	cash.add_coins(20)
	check("pays", cash.spend(25) and not cash.spend(6))
	await frames(2)
	await picture()
	cash.free()
	cash = add("cash", {"start_coins": 10, "save_key": "a/b"})
	check("kept", cash.coins, 5)
	cash.reset_save()
	check("anew", cash.coins, 10)
