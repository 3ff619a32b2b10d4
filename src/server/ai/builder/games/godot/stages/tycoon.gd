extends Node3D
# A coin factory. Plot, machines, conveyor and pads are made by tycoon_game.gd; this is what one can buy.

const BUILDS: Array[Dictionary] = [
	{"id": "dropper", "name": "Dropper", "price": 0, "kind": "dropper", "value": 1, "color": Color(0.75, 0.78, 0.85)},
	{"id": "belt", "name": "Faster Belt", "price": 25, "kind": "belt", "speed": 3.0, "color": Color(0.95, 0.4, 0.4)},
	{"id": "dropper2", "name": "Second Dropper", "price": 60, "kind": "dropper", "value": 1, "color": Color(0.95, 0.6, 0.35)},
	{"id": "golden", "name": "Golden Coins", "price": 150, "kind": "arch", "factor": 3, "color": Color(1.0, 0.8, 0.25)},
	{"id": "super", "name": "Super Dropper", "price": 500, "kind": "dropper", "value": 10, "color": Color(0.75, 0.45, 1.0)},
	{"id": "trophy", "name": "Trophy", "price": 2500, "kind": "statue", "income": 25, "color": Color(1.0, 0.8, 0.25)},
]


func _ready() -> void:
	add_child(preload("res://sound_kit.gd").new())
	var game := preload("res://tycoon_game.gd").new()
	game.builds = BUILDS
	add_child(game)
	game.plot.built.connect(func(id: String) -> void:
		if id == "trophy":
			game._tell("You did it!\nREBIRTH starts a new factory, which earns more.", 6.0))
