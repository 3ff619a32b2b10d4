extends Node
# What the probes of all starters share: they play a game's main scene and print facts, one a line.

var main: Node


func _ready() -> void:
	get_tree().root.size = Vector2i(1280, 720)
	main = load("res://main.tscn").instantiate()
	get_tree().root.add_child.call_deferred(main)
	await frames(30)
	await play()
	get_tree().quit()


func play() -> void:
	pass


func hold(action: String, count: int) -> void:
	Input.action_press(action)
	await frames(count)
	Input.action_release(action)


func frames(count: int) -> void:
	for i in count:
		await get_tree().physics_frame


func fact(what: String, value: Variant) -> void:
	if value is Vector3:
		value = value.snapped(Vector3.ONE * 0.1)
	elif value is Vector2:
		value = value.snapped(Vector2.ONE)
	elif value is float:
		value = snappedf(value, 0.01)
	print("FACT ", what, ": ", value)
