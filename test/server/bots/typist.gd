extends Node
# Holds real keys of both players at once, and tells who walked where.

const HELD: Array[Key] = [KEY_W, KEY_LEFT, KEY_L]


func _ready() -> void:
	await get_tree().create_timer(3.0).timeout
	var game := get_tree().root.find_child("Game", true, false)
	_press(KEY_RIGHT, true)
	await get_tree().create_timer(0.2).timeout
	_press(KEY_RIGHT, false)
	var starts: Array = game.players().map(func(who: Node) -> Variant: return who.position)
	for key in HELD:
		_press(key, true)
	await get_tree().create_timer(0.5).timeout
	var said: Array = range(2).map(func(i: int) -> String: return _way(game.players()[i].position - starts[i]))
	print("BOT one went %s, the other %s%s" % (said + [", and acts" if Input.is_action_pressed("interact_2") else ""]))
	get_tree().quit()


func _press(key: Key, pressed: bool) -> void:
	var event := InputEventKey.new()
	event.physical_keycode = key
	event.pressed = pressed
	Input.parse_input_event(event)


func _way(off: Variant) -> String:
	var flat := Vector2(off.x, off.z if off is Vector3 else off.y)
	if absf(flat.x) > absf(flat.y) * 3.0:
		return "left" if flat.x < 0.0 else "right"
	return "up" if flat.y < 0.0 and absf(flat.y) > absf(flat.x) * 3.0 else "elsewhere"
