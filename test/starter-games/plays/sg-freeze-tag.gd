extends "res://card.gd"


func play() -> void:
	var game := level.get_child(0)
	await seconds(0.7)
	await picture("start")
	game.bot_speed = 0.1
	await seconds(3.5)
	await picture("later")
	var taggers: Array = game.members.filter(func(member) -> bool: return member.is_it)
	var friend: Variant = game.members.filter(func(member) -> bool: return not member.is_it and not member.is_player and not member.is_frozen)[0]
	var place: Vector3 = friend.body.global_position
	for i in 240:
		if friend.is_frozen:
			break
		taggers[0].body.global_position = place + Vector3(0.8, 0, 0)
		await frames(1)
	check("a friend is ice", friend.is_frozen)
	place = friend.body.global_position
	for i in taggers.size():
		taggers[i].body.global_position = -place + Vector3(2.5 * i, 0.2, 0)
	player.global_position = place + Vector3(-2.5, 0, 1)
	await frames(4)
	await card(place + Vector3(-1.5, 3, 6.5), place + Vector3(0, 1, 0))
	for i in 240:
		if not friend.is_frozen:
			break
		player.global_position = friend.body.global_position + Vector3(-0.9, 0, 0)
		await frames(1)
	check("and free again", friend.is_frozen, false)
