@tool
extends "res://parts/game_base.gd"
# Get the ball past them all and to its place. Whoever plays against you wants it, too.

# One plays from left to right, so that the whole field is on the screen.


func build() -> void:
	add_ground(Rect2(-2100, -1400, 4200, 2800), Settings.GROUND.lightened(0.04), Settings.TARGET != "pins")
	var field := Rect2(-HALF.y * METRE, -HALF.x * METRE, HALF.y * METRE * 2, HALF.x * METRE * 2)
	var around := field.grow_individual(130, 44, 130, 30)
	land.edge(around.position, Vector2(around.end.x, around.position.y))
	for x: float in [around.position.x, around.end.x - 62.0]:
		land.seat(Rect2(x, field.position.y, 62, field.size.y))
	var lawn := Land.Brush.new()
	if Settings.TARGET == "pins":
		lawn.area(field, Settings.GROUND.lightened(0.04))
	for i in range(0, 10, 2):
		# Along a lane run its boards.
		var part := Rect2(field.position + Vector2(i * field.size.x / 10.0, 0), Vector2(field.size.x / 10.0, field.size.y))
		if Settings.TARGET == "pins":
			part = Rect2(field.position + Vector2(0, i * field.size.y / 10.0), Vector2(field.size.x, field.size.y / 10.0))
		lawn.area(part, Settings.GROUND.lightened(0.11))
	_draw_lines(lawn)
	land.add(lawn.mesh())
	land.edge(Vector2(around.position.x, around.end.y), around.end)
	_prepare()


func _draw_lines(lawn: Land.Brush) -> void:
	# On snow nobody would see white ones.
	var chalk := Settings.PAINT if Settings.GROUND.get_luminance() > 0.7 else Color(1, 1, 1, 0.9)
	var line := func(points: Array, color := chalk, width := 4.0) -> void:
		lawn.line(PackedVector2Array(points.map(func(point: Vector2) -> Vector2: return point * METRE)), width, color)
	var ring := func(at: Vector2, size: float, from := 0.0, to := TAU, color := chalk, width := 4.0) -> void:
		line.call(range(25).map(func(i: int) -> Vector2: return at + Vector2.from_angle(lerpf(from, to, i / 24.0)) * size), color, width)
	var corner := Vector2(HALF.y, HALF.x)
	for part in [[Vector2(-1, -1), Vector2(1, -1)], [Vector2(-1, 1), Vector2(1, 1)], [Vector2(-1, -1), Vector2(-1, 1)], [Vector2(1, -1), Vector2(1, 1)]]:
		line.call([part[0] * corner, part[1] * corner])
	if Settings.TARGET == "pins":
		for i in 7:
			lawn.egg(Vector2(0.5 + absf(i - 3.0) * -0.5, (i - 3) * 0.8) * METRE, Vector2(7, 4), chalk)
		return
	line.call([Vector2(0, -HALF.x), Vector2(0, HALF.x)])
	ring.call(Vector2.ZERO, 2.4)
	for side in [1.0, -1.0]:
		var at := Vector2(HALF.y * side, 0)
		var inside := Vector2(-side, 1)
		var is_goal: bool = Settings.TARGET != "hoop"
		for area: Vector2 in [Vector2(4.4, MOUTH + 2.2), Vector2(1.7, MOUTH + 0.7)] if is_goal else [Vector2(4.4, 1.9)]:
			line.call([at + Vector2(0, -area.y), at + Vector2(area.x, -area.y) * inside])
			line.call([at + Vector2(area.x, -area.y) * inside, at + area * inside])
			line.call([at + area * inside, at + Vector2(0, area.y)])
		if is_goal:
			var back := Vector2(1.4 * side, 0)
			lawn.box(Rect2((at + Vector2(minf(back.x, 0.0), -MOUTH)) * METRE, Vector2(1.4, MOUTH * 2) * METRE), 4.0, Color(0.05, 0.07, 0.2, 0.18))
			for i in 13:
				line.call([at + Vector2(0, (i / 6.0 - 1.0) * MOUTH), at + back + Vector2(0, (i / 6.0 - 1.0) * MOUTH)], Color(1, 1, 1, 0.55), 2.0)
			for i in 4:
				line.call([at + back * (i + 0.5) / 4.0 - Vector2(0, MOUTH), at + back * (i + 0.5) / 4.0 + Vector2(0, MOUTH)], Color(1, 1, 1, 0.55), 2.0)
			for y: float in [-MOUTH, MOUTH]:
				line.call([at + Vector2(0, y), at + back + Vector2(0, y)], Settings.PAINT, 9.0)
			line.call([at + back - Vector2(0, MOUTH + 0.13), at + back + Vector2(0, MOUTH + 0.13)], Settings.PAINT, 9.0)
		else:
			var hoop := Vector2(-AIM.y * side, 0)
			ring.call(hoop, 5.6, PI / 2.0, PI / 2.0 + PI * side)
			line.call([at - Vector2(0, 1.4), at + Vector2(0, 1.4)], Color.WHITE, 10.0)
			line.call([at, hoop + Vector2(0.8 * Settings.ROOM * side, 0)], Settings.PAINT, 8.0)
			lawn.glow(hoop * METRE + Vector2(5, 9), Vector2.ONE * 1.3 * Settings.ROOM * METRE, Color(0.05, 0.07, 0.2, 0.35))
			for i in 8:
				var way := Vector2.from_angle(i * TAU / 8.0) * 0.8 * Settings.ROOM
				line.call([hoop + way, hoop + way.rotated(1.9) * 0.6], Color(1, 1, 1, 0.7), 2.0)
			ring.call(hoop, 0.8 * Settings.ROOM, 0.0, TAU, Settings.PAINT, 7.0)


func start() -> void:
	player.set_spawn(place(START + KICK_OFF))
	var eye := Camera2D.new()
	eye.position.y = -24.0
	if Settings.TARGET == "pins":
		eye.position.y = 30.0
		eye.zoom = Vector2.ONE * 1.45
	add_child(eye)
	eye.make_current()
	name_buttons(DEED[Settings.TARGET], "")
	_show_help()


# From metres on the ground to the screen, and back.
func place(at: Vector2, _up := 0.0) -> Vector2:
	return Vector2(-at.y, at.x) * METRE


func ground(way: Vector2) -> Vector2:
	return Vector2(way.y, -way.x) / METRE


func add_ball(look: Dictionary) -> Node2D:
	var ball := _add_picture(look, Vector2.ZERO)
	ball.set_meta("size", float(look.get("size", 1.0)))
	return ball


func show_ball(ball: Ball, delta: float) -> void:
	ball.picture.position = place(ball.at)
	ball.picture.scale = Vector2.ONE * float(ball.picture.get_meta("size")) * (1.0 + ball.up * 0.15)
	ball.picture.rotation += ball.way.length() * delta


func cheer_at(ball: Ball) -> void:
	throw_confetti(ball.picture.position)
