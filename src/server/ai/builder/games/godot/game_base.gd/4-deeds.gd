# Whoever waits has what they need after a moment beside them, if the hero brings it.
func serve(one: Variant, near: bool, delta: float) -> void:
	var brings: bool = one.look.deed.get("way") == "brings" and not stalls.is_empty()
	if not one.waits():
		return
	if not near:
		one.done = 0.0
	elif brings and one.wish not in carried:
		hud.say("First take %s from the stand." % one.wish.plural, 0.6)
	else:
		one.done += delta / 0.6
		if one.done < 1.0:
			return
		one.thank()
		if brings:
			carried.erase(one.wish)
			show_load()
		if one.times > 0:
			one.move_on(another_place(one.home))
		else:
			items.erase(one)
		count_one("thanks")


# What one finds quickly, one after the other, sounds higher each time.
func count_one(tune := "item") -> void:
	score += 1
	grow()
	in_a_row = in_a_row + 1 if time - found_at < 3.0 else 0
	found_at = time
	sounds.play(tune, in_a_row)
	hud.bump()
	if score > 3 and items.size() in [1, 3] and Settings.KIND in ["collect", "maze"]:
		hud.say("Only one more!" if items.size() == 1 else "Only 3 more!")
	elif in_a_row in [4, 8, 12]:
		hud.say("%d in a row!" % (in_a_row + 1), 1.0)


# Of what lies on a stall one has an armful, beside what one carries already.
func visit_stalls(here: Variant, reach: float) -> void:
	for stall: Dictionary in stalls:
		if here.distance_to(stall.at) < reach and carried.count(stall.sign) < ceilf(4.0 / stalls.size()):
			sounds.play("item")
			carried.append(stall.sign)
			show_load()


# What those who wait for something to be brought want, each once.
func brought() -> Array[Dictionary]:
	var all: Array[Dictionary] = []
	for group: Dictionary in finds:
		if group.has("deed") and group.deed.get("way") == "brings":
			for sign: Dictionary in group.deed.signs:
				if sign not in all:
					all.append(sign)
	return all


# As many as there are things to win, from easy to hard. After each win they are a little harder.
func _choose_tasks() -> void:
	var all: Array = Settings.LEARN.tasks
	if all.is_empty():
		return
	randomize()
	var count := each(finds).size()
	var easy := minf(0.15 * (level - 1), 0.45)
	var hard := maxf(minf(easy + 0.7, 1.0), minf(float(count) / all.size(), 1.0))
	var first := randf()
	for i in count:
		tasks.append(all[int(lerpf(easy, hard, (i + first) / count) * (all.size() - 0.01))])
	ask()


# In a race the tasks never end, and whoever has driven past all answers meets them again.
func keep_asking(way: float, far: float) -> void:
	if Settings.LEARN.tasks and tasks.is_empty():
		_choose_tasks()
	elif tasks and items and way > asked_way + far:
		ask()


func boosts() -> String:
	return "Right answers make you faster." if tasks else "What lies on the road makes you faster."


# Where the answers to the next task stand.
func answer_places(_count: int) -> Array:
	return []


func ask() -> void:
	if not playing:
		return
	get_tree().call_group("answers", "queue_free")
	items.clear()
	asked_at = time
	var asked: Array = tasks[0].steps[at_step]
	_show_task(asked[0], Hud.INK)
	# The wrong ones behind the right one come near it. After a win there is one more, where there is room.
	var answers := asked.slice(1, 4 if Settings.KIND == "race" or level == 1 else 5)
	answers.shuffle()
	var places := answer_places(answers.size())
	for i in answers.size():
		var thing: Dictionary = Settings.LEARN.pictures.get(answers[i], {})
		add_item(thing if thing else finds[0], places[i])
		items[-1].set_meta("answer", answers[i])
		items[-1].add_to_group("answers")
		if thing:
			items[-1].scale *= 1.7
		else:
			write_on(items[-1], answers[i])


func _show_task(text: String, color: Color) -> void:
	var things: Array = tasks[0].get("shows", [])
	hud.show_task(text, things.map(func(name: String) -> Dictionary: return Settings.LEARN.pictures[name]), color)


# What would have been right stays there for a moment. What went wrong comes again soon.
func answer(item: Node) -> void:
	var asked: Array = tasks[0].steps[at_step]
	var is_right: bool = item.get_meta("answer") == asked[1]
	for other: Node in items:
		if other.get_meta("answer") != asked[1]:
			other.queue_free()
	items.clear()
	var gap: int = maxi(asked[0].find("?"), asked[0].find("_"))
	var told: String = asked[0] if gap < 0 else asked[0].left(gap) + asked[1] + asked[0].substr(gap + 1)
	_show_task(told, Color(0.1, 0.6, 0.3) if is_right else Color(0.9, 0.45, 0.1))
	at_step += 1
	if is_right:
		var is_fast := time - asked_at < 5.0
		score += 1 if is_fast else 0
		count_one("thanks" if is_fast else "item")
		hud.say("Fast! 2 points" if is_fast and Settings.KIND != "race" else "Yes!", 1.0)
	else:
		sounds.play("pop")
		hud.say("Nearly! Look, this is right:", 2.4)
		tasks.insert(mini(3, tasks.size()), tasks[0])
	if not is_right or at_step == tasks[0].steps.size():
		tasks.pop_front()
		at_step = 0
	if tasks:
		create_tween().tween_callback(ask).set_delay(0.9 if is_right else 2.6)
	else:
		item.queue_free()
