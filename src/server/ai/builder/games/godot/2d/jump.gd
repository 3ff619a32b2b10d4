@tool
extends "res://parts/game_base.gd"
# Jump from platform to platform to the golden island, and do not fall in.

const SEA := 640.0

var platforms: Array[Rect2] = []
var flags: Array[ColorRect] = []
var goal := Vector2.ZERO


func build() -> void:
	for i in 9:
		add_block(Rect2(i * 900 - 600, 380 + i % 3 * 60, 700, 600), Settings.GROUND.lerp(Settings.SKY, 0.55), false)
	var edge := Vector2(620, 540)
	add_block(Rect2(-600, edge.y, 600 + edge.x, 400), Settings.PAINT)
	var reach := minf(1.0, minf(Settings.HERO_SPEED, Settings.HERO_JUMP))
	for i in Settings.LENGTH + 2 * (level - 1):
		edge.x += (90.0 + randf() * 50.0 + minf(level, 6) * 6.0) * reach
		edge.y = clampf(edge.y + randf_range(-85, 70) * reach, 240, 560)
		var width := 300.0 if i % 5 == 4 else randf_range(120, 190)
		var color := Color.from_hsv(fmod(Settings.PAINT.h + i * 0.045, 1.0), Settings.PAINT.s, Settings.PAINT.v)
		platforms.append(Rect2(edge, Vector2(width, 36)))
		add_block(platforms[i], color)
		if i % 5 == 4:
			flags.append(_add_flag(edge + Vector2(40, 0), Color.GRAY))
		edge.x += width
	add_block(Rect2(edge.x + 110, 480, 900, 400), Color(1.0, 0.82, 0.3))
	goal = Vector2(edge.x + 420, 480)
	_add_flag(goal, Color.GOLD)
	add_block(Rect2(-2000, SEA, edge.x + 5000, 900), Color(str(Settings.DANGER.color)), false).z_index = 5
	var things := each(Settings.ITEMS)
	for i in things.size():
		var spot := platforms[i % platforms.size()]
		add_item(things[i], spot.get_center() + Vector2(i / platforms.size() * 40.0, -65))
	var foes := each(Settings.ENEMIES)
	for i in mini(foes.size(), flags.size()):
		add_enemy(foes[i], platforms[i * 5 + 4].get_center() + Vector2(60, -46))


func start() -> void:
	player.side_view = true
	name_buttons("")
	player.set_spawn(Vector2(120, 500))
	hud.show_help("Jump to the golden island! Do not fall into the %s." % Settings.DANGER.name,
			"A, D or Left, Right: walk   " + jump_key())


func play(delta: float) -> void:
	hud.points.text = tally()
	for i in enemies.size():
		var home := platforms[i * 5 + 4].get_center() + Vector2(0, -46)
		walk(enemies[i], home + Vector2(sin(time * Settings.ENEMY_SPEED + i) * 110.0, 0), delta)
	for flag in flags:
		if flag.color == Color.GRAY and player.position.x > flag.position.x and player.position.y < SEA:
			flag.color = Color.LIME_GREEN
			player.spawn_point = flag.position + Vector2(30, 40)
			sounds.play("ready")
			hud.say("Saved! You start here again.")
	if player.position.y > SEA:
		hurt("Splash! Watch the %s." % Settings.DANGER.name)
		player.respawn()
	elif player.position.x > goal.x and player.is_on_floor():
		win("You reached the golden island! %s" % tally())


func _add_flag(foot: Vector2, color: Color) -> ColorRect:
	add_block(Rect2(foot.x - 4, foot.y - 110, 6, 110), Color.WHITE, false)
	return add_block(Rect2(foot.x + 2, foot.y - 110, 52, 34), color, false)
