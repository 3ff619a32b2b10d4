# @id damage_zone
# @title Lava, spikes or poison floor that hurts the player (or kills, like a kill brick)
# @tags lava floor, damage, hurt, spikes, poison, acid, fire, hazard, trap, danger zone, kill zone, damage zone, floor is lava
# @use In main.gd: var damage_zone := preload("res://damage_zone.gd").new(); damage_zone.position = Vector3(0, 0, -12); level.add_child(damage_zone). Position = bottom center. Options: kind "lava", "spikes" or "poison", size Vector3(6, 0.4, 6), damage 20 every tick 0.5 seconds, instant_kill false. Add health first: without it a touch sends the player back to the checkpoint. Signal: hurt_player.
# @file damage_zone.gd

extends Area3D
# A floor that hurts for as long as the player stands in it.

signal hurt_player

const LIQUID := "
shader_type spatial;
uniform vec3 dark : source_color;
uniform vec3 bright : source_color;
uniform float glow;
varying vec2 place;

void vertex() {
	place = (MODEL_MATRIX * vec4(VERTEX, 1.0)).xz;
}

void fragment() {
	vec2 p = place * 1.9;
	float flow = 0.0;
	for (int i = 1; i < 4; i++) {
		float f = float(i);
		p += vec2(sin(p.y * f + TIME * 0.5), cos(p.x * f - TIME * 0.4)) * 0.6 / f;
		flow += sin(p.x + p.y) / f;
	}
	float heat = smoothstep(-0.6, 1.5, flow);
	ALBEDO = mix(dark, bright, heat);
	EMISSION = ALBEDO * glow * (0.4 + heat);
	ROUGHNESS = 0.4;
}
"

@export_enum("lava", "spikes", "poison") var kind := "lava"
@export var size := Vector3(6, 0.4, 6)
@export var damage := 20
## Seconds between two hurts.
@export var tick := 0.5
@export var instant_kill := false

var wait := 0.0


func _ready() -> void:
	var box := BoxShape3D.new()
	box.size = Vector3(size.x - 0.3, size.y, size.z - 0.3)
	var collision := CollisionShape3D.new()
	collision.shape = box
	collision.position.y = size.y / 2
	add_child(collision)
	# Low enough to walk onto, and a floor where there is none below.
	_add_floor(0.08)
	match kind:
		"lava":
			_add_liquid(Color(0.75, 0.08, 0.02), Color(1.0, 0.72, 0.1), 1.0, size.y)
			_add_bubbles(Color(1.0, 0.55, 0.1), size.y)
		"poison":
			_add_liquid(Color(0.12, 0.4, 0.1), Color(0.65, 1.0, 0.2), 0.5, 0.1)
			_add_bubbles(Color(0.6, 1.0, 0.25), 0.1)
		_:
			_add_spikes()


func _physics_process(delta: float) -> void:
	wait -= delta
	if wait > 0:
		return
	for body in get_overlapping_bodies():
		if body.is_in_group("player"):
			wait = tick
			_hurt(body)


func _hurt(player: Node3D) -> void:
	var health := get_tree().get_first_node_in_group("health")
	if health and not instant_kill:
		health.take_damage(damage)
	elif player.has_method("respawn"):
		player.respawn()
	hurt_player.emit()


func _add_floor(height: float) -> void:
	var box := BoxShape3D.new()
	box.size = Vector3(size.x, height, size.z)
	var collision := CollisionShape3D.new()
	collision.shape = box
	collision.position.y = height / 2
	var body := StaticBody3D.new()
	body.add_child(collision)
	add_child(body)


func _add_liquid(dark: Color, bright: Color, glow: float, height: float) -> void:
	var shader := Shader.new()
	shader.code = LIQUID
	var material := ShaderMaterial.new()
	material.shader = shader
	material.set_shader_parameter("dark", dark)
	material.set_shader_parameter("bright", bright)
	material.set_shader_parameter("glow", glow)
	_add_box(Vector3(size.x, height, size.z), material, Vector3(0, height / 2, 0))


func _add_bubbles(tint: Color, height: float) -> void:
	var ball := SphereMesh.new()
	ball.radius = 0.16
	ball.height = 0.32
	ball.radial_segments = 10
	ball.rings = 5
	ball.material = _material(tint, 0.6)
	var grow := Curve.new()
	for point: Vector2 in [Vector2(0, 0.1), Vector2(0.8, 1), Vector2(1, 0)]:
		grow.add_point(point)
	var bubbles := CPUParticles3D.new()
	bubbles.mesh = ball
	bubbles.amount = clampi(roundi(size.x * size.z / 3), 3, 40)
	bubbles.lifetime = 1.4
	bubbles.emission_shape = CPUParticles3D.EMISSION_SHAPE_BOX
	bubbles.emission_box_extents = Vector3(size.x / 2 - 0.3, 0, size.z / 2 - 0.3)
	bubbles.gravity = Vector3.UP * 0.25
	bubbles.scale_amount_min = 0.5
	bubbles.scale_amount_max = 1.5
	bubbles.scale_amount_curve = grow
	bubbles.position.y = height
	add_child(bubbles)


func _add_spikes() -> void:
	_add_box(Vector3(size.x, 0.08, size.z), _material(Color(0.25, 0.26, 0.32)), Vector3(0, 0.04, 0))
	var cone := CylinderMesh.new()
	cone.top_radius = 0.0
	cone.bottom_radius = 0.17
	cone.height = size.y
	cone.radial_segments = 6
	cone.rings = 1
	cone.material = _material(Color(0.82, 0.85, 0.92))
	var columns := maxi(roundi(size.x / 0.6), 1)
	var rows := maxi(roundi(size.z / 0.6), 1)
	# All spikes are drawn at once, however many there are.
	var spikes := MultiMesh.new()
	spikes.transform_format = MultiMesh.TRANSFORM_3D
	spikes.mesh = cone
	spikes.instance_count = columns * rows
	for i in columns * rows:
		var x := (i % columns + 0.5) / columns - 0.5
		var z := (floorf(i / float(columns)) + 0.5) / rows - 0.5
		spikes.set_instance_transform(i, Transform3D(Basis(), Vector3(x * size.x, size.y / 2 + 0.06, z * size.z)))
	var field := MultiMeshInstance3D.new()
	field.multimesh = spikes
	add_child(field)


func _add_box(extent: Vector3, material: Material, at: Vector3) -> void:
	var box := BoxMesh.new()
	box.size = extent
	box.material = material
	var mesh := MeshInstance3D.new()
	mesh.mesh = box
	mesh.position = at
	add_child(mesh, false, INTERNAL_MODE_BACK)


#+ glow
