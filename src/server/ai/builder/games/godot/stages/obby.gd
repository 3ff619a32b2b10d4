extends Node3D
# An obby over lava. The course, its checkpoints and the clock are made by obby_game.gd.

const STAGES := 10


func _ready() -> void:
	add_child(preload("res://sound_kit.gd").new())
	add_child(preload("res://score_hud.gd").new())
	var game := preload("res://obby_game.gd").new()
	game.stages = STAGES
	add_child(game)
