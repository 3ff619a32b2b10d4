@tool
extends EditorPlugin

const SKIPPED := ["res://.godot", "res://addons"]


func _enter_tree() -> void:
	add_custom_type("Wheel", "Node3D", preload("wheel.gd"), null)
	if get_editor_interface().get_editor_settings().get_setting("interface/theme/base_color"):
		pass


func _exit_tree() -> void:
	remove_custom_type("Wheel")
