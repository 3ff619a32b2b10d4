@tool
extends Node3D
# One enemy: it walks to `goal`, or stands still when it is there.

const Looks := preload("res://parts/looks.gd")
const Effects := preload("res://parts/effects.gd")

var look: Dictionary = {}
var speed := 3.0
var goal := Vector3.ZERO
var walked := 0.0
var flies := false
# For so long it has been after the hero; below zero it is out of breath.
var chase := 0.0
# What it walks around: x and z of each, and in y how wide it is.
var obstacles: Array[Vector3] = []
var model: Node3D


func _ready() -> void:
	model = Looks.make(look)
	add_child(model)
	add_to_group("enemy")
	goal = position


func _physics_process(delta: float) -> void:
	if Engine.is_editor_hint():
		return
	if chase < 0.0:
		chase = minf(chase + delta, 0.0)
		return
	var way := goal - position
	if flies:
		position.y = move_toward(position.y, maxf(goal.y, 0.0), speed * 0.5 * delta)
	way.y = 0.0
	if way.length() > 0.15:
		position += way.normalized() * minf(speed * (1.5 if chase > 0.0 else 1.0) * delta, way.length())
		rotation.y = lerp_angle(rotation.y, atan2(-way.x, -way.z), minf(8.0 * delta, 1.0))
		walked += delta * (4.0 + speed)
	for obstacle in obstacles:
		var off := Vector3(position.x - obstacle.x, 0, position.z - obstacle.z)
		if off.length() < obstacle.y:
			position += (off.normalized() + off.normalized().rotated(Vector3.UP, 1.2) * 0.5) * (obstacle.y - off.length())
	Looks.step(model, walked)


# It starts when it sees the hero, runs fast, and needs a rest after a while.
func hunt(hero: Vector3, delta: float) -> void:
	if chase < 0.0:
		return
	if chase == 0.0:
		Effects.tell(self, Vector3(0, 2.6, 0), "!")
	chase += delta
	goal = hero if chase > 0.5 else position
	if chase > 5.0:
		chase = -1.8


func keep_off(place: Vector3, distance: float) -> void:
	var off := Vector3(position.x - place.x, 0, position.z - place.z)
	if off.length() < distance:
		position += off.normalized() * (distance - off.length())


func touches(other: Node3D, size := 1.0) -> bool:
	var way := other.global_position - global_position
	var wide := 1.3 if look.has("ride") else 0.7
	return Vector2(way.x, way.z).length() < 0.4 * size + wide * scale.x and absf(way.y) < 1.8 * maxf(scale.y, size)
