# ---- One round: points, hearts, the clock, winning and losing ----

const Settings := preload("res://settings.gd")
const Hud := preload("res://parts/hud.gd")
const Sounds := preload("res://parts/sounds.gd")
const SecondPlayer := preload("res://parts/second_player.gd")
const KEYS: Array[String] = ["move_left", "move_right", "move_up", "move_down", "jump", "interact"]
# So often the boss must be hit, and with what: the stars that lie there when it comes.
const BOSS_HITS := 4
const CHARGE := {"name": "star", "shape": "star", "color": "ffe14d", "size": 1.5}
# For so many seconds one sees what a foe is about to do, and so many metres a second its shots fly.
const WARNING := 0.8
const THEIR_PACE := 7.0
# What is done with those that run away.
const PREY: Array[String] = ["eat", "swallow", "catch", "chase", "hunt"]
const IN_THE_AIR: Array[String] = ["plane", "helicopter", "rocket", "ufo", "airship", "carpet"]

# Each win makes the next round a little harder.
static var level := 1
# How often one has lost since then: the next try is a little easier, unless the game is meant to be hard.
static var lost := 0

signal began

# What there is to find, and who is in the way. What a game cannot do without is there even if settings.gd names nothing.
var finds := _needed(Settings.ITEMS, Settings.KIND in ["collect", "maze"] or not Settings.LEARN.tasks.is_empty(),
		{"name": "coin", "plural": "coins", "shape": "coin", "color": "ffc62e", "count": 8})
var hunters := _needed(Settings.ENEMIES, Settings.KIND == "shoot" or (Settings.KIND == "ball" and Settings.TARGET == "keeper"),
		{"name": "alien", "plural": "aliens", "color": "7fd957", "mood": "cross", "ears": "antennas", "count": 4})

# Another one at the same keyboard, if there is one.
var second: SecondPlayer
var hud: Hud
var sounds: Sounds
var score := 0
var hearts := 0
var seconds := 0.0
var safe_time := 0.0
var time := 0.0
var found_at := 0.0
var in_a_row := 0
var playing := false
# Until the first key the player reads: nobody comes, and no clock runs.
var waiting := true
# The hero's last steps, the newest first.
var trail: Array = []
# What the hero carries to those who wait, and where it lies.
var carried: Array[Dictionary] = []
var stalls: Array = []
# With all that it eats a snake gets longer, and a train, too. Everybody else gets bigger.
var has_tail: bool = Settings.GROWS and (Settings.HERO.get("body") == "long" or Settings.HERO.get("ride", {}).get("shape") == "train")
var gets_bigger: bool = Settings.GROWS and not has_tail
# How big the hero is. Whoever grows by eating begins small, and is the biggest of all in the end.
var big: float = Settings.HERO_SIZE * (0.7 if gets_bigger else 1.0)
# Whether it costs a heart to meet an enemy.
var catches := Settings.KIND != "ball"
# Who comes last has come, and must be beaten; after each hit it stands still for a moment.
var fights := false
var charge: Variant = null
var stunned := 0.0
var prize := ""
# What falls from above and must not be touched. Whoever has a gun can shoot it.
var falling: Array = []
# What flies at the moment, and whether the mouse button is held. Fire and water come in a stream.
var shots: Array = []
# What foes have shot, or are about to.
var their_shots: Array = []
var clicked := false
var streams: bool = Settings.WEAPON.shape in ["flame", "drop"]
# Who has wings, or sits in what has some, flies as long as the jump key is held. Walls would be nothing to them.
# In the sea everybody swims up in the same way.
var swims: bool = Settings.WORLD == "water" and Settings.KIND in ["collect", "shoot"]
var flies: bool = swims or (Settings.KIND not in ["maze", "ball"] and _has_wings(hero_look()))
# What there is to learn in this round: the first task is asked now, and of it this step.
var tasks: Array = []
var at_step := 0
var asked_at := 0.0
var asked_way := 0.0
# The second level plays in the evening, the third at night, the fourth on the next day.
var sky: Color = Settings.SKY if Settings.SKY.get_luminance() < 0.25 or Settings.WORLD == "water" else [
		Settings.SKY, Settings.SKY.lerp(Color(1.0, 0.48, 0.32), 0.7), Color(0.07, 0.08, 0.24)][(level - 1) % 3]


func _ready() -> void:
	# Each game has a world of its own, the same one at every try.
	seed(hash(Settings.TITLE) + level * 7)
	build()
	settle()
	if Engine.is_editor_hint():
		return
	player = get_tree().get_first_node_in_group("player")
	hud = Hud.new()
	sounds = Sounds.new()
	add_child(hud)
	add_child(sounds)
	_start.call_deferred()


# The three things that a game.gd writes for itself.
func build() -> void:
	pass


func start() -> void:
	pass


func play(_delta: float) -> void:
	pass


# What holds at any time, also when the boss is there.
func keep_in() -> void:
	pass


func _start() -> void:
	heroes.append(player)
	_dress()
	hearts = Settings.HEARTS + (mini(lost, 3) if Settings.HEARTS > 2 else 0)
	seconds = Settings.SECONDS + (25.0 * mini(lost, 3) if Settings.SECONDS > 59 else 0.0)
	hud.show_hearts(hearts)
	hud.again.connect(get_tree().reload_current_scene)
	if Settings.LEARN.tasks.is_empty():
		hud.say(Settings.TITLE if level == 1 else "Level %d" % level)
	if Settings.MUSIC:
		var is_dark: bool = Settings.WORLD == "lava" or Settings.SKY.get_luminance() < 0.16
		sounds.start_music(Settings.TITLE, "dark" if is_dark else "brave" if Settings.KIND in ["shoot", "race"] else "bright",
				0.15 if Settings.KIND == "race" else 0.17 if Settings.KIND == "shoot" else 0.2)
	playing = true
	for i in 3 * big if has_tail and not Settings.HERO.has("ride") else 0:
		grow()
	_choose_tasks()
	start()
	if ResourceLoader.exists(Settings.PICTURE):
		_show_picture(load(Settings.PICTURE))


func _physics_process(delta: float) -> void:
	if not playing:
		return
	if second:
		second.look_after(delta)
		hold_in_view(delta)
	drag_tails()
	if waiting:
		_touch(delta)
		play(0.0)
		_hold_still()
		if KEYS.any(Input.is_action_pressed) or (second and second.is_pressed()):
			begin()
		return
	time += delta
	# At the start, and then now and again.
	if Settings.SAYS and fmod(time, 6.0) < delta:
		sounds.play("whoosh" if "oo" in Settings.SAYS else "call")
		call_out(Settings.SAYS)
	safe_time -= delta
	for hero in heroes:
		model_of(hero).visible = safe_time <= 0.0 or fmod(safe_time, 0.2) < 0.12
	_touch(delta)
	if Settings.SECONDS > 0 and playing and not fights:
		seconds -= delta
		hud.clock.text = "%d" % ceili(seconds)
		if seconds <= 0.0:
			lose("Time is up!")
	if playing:
		if Settings.WEAPON.does:
			_use_weapons(delta)
		_fight_back(delta)
		keep_in()
		if fights:
			_fight(delta)
		else:
			play(delta)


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
	return not others.is_empty() and others[0].name == Settings.HERO.name and not Settings.HERO.has("ride")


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
	if look.name != Settings.HERO.name:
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


func _needed(named: Array, is_needed: bool, usual: Dictionary) -> Array:
	return [usual] if is_needed and named.is_empty() else named


# All that a list of settings.gd counts, one by one.
func each(groups: Array) -> Array[Dictionary]:
	var all: Array[Dictionary] = []
	for group: Dictionary in groups:
		for i in int(group.count):
			all.append(group)
	return all


# Nobody takes a foe for the hero: one that has nearly the same colour is red or purple.
func unlike_hero(look: Dictionary) -> Dictionary:
	var own := Color(str(Settings.HERO.color))
	var off := Color(str(look.color)) - own
	if look.has("coat") or look.has("ride") or Settings.HERO.has("coat") or Vector3(off.r, off.g, off.b).length() > 0.35:
		return look
	return look.merged({"color": "8a4ac0" if own.r > own.g * 1.3 else "d0402e"}, true)


# Who is in the way from the start, after each win one more of them, or who comes last. Somebody has to be there
# to be zapped.
func comers(last := false) -> Array[Dictionary]:
	var all := each(kinds(last))
	if last:
		return all
	if all.is_empty() and Settings.KIND == "shoot":
		all = each(hunters)
	for i in mini(level - 1, 4) if all else 0:
		all.append(all[i])
	return all


func kinds(last: bool) -> Array:
	return hunters.filter(func(group: Dictionary) -> bool: return group.get("last", false) == last)


# What there is to find, and who waits for something: after each win one more of them.
func things_to_do() -> Array[Dictionary]:
	var all := each(finds if Settings.LEARN.tasks.is_empty() else [])
	if all.size() > 1 and all[0].has("deed"):
		for i in mini(level - 1, 6):
			all.append(all[i % all.size()])
	return all


# "ghosts, boss and dragon", as one says it of those that are there.
func names(groups: Array, article := "") -> String:
	var said: PackedStringArray = []
	for group: Dictionary in groups:
		said.append(article + str(group.name if group.count == 1 else group.plural))
	if said.size() < 2:
		return "".join(said)
	return "%s and %s" % [", ".join(said.slice(0, -1)), said[-1]]


# "all the bones", "all the knights and the boss", but "the bone" where there is only one.
func all_the(groups: Array) -> String:
	return ("" if groups and groups[0].count == 1 else "all ") + names(groups, "the ")


# "collect all the stars and feed all the horses"; with "done" what was done.
func task(how := "does") -> String:
	if Settings.LEARN.tasks:
		return "run to the right answer" if how == "does" else "solved it all and got %d points" % score
	var deeds: Dictionary = {}
	for group: Dictionary in finds:
		var usual := "find" if Settings.KIND == "maze" else "collect"
		var deed: Dictionary = group.get("deed", {"does": group.get("verb", usual), "done": "got"})
		deeds[deed[how]] = deeds.get(deed[how], []) + [group]
	var said: PackedStringArray = []
	for does: String in deeds:
		said.append("%s %s" % [does, all_the(deeds[does])])
	return " and ".join(said)


# How one does it.
func fetch() -> String:
	if has_tail:
		return " Each one makes you longer."
	if gets_bigger:
		return " Each one makes you bigger%s." % (", until you can eat the %s, too" % names(kinds(false)) if kinds(false) else "")
	if Settings.WEAPON.does and items.any(_is_target):
		return " %s them." % capital(Settings.WEAPON.does)
	if stalls.is_empty():
		return " Stay close for a moment." if finds.any(func(group: Dictionary) -> bool: return group.has("deed")) else ""
	return " Take what they want from the stand%s." % ("" if stalls.size() == 1 else "s")


func capital(text: String) -> String:
	return text.left(1).to_upper() + text.substr(1)


# " and run away from the wolves": nothing where nobody is.
func warning() -> String:
	return ("" if kinds(false).is_empty() else " and run away from the %s" % names(kinds(false))) + last_fight()


# ", then beat the boss"
func last_fight() -> String:
	return "" if kinds(true).is_empty() else ", then beat the %s" % names(kinds(true))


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
	_end("win", "You did it!", text, "Next level")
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
