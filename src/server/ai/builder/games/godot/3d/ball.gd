@tool
extends "res://parts/game_base.gd"
# Get the ball past them all and to its place. Whoever plays against you wants it, too.

var crowd: Array[Node3D] = []


func build() -> void:
	# On snow nobody would see white lines.
	var chalk := Settings.PAINT if Settings.GROUND.get_luminance() > 0.55 else Effects.calm(Color.WHITE)
	Shapes.add(self, Shapes.box(HALF.x * 2 + 1, 0.06, HALF.y * 2 + 1), Effects.calm(Settings.GROUND.lightened(0.06)))
	for y in [-HALF.y, 0.0, HALF.y]:
		Shapes.add(self, Shapes.box(HALF.x * 2, 0.08, 0.14), chalk, Vector3(0, 0, y))
	for x in [-HALF.x, HALF.x]:
		Shapes.add(self, Shapes.box(0.14, 0.08, HALF.y * 2), chalk, Vector3(x, 0, 0))
	if Settings.TARGET != "pins":
		Shapes.add(self, Shapes.ring(2.4, 2.54), chalk, Vector3(0, 0.02, 0))
	for side in [1.0, -1.0]:
		_build_goal(side)
	_build_stands()
	for i in 16:
		var side := 1.0 if i % 2 else -1.0
		add_scenery(Vector3(side * (HALF.x + 13 + i % 3 * 2), 0, (i - 8) * 2.6), i)
	for i in Settings.BUILT.size():
		add_built(Settings.BUILT[i], Vector3((i % 2 * 2 - 1) * (HALF.x + 6), 0, -HALF.y + i * 5))
	_prepare()


# One must see it by night, too.
func _shine(mesh: Mesh, at: Vector3, turn := Vector3.ZERO) -> void:
	Shapes.add(self, mesh, Settings.PAINT, at, turn).material_override = Shapes.paint(Settings.PAINT, 0.4)


# Those who look on hop when there is something to cheer at.
func _build_stands() -> void:
	for half in 2:
		var group := Node3D.new()
		group.set_meta("moves", true)
		add_child(group)
		crowd.append(group)
	for side in [-1.0, 1.0]:
		for row in 3:
			var at := Vector3(side * (HALF.x + 3.5 + row * 1.7), 0, 0)
			Shapes.add(self, Shapes.box(1.7, 0.5 + row * 0.8, HALF.y * 1.7), Color(0.78, 0.8, 0.86), at + Vector3(0, 0.25 + row * 0.4, 0))
			for i in int(HALF.y * 0.9):
				var seat := at + Vector3(0, 0.9 + row * 0.8, (i + 0.5 + row % 2 * 0.4) * 1.85 - HALF.y * 0.83)
				var shirt := Color.from_hsv(randf(), 0.6, 0.95)
				var skin: Color = [Color("f0c39c"), Color("b98150"), Color("8a5a3a"), Color("f3f0ea")][randi() % 4]
				Shapes.add(crowd[(i + row) % 2], Shapes.cone(0.42, 0.9, 0.25, 8), shirt, seat)
				Shapes.add(crowd[(i + row) % 2], Shapes.egg(0.66, 0.62, 0.62), skin, seat + Vector3(0, 0.65, 0))
	for group in crowd:
		Shapes.join(group)


func _build_goal(side: float) -> void:
	var at := Vector3(0, 0, -HALF.y * side)
	match Settings.TARGET:
		"goal", "keeper":
			for x in [-MOUTH, MOUTH]:
				_shine(Shapes.cone(0.12, 2.6, 0.12), at + Vector3(x, 1.3, 0))
			_shine(Shapes.cone(0.12, MOUTH * 2, 0.12), at + Vector3(0, 2.6, 0), Vector3(0, 0, 90))
			for i in 13:
				Shapes.add(self, Shapes.box(0.04, 2.9, 0.04), Color.WHITE, at + Vector3((i - 6) * MOUTH / 6.0, 1.25, -0.75 * side), Vector3(30 * side, 0, 0))
			for i in 5:
				Shapes.add(self, Shapes.box(MOUTH * 2, 0.04, 0.04), Color.WHITE, at + Vector3(0, 0.2 + i * 0.55, (-1.3 + i * 0.3) * side))
		"hoop":
			Shapes.add(self, Shapes.cone(0.15, 4.4, 0.15), Color(0.35, 0.37, 0.45), at + Vector3(0, 2.2, -0.4 * side))
			Shapes.add(self, Shapes.box(2.8, 1.8, 0.1), Color.WHITE, at + Vector3(0, 4.0, 0))
			_shine(Shapes.ring(0.8 * Settings.ROOM - 0.14, 0.8 * Settings.ROOM), Vector3(0, RING, AIM.y * side))


func start() -> void:
	player.set_spawn(place(START + KICK_OFF, 0.1))
	set_camera(0.55 if pins else 0.62, 11.0)
	name_buttons(DEED[Settings.TARGET])
	_show_help()


func is_bare(at: Vector3) -> bool:
	return absf(at.x) > HALF.x + 1.0 or absf(at.z) > HALF.y + 1.0


# From metres on the ground to the world, and back.
func place(at: Vector2, up := 0.0) -> Vector3:
	return Vector3(at.x, up, at.y)


func ground(way: Vector3) -> Vector2:
	return Vector2(way.x, way.z)


func walk(foe: Enemy, to: Vector3, _delta: float) -> void:
	foe.goal = to


func add_ball(look: Dictionary) -> Node3D:
	var ball := Things.item(look.shape, Color(str(look.color)))
	ball.scale = Vector3.ONE * (1.0 if look.shape == "pin" else 1.25) * float(look.get("size", 1.0))
	ball.set_meta("moves", true)
	ball.set_meta("slides", look.shape == "puck")
	add_child(ball)
	return ball


func show_ball(ball: Ball, delta: float) -> void:
	if ball in balls:
		# One looks on from further away while it lies behind.
		var arm: SpringArm3D = player.spring_arm
		var behind := clampf(ball.at.y - ground(player.position).y - 4.0, 0.0, 12.0)
		arm.spring_length = move_toward(arm.spring_length, (11.0 if pins else 11.0 + behind) * Settings.VIEW, 12.0 * delta)
	var picture: Node3D = ball.picture
	var slides: bool = picture.get_meta("slides")
	picture.position = place(ball.at, ball.up + (0.15 if slides else 0.45) * picture.scale.y)
	if ball.way.length() > 0.1 and not slides:
		picture.rotate(Vector3(ball.way.y, 0, -ball.way.x).normalized(), ball.way.length() * delta / 0.45)


func cheer_at(ball: Ball) -> void:
	for i in crowd.size():
		var hop := crowd[i].create_tween().set_loops(5)
		hop.tween_interval(0.12 * i + 0.01)
		hop.tween_property(crowd[i], "position:y", 0.7, 0.16).set_ease(Tween.EASE_OUT).set_trans(Tween.TRANS_QUAD)
		hop.tween_property(crowd[i], "position:y", 0.0, 0.16).set_ease(Tween.EASE_IN).set_trans(Tween.TRANS_QUAD)
	for color: Color in [Color.GOLD, Color.HOT_PINK, Color.TURQUOISE]:
		Effects.sparkle(self, ball.picture.position, color)
