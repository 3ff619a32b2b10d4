extends "res://card.gd"


func play() -> void:
	var car := level.get_children().filter(func(node: Node) -> bool: return node.has_method("honk"))[0] as Node3D
	await seconds(0.7)
	await picture("start")
	await hold("interact")
	check("drives", car.driver == player)
	Input.action_press("move_up")
	await seconds(0.5)
	await card(car.global_position + Vector3(-3.6, 2.2, 4.6), car.global_position + Vector3(-0.6, 1.5, -4))
	await seconds(1.7)
	check("fast", car.speed > 12)
	await picture("later")
	Input.action_release("move_up")
