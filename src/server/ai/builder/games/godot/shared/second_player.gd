extends Node
# The second player, at the same keyboard. While nobody presses its keys it goes along as a friend does.

const KEYS := {
	"move_left": KEY_LEFT, "move_right": KEY_RIGHT, "move_up": KEY_UP, "move_down": KEY_DOWN,
	"jump": KEY_ENTER, "interact": KEY_L,
}
# A key as the start card of a game for one names it, and what each of two has for it.
const NAMES := {
	"WASD or arrows": ["W, A, S, D", "Arrow keys"],
	"A, D or Left, Right": ["A, D", "Left, Right"],
	"W or Up": ["W", "Up"],
	"S or Down": ["S", "Down"],
	"Space": ["Space", "Enter"],
	"Hold Space": ["Hold Space", "Hold Enter"],
	"E or left mouse button": ["E", "L"],
	"E, Space or the left mouse button": ["Space", "Enter"],
	"Shift": ["", ""],
	"Right mouse button": ["", ""],
	"Mouse wheel": ["", ""],
}
# So long after the last key somebody still plays.
const PATIENCE := 15.0

var game: Node
var look: Dictionary
var body: Node
var idle := INF
# Who was left far behind, and comes after.
var late: Node


# `beside` is where it stands, seen from the first player.
func join(its_look: Dictionary, beside: Variant) -> void:
	look = its_look
	game = get_parent()
	_share_keys()
	var first: Node = game.player
	body = load(first.scene_file_path).instantiate()
	body.name = "Player2"
	body.keys = "_2"
	# Whatever is for the player of a game stays with the first one: its camera and the buttons on the screen.
	body.remove_from_group("player")
	body.get_node("Touch").free()
	for eye in body.find_children("Camera"):
		eye.set("current", false)
		eye.set("enabled", false)
	# The two walk through each other, or one would push the other off a platform.
	body.collision_layer = 0
	body.add_collision_exception_with(first)
	body.position = first.position + beside
	first.add_sibling(body)
	game.dress_hero(body, game.in_race(look, Color(str(look.color)).darkened(0.2)))
	game.friends.push_front(body)
	game.name_buttons("")


# Takes the arrows from the first player. They stay so when the scene begins anew.
func _share_keys() -> void:
	for action: String in KEYS:
		for event in InputMap.action_get_events(action):
			if event is InputEventKey and event.physical_keycode in KEYS.values():
				InputMap.action_erase_event(action, event)
		if not InputMap.has_action(action + "_2"):
			var key := InputEventKey.new()
			key.physical_keycode = KEYS[action]
			InputMap.add_action(action + "_2")
			InputMap.action_add_event(action + "_2", key)


func is_pressed() -> bool:
	return KEYS.keys().any(func(action: String) -> bool: return Input.is_action_pressed(action + "_2"))


func look_after(delta: float) -> void:
	idle = 0.0 if is_pressed() else idle + delta
	_let_play(idle <= PATIENCE)
	var first: Node = game.player
	body.spawn_point = first.spawn_point
	var far: float = body.global_position.distance_to(first.global_position)
	if late == null and far > game.leash:
		late = first if body in game.heroes and game.is_ahead(body) else body
	for who: Node in [first, body]:
		who.set_physics_process(who != late and who in game.heroes)
	if late == null:
		return
	var other: Node = first if late == body else body
	late.velocity *= 0.0
	late.global_position += (other.global_position - late.global_position) * minf(5.0 * delta, 1.0)
	if far < game.STRIDE * 2.5:
		# Never into a wall, nor beside a platform.
		if game.Settings.KIND == "jump" or not game.is_free(late.global_position, other.global_position):
			late.global_position = other.global_position
		late = null


func _let_play(plays: bool) -> void:
	if plays == (body in game.heroes):
		return
	game.heroes.erase(body)
	game.friends.erase(body)
	if plays:
		game.heroes.append(body)
		body.velocity *= 0.0
		# A friend may hover beside a platform.
		if game.Settings.KIND == "jump":
			body.global_position = game.player.global_position
	else:
		game.friends.push_front(body)
		game.model_of(body).visible = true


# The keys of each player, a line for each.
func tell(usual: String) -> String:
	var lines: PackedStringArray = []
	for i in 2:
		var own: PackedStringArray = []
		for said in usual.split("   "):
			var key := said.get_slice(": ", 0)
			# What else there is, only the first player has.
			var name: String = NAMES[key][i] if key in NAMES else key if i == 0 else ""
			if name:
				own.append("%s: %s" % [name, said.get_slice(": ", 1)])
		lines.append("Player %d   %s" % [i + 1, "   ".join(own)])
	if DisplayServer.is_touchscreen_available():
		lines[1] = "Player 2 needs a keyboard with arrow keys, and goes along until somebody presses them."
	return "\n".join(lines)
