@tool
extends "res://parts/game_base.gd"
# They come in waves. Stay away from them and zap them all; the last wave brings the boss.

const REACH := 420.0

var wave := 0
var next_wave := 2.5
var reload: Array[float] = [0.0, 0.0]  # of each player
var clicked := false
var zaps: Array[Node2D] = []


func build() -> void:
	add_block(Rect2(-3000, -3000, 6000, 6000), Settings.GROUND, false)
	for i in 160:
		var at := Vector2(randf_range(-1500, 1500), randf_range(-1200, 1200))
		var size := randf_range(10, 44)
		add_block(Rect2(at, Vector2(size, size * 0.4)), Settings.GROUND.darkened(0.12), false)
	var things := each(Settings.ITEMS)
	for i in things.size():
		add_item(things[i], Vector2(randf_range(150, 500), 0).rotated(i * TAU / things.size()))


func start() -> void:
	player.set_spawn(Vector2.ZERO)
	name_buttons("ZAP", "")
	show_help("Zap %s! Keep moving, they must not touch you." % all_the(Settings.ENEMIES),
			"Hold Space or the left mouse button: zap   " + walk_keys())


func _unhandled_input(event: InputEvent) -> void:
	if event is InputEventMouseButton and event.button_index == MOUSE_BUTTON_LEFT:
		clicked = event.pressed
		if waiting and playing:
			begin()


func play(delta: float) -> void:
	hud.points.text = tally()
	hud.clock.text = "Wave %d of %d" % [maxi(wave, 1), Settings.LENGTH]
	# Who is new to it may stand still for the first levels.
	var pace := minf(1.0, 0.5 + level * 0.1)
	for enemy in enemies:
		walk(enemy, near(enemy.position).position, delta, (200.0 if enemy.scale.y < 1.5 else 150.0) * pace)
	for i in heroes.size():
		var hero := heroes[i]
		var zaps_now := Input.is_action_pressed("interact" + hero.keys) or Input.is_action_pressed("jump" + hero.keys)
		reload[i] -= delta
		if reload[i] <= 0.0 and (zaps_now or (clicked and hero == player)):
			reload[i] = 0.26
			_zap(hero)
	for zap: Node2D in zaps.duplicate():
		_fly(zap, delta)
	if enemies.is_empty():
		next_wave -= delta
		if next_wave <= 0.0:
			_send_wave()


func _send_wave() -> void:
	if wave == Settings.LENGTH:
		win("You zapped %s! %s" % [all_the(Settings.ENEMIES), tally()])
		return
	wave += 1
	next_wave = 2.0
	var foes := comers()
	for i in wave - 1:
		foes.append(foes[0])
	for i in foes.size():
		var enemy := add_enemy(foes[i], player.position + Vector2(620, 0).rotated(i * TAU / foes.size() + wave))
		enemy.set_meta("strength", 2 if enemy.scale.y < 1.5 else 10)
	if wave == Settings.LENGTH:
		var boss := add_enemy((comers(true) + foes)[0], player.position + Vector2(0, -680))
		boss.scale = Vector2.ONE * 2.2
		boss.set_meta("strength", 10)
	hud.say("Here comes the boss!" if wave == Settings.LENGTH else "Wave %d" % wave)
	sounds.play("ready")


func _zap(hero: CharacterBody2D) -> void:
	var nearest: Node2D = null
	for enemy in enemies:
		if enemy.position.distance_to(hero.position) < (nearest.position.distance_to(hero.position) if nearest else REACH):
			nearest = enemy
	var way: Vector2 = hero.facing
	if nearest:
		way = hero.position.direction_to(nearest.position)
	var zap := Looks.make({"shape": "ball", "color": Settings.PAINT.to_html(false)})
	zap.scale = Vector2.ONE * 0.7
	zap.position = hero.position + way * 30.0
	zap.set_meta("way", way)
	add_child(zap)
	zaps.append(zap)
	sounds.play("zap")


func _fly(zap: Node2D, delta: float) -> void:
	zap.position += Vector2(zap.get_meta("way")) * 760.0 * delta
	var gone := zap.position.distance_to(player.position) > 900.0
	for enemy: Node2D in enemies.duplicate():
		if not gone and zap.position.distance_to(enemy.position) < 34.0 * enemy.scale.y:
			gone = true
			enemy.set_meta("strength", enemy.get_meta("strength") - 1)
			enemy.position += Vector2(zap.get_meta("way")) * 20.0
			if enemy.get_meta("strength") <= 0:
				sounds.play("pop")
				enemies.erase(enemy)
				if Settings.ITEMS:
					add_item(Settings.ITEMS[0], enemy.position)
				enemy.queue_free()
	if gone:
		zaps.erase(zap)
		zap.queue_free()
