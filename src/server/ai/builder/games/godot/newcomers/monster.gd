extends "res://enemy_chase.gd"
# Somebody who runs after the player.

const Looks := preload("res://parts/looks.gd")
const HEIGHT := 0.75

## What it looks like, as parts/looks.gd tells it.
@export var look := {}

var body: Node3D


func _init() -> void:
	# Fully transparent means the colour of its look.
	color = Color(0, 0, 0, 0)


func _process(_delta: float) -> void:
	Looks.step(body, walk_time)


func take_hit(amount: int) -> void:
	super(amount)
	if hp > 0:
		create_tween().tween_property(body, "scale", Vector3.ONE * HEIGHT, 0.2).from(Vector3(1.0, 0.5, 1.0))


func _build_model() -> void:
	var own := look.duplicate()
	if color.a > 0:
		own["coat" if own.has("coat") else "color"] = color.to_html(false)
	body = Looks.make(own)
	body.scale = Vector3.ONE * HEIGHT
	model.add_child(body)
