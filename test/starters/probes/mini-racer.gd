extends "res://probe.gd"
# Mini Racer: speeds on road and grass, steering, and a wall.


func play() -> void:
	var car: CharacterBody2D = main.get_node("Car")
	await hold("steer_right", 20)
	fact("turns while standing", car.rotation)
	await hold("accelerate", 60)
	fact("top speed", car.speed)

	car.position = Vector2(1000, 600)
	await hold("accelerate", 10)
	fact("top speed on grass", car.speed)

	car.position = Vector2(2700, 0)
	car.speed = 600.0
	car.velocity = Vector2(600, 0)
	await frames(20)
	fact("stopped by the wall", car.speed < 20.0 and car.position.x < 2800.0)
