extends "res://play.gd"


func play() -> void:
	var cars := {}
	var styles: Array[String] = ["sports", "police", "taxi", "jeep"]
	for i in 4:
		cars[styles[i]] = add("sports_car", {"style": styles[i]}, Vector3(i * 3.5 - 3, 0.1, -8))
	await seconds(0.3)
	await picture()
	await picture("near", Vector3(2, 0.5, -8), 8.0)
	var car: Node = cars.police
	car.enter(player)
	Input.action_press("move_up")
	await seconds(1)
	await picture("driving")
	check("fast", car.speed > 14)
	check("honks", [car.horn_button.visible, cars.taxi.horn_button.visible], [true, false])
	await key(KEY_H)
	check("heard", car.horn.playing)
