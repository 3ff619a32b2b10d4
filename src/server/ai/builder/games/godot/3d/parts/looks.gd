@tool
extends RefCounted
# Makes characters out of shapes. A look says what one is like, for example
#   {"name": "cat", "color": "f2a65a", "ears": "pointy", "face": "snout", "tail": "long", "extra": ""}

const Shapes := preload("res://parts/shapes.gd")
const Features := preload("res://parts/features.gd")
const Rides := preload("res://parts/rides.gd")
const EYE := Color(0.1, 0.09, 0.13)
const LIMBS: Array[String] = ["LeftArm", "RightArm", "LeftLeg", "RightLeg"]


# Puts a look on the built-in player, on the arms and legs that it already swings.
static func dress(player: Node3D, look: Dictionary) -> void:
	var model: Node3D = player.get_node("Model")
	for old: Node in [model.get_node("Torso"), model.get_node("Head")]:
		old.visible = false
	for limb in LIMBS:
		for old in model.get_node(limb).get_children():
			old.visible = false
	_build(model, look)


# A character of its own, about 2 m tall, looking to -Z, its feet at the origin.
static func make(look: Dictionary) -> Node3D:
	var model := Node3D.new()
	for limb in [["LeftArm", -0.62, 1.6], ["RightArm", 0.62, 1.6], ["LeftLeg", -0.21, 0.8], ["RightLeg", 0.21, 0.8]]:
		var pivot := Node3D.new()
		pivot.name = limb[0]
		pivot.position = Vector3(limb[1], limb[2], 0)
		model.add_child(pivot)
	_build(model, look)
	return model


# Swings arms and legs; `walked` grows while the character walks.
static func step(model: Node3D, walked: float) -> void:
	var swing := sin(walked) * 0.6
	for limb in [["LeftArm", 1.0], ["RightArm", -1.0], ["LeftLeg", -1.0], ["RightLeg", 1.0]]:
		(model.get_node(limb[0]) as Node3D).rotation.x = swing * limb[1]


static func _build(model: Node3D, of: Dictionary) -> void:
	var look := Shapes.driver(of)
	var color := Color(str(look.get("color", "f2a65a")))
	var coat := Color(str(look.get("coat", look.get("color", "f2a65a"))))
	var light := color.lerp(Color.WHITE, 0.55)
	var limbs: Array[Node] = []
	for limb in LIMBS:
		limbs.append(model.get_node(limb))
	var is_mounted: bool = look.has("ride") and not look.ride.has("shape") and Shapes.body_of(look.ride) != "fins"
	match "four legs" if is_mounted else Shapes.body_of(look):
		"four legs":
			var trunk := Node3D.new()
			trunk.position.y = 0.3
			model.add_child(trunk)
			_on_four_legs(trunk, look.ride if is_mounted else look, limbs)
			if is_mounted:
				_mount(model, look)
			_join(model, limbs)
			return
		"fins":
			_with_fins(model, look)
			_join(model, limbs)
			return
	var body: String = look.get("body", "soft")
	var whole := model
	if Shapes.body_of(look) in ["long", "ball"]:
		# The head lies on the ground, with all that it wears.
		body = "head"
		model = Node3D.new()
		model.position.y = -1.1
		whole.add_child(model)
		for i in 5 if look.body == "long" else 0:
			var at := Vector3(sin(i * 1.3) * 0.3, 1.5 - i * 0.05, 0.6 + i * 0.55)
			Shapes.add(model, Shapes.ball(0.85 - i * 0.1), color.lightened(0.25 * (i % 2)), at)
	var head := Node3D.new()
	head.name = "Face"
	head.position = Vector3(0, 1.62, 0)
	model.add_child(head)
	if body == "boxy":
		Shapes.add(model, Shapes.box(0.95, 0.85, 0.62), color, Vector3(0, 0.95, 0))
		Shapes.add(model, Shapes.box(0.5, 0.36, 0.04), Color(0.2, 0.95, 0.75), Vector3(0, 1.0, -0.32))
		Shapes.add(head, Shapes.box(0.98, 0.74, 0.8), light)
	elif body == "ghost":
		light = color
		Shapes.add(model, Shapes.cone(0.62, 1.1, 0.45), color, Vector3(0, 0.95, 0))
		for i in 6:
			var at := Vector3(0.45, 0.42, 0).rotated(Vector3.UP, i * TAU / 6.0)
			Shapes.add(model, Shapes.ball(0.34), color, at)
		Shapes.add(head, Shapes.egg(1.06, 0.98, 1.0), color)
	elif body == "head":
		Shapes.add(head, Shapes.egg(1.16, 1.0, 1.02), color)
	else:
		Shapes.add(model, Shapes.egg(0.95, 1.08, 0.82), coat, Vector3(0, 0.92, 0))
		Shapes.add(model, Shapes.egg(0.66, 0.8, 0.3), coat.lerp(Color.WHITE, 0.55), Vector3(0, 0.88, -0.3))
		Shapes.add(head, Shapes.egg(1.16, 1.0, 1.02), color)
	if body not in ["ghost", "head"]:
		_limbs(model, coat, light)
	_eyes(head, str(look.get("mood", "nice")))
	_face(head, look, color, light)
	Features.ears(head, look.get("ears", ""), color, light)
	if body != "head":
		Features.tail(model, look.get("tail", ""), color)
	for extra: String in str(look.get("extra", "")).split(" ", false):
		Features.extra(model, head, extra, color)
	if look.has("ride"):
		if look.ride.has("shape"):
			limbs.append_array(Rides.build(model, look.ride))
		else:
			for leg in ["LeftLeg", "RightLeg"]:
				model.get_node(leg).visible = false
			var carrier := Node3D.new()
			carrier.position.y = -0.3
			model.add_child(carrier)
			_with_fins(carrier, look.ride)
	_join(whole, limbs)


# Sits on the back of a horse, with the reins in both hands.
static func _mount(model: Node3D, look: Dictionary) -> void:
	var rider_look := look.duplicate()
	rider_look.erase("ride")
	var rider := make(rider_look)
	rider.scale = Vector3.ONE * 0.74
	rider.position = Vector3(0, 0.86, 0.3)
	model.add_child(rider)
	for side in [-1.0, 1.0]:
		var name := "Left" if side < 0.0 else "Right"
		rider.get_node(name + "Arm").rotation.x = 1.1
		rider.get_node(name + "Leg").rotation = Vector3(0.5, 0, side * 0.75)
	Shapes.add(model, Shapes.egg(1.06, 0.3, 0.8), Color(0.75, 0.2, 0.25), Vector3(0, 1.22, 0.3))


# What swings or turns is drawn by itself.
static func _join(model: Node3D, limbs: Array[Node]) -> void:
	for limb in limbs:
		Shapes.join(limb)
	Shapes.join(model, limbs)


# A horse or a cow on `limbs`, which swing.
static func _on_four_legs(model: Node3D, look: Dictionary, limbs: Array[Node]) -> void:
	var color := Color(str(look.color))
	var light := color.lerp(Color.WHITE, 0.55)
	Shapes.add(model, Shapes.egg(0.98, 0.74, 2.3), color, Vector3(0, 0.66, 0.3))
	Shapes.add(model, Shapes.egg(0.46, 1.15, 0.5), color, Vector3(0, 0.95, -0.85), Vector3(-32, 0, 0))
	for i in 4:
		var at := Vector3(0.28 if i % 2 else -0.28, 0.6, -0.5 if i < 2 else 1.0)
		var leg: Node3D = limbs[i]
		leg.position = at + model.position
		Shapes.add(leg, Shapes.cone(0.15, 0.9, 0.19), color, Vector3(0, -0.45, 0))
		Shapes.add(leg, Shapes.cone(0.17, 0.14, 0.17), color.darkened(0.5), Vector3(0, -0.83, 0))
	var head := Node3D.new()
	head.position = Vector3(0, 1.3, -1.35)
	head.scale = Vector3.ONE * 0.8
	model.add_child(head)
	Shapes.add(head, Shapes.egg(1.0, 0.95, 1.0), color)
	_eyes(head, str(look.get("mood", "nice")))
	_face(head, look, color, light)
	Features.ears(head, look.get("ears", ""), color, light)
	if look.get("tail", "") == "bushy":
		var hair := Shapes.mane(look, color.darkened(0.4))
		Shapes.add(model, Shapes.egg(0.2, 1.1, 0.34), hair, Vector3(0, 1.08, -0.62), Vector3(-32, 0, 0))
		Shapes.add(model, Shapes.egg(0.26, 0.95, 0.3), hair, Vector3(0, 0.66, 1.5), Vector3(-18, 0, 0))
	else:
		var back := Node3D.new()
		back.position = Vector3(0, -0.3, 0.85)
		model.add_child(back)
		Features.tail(back, look.get("tail", ""), color)
	_wear_lying(model, head, look, Vector3(0, 0.66, 1.75))


static func _with_fins(model: Node3D, look: Dictionary) -> void:
	var color := Color(str(look.color))
	var dark := color.darkened(0.15)
	Shapes.add(model, Shapes.egg(0.96, 1.05, 2.5), color, Vector3(0, 1.0, 0.2))
	Shapes.add(model, Shapes.egg(0.76, 0.6, 1.9), color.lerp(Color.WHITE, 0.6), Vector3(0, 0.76, 0))
	Shapes.add(model, Shapes.egg(0.12, 0.9, 0.5), dark, Vector3(0, 1.5, 0.35), Vector3(38, 0, 0))
	for side in [-1.0, 1.0]:
		Shapes.add(model, Shapes.egg(0.12, 0.9, 0.4), dark, Vector3(0, 1.0 + side * 0.3, 1.55), Vector3(side * 38, 0, 0))
		Shapes.add(model, Shapes.egg(0.8, 0.1, 0.4), dark, Vector3(side * 0.7, 0.75, 0), Vector3(0, side * -25, side * -20))
	var head := Node3D.new()
	head.position = Vector3(0, 1.05, -0.55)
	model.add_child(head)
	Shapes.add(head, Shapes.egg(0.96, 0.9, 1.0), color)
	_eyes(head, str(look.get("mood", "nice")))
	_face(head, look, color, color.lerp(Color.WHITE, 0.55))
	_wear_lying(model, head, look, Vector3(0, 1.0, 1.65))


# What sits on a standing body, on one that lies; its feet would be `at` that place.
static func _wear_lying(model: Node3D, head: Node3D, look: Dictionary, at: Vector3) -> void:
	var body := Node3D.new()
	body.position = at
	body.rotation_degrees.x = -90
	body.scale = Vector3(1, 1.6, 0.9)
	model.add_child(body)
	for extra: String in str(look.get("extra", "")).split(" ", false):
		# A horse has its mane already.
		if not (extra.begins_with("mane") and look.get("tail") == "bushy"):
			Features.extra(body, head, extra, Color(str(look.color)))


static func _limbs(model: Node3D, color: Color, light: Color) -> void:
	for side in ["Left", "Right"]:
		var arm: Node3D = model.get_node(side + "Arm")
		var inward := 0.12 if side == "Left" else -0.12
		Shapes.add(arm, Shapes.egg(0.3, 0.72, 0.32), color, Vector3(inward, -0.42, 0))
		Shapes.add(arm, Shapes.ball(0.28), light, Vector3(inward, -0.72, 0))
		var leg: Node3D = model.get_node(side + "Leg")
		Shapes.add(leg, Shapes.egg(0.36, 0.7, 0.38), color, Vector3(0, -0.42, 0))
		Shapes.add(leg, Shapes.egg(0.38, 0.24, 0.56), light, Vector3(0, -0.69, -0.08))


static func _eyes(head: Node3D, mood: String) -> void:
	for side in [-1.0, 1.0]:
		Shapes.add(head, Shapes.egg(0.24, 0.3, 0.12), Color.WHITE, Vector3(side * 0.23, 0.08, -0.46), Vector3(0, side * -20, 0))
		Shapes.add(head, Shapes.egg(0.14, 0.2, 0.08), EYE, Vector3(side * 0.225, 0.07, -0.52))
		Shapes.add(head, Shapes.ball(0.05), Color.WHITE, Vector3(side * 0.225 + 0.03, 0.12, -0.56))
		if mood in ["cross", "sad"]:
			var tilt := 22.0 if mood == "cross" else -22.0
			Shapes.add(head, Shapes.box(0.3, 0.07, 0.07), EYE, Vector3(side * 0.22, 0.27, -0.5), Vector3(0, 0, side * tilt))


static func _face(head: Node3D, look: Dictionary, color: Color, light: Color) -> void:
	match str(look.get("face", "")):
		"snout":
			Shapes.add(head, Shapes.egg(0.46, 0.3, 0.34), light, Vector3(0, -0.17, -0.45))
			Shapes.add(head, Shapes.egg(0.15, 0.1, 0.1), Color(0.95, 0.45, 0.5), Vector3(0, -0.09, -0.62))
		"fangs":
			Shapes.add(head, Shapes.egg(0.48, 0.34, 0.7), light, Vector3(0, -0.17, -0.5))
			Shapes.add(head, Shapes.egg(0.2, 0.14, 0.12), EYE, Vector3(0, -0.07, -0.82))
			for side in [-1.0, 1.0]:
				Shapes.add(head, Shapes.cone(0.05, 0.16), Color.WHITE, Vector3(side * 0.14, -0.36, -0.64), Vector3(180, 0, 0))
		"long":
			Shapes.add(head, Shapes.egg(0.5, 0.4, 0.72), light, Vector3(0, -0.15, -0.52))
			for side in [-1.0, 1.0]:
				Shapes.add(head, Shapes.ball(0.07), EYE, Vector3(side * 0.1, -0.05, -0.84))
		"pig":
			Shapes.add(head, Shapes.cone(0.19, 0.2, 0.17), color.darkened(0.12), Vector3(0, -0.12, -0.54), Vector3(90, 0, 0))
			for side in [-1.0, 1.0]:
				Shapes.add(head, Shapes.ball(0.07), EYE, Vector3(side * 0.07, -0.12, -0.63))
		"beak":
			Shapes.add(head, Shapes.cone(0.17, 0.4), Color(1.0, 0.62, 0.1), Vector3(0, -0.1, -0.64), Vector3(-90, 0, 0))
		"trunk":
			for i in 5:
				Shapes.add(head, Shapes.ball(0.3 - i * 0.025), color, Vector3(0, -0.12 - i * 0.14, -0.52 - sin(i * 0.7) * 0.12))
		"teeth":
			Shapes.add(head, Shapes.box(0.5, 0.14, 0.06), EYE, Vector3(0, -0.22, -0.46))
			for x in [-0.15, 0.0, 0.15]:
				Shapes.add(head, Shapes.cone(0.05, 0.12), Color.WHITE, Vector3(x, -0.2, -0.5), Vector3(180, 0, 0))
		_:
			# It smiles, or not.
			var bend := -1.0 if look.get("mood", "") in ["cross", "sad"] else 1.0
			var lips := PackedVector2Array()
			for i in 18:
				var turn := PI * (0.12 + 0.095 * (i if i < 9 else 17 - i))
				lips.append(Vector2(cos(turn) * 0.17, -sin(turn) * bend * (0.15 if i < 9 else 0.07)))
			Shapes.add(head, Shapes.cut_out(lips, 0.12), EYE, Vector3(0, -0.19 if bend > 0.0 else -0.29, -0.45))
