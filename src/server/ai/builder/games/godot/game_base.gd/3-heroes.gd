# ---- Who plays, and how ----

# Of those who play, whoever is next to a place.
func near(place: Variant) -> Node:
	var best: Node = player
	for hero in heroes:
		if hero.global_position.distance_to(place) < best.global_position.distance_to(place):
			best = hero
	return best


# Who runs away is ahead, and the other one comes after.
func is_ahead(other: Node) -> bool:
	return (other.velocity + player.velocity).dot(other.global_position - player.global_position) > 0.0


# A friend goes straight to its place, or the hero's own way round what stands between.
func way_for(i: int, place: Variant) -> Variant:
	if trail.is_empty() or player.position.distance_to(trail[0]) > STRIDE:
		trail.push_front(player.position)
		trail.resize(mini(trail.size(), 60))
	for step: Variant in [place] + trail.slice(i + 1):
		if is_free(friends[i].position, step):
			return step
	return place


# The goal, and the keys of all who play.
func show_help(goal: String, usual: String) -> void:
	if second:
		var looks := [Settings.HERO, second.look]
		hud.show_help(goal, second.tell(usual), looks.map(func(look: Dictionary) -> String: return look.get("coat", look.color)))
	else:
		hud.show_help(goal, usual)
# ---- Whoever eats grows ----

func players() -> Array:
	return [player, second.body] if second else [player]


func grow() -> void:
	if gets_bigger:
		var bite: float = Settings.HERO_SIZE * 1.7 / each(finds).size()
		big += bite
		show_size(bite)
	elif has_tail:
		for hero: Node in players():
			var tail: Array = hero.get_meta("tail", [])
			var link: Variant = make_link(Color(str((Settings.HERO if hero == player else second.look).color)).lightened(0.25 * (tail.size() % 2)))
			link.scale *= big
			link.position = tail[-1].position if tail else hero.position
			hero.set_meta("tail", tail + [link])


# Beside one that grows the others are of all sizes: one after the other can be eaten, the last one in the end.
func size_of(look: Dictionary) -> float:
	var size := float(look.get("size", 1.0))
	if not gets_bigger or fights:
		return size
	var share := (enemies.size() + 0.5) / each(kinds(false)).size()
	return Settings.HERO_SIZE * minf(size * lerpf(1.1, 2.2, share), 2.3)


# Whoever is smaller than the hero runs away, and can be eaten, too.
func is_prey(enemy: Variant) -> bool:
	return enemy in items or (gets_bigger and not fights and enemy.scale.y < big)


# Mice that are eaten and butterflies that are caught run away; fish on a plate lie there.
func runs_off(look: Dictionary) -> bool:
	return look.get("verb", "") in PREY and look.shape == "friend" and Settings.KIND == "collect"


func eat(enemy: Node) -> void:
	strike(enemy)
	grow()


# Each link is drawn along by the one before it.
func drag_tails() -> void:
	for hero: Node in players():
		var is_train: bool = Settings.HERO.has("ride")
		var ahead: Variant = behind_train(hero) if is_train else hero.position
		for link: Variant in hero.get_meta("tail", []):
			var way: Variant = (link.position - ahead).limit_length(STRIDE * (1.85 if is_train else 0.6) * big)
			link.position = ahead + way
			if link is Node3D:
				link.rotation.y = atan2(way.x, way.z)
			ahead = link.position


# Whether nothing is left to find or to eat.
func is_done() -> bool:
	var is_all: bool = items.is_empty() and tasks.is_empty()
	if is_all and gets_bigger and enemies:
		hud.say("Now eat the %s, too!" % names(kinds(false)), 0.6)
		return false
	return is_all


func begin() -> void:
	waiting = false
	began.emit()
	hud.drop_help()


# The buttons on the screen. One that does nothing in this game is not there.
func name_buttons(use: String, jump := "UP" if flies else "JUMP") -> void:
	if Settings.WEAPON.does and (playing or waiting):
		use = weapon_does().get_slice(" ", 0).to_upper()
	# Two have their keys.
	if second and not DisplayServer.is_touchscreen_available():
		use = ""
		jump = ""
	get_tree().set_group("touch_controls", "use_label", use)
	get_tree().set_group("touch_controls", "jump_label", jump)


# The hero of settings.gd with all that it wears.
func hero_look() -> Dictionary:
	var look: Dictionary = Settings.HERO.duplicate()
	look.extra = "%s %s" % [look.get("extra", ""), Settings.WEARS]
	return in_race(look, Settings.PAINT)


# Dogs run against dogs. Who is not of one kind meets in karts.
func runs() -> bool:
	var others := each(hunters)
	var is_alike: bool = not others.is_empty() and others[0].name == Settings.HERO.name
	return (is_alike or Settings.HERO.has("runs")) and not Settings.HERO.has("ride")


# Boats race on water, and skis on ice.
func road_color() -> Color:
	if Settings.HERO.get("ride", {}).get("shape") == "boat":
		return Color(0.2, 0.55, 0.9)
	return Color(0.72, 0.86, 0.95) if Settings.WORLD == "snow" else Color(0.33, 0.34, 0.4)


# In a race one has something to drive: the others get what the hero has.
func in_race(look: Dictionary, color: Color) -> Dictionary:
	var driver := look.duplicate()
	# Its tail follows the head of a snake.
	if has_tail and not look.has("ride"):
		driver.body = "ball"
	if Settings.KIND == "race" and not look.has("ride") and not runs():
		driver.ride = Settings.HERO.get("ride", {"shape": "kart"}).merged({"color": color.to_html(false)}, true)
	return driver


# One can tell them apart by their colours.
func rival(look: Dictionary, i: int) -> Dictionary:
	var color := Color.from_hsv(fmod(0.55 + i * 0.21, 1.0), 0.7, 0.95)
	if look.name != Settings.HERO.name and not runs():
		return in_race(look, color)
	return look.merged({"color": Color(str(look.color)).lerp(color, 1.0 if look.has("ride") else 0.4).to_html(false)}, true)


func _has_wings(look: Dictionary) -> bool:
	var ride: Dictionary = look.get("ride", {})
	return "wings" in "%s %s" % [look.extra, ride.get("extra", "")] or ride.get("shape", "") in IN_THE_AIR


# Whether a hero rises now. From island to island wings get tired, and rest on the ground.
func lifts(hero: Node, delta: float) -> bool:
	if hero.is_on_floor():
		hero.set_meta("breath", 1.3 if Settings.KIND == "jump" else 600.0)
	elif hero.can_move and Input.is_action_pressed("jump" + hero.keys):
		hero.set_meta("breath", hero.get_meta("breath", 0.0) - delta)
		return hero.get_meta("breath") > 0.0
	return false


# What the keys do, as the start card tells it.
func jump_key() -> String:
	return "Hold Space: swim up" if swims else "Hold Space: fly" if flies else "Space: jump"


func walk_keys() -> String:
	return fight_key() + "WASD or arrows: %s" % ("move" if flies or Settings.HERO.has("ride") else "walk")
