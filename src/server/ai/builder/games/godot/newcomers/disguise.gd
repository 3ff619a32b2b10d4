extends Node
# Lets all who hunt the player, or those of another group, look like somebody else.

const Looks := preload("res://parts/looks.gd")
const SIZE := 0.75

## As parts/looks.gd tells it.
@export var look := {}
## Without one, those who play along and are built like the player.
@export var group := "enemy"
## Fully transparent means the colour of its look.
@export var color := Color(0, 0, 0, 0)
@export var size := 1.0


func _ready() -> void:
	# Most of them come later.
	get_tree().node_added.connect(func(node: Node) -> void: _dress.call_deferred(node))
	if group:
		for enemy in get_tree().get_nodes_in_group(group):
			_dress(enemy)


func _dress(enemy: Variant) -> void:
	if not is_instance_valid(enemy) or not enemy is Node3D:
		return
	# Those of a tower defense are made of parts, and have a bar above them.
	var is_blob: bool = enemy.get("full_hp") != null and group == "enemy"
	var is_kid: bool = not group and enemy.get("look") == null and enemy.has_node("Model")
	if not is_blob and not is_kid and not (group and enemy.is_in_group(group)):
		return
	var model: Node3D = enemy if is_blob else enemy.get_node("Model") if is_kid else enemy.model
	for part in model.get_children(true):
		if part is Node3D and part is not Label3D and part != enemy.get("bar"):
			part.hide()
	var own := look.duplicate()
	if color.a > 0:
		own["coat" if own.has("coat") else "color"] = color.to_html(false)
	var body: Node3D = Looks.make(own)
	body.scale = Vector3.ONE * SIZE * size
	model.add_child(body)
