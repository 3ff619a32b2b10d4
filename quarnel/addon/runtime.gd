## Builds a Roblox place from the list of its objects, and lets a player walk through it: its parts, meshes,
## pictures, signs, lights and sounds. Its Luau scripts do not run.
extends Node

const Parts := preload("res://addons/quarnel/parts.gd")
const Daylight := preload("res://addons/quarnel/sky.gd")
const Assets := preload("res://addons/quarnel/assets.gd")
const Crowd := preload("res://addons/quarnel/crowd.gd")
const STUD := 0.28
const SHAPES := { WedgePart = "Wedge", CornerWedgePart = "CornerWedge" }
const LIGHTS := ["PointLight", "SpotLight", "SurfaceLight"]
const TEXTS := ["TextLabel", "TextButton", "TextBox"]
## What Roblox draws a screen on a part with when the place does not say.
const PIXELS := Vector2(800, 600)

var world: Node3D
var player: Node3D
var boot_error := ""
var _asset_files := {}

var _assets: Assets
var _tree := []
## The places in the tree of each object's children.
var _children := []
var _spawn := Vector3.ZERO
var _lowest := -500.0 * STUD
var _sounds: Array[Node] = []

func boot(tree: Array, options: Dictionary) -> bool:
	if tree.is_empty():
		boot_error = "the place is empty"
		return false
	_tree = tree
	_assets = Assets.new(options.get("asset_map", ""))
	_asset_files = _assets.files
	_spawn = Parts.triple(options.get("spawn", [0, 10, 0])) * STUD
	_children.resize(tree.size())
	for i in tree.size():
		_children[i] = []
		if tree[i].p > 0:
			_children[int(tree[i].p) - 1].append(i)

	var place := Node3D.new()
	place.name = "Place"
	world.add_child(place)
	var clock := 14.0
	for i in tree.size():
		var node: Dictionary = tree[i]
		if node.p > 0:
			continue
		match node.c:
			"Workspace":
				_lowest = _number(node, "FallenPartsDestroyHeight", -500) * STUD
				_build(i, place)
			"Lighting":
				clock = _hour(node.props.get("TimeOfDay", ""))
			"SoundService":
				_add_sounds(i, place)
			"StarterPlayer":
				player.walk_speed = _number(node, "CharacterWalkSpeed", 16) * STUD
				player.jump_height = _number(node, "CharacterJumpHeight", 7.2) * STUD
	Daylight.light(world, clock)
	player.position = _spawn
	return true

func start() -> void:
	for sound in _sounds:
		sound.play()

func _physics_process(_delta: float) -> void:
	if player and player.position.y < _lowest:
		player.position = _spawn
		player.velocity = Vector3.ZERO

func _build(top: int, place: Node3D) -> void:
	var has_floor := false
	var crowd := Crowd.new()
	var waiting: Array = _children[top].duplicate()
	while not waiting.is_empty():
		var i: int = waiting.pop_back()
		waiting.append_array(_children[i])
		var node: Dictionary = _tree[i]
		# Only parts have a number of their own; the ground of the place is not in its file's tree.
		if not node.has("hid") or node.c == "Terrain" or not node.props.has("CFrame"):
			continue
		var part := _part(i)
		var frame := Parts.frame(part.frame, STUD)
		if not frame.is_finite() or absf(frame.basis.determinant()) < 0.5:
			continue
		var size := Parts.triple(node.props.Size.v) * STUD
		if _children[i].is_empty() and crowd.takes(part):
			crowd.add(part, frame, size)
		else:
			var drawn := Parts.draw(part, STUD)
			place.add_child(drawn)
			_add_sounds(i, drawn)
		if node.props.get("CanCollide", true):
			var box := frame * AABB(-size / 2, size)
			# What stands for a hollow thing must not enclose the player.
			if part.stands_in and box.has_point(_spawn):
				continue
			_make_solid(place, part, size, frame)
			var below := Vector3(_spawn.x, box.get_center().y, _spawn.z)
			has_floor = has_floor or (node.c != "SpawnLocation" and box.position.y < _spawn.y and box.has_point(below))
	crowd.draw(place)
	if not has_floor:
		_add_ground(place)

## The record that `parts.gd` draws.
func _part(i: int) -> Dictionary:
	var node: Dictionary = _tree[i]
	var props: Dictionary = node.props
	var size := Parts.triple(props.Size.v)
	var part := {
		name = node.n, shape = SHAPES.get(node.c, _item(node, "Shape", "Block")), size = props.Size.v,
		color = _color(node, "Color"), frame = _frame(props.CFrame.v), material = _item(node, "Material", "Plastic"),
		transparency = _number(node, "Transparency", 0), reflectance = _number(node, "Reflectance", 0),
		lights = [], texts = [], pictures = [], effects = [], stands_in = false,
	}
	var mesh: Mesh = null
	if node.c in ["MeshPart", "UnionOperation", "IntersectOperation"]:
		mesh = _assets.mesh(props.get("MeshId"), size * STUD)
		part.skin = _assets.picture(props.get("TextureID"))
		part.stands_in = mesh == null
	for child: int in _children[i]:
		var other: Dictionary = _tree[child]
		if other.c == "SpecialMesh":
			mesh = _special_mesh(other, part)
		elif other.c == "Attachment":
			for inner: int in _children[child]:
				_add_light(_tree[inner], part)
		elif other.c in ["Decal", "Texture"]:
			_add_picture(other, part, size)
		elif other.c == "SurfaceGui":
			_add_texts(child, part)
		elif other.c == "Fire":
			part.effects.append({kind = "Fire", size = _number(other, "Size", 5), color = _color(other, "Color")})
		else:
			_add_light(other, part)
	if mesh:
		part.mesh = mesh
	return part

## Older places give a part another look this way.
func _special_mesh(node: Dictionary, part: Dictionary) -> Mesh:
	var scale := Parts.triple(node.props.Scale.v) if node.props.has("Scale") else Vector3.ONE
	var kind := _item(node, "MeshType", "Brick")
	if kind == "FileMesh":
		part.skin = _assets.picture(node.props.get("TextureId"))
		return _assets.scaled_mesh(node.props.get("MeshId"), scale * STUD)
	var size := Parts.triple(part.size) * scale * STUD
	if kind in ["Sphere", "Head"]:
		# Unlike a part that is a ball, this one may be flat.
		var ball := SphereMesh.new()
		ball.radius = maxf(size.x, size.z) / 2
		ball.height = size.y
		return ball
	return Parts.solid(kind if kind in ["Cylinder", "Wedge"] else "Block", size)

func _add_light(node: Dictionary, part: Dictionary) -> void:
	if node.c in LIGHTS and node.props.get("Enabled", true):
		part.lights.append({
			kind = node.c, range = _number(node, "Range", 8), angle = _number(node, "Angle", 90),
			face = _item(node, "Face", "Front"), color = _color(node, "Color"), brightness = _number(node, "Brightness", 1),
		})

func _add_picture(node: Dictionary, part: Dictionary, size: Vector3) -> void:
	var texture := _assets.picture(node.props.get("Texture"))
	if not texture:
		return
	var face := _item(node, "Face", "Front")
	var repeat := Vector2.ONE
	if node.c == "Texture":
		var wide := absf(size.dot(Parts.FACES[face][1]))
		var high := absf(size.dot(Parts.FACES[face][0].cross(Parts.FACES[face][1])))
		repeat = Vector2(wide / _number(node, "StudsPerTileU", 2), high / _number(node, "StudsPerTileV", 2))
	part.pictures.append({
		face = face, texture = texture, repeat = repeat, color = _color(node, "Color3"),
		transparency = _number(node, "Transparency", 0),
	})

func _add_texts(gui: int, part: Dictionary) -> void:
	for child: int in _children[gui]:
		var node: Dictionary = _tree[child]
		if node.c not in TEXTS or not node.props.get("Text") or not node.props.get("Visible", true):
			continue
		var at := _place_on_screen(node, "Position")
		var room := _place_on_screen(node, "Size")
		part.texts.append({
			text = node.props.Text, face = _item(_tree[gui], "Face", "Front"), color = _color(node, "TextColor3"),
			at = [at.x + room.x / 2, at.y + room.y / 2], room = [room.x, room.y],
		})

func _place_on_screen(node: Dictionary, name: String) -> Vector2:
	var value: Array = node.props[name].v if node.props.has(name) else [0, 0, 0, 0]
	return Vector2(value[0] + value[1] / PIXELS.x, value[2] + value[3] / PIXELS.y)

func _add_sounds(i: int, parent: Node3D) -> void:
	for child: int in _children[i]:
		var node: Dictionary = _tree[child]
		if node.c != "Sound" or not node.props.get("Playing", false):
			continue
		var stream := _assets.sound(node.props.get("SoundId"), node.props.get("Looped", false))
		if not stream:
			continue
		var sound: Node = AudioStreamPlayer3D.new() if parent is MeshInstance3D else AudioStreamPlayer.new()
		sound.stream = stream
		sound.volume_db = linear_to_db(maxf(_number(node, "Volume", 0.5), 0.001))
		parent.add_child(sound)
		_sounds.append(sound)

func _make_solid(place: Node3D, part: Dictionary, size: Vector3, frame: Transform3D) -> void:
	var shape: Shape3D
	if part.has("mesh") and not part.stands_in:
		shape = part.mesh.create_trimesh_shape()
	elif part.shape == "Ball":
		shape = SphereShape3D.new()
		shape.radius = minf(size.x, minf(size.y, size.z)) / 2
	elif part.shape == "Block":
		shape = BoxShape3D.new()
		shape.size = size
	else:
		shape = Parts.solid(part.shape, size).create_convex_shape()
	var collision := CollisionShape3D.new()
	collision.shape = shape
	var body := StaticBody3D.new()
	body.add_child(collision)
	body.transform = frame
	place.add_child(body)

## In place of landscape, which does not come along, so that nobody falls out of the world.
func _add_ground(place: Node3D) -> void:
	var top := _spawn / STUD - Vector3(0, 4, 0)
	var ground := {
		name = "Ground", shape = "Block", size = [1024, 4, 1024], color = [106, 148, 74], material = "Grass",
		frame = [[top.x, top.y - 2, top.z], [1, 0, 0], [0, 1, 0], [0, 0, 1]], stands_in = false,
	}
	place.add_child(Parts.draw(ground, STUD))
	_make_solid(place, ground, Parts.triple(ground.size) * STUD, Parts.frame(ground.frame, STUD))

## Roblox writes the rotation row by row, Godot takes its columns.
func _frame(v: Array) -> Array:
	return [[v[0], v[1], v[2]], [v[3], v[6], v[9]], [v[4], v[7], v[10]], [v[5], v[8], v[11]]]

func _number(node: Dictionary, name: String, otherwise: float) -> float:
	var value: Variant = node.props.get(name)
	return value if value is float else otherwise

func _item(node: Dictionary, name: String, otherwise: String) -> String:
	var value: Variant = node.props.get(name)
	return value.v if value is Dictionary else otherwise

func _color(node: Dictionary, name: String) -> Array:
	var value: Variant = node.props.get(name)
	return value.v.map(func(share: float) -> float: return share * 255) if value is Dictionary else [255, 255, 255]

func _hour(time: String) -> float:
	var parts := time.split_floats(":")
	return parts[0] + parts[1] / 60 if parts.size() > 1 else 14.0
