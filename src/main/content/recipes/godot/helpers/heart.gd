# Godot's font has no heart.
func _heart() -> Control:
	var points := PackedVector2Array()
	for i in 32:
		var t := TAU * i / 32
		var y := 13 * cos(t) - 5 * cos(2 * t) - 2 * cos(3 * t) - cos(4 * t)
		points.append(Vector2(16 * pow(sin(t), 3), -y) * 0.8 + Vector2(14, 12))
	var heart := Polygon2D.new()
	heart.polygon = points
	heart.color = Color(1.0, 0.35, 0.42)
	var place := Control.new()
	place.custom_minimum_size = Vector2(28, 26)
	place.size_flags_vertical = Control.SIZE_SHRINK_CENTER
	place.mouse_filter = Control.MOUSE_FILTER_IGNORE
	place.add_child(heart)
	return place
