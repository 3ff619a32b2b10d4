## Draws the many plain parts of a place together: what slows a picture down is how many things are drawn one
## by one, not how they look.
extends RefCounted

const Parts := preload("res://addons/quarnel/parts.gd")
const SHAPES := ["Block", "Ball", "Cylinder"]
const OWN := ["lights", "texts", "pictures", "effects"]
## Parts this near to each other, in metres, are drawn or left out together.
const ROOM := 70.0

var _groups := {}

## Whether nothing but its colour, size and place sets a part apart from others.
func takes(part: Dictionary) -> bool:
	if part.has("mesh") or part.shape not in SHAPES or part.transparency > 0.01 or part.material == "Neon":
		return false
	return OWN.all(func(list: String) -> bool: return part[list].is_empty())

func add(part: Dictionary, frame: Transform3D, size: Vector3) -> void:
	var key := "%s %s %s %s" % [part.shape, part.material, part.reflectance, (frame.origin / ROOM).floor()]
	if not _groups.has(key):
		_groups[key] = {part = part, frames = [], colors = []}
	# Balls are round and cylinders too, whatever box they lie in.
	var width := minf(size.y, size.z)
	match part.shape:
		"Ball": size = Vector3.ONE * minf(size.x, width)
		"Cylinder": size = Vector3(size.x, width, width)
	# Mirrored, it would be drawn inside out. To these shapes both ends are the same.
	if frame.basis.determinant() < 0:
		size.x = -size.x
	_groups[key].frames.append(frame.scaled_local(size))
	_groups[key].colors.append(Parts.shade(part.color))

func draw(place: Node3D) -> void:
	for group: Dictionary in _groups.values():
		var crowd := MultiMesh.new()
		crowd.transform_format = MultiMesh.TRANSFORM_3D
		crowd.use_colors = true
		crowd.mesh = Parts.solid(group.part.shape, Vector3.ONE)
		crowd.instance_count = group.frames.size()
		for i in crowd.instance_count:
			crowd.set_instance_transform(i, group.frames[i])
			crowd.set_instance_color(i, group.colors[i])
		var surface := Parts.surface(group.part)
		surface.albedo_color = Color.WHITE
		surface.vertex_color_use_as_albedo = true
		surface.vertex_color_is_srgb = true
		var node := MultiMeshInstance3D.new()
		node.multimesh = crowd
		node.material_override = surface
		place.add_child(node)
