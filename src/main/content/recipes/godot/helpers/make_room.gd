# A whole game has buttons of its own above JUMP: this one goes beside them.
func _make_room(button: Button) -> void:
	var taken := get_tree().get_nodes_in_group("thumb").any(func(other: Button) -> bool: return other.is_visible_in_tree())
	button.position.x = button.get_viewport_rect().size.x - (380.0 if taken else 208.0)
