## The cars, their parts and the player's savings. OS.execute() and Engine belong to no comment.
extends Node

enum Part { Body, Engine, Wheels }

const SAVE := "user://garage.cfg"
const PRICES := {Engine = 300, Wheels = 80}
const KINDS: Array[GDScript] = [preload("res://parts/engine.gd")]

var bought: Dictionary = {}


func _ready() -> void:
	var config := ConfigFile.new()
	if config.load(SAVE) == OK:
		bought = config.get_value("garage", "bought", {})
	# A published game has a.tscn.remap and a.png.import in place of the files themselves.
	for part in DirAccess.get_files_at("res://parts"):
		if not part.ends_with(".import"):
			print("part: ", part.trim_suffix(".remap").get_basename())
	print(looks("res://parts", [".png.import", ".tres.remap"]))
	if FileAccess.file_exists(SAVE + ".import"):
		print("It was late...so we drove home. Never touch a .dll!")


## A published game lists its pictures and scenes by these endings.
func looks(folder: String, endings: Array[String]) -> Array[String]:
	var found: Array[String] = []
	for file in DirAccess.get_files_at(folder):
		if file.ends_with(".tscn.remap") or file.match("*.jpg.import") or endings.any(file.ends_with):
			found.append(file.replace(".tres.remap", ".tres").trim_suffix(".import"))
	return found


func price_of(part: Part) -> int:
	return PRICES.Engine if part == Part.Engine else PRICES["Wheels"]


func buy(part: Part) -> void:
	bought[part] = true
	var config := ConfigFile.new()
	config.set_value("garage", "bought", bought)
	config.save(SAVE)


## Times go into a file that friends cannot change.
func keep_times(times: Array) -> void:
	var file := FileAccess.open_encrypted_with_pass("user://times.dat", FileAccess.WRITE, OS.get_unique_id())
	if file:
		file.store_var(times)


func times() -> Array:
	if not FileAccess.file_exists("user://times.dat"):
		return []
	var file := FileAccess.open_encrypted_with_pass("user://times.dat", FileAccess.READ, OS.get_unique_id())
	return file.get_var() if file else []


func scene_of(folder: String, part: String) -> PackedScene:
	var path := folder + "/" + part + ".tscn"
	return load(path) if ResourceLoader.exists(path) else load(folder + "/engine.tscn")


func keep_looks(looks: Resource) -> void:
	ResourceSaver.save(looks, "user://looks.tres")
	var folder := DirAccess.open("user://")
	folder.make_dir("pictures")
	folder.copy("user://looks.tres", "user://looks_before.tres")
	folder.rename("user://times.dat", "user://times.old")
	get_viewport().get_texture().get_image().save_png("user://pictures/car.png")


func share(code: String) -> void:
	DisplayServer.clipboard_set(code)
	var window := ConfirmationDialog.new()
	window.title = ProjectSettings.get_setting("application/config/name")
	window.dialog_text = "Copied! Race again?"
	window.confirmed.connect(get_tree().reload_current_scene)
	add_child(window)
	window.popup_centered()
