extends Node
# Puts everything that there is to wear on the hero, and tells what makes it stand up on two legs.

const Looks := preload("res://parts/looks.gd")
const Shapes := preload("res://parts/shapes.gd")


func _ready() -> void:
	var hero: Dictionary = load("res://settings.gd").HERO
	var standing := []
	for worn: String in Shapes.PAINT:
		var model := Looks.make(hero.merged({"extra": worn}, true))
		var long := 0.0
		for part: MeshInstance3D in model.find_children("*", "MeshInstance3D", true, false):
			long = maxf(long, part.get_aabb().size.z)
		if long < 2.0:
			standing.append(worn)
		model.free()
	print("BOT dressed it, and it stands up with ", ", ".join(standing) if standing else "nothing")
	get_tree().quit()
