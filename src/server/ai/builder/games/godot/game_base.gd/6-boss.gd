# The others are gone when the boss comes, and nothing falls any more.
func _call_boss() -> void:
	fights = true
	for other: Node in Array(enemies) + falling:
		other.queue_free()
	enemies.clear()
	falling.clear()
	player.spawn_point = player.position
	for look in comers(true):
		var boss := look.merged({"size": maxf(look.get("size", 1.0), 1.6)}, true)
		add_enemy(boss, _place_from(player.position, 9.0)).set_meta("strength", BOSS_HITS)
	stunned = 3.0
	charge = _add_charge(_place_from(player.position, 5.0))
	sounds.play("ready")
	hud.show_hearts(hearts)
	hud.say("Here comes the %s! Catch the stars, they hit it." % enemies[0].look.name, 4.0)


func _fight(delta: float) -> void:
	stunned -= delta
	catches = stunned <= 0.0
	if enemies.is_empty():
		win("%s You beat the %s, too!" % [prize, names(kinds(true))])
		return
	hud.clock.text = "%s: %s" % [capital(enemies[0].look.name), times(enemies[0].get_meta("strength"), "hit")]
	for boss: Node in enemies:
		chase(boss, delta if catches else 0.0)
	if charge.is_queued_for_deletion():
		_throw_charge()
		charge = _add_charge(_place_from(player.position, 5.0))


# What was caught flies to the boss.
func _throw_charge() -> void:
	var star: Variant = _add_charge(player.position)
	items.erase(star)
	var way := create_tween()
	way.tween_property(star, "position", enemies[0].position, 0.3)
	way.tween_callback(star.queue_free)
	way.tween_callback(func() -> void:
		if enemies:
			strike(enemies[0]))


func _add_charge(at: Variant) -> Variant:
	add_item(CHARGE, at + LYING)
	return items[-1]


# Some strides away, and not beside the boss.
func _place_from(here: Variant, strides: float) -> Variant:
	var best: Variant = here
	var least := INF
	for attempt in 16:
		var at: Variant = another_place(here)
		var off := absf(at.distance_to(here) / STRIDE - strides)
		for boss: Node in enemies:
			off += maxf(0.0, 5.0 - at.distance_to(boss.position) / STRIDE)
		if off < least:
			least = off
			best = at
	return best


# Whoever is hit is out of the game; the boss takes several hits.
func strike(enemy: Node) -> void:
	var left: int = enemy.get_meta("strength", 1) - 1
	enemy.set_meta("strength", left)
	sounds.play("pop")
	burst(enemy)
	stunned = 1.8
	if left <= 0:
		enemies.erase(enemy)
		enemy.queue_free()
