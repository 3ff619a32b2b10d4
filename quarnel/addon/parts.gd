## Draws the parts of a Roblox place: each from a plain record to a node of its own.
##
## A record has `shape` (Block, Ball, Cylinder, Wedge, CornerWedge) or a `mesh` of its own with its `skin`,
## `size` and `color` (three numbers each, studs and 0 to 255), `frame` (the position and the three axes),
## `material`, `transparency`, and lists of `lights`, `texts`, `pictures` and `effects`. Roblox and Godot share
## their axes, so only the unit changes.
extends RefCounted

const FACES := {
	Front = [Vector3.FORWARD, Vector3.LEFT], Back = [Vector3.BACK, Vector3.RIGHT],
	Right = [Vector3.RIGHT, Vector3.FORWARD], Left = [Vector3.LEFT, Vector3.BACK],
	Top = [Vector3.UP, Vector3.RIGHT], Bottom = [Vector3.DOWN, Vector3.RIGHT],
}
## How rough and how metallic a material looks; the others are as rough as wood.
const SURFACES := {
	SmoothPlastic = [0.45, 0.0], Plastic = [0.6, 0.0], Metal = [0.35, 0.7], DiamondPlate = [0.4, 0.7],
	Foil = [0.2, 0.9], CorrodedMetal = [0.8, 0.4], Glass = [0.05, 0.1], Ice = [0.15, 0.0], Marble = [0.3, 0.0],
}

static func triple(numbers: Array) -> Vector3:
	return Vector3(numbers[0], numbers[1], numbers[2])

static func shade(numbers: Array) -> Color:
	return Color(numbers[0] / 255.0, numbers[1] / 255.0, numbers[2] / 255.0)

static func frame(record: Array, stud: float) -> Transform3D:
	var basis := Basis(triple(record[1]), triple(record[2]), triple(record[3]))
	return Transform3D(basis, triple(record[0]) * stud)

## The node of one part. `stud` is the length of a stud in Godot's metres.
static func draw(part: Dictionary, stud := 0.28) -> Node3D:
	var node := MeshInstance3D.new()
	node.name = part.get("name", "Part")
	node.transform = frame(part.frame, stud)
	var size := triple(part.size) * stud
	if part.get("transparency", 0.0) < 0.99:
		node.mesh = part.mesh if part.has("mesh") else solid(part.get("shape", "Block"), size)
		node.material_override = surface(part)
	for light: Dictionary in part.get("lights", []):
		node.add_child(_light(light, stud))
	for text: Dictionary in part.get("texts", []):
		node.add_child(_text(text, size))
	for picture: Dictionary in part.get("pictures", []):
		node.add_child(_picture(picture, size))
	for effect: Dictionary in part.get("effects", []):
		node.add_child(_effect(effect, stud))
	return node

static func solid(shape: String, size: Vector3) -> Mesh:
	match shape:
		"Ball":
			var ball := SphereMesh.new()
			ball.radius = minf(size.x, minf(size.y, size.z)) / 2
			ball.height = ball.radius * 2
			return ball
		"Cylinder":
			return _cylinder(size.x / 2, minf(size.y, size.z) / 2)
		"Wedge":
			var h := size / 2
			return _solid([
				[Vector3(-h.x, -h.y, -h.z), Vector3(h.x, -h.y, -h.z), Vector3(h.x, -h.y, h.z), Vector3(-h.x, -h.y, h.z)],
				[Vector3(-h.x, -h.y, h.z), Vector3(h.x, -h.y, h.z), Vector3(h.x, h.y, h.z), Vector3(-h.x, h.y, h.z)],
				[Vector3(h.x, -h.y, -h.z), Vector3(-h.x, -h.y, -h.z), Vector3(-h.x, h.y, h.z), Vector3(h.x, h.y, h.z)],
				[Vector3(-h.x, -h.y, -h.z), Vector3(-h.x, -h.y, h.z), Vector3(-h.x, h.y, h.z)],
				[Vector3(h.x, -h.y, h.z), Vector3(h.x, -h.y, -h.z), Vector3(h.x, h.y, h.z)],
			])
		"CornerWedge":
			var h := size / 2
			var top := Vector3(h.x, h.y, -h.z)
			return _solid([
				[Vector3(-h.x, -h.y, -h.z), Vector3(h.x, -h.y, -h.z), Vector3(h.x, -h.y, h.z), Vector3(-h.x, -h.y, h.z)],
				[Vector3(h.x, -h.y, -h.z), Vector3(-h.x, -h.y, -h.z), top],
				[Vector3(h.x, -h.y, h.z), Vector3(h.x, -h.y, -h.z), top],
				[Vector3(-h.x, -h.y, h.z), Vector3(h.x, -h.y, h.z), top],
				[Vector3(-h.x, -h.y, -h.z), Vector3(-h.x, -h.y, h.z), top],
			])
	var box := BoxMesh.new()
	box.size = size
	return box

## A solid from its flat sides, each with its corners in one turn, seen from either side.
static func _solid(sides: Array) -> Mesh:
	var tool := SurfaceTool.new()
	tool.begin(Mesh.PRIMITIVE_TRIANGLES)
	for side: Array in sides:
		var out: Vector3 = (side[1] - side[0]).cross(side[2] - side[0]).normalized()
		var middle := Vector3.ZERO
		for corner: Vector3 in side:
			middle += corner
		var turned := out.dot(middle) < 0
		if turned:
			out = -out
		for i in range(1, side.size() - 1):
			tool.set_normal(out)
			# Godot shows the side whose corners go clockwise.
			for corner: int in ([0, i, i + 1] if turned else [0, i + 1, i]):
				tool.set_normal(out)
				tool.add_vertex(side[corner])
	return tool.commit()

## Roblox lays its cylinders along X.
static func _cylinder(half: float, radius: float) -> Mesh:
	var sides := []
	var left := []
	var right := []
	const COUNT := 28
	for i in COUNT:
		var a := Vector3(0, cos(TAU * i / COUNT), sin(TAU * i / COUNT)) * radius
		var b := Vector3(0, cos(TAU * (i + 1) / COUNT), sin(TAU * (i + 1) / COUNT)) * radius
		var along := Vector3(half, 0, 0)
		sides.append([a - along, a + along, b + along, b - along])
		left.append(a - along)
		right.append(a + along)
	sides.append(left)
	sides.append(right)
	return _solid(sides)

static func surface(part: Dictionary) -> StandardMaterial3D:
	var surface := StandardMaterial3D.new()
	var material: String = part.get("material", "Plastic")
	var look: Array = SURFACES.get(material, [0.9, 0.0])
	surface.albedo_color = shade(part.color)
	surface.roughness = look[0]
	surface.metallic = maxf(look[1], part.get("reflectance", 0.0))
	if part.get("skin"):
		# The picture brings its own colours.
		surface.albedo_color = Color.WHITE
		surface.albedo_texture = part.skin
	var transparency: float = part.get("transparency", 0.0)
	if transparency > 0.01:
		surface.transparency = BaseMaterial3D.TRANSPARENCY_ALPHA
		surface.albedo_color.a = 1 - transparency
	if material == "Neon":
		surface.emission_enabled = true
		surface.emission = shade(part.color)
		surface.emission_energy_multiplier = 0.5
	return surface

static func _light(light: Dictionary, stud: float) -> Light3D:
	var node: Light3D
	if light.kind == "PointLight":
		node = OmniLight3D.new()
		node.omni_range = light.range * stud
	else:
		node = SpotLight3D.new()
		node.spot_range = light.range * stud
		node.spot_angle = light.angle / 2
		node.basis = Basis.looking_at(FACES[light.face][0], Vector3.UP if absf(FACES[light.face][0].y) < 0.5 else Vector3.BACK)
	node.light_color = shade(light.color)
	node.light_energy = light.brightness
	return node

## A text on a side of the part; `at` and `room` are its middle and size there, from 0 to 1.
static func _text(text: Dictionary, size: Vector3) -> Node3D:
	var label := Label3D.new()
	label.text = text.text
	label.modulate = shade(text.color)
	label.outline_modulate = shade(text.get("stroke", [0, 0, 0]))
	label.outline_size = 8 if text.get("stroke") else 0
	label.font_size = 64
	label.double_sided = false
	var out: Vector3 = FACES[text.face][0]
	var right: Vector3 = FACES[text.face][1]
	var up := out.cross(right)
	label.basis = Basis(right, up, out)
	var wide := absf(size.dot(right))
	var high := absf(size.dot(up))
	var at: Array = text.get("at", [0.5, 0.5])
	var room: Array = text.get("room", [1.0, 1.0])
	label.position = out * (absf(size.dot(out)) / 2 + 0.004) + right * (at[0] - 0.5) * wide - up * (at[1] - 0.5) * high
	var written := ThemeDB.fallback_font.get_multiline_string_size(text.text, HORIZONTAL_ALIGNMENT_CENTER, -1, 64)
	label.pixel_size = minf(wide * room[0] / maxf(written.x, 1), high * room[1] / maxf(written.y, 1)) * 0.92
	if text.get("height"):
		label.pixel_size = minf(label.pixel_size, text.height * high / 64)
	return label

## A picture that covers a side of the part, once or `repeat` times each way.
static func _picture(picture: Dictionary, size: Vector3) -> Node3D:
	var out: Vector3 = FACES[picture.face][0]
	var right: Vector3 = FACES[picture.face][1]
	var up := out.cross(right)
	var quad := QuadMesh.new()
	quad.size = Vector2(absf(size.dot(right)), absf(size.dot(up)))
	var surface := StandardMaterial3D.new()
	surface.albedo_texture = picture.texture
	surface.albedo_color = Color(shade(picture.color), 1 - picture.transparency)
	surface.transparency = BaseMaterial3D.TRANSPARENCY_ALPHA
	var repeat: Vector2 = picture.get("repeat", Vector2.ONE)
	surface.uv1_scale = Vector3(repeat.x, repeat.y, 1)
	quad.material = surface
	var node := MeshInstance3D.new()
	node.mesh = quad
	node.basis = Basis(right, up, out)
	node.position = out * (absf(size.dot(out)) / 2 + 0.003)
	return node

static func _effect(effect: Dictionary, stud: float) -> Node3D:
	var fire := MeshInstance3D.new()
	var flame := CylinderMesh.new()
	flame.top_radius = 0
	flame.bottom_radius = effect.size * 0.22 * stud
	flame.height = effect.size * 0.9 * stud
	fire.mesh = flame
	fire.position.y = flame.height / 2
	var surface := StandardMaterial3D.new()
	surface.albedo_color = Color(shade(effect.color), 0.75)
	surface.transparency = BaseMaterial3D.TRANSPARENCY_ALPHA
	surface.emission_enabled = effect.kind == "Fire"
	surface.emission = shade(effect.color)
	fire.material_override = surface
	return fire
