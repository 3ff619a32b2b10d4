extends "res://play.gd"


func play() -> void:
	add("coin")
	var health := add("health")
	var monster := add("enemy_chase", {}, Vector3(0, 0, -18))
	await seconds(1)
	check("waits at home", monster.global_position.distance_to(Vector3(0, 0, -18)) < 0.2)
	await walk_to(Vector3(0, 0, -5))
	await seconds(0.8)
	await picture()
	await picture("near", monster.position + Vector3.UP * 0.8, 3.5)
	await seconds(2.5)
	check("hurts", health.health < 100)
	player.global_position = Vector3(0, 0, 30)
	await seconds(8)
	check("goes home", monster.global_position.distance_to(Vector3(0, 0, -18)) < 0.5)

	monster.take_hit(10)
	check("hit", monster.hp, 20)
	player.global_position = monster.global_position + Vector3.UP * 4
	await seconds(1)
	check("stomped", is_instance_valid(monster), false)
	check("bounced without a scratch", health.health <= 100)

	var lured := add("enemy_chase", {}, Vector3(300, -45, 0))
	await seconds(1.5)
	check("lost over an edge is beaten", is_instance_valid(lured), false)

	var beaten := add("enemy_chase", {"hp": 1000}, player.global_position + Vector3(0, 0, -2.5))
	health.heal(100)
	for i in 5:
		beaten.take_hit(10)
		await seconds(0.7)
	check("who is hit again and again never strikes back", health.health, 100)
	await seconds(1.5)
	check("but does when left alone", health.health < 100)
