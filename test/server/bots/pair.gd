extends "res://player_bot.gd"
# Two play at one keyboard, each with the keys of its own.

var most := 0


func _ready() -> void:
	var other: Node = load("res://player_bot.gd").new()
	other.keys = "_2"
	add_child(other)


func _physics_process(delta: float) -> void:
	if game and game.playing:
		most = maxi(most, game.heroes.size())
	elif began and most < 2:
		print("BOT was alone")
	super(delta)
