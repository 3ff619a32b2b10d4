@tool
extends "res://parts/game_base.gd"
# They come in waves. Stay away from them and zap them all; the last wave brings the boss.

const FIELD := 21.0
const ZAP_EVERY := 0.26
const ZAP_SPEED := 24.0
const REACH := 8.0

var wave := 0
var next_wave := 2.5
var reload: Array[float] = [0.0, 0.0]  # of each player
var clicked := false
var zaps: Array[Node3D] = []
var strength: Dictionary = {}  # how many more hits each enemy takes


func build() -> void:
	Shapes.add(self, Shapes.cone(FIELD + 1.5, 0.06, FIELD + 1.5, 48), Settings.PAINT)
	Shapes.add(self, Shapes.cone(FIELD + 0.9, 0.08, FIELD + 0.9, 48), Effects.calm(Settings.GROUND.lightened(0.12)))
	for i in 26:
		add_scenery(Vector3(0, 0, FIELD + 3 + i % 3 * 2).rotated(Vector3.UP, i * TAU / 26.0), i)
	for i in 8:
		var at := Vector3(0, 0, 12).rotated(Vector3.UP, (i + 0.5) * TAU / 8.0)
		add_block(Vector3(2.4, 1.2, 2.4), at, Settings.PAINT.lerp(Settings.GROUND, 0.5))
	var things := each(Settings.ITEMS)
	for i in things.size():
		add_item(things[i], Vector3(0, 1.1, randf_range(6, 17)).rotated(Vector3.UP, i * TAU / things.size()))


func start() -> void:
	set_camera(0.62, 12.5)
	name_buttons("ZAP")
	show_help("Zap %s! Keep moving, they must not touch you." % all_the(Settings.ENEMIES),
			"Hold E or the left mouse button: zap   %s   %s" % [walk_keys(), jump_key()])


func _unhandled_input(event: InputEvent) -> void:
	if event is InputEventMouseButton and event.button_index == MOUSE_BUTTON_LEFT:
		clicked = event.pressed
		if waiting and playing:
			begin()


func play(delta: float) -> void:
	hud.points.text = tally()
	for enemy in enemies:
		enemy.goal = near(enemy.position).global_position
	for i in heroes.size():
		var hero := heroes[i]
		var here := Vector2(hero.global_position.x, hero.global_position.z).limit_length(FIELD)
		hero.global_position = Vector3(here.x, hero.global_position.y, here.y)
		reload[i] -= delta
		if reload[i] <= 0.0 and ((clicked and hero == player) or Input.is_action_pressed("interact" + hero.keys)):
			reload[i] = ZAP_EVERY
			_zap(hero)
	for zap: Node3D in zaps.duplicate():
		_fly(zap, delta)
	if enemies.is_empty():
		next_wave -= delta
		if next_wave <= 0.0:
			_send_wave()
	hud.clock.text = "Wave %d of %d" % [maxi(wave, 1), Settings.LENGTH]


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
		var enemy := add_enemy(foes[i], Vector3(0, 0, FIELD).rotated(Vector3.UP, i * TAU / foes.size() + wave))
		enemy.speed *= randf_range(0.8, 1.15)
		strength[enemy] = 2 if enemy.scale.y < 1.5 else 10
	if wave == Settings.LENGTH:
		var boss := add_enemy((comers(true) + foes)[0], Vector3(0, 0, -FIELD))
		boss.scale = Vector3.ONE * 2.2
		boss.speed *= 0.7
		strength[boss] = 10
		hud.say("Here comes the boss!")
	else:
		hud.say("Wave %d" % wave)
	sounds.play("ready")


func _zap(hero: CharacterBody3D) -> void:
	var model := model_of(hero)
	var from := hero.global_position + Vector3(0, 1.1, 0)
	var way := -model.global_basis.z.normalized()
	var nearest := _nearest(from)
	if nearest:
		way = (nearest.global_position + Vector3(0, 1.0 * nearest.scale.y, 0) - from).normalized()
		model.rotation.y = atan2(-way.x, -way.z)
	var zap := Shapes.add(self, Shapes.ball(0.5), Settings.PAINT, from + way)
	zap.material_override = Shapes.paint(Settings.PAINT, 1.5)
	zap.set_meta("way", way)
	zaps.append(zap)
	sounds.play("zap")


func _nearest(from: Vector3) -> Enemy:
	var best: Enemy = null
	for enemy in enemies:
		if enemy.position.distance_to(from) < (best.position.distance_to(from) if best else REACH):
			best = enemy
	return best


func _fly(zap: Node3D, delta: float) -> void:
	zap.position += Vector3(zap.get_meta("way")) * ZAP_SPEED * delta
	for enemy: Enemy in enemies.duplicate():
		var middle := enemy.position + Vector3(0, enemy.scale.y, 0)
		if zap.position.distance_to(middle) < 1.1 * enemy.scale.y:
			_hit(enemy, zap.get_meta("way"))
			zap.position.y = -100.0
	if absf(zap.position.y) > 30.0 or zap.position.length() > FIELD * 1.6:
		zaps.erase(zap)
		zap.queue_free()


func _hit(enemy: Enemy, way: Vector3) -> void:
	strength[enemy] -= 1
	enemy.position += Vector3(way.x, 0, way.z) * 0.7 / enemy.scale.y
	Effects.sparkle(self, enemy.position + Vector3(0, enemy.scale.y, 0), Settings.PAINT)
	if strength[enemy] > 0:
		return
	sounds.play("pop")
	enemies.erase(enemy)
	strength.erase(enemy)
	if Settings.ITEMS:
		add_item(Settings.ITEMS[0], enemy.position + Vector3(0, 1.1, 0))
	enemy.queue_free()
