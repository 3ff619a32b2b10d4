extends "res://play.gd"


func play() -> void:
	var health := add("health")
	var boss := add("boss", {}, Vector3(0, 0, -16))
	await seconds(2.4)
	await picture()
	await seconds(1.5)
	check("slams", health.health < 100)
	var told: Array[String] = []
	boss.phase_two.connect(told.append.bind("angry"))
	boss.defeated.connect(told.append.bind("defeated"))
	boss.take_hit(80)
	await picture("near", boss.global_position + Vector3.UP * 2, 7.0)
	player.global_position = boss.global_position + Vector3.UP * 6
	var hp: int = boss.hp
	await seconds(0.7)
	check("stomped", boss.hp, hp - 25)
	boss.take_hit(99)
	check("told", told, ["angry", "defeated"] as Array[String])
