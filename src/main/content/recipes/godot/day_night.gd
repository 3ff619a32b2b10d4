# @id day_night
# @title Day and night cycle: the sun moves, the sky gets dark, night lights turn on
# @tags day night, day, night, cycle, time, sun, moon, sky, lighting, clock
# @use In main.gd: var day_night := preload("res://day_night.gd").new(); add_child(day_night). It moves the game's own sun and sky. Options: day_length 120 (seconds of a whole day), start_hour 8, night_darkness 0.8. Lamps that you add to the group "night_light" show only at night. From code: hour (0 to 24), is_night(). Signals: night_started, day_started.
# @file day_night.gd

extends Node
# Moves the sun of the game, and darkens its sky for the night.

signal night_started
signal day_started

const SUNRISE := 6.0
const SUNSET := 18.0
## A new sky costs time to draw: smooth enough, and cheap.
const STEP := 0.1
const SUNLIGHT := Color(1.0, 0.98, 0.92)
const EVENING := Color(1.0, 0.6, 0.3)
const MOONLIGHT := Color(0.55, 0.7, 1.0)

@export var day_length := 120.0
@export_range(0, 24) var start_hour := 8.0
@export_range(0, 1) var night_darkness := 0.8

var hour := 8.0
## How much of the sun it leaves over; weather takes its own share.
var sunlight := 1.0
var was_night := false
var wait := 0.0
var sun: DirectionalLight3D
var environment: Environment
var sky: ProceduralSkyMaterial
var day_sky := {}
var day_ambient := Color.BLACK
## How much of the ambient light comes from the sky; 1 stands for a half, as in the Baseplate.
var sky_share := 1.0


func _ready() -> void:
	add_to_group("day_night")
	add_to_group("dims_sun")
	hour = fposmod(start_hour, 24.0)
	was_night = is_night()
	# The game's main scene may be under way still.
	_find_sky.call_deferred()


func _process(delta: float) -> void:
	hour = fposmod(hour + delta * 24.0 / maxf(day_length, 1.0), 24.0)
	wait -= delta
	if wait > 0:
		return
	wait = STEP
	if is_night() != was_night:
		was_night = is_night()
		(night_started if was_night else day_started).emit()
	for light in get_tree().get_nodes_in_group("night_light"):
		light.visible = was_night
	_light_up()


func is_night() -> bool:
	return hour < SUNRISE or hour >= SUNSET


func _find_sky() -> void:
	var main := get_tree().current_scene
	if not main:
		return
	for found: DirectionalLight3D in main.find_children("*", "DirectionalLight3D", true, false).slice(0, 1):
		sun = found
	for found: WorldEnvironment in main.find_children("*", "WorldEnvironment", true, false).slice(0, 1):
		environment = found.environment
		if environment:
			day_ambient = environment.ambient_light_color
			var has_own_color := environment.ambient_light_source == Environment.AMBIENT_SOURCE_COLOR
			sky_share = 0.0 if has_own_color else minf(environment.ambient_light_sky_contribution * 2.0, 1.0)
	if environment and environment.sky and environment.sky.sky_material is ProceduralSkyMaterial:
		sky = environment.sky.sky_material
		for part: String in ["sky_top_color", "sky_horizon_color", "ground_horizon_color"]:
			day_sky[part] = sky.get(part)
	_light_up()


# The sky belongs to the main scene, which starts anew with what it finds.
func _exit_tree() -> void:
	if environment:
		environment.background_energy_multiplier = 1.0
		environment.ambient_light_color = day_ambient
	for part: String in day_sky:
		sky.set(part, day_sky[part])


func _light_up() -> void:
	# 1 at noon, 0 at midnight, half way at sunrise and sunset.
	var height := cos((hour - 12.0) / 12.0 * PI)
	var day := smoothstep(-0.25, 0.35, height)
	var dusk := 1.0 - minf(absf(height) / 0.4, 1.0)
	sunlight = lerpf(1.0 - night_darkness, 1.0, day)
	if is_instance_valid(sun):
		# By day from east to west; at night the moon stands high.
		var way := (hour - 12.0) / 12.0 if not is_night() else 0.2
		sun.rotation = Vector3(-lerpf(0.5, 1.1, absf(height)), way * 2.2 + 0.6, 0)
		sun.light_color = MOONLIGHT.lerp(SUNLIGHT, day).lerp(EVENING, dusk * 0.6)
		_dim_sun(sun)
	if environment:
		environment.background_energy_multiplier = lerpf(1.0 - night_darkness, 1.0, day)
		# Dark as the sky may be, everybody sees where to go: moonlight takes the place of the sky's.
		environment.ambient_light_color = day_ambient + MOONLIGHT * (1.0 - day) * (2.0 - night_darkness) * sky_share
	if sky:
		for part: String in day_sky:
			var tint := _night_color(day_sky[part]).lerp(day_sky[part], day)
			sky.set(part, tint.lerp(EVENING, dusk * 0.7) if part != "sky_top_color" else tint)


# A sky that is dark by day, too, gets no brighter: by night, only this share of it shines.
func _night_color(by_day: Color) -> Color:
	var most := by_day / maxf(1.0 - night_darkness, 0.1)
	return Color(minf(0.25, most.r), minf(0.4, most.g), minf(1.0, most.b))


#+ dim_sun
