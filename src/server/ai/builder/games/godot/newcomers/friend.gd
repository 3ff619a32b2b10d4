extends "res://pet.gd"
# An animal or a person who comes along.

const Looks := preload("res://parts/looks.gd")
## So many metres beside the player they run, one after the other.
const SIDES: Array[float] = [-1.2, 2.4, -2.4, 3.6, -3.6]

## What it looks like, as parts/looks.gd tells it.
@export var look := {}

var body: Node3D
var walked := 0.0


func _init() -> void:
	pet_name = ""
	size = 0.6
	# Fully transparent means the colour of its look.
	color = Color(0, 0, 0, 0)


func _ready() -> void:
	side = SIDES[get_tree().get_nodes_in_group("pets").size() % SIDES.size()]
	super()


func _process(delta: float) -> void:
	walked += delta * 8
	Looks.step(body, walked)


func _build_model() -> void:
	var own := look.duplicate()
	if color.a > 0:
		own["coat" if own.has("coat") else "color"] = color.to_html(false)
	body = Looks.make(own)
	model.add_child(body)
