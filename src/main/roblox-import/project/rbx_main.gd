## Starts a place that came from Roblox: the add-on builds it, and a player walks through it.
extends Node3D

const ASSETS := "res://rbxassets/assetmap.json"

func _ready() -> void:
	var place: Variant = _read("res://place.json")
	if not (place is Dictionary and place.has("tree")):
		push_error("Vellumo: place.json is missing or broken")
		return
	var read: Variant = _read("res://vellumo-import.json")
	var settings: Dictionary = read if read is Dictionary else {}

	var rbx: Node = load("res://addons/quarnel/runtime.gd").new()
	rbx.name = "Rbx"
	add_child(rbx)
	rbx.world = self
	var player: Node3D = load("res://player.gd").new()
	player.name = "Player"
	add_child(player)
	rbx.player = player

	var options := {
		"memory_mb": int(settings.get("memory_mb", 1024)),
		"spawn": settings.get("spawn", [0, 10, 0]),
		"title": str(settings.get("title", "Place")),
		"seed": 1,
	}
	if FileAccess.file_exists(ASSETS):
		options["asset_map"] = ASSETS
	if not rbx.boot(place.tree, options):
		push_error("Vellumo: the place did not start: " + rbx.boot_error)
		print("VLIMPORT boot failed: " + rbx.boot_error)
		return
	# The add-on brings back who fell out of the world.
	player.spawn_moved.connect(func(point: Vector3) -> void: rbx._spawn = point)
	# It starts the player by the middle, as Roblox does.
	player.set_spawn(player.position - player.MIDDLE)
	print("VLIMPORT booted assets=%d" % rbx._asset_files.size())
	rbx.start()

func _read(path: String) -> Variant:
	var json := JSON.new()
	return json.data if json.parse(FileAccess.get_file_as_string(path)) == OK else null
