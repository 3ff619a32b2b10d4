# @id sports_car
# @title Sports car, police car, taxi or jeep to drive, with a HONK
# @tags sports car, race car, fast car, police car, police, taxi, cab, jeep, supercar, honk, automobile
# @use In main.gd: var sports_car := preload("res://sports_car.gd").new(); sports_car.style = "police"; sports_car.position = Vector3(5, 0.2, -5); level.add_child(sports_car). Position = bottom center; it faces -Z. It is driven like vehicle: "Drive (E)" close to it, E again gets out, and H or the HONK button honks. Options: style "sports", "police", "taxi" or "jeep", color (each style has its own), max_speed 26, acceleration 16, turn_speed 2. From code: honk(), enter(player), exit_vehicle(), driver, speed. Signals: entered, exited, honked.
# @file sports_car.gd
# @needs vehicle

extends "res://vehicle.gd"
# A real car, in four styles.

signal honked

const COLORS := {
	"sports": Color(0.95, 0.25, 0.15),
	"police": Color(0.95, 0.96, 1.0),
	"taxi": Color(1.0, 0.78, 0.1),
	"jeep": Color(0.4, 0.5, 0.28),
}
const RATE := 22050

@export_enum("sports", "police", "taxi", "jeep") var style := "sports"

var horn := AudioStreamPlayer3D.new()
var horn_button: Button
var lights: Array[StandardMaterial3D] = []
var time := 0.0


func _init() -> void:
	max_speed = 26.0
	acceleration = 16.0
	turn_speed = 2.0
	# Fully transparent means the colour of its style.
	color = Color(0, 0, 0, 0)
	seat = Vector3(-0.32, 0.1, 0.2)


func _ready() -> void:
	if style not in COLORS:
		style = "sports"
	if color.a == 0:
		color = COLORS[style]
	super()
	horn.stream = _make_horn()
	horn.unit_size = 15
	add_child(horn)
	_add_horn_button()


func _process(delta: float) -> void:
	super(delta)
	time += delta
	horn_button.visible = driver != null
	_make_room(horn_button)
	for i in lights.size():
		lights[i].emission_energy_multiplier = 1.6 if driver and (int(time * 2.5) + i) % 2 == 0 else 0.2


func _unhandled_key_input(event: InputEvent) -> void:
	if driver and event.is_pressed() and not event.is_echo() and event.keycode == KEY_H:
		honk()


func honk() -> void:
	horn.play()
	honked.emit()


func _make_horn() -> AudioStreamWAV:
	var data := PackedByteArray()
	var count := int(0.45 * RATE)
	data.resize(count * 2)
	for i in count:
		var t := float(i) / RATE
		var wave := signf(sin(t * 415 * TAU)) + signf(sin(t * 523 * TAU))
		var loudness := minf(1.0, i / 200.0) * minf(1.0, (count - i) / 900.0)
		data.encode_s16(i * 2, int(wave * loudness * 5000))
	var stream := AudioStreamWAV.new()
	stream.format = AudioStreamWAV.FORMAT_16_BITS
	stream.mix_rate = RATE
	stream.data = data
	return stream


#+ make_room


# Godot makes a click only of the first finger, and that one may hold the stick.
func _input(event: InputEvent) -> void:
	if event is InputEventScreenTouch and event.pressed and event.index > 0:
		if horn_button.is_visible_in_tree() and horn_button.get_global_rect().has_point(event.position):
			horn_button.pressed.emit()


# Above the JUMP button, which a driver does not need.
func _add_horn_button() -> void:
	horn_button = Button.new()
	horn_button.text = "HONK"
	horn_button.focus_mode = Control.FOCUS_NONE
	for state: String in ["normal", "hover", "pressed"]:
		var look := StyleBoxFlat.new()
		look.bg_color = Color(1.0, 0.78, 0.2, 0.95 if state == "pressed" else 0.7)
		look.set_corner_radius_all(50)
		horn_button.add_theme_stylebox_override(state, look)
	horn_button.add_theme_font_size_override("font_size", 22)
	horn_button.set_anchors_preset(Control.PRESET_BOTTOM_RIGHT)
	horn_button.offset_left = -200
	horn_button.offset_right = -100
	horn_button.offset_top = -356
	horn_button.offset_bottom = -256
	horn_button.pressed.connect(honk)
	prompt.get_parent().add_child(horn_button)


func _build_model() -> void:
	var paint := _material(color)
	var dark := _material(Color(0.1, 0.11, 0.14))
	var glass := _material(Color(0.35, 0.55, 0.7))
	var light := _material(Color(1.0, 0.97, 0.8))
	var red := _material(Color(0.9, 0.1, 0.12))
	var high := 0.25 if style == "jeep" else 0.0
	_add_part(_box(Vector3(1.7, 0.22, 3.4)), dark, Vector3(0, 0.36 + high, 0))
	_add_part(_box(Vector3(1.66, 0.34, 1.15)), paint, Vector3(0, 0.6 + high, -1.1))
	_add_part(_box(Vector3(1.66, 0.4, 0.9)), paint, Vector3(0, 0.63 + high, 1.2))
	for side: float in [-0.78, 0.78]:
		_add_part(_box(Vector3(0.14, 0.42, 1.5)), paint, Vector3(side, 0.62 + high, 0.1))
		_add_part(_box(Vector3(0.34, 0.14, 0.08)), light, Vector3(side * 0.7, 0.62 + high, -1.69))
		_add_part(_box(Vector3(0.34, 0.12, 0.08)), red, Vector3(side * 0.7, 0.68 + high, 1.67))
		_add_wheel(Vector3(side * 1.08, 0.32, -1.05), true)
		_add_wheel(Vector3(side * 1.08, 0.32, 1.1), false)
	# Open at the top: one sees who drives.
	var screen := _add_part(_box(Vector3(1.5, 0.5, 0.06)), glass, Vector3(0, 1.0 + high, -0.55))
	screen.rotation.x = 0.45
	_add_part(_box(Vector3(1.4, 0.6, 0.16)), dark, Vector3(0, 0.85 + high, 0.66))
	var wheel := _add_part(_ring(0.2, 0.14), dark, Vector3(-0.32, 0.92 + high, -0.3))
	wheel.rotation.x = -0.9
	match style:
		"sports":
			_add_part(_box(Vector3(1.75, 0.07, 0.4)), dark, Vector3(0, 1.12, 1.55))
			for side: float in [-0.6, 0.6]:
				_add_part(_box(Vector3(0.08, 0.35, 0.14)), dark, Vector3(side, 0.94, 1.52))
			for side: float in [-0.2, 0.2]:
				_add_part(_box(Vector3(0.18, 0.01, 1.15)), light, Vector3(side, 0.78, -1.1))
		"police":
			_add_part(_box(Vector3(1.72, 0.24, 1.0)), _material(Color(0.1, 0.2, 0.55)), Vector3(0, 0.62, 0.1))
			_add_bar([Color(0.15, 0.35, 1.0), Color(1.0, 0.15, 0.15)])
		"taxi":
			_add_bar([Color(1.0, 0.95, 0.6), Color(1.0, 0.95, 0.6)])
			for i in 8:
				_add_part(_box(Vector3(1.8, 0.12, 0.17)), dark if i % 2 == 0 else light, Vector3(0, 0.62, i * 0.17 - 0.5))
		"jeep":
			_add_part(_disc(0.36, 0.24), dark, Vector3(0, 0.95, 1.8)).rotation.x = PI / 2
			for side: float in [-0.7, 0.7]:
				_add_part(_box(Vector3(0.09, 1.0, 0.09)), dark, Vector3(side, 1.5, 0.75))
			_add_part(_box(Vector3(1.5, 0.09, 0.09)), dark, Vector3(0, 2.0, 0.75))


# Lights on a hoop behind the seats; they take turns while somebody drives.
func _add_bar(tints: Array[Color]) -> void:
	for i in 2:
		var side := i * 0.9 - 0.45
		_add_part(_box(Vector3(0.08, 0.75, 0.08)), _material(Color(0.1, 0.11, 0.14)), Vector3(side * 1.5, 1.3, 0.72))
		var lamp := _material(tints[i])
		lamp.emission_enabled = true
		lamp.emission = tints[i]
		lights.append(lamp)
		_add_part(_box(Vector3(0.8, 0.2, 0.24)), lamp, Vector3(side, 1.75, 0.72))
