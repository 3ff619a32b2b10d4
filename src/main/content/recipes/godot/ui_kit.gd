# @id ui_kit
# @title Game HUD: health bar, coin counter and a PAUSE menu (resume, restart, sound on/off)
# @tags ui, ui kit, health bar, hp bar, pause, pause menu, menu, settings, interface, buttons, gui, sound toggle
# @use In main.gd: var ui_kit := preload("res://ui_kit.gd").new(); add_child(ui_kit). Shows the player's health when health is in the game, and coins that no other counter shows. The round button at the top right, Esc or P pauses the game. Options: show_health true, show_coins true, show_pause true. From code: toast(text) shows a message for 2 seconds.
# @file ui_kit.gd

extends CanvasLayer
# What most games want on the screen.

@export var show_health := true
@export var show_coins := true
@export var show_pause := true

var health_box: PanelContainer
var health_bar := ProgressBar.new()
var health_text := Label.new()
var coin_box: PanelContainer
var coin_text := Label.new()
var pause_button: Button
var menu := ColorRect.new()
var sound_button: Button
var message: PanelContainer
var message_text := Label.new()
var fade: Tween


func _ready() -> void:
	add_to_group("ui_kit")
	process_mode = PROCESS_MODE_ALWAYS
	# Above everything that other recipes show.
	layer = 5
	_build_health()
	_build_coins()
	message = _hud_box()
	message_text.add_theme_font_size_override("font_size", 26)
	message.add_child(message_text)
	message.hide()
	_build_pause()


func _process(_delta: float) -> void:
	_show_health()
	_show_coins()
	health_box.position = Vector2(14, _y_in_stack(health_box, "hud_left"))
	var screen := health_box.get_viewport_rect().size
	coin_box.position = Vector2((screen.x - coin_box.size.x) / 2, _y_in_stack(coin_box, "hud_top"))
	pause_button.position = Vector2(screen.x - pause_button.size.x - 14, _y_in_stack(pause_button, "hud_right"))
	pause_button.visible = show_pause and not _is_over()
	message.reset_size()
	message.position = Vector2((screen.x - message.size.x) / 2, screen.y * 0.2)


func _unhandled_key_input(event: InputEvent) -> void:
	if not show_pause or not event.is_pressed() or event.is_echo():
		return
	# A game may have something else on P, such as its pets.
	var is_free := not InputMap.get_actions().any(func(action: StringName) -> bool: return event.is_action(action))
	if event.keycode == KEY_ESCAPE or (event.keycode == KEY_P and is_free):
		_toggle_pause()
		get_viewport().set_input_as_handled()


func toast(text: String) -> void:
	message_text.text = text
	message.modulate.a = 1.0
	message.show()
	if fade:
		fade.kill()
	fade = create_tween()
	fade.tween_interval(1.7)
	fade.tween_property(message, "modulate:a", 0.0, 0.3)
	fade.tween_callback(message.hide)


func _show_health() -> void:
	var health := get_tree().get_first_node_in_group("health")
	health_box.visible = show_health and health != null
	if not health_box.visible:
		return
	health_bar.max_value = health.max_health
	health_bar.value = lerpf(health_bar.value, health.health, 0.25)
	health_text.text = str(health.health)
	var share := health_bar.value / health_bar.max_value
	health_bar.modulate = Color(1.0, 0.35, 0.35).lerp(Color(0.45, 0.95, 0.45), smoothstep(0.2, 0.7, share))


func _show_coins() -> void:
	var counter := get_tree().get_first_node_in_group("score_hud")
	# Counters show their coins themselves, unless they are told not to.
	coin_box.visible = show_coins and counter != null and counter.get("show_counter") == false
	if coin_box.visible:
		coin_text.text = "%s: %d" % [_coin_word().capitalize(), counter.coins]


func _toggle_pause() -> void:
	if _is_over():
		return
	menu.visible = not menu.visible
	get_tree().paused = menu.visible
	get_tree().call_group("sound_kit", "play", "click")


# The end of a round stops the game, too, and is not ours to go on from.
func _is_over() -> bool:
	var round_game := get_tree().get_first_node_in_group("win_lose")
	return round_game != null and round_game.finished


func _restart() -> void:
	get_tree().paused = false
	get_tree().reload_current_scene()


func _toggle_sound() -> void:
	AudioServer.set_bus_mute(0, not AudioServer.is_bus_mute(0))
	_show_sound()


func _show_sound() -> void:
	sound_button.text = "Sound: off" if AudioServer.is_bus_mute(0) else "Sound: on"


func _exit_tree() -> void:
	if menu.visible:
		get_tree().paused = false


func _build_health() -> void:
	health_box = _hud_box()
	health_box.add_to_group("hud_left")
	var row := HBoxContainer.new()
	row.add_theme_constant_override("separation", 10)
	health_box.add_child(row)
	row.add_child(_heart())
	for state: String in ["background", "fill"]:
		var style := StyleBoxFlat.new()
		style.bg_color = Color.WHITE if state == "fill" else Color(1, 1, 1, 0.15)
		style.set_corner_radius_all(9)
		health_bar.add_theme_stylebox_override(state, style)
	health_bar.show_percentage = false
	health_bar.custom_minimum_size = Vector2(170, 18)
	health_bar.size_flags_vertical = Control.SIZE_SHRINK_CENTER
	health_bar.mouse_filter = Control.MOUSE_FILTER_IGNORE
	row.add_child(health_bar)
	health_text.add_theme_font_size_override("font_size", 20)
	health_text.custom_minimum_size.x = 38
	row.add_child(health_text)


# Godot's font has no hearts.
func _heart() -> Control:
	var sign := Control.new()
	sign.custom_minimum_size = Vector2(26, 24)
	sign.size_flags_vertical = Control.SIZE_SHRINK_CENTER
	sign.mouse_filter = Control.MOUSE_FILTER_IGNORE
	sign.draw.connect(func() -> void:
		var red := Color(1.0, 0.35, 0.42)
		sign.draw_circle(Vector2(7.5, 8), 6.8, red)
		sign.draw_circle(Vector2(18.5, 8), 6.8, red)
		sign.draw_colored_polygon([Vector2(1.6, 11.5), Vector2(13, 5), Vector2(24.4, 11.5), Vector2(13, 24)], red)
	)
	return sign


func _build_coins() -> void:
	coin_box = _hud_box()
	coin_box.add_to_group("hud_top")
	coin_text.add_theme_font_size_override("font_size", 24)
	coin_box.add_child(coin_text)


func _build_pause() -> void:
	pause_button = Button.new()
	pause_button.custom_minimum_size = Vector2(52, 52)
	pause_button.focus_mode = Control.FOCUS_NONE
	for state: String in ["normal", "hover", "pressed"]:
		var style := StyleBoxFlat.new()
		style.bg_color = Color(0.07, 0.09, 0.16, 0.75) if state == "normal" else Color(0.3, 0.55, 1.0)
		style.set_corner_radius_all(26)
		pause_button.add_theme_stylebox_override(state, style)
	pause_button.draw.connect(func() -> void:
		for x: float in [17, 28]:
			pause_button.draw_rect(Rect2(x, 16, 7, 20), Color.WHITE)
	)
	pause_button.pressed.connect(_toggle_pause)
	pause_button.add_to_group("hud_right")
	add_child(pause_button)

	menu.color = Color(0.04, 0.05, 0.1, 0.65)
	menu.set_anchors_preset(Control.PRESET_FULL_RECT)
	menu.hide()
	add_child(menu)
	var column := VBoxContainer.new()
	column.alignment = BoxContainer.ALIGNMENT_CENTER
	column.add_theme_constant_override("separation", 16)
	column.set_anchors_preset(Control.PRESET_FULL_RECT)
	menu.add_child(column)
	var headline := Label.new()
	headline.text = "PAUSED"
	headline.horizontal_alignment = HORIZONTAL_ALIGNMENT_CENTER
	headline.add_theme_font_size_override("font_size", 64)
	column.add_child(headline)
	sound_button = _big_button("")
	_show_sound()
	var buttons := {_big_button("Resume"): _toggle_pause, _big_button("Restart"): _restart, sound_button: _toggle_sound}
	for button: Button in buttons:
		button.pressed.connect(buttons[button])
		column.add_child(button)


#+ coin_word


#+ big_button


#+ layer_box


#+ y_in_stack
