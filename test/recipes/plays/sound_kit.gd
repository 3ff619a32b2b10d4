extends "res://play.gd"


func play() -> void:
	var kit := add("sound_kit")
	var hud := add("score_hud")
	var health := add("health")
	await seconds(1.2)
	check("the song plays", kit.band.playing and kit.band.stream.get_length() > 5)
	check("quiet while nothing happens", heard(kit), "")
	hud.add_coins(3)
	check("coin", heard(kit), "coin")
	hud.spend(1)
	check("buy", heard(kit), "buy")
	health.take_damage(5)
	check("hurt", heard(kit), "hurt")
	await hold("move_up", 0.3)
	check("step", heard(kit), "step")
	await hold("jump")
	check("jump", heard(kit), "jump")
	kit.music = ""
	await frames(2)
	check("no song", kit.band.playing, false)


# The sound that was played last.
func heard(kit: Node) -> String:
	var name: Variant = kit.sounds.find_key(kit.players[kit.turn].stream)
	return name if name else ""
