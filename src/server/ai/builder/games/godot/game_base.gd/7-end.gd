# "one lap", "3 laps"
func times(count: int, name: String) -> String:
	return "one " + name if count == 1 else "%d %ss" % [count, name]


# What the corner of the screen tells: "Coins: 3 of 16", "Fed 3 of 8 horses".
func tally(left := -1) -> String:
	if tasks:
		return "Points: %d\nTo do: %d" % [score, tasks.size()]
	var things := names(finds)
	var deeds: Dictionary = {}
	for group: Dictionary in finds:
		deeds[group.deed.done if group.has("deed") else "found"] = true
	if left >= 0 and deeds.keys() != ["found"]:
		var all := score
		for one: Variant in items:
			all += one.times if "times" in one else 1
		var done := capital(deeds.keys()[0])
		if each(finds).size() == 1:
			return "%s the %s %d of %d times" % [done, things, score, all]
		return "%s %d of %d%s" % [done, score, all, " " + things if deeds.size() == 1 else ""]
	if things.is_empty():
		return ""
	# Longer names would reach into the clock.
	if things.length() > 20:
		things = "found"
	var of := "" if left < 0 else " of %d" % (score + left)
	return "%s: %d%s" % [capital(things), score, of]


# Whether something falls from above: to be caught, or to be dodged.
func has_falling() -> bool:
	return Settings.DANGER.has("falls") or finds.any(func(group: Dictionary) -> bool: return group.has("falls"))


# " and dodge the meteors"
func dodging() -> String:
	return " and dodge the %s" % Settings.DANGER.name if Settings.DANGER.has("falls") else ""


# What one reads where things stand in the way.
func hurdle_goal() -> String:
	return "%s over all the %s%s!" % ["Ride" if Settings.HERO.has("ride") else "Jump", Settings.DANGER.name, last_fight()]


func hurdle_tally(cleared: int, all: int) -> String:
	return "%s: %d of %d\n%s" % [capital(Settings.DANGER.name), cleared, all, tally()]


# A stumble costs nothing but a star.
func win_over_hurdles(stumbles: int) -> void:
	hearts = mini(hearts, Settings.HEARTS - stumbles)
	var how := "without a stumble" if stumbles == 0 else "with %s" % times(stumbles, "stumble")
	win("All the %s in %d seconds, %s!" % [Settings.DANGER.name, time, how])


func hurt(news: String, _who: Node = player) -> void:
	hearts -= 1
	safe_time = 1.6
	hud.show_hearts(hearts)
	hud.flash()
	sounds.play("ouch")
	if hearts <= 0:
		lose(news)
	else:
		hud.say(news)


func win(text: String) -> void:
	if not fights and Settings.KIND in ["collect", "maze", "jump"] and not comers(true).is_empty():
		prize = text if text.right(1) in ".!" else text + "."
		_call_boss()
		return
	level += 1
	lost = 0
	_end("win", "You did it!", (Settings.PRAISE + "\n" if Settings.PRAISE else "") + text, "Next level")
	_cheer()


func lose(text: String) -> void:
	lost += 1
	_end("lose", "Oh no!", text, "Try again")


# How far the first of those who play is in a race.
func first_of(way_of: Callable) -> float:
	return heroes.map(way_of).max()


func finish(place: int, by_first: bool) -> void:
	var who := "" if heroes.size() == 1 else " Player %d was faster." % (1 if by_first else 2)
	if place == 1:
		win("First place in %d seconds!%s" % [time, who])
	else:
		lose("You came in on place %d. So close!%s" % [place, who])


func _end(how: String, title: String, text: String, button: String) -> void:
	playing = false
	for hero in heroes:
		hero.can_move = false
		model_of(hero).visible = true
	name_buttons("", "")
	get_tree().call_group("answers", "hide")
	sounds.play(how)
	# All three stars are for who has lost no heart.
	var missing := Settings.HEARTS - hearts
	hud.show_end(0 if how == "lose" else 3 if missing <= 0 else 2 if missing < 3 else 1, title, text, button)
