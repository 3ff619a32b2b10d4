# @id weather
# @title Weather: rain, snow, fog, thunderstorm (lightning) or a cycle that changes the weather by itself
# @tags weather, rain, raining, snow, snowing, fog, foggy, mist, storm, thunderstorm, thunder, lightning, blizzard, rainy day, winter, clouds, weather cycle
# @use In main.gd: var weather := preload("res://weather.gd").new(); weather.kind = "snow"; add_child(weather). Options: kind "rain", "snow", "fog", "storm", "clear" or "cycle" (each in turn for cycle_time 40 seconds), amount 260 (drops or flakes), fog_strength 1 (0.4 where one looks on from afar), area 22 (metres around the player). It works with day_night. From code: set_weather(kind). Signal: changed(kind).
# @file weather.gd

extends Node3D
# Rain, snow, fog and storm around the player, wherever that is.

signal changed(kind: String)

const CYCLE: Array[String] = ["clear", "rain", "fog", "storm", "snow"]
## How much of the sun is left, how thick the fog is, and its colour.
const SKIES := {
	"clear": [1.0, 0.0, Color(0.7, 0.8, 0.95)],
	"rain": [0.55, 0.008, Color(0.52, 0.58, 0.66)],
	"snow": [0.8, 0.012, Color(0.82, 0.87, 0.94)],
	"fog": [0.6, 0.05, Color(0.75, 0.79, 0.83)],
	"storm": [0.35, 0.012, Color(0.3, 0.34, 0.42)],
}
const CHANGE_TIME := 2.0

@export_enum("rain", "snow", "fog", "storm", "clear", "cycle") var kind := "rain"
@export var amount := 260
@export var fog_strength := 1.0
@export var area := 22.0
@export var cycle_time := 40.0

## What it leaves over of the sun; the night takes its own share.
var sunlight := 1.0
var now := ""
var next_change := 0.0
var next_flash := 4.0
var fog_density := 0.0
var fog_color := Color.WHITE
var falling: CPUParticles3D
var change: Tween
var sun: DirectionalLight3D
var environment: Environment
## The fog that the game has without any weather.
var own_density := 0.0
var own_color := Color.WHITE


func _ready() -> void:
	add_to_group("weather")
	add_to_group("dims_sun")
	set_weather(kind)
	# The game's main scene may be under way still.
	_find_sky.call_deferred()


func _process(delta: float) -> void:
	if kind == "cycle":
		next_change -= delta
		if next_change <= 0:
			_show_weather(CYCLE[(CYCLE.find(now) + 1) % CYCLE.size()])
	if now == "storm":
		next_flash -= delta
		if next_flash <= 0:
			_flash()
	var camera := get_viewport().get_camera_3d()
	var player: Node3D = get_tree().get_first_node_in_group("player")
	var center := player if player else camera
	if falling and center:
		falling.global_position = center.global_position + Vector3.UP * 11
	_light_up()


## Any of the kinds; "cycle" goes on by itself.
func set_weather(new_kind: String) -> void:
	kind = new_kind if new_kind == "cycle" or new_kind in SKIES else "clear"
	_show_weather(CYCLE[0] if kind == "cycle" else kind)


func _show_weather(new_weather: String) -> void:
	next_change = cycle_time
	if new_weather == now:
		return
	now = new_weather
	if falling:
		falling.queue_free()
		falling = null
	if now in ["rain", "storm"]:
		falling = _add_drops()
	elif now == "snow":
		falling = _add_flakes()
	if change:
		change.kill()
	change = create_tween().set_parallel()
	change.tween_property(self, "sunlight", SKIES[now][0], CHANGE_TIME)
	change.tween_property(self, "fog_density", SKIES[now][1] * fog_strength, CHANGE_TIME)
	change.tween_property(self, "fog_color", SKIES[now][2], CHANGE_TIME)
	changed.emit(now)


# Far apart and soft: a game must not flicker.
func _flash() -> void:
	next_flash = randf_range(5.0, 11.0)
	var flash := create_tween()
	flash.tween_property(self, "sunlight", 1.6, 0.08)
	flash.tween_property(self, "sunlight", SKIES.storm[0], 0.6)


func _find_sky() -> void:
	var main := get_tree().current_scene
	if not main:
		return
	for found: DirectionalLight3D in main.find_children("*", "DirectionalLight3D", true, false).slice(0, 1):
		sun = found
	for found: WorldEnvironment in main.find_children("*", "WorldEnvironment", true, false).slice(0, 1):
		environment = found.environment
	if environment:
		own_density = environment.fog_density if environment.fog_enabled else 0.0
		own_color = environment.fog_light_color


func _light_up() -> void:
	if is_instance_valid(sun):
		_dim_sun(sun)
	if environment:
		# Where the game's own fog is thicker, it stays.
		var density := maxf(fog_density, own_density)
		environment.fog_enabled = density > 0.0001
		environment.fog_density = density
		# By night the fog is dark, too.
		var tint := own_color.lerp(fog_color, fog_density / maxf(density, 0.0001))
		environment.fog_light_color = tint * clampf(environment.background_energy_multiplier * _sky_light(), 0.1, 1.0)


# In space and under a sky that is always dark there is nothing to light up the fog.
func _sky_light() -> float:
	var paint := environment.sky.sky_material as ProceduralSkyMaterial if environment.sky else null
	return clampf(paint.sky_horizon_color.get_luminance() * 2.5, 0.3, 1.0) if paint else 1.0


# The sky belongs to the main scene, which starts anew with what it finds.
func _exit_tree() -> void:
	if environment:
		environment.fog_enabled = own_density > 0
		environment.fog_density = own_density
		environment.fog_light_color = own_color


func _add_drops() -> CPUParticles3D:
	var drop := BoxMesh.new()
	drop.size = Vector3(0.035, 0.75, 0.035)
	return _add_fall(drop, Color(0.7, 0.82, 1.0, 0.65), 24.0, 0.0)


func _add_flakes() -> CPUParticles3D:
	var flake := SphereMesh.new()
	flake.radius = 0.06
	flake.height = 0.12
	flake.radial_segments = 6
	flake.rings = 3
	return _add_fall(flake, Color.WHITE, 3.2, 0.7)


func _add_fall(mesh: PrimitiveMesh, tint: Color, speed: float, drift: float) -> CPUParticles3D:
	var material := StandardMaterial3D.new()
	material.albedo_color = tint
	material.shading_mode = BaseMaterial3D.SHADING_MODE_UNSHADED
	if tint.a < 1:
		material.transparency = BaseMaterial3D.TRANSPARENCY_ALPHA
	# Right before the camera a drop is as large as a post.
	material.distance_fade_mode = BaseMaterial3D.DISTANCE_FADE_PIXEL_DITHER
	material.distance_fade_min_distance = 3.0
	material.distance_fade_max_distance = 7.0
	mesh.material = material
	var fall := CPUParticles3D.new()
	fall.mesh = mesh
	fall.cast_shadow = GeometryInstance3D.SHADOW_CASTING_SETTING_OFF
	fall.amount = maxi(amount, 1)
	fall.lifetime = 12.0 / speed
	fall.preprocess = fall.lifetime
	fall.local_coords = false
	fall.emission_shape = CPUParticles3D.EMISSION_SHAPE_BOX
	fall.emission_box_extents = Vector3(area / 2, 0.5, area / 2)
	fall.direction = Vector3(drift * 0.3, -1, drift * 0.2)
	fall.spread = drift * 15
	fall.gravity = Vector3.ZERO
	fall.initial_velocity_min = speed * 0.85
	fall.initial_velocity_max = speed * 1.1
	add_child(fall)
	return fall


#+ dim_sun
