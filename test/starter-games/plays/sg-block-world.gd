extends "res://card.gd"


func play() -> void:
	await seconds(0.7)
	await picture("start")
	await seconds(6)
	await picture("soon")
	await card()
