# Night and bad weather both dim the sun: it shines with what all of them leave over.
func _dim_sun(light: DirectionalLight3D) -> void:
	if not light.has_meta("full_energy"):
		light.set_meta("full_energy", light.light_energy)
	var left: float = light.get_meta("full_energy")
	for other in get_tree().get_nodes_in_group("dims_sun"):
		left *= other.sunlight
	light.light_energy = left
