@tool
extends Node2D
# The top of water, lava or whatever one may fall into: three rows of waves that sway past each other.

const Brush := preload("res://parts/brush.gd")
const PIECE := 600.0
const CREST := 60.0

var color := Color.DODGER_BLUE
# Lava shines by night, too.
var glows := false
var rows: Array[Node2D] = []


static func add_to(sea: Node, wide: float, paint: Color, is_hot: bool) -> void:
	var waves: Node2D = new()
	waves.color = paint
	waves.glows = is_hot
	if is_hot:
		waves.material = CanvasItemMaterial.new()
		waves.material.light_mode = CanvasItemMaterial.LIGHT_MODE_UNSHADED
	for i in 3:
		waves.rows.append(Node2D.new())
		waves.rows[i].use_parent_material = true
		waves.add_child(waves.rows[i])
		for k in ceili(wide / PIECE):
			waves._add_piece(i, k * PIECE)
	sea.add_child(waves)


func _add_piece(row: int, from: float) -> void:
	var brush := Brush.new()
	var light := color.lerp(Color(1.0, 0.95, 0.6) if glows else Color.WHITE, [0.5, 0.24, 0.08][row])
	var outline := PackedVector2Array([Vector2(PIECE + 1, 34 + row * 13 if row < 2 else 900), Vector2(-1, 34 + row * 13 if row < 2 else 900)])
	for i in 61:
		var x := i * PIECE / 60.0
		outline.append(Vector2(x, row * 13 - 14 - pow(1.0 - absf(sin((x / CREST + row * 0.37) * PI)), 1.6) * 9.0))
	brush.fill(outline, light, light.lerp(color, 0.6) if row < 2 else color.darkened(0.55))
	if row == 2:
		# Foam on the last wave.
		brush.line(outline.slice(2), 2.5, Color(light.lerp(Color.WHITE, 0.5), 0.8))
		var chance := RandomNumberGenerator.new()
		chance.seed = int(from)
		for i in 14:
			var deep := chance.randf()
			brush.egg(Vector2(chance.randf_range(40, PIECE - 40), 32 + deep * 110), Vector2(26 - deep * 12, 2.6 - deep), Color(light.lightened(0.25), 0.5 - deep * 0.3))
	var piece := Node2D.new()
	piece.position.x = from
	piece.use_parent_material = true
	piece.draw.connect(func() -> void: brush.show_on(piece, Rect2(-2, -30, PIECE + 4, 930)))
	rows[row].add_child(piece)


func _process(_delta: float) -> void:
	if Engine.is_editor_hint():
		return
	var time := Time.get_ticks_msec() * (0.0006 if glows else 0.0012)
	for i in rows.size():
		rows[i].position = Vector2(sin(time + i * 2.0) * 14.0, sin(time * 1.7 + i * 1.4) * 3.0)
