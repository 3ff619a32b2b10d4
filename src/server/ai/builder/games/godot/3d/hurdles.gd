@tool
extends "res://parts/game_base.gd"
# Run along the path and jump over all that stands there. Whoever runs into it stumbles, and tries once more.

const Hurdle := preload("res://parts/hurdle.gd")
const WIDTH := 8.0
const GAP := 13.0
# One is a little faster here, for the run-up.
const PACE := 1.2

var hurdles: Array[Hurdle] = []
var cleared := 0
var stumbles := 0
var end_at := 0.0


func build() -> void:
	var count: int = Settings.LENGTH + 2 * (level - 1)
	end_at = -GAP * (count + 1.0)
	_build_path()
	# The starter's own ground ends after 256 m.
	var more := -end_at - 216.0
	if more > 0.0:
		add_block(Vector3(512, 1, more), Vector3(0, -1, -256.0 - more / 2.0), Effects.calm(Settings.GROUND))
	for i in count:
		var hurdle := Hurdle.new()
		hurdle.wide = WIDTH
		hurdle.build(Settings.DANGER)
		hurdle.position = on_path(-GAP * (i + 1))
		add_child(hurdle)
		hurdles.append(hurdle)
	# Over each of them one thing, so that a jump is worth it; the others lie between.
	var things := each(finds)
	for i in things.size():
		var is_high := i < count
		var at := on_path(-GAP * (i % count + (1.0 if is_high else 1.5)), 0.0 if is_high else randf_range(-2.5, 2.5))
		add_item(things[i], at + Vector3(0, 2.7 if is_high else 1.1, 0))
	var foes := comers()
	for i in mini(foes.size(), count / 3):
		add_enemy(foes[i], on_path(-GAP * (i * 3 + 3.5))).set_meta("home", on_path(-GAP * (i * 3 + 3.5)))
	for i in Settings.BUILT.size():
		var what: String = Settings.BUILT[i]
		var is_above := what in ["rainbow", "clouds"]
		add_built(what, on_path(-10.0 - i * 9.0, 0.0 if is_above else 9.0 if i % 2 else -9.0))


# The path winds a little.
func on_path(z: float, aside := 0.0) -> Vector3:
	return Vector3(sin(z * 0.04) * 5.0 + aside, 0, z)


func _build_path() -> void:
	var sand := Settings.GROUND.lerp(Color(0.95, 0.84, 0.62), 0.75)
	var edges := PackedVector3Array()
	for i in int((28.0 - end_at) / 2.0):
		var z := 10.0 - i * 2.0
		for side in [1.0, -1.0]:
			var edge := on_path(z, side * (WIDTH / 2.0 + 0.6))
			var next := on_path(z - 2.0, side * (WIDTH / 2.0 + 0.6))
			edges.append(edge + Vector3(0, 0.05, 0))
			if i % 2 == 0:
				Shapes.add(self, Shapes.box(0.16, 0.8, 0.16), Color.WHITE, edge + Vector3(0, 0.4, 0))
			Shapes.add(self, Shapes.box(0.1, 0.12, 2.1), Color.WHITE, (edge + next) / 2.0 + Vector3(0, 0.7, 0), Vector3(0, rad_to_deg(atan2(edge.x - next.x, 2.0)), 0))
		if i % 3 == 0:
			add_scenery(on_path(z, (-1.0 if i % 2 else 1.0) * randf_range(8, 15)), i)
	Shapes.add(self, Shapes.ribbon(edges), sand)
	var end := on_path(end_at)
	for side in [-1.0, 1.0]:
		Shapes.add(self, Shapes.cone(0.2, 5.0, 0.2), Color.WHITE, end + Vector3(side * (WIDTH / 2.0 + 0.3), 2.5, 0))
	Shapes.add(self, Shapes.box(WIDTH + 1.0, 1.2, 0.3), Color(1.0, 0.78, 0.2), end + Vector3(0, 5.0, 0))
	for i in 5:
		Shapes.add(self, Shapes.cut_out(Shapes.star_outline(1.0), 0.1), Color.WHITE, end + Vector3((i - 2) * 1.6, 5.0, 0.2))


func start() -> void:
	set_camera(0.4, 9.5)
	for hero in heroes:
		hero.speed_multiplier *= PACE
	for i in int(-end_at / 40.0) + 1:
		var lawn := Node3D.new()
		lawn.position.z = -i * 40.0
		add_child(lawn)
		Effects.strew(lawn, Settings.GROUND, Settings.WORLD, 20.0, func(at: Vector3) -> bool:
			return absf(at.x - on_path(at.z - i * 40.0).x) > WIDTH / 2.0 + 1.0)
	# Nobody loses a heart by a stumble.
	if enemies.is_empty():
		hud.show_hearts(0)
	hud.points.horizontal_alignment = HORIZONTAL_ALIGNMENT_LEFT
	show_help(hurdle_goal(), keys("%s   %s   Shift: faster" % [walk_keys(), jump_key()]))


func meadow() -> float:
	return 0.0


# Behind the finish there is room for a fight.
func another_place(_home: Vector3) -> Vector3:
	return on_path(end_at - randf_range(1.0, 14.0), randf_range(-7.0, 7.0))


func is_ahead(other: Node) -> bool:
	return other.global_position.z < player.global_position.z


func play(_delta: float) -> void:
	for hero in heroes:
		_run(hero)
	for i in enemies.size():
		enemies[i].goal = enemies[i].get_meta("home") + Vector3(sin(time * Settings.ENEMY_SPEED + i) * 3.0, 0, 0)
	hud.points.text = hurdle_tally(cleared, hurdles.size())
	if heroes.any(func(hero: Node3D) -> bool: return hero.global_position.z < end_at):
		win_over_hurdles(stumbles)


func _run(hero: CharacterBody3D) -> void:
	var middle := on_path(hero.global_position.z).x
	hero.global_position.x = clampf(hero.global_position.x, middle - WIDTH * 0.45, middle + WIDTH * 0.45)
	# A horse rises with its head first.
	var model := model_of(hero)
	model.rotation.x = lerpf(model.rotation.x, hero.velocity.y * 0.035 if not hero.is_on_floor() else 0.0, 0.25)
	for hurdle in hurdles:
		var how := hurdle.watch(hero)
		if how > 0:
			cleared = maxi(cleared, hurdles.find(hurdle) + 1)
			Effects.sparkle(self, hurdle.position + Vector3.UP * 1.4, Color(str(Settings.DANGER.color)))
		elif how < 0:
			_stumble(hero, hurdle)


# Back for a new run-up.
func _stumble(hero: CharacterBody3D, hurdle: Hurdle) -> void:
	stumbles += 1
	hurdle.tip(0.2)
	sounds.play("ouch")
	hud.say("Oops! Jump a little earlier.")
	hero.global_position.z = hurdle.position.z + 1.0
	hero.velocity = Vector3(0, 5.0, 9.0)
	hero.can_move = false
	await get_tree().create_timer(0.5).timeout
	hero.can_move = playing
