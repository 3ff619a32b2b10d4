# ---- What the heroes fight with ----

# A finger on the screen comes as a click, too, and may only want to walk.
func _unhandled_input(event: InputEvent) -> void:
	var click := event as InputEventMouseButton
	if Settings.WEAPON.does and click and click.button_index == MOUSE_BUTTON_LEFT and click.device != InputEvent.DEVICE_ID_EMULATION:
		clicked = click.pressed
		if waiting and playing and Settings.KIND == "shoot":
			begin()


func _use_weapons(delta: float) -> void:
	var weapon: Dictionary = Settings.WEAPON
	for shot: Variant in shots.duplicate():
		_fly(shot, delta)
	for hero in heroes:
		var reload: float = hero.get_meta("reload", 0.0) - delta
		if reload <= 0.0 and hero.can_move and ((clicked and hero == player) or attacks(hero)):
			reload = (0.4 if weapon.reach else 0.09 if streams else 0.26) / weapon.pace
			_use_weapon(hero, weapon)
		hero.set_meta("reload", reload)


# It flies to whoever is nearest, or hits all who are near.
func _use_weapon(hero: Node, weapon: Dictionary) -> void:
	var reach := weapon_reach()
	var way: Variant = aim(hero, _nearest(hero.position, reach if weapon.reach else SIGHT))
	if not streams or not sounds.voices["whoosh"].playing:
		sounds.play("zap" if weapon.shape in ["ball", "beam"] else "whoosh")
	swing(hero, way)
	if weapon.reach:
		for enemy: Variant in enemies.duplicate():
			var off: Variant = middle_of(enemy) - hero.position
			if off.length() < reach + 0.5 * METRE * enemy.scale.y and way.dot(off) > -0.4 * off.length():
				_hit(enemy, way, 2.0)
		# With a sword one beats what flies out of the air.
		for shot: Variant in their_shots:
			if shot.position.distance_to(middle_of(hero)) < reach:
				sparkle(shot.position, Color.WHITE)
				shot.set_meta("left", 0.0)
		for item: Variant in items.filter(_is_target):
			if (middle_of(item) - hero.position).length() < reach + METRE:
				serve(item, true, 0.3)
		# A frog catches flies with it.
		for item: Variant in items if weapon.held == "tongue" else []:
			if not item is Waiting and (item.position - hero.position).length() < reach:
				item.position = hero.position + LYING
		return
	for i in int(weapon.count):
		var aside: float = (i - (weapon.count - 1) / 2.0) * 0.22 + (randf_range(-0.1, 0.1) if streams else 0.0)
		shots.append(add_shot(hero, weapon, turned(way, aside)))


func _fly(shot: Variant, delta: float) -> void:
	var from: Variant = shot.position
	var way: Variant = shot.get_meta("way")
	var left: float = shot.get_meta("left", 0.45 if streams else 1.0) - delta
	shot.set_meta("left", left)
	shot.position += way * (20.0 if streams else 24.0) * METRE * delta
	if streams:
		shot.scale *= 1.0 + 2.6 * delta
	# In an arena it flies over the blocks.
	var gone: bool = left < 0.0 or not (Settings.KIND == "shoot" or is_free(from, shot.position))
	for enemy: Variant in enemies.duplicate():
		if not gone and shot.position.distance_to(middle_of(enemy)) < (0.9 * enemy.scale.y + 0.2 * Settings.WEAPON.size) * METRE:
			gone = true
			_hit(enemy, way, 0.35 if streams else 1.0)
	for item: Variant in items.duplicate():
		if not gone and _is_target(item) and shot.position.distance_to(middle_of(item)) < 1.8 * METRE:
			gone = true
			serve(item, true, 0.3)
	for thing: Variant in falling:
		if not gone and shot.position.distance_to(thing.position) < (0.6 + 0.6 * thing.scale.y) * METRE:
			gone = true
			sparkle(thing.position, Color(str(Settings.DANGER.color)))
			sounds.play("pop")
			# Another one comes at once.
			thing.set_meta("lain", INF)
	if gone:
		shots.erase(shot)
		shot.queue_free()


# One can burn castles down with fire, and put fires out or water flowers with water.
func _is_target(item: Variant) -> bool:
	if not item is Waiting or not item.waits():
		return false
	return item.look.deed.get("way") in ["falls", "burns", "grows" if Settings.WEAPON.shape == "drop" else ""]


func _nearest(here: Variant, reach: float) -> Variant:
	var best: Variant = null
	for one: Variant in Array(enemies) + items.filter(_is_target) + falling:
		var far: float = one.position.distance_to(here)
		if far < reach:
			reach = far
			best = one
	return best


# Whoever is hit steps back, and is out of the game when no strength is left.
func _hit(enemy: Variant, way: Variant, force: float) -> void:
	push(enemy, way * METRE * force * 0.7 / enemy.scale.y)
	sparkle(middle_of(enemy), Color(str(Settings.WEAPON.color)))
	if fights:
		# Who comes last has a moment's rest after each hit.
		if stunned <= 0.0:
			strike(enemy)
		return
	var left: float = enemy.get_meta("strength", 1.0 if enemy.scale.y < 1.5 else 5.0) - force * Settings.WEAPON.size
	enemy.set_meta("strength", left)
	if left <= 0.0:
		if Settings.KIND == "shoot" and not finds.is_empty():
			add_item(finds[0], middle_of(enemy))
		strike(enemy)


# ---- Foes that fight back ----

# Whoever has a weapon stops, and what it is about to shoot swells before it. Only who is seen does so, and few at once.
func _fight_back(delta: float) -> void:
	for shot: Variant in their_shots.duplicate():
		_fly_back(shot, delta)
	for enemy: Variant in enemies:
		var weapon: Dictionary = enemy.look.get("weapon", {})
		var hero := near(enemy.position)
		var rest: float = enemy.get_meta("rest", 1.5) - delta
		enemy.set_meta("rest", rest)
		if weapon.is_empty() or rest > 0.0 or not catches or not hero.can_move or their_shots.size() > 1 + level / 3:
			continue
		var off: Variant = middle_of(hero) - middle_of(enemy)
		var reach: float = weapon.reach + enemy.scale.y if weapon.reach else 14.0
		if off.length() > reach * METRE or not is_seen(enemy) or not (Settings.KIND == "shoot" or is_free(enemy.position, hero.position)):
			continue
		enemy.set_meta("rest", randf_range(3.0, 4.5))
		hold(enemy, hero, WARNING)
		call_out("!", enemy)
		var shot: Variant = add_shot(enemy, weapon, off.normalized())
		shot.set_meta("from", enemy)
		shot.set_meta("left", WARNING + (reach * METRE / THEIR_PACE if weapon.reach else 2.5))
		shot.create_tween().tween_property(shot, "scale", shot.scale * 1.5, WARNING).from(shot.scale * 0.2)
		their_shots.append(shot)


# It flies so slowly that one can step aside.
func _fly_back(shot: Variant, delta: float) -> void:
	var warning: float = shot.get_meta("warning", WARNING) - delta
	var left: float = shot.get_meta("left") - delta
	shot.set_meta("warning", warning)
	shot.set_meta("left", left)
	var gone: bool = left < 0.0 or (warning > 0.0 and not is_instance_valid(shot.get_meta("from")))
	if warning <= 0.0:
		var from: Variant = shot.position
		shot.position += shot.get_meta("way") * THEIR_PACE * METRE * delta
		gone = gone or not (Settings.KIND == "shoot" or is_free(from, shot.position))
		var hero := near(shot.position)
		if not gone and hero.can_move and shot.position.distance_to(middle_of(hero)) < (0.4 + 0.5 * big) * METRE:
			gone = true
			if safe_time <= 0.0:
				hurt("Ouch! Step aside when you see “!”", hero)
	if gone:
		their_shots.erase(shot)
		shot.queue_free()


# A bigger sword reaches further.
func weapon_reach() -> float:
	return Settings.WEAPON.reach * METRE * (0.8 + 0.2 * Settings.WEAPON.size)


# "breathe fire"
func weapon_does() -> String:
	return str(Settings.WEAPON.does).trim_suffix(" at")


func fight_key() -> String:
	return "E or left mouse button: %s   " % weapon_does() if Settings.WEAPON.does else ""
