extends "res://probe.gd"
# Coin Factory: three presses of the button, then the first coin of the belt.


func play() -> void:
	var counter: Label = main.get_node("CoinCounter")
	fact("starts with", counter.text)
	for i in 3:
		click(true)
		await frames(2)
		click(false)
		await frames(2)
	fact("after three presses", counter.text)
	var coins := main.get_node("Coins")
	while coins.get_child_count() == 0:
		await frames(1)
	var dropped := Engine.get_physics_frames()
	while main.coins == 3:
		await frames(1)
	fact("seconds on the belt", snappedf((Engine.get_physics_frames() - dropped) / 60.0, 0.1))


func click(pressed: bool) -> void:
	var event := InputEventMouseButton.new()
	event.button_index = MOUSE_BUTTON_LEFT
	event.position = main.get_node("MakeCoin").get_rect().get_center()
	event.pressed = pressed
	get_viewport().push_input(event)
