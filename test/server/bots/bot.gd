extends Node
# Plays a game to its end with the player's own keys, so that a test can tell whether it can be won.
# It prints "BOT won" or "BOT lost" with the time, the hearts that are left and the points. How it
# moves is in bot_2d.gd and bot_3d.gd.

const KEYS: Array[String] = ["move_left", "move_right", "move_up", "move_down", "jump", "interact"]

# Which of two players it is: the second one's actions end so.
var keys := ""
var game: Node
var time := 0.0
var began := false


func me() -> Node:
	return game.second.body if keys else game.player


func _physics_process(delta: float) -> void:
	game = get_tree().root.find_child("Game", true, false)
	if game == null or (not began and not game.playing):
		return
	began = true
	time += delta
	for key in KEYS:
		if InputMap.has_action(key + keys):
			Input.action_release(key + keys)
	if not game.playing:
		var end := "won" if game.level > 1 else "lost"
		print("BOT %s after %d s, hearts %d, score %d" % [end, time, game.hearts, game.score])
		get_tree().quit()
	elif game.fights and "maze" not in game:
		gather()
	elif "platforms" in game:
		jump_on()
	elif "track" in game:
		drive()
	elif "hurdles" in game:
		leap()
	elif "wave" in game:
		fight()
	elif "maze" in game:
		search_maze()
	elif "balls" in game:
		play_ball()
	else:
		gather()


func jump_on() -> void:
	pass


func drive() -> void:
	pass


func leap() -> void:
	pass


func fight() -> void:
	pass


func gather() -> void:
	pass


# Whether it is no answer, or the right one.
func is_right(item: Node) -> bool:
	return not item.has_meta("answer") or item.get_meta("answer") == game.tasks[0].steps[game.at_step][1]


# Who waits for what the hero does not carry gets it from its stand first.
func lacks(item: Node) -> bool:
	var is_brought: bool = "wish" in item and game.stalls and item.look.deed.get("way") == "brings"
	return is_brought and item.wish not in game.carried


func way_to(item: Node) -> Variant:
	if not lacks(item):
		return item.position
	return game.stalls.filter(func(stall: Dictionary) -> bool: return stall.sign == item.wish)[0].at


# Presses the keys that lead to a place.
func go(_to: Variant) -> void:
	pass


func cell_at(_place: Variant) -> Vector2i:
	return Vector2i.ZERO


func search_maze() -> void:
	var goals: Dictionary = {}  # cell -> what is to be reached there
	var answers: Array = game.items.filter(is_right)
	for goal: Node in answers if answers else [game.gate]:
		goals[cell_at(goal.position)] = goal
	var here := cell_at(me().position)
	if goals.has(here):
		go(goals[here].position)
		return
	var from := {here: here}
	var line := [here]
	while not line.is_empty():
		var cell: Vector2i = line.pop_front()
		if goals.has(cell):
			while from[cell] != here:
				cell = from[cell]
			go(game.place(cell))
			return
		for next: Vector2i in game.maze.open[cell]:
			if not from.has(next):
				from[next] = cell
				line.append(next)


func press(action: String, strength: float) -> void:
	if strength > 0.05:
		Input.action_press(action + keys, minf(strength, 1.0))


# Fetches the ball, leads it before the goal, and kicks while it runs into a corner. It rolls it at the
# pins that still stand.
func play_ball() -> void:
	var ball: Variant = game.balls[0]
	var here: Vector2 = game.ground(me().position)
	var corner := -1.0 if int(time / 4.0) % 2 else 1.0
	# Whoever plays against the first player has the other goal.
	var ahead := -1.0 if keys and game.rivals else 1.0
	var way := Vector2(corner, -ahead)
	if here.distance_to(ball.at) > 1.9:
		way = ball.at + Vector2(0, 0.6 * ahead) - here
	elif game.pins:
		way = Vector2(game.pins.filter(func(pin: Variant) -> bool: return pin.out <= 0.0)[0].at.x - here.x, 0) * 5.0
		if absf(way.x) < 1.0:
			press("interact", float(int(time * 10.0) % 2))
	elif here.distance_to(game.AIM * ahead) > 8.0:
		way = (game.AIM + Vector2(-corner * 4.0, 4.0)) * ahead - here
	elif int(time * 10.0) % 4 == 0:
		press("interact", 1.0)
	go(me().position + game.place(way))
