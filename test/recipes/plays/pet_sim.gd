extends "res://play.gd"


func play() -> void:
	var game := add("pet_sim", {"seed_value": 4}, Vector3.ZERO)
	await seconds(0.5)
	await picture("start")
	player.global_position = game.stands[0].global_position + Vector3(0, 0.1, 2.2)
	await seconds(0.2)
	await click(button("HATCH: FREE (E)"))
	await seconds(1.3)
	check("the first egg is free", [game.pets.size(), game.followers.size()], [1, 1])
	await picture("hatched")
	await seconds(1.5)
	await hold("interact")
	check("the second is not", screen_text().contains("Need 10 coins: dig the coin piles!"))

	var heap: Node3D = game.heaps[3]
	player.global_position = heap.global_position + Vector3(0, 0.1, 1.5)
	await seconds(4)
	await picture("dig")
	await seconds(8)
	check("a big pile", screen_text().contains("Coins: 25"))
	check("an egg without odds", game._roll([0, 0, 0, 0, 0]).rarity, 0)
	for rarity in 5:
		var odds := [0, 0, 0, 0, 0]
		odds[rarity] = 1
		game._keep(game._roll(odds))
	game._refresh()
	check("the best three run along", game.power(), 20 + 9 + 4)
	await key(KEY_P)
	await seconds(0.8)
	await picture("pets")
	var count: int = game.pets.size()
	game.free()
	await frames(2)
	game = add("pet_sim", {}, Vector3.ZERO)
	await frames(3)
	check("saved", [game.pets.size(), game.power(), game.free_used], [count, 33, true])
