@tool
extends "res://parts/game_base.gd"
# Get the ball past them all and to its place. Whoever plays against you wants it, too.

# One plays from left to right, so that the whole field is on the screen.


func build() -> void:
	var has_lane: bool = Settings.TARGET == "pins"
	var grass := Settings.GROUND.lightened(0.04)
	add_ground(Rect2(-2100, -1400, 4200, 2800), grass, not has_lane)
	var field := Rect2(-HALF.y, -HALF.x, HALF.y * 2, HALF.x * 2)
	var around := Rect2(field.position * METRE, field.size * METRE).grow_individual(130, 44, 130, 30)
	land.edge(around.position, Vector2(around.end.x, around.position.y))
	for x: float in [around.position.x, around.end.x - 62.0]:
		land.seat(Rect2(x, field.position.y * METRE, 62, field.size.y * METRE))
	# What lies on the field is painted in metres.
	var lawn := Land.Brush.new()
	lawn.frame = Transform2D(0.0, Vector2.ONE * METRE, 0.0, Vector2.ZERO)
	lawn.soft = 1.1 / METRE
	if has_lane:
		lawn.area(field, grass)
	for i in range(0, 10, 2):
		# Along a lane run its boards.
		var part := Vector2(1.0, 0.1) if has_lane else Vector2(0.1, 1.0)
		lawn.area(Rect2(field.position + field.size * part * i * Vector2(1 - int(has_lane), int(has_lane)), field.size * part), Settings.GROUND.lightened(0.11))
	# On snow nobody would see white lines.
	var chalk := Settings.PAINT if Settings.GROUND.get_luminance() > 0.7 else Color(1, 1, 1, 0.9)
	_outline(lawn, field, chalk)
	if has_lane:
		for i in 7:
			lawn.egg(Vector2(0.5 - absf(i - 3.0) * 0.5, (i - 3) * 0.8), Vector2(0.2, 0.12), chalk)
	else:
		_outline(lawn, Rect2(0, -HALF.x, 0, HALF.x * 2), chalk)
		lawn.arc(Vector2.ZERO, 2.4, 0.0, TAU, 0.12, chalk)
		for side in [1.0, -1.0]:
			_draw_goal(lawn, side, chalk)
	land.add(lawn.mesh())
	land.edge(Vector2(around.position.x, around.end.y), around.end)
	_prepare()


func _outline(lawn: Land.Brush, place: Rect2, color: Color, wide := 0.12) -> void:
	place = place.abs()
	for y: float in [place.position.y, place.end.y]:
		lawn.area(Rect2(place.position.x - wide / 2.0, y - wide / 2.0, place.size.x + wide, wide), color)
	for x: float in [place.position.x, place.end.x]:
		lawn.area(Rect2(x - wide / 2.0, place.position.y, wide, place.size.y), color)


func _draw_goal(lawn: Land.Brush, side: float, chalk: Color) -> void:
	var at := Vector2(HALF.y * side, 0)
	if Settings.TARGET == "hoop":
		var hoop := Vector2(-AIM.y * side, 0)
		var ring := 0.8 * Settings.ROOM
		_outline(lawn, Rect2(at - Vector2(0, 1.9), Vector2(-4.4 * side, 3.8)), chalk)
		lawn.arc(hoop, 5.6, PI / 2.0, PI / 2.0 + PI * side, 0.12, chalk)
		_outline(lawn, Rect2(at - Vector2(0, 1.4), Vector2(0, 2.8)), Color.WHITE, 0.3)
		_outline(lawn, Rect2(at, Vector2(hoop.x + ring * side - at.x, 0)), Settings.PAINT, 0.25)
		lawn.glow(hoop + Vector2(0.15, 0.3), Vector2.ONE * ring * 1.6, Land.SHADE)
		for i in 8:
			var way := Vector2.from_angle(i * TAU / 8.0) * ring
			lawn.line(PackedVector2Array([hoop + way, hoop + way.rotated(1.9) * 0.6]), 0.06, Color(1, 1, 1, 0.7))
		lawn.arc(hoop, ring, 0.0, TAU, 0.2, Settings.PAINT)
		return
	for box: Vector2 in [Vector2(4.4, MOUTH + 2.2), Vector2(1.7, MOUTH + 0.7)]:
		_outline(lawn, Rect2(at - Vector2(0, box.y), Vector2(-box.x * side, box.y * 2)), chalk)
	var net := Rect2(at - Vector2(0, MOUTH), Vector2(1.4 * side, MOUTH * 2)).abs()
	lawn.area(net, Land.SHADE)
	for i in range(1, 12):
		_outline(lawn, Rect2(net.position + Vector2(0, i * net.size.y / 12.0), Vector2(net.size.x, 0)), Color(1, 1, 1, 0.3), 0.06)
	for i in range(1, 4):
		_outline(lawn, Rect2(net.position + Vector2(i * net.size.x / 4.0, 0), Vector2(0, net.size.y)), Color(1, 1, 1, 0.3), 0.06)
	_outline(lawn, net, Settings.PAINT, 0.27)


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
