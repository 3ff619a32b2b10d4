@tool
extends "res://parts/game_base.gd"
# Jump from platform to platform to the golden island, and do not fall in. Where there is traffic, one walks
# over the road between the cars. Where there is a tower or a tree to climb, the platforms lead up round it.

const TOP := 2.0
const LANE := 4.0
const ROAD_END := 30.0
# Round this one climbs, so far from its middle, and so high with each step.
const AXIS := Vector3(0, 0, -21.5)
const ROUND := 5.8
const STEP := 1.1

var crosses: bool = Settings.DANGER.name == "traffic"
var climbs: bool = Settings.CLIMB != "" and not crosses
var sea: MeshInstance3D
# The further apart, the higher the level.
var turn := 0.6 + 0.03 * minf(level - 1, 5)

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
		if climbs:
			edge = AXIS + Vector3(0, TOP + (i + 1) * STEP * reach, ROUND).rotated(Vector3.UP, i * turn)
			_add_step(edge, i, rest, color)
			continue
		var size := (5.0 if rest else randf_range(2.6, 3.4)) * Settings.ROOM
		# From one middle to the next it is as far as ever, so that nobody jumps too far.
		edge.z -= maxf(0.0, size / Settings.ROOM - size)
		edge.z -= (2.0 + minf(level, 6) * 0.15 + randf() * 0.5) * reach
		edge.x = clampf(edge.x + randf_range(-2.0, 2.0) * reach, -6, 6)
		edge.y = clampf(edge.y + randf_range(-0.5, 0.9) * reach, TOP - 0.5, TOP + 6)
		_add_platform(edge - Vector3(0, 0, size / 2.0), size, i, rest, color)
		edge.z -= size
	island = Vector3(AXIS.x, edge.y + 0.9, AXIS.z) if climbs else edge + Vector3(0, 0, -6.5 if crosses else -8.0)
	_build_island()
	if climbs:
		_build_trunk()

	for i in Settings.BUILT.size():
		var what: String = Settings.BUILT[i]
		if what in ["rainbow", "clouds"]:
			add_built(what, Vector3(0, TOP, -22 - i * 4))
			continue
		# On an island of its own, close enough for a jump.
		var at := Vector3(8.5 if i % 2 else -8.5, 0, -4 - i / 2 * 8)
		add_block(Vector3(6.5, TOP, 6.5), at, Settings.GROUND)
		add_built(what, at + Vector3(0, TOP, 0))
	var things := each(finds)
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
	var goal := ("Climb the %s" % Settings.CLIMB if climbs else "Jump to the golden island") + last_fight() + "!"
	var danger := " The %s is rising." if Settings.DANGER.has("rises") else " Do not fall into the %s."
	show_help("Cross the road to the golden island! Watch the cars." if crosses else goal + danger % Settings.DANGER.name,
			keys("%s   %s   Right mouse button: look around" % [walk_keys(), jump_key()]))


func keep_in() -> void:
	for hero in heroes:
		if hero.global_position.y < (0.7 if crosses else sea.position.y + 0.4):
			_fall_in(hero)


func another_place(_home: Vector3) -> Vector3:
	var off := Vector3(randf_range(-5.5, 5.5), 0, randf_range(-3.0, 5.5))
	return island + off * (0.55 if climbs else 1.0)


func play(delta: float) -> void:
	hud.points.text = tally()
	if climbs:
		_look_round(delta)
	# Slow enough for whoever stops and thinks.
	if Settings.DANGER.has("rises") and time > 6.0:
		sea.position.y = minf(sea.position.y + (0.18 + 0.12 * level) * Settings.ENEMY_SPEED * delta, island.y - 3.0)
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
			win("You reached the %s! %s" % ["top" if climbs else "golden island", tally()])
			return


func is_ahead(other: Node) -> bool:
	if climbs:
		return other.global_position.y > player.global_position.y
	return other.global_position.z < player.global_position.z


# Whoever climbs round a tower always has the next step before the eyes.
func _look_round(delta: float) -> void:
	var off := player.global_position - AXIS
	if Vector2(off.x, off.z).length() < ROUND + 2.5 and off.y < island.y - 0.5:
		player.yaw = lerp_angle(player.yaw, atan2(off.x, off.z) - PI / 2.0 + 0.6, minf(4.0 * delta, 1.0))
		player.rotate_camera(Vector2.ZERO)


func _add_step(at: Vector3, i: int, rest: bool, color: Color) -> void:
	var wide := 4.0 if rest else 3.2
	var shade := Color.from_hsv(fmod(color.h + i * 0.045, 1.0), color.s, color.v)
	# As deep as there is no gap before the wall.
	var step := add_block(Vector3(wide, 0.5, 4.6), at - Vector3(0, 0.5, 0), shade)
	step.rotation.y = i * turn
	if Settings.CLIMB in ["tree", "beanstalk"]:
		var branch := Shapes.add(self, Shapes.cone(0.5, ROUND, 0.3), Color(0.48, 0.32, 0.2), (at + AXIS + Vector3(0, at.y, 0)) / 2.0 - Vector3(0, 0.7, 0))
		branch.basis = Basis(Vector3.UP, i * turn) * Basis(Vector3.RIGHT, PI / 2.0)
	_add_spot(at, rest)


# What one climbs, from below the sea to its top.
func _build_trunk() -> void:
	var high := island.y - 0.6
	var wide := 3.6
	var body := StaticBody3D.new()
	var shape := CollisionShape3D.new()
	shape.shape = CylinderShape3D.new()
	shape.shape.radius = wide
	shape.shape.height = high
	body.position = AXIS + Vector3(0, high / 2.0, 0)
	body.add_child(shape)
	add_child(body)
	match Settings.CLIMB:
		"tree", "beanstalk":
			var bark := Color(0.48, 0.32, 0.2) if Settings.CLIMB == "tree" else Color(0.3, 0.62, 0.25)
			Shapes.add(body, Shapes.cone(wide + 0.4, high, wide), bark)
			for i in int(high / 1.6):
				var at := Vector3(wide + 0.3, i * 1.6 - high / 2.0, 0).rotated(Vector3.UP, i * 1.3)
				Shapes.add(body, Shapes.egg(2.6, 1.2, 2.2), Settings.LEAVES.darkened(i % 3 * 0.08), at)
			for i in 9:
				var at := Vector3(4.6 if i else 0.0, high / 2.0 - 1.6, 0).rotated(Vector3.UP, i * 0.79)
				Shapes.add(body, Shapes.egg(4.4, 2.2, 4.4), Settings.LEAVES.darkened(i % 3 * 0.07), at * 0.72 + Vector3(0, high * 0.14, 0))
		"mountain":
			var rock := Settings.GROUND.lerp(Color(0.45, 0.42, 0.42), 0.6)
			for i in int(high / 2.5) + 1:
				var at := Vector3(0, i * 2.5 - high / 2.0, 0)
				Shapes.add(body, Shapes.cone(wide + 0.5, 3.4, wide - 0.7, 7), rock.darkened(i % 2 * 0.1), at, Vector3(0, i * 37, 0))
			Shapes.add(body, Shapes.cone(wide, 1.6, wide - 0.9, 7), Color.WHITE, Vector3(0, high / 2.0 - 0.8, 0))
		_:
			Shapes.add(body, Shapes.cone(wide, high, wide, 20), Color(0.74, 0.72, 0.78))
			for i in int(high / 1.5):
				var around := i * 1.1
				Shapes.add(body, Shapes.box(0.9, 1.3, 0.3), Color(0.3, 0.28, 0.4), Vector3(0, i * 1.5 - high / 2.0, wide - 0.05).rotated(Vector3.UP, around), Vector3(0, rad_to_deg(around), 0))
			for i in 14:
				Shapes.add(body, Shapes.box(1.0, 0.9, 0.6), Color(0.66, 0.64, 0.72), Vector3(0, high / 2.0 - 0.5, wide).rotated(Vector3.UP, i * TAU / 14.0), Vector3(0, i * 360.0 / 14.0, 0))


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
	sea = MeshInstance3D.new()
	sea.set_meta("moves", true)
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
	_add_spot(middle, rest)


func _add_spot(middle: Vector3, rest: bool) -> void:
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
	if climbs:
		add_block(Vector3(7.4, 0.6, 7.4), island - Vector3(0, 0.6, 0), Color(1.0, 0.82, 0.3))
	else:
		add_block(Vector3(13, island.y, 13), Vector3(island.x, 0, island.z), Color(1.0, 0.82, 0.3))
	var prize := Things.item("star", Color.GOLD)
	prize.scale = Vector3.ONE * 2.6
	prize.position = island + Vector3(0, 4, 0 if climbs else -3)
	add_child(prize)
	if climbs:
		return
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
	# Room to breathe: what has risen sinks again.
	if sea:
		sea.position.y = minf(sea.position.y, maxf(player.spawn_point.y - 6.0, 0.3))
	hero.respawn()
	hero.can_move = playing
