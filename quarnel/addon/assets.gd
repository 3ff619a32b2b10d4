## The player's own meshes, pictures and sounds that came with the place, each read when it is first needed.
extends RefCounted

## Entries of the asset map whose files are there, by asset id.
var files := {}

var _folder := ""
var _number := RegEx.create_from_string("(\\d{3,20})\\D*$")
var _meshes := {}
var _pictures := {}

func _init(map: String) -> void:
	if map.is_empty():
		return
	_folder = map.get_base_dir()
	var json := JSON.new()
	if json.parse(FileAccess.get_file_as_string(map)) != OK or not json.data is Dictionary:
		return
	var assets: Dictionary = json.data.get("assets", {})
	for id: String in assets:
		var file: Variant = assets[id].get("file")
		# The map may come from somebody else, and must not lead out of its folder.
		if file is String and not ".." in file and FileAccess.file_exists(_folder.path_join(file)):
			files[id] = assets[id]

## The mesh at an address, stretched to a size in metres; nothing when it is not the player's own.
func mesh(address: Variant, size: Vector3) -> Mesh:
	var read := _read_mesh(address)
	return null if read.is_empty() else _stretched(read, size / read.size)

## The same in its own size, times a scale.
func scaled_mesh(address: Variant, scale: Vector3) -> Mesh:
	var read := _read_mesh(address)
	return null if read.is_empty() else _stretched(read, scale)

func picture(address: Variant) -> Texture2D:
	var path := _path(address, "image")
	if path.is_empty():
		return null
	if not _pictures.has(path):
		var bytes := FileAccess.get_file_as_bytes(path)
		var image := Image.new()
		match path.get_extension():
			"png": image.load_png_from_buffer(bytes)
			"jpg": image.load_jpg_from_buffer(bytes)
			"webp": image.load_webp_from_buffer(bytes)
		if not image.is_empty():
			image.generate_mipmaps()
		_pictures[path] = null if image.is_empty() else ImageTexture.create_from_image(image)
	return _pictures[path]

func sound(address: Variant, looped: bool) -> AudioStream:
	var path := _path(address, "audio")
	match path.get_extension():
		"mp3":
			var mp3 := AudioStreamMP3.new()
			mp3.data = FileAccess.get_file_as_bytes(path)
			mp3.loop = looped
			return mp3
		"ogg":
			var ogg := AudioStreamOggVorbis.load_from_file(path)
			if ogg:
				ogg.loop = looped
			return ogg
		"wav":
			return _wav(FileAccess.get_file_as_bytes(path), looped)
	return null

func _path(address: Variant, kind: String) -> String:
	var found := _number.search(address) if address is String else null
	var entry: Dictionary = files.get(found.get_string(1), {}) if found else {}
	return _folder.path_join(entry.file) if entry.get("kind") == kind else ""

func _read_mesh(address: Variant) -> Dictionary:
	var path := _path(address, "mesh")
	if path.is_empty():
		return {}
	if not _meshes.has(path):
		_meshes[path] = _read_obj(FileAccess.get_file_as_string(path))
	return _meshes[path]

## Every corner of these files has the same number for its point, its picture and its normal.
func _read_obj(text: String) -> Dictionary:
	var points := PackedVector3Array()
	var normals := PackedVector3Array()
	var places := PackedVector2Array()
	var corners := PackedInt32Array()
	for line in text.split("\n", false):
		var words := line.split(" ")
		match words[0]:
			"v": points.append(Vector3(float(words[1]), float(words[2]), float(words[3])))
			"vn": normals.append(Vector3(float(words[1]), float(words[2]), float(words[3])))
			"vt": places.append(Vector2(float(words[1]), 1 - float(words[2])))
			"f":
				# Godot shows the side whose corners go clockwise.
				for i: int in [1, 3, 2]:
					corners.append(int(words[i].get_slice("/", 0)) - 1)
	if corners.is_empty():
		return {}
	var box := AABB(points[0], Vector3.ZERO)
	for point in points:
		box = box.expand(point)
	var size := box.size
	for axis in 3:
		# A flat mesh stays flat.
		size[axis] = size[axis] if size[axis] > 0.0001 else 1.0
	return {points = points, normals = normals, places = places, corners = corners, middle = box.get_center(), size = size}

func _stretched(read: Dictionary, scale: Vector3) -> Mesh:
	var points := PackedVector3Array()
	var normals := PackedVector3Array()
	for point: Vector3 in read.points:
		points.append((point - read.middle) * scale)
	for normal: Vector3 in read.normals:
		normals.append((normal / scale).normalized())
	var arrays := []
	arrays.resize(Mesh.ARRAY_MAX)
	arrays[Mesh.ARRAY_VERTEX] = points
	arrays[Mesh.ARRAY_NORMAL] = normals
	arrays[Mesh.ARRAY_INDEX] = read.corners
	if not read.places.is_empty():
		arrays[Mesh.ARRAY_TEX_UV] = read.places
	var made := ArrayMesh.new()
	made.add_surface_from_arrays(Mesh.PRIMITIVE_TRIANGLES, arrays)
	return made

## Plain samples of 8 or 16 bits.
func _wav(bytes: PackedByteArray, looped: bool) -> AudioStream:
	var made := AudioStreamWAV.new()
	var width := 0
	var at := 12
	while at + 8 <= bytes.size():
		var size := bytes.decode_u32(at + 4)
		match bytes.slice(at, at + 4).get_string_from_ascii():
			"fmt ":
				width = bytes.decode_u16(at + 22)
				made.stereo = bytes.decode_u16(at + 10) == 2
				made.mix_rate = bytes.decode_u32(at + 12)
				if bytes.decode_u16(at + 8) != 1 or width not in [8, 16]:
					return null
				made.format = AudioStreamWAV.FORMAT_16_BITS if width == 16 else AudioStreamWAV.FORMAT_8_BITS
			"data":
				made.data = bytes.slice(at + 8, at + 8 + size)
		at += 8 + size + size % 2
	if width == 0 or made.data.is_empty():
		return null
	if looped:
		made.loop_mode = AudioStreamWAV.LOOP_FORWARD
		made.loop_end = made.data.size() * 8 / (width * (2 if made.stereo else 1))
	return made
