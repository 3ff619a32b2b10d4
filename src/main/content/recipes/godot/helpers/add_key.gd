func _add_key(action: String, code: Key) -> void:
	if not InputMap.has_action(action):
		InputMap.add_action(action)
		var key := InputEventKey.new()
		key.physical_keycode = code
		InputMap.action_add_event(action, key)
