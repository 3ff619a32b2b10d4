# ---- The ball, who is after it, and the way into a goal ----
# Places are metres on the ground: the goal to aim at lies at -y, one's own at +y.

const HALF := Vector2(3, 10) if Settings.TARGET == "pins" else Vector2(9, 15)
const START := Vector2(0, 6.0 if Settings.TARGET == "pins" else 0.0)
const KEEPS := Settings.TARGET == "keeper"
const AIM := Vector2(0, -HALF.y if KEEPS or Settings.TARGET == "goal" else 1.5 - HALF.y)
const KICK_OFF := Vector2(0, HALF.y - 1.5 if KEEPS else 1.5 if Settings.TARGET == "pins" else 4.0)
# Half as wide as a goal, and how high a hoop hangs.
const MOUTH := 3.0 * Settings.ROOM
const RING := 3.0
const GRAVITY := 22.0
const POINTS := {"goal": "Goals", "keeper": "Saved", "hoop": "Baskets", "pins": "Rounds"}
const DEED := {"goal": "KICK", "keeper": "", "hoop": "THROW", "pins": "ROLL"}

# Two players may be on two sides, and then nobody else plays.
var rivals: bool = Settings.FRIENDS.any(func(look: Dictionary) -> bool: return look.get("against", false))
var their_goals := 0
var balls: Array[Ball] = []
var pins: Array[Ball] = []
var goals := 0
var throws := 0
var pins_left := 10
# Of each player: the way it runs, and how long ago it kicked. A key that is pressed a moment too early counts, too.
var facing: Array[Vector2] = [Vector2.UP, Vector2.UP]
var kick_time: Array[float] = [0.0, 0.0]


# The ball, and a pin that it hits.
class Ball:
	var picture: Node
	var at: Vector2
	var way := Vector2.ZERO
	var up := 0.0
	var rise := 0.0
	# So long nobody can take it, and so long it lies in the goal.
	var free := 0.0
	var out := 0.0
	# So long no foe can take it from whoever has just won it.
	var safe := 0.0
	# Who had it last. Nobody can shoot into the own goal.
	var is_mine := true


func _unhandled_input(event: InputEvent) -> void:
	var click := event as InputEventMouseButton
	if click and click.pressed and click.button_index == MOUSE_BUTTON_LEFT and click.device != InputEvent.DEVICE_ID_EMULATION:
		kick_time[0] = 0.25
		if waiting and playing:
			begin()


func _prepare() -> void:
	var things := finds if finds else [{"shape": "ball", "color": "f6f7fa", "count": 1}]
	for i in int(things[0].count):
		balls.append(_new_ball(things[0], START + Vector2(i * 1.5 * (1 if i % 2 else -1), 0)))
	for look in each(things.slice(1)):
		add_item(look, place(Vector2(randf_range(-0.8, 0.8), randf_range(-0.8, 0.8)) * HALF, 1.1))
	var foes := each(hunters)
	for i in foes.size():
		add_enemy(foes[i], _home(i))
	if Settings.TARGET == "pins":
		_set_pins()


# Where a foe stands at the kick-off.
func _home(i: int) -> Variant:
	return place(Vector2((i % 3 - 1) * 3.0, 1.5 + i % 4 * 3.0 - HALF.y))


func _new_ball(look: Dictionary, at: Vector2) -> Ball:
	var ball := Ball.new()
	ball.picture = add_ball(look)
	ball.at = at
	ball.picture.position = place(at, 0.45)
	return ball


func _set_pins() -> void:
	for pin in pins:
		pin.picture.queue_free()
	pins.clear()
	throws = 0
	# One has to line up with them first.
	var middle := AIM + Vector2(randf_range(-1.4, 1.4), 1.0)
	for row in 4:
		for i in row + 1:
			pins.append(_new_ball({"shape": "pin", "color": "f6f7fa", "size": Settings.ROOM}, middle + Vector2((i - row / 2.0) * 0.8, -row * 0.7)))


func _show_help() -> void:
	if rivals:
		hud.show_hearts(0)
	if KEEPS:
		show_help("Hold %s before the %s score!" % [times(Settings.LENGTH, "shot"), names(hunters)], "A, D or Left, Right: run to the ball")
		return
	var walk_keys := "aim" if Settings.TARGET == "pins" else "run with the ball"
	show_help(_aim(), "E, Space or the left mouse button: %s   WASD or arrows: %s" % [DEED[Settings.TARGET].to_lower(), walk_keys])


func _aim() -> String:
	if Settings.TARGET == "pins":
		return "Knock all pins down %s!" % times(Settings.LENGTH, "time")
	var against := " against the %s" % names(hunters) if hunters else " before the other one does" if rivals else ""
	return "Score %s%s!" % [times(Settings.LENGTH, "goal" if Settings.TARGET == "goal" else "basket"), against]


func play(delta: float) -> void:
	hud.points.text = "%s: %d of %d" % [POINTS[Settings.TARGET], goals, Settings.LENGTH]
	if rivals:
		hud.points.text = "Player 1: %d   Player 2: %d" % [goals, their_goals]
	if pins:
		hud.clock.text = "Pins left: %d" % pins.filter(_stands).size()
	for i in heroes.size():
		var hero := heroes[i]
		var kicks := Input.is_action_just_pressed("interact" + hero.keys) or Input.is_action_just_pressed("jump" + hero.keys)
		kick_time[i] = 0.25 if kicks else kick_time[i] - delta
		var here := ground(hero.position)
		hero.position += place(here.clamp(Vector2(-HALF.x, START.y if pins else HALF.y - 3.0 if KEEPS else -HALF.y), HALF) - here)
		var pace := ground(hero.velocity)
		if pace.length() > 1.0 and not pins:
			facing[i] = pace.normalized()
	for ball in balls:
		if ball.out > 0.0:
			ball.out -= delta
			if ball.out <= 0.0:
				_bring_back(ball)
		elif ball.free <= 0.0 and ball.up < 1.4:
			_take(ball, heroes.find(near(place(ball.at))))
		_roll(ball, delta)
		show_ball(ball, delta)
	for i in enemies.size():
		_lead_foe(i, delta)
	for pin in pins:
		if _stands(pin):
			# In later levels they do not stand still.
			pin.at.x += cos(time) * minf(level - 1, 3.0) * 0.4 * delta
		_roll(pin, delta)
		show_ball(pin, delta)
		for other in balls + pins:
			if _stands(pin) and other.way.length() > 1.0 and other.at.distance_to(pin.at) < (0.6 if other in balls else 0.45) * Settings.ROOM:
				pin.out = INF
				pin.way = other.at.direction_to(pin.at) * other.way.length() * 0.7
				pin.rise = 4.0
				other.way = other.way * 0.92 - pin.way * 0.08
				sounds.play("pop")
	if rivals and maxi(goals, their_goals) >= Settings.LENGTH:
		win("Player %d wins, %d to %d!" % [1 if goals > their_goals else 2, maxi(goals, their_goals), mini(goals, their_goals)])
	elif goals >= Settings.LENGTH:
		win("%s: %d!" % [POINTS[Settings.TARGET], goals])


# Whoever runs with the ball has it a step ahead.
func _take(ball: Ball, i: int) -> void:
	var here := ground(heroes[i].position)
	var ahead := facing[i]
	var is_other := rivals and i == 1
	var aim := -AIM if is_other else AIM
	# At the line for the pins it comes to the hand.
	if ball.at.distance_to(here) > 2.0 and not (pins and ball.at.y > START.y - 3.0):
		return
	if pins:
		# At one's side, since behind the player nobody would see it.
		ball.at = here + Vector2(-1.0, -0.6)
	if KEEPS and not ball.is_mine:
		_count(ball, true)
		return
	if ball.is_mine == is_other:
		ball.is_mine = not is_other
		ball.safe = 2.0
	if kick_time[i] <= 0.0:
		ball.way = Vector2.ZERO if pins else ground(heroes[i].velocity) * 1.05 + (here + ahead * 1.6 - ball.at) * 9.0
		if Settings.TARGET == "hoop" and ball.up <= 0.0:
			ball.rise = 6.0
		return
	kick_time[i] = 0.0
	if pins:
		_shoot(ball, Vector2(here.x, AIM.y), 15.0)
	elif ahead.dot(ball.at.direction_to(aim)) < 0.4:
		_shoot(ball, ball.at + ahead * 9.0, 13.0)
	elif Settings.TARGET == "hoop":
		# From afar, and with somebody close by, it is harder.
		var far := maxf(0.0, ball.at.distance_to(aim) - 5.0) * 0.12
		_shoot(ball, aim + Vector2.from_angle(randf() * TAU) * randf() * far, 0.0)
	else:
		_shoot(ball, aim + Vector2(clampf(ahead.x * 1.4, -1.0, 1.0) * MOUTH * 0.8, 0), 18.0 + minf(score, 6.0))


# Along the ground, or in a high curve that ends in the hoop.
func _shoot(ball: Ball, to: Vector2, speed: float) -> void:
	ball.free = 0.35
	sounds.play("kick")
	if Settings.TARGET == "hoop":
		var seconds := 0.6 + ball.at.distance_to(to) * 0.05
		ball.way = (to - ball.at) / seconds
		ball.rise = (RING - ball.up) / seconds + GRAVITY * seconds / 2.0
	else:
		ball.way = ball.at.direction_to(to) * speed
		ball.rise = 0.0 if Settings.TARGET == "pins" else 4.0


func _roll(ball: Ball, delta: float) -> void:
	ball.free -= delta
	ball.safe -= delta
	ball.at += ball.way * delta
	var before := ball.up
	ball.rise -= GRAVITY * delta
	ball.up += ball.rise * delta
	if ball.up <= 0.0:
		ball.up = 0.0
		ball.rise = -ball.rise * 0.55 if ball.rise < -3.0 else 0.0
		ball.way *= exp((-0.2 if pins else -0.7) * delta)
	if ball.out > 0.0:
		# The net holds it, or it is a pin that falls.
		ball.way *= exp(-6.0 * delta)
		ball.at.y = clampf(ball.at.y, -HALF.y - 1.0, HALF.y + 1.0)
		return
	if pins and ball in balls and ball.at.y < START.y - 3.0 and (ball.at.y < 0.3 - HALF.y or ball.way.length() < 1.0):
		ball.out = 1.2
	if Settings.TARGET == "hoop" and before >= RING and ball.up < RING:
		for side in [1, -1]:
			if ball.at.distance_to(AIM * side) < 0.6 * Settings.ROOM:
				ball.way = Vector2.ZERO
				_count(ball, side == 1)
	if absf(ball.at.x) > HALF.x:
		ball.at.x = clampf(ball.at.x, -HALF.x, HALF.x)
		ball.way.x *= -0.7
	if absf(ball.at.y) > HALF.y:
		if (KEEPS or Settings.TARGET == "goal") and absf(ball.at.x) < MOUTH and ball.is_mine == (ball.at.y < 0.0):
			_count(ball, ball.at.y < 0.0)
			return
		ball.at.y = clampf(ball.at.y, -HALF.y, HALF.y)
		ball.way.y *= -0.7


func _count(ball: Ball, mine: bool) -> void:
	ball.out = 1.4
	if rivals and not mine:
		their_goals += 1
	elif not mine:
		hurt("The %s scored!" % names(hunters))
		return
	else:
		goals += 1
	hud.say("SAVED!" if KEEPS else "GOAL!" if Settings.TARGET == "goal" else "In it goes!")
	sounds.play("goal")
	cheer_at(ball)


func _stands(pin: Ball) -> bool:
	return pin.out <= 0.0


# All of them down in one throw, in several, or none hit.
func _count_pins() -> void:
	var left := pins.filter(_stands).size()
	throws += 1
	if left == 0:
		goals += 1
		hud.say("STRIKE!" if throws == 1 else "All down!")
		sounds.play("goal")
		cheer_at(pins[0])
		_set_pins()
	elif left == pins_left:
		hurt("Missed!")
	pins_left = pins.filter(_stands).size()


func _bring_back(ball: Ball) -> void:
	if pins:
		_count_pins()
	elif balls.size() == 1:
		for i in heroes.size():
			var off := -KICK_OFF if rivals and i == 1 else KICK_OFF + Vector2(i * 2.0, 0)
			heroes[i].position += place(START + off - ground(heroes[i].position))
		for i in enemies.size():
			enemies[i].position = _home(i)
	ball.at = START
	ball.way = Vector2.ZERO
	ball.up = 3.0


func _lead_foe(i: int, delta: float) -> void:
	var foe := enemies[i]
	var here := ground(foe.position)
	var ball := balls[i % balls.size()]
	var keeps := Settings.TARGET == "pins" or (i == 0 and Settings.TARGET == "goal")
	if keeps:
		walk(foe, place(Vector2(clampf(ball.at.x * 0.6, 0.5 - MOUTH, MOUTH - 0.5), (5.0 if pins else 1.0) - HALF.y)), delta)
	else:
		# One goes for it, the others stand behind him.
		var back := i - (1 if Settings.TARGET == "goal" else 0)
		walk(foe, place(ball.at + Vector2(back % 2 * 2.0, -2.5 * back) if ball.out <= 0.0 else Vector2(back * 2.0 - 2.0, -4.0)), delta)
	for each_ball in balls:
		if maxf(each_ball.free, each_ball.safe) > 0.0 or each_ball.out > 0.0 or each_ball.up > 2.0 * foe.scale.y or here.distance_to(each_ball.at) > 0.5 + 0.4 * foe.scale.y:
			continue
		each_ball.is_mine = false
		if keeps or HALF.y - each_ball.at.y < 7.0:
			# In the first levels they often miss.
			var wide := 0.6 + 2.0 / level if Settings.TARGET == "hoop" else 4.0 + 5.0 / level
			wide = MOUTH - 0.4 if KEEPS else wide
			_shoot(each_ball, Vector2(randf_range(-wide, wide), 0) - AIM, 17.0 if keeps else 8.0 + level if KEEPS else 12.0)
		else:
			_shoot(each_ball, each_ball.at + Vector2(randf_range(-2.0, 2.0), 5.0), 6.0)
