@tool
extends Node3D

@export var turns := 0.0:
	set(value):
		turns = value
		rotation.x = value * TAU
