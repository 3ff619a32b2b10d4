@tool
extends "res://parts/game_base.gd"
# They come in waves. Stay away from them and hit them all; the last wave brings the boss.

const FIELD := 21.0

var wave := 0
var next_wave := 1.0


func build() -> void:
	Shapes.add(self, Shapes.cone(FIELD + 1.5, 0.06, FIELD + 1.5, 48), Settings.PAINT)
	Shapes.add(self, Shapes.cone(FIELD + 0.9, 0.08, FIELD + 0.9, 48), Effects.calm(Settings.GROUND.lightened(0.12)))
	for i in 26:
		add_scenery(Vector3(0, 0, FIELD + 3 + i % 3 * 2).rotated(Vector3.UP, i * TAU / 26.0), i)
	for i in 8:
		var at := Vector3(0, 0, 12).rotated(Vector3.UP, (i + 0.5) * TAU / 8.0)
		add_block(Vector3(2.4, 1.2, 2.4), at, Settings.PAINT.lerp(Settings.GROUND, 0.5))
	var things := each(finds)
	for i in things.size():
		add_item(things[i], Vector3(0, 1.1, randf_range(6, 17)).rotated(Vector3.UP, i * TAU / things.size()))


func start() -> void:
	set_camera(0.55, 11.0)
	show_help("%s %s! They must not touch you." % [capital(Settings.WEAPON.does), all_the(hunters)],
			"%s   %s" % [walk_keys(), jump_key()])


func play(delta: float) -> void:
	hud.points.text = tally()
	for enemy in enemies:
		enemy.goal = near(enemy.position).global_position
	for hero in heroes:
		var here := Vector2(hero.global_position.x, hero.global_position.z).limit_length(FIELD)
		hero.global_position = Vector3(here.x, hero.global_position.y, here.y)
	if enemies.is_empty():
		next_wave -= delta
		if next_wave <= 0.0:
			_send_wave()
	hud.clock.text = "Wave %d of %d" % [maxi(wave, 1), Settings.LENGTH]


func _send_wave() -> void:
	if wave == Settings.LENGTH:
		win("You beat %s! %s" % [all_the(hunters), tally()])
		return
	wave += 1
	next_wave = 2.0
	var foes := comers()
	for i in (wave - 1) * 2:
		foes.append(foes[i])
	for i in foes.size():
		var at := player.global_position * Vector3(1, 0, 1) + Vector3(0, 0, randf_range(10, 14)).rotated(Vector3.UP, i * TAU / foes.size() + wave)
		var enemy := add_enemy(foes[i], at.limit_length(FIELD))
		# It comes out of the ground.
		enemy.chase = -1.0
		enemy.model.create_tween().tween_property(enemy.model, "scale", Vector3.ONE, 0.9).from(Vector3(1.2, 0.02, 1.2)).set_trans(Tween.TRANS_BACK).set_ease(Tween.EASE_OUT)
		enemy.speed *= randf_range(1.0, 1.4)
		enemy.set_meta("strength", 2.0 if enemy.scale.y < 1.5 else 10.0)
	if wave == Settings.LENGTH:
		var boss := add_enemy((comers(true) + foes)[0], Vector3(0, 0, -FIELD))
		boss.scale = Vector3.ONE * 2.2
		boss.speed *= 0.7
		boss.set_meta("strength", 10.0)
		hud.say("Here comes the boss!")
	else:
		hud.say("Wave %d" % wave)
	sounds.play("ready")
