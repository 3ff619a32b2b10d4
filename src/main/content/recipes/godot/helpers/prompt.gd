# The big button at the bottom of the screen, which does the same as the E key.
func _add_prompt() -> Button:
	if not InputMap.has_action("interact"):
		InputMap.add_action("interact")
		var key := InputEventKey.new()
		key.physical_keycode = KEY_E
		InputMap.action_add_event("interact", key)
	var style := StyleBoxFlat.new()
	style.bg_color = Color(1.0, 0.78, 0.2)
	style.border_color = Color(0.75, 0.5, 0.05)
	style.border_width_bottom = 5
	style.set_corner_radius_all(20)
	style.set_content_margin_all(14)
	var button := Button.new()
	for state: String in ["normal", "hover", "pressed"]:
		button.add_theme_stylebox_override(state, style)
	for state: String in ["font_color", "font_hover_color", "font_pressed_color"]:
		button.add_theme_color_override(state, Color(0.2, 0.13, 0.02))
	button.add_theme_font_size_override("font_size", 28)
	button.custom_minimum_size.x = 220
	# A key that the game uses must never press it.
	button.focus_mode = Control.FOCUS_NONE
	button.set_anchors_and_offsets_preset(Control.PRESET_CENTER_BOTTOM, Control.PRESET_MODE_MINSIZE, 40)
	button.grow_horizontal = Control.GROW_DIRECTION_BOTH
	button.grow_vertical = Control.GROW_DIRECTION_BEGIN
	button.add_to_group("prompt")
	button.hide()
	var layer := CanvasLayer.new()
	add_child(layer)
	layer.add_child(button)
	return button


# One prompt at a time, whatever stands close together: the nearest one shows, and has the E key.
func _offer(distance: float) -> void:
	prompt.set_meta("distance", distance)
	prompt.visible = distance < INF
	for other in get_tree().get_nodes_in_group("prompt"):
		if other.get_meta("distance", INF) < distance:
			prompt.hide()
