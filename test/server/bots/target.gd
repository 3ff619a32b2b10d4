extends Node
# Begins, and then only stands there to be shot at.

var most := 0


func _physics_process(_delta: float) -> void:
	var game := get_tree().root.find_child("Game", true, false)
	if not game or not game.hud:
		return
	if game.playing and game.waiting:
		game.begin()
	most = maxi(most, game.their_shots.size())
	if game.hearts == 0 and game.time > 1.0:
		print("BOT was hit until the end, by %d at once" % most)
		get_tree().quit()
