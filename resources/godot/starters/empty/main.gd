extends Node2D
# The Empty 2D starter: a welcome text that bobs up and down. Replace it with your game.

var time := 0.0

@onready var welcome: Label = $Welcome
@onready var welcome_y := welcome.position.y


func _process(delta: float) -> void:
	time += delta
	welcome.position.y = welcome_y + sin(time * 2.0) * 12.0
