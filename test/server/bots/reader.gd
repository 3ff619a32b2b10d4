extends Node
# Reads the start card for two minutes and presses nothing.


func _ready() -> void:
	await get_tree().create_timer(120.0).timeout
	var game := get_tree().root.find_child("Game", true, false)
	print("BOT %s, hearts %d" % ["read on" if game.playing else "is out", game.hearts])
	get_tree().quit()
