@tool
extends "res://parts/game_base.gd"
# Find everything in the garden before the time is up.

const FIELD := Rect2(-800, -600, 1600, 1200)

var blocks: Array[Rect2] = []


func build() -> void:
	add_block(FIELD.grow(400), Settings.GROUND.darkened(0.25), false)
	add_block(FIELD, Settings.GROUND, false)
	for wall in [Rect2(-840, -640, 1680, 40), Rect2(-840, 600, 1680, 40), Rect2(-840, -600, 40, 1200), Rect2(800, -600, 40, 1200)]:
		add_block(wall, Settings.GROUND.darkened(0.45))
	for i in 9:
		var block := Rect2(_free_place(90), Vector2(randf_range(70, 150), randf_range(60, 120)))
		blocks.append(block)
		add_block(block, Color.from_hsv(fmod(i * 0.13, 1.0), 0.45, 0.9))
	for i in Settings.ITEMS:
		add_item(_free_place(50))
	for i in Settings.ENEMIES:
		add_enemy(Vector2(600, 0).rotated(i * TAU / Settings.ENEMIES))


func start() -> void:
	player.set_spawn(Vector2.ZERO)
	hud.show_help("Find all %d %s!" % [items.size(), Settings.ITEM.plural], "WASD or arrows: walk")


func play(delta: float) -> void:
	hud.points.text = "%s: %d of %d" % [Settings.ITEM.plural.capitalize(), score, score + items.size()]
	for i in enemies.size():
		var enemy := enemies[i]
		var near := enemy.position.distance_to(player.position) < 330.0
		var round_trip := Vector2(600, 0).rotated(time * 0.3 + i * TAU / enemies.size())
		walk(enemy, player.position if near else round_trip, delta)
	if items.is_empty():
		win("You found all %d %s." % [score, Settings.ITEM.plural])


func _free_place(room: float) -> Vector2:
	for attempt in 60:
		var at := Vector2(randf_range(-720, 640), randf_range(-520, 460))
		var free := at.length() > 200.0
		for block in blocks:
			free = free and not block.grow(room).has_point(at)
		if free:
			return at
	return Vector2(700, 500)
