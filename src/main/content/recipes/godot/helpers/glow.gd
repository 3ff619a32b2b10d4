func _material(tint: Color, glow := 0.0) -> StandardMaterial3D:
	var material := StandardMaterial3D.new()
	material.albedo_color = tint
	material.emission_enabled = glow > 0
	material.emission = tint
	material.emission_energy_multiplier = glow
	return material
