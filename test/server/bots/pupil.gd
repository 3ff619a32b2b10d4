extends "res://player_bot.gd"
# Takes a wrong answer to the first task, and right ones from then on. At the end it prints how often that
# task was asked.

var first: Dictionary = {}
var now: Dictionary = {}
var asked := 0


func _physics_process(delta: float) -> void:
	var task: Dictionary = game.tasks[0] if game and game.tasks else {}
	if first.is_empty():
		first = task
	if task != now and task == first:
		asked += 1
	now = task
	if began and not game.playing:
		print("BOT was asked %d times, score %d" % [asked, game.score])
	super(delta)


func is_right(item: Node) -> bool:
	return super(item) != (asked == 1 and game.tasks[0] == first)
