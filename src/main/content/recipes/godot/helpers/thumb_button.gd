# A big button above JUMP; row 0 is the lowest.
func _thumb_button(text: String, row: int) -> Button:
	var button := _big_button(text)
	button.custom_minimum_size = Vector2(170, 60)
	button.add_theme_font_size_override("font_size", 22)
	button.set_anchors_and_offsets_preset(Control.PRESET_BOTTOM_RIGHT)
	button.grow_horizontal = Control.GROW_DIRECTION_BEGIN
	button.offset_left = -200
	button.offset_right = -30
	button.offset_bottom = -240 - row * 68
	button.offset_top = button.offset_bottom - 60
	var layer := CanvasLayer.new()
	add_child(layer)
	layer.add_child(button)
	button.add_to_group("thumb")
	thumb_buttons.append(button)
	return button


# Godot makes a click only of the first finger, and that one may hold the stick.
func _input(event: InputEvent) -> void:
	if event is InputEventScreenTouch and event.pressed and event.index > 0:
		for button in thumb_buttons:
			if button.is_visible_in_tree() and button.get_global_rect().has_point(event.position):
				button.pressed.emit()
