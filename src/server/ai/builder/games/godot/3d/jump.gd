@tool
extends "res://parts/game_base.gd"
# Jump from platform to platform to the golden island, and do not fall in. Where there is traffic, one walks
# over the road between the cars.

const TOP := 2.0
const LANE := 4.0
const ROAD_END := 30.0

var crosses: bool = Settings.DANGER.name == "traffic"

var platforms: Array[Node3D] = []
var moving: Array[AnimatableBody3D] = []
var island := Vector3.ZERO


func build() -> void:
	if not crosses:
		_build_sea()
	var color := Settings.PAINT
	add_block(Vector3(ROAD_END * 2.0 if crosses else 9.0, TOP, 18), Vector3(0, 0, -5), Settings.GROUND if crosses else color)
	start_height = TOP

	var reach := minf(1.0, minf(Settings.HERO_SPEED, Settings.HERO_JUMP))
	var edge := Vector3(0, TOP, -14)
	for i in Settings.LENGTH + 2 * (level - 1):
		var rest := i % 5 == 4
		if crosses:
			_add_lane(edge - Vector3(0, 0, LANE / 2.0), rest or i == 2, i)
			edge.z -= LANE
			continue
		var size := (5.0 if rest else randf_range(2.6, 3.4)) * Settings.ROOM
		# From one middle to the next it is as far as ever, so that nobody jumps too far.
		edge.z -= maxf(0.0, size / Settings.ROOM - size)
		edge.z -= (2.0 + minf(level, 6) * 0.15 + randf() * 0.5) * reach
		edge.x = clampf(edge.x + randf_range(-2.0, 2.0) * reach, -6, 6)
		edge.y = clampf(edge.y + randf_range(-0.5, 0.9) * reach, TOP - 0.5, TOP + 6)
		_add_platform(edge - Vector3(0, 0, size / 2.0), size, i, rest, color)
		edge.z -= size
	island = edge + Vector3(0, 0, -6.5 if crosses else -8.0)
	_build_island()

	for i in Settings.BUILT.size():
		var what: String = Settings.BUILT[i]
		if what in ["rainbow", "clouds"]:
			add_built(what, Vector3(0, TOP, -22 - i * 4))
			continue
		# On an island of its own, close enough for a jump.
		var at := Vector3(8.5 if i % 2 else -8.5, 0, -4 - i / 2 * 8)
		add_block(Vector3(6.5, TOP, 6.5), at, Settings.GROUND)
		add_built(what, at + Vector3(0, TOP, 0))
	var things := each(Settings.ITEMS)
	for i in things.size():
		var spot := platforms[i % platforms.size()]
		add_item(things[i], spot.position + Vector3(i / platforms.size() * 0.9, 1.9, 0))
	var foes := comers()
	if crosses:
		_send_cars(foes)
		return
	for i in mini(foes.size(), platforms.size() / 5):
		var enemy := add_enemy(foes[i], platforms[i * 5 + 4].position + Vector3(0, 0.2, 0))
		enemy.set_meta("home", enemy.position)


func start() -> void:
	set_camera(0.45, 9.0)
	if crosses:
		set_camera(0.75, 14.0)
	show_help("Cross the road to the golden island! Watch the cars." if crosses else
			"Jump to the golden island! Do not fall into the %s." % Settings.DANGER.name,
			keys("%s   %s   Right mouse button: look around" % [walk_keys(), jump_key()]))


func keep_in() -> void:
	for hero in heroes:
		if hero.global_position.y < 0.7:
			_fall_in(hero)


func another_place(_home: Vector3) -> Vector3:
	return island + Vector3(randf_range(-5.5, 5.5), 0, randf_range(-3.0, 5.5))


func play(_delta: float) -> void:
	hud.points.text = tally()
	for i in moving.size():
		var body := moving[i]
		body.position.x = body.get_meta("middle") + sin(time * 0.9 + i) * 1.8
	for i in enemies.size():
		if crosses:
			_drive_on(enemies[i])
			continue
		enemies[i].goal = enemies[i].get_meta("home") + Vector3(sin(time * Settings.ENEMY_SPEED + i) * 1.8, 0, 0)
	for spot in platforms:
		if spot.has_meta("flag") and near(spot.position).global_position.distance_to(spot.position) < 3.2:
			_reach_flag(spot)
	for hero in heroes:
		if hero.is_on_floor() and hero.global_position.distance_to(island) < 5.5:
			win("You reached the golden island! %s" % tally())
			return


func is_ahead(other: Node) -> bool:
	return other.global_position.z < player.global_position.z


func meadow() -> float:
	return 0.0


# A strip of road, or of grass where one is safe.
func _add_lane(middle: Vector3, safe: bool, i: int) -> void:
	var size := Vector3(ROAD_END * 2.0, TOP, LANE)
	add_block(size, Vector3(0, 0, middle.z), Settings.GROUND if safe else Color(str(Settings.DANGER.color)))
	var spot := Node3D.new()
	spot.position = Vector3(0, TOP, middle.z)
	add_child(spot)
	platforms.append(spot)
	if i % 5 == 4:
		_add_flag(spot)
	for k in 10:
		var at := spot.position + Vector3((k - 4.5) * 6.0, 0, 0)
		if not safe:
			Shapes.add(self, Shapes.box(2.4, 0.04, 0.2), Color.WHITE, at + Vector3(0, 0.02, LANE / 2.0 - 0.2))
		elif absf(at.x) > 5.0:
			add_scenery(at, i + k)


# Some drive in each lane, to the left or to the right.
func _send_cars(foes: Array[Dictionary]) -> void:
	for i in platforms.size():
		if i % 5 == 4 or i == 2 or foes.is_empty():
			continue
		var speed := randf_range(5.0, 8.0) * Settings.ENEMY_SPEED * (1.0 + 0.1 * (level - 1))
		var cars := clampi(foes.size() / 3, 1, 4)
		for k in cars:
			var look := foes[(i + k) % foes.size()].duplicate()
			look.color = Color(str(look.color)).lerp(Color.from_hsv(randf(), 0.65, 0.95), 0.45).to_html(false)
			var car := add_enemy(look, platforms[i].position + Vector3((k + randf() * 0.5) * ROAD_END * 2.0 / cars - ROAD_END, 0, 0))
			car.speed = speed
			car.set_meta("end", ROAD_END * (1.0 if i % 2 else -1.0))


func _drive_on(car: Enemy) -> void:
	var end: float = car.get_meta("end")
	car.goal = Vector3(end, car.position.y, car.position.z)
	if absf(car.position.x - end) < 0.5:
		car.position.x = -end


# Whoever is hit begins at the last flag again.
func hurt(news: String, who: Node = player) -> void:
	super(news)
	if crosses:
		who.respawn()


func _build_sea() -> void:
	var sea := MeshInstance3D.new()
	sea.mesh = PlaneMesh.new()
	sea.mesh.size = Vector2(400, 500)
	sea.position = Vector3(0, 0.3, -100)
	var paint := ShaderMaterial.new()
	paint.shader = preload("res://parts/liquid.gdshader")
	paint.set_shader_parameter("color", Color(str(Settings.DANGER.color)))
	sea.material_override = paint
	add_child(sea)
	for i in 26:
		var side := -1.0 if i % 2 == 0 else 1.0
		var at := Vector3(side * randf_range(13, 26), 0, 8 - i * 5.0)
		Shapes.add(self, Shapes.egg(7, 1.6, 7), Settings.GROUND, at)
		add_scenery(at + Vector3(0, 0.7, 0), i)


func _add_platform(middle: Vector3, size: float, i: int, rest: bool, color: Color) -> void:
	var shade := Color.from_hsv(fmod(color.h + i * 0.045, 1.0), color.s, color.v)
	if i % 4 == 2:
		var body := AnimatableBody3D.new()
		add_block(Vector3(size, 0.6, size), middle - Vector3(0, 0.6, 0), shade, body)
		body.set_meta("middle", middle.x)
		moving.append(body)
	else:
		add_block(Vector3(size, middle.y, size), Vector3(middle.x, 0, middle.z), shade)
	var spot := Node3D.new()
	spot.position = middle
	add_child(spot)
	platforms.append(spot)
	if rest:
		_add_flag(spot)


# It takes another colour later.
func _add_flag(spot: Node3D) -> void:
	spot.set_meta("moves", true)
	Shapes.add(spot, Shapes.cone(0.07, 2.6, 0.07), Color.WHITE, Vector3(-2, 1.3, 0))
	spot.set_meta("flag", Shapes.add(spot, Shapes.box(1.1, 0.7, 0.06), Color.GRAY, Vector3(-1.45, 2.2, 0)))


func _build_island() -> void:
	add_block(Vector3(13, island.y, 13), Vector3(island.x, 0, island.z), Color(1.0, 0.82, 0.3))
	var prize := Things.item("star", Color.GOLD)
	prize.scale = Vector3.ONE * 2.6
	prize.position = island + Vector3(0, 4, -3)
	add_child(prize)
	for side in [-1.0, 1.0]:
		add_scenery(island + Vector3(side * 5, 0, -4), 3)


func _reach_flag(spot: Node3D) -> void:
	var flag: MeshInstance3D = spot.get_meta("flag")
	spot.remove_meta("flag")
	flag.material_override = Shapes.paint(Color.LIME_GREEN, 0.4)
	player.spawn_point = spot.position + Vector3(0, 0.3, 0)
	sounds.play("ready")
	hud.say("Saved! You start here again.")


func _fall_in(hero: CharacterBody3D) -> void:
	hurt("Splash! Watch the %s." % Settings.DANGER.name)
	hero.velocity = Vector3(0, 13, 0)
	hero.can_move = false
	await get_tree().create_timer(0.6).timeout
	hero.respawn()
	hero.can_move = playing
