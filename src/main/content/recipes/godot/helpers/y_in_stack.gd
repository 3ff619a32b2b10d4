# Other recipes show boxes at this edge, too: each goes below the ones that came before it.
func _y_in_stack(own: Control, edge: String) -> float:
	own.reset_size()
	var y := 14.0
	for other: Control in get_tree().get_nodes_in_group(edge):
		if other == own:
			break
		if other.is_visible_in_tree():
			y += other.size.y + 8.0
	return y
